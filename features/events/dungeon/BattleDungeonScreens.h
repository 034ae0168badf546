#pragma once
#include "data/Records.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/PartsRes.h"

class UiDLTexture;

// The dungeons of the event.
class BattleDungeonRes_Top : public PartsRes {
public:
    ENUM(ePart, BG, TOP, NUM);
    BattleDungeonRes_Top();
};
class BattleDungeonForm_Top : public HomeForm<BattleDungeonRes_Top> {
public:
    ENUM(ePress, SHOP, GACHA, MISSION, HELP);
    std::function<void(ePress)> OnClick;
    std::function<void(int32_t chalId)> OnDungeon;
    std::function<void(const ReplyList<ChalRewardList>&)> OnRewards;
    void SetEventList(const ChalEventList& event) { m_Event = &event; }
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;
    bool IsShown() const { return m_Filled; }

private:
    const ChalEventList* m_Event = nullptr;  // the menu's
    Ref<UiScrollList> m_ScrollList;
    bool m_Filled = false;
};

// A dungeon, or what opens it.
class BattleDungeonCell : public UiScrollList::CellBase {
public:
    void Create(const ScrollValue& option) override;  // Ref<BattleDungeonForm_Top>
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    Ref<BattleDungeonForm_Top> m_Form;
    const UChalList* m_Dungeon = nullptr;
};

// The floor of a dungeon, with the pawn that goes on after each fight.
class BattleDungeonRes_Dungeon : public PartsRes {
public:
    ENUM(ePart, BG, FLOOR, PAWN, NUM);
    BattleDungeonRes_Dungeon();
};
class BattleDungeonForm_Dungeon : public HomeForm<BattleDungeonRes_Dungeon> {
public:
    ENUM(ePress, BATTLE, ESCAPE, SHOP, GACHA, MISSION, HELP);
    ENUM(eEnd, NONE, CLEAR, FAILED);  // GameBattle::eDungeonEndType
    static constexpr float PAWN_WAIT_BEFORE_TIME = 0.5f, PAWN_WAIT_AFTER_TIME = 0.5f, PAWN_MOVE_TIME = 0.5f;
    std::function<void(ePress)> OnClick;
    void SetPostData(const ChalTryList& challenge) { m_ChallangeTryData = &challenge; }
    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    bool IsShown() const { return m_Shown; }

    void PutPawn(bool arrived);
    void MovePawn(std::function<void()> arrived, bool fades = false);
    bool IsMoving() const { return m_PawnMoveTime >= 0; }
    void ShowEnd();                  // the effect over all
    static Vec2 PawnPlace(float t);  // on its way, 0 to 1

private:
    const ChalTryList* m_ChallangeTryData = nullptr;  // the menu's
    std::function<void()> m_Arrived;
    float m_PawnMoveTime = -1;
    bool m_Fades = false, m_Shown = false;
};
