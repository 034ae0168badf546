#include "features/status/MenuUiStatusUnitRes.h"

#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerGvGCorps.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/dispatch/DispatchRewardCell.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/layout/AbsoluteLayout.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardLLayout.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"

using Anchor = GameUiObject::AnchorPosition;

namespace {
std::string Path(const std::string& name) { return "Layout/mw_status/" + name + "_layout_root"; }

void SetButtons(GameUiObject& box, bool visible) {
    for (auto& button : box.ButtonList())
        if (button) button->SetVisible(visible);
}
}  // namespace

// --- Loading

void MenuUiStatusUnitRes::ContLoad() {
    static constexpr std::pair<const char*, Anchor> MAIN[] = {
        {"tc", Anchor::CENTER_TOP},  {"bc", Anchor::CENTER_BOTTOM}, {"fr", Anchor::RIGHT_TOP},
        {"tr", Anchor::RIGHT_TOP},   {"br", Anchor::RIGHT_BOTTOM},  {"bl", Anchor::LEFT_BOTTOM},
        {"cl", Anchor::LEFT_CENTER}, {"tl", Anchor::LEFT_TOP}};
    for (size_t i = 0; i < m_UiMainObject.size(); ++i)
        m_UiMainObject[i] = CreateUI(Path(std::string("root_mw_status_unit_") + MAIN[i].first), eCanvasType::NONE, true,
                                     MAIN[i].second, i == eRootLayout::SCROLL);
    const auto box = [this](const char* name, bool raycast = true) {
        return CreateUI(Path(std::string("sub_mw_status_unit_") + name), eCanvasType::NONE, raycast, Anchor::AUTO);
    };
    m_SubOugiLayout = box("hidden");
    m_SubOugiFrameLayout = box("ougi3");
    auto* window = MenuUiStatusUnit::Instance();
    const int32_t activating = window ? window->m_ActivatingOugi : -1;
    for (int32_t i = 0; i < 4; ++i)
        m_SubOugi2Layout[size_t(i)] = box(i == (activating == 0 ? 0 : 1) ? "ougi2" : "ougi");
    if (window) window->m_ActivatingOugiBackUp = activating;
    m_SubLeaderSkillLayout = box("leader");
    m_SubBossSkillLayout = box("boss");
    m_SubBtlSkillLayout = box("btlskill", false);
    m_SubHeatActionLayout = box("heatact");
    m_SubHeatAction2_01Layout = box("heatact1");
    m_SubHeatAction2_02Layout = box("heatact1");
    m_SubAbilityALayout = box("ability");
    m_SubAbilityBLayout = box("ability");
    m_SubAbilityCLayout = box("ability");
    m_SubLernSkillLayout = box("learnskill", false);

    m_CardL = New<CardLLayout>();
    m_CardL->SetLayout(CreateUI("Layout/res_card/Resources/sub_res_card_l_layout_root", eCanvasType::NONE, true), -1,
                       CardLLayout::Slot::STATUS_UNIT);
    m_CardLayout = New<CardILayout>();
    m_CardLayout->SetLayout();

    const auto page = [this](const char* number) {
        return CreateUI(Path(std::string("sub_mw_status_unit_") + number), eCanvasType::NONE, true);
    };
    m_StatusLayout = page("00");
    m_ProfileLayout = page("01");
    m_EquipLayout = page("02");
    m_SkillLayout = page("03");
    m_SupportLayout = page("09");
    m_IntroLayout = page("04");
    m_VoiceTitleLayout = page("05");
    for (auto& category : m_VoiceCategory) category = page("06");
    m_BgLayout = CreateUI("Layout/res_bg/root_res_bg_0000000_layout_root", eCanvasType::NONE, true);
    for (auto& icon : m_EquipIcon) icon = New<CardItemLayout>(), icon->SetLayout();
    m_SellRewardLayout = CreateUI("Layout/c_win/root_c_win_s_layout_root", eCanvasType::NONE, true);
    for (size_t i = 0; i < SUPPORT_NUM; ++i) {
        m_SubUnitSupportLayouts[i] = page("support");
        m_SupportCardLayouts[i] = New<CardILayout>();
        m_SupportCardLayouts[i]->SetLayout();
    }
}

std::vector<GameUiObject*> MenuUiStatusUnitRes::SkillBoxes() const {
    return {m_SubOugiLayout,           m_SubLeaderSkillLayout,    m_SubBtlSkillLayout, m_SubHeatActionLayout,
            m_SubHeatAction2_01Layout, m_SubHeatAction2_02Layout, m_SubAbilityALayout, m_SubAbilityBLayout,
            m_SubAbilityCLayout,       m_SubLernSkillLayout};
}

void MenuUiStatusUnitRes::ContInit() {
    m_SellRewardScrollList = UiScrollList::Create(
        m_SellRewardLayout->UguiRuntime(), m_SellRewardLayout->UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    if (m_SellRewardScrollList) m_SellRewardScrollList->Initialize<DispatchRewardCell>(8, 1, 0, 0, 0, 0);
    for (auto* box : SkillBoxes()) SetButtons(*box, false);
}

void MenuUiStatusUnitRes::Destroy() {
    for (auto* list : {&m_SellRewardScrollList, &ProfileScrollList})
        if (*list) (*list)->ContReleaseMain(), *list = nullptr;
    if (m_CardL) m_CardL->ReleaseLayout();
    if (m_CardLayout) m_CardLayout->ReleaseLayout();
    for (auto& icon : m_EquipIcon)
        if (icon) icon->ReleaseLayout();
    for (auto& icon : m_SupportCardLayouts)
        if (icon) icon->ReleaseLayout();
    HomeResBase::Destroy();
}

// --- Placing

void MenuUiStatusUnitRes::SetUi() {
    auto* window = MenuUiStatusUnit::Instance();
    const size_t first = window && window->m_ActivatingOugi != -1 ? 0 : 2;
    m_SubOugiFrameLayout->SetAddLayout("sub_mw_status_unit_ougi2_02", m_SubOugi2Layout[first]);
    m_SubOugiFrameLayout->SetAddLayout("sub_mw_status_unit_ougi2_01", m_SubOugi2Layout[first + 1]);
    m_StatusLayout->SetAddLayout("sub_mw_status_unit_ougi3", m_SubOugiFrameLayout);
    m_StatusLayout->SetAddLayout("sub_mw_status_unit_ougi", m_SubOugiLayout);
    m_StatusLayout->SetAddLayout("sub_mw_status_unit_leader", m_SubLeaderSkillLayout);
    m_StatusLayout->SetAddLayout("sub_mw_status_unit_boss", m_SubBossSkillLayout);

    const auto addSmall = [](GameUiObject& page, const char* place, GameUiObject& box) {
        page.SetAddLayout(place, &box);
        box.Root()->SetLocalScale({0.9f, 0.9f, 1});
        box.Root()->GetRect()->SetAnchoredPosition({60, box.Root()->GetRect()->AnchoredPosition().y});
    };
    addSmall(*m_SkillLayout, "sub_mw_status_unit_btlskill", *m_SubBtlSkillLayout);
    addSmall(*m_SkillLayout, "sub_mw_status_unit_learnskill", *m_SubLernSkillLayout);
    m_SubBtlSkillLayout->SetLayerDisp("sub_mw_status_unit_btlskill_anim_mw_status_fr_1", false);
    m_SubLernSkillLayout->SetLayerDisp("sub_mw_status_unit_learnskill_anim_mw_status_fr_2", false);
    UpdateSkillList(false);
    m_SubHeatActionLayout->SetImageDisp("img_c_parts_ab", false);
    m_SubHeatAction2_02Layout->SetTextureSlice("img_c_parts_ab", "img_c_parts_ab_2");
    m_SubAbilityBLayout->SetTextureSlice("img_c_parts_ab", "img_c_parts_ab_2");
    m_SubAbilityCLayout->SetTextureSlice("img_c_parts_ab", "img_c_parts_ab_3");
    SetCardTraitText(nullptr);

    static constexpr const char* SUPPORTS[] = {"gold", "silver", "bronze", "white"};
    for (size_t i = 0; i < SUPPORT_NUM; ++i)
        addSmall(*m_SupportLayout, (std::string("sub_mw_status_unit_support_") + SUPPORTS[i]).c_str(),
                 *m_SubUnitSupportLayouts[i]);
}

void MenuUiStatusUnitRes::UpdateSkillList(bool isUr) {
    std::vector<GameUiObject*> boxes{m_SubAbilityALayout, m_SubAbilityBLayout, m_SubAbilityCLayout};
    if (isUr)
        boxes.insert(boxes.begin(), {m_SubHeatAction2_01Layout, m_SubHeatAction2_02Layout});
    else
        boxes.insert(boxes.begin(), m_SubHeatActionLayout);
    for (size_t i = 0; i < boxes.size(); ++i)
        m_SkillLayout->SetAddLayout("sub_mw_status_unit_skillarea" + ToText(static_cast<int32_t>(i + 1)), boxes[i]);
}

void MenuUiStatusUnitRes::SetTexture(int32_t exLeader, int32_t exOugi, int32_t exBattleSkill, int32_t exHeat,
                                     int32_t exHeat2, int32_t exAbilityA, int32_t exAbilityB, int32_t exAbilityC) {
    const struct {
        GameUiObject* box;
        const char *frame, *band;
        int32_t level;
    } looks[] = {{m_SubLeaderSkillLayout, "f", "", exLeader},
                 {m_SubOugiLayout, "g", "", exOugi},
                 {m_SubOugi2Layout[0], "g", "", exOugi},
                 {m_SubOugi2Layout[1], "g", "", 0},
                 {m_SubOugi2Layout[2], "g", "", exOugi},
                 {m_SubOugi2Layout[3], "g", "", 0},
                 {m_SubBtlSkillLayout, "b", "_01_g", exBattleSkill},
                 {m_SubHeatActionLayout, "b", "_01_c", exHeat},
                 {m_SubHeatAction2_01Layout, "b", "_01_c", exHeat},
                 {m_SubHeatAction2_02Layout, "b", "_01_c", exHeat2},
                 {m_SubAbilityALayout, "b", "_01_e", exAbilityA},
                 {m_SubAbilityBLayout, "b", "_01_e", exAbilityB},
                 {m_SubAbilityCLayout, "b", "_01_e", exAbilityC}};
    for (auto& look : looks) {
        look.box->SetTextureSlice(std::string("img_mw_status_box_") + look.frame,
                                  look.level > 0 ? "img_mw_status_box_red" : "img_mw_status_box");
        look.box->SetTextureSlice(std::string("img_mw_status_obi") + look.band,
                                  look.level > 0 ? "img_mw_status_obi_01a" : "img_mw_status_obi_01");
    }
}

// --- Extra skills

void MenuUiStatusUnitRes::SetExSkillButtonVisible(const GameCardDataAdapter& card) {
    using Kind = GameParamExSkill::Kind;
    using Skill = GameCardDataAdapter::SkillKind;
    enum { ADD, UP };
    const OwnerChara& owner = *card.POwnerChara();
    const auto show = [&](GameUiObject* box, std::optional<int32_t> exKind, Skill skill, int32_t id,
                          bool learned = false) {
        const bool visible = exKind && Extensions::HaveExSkill(GameParam::m_ParamExSkillBuf,
                                                               learned ? owner.LearnSkillCharaDataId() : owner.DataID(),
                                                               static_cast<Kind>(*exKind));
        SetButtons(*box, visible);
        if (skill != Skill::NUM)
            box->SetButtonForceOff(eUiBtnType::Btn02, card.GetCardExSkillData(skill).IsReleaseSkill);
        box->OnClick([this, id, learned](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
            const auto& open = learned ? SetViewExtraLearnSkillInfoWindow : SetViewExtraInfoWindow;
            if (args.BtnType() != eUiBtnType::Btn01 && args.BtnType() != eUiBtnType::Btn02) return;
            if (open) open(args.BtnType() == eUiBtnType::Btn01 ? ADD : UP, id);
        });
    };
    // A guild battle holds on to the secret skills of its decks.
    const bool fights = GameUser::m_GvGBattleFlg && GameUser::GvGCorps().CheckCharacterCoop(owner.DbId());
    const std::optional<int32_t> ougi = fights ? std::nullopt : std::optional<int32_t>(Kind::OUGIID);
    show(m_SubLeaderSkillLayout, Kind::LEADERSKILLID, Skill::NUM, 0);
    show(m_SubOugiLayout, ougi, Skill::NUM, 3);
    show(m_SubOugi2Layout[0], ougi, Skill::NUM, 3);
    show(m_SubBtlSkillLayout, Kind::SKILLATTACKID, Skill::SKILLATTACK, 1);
    show(m_SubHeatActionLayout, Kind::HEATID, Skill::HEATACTION, 4);
    show(m_SubHeatAction2_01Layout, Kind::HEATID, Skill::HEATACTION, 4);
    show(m_SubAbilityALayout, Kind::ABILITYAID, Skill::ABILITYA, 2);
    show(m_SubAbilityBLayout, Kind::ABILITYBID, Skill::ABILITYB, 5);
    show(m_SubLernSkillLayout, Kind::SKILLATTACKID, Skill::SKILLATTACK_LEARN, 9, true);
    show(m_SubAbilityCLayout, Kind::ABILITYCID, Skill::ABILITYC, 6);
    show(m_SubOugi2Layout[1], std::nullopt, Skill::NUM, 7);
    show(m_SubHeatAction2_02Layout, Kind::HEAT2ID, Skill::HEATACTIONB, 4);
}

void MenuUiStatusUnitRes::SetExButtonUnVisible() {
    for (auto* box : SkillBoxes()) SetButtons(*box, false);
    for (auto& box : m_SubOugi2Layout) SetButtons(*box, false);
}

void MenuUiStatusUnitRes::SetCardTraitText(const ParamCharaTrait* traitData) {
    auto names = traitData ? traitData->GetNameTraitList() : std::vector<std::string>();
    names.resize(4);
    for (GameUiObject* layout : {RootLayout(eRootLayout::CARD), ProfileLayout()})
        for (int32_t k = 1; k <= 4; ++k) {
            const auto& name = names[size_t(k - 1)];
            layout->SetText(10 + k, name);
            layout->SetImageDisp("img_mw_status_category_01", !name.empty(), "sw_mw_status_category_" + ToText(k));
        }
}
