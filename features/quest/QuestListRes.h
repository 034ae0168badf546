#pragma once
#include "ui/home/HomeResBase.h"

class UiNew02Layout;

// The quests of an open folder: for each place of the list a panel for every kind of quest, and the cards in them.
class QuestSelectPanelRes : public HomeResBase {
public:
    ENUM(eItemKind, COST, COMP, NUM);
    Ptr<QuestSelectPanelRes> Setup(int32_t panelNum) { return m_PanelNum = panelNum, this; }
    bool ContLoadPart() override;
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;

    std::vector<Ptr<GameUiObject>> m_PanelObject, m_NoBattleObject, m_LockObject, m_DropItemIcon, m_CardIObj,
        m_RewardObj;
    std::vector<std::vector<Ptr<GameUiObject>>> m_CardItemObj;  // eItemKind
    std::vector<Ptr<UiNew02Layout>> m_NewObject;                // their forms place them

private:
    int32_t m_PanelNum = 0;
};

// The bars of folders, or of characters with quests of their own.
class QuestSelectTitleRes : public HomeResBase {
public:
    ENUM(eTitleKind, NORMAL, CHARA);
    Ptr<QuestSelectTitleRes> Setup(const std::string& path, int32_t panelNum, eTitleKind titleKind);
    bool ContLoadPart() override;
    void ContInit() override;
    bool IsResReady() override;
    void Destroy() override;

    std::vector<Ptr<GameUiObject>> m_UiObject, m_DropItemIcon;
    std::vector<Ptr<UiNew02Layout>> m_NewObject;

private:
    std::string m_Path;
    int32_t m_PanelNum = 0;
    eTitleKind m_TitleKind = eTitleKind::NORMAL;
};
