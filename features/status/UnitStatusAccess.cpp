#include "features/status/UnitStatusAccess.h"

#include "data/messages/GameMessage.h"
#include "net/ApplyReply.h"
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
    switch (code) {
        case -21136:
            return GameMessage::GetUiMes(560);
        case -21125:
            return GameMessage::GetUiMes(479);
        case -21124:
            return GameMessage::GetUiMes(477);
        case -21123:
            return GameMessage::GetUiMes(480);
        case -21122:
            return GameMessage::GetUiMes(481);
        case -21121:
            return GameMessage::GetUiMes(478);
        case -21120:
            return GameMessage::GetUiMes(477);
        case -20128:
            return GameMessage::GetComMes(1262);
        default:
            return {};
    }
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
