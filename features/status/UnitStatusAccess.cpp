#include "features/status/UnitStatusAccess.h"

#include "data/messages/GameMessage.h"
#include "net/ApplyReply.h"
#include "net/Refusal.h"
#include "ui/Ask.h"

namespace {
template <class C>
std::function<void(C&)> Applied(std::function<void()> task) {
    return [task = std::move(task)](C& command) {
        ApplyReply(command.data);
        if (task) task();
    };
}
}  // namespace

CharacterChangeSecretSkillAccess::CharacterChangeSecretSkillAccess(int64_t userCharacterId, int16_t secretSkill2Enable,
                                                                   std::function<void()> task)
    : Access({userCharacterId, secretSkill2Enable}, Applied<NetCharacterChangeSecretSkill>(std::move(task))) {}

std::string CharacterChangeSecretSkillAccess::ErrorText(int32_t code) {
    using R = eRefusal;
    constexpr std::pair<int32_t, int32_t> TEXTS[] = {{R::IN_STORY, 477}, {R::IN_QUEST, 477}, {R::IN_GUILD_WAR, 478},
                                                     {R::IN_ARENA, 479}, {R::AWAY, 480},     {R::IN_EVENT, 481},
                                                     {R::IN_TOWER, 560}};
    for (auto [refused, text] : TEXTS)
        if (refused == code) return GameMessage::GetUiMes(text);
    return code == R::IN_WAR ? GameMessage::GetComMes(1262) : std::string();
}
void CharacterChangeSecretSkillAccess::HandleOwnError(int32_t& status) {
    Access::HandleOwnError(status);
    if (status == eAccessStat::WAIT) return;
    std::string text = ErrorText(GetErrorCode());
    if (text.empty()) text = GetErrorMessage();
    Tell(text);
}

CharacterSetCharacterFavoriteAccess::CharacterSetCharacterFavoriteAccess(int64_t userCharacterId, int16_t favorite,
                                                                         std::function<void()> task)
    : Access({userCharacterId, favorite}, Applied<NetCharacterSetCharacterFavorite>(std::move(task))) {}

Ptr<GameNetStepBase> CharacterChangeSecretSkillComAccess::CreateAccess() {
    return New<CharacterChangeSecretSkillAccess>(m_UnitId, m_Value, m_CompTask);
}
Ptr<GameNetStepBase> CharacterSetCharacterFavoriteComAccess::CreateAccess() {
    return New<CharacterSetCharacterFavoriteAccess>(m_UnitId, m_Value, m_CompTask);
}
