#include "features/deck/DeckEditUnitForm.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/TowerBoost.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/status/MenuUiStatusUnit.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/CardRank.h"
#include "story/GameTuto.h"
#include "ui/ComInput.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"

using eState = UiButtonTypes::eState;
using Text = DeckEditUnitForm::eTextDispPanel;
using Kind = GameCardDataAdapter::SkillKind;

// --- Life

DeckEditUnitForm::~DeckEditUnitForm() = default;

DeckEditUnitForm* DeckEditUnitForm::Setup(GameUiObject* obj, const DeckEditUnitRes::Parts& parts, DeckEditType type,
                                          int32_t panelIndex) {
    SetupPanel(obj, type, panelIndex);
    m_Parts = parts;
    const std::pair<GameUiObject*, const char*> places[] = {
        {parts.cardItem1->RootLayout(), "sw_set_m_unit_plate_02_temp_res_card_item_01"},
        {parts.cardItem2->RootLayout(), "sw_set_m_unit_plate_02_temp_res_card_item_02"},
        {parts.equipLayout1->RootLayout(), "sw_temp_res_card_item_03_res_card_item_03"},
        {parts.equipLayout2->RootLayout(), "sw_temp_res_card_item_04_res_card_item_04"},
        {parts.equipLayout3->RootLayout(), "sw_temp_res_card_item_05_res_card_item_05"},
        {parts.gage->RootLayout(), "sub_m_unit_panel_res_card_gage"}};
    for (auto [part, place] : places) obj->SetAddView(part, place);
    obj->SetAddLayout("res_card_i", parts.learnCard->RootLayout(), "temp_res_card_i");
    m_EventBoost = UiEventBoostLLayout::Create(obj, "sub_m_unit_panel_c_parts_boost_event_l");
    return this;
}
void DeckEditUnitForm::Destroy() {
    DeckEditPanelForm::Destroy();
    m_Figure.Release();
    UtilGame::SafeRelease(m_EventBoost);
}

bool DeckEditUnitForm::IsPanelReady() const {
    return m_EventBoost->UiObject() && m_EventBoost->UiObject()->ChkInitLayout();
}
void DeckEditUnitForm::PanelInitLayout() {
    SetUpLeaderObi();
    m_Parts.gage->ShowEmpty();
    for (auto text : {Text::POWER, Text::HP_VALUE, Text::ATTACK_VALUE, Text::DEFFENCE_VALUE, Text::SPEED_VALUE})
        m_UiObj->SetTextBestFit(text, true);
    ChangeDisp();
    SetPanelUiCharaData();
}
void DeckEditUnitForm::ContIdle() {
    m_Figure.Cont();
    ContMove();
    auto* window = MenuUiStatusUnit::Instance();
    if (!m_StatusOpen || !window || window->IsOpen()) return;
    m_StatusOpen = false;
    SetPanelUiCharaData();
}

// --- Touch

void DeckEditUnitForm::CallBackBtnPressDecideLayout(UiButtonAnimeBase* sender, eState stat) {
    const bool pressed = m_touch;
    DeckEditPanelForm::CallBackBtnPressDecideLayout(sender, stat);
    if (m_touch && !pressed) m_StatusOpen = false;
    if (m_touchMoveFlg || IsFirstTutorial()) return;
    if (stat == eState::DownIdle && !ComInput::Instance()->ChkTouchNow()) {
        sender->ForceOffIdle();
        return m_Parts.gage->ShowEmpty();
    }
    if (m_Parts.gage->Hold(sender, stat, m_UiCardLongPressTimer)) OpenStatus();
}
void DeckEditUnitForm::OpenStatus() {
    m_Parts.gage->ShowEmpty();
    m_touch = false;
    auto* window = MenuUiStatusUnit::Instance();
    if (!window || MemberId() < 1) return;
    m_StatusOpen = true;
    window->SetDispEventIconFlg(m_BoostDispFlg);
    window->SetIsTower(m_EditType == DeckEditType::TOWER);
    window->Open(MemberId(), MenuUiStatusUnit::eCanvasType::OVER);
}
void DeckEditUnitForm::CallBackBtnDecideLayout() {
    constexpr int32_t CHOOSE_MEMBER = 5102;
    m_Parts.gage->ShowEmpty();
    const bool next = IsFirstTutorial() && GameTuto::Instance()->GetStepScriptNeedInput() == CHOOSE_MEMBER;
    DeckEditPanelForm::CallBackBtnDecideLayout();
    if (next) GameTuto::Instance()->SetStepScriptNext();
}
void DeckEditUnitForm::BeginMove() {
    m_Parts.gage->ShowEmpty();
    DeckEditPanelForm::BeginMove();
}

// --- What it shows

void DeckEditUnitForm::SetDispType(eDispType type) {
    m_DispTyep = type;
    ChangeDisp();
}
void DeckEditUnitForm::ChangeDisp() {
    m_UiObj->SetLayerDisp("sub_m_unit_panel_set_m_unit_plate_02", m_DispTyep == eDispType::ABILITY);
    m_UiObj->SetLayerDisp("sub_m_unit_panel_set_m_unit_plate_01", m_DispTyep == eDispType::EQUIP);
}
void DeckEditUnitForm::SetUpLeaderObi() { m_UiObj->SetLayerDisp("img_m_unit_leader_obi", m_PanelIndex == 0, false); }

void DeckEditUnitForm::SetPanelUiCharaData() {
    auto* card = Card();
    m_UiObj->SetActive(card);
    if (!card) return;
    TowerBoost boost(m_EditType == DeckEditType::TOWER, card);
    const OwnerChara& owner = *card->POwnerChara();
    const ParamChara& chara = *owner.GetMasterParam();

    CardILayout& learned = *m_Parts.learnCard;
    const bool learns = m_EditType == DeckEditType::STORY && card->m_HaveLearnSkill && card->m_EnebleReleaseLearnSkill;
    learned.RootLayout()->SetActive(learns);
    if (learns) {
        learned.SetUnitId(owner.LearnSkillCharaDataId(), CardILayout::eDispLeaderType::NONE, false);
        learned.SetPicture();
        learned.SetLearnCardIconImageVisible(false);
        const float light = owner.UseLearnSkill() ? 1 : 0.5f;
        if (auto& layout = learned.RootLayout()->UguiRuntime()->m_layout)
            layout->m_Root->SetColor(light, light, light, 1);
    }
    m_EventBoost->UiObject()->SetActive(m_BoostDispFlg &&
                                        GameUser::ChkEventCharaId(chara.GetParam(ParamChara::DATA_ID)));
    m_Figure.Show(chara.GetSpineNo(), m_UiObj->GetRawImageEx("res_ch_org_dummy"));
    ShowMarks(*card, chara);
    ShowFigures(*card, owner);
    ShowSkills(*card, owner);
    ShowCost(m_EditType == DeckEditType::RAID ? chara.GetParam(ParamChara::NEED_BP) : -1);
}

void DeckEditUnitForm::ShowMarks(const GameCardDataAdapter& card, const ParamChara& chara) {
    GameUiObject& panel = *m_UiObj;
    const int32_t type = chara.GetParam(ParamChara::TYPE), rarity = chara.GetParam(ParamChara::RARITY),
                  special = chara.GetParam(ParamChara::SPECIAL_CARD);
    if (type >= 1 && type <= 5)
        for (const char* end : {"_bg", ""})
            panel.SetTextureSlice("layer", "btn_m_unit_panel_0" + ToText(type) + end,
                                  std::string("btn_m_unit_panel_01") + end);
    panel.SetLayerDisp("sub_m_unit_panel_img_c_parts_leader", Corps().m_LeaderPos == m_PanelIndex);
    panel.SetTextureSlice("img_c_parts_ico_att", "img_c_parts_ico_style_" + ToTextPadded(type, 2));
    panel.SetTextureSlice("img_c_parts_ico_type",
                          "img_c_parts_ico_type_" + ToTextPadded(chara.GetParam(ParamChara::ATK_TYPE) + 1, 2));

    // The four highest classes follow the plain ones.
    const int32_t rank = rarity == 5    ? 8
                         : rarity == 4  ? 7
                         : special == 2 ? 6
                         : special == 1 ? 5
                         : special == 0 ? rarity + 1
                                        : 0;
    if (rank > 0) panel.SetTextureSlice("img_c_parts_rare_class", "img_c_parts_rare_class_" + ToTextPadded(rank, 3));

    ShowImage(panel, "img_c_parts_awake", card.m_HaveExSkill);
    panel.SetTextureSlice("img_c_parts_awake",
                          "img_c_parts_awake" + ToTextPadded(card.m_AllMaxExSkill ? 2 : card.m_AnyReleaseExSkill, 2));
    for (int32_t star = 1; star <= 4; ++star)
        panel.SetTextureSlice("img_c_parts_ico_star_" + ToTextPadded(star, 2), star <= card.POwnerChara()->AwakeNum()
                                                                                   ? "img_c_parts_ico_star"
                                                                                   : "img_c_parts_ico_star_off");
}

void DeckEditUnitForm::ShowFigures(const GameCardDataAdapter& card, const OwnerChara& owner) {
    const auto marked = [&](const std::string& value) {
        return card.m_IsBoostedStatus ? GameMessage::GetComMes(common_TowerboostChara, {value}) : value;
    };
    const int32_t level = owner.Level(), most = owner.LevelMax();
    m_UiObj->SetText(Text::LEVEL, "<size=28>Lv.</size><size=40>" +
                                      (card.m_IsBoostedStatus ? marked(ToText(level))
                                       : level < most         ? ToText(level)
                                                      : GameMessage::GetComMes(common_WarningTextColor, {level})) +
                                      "</size><size=28>/" + ToText(most) + "</size>");
    m_UiObj->SetText(Text::POWER_TEXT, GameMessage::GetComMes(common_ComprehensionFightingPower));
    m_UiObj->SetText(Text::POWER, marked(UtilGame::GetNumberMsgComma(Power(owner))));
    for (auto [text, item] : {std::pair{Text::ATTACK_VALUE, ParamChara::ATTACK},
                              {Text::DEFFENCE_VALUE, ParamChara::DEFENSE},
                              {Text::HP_VALUE, ParamChara::HP},
                              {Text::SPEED_VALUE, ParamChara::ACT_GAUGE_SPEED}})
        m_UiObj->SetText(text, marked(ToText(Value(owner, item))));
}

void DeckEditUnitForm::ShowSkills(const GameCardDataAdapter& card, const OwnerChara& owner) {
    constexpr int32_t SIGNS[] = {2, 2, 2, 3, 3, 3, 3, 0, 1};  // by what a skill is about
    const auto skill = [&](Kind kind) {
        const int32_t id = card.GetCardSkillData(kind, false).Id;
        return id >= 1 ? GameParam::GetSkillFromDataId(id) : nullptr;
    };
    const auto show = [](CardItemLayout& icon, const ParamSkill* of) {
        icon.RootLayout()->SetActive(of);
        if (of) icon.SetSkillIcon(of->GetIconNo());
        icon.SetRenderFlgRare(false);
    };
    const ParamSkill *attack = skill(Kind::SKILLATTACK), *heat = skill(Kind::HEATACTION);
    show(*m_Parts.cardItem1, attack);
    if (attack) {
        const int32_t about = attack->GetParam(ParamSkill::ROUGHLY);
        m_UiObj->SetTextureSlice(
            "img_btl_pl_heat_active_00",
            "img_btl_pl_heat_active_" + ToTextPadded(about >= 0 && about < 9 ? SIGNS[about] : 0, 2));
    }
    show(*m_Parts.cardItem2, heat);
    m_UiObj->SetText(Text::HEAT_GAUGE,
                     heat ? ToText(std::abs(heat->GetParam(ParamSkill::HEAT_GAUGE)) / 100) : std::string());
    ShowEquips(owner);
}
int32_t DeckEditUnitForm::Power(const OwnerChara& owner) const { return owner.GetBattlePower(-1, true); }
int32_t DeckEditUnitForm::Value(const OwnerChara& owner, int32_t item) const {
    return owner.GetParamAddLevel(item, -1, -1, -1, true, true);
}
void DeckEditUnitForm::ShowEquips(const OwnerChara& owner) {
    m_Parts.equipLayout1->SetEquipId(std::max<int64_t>(owner.UserEquipId1(), 0));
    m_Parts.equipLayout2->SetEquipId(std::max<int64_t>(owner.UserEquipId2(), 0));
    m_Parts.equipLayout3->SetEquipId(std::max<int64_t>(owner.UserEquipId3(), 0));
}

void DeckEditUnitForm::ShowCost(int32_t cost) {
    ShowImage(*m_UiObj, "btn_m_gvg_menu_00_01", cost >= 0);
    const auto digit = [&](const char* place, bool shown, int32_t value) {
        ShowImage(*m_UiObj, place, shown);
        if (shown) m_UiObj->SetTextureSlice(place, "img_m_gvg_com_num_" + ToTextPadded(value % 10, 2));
    };
    digit("img_m_gvg_com_num_00_c", cost >= 0 && cost < 10, cost);
    digit("img_m_gvg_com_num_00_b", cost >= 10, cost / 10);
    digit("img_m_gvg_com_num_00_a", cost >= 10, cost);
}

// --- Its figure

bool DeckEditUnitForm::IsLoadedChara() const { return !Corps().Card(m_PanelIndex) || m_Figure.IsLoaded(); }
bool DeckEditUnitForm::IsReadySpine() const { return m_Figure.IsReady(); }

void DeckEditUnitForm::SetDispActive(bool active) {
    m_UiObj->SetActive(active && MemberId() > 0);
    m_Figure.SetActive(active);
}
