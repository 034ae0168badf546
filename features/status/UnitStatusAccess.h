#pragma once
#include "net/CommonAccess.h"

// Which of its two secret skills a card uses, and whether it is locked as a favourite.

struct CharacterChangeSecretSkillAccess : Access<NetCharacterChangeSecretSkill> {
    CharacterChangeSecretSkillAccess(int64_t userCharacterId, int16_t secretSkill2Enable, std::function<void()> task);
    void HandleOwnError(int32_t& status) override;  // says why the server refuses
    static std::string ErrorText(int32_t code);
};
struct CharacterSetCharacterFavoriteAccess : Access<NetCharacterSetCharacterFavorite> {
    CharacterSetCharacterFavoriteAccess(int64_t userCharacterId, int16_t favorite, std::function<void()> task = {});
};

// The jobs: SetSendData at once after the making; the task follows a success.
class UnitStatusCom : public CommonAccessCom {
public:
    void SetSendData(int64_t unit_id, int16_t value, std::function<void()> task) {
        m_UnitId = unit_id, m_Value = value, m_CompTask = std::move(task);
    }

protected:
    int64_t m_UnitId = -1;
    int16_t m_Value = -1;
    std::function<void()> m_CompTask;
};
class CharacterChangeSecretSkillComAccess : public UnitStatusCom {
    Ptr<GameNetStepBase> CreateAccess() override;
};
class CharacterSetCharacterFavoriteComAccess : public UnitStatusCom {
    Ptr<GameNetStepBase> CreateAccess() override;
};
