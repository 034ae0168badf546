#include "presentation/CardILayoutForm.h"

#include "assets/LayoutCache.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerEquip.h"
#include "engine/base/Number.h"
#include "features/status/StatusWindows.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/layout/Layout.h"
#include "presentation/CardRank.h"
#include "ui/BoostForms.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"

// --- Their elements

CardILayoutRes* CardILayoutRes::Setup(const std::string& path, int32_t setObjectNum) {
    for (int32_t i = 0; i < setObjectNum; ++i) {
        m_UiObject.push_back(GameUiObject::Create(path, GameUiObject::eCanvasType::NONE));
        m_BoostSRes.push_back(New<::BoostSRes>());
    }
    return this;
}
void CardILayoutRes::ResExec() { m_mode = m_mode == MODE::LOAD ? MODE::WAIT : MODE::END; }
void CardILayoutRes::Destroy() {
    ResBase::Destroy();
    for (auto& element : std::exchange(m_UiObject, {})) element->SetRelease();
    for (auto& loader : std::exchange(m_BoostSRes, {})) loader->Destroy();
}

// --- Binding

CardILayoutForm* CardILayoutForm::SetLayout(CardILayoutRes* res, int32_t index) {
    return Bind(res->UiObject().at(index), res->BoostSRes().at(index)->UiObject());
}
CardILayoutForm* CardILayoutForm::Bind(Ptr<GameUiObject> obj, Ptr<GameUiObject> boost) {
    m_RootLayout = std::move(obj);
    m_IsReadyLayout = m_GageSeen = false;
    m_GageLayout = New<CardGageLayout>();
    m_GageLayout->SetLayout();
    ResetStatus();
    m_BoostIcon = UiEventBoostLayout::Create(m_RootLayout, "sub_res_card_i_c_parts_boost_event", {},
                                             UiEventBoostLayout::eKind::NORMAL);
    m_BoostSObj = std::move(boost);
    if (m_BoostSObj) CardBoostMark::Nest(*m_RootLayout, *m_BoostSObj);
    CardILayoutBase::Bind();
    ShowImages(*m_RootLayout, {"img_c_parts_equ", "img_res_card_icon_raid", "img_res_card_icon_tower", "res_hg"},
               false);
    m_RootLayout->SetLayerDisp("sub_res_card_i_set_res_card_equ", false);
    m_RootLayout->SetLayerDisp("sub_res_card_i_sw_anim_res_card_pvp_bonus", false);
    m_NewObject = UiNew02Layout::Create(m_RootLayout, "c_parts_new_02");
    m_Mode = MODE::INIT;
    if (m_RootLayout->ChkInitLayout()) InitLayout();
    return this;
}

void CardILayoutForm::JobExec() {
    // A ring that is there before its card stays away from it.
    if (m_GageLayout && m_GageLayout->GetIsReadyLayout() && !std::exchange(m_GageSeen, true))
        m_GageLayout->NestInto(m_RootLayout);
    if (m_Mode == MODE::INIT && m_RootLayout && m_RootLayout->ChkInitLayout()) InitLayout();
}
void CardILayoutForm::InitLayout() {
    m_Mode = MODE::IDLE;
    m_IsReadyLayout = true;
    ShowImage(*m_RootLayout, "img_mw_list_lock", false);
    m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, m_TouchCharaStatusOpen);
    if (auto* button = m_RootLayout->GetButton(eUiBtnType::Btn00))
        button->SetCallbackUpdate(
            [self = Ref<CardILayoutForm>(this)](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
                if (self) self->CallBackBtnPressDecideUpdate(sender, args);
            });
    if (m_UnitDbid > 0 || m_UnitId > 0) SetPicture();
}

void CardILayoutForm::SetActive(bool active) {
    if (!m_RootLayout) return;
    if (active)
        m_RootLayout->SetRaycastTargetTempRecover();
    else
        m_RootLayout->SetRaycastTargetTempOff();
}
void CardILayoutForm::Destroy() {
    Release();
    m_RootLayout = m_BoostSObj = nullptr;  // whoever made them releases them
    m_Mode = MODE::END;
    FormBase::Destroy();
}

// --- Drawing

OwnerChara* CardILayoutForm::Owner() const {
    return m_UnitDbid > 0 ? GameUser::GetOwnerCharaFromDbId(m_UnitDbid)->POwnerChara() : nullptr;
}
void CardILayoutForm::SetUnitDbid(int64_t id, eDispLeaderType type) {
    m_UnitDbid = id;
    m_DispLeaderType = type;
    if (m_IsReadyLayout) SetPicture();
}
void CardILayoutForm::SetUnitId(int32_t id, eDispLeaderType type) {
    m_UnitId = id;
    m_DispLeaderType = type;
    if (m_IsReadyLayout) SetPicture();
}
void CardILayoutForm::SetEquip(int32_t index, int32_t id, int32_t level) {
    if (index < 0 || index >= static_cast<int32_t>(m_EquipId.size())) return;
    m_EquipId[index] = id;
    m_EquipLevel[index] = level;
}

void CardILayoutForm::SetPicture() {
    if (!m_RootLayout) return;
    View view;
    view.kind = eKind::FORM;
    view.owner = Owner();
    view.chara = view.owner ? view.owner->GetMasterParam() : CharaOfCard(m_UnitId);
    m_RootLayout->SetLayerDisp("sub_res_card_i_set_res_card_equ", false);
    if (!view.chara) return;
    int32_t id = view.chara->GetParam(ParamChara::DATA_ID);
    if (view.owner) {
        m_UnitId = id;
        m_UseLearnSkill = view.owner->UseLearnSkill();
        m_LearnSkillCharaId = view.owner->LearnSkillCharaDataId();
        view.stars = view.owner->AwakeNum();
        view.exSkill = ExSkillOf(*GameUser::GetOwnerCharaFromDbId(m_UnitDbid));
        view.lock = m_LockFlg && view.owner->FavoriteFlag() == 1;
    } else {
        if (m_SelectStatus == eCardSelectKind::GACAH || m_SelectStatus == eCardSelectKind::PICKUP)
            view.stars = view.chara->GetParam(ParamChara::LIMIT_BREAK_MAX);
        view.exSkill = m_ExSkillStatus != eExSkillStatus::NONE                 ? m_ExSkillStatus
                       : Extensions::AnyExSkill(GameParam::ExSkillParam(), id) ? eExSkillStatus::HAVE
                                                                               : eExSkillStatus::NONE;
    }
    if (m_UseLearnSkill) view.learned = GameParam::GetCharaFromDataIdOrNull(m_LearnSkillCharaId);
    view.bossSkill = GameParam::HaveBossSkill(id);
    view.boost = m_BoostEnable && GameUser::ChkEventCharaId(id);
    ShowImage(*m_RootLayout, "res_card_i", true);
    Draw(view);
    SetDispLayout();
    SetInfo(m_DispStatus);
    if (m_BoostSObj) CardBoostMark::Play(*m_BoostSObj, view.boost);
}

void CardILayoutForm::SetInfo(eDispStatusType type) {
    auto* owner = Owner();
    if (!m_RootLayout) return;
    UserCharaList unit;
    Status status{owner ? owner->GetMasterParam() : CharaOfCard(m_UnitId), unit};
    if (!status.chara) return;
    if (owner) {
        if (owner->CharaList()) unit = *owner->CharaList();
        unit.supportCharaList = {};
        unit.level = owner->Level(), unit.awaken = owner->AwakeNum(), unit.transcends = owner->LimitBreakNum();
        status.levelMax = owner->LevelMax();
        for (int32_t i = 0; i < 3; ++i)
            SetEquip(i, owner->GetOwnerEquipParam(i, OwnerEquip::DATA_ID),
                     owner->GetOwnerEquipParam(i, OwnerEquip::LEVEL));
    } else {
        unit.level = m_Level;
        status.levelMax = m_MaxLevel;
    }
    UserCharaEquipList* worn[] = {&unit.equipId1, &unit.equipId2, &unit.equipId3};
    for (int32_t i = 0; i < 3; ++i) worn[i]->mEquipId = m_EquipId[i], worn[i]->equipLevel = m_EquipLevel[i];
    status.hp = m_StatusHp, status.atk = m_StatusAtk, status.def = m_StatusDef, status.spd = m_StatusSpd;
    status.totalPower = m_TotalPower;
    status.towerBoost = type == eDispStatusType::LEVEL_TOWER_BOOST;
    status.subPerson = true;
    LayoutCache::GetIconChara(status.chara->GetSpineNo(), m_Image);
    ShowNew(false);
    WriteStatus(type == eDispStatusType::COST ? eDispStatusType::NONE : type, status);
}
void CardILayoutForm::SetDispType(eDispStatusType type) {
    m_DispStatus = type;
    SetNumTxt({});
    if (m_IsReadyLayout) SetInfo(type);
}
void CardILayoutForm::ShowLevel(bool flg, eDispStatusType type) {
    if (!m_RootLayout) return;
    m_RootLayout->SetLayerDisp("sub_res_card_i_set_res_card_lv", flg);
    if (flg) SetInfo(type);
}

void CardILayoutForm::NoSetUnit() {
    if (!m_RootLayout) return;
    GameUiObject& card = *m_RootLayout;
    card.SetTextureSlice("img_res_card_fr_i", "img_res_card_fr_i_00");
    CardRank::HideClass(card);
    ShowImages(card,
               {"res_card_i", "img_c_parts_ico_att", "img_res_card_star_l", "img_c_parts_ico_status",
                "img_mw_list_lock", "img_c_parts_ico_type_s", "img_res_card_icon_leader", "img_res_card_org_s_01",
                "img_res_card_org_s_02", "img_res_card_org_s_03", "img_res_card_org_s_04", "img_res_card_icon_helper",
                "img_c_parts_awake", "img_c_parts_bossskill_s", "img_res_card_fr_i_ls", "res_card_i_ls"},
               false);
    for (auto* layer : {"sub_res_card_i_set_res_card_lv", "sub_res_card_i_set_res_card_equ",
                        "sub_res_card_i_sw_anim_res_card_pvp_bonus"})
        card.SetLayerDisp(layer, false);
    ShowNew(false);
    ShowBoost(false);
    if (m_BoostSObj) CardBoostMark::Play(*m_BoostSObj, false);
    card.SetText(0, std::string());
    card.SetText(1, std::string());
}

void CardILayoutForm::SetAwake(int32_t awake) {
    if (m_RootLayout)
        m_RootLayout->SetTextureSlice("img_res_card_star_l", "img_res_card_star_r_" + ToTextPadded(awake, 2));
}
void CardILayoutForm::SetExSkillIcon(bool shown) {
    if (m_RootLayout) ShowImage(*m_RootLayout, "img_c_parts_awake", shown);
}
void CardILayoutForm::SetBossSkillIcon(bool shown) {
    if (m_RootLayout) ShowImage(*m_RootLayout, "img_c_parts_bossskill_s", shown);
}
void CardILayoutForm::SetActiveFlg(bool shown) {
    if (m_RootLayout) m_RootLayout->SetActive(shown);
}
void CardILayoutForm::SetColor(float r, float g, float b, float a) {
    Layout* layout = m_RootLayout && m_RootLayout->UiBase() ? m_RootLayout->UiBase()->LayoutData() : nullptr;
    if (layout && layout->Root()) layout->Root()->SetColor(r, g, b, a);
}
void CardILayoutForm::SetBoostEnableFlg(bool flg, bool renderChangeFlg) {
    m_BoostEnable = flg;
    if (flg && !renderChangeFlg) return;
    ShowBoost(flg);
    if (m_BoostSObj) CardBoostMark::Play(*m_BoostSObj, flg);
}

// --- Touch

void CardILayoutForm::CallBackBtnPressDecideUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    if (!m_GageLayout) return;
    auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    if (!m_TouchCharaStatusOpen || !update || !m_GageLayout->LongTapGaugeAnim()) return;
    if (!m_GageLayout->Hold(sender, update->Stat(), m_UiCardLongPressTimer, CardGageLayout::eHoldOrder::SHOW_FIRST))
        return;
    Ptr<CardGageLayout> gage = m_GageLayout;
    MenuUiStatusUnit::Request([self = Ptr<CardILayoutForm>(this)] { self->OpenUnitStatus(); });
    gage->ShowEmpty();
}
void CardILayoutForm::OpenUnitStatus() {
    auto* window = MenuUiStatusUnit::Instance();
    if (!window) return;
    window->m_DispEventIconFlg = m_BoostEnable;
    window->m_IsTower = m_DispStatus == eDispStatusType::LEVEL_TOWER_BOOST;
    if (m_UnitDbid >= 1)
        window->Open(m_UnitDbid, GameUpdateTypes::eCanvasType::OVER);
    else if (m_UnitId > 0)
        window->Open(m_UnitId, 1, GameUpdateTypes::eCanvasType::OVER, 0, 0, false, false);
}
