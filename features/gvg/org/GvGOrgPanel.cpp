#include "features/gvg/org/GvGOrgPanel.h"

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerGvGCorps.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/status/MenuUiStatusUnit.h"
#include "presentation/CardGageLayout.h"
#include "presentation/CardRank.h"
#include "story/GameTuto.h"

GvGOrgPanel::~GvGOrgPanel() = default;

void GvGOrgPanel::Setup(GameUiObject* obj, CardGageLayout* gage, int32_t place, RenderTextureMan::TYPE figure) {
    SetupPanel(obj, DeckEditType::STORY, place);
    m_Gage = gage;
    m_Figure.m_Place = figure;
    obj->SetAddView(gage->RootLayout(), "sub_m_gvg_top_unit_status3_res_card_gage");
}
void GvGOrgPanel::Destroy() {
    DeckEditPanelForm::Destroy();
    m_Figure.Release();
}
void GvGOrgPanel::PanelInitLayout() {
    m_Gage->ShowEmpty();
    SetCorpsData();
}
void GvGOrgPanel::ContIdle() {
    m_Figure.Cont();
    ContMove();
}

int64_t GvGOrgPanel::DbId() const {
    const auto* corps = m_GetCorps();
    const int64_t id = corps ? corps->CharaDbId()[size_t(m_PanelIndex)] : 0;
    return GameUser::GetOwnerCharaFromDbIdOrNull(id) ? id : 0;  // a card that is gone leaves an empty place
}

void GvGOrgPanel::SetCorpsData() {
    using Kind = GameCardDataAdapter::SkillKind;
    auto& ui = *m_UiObj;
    const bool leads = m_PanelIndex % OwnerGvGCorps::CORPS_UNIT_MAX_PER_TYPE == 0;
    auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(DbId());
    ui.SetImageDisp("img_res_card_icon_leader", leads);
    ui.SetLayerDisp("sub_m_gvg_top_unit_status3_set_m_gvg_top_unit_status3", card);
    if (!card) return m_Figure.Release();
    const OwnerChara& owner = *card->POwnerChara();
    const ParamChara& chara = *owner.GetMasterParam();
    m_Figure.Show(chara.GetSpineNo(), ui.GetRawImageEx("btn_m_gvg_top_dummy"));
    CardRank(chara, owner.AwakeNum()).Draw(ui, CardRank::eSize::ICON);
    ui.SetText(0, ComMes(common_GvGOrgPraramName_Panel_Cost));
    ui.SetText(1, chara.GetParam(ParamChara::NEED_BP));
    const auto* ougi = GameParam::GetOugiFromDataIdOrNull(
        card->GetCardSkillData(owner.UseOugi2Skill() ? Kind::OUGI2 : Kind::OUGI, false).Id);
    ui.SetImageDisp("res_hg", ougi);
    if (ougi) LayoutCache::GetIconOugi(ougi->GetParam(ParamOugi::eParam::ICON_NO), ui.GetRawImageEx("res_hg"));
    ui.SetImageDisp("img_c_parts_awake", card->m_HaveExSkill);
    ui.SetTextureSlice("img_c_parts_awake",
                       "img_c_parts_awake" + ToTextPadded(card->m_AllMaxExSkill ? 2 : card->m_AnyReleaseExSkill, 2));
    int32_t text = 2;
    for (auto item : {ParamChara::HP, ParamChara::ATTACK, ParamChara::DEFENSE, ParamChara::ACT_GAUGE_SPEED})
        ui.SetText(text++, owner.GetParamAddLevel(item, -1, -1, -1, true, true));
    ShowStatus(m_StatusShown);
}
void GvGOrgPanel::ShowStatus(bool shown) {
    m_StatusShown = shown;
    m_UiObj->SetLayerDisp("status", shown && DbId() > 0, false);
}

// --- Touch

void GvGOrgPanel::CallBackBtnPressDecideLayout(UiButtonAnimeBase* sender, UiButtonTypes::eState stat) {
    DeckEditPanelForm::CallBackBtnPressDecideLayout(sender, stat);
    const bool led = GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG011);
    if (m_touchMoveFlg || led || DbId() < 1 || !m_Gage->Hold(sender, stat, m_Hold)) return;
    m_Gage->ShowEmpty();
    m_touch = false;
    if (auto* window = MenuUiStatusUnit::Instance()) {
        window->SetDispEventIconFlg(false);
        window->Open(DbId(), MenuUiStatusUnit::eCanvasType::OVER);
    }
}
void GvGOrgPanel::BeginMove() {
    m_Gage->ShowEmpty();
    DeckEditPanelForm::BeginMove();
}
