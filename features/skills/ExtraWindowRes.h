#pragma once
#include <array>

#include "data/player/GameCardDataAdapter.h"
#include "ui/home/HomeResBase.h"

class CardILayout;
class CardItemLayout;

// The layouts of the window for extra skills. Of each kind of skill there are two boxes: before the step (0) and after
// it.
class ExtraWindowRes : public HomeResBase {
public:
    using SkillKind = GameCardDataAdapter::SkillKind;
    using Layout = Ptr<GameUiObject>;
    static constexpr int32_t BTN_NUM = 7;
    using Pair = std::array<Layout, 2>;
    using Buttons = std::array<Layout, BTN_NUM>;
    using CardPair = std::array<Ptr<CardILayout>, 2>;
    using ItemPair = std::array<Ptr<CardItemLayout>, 2>;

#define SOUL_LAYOUT(Name) "Layout/m_soul/" Name "_layout_root"
#define STATUS_LAYOUT(Name) "Layout/mw_status/sub_mw_status_unit_" Name "_layout_root"
    static constexpr const char *EXTRA_SELECT_WIN_LAYOUT_PATH = SOUL_LAYOUT("root_m_soul_extra_select_win"),
                                *EXTRA_ADD_BTN_LAYOUT_PATH = SOUL_LAYOUT("sub_m_soul_extra_btn_add"),
                                *EXTRA_UP_BTN_LAYOUT_PATH = SOUL_LAYOUT("sub_m_soul_extra_btn_up"),
                                *EXTRA_INFO_WIN_LAYOUT_PATH = SOUL_LAYOUT("root_m_soul_extra_info_win"),
                                *EXTRA_ITEM_LAYOUT_PATH = SOUL_LAYOUT("sub_m_soul_extra_info_item"),
                                *ROOT_LAYOUT_CC_PATH = SOUL_LAYOUT("root_m_soul_cc"),
                                *SUB_OUGI_LAYOUT_PATH = STATUS_LAYOUT("hidden"),
                                *SUB_LEADERSKILL_LAYOUT_PATH = STATUS_LAYOUT("leader"),
                                *SUB_BTLSKILL_LAYOUT_PATH = STATUS_LAYOUT("btlskill"),
                                *SUB_HEATACTION_LAYOUT_PATH = STATUS_LAYOUT("heatact"),
                                *SUB_ABILITYA_LAYOUT_PATH = STATUS_LAYOUT("ability"),
                                *SUB_ABILITYB_LAYOUT_PATH = SUB_ABILITYA_LAYOUT_PATH,
                                *SUB_ABILITYC_LAYOUT_PATH = SUB_ABILITYA_LAYOUT_PATH,
                                *LEARN_SKILL_LAYOUT_PATH = STATUS_LAYOUT("learnskill"),
                                *LAYOUT_PATH_CARD_I = "Layout/res_card/Resources/sub_res_card_i_layout_root";
#undef SOUL_LAYOUT
#undef STATUS_LAYOUT

#define EXTRA_WINDOW_OBJECTS(OBJECT)                                                       \
    OBJECT(Layout, m_ExtraSelectObject, ExtraSelectWinObj)                                 \
    OBJECT(Layout, m_ExtraInfoObject, ExtraInfoWinObj)                                     \
    OBJECT(Layout, m_ExtraSkillDirectObject, ExtraSkillDirectObject)                       \
    OBJECT(Layout, m_UiCardIObject, UiCardIObject)                                         \
    OBJECT(Buttons, m_BtnExtraAddObject, ExtraBtnAddObj)                                   \
    OBJECT(Buttons, m_BtnExtraUpObject, ExtraBtnExtraUpObj)                                \
    OBJECT(Pair, m_ExtraItemObject, ExtraItemObj) /* what a step costs: a card, an item */ \
    OBJECT(Ptr<CardILayout>, m_ExtraCardLayout, ExtraCardLayout)                           \
    OBJECT(ItemPair, m_ExtraCardItemLayout, ExtraCardItemLayout)                           \
    OBJECT(CardPair, m_LearnSkillCardLayout, LearnSkillCardLayout)                         \
    OBJECT(Pair, m_SubOugiLayout, SubOugiLayout)                                           \
    OBJECT(Pair, m_SubLeaderSkillLayout, SubLeaderSkillLayout)                             \
    OBJECT(Pair, m_SubBtlSkillLayout, SubBtlSkillLayout)                                   \
    OBJECT(Pair, m_SubHeatActionLayout, SubHeatActionLayout)                               \
    OBJECT(Pair, m_SubAbilityALayout, SubAbilityALayout)                                   \
    OBJECT(Pair, m_SubAbilityBLayout, SubAbilityBLayout)                                   \
    OBJECT(Pair, m_SubAbilityCLayout, SubAbilityCLayout)                                   \
    OBJECT(Pair, m_SubLearnSkillLayout, SubLearnSkillLayout)
#define OBJECT(Type, Field, Name) \
    Type Field;                   \
    const Type& Name() const { return Field; }
    EXTRA_WINDOW_OBJECTS(OBJECT)
#undef OBJECT

    void ContLoad() override;
    void Destroy() override;
    void SetUi();                             // once, when all is there
    const Pair* Cells(SkillKind kind) const;  // none: the kind has no boxes
    void HideCells();
    // Red boxes are extra skills.
    void SetTexture(SkillKind skillKind, bool before, bool after);
};
