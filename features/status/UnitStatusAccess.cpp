#include "features/status/UnitStatusAccess.h"

#include "data/messages/GameMessage.h"
#include "features/status/CardDataUtil.h"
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
    const int32_t text = CardDataUtil::InUseText(code, 477, 560);
    return text ? UiMes(text) : code == eRefusal::IN_WAR ? ComMes(common_GuildError20128) : std::string();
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
