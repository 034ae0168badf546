#include "features/skills/ExtraWindowRes.h"

#include "engine/base/Number.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Res = ExtraWindowRes;
using Skill = GameCardDataAdapter::SkillKind;

// The boxes of each kind of skill: where they stand in the window, and what changes its colour.
constexpr struct {
    Skill kind;
    Res::Pair Res::*pair;
    const char *path, *place, *frame, *band;
} CELLS[] = {
    {Skill::OUGI, &Res::m_SubOugiLayout, Res::SUB_OUGI_LAYOUT_PATH, "hidden", "g", ""},
    {Skill::LEADERSKILL, &Res::m_SubLeaderSkillLayout, Res::SUB_LEADERSKILL_LAYOUT_PATH, "leader", "f", ""},
    {Skill::SKILLATTACK, &Res::m_SubBtlSkillLayout, Res::SUB_BTLSKILL_LAYOUT_PATH, "btlskill", "b", "_01_g"},
    {Skill::HEATACTION, &Res::m_SubHeatActionLayout, Res::SUB_HEATACTION_LAYOUT_PATH, "heatact", "b", "_01_c"},
    {Skill::ABILITYA, &Res::m_SubAbilityALayout, Res::SUB_ABILITYA_LAYOUT_PATH, "ability", "b", "_01_e"},
    {Skill::ABILITYB, &Res::m_SubAbilityBLayout, Res::SUB_ABILITYB_LAYOUT_PATH, "ability", "b", "_01_e"},
    {Skill::ABILITYC, &Res::m_SubAbilityCLayout, Res::SUB_ABILITYC_LAYOUT_PATH, "ability", "b", "_01_e"},
    {Skill::SKILLATTACK_LEARN, &Res::m_SubLearnSkillLayout, Res::LEARN_SKILL_LAYOUT_PATH, "btlskill", "b", "_01_g"}};
}  // namespace

void ExtraWindowRes::ContLoad() {
    const auto ui = [this](const char* path, AnchorPosition anchor = AnchorPosition::CENTER_CENTER) {
        return CreateUI(path, eCanvasType::NONE, true, anchor);
    };
    m_ExtraSelectObject = ui(EXTRA_SELECT_WIN_LAYOUT_PATH);
    for (auto& button : m_BtnExtraAddObject) button = ui(EXTRA_ADD_BTN_LAYOUT_PATH);
    for (auto& button : m_BtnExtraUpObject) button = ui(EXTRA_UP_BTN_LAYOUT_PATH);
    m_ExtraInfoObject = ui(EXTRA_INFO_WIN_LAYOUT_PATH);
    for (auto& box : m_ExtraItemObject) box = ui(EXTRA_ITEM_LAYOUT_PATH);
    m_UiCardIObject = ui(LAYOUT_PATH_CARD_I);
    m_ExtraCardLayout = New<CardILayout>();
    m_ExtraCardLayout->SetLayout(m_UiCardIObject);
    for (auto& item : m_ExtraCardItemLayout) {
        item = New<CardItemLayout>();
        item->SetTouchCharaStatusOpen(true);
        item->SetLayout();
    }
    for (auto& card : m_LearnSkillCardLayout) card = New<CardILayout>(), card->SetLayout();
    for (auto& kind : CELLS)
        for (auto& cell : this->*kind.pair) cell = ui(kind.path, AnchorPosition::AUTO);
    m_ExtraSkillDirectObject = ui(ROOT_LAYOUT_CC_PATH);
}

void ExtraWindowRes::Destroy() {
    for (auto& item : m_ExtraCardItemLayout)
        if (item) item->ReleaseLayout();
    for (auto* card : {&m_ExtraCardLayout, &m_LearnSkillCardLayout[0], &m_LearnSkillCardLayout[1]})
        if (*card) (*card)->ReleaseLayout();
    HomeResBase::Destroy();
}

void ExtraWindowRes::SetUi() {
    for (size_t i = 0; i < 2; ++i) {
        const std::string number = ToText(static_cast<int32_t>(i));
        for (auto& kind : CELLS) {
            auto& cell = (this->*kind.pair)[i];
            m_ExtraInfoObject->SetAddLayout(std::string("sub_mw_status_unit_") + kind.place, cell,
                                            "set_m_soul_extra_status_0" + number);
            for (auto& button : cell->ButtonList())
                if (button) button->SetVisible(false);
        }
        m_ExtraInfoObject->SetAddLayout("sub_m_soul_extra_info_item0" + number, m_ExtraItemObject[i]);
        m_SubAbilityBLayout[i]->SetTextureSlice("img_c_parts_ab", "img_c_parts_ab_2");
        m_SubAbilityCLayout[i]->SetTextureSlice("img_c_parts_ab", "img_c_parts_ab_3");
        m_SubLearnSkillLayout[i]->SetAddLayout("res_card_i", m_LearnSkillCardLayout[i]->RootLayout());
    }
}

const ExtraWindowRes::Pair* ExtraWindowRes::Cells(SkillKind kind) const {
    for (auto& cells : CELLS)
        if (cells.kind == kind) return &(this->*cells.pair);
    return nullptr;
}
void ExtraWindowRes::HideCells() {
    for (auto& cells : CELLS)
        for (auto& cell : this->*cells.pair) cell->SetActive(false);
}

void ExtraWindowRes::SetTexture(SkillKind skillKind, bool before, bool after) {
    for (auto& cells : CELLS) {
        if (cells.kind != skillKind) continue;
        for (auto [cell, extra] :
             {std::pair{(this->*cells.pair)[0].Get(), before}, {(this->*cells.pair)[1].Get(), after}}) {
            cell->SetTextureSlice(std::string("img_mw_status_box_") + cells.frame,
                                  extra ? "img_mw_status_box_red" : "img_mw_status_box");
            cell->SetTextureSlice(std::string("img_mw_status_obi") + cells.band,
                                  extra ? "img_mw_status_obi_01a" : "img_mw_status_obi_01");
        }
    }
}
