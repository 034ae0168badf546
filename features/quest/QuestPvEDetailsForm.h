#pragma once
#include "features/quest/QuestDetailsForm.h"

class GvGCorps;

// The start window's half for a quest that is fought like a guild battle: with ten characters, who are the player's own
// or, at some quests, fixed.
class QuestPvEDetailsRes : public QuestDetailsRes {
public:
    QuestDetailsRes* Setup(const std::string& path, bool) override { return QuestDetailsRes::Setup(path, false); }
};

class QuestPvEDetailsForm : public QuestDetailsForm {
protected:
    void PanelInitLayout() override;
    void BtnInitLayout(eUiBtnType type) override;
    void UpdateStartButtons() override;
    void CallBackBtnDecideLayout(eUiBtnType type) override;
    void UnitUpdate() override;
    void TextInit() override;
    void FightingPowerTextUpdate() override;
    void SetTextureInit() override;
    bool IsQuestStartCheck() override { return true; }
    Tab FightTab() const override { return Tab::SCENE_GVG_BTL; }

private:
    bool IsFixed() const { return m_QuestData->corpsUseType == MenuQuest2Types::eCorpsUseType::FIXED_CORPS; }
    const GvGCorps* Corps() const;  // the chosen one of the player's
    int32_t Cost(bool defence) const;
    std::string LeaderAbility(bool defence) const;
};
