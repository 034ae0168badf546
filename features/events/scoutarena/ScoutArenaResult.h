#pragma once
#include "battle/GameBattleData.h"
#include "features/pvp/ArenaResult.h"
#include "framework/screen/MenuStackBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/MenuHomeBase.h"

class CardItemLayout;

// What a fight in the scout arena has brought.
class ScoutArenaResultStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class ScoutArenaResultForm : public ArenaResultForm {
public:
    void ContWaitMain() override;
    void ContRelease() override;
    void SetNextEnable(bool enable);

protected:
    void Fill() override;

private:
    Ref<UiScrollList> m_ScrollList;
    bool m_ListFilled = false;
};

class ScoutArenaResultMenu : public MenuHomeBase {
public:
    ~ScoutArenaResultMenu() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override;

private:
    ENUM(eStep, LOAD, LOGO, DIALOG, END);
    void OnArrivalReward();
    Ptr<ArenaResultRes> m_Res;
    Ptr<ScoutArenaResultForm> m_Form;
    eStep m_Step = eStep::LOAD;
    int32_t m_BtnOnCnt = 0;
};

// An item won. The event's own coin stands out unless it is the usual first one.
class ScoutArenaResultItemCell : public UiScrollList::CellBase {
public:
    struct Item {
        RewardList reward;
        bool bonus;
    };
    ~ScoutArenaResultItemCell() override;
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    Ptr<CardItemLayout> m_CardItemLayout;
};
