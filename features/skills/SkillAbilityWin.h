#pragma once
#include "data/player/GameCardDataAdapter.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/util/ActMode.h"
#include "game/BackKey.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/MenuHomeBase.h"

class SkillAbilityWinForm;
class SkillAbilityWinRes;
class UiButtonAnimeBase;

struct MenuStackSkillAbilityWinTypes {
    ENUM(Kind, Skill, Ability);
};

// The window that tells all about a card's skills, or about its abilities.
class MenuStackSkillAbilityWin : public MenuStackBase, public MenuStackSkillAbilityWinTypes {
public:
    MenuStackSkillAbilityWin(Kind kind, int64_t unitDbId) : m_Kind(kind), m_UnitDbId(unitDbId) {}
    void MenuInsert() override;

    Kind m_Kind;
    int64_t m_UnitDbId;
};

class MenuSkillAbilityWin : public MenuHomeBase {
public:
    MenuSkillAbilityWin();
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override { m_ActMode.Exec(); }
    void ContRelease() override;
    void MenuClose();

    MenuStackSkillAbilityWin::Kind Kind = MenuStackSkillAbilityWin::Kind::Skill;
    int64_t UnitDbId = -1;
    Ptr<SkillAbilityWinRes> m_Res;
    Ptr<SkillAbilityWinForm> m_Form;

private:
    void md_Close(int32_t act);
    ActMode m_ActMode;
    bool m_Closing = false;
    BackKey m_BackKey;
};

class SkillAbilityWinRes : public ResBase {
public:
    bool IsReady() override;
    void Destroy() override;
    void CreateUI();
    void FadeIn();
    void FadeOut();
    bool IsFadeEnd() const;
    GameUiObject* UiObj() const { return m_UiObj; }

    Ptr<GameUiObject> m_UiObj;
    Ref<UiButtonAnimeBase> m_ButtonScreen, m_ButtonClose;
};

class SkillAbilityWinForm : public HomeForm<SkillAbilityWinRes> {
public:
    ENUM(eScrollStep, LOAD, SET_ITEM, END);
    using Kind = MenuStackSkillAbilityWin::Kind;
    std::function<void()> OnClickClose;
    void Setup(Kind kind, int64_t unitDbId);
    void ContWaitMain() override;
    void ContRelease() override;

    Ref<UiScrollList> m_ScrollList;

private:
    void InitUI();
    std::vector<ScrollValue> m_Cells;
    eScrollStep m_ScrollStep = eScrollStep::LOAD;
};

// One skill or ability of a card: how it is now, and its extra version.
struct SkillCellParam {
    using SkillData = GameCardDataAdapter::SkillData;
    int32_t Index = 0, CellCount = 0;
    std::shared_ptr<const SkillData> m_SkillData, m_ExSkillData;
};

class SkillDetailCellBase : public UiScrollList::CellBase {
public:
    static constexpr float MARGIN_X = 100, MARGIN_Y = 5, SIZE_OFFSET_CY = 20;
    Vec2 GetSize() override { return UiScrollCell::GetSize() + Vec2{0, SIZE_OFFSET_CY}; }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override {
        UiScrollCell::ConnectScroll(scrollSupport, offsetX + MARGIN_X, offsetY + MARGIN_Y);
    }

protected:
    void CreateBox(const char* path);
    void ShowBox(ScrollArea* scrollRect, float offsetX, float offsetY);
    void SetExtra(const SkillCellParam& param, const char* band);
};

class SkillDetailCell : public SkillDetailCellBase {
public:
    using DataParam = SkillCellParam;  // Index: the skill attack, the heat action, the second one
    void Create(const ScrollValue&) override { CreateBox("Layout/mw_status/sub_mw_status_unit_heatact_layout_root"); }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
};
class AbilityDetailCell : public SkillDetailCellBase {
public:
    using DataParam = SkillCellParam;
    void Create(const ScrollValue&) override { CreateBox("Layout/mw_status/sub_mw_status_unit_ability_layout_root"); }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
};
