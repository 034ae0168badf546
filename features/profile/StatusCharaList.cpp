#include "features/profile/StatusCharaList.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/GameParamSpine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/device/Device.h"
#include "engine/scene/SceneObject.h"
#include "features/cards/MenuListStack.h"
#include "framework/layout/AbsoluteLayout.h"
#include "framework/screen/MenuButton.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType;

// --- The layouts

void StatusCharaListRes::ContLoad() {
    m_BackObject = CreateUI(BACK_UI_PATH, eCanvasType::NONE, true);
    m_FrontObject = CreateUI(FRONT_UI_PATH, eCanvasType::NONE, true);
    m_BtnUiObject = CreateUI(BTN_UI_PATH, eCanvasType::NONE, true, AnchorPosition::CENTER_BOTTOM);
    m_Btn2UiObject = CreateUI(BTN2_UI_PATH, eCanvasType::NONE, true, AnchorPosition::LEFT_TOP);
}
bool StatusCharaListRes::IsResReady() {
    return (!m_BackObject || m_BackObject->ChkInitLayout()) && (!m_FrontObject || m_FrontObject->ChkInitLayout()) &&
           HomeResBase::IsResReady();
}
void StatusCharaListRes::Destroy() {
    HomeResBase::Destroy();
    m_BackObject = m_FrontObject = m_BtnUiObject = m_Btn2UiObject = nullptr;
}

std::array<GameUiObject*, 4> StatusCharaListForm::Layouts() const {
    if (!m_Res) return {};
    return {m_Res->m_BackObject, m_Res->m_FrontObject, m_Res->m_BtnUiObject, m_Res->m_Btn2UiObject};
}

void StatusCharaListForm::ContInitStart() {
    auto self = Ref<StatusCharaListForm>(this);
    m_MenuButton->AddButton(m_Res->m_BtnUiObject, [self](UiButtonAnimeBase*, auto& args) {
        if (self && args.BtnType() == Btn::Btn00) self->Edit();
    });
    m_MenuButton->AddButton(m_Res->m_Btn2UiObject, [self](UiButtonAnimeBase*, auto& args) {
        const bool on = args.BtnType() == Btn::Btn00;
        if (!self || (!on && args.BtnType() != Btn::Btn01)) return;
        self->ChangeTurnOnOff(on);
        if (on) self->m_TurnAnimationTimer = 0;
        self->m_IsCharaTurn = on;
    });
    m_Step = eStep::INIT;
}

void StatusCharaListForm::Init() {
    static constexpr const char* IN_OUT[] = {"root_mw_status_chara_fav_00_set_mw_status_chara_fav_00",
                                             "root_mw_status_chara_fav_01_set_mw_status_chara_fav_02",
                                             "root_mw_status_user_plate_br_set_mw_status_user_plate_br",
                                             "root_mw_status_user_plate_tl_sw_btn_mw_status_btn"};
    const auto layouts = Layouts();
    for (size_t i = 0; i < layouts.size(); ++i) {
        layouts[i]->SetCanvasType(GameUiObject::eCanvasType::TOP);
        layouts[i]->SetInOutLayer(IN_OUT[i]);
    }
    auto &edit = *m_Res->m_BtnUiObject, &turn = *m_Res->m_Btn2UiObject;
    for (auto type : {Btn::Btn00, Btn::Btn01, Btn::Btn02})
        edit.SetButtonVisible(static_cast<Btn>(type), type == Btn::Btn00 && IsOwn());
    turn.SetText(1, GameMessage::GetUiMes(ui_TurnOrder));
    turn.SetBtnText(Btn::Btn00, GameMessage::GetUiMes(ui_On));
    turn.SetBtnText(Btn::Btn01, GameMessage::GetUiMes(ui_Off));
    edit.SetBtnText(Btn::Btn00, GameMessage::GetUiMes(ui_SetFavoriteEventPlate));
    m_CharaRollAnim = m_Res->m_FrontObject->GetAbsoluteLayer("sw_set_mw_status_chara_fav_01_res_ch_3");
    ChangeTurnOnOff(true);
    m_IsCharaTurn = m_InitEndFlag = true;
    m_Step = eStep::LOAD;
}

// --- Showing

void StatusCharaListForm::Open() {
    if (!m_InitEndFlag) return;
    for (auto* layout : Layouts()) layout->Root()->SetLastSibling();
    m_TurnAnimationTimer = 0;
    SetInOutAnim(true);
    m_IsOpen = true;
    SetCameras();
}
void StatusCharaListForm::Close() {
    SetInOutAnim(false);
    m_IsOpen = false;
    SetCameras();
}
// Nothing is drawn for a page that nobody sees; its last pictures fade away with it.
void StatusCharaListForm::SetCameras() {
    for (auto& model : m_RenderSpine)
        if (model) model->SetCameraEnabled(m_IsOpen);
}
bool StatusCharaListForm::IsClose() const {
    return m_Res && m_Res->m_BackObject && m_Res->m_BackObject->ChkInOutAnimOutComp();
}
void StatusCharaListForm::SetInOutAnim(bool isIn) {
    for (auto* layout : Layouts())
        if (layout) isIn ? layout->SetInOutAnimInReq() : layout->SetInOutAnimOutReq();
}

void StatusCharaListForm::Destroy() {
    for (auto& model : m_RenderSpine) UtilGame::SafeRelease(model);
    m_Step = eStep::NONE;
    HomeFormBase::Destroy();
}

// The state that is on cannot be pressed again.
void StatusCharaListForm::ChangeTurnOnOff(bool isOn) {
    auto& turn = *m_Res->m_Btn2UiObject;
    const auto show = [&](Btn type, const char* group, std::string slice, bool chosen) {
        turn.SetButtonEnableTouch(type, !chosen);
        if (chosen) slice += "_active";
        for (auto* part : {"btn", "btn_ef"}) turn.SetTextureSlice("layer", slice, part, group);
    };
    show(Btn::Btn00, "con_btn_00", "btn_mw_option_on", isOn);
    show(Btn::Btn01, "con_btn_01", "btn_mw_option_off", !isOn);
}

// --- Loading

RawImageEx* StatusCharaListForm::Image(int32_t slot) const {
    return m_Res->m_FrontObject->GetRawImageEx("layer", "res_ch_" + std::to_string(slot + 1));
}
void StatusCharaListForm::PlayRing(const char* from, const char* to) {
    m_Res->m_FrontObject->SetSibilingLayerAnime(m_CharaRollAnim, from, to, false);
}

void StatusCharaListForm::LoadModels() {
    if (!IsOwn()) PlayRing("go_in", "go_in");
    for (int32_t i = 0; i < MAX_FAVORITE_CHARA_NUM; ++i) {
        UtilGame::SafeRelease(m_RenderSpine[i]);
        m_RenderSpine[i] = New<GameUiSpine>(m_FirstSpineId + i);
        if (auto* image = Image(i)) image->SetEnabled(false), image->SetTexture(nullptr);
    }
    m_SpineLoadEndTimer = 0;
    m_Step = eStep::REQ_LIST;
    // An answer about somebody else may still be on its way.
    GetFavoriteCharaAct(UserId(), [self = Ref<StatusCharaListForm>(this), number = ++m_RequestNumber](auto& data) {
        if (self && self->m_Step == eStep::REQ_LIST && self->m_RequestNumber == number)
            self->CompleteGetPlateList(data);
    });
}

void StatusCharaListForm::CompleteGetPlateList(const GetReply& data) {
    auto& corps = data.profileFavoriteCharaCorpList;
    m_FavoriteCharaList = {corps.mcharaId1, corps.mcharaId2, corps.mcharaId3, corps.mcharaId4};
    Received(corps);
    for (int32_t i = 0; i < MAX_FAVORITE_CHARA_NUM; ++i) {
        m_CharaParam[i] = m_FavoriteCharaList[i] ? GameParam::GetCharaFromDataId(m_FavoriteCharaList[i]) : nullptr;
        if (!m_CharaParam[i]) continue;
        std::string asset, model;
        ParamChara::GetSpineNameFromSpineNo(asset, model, m_CharaParam[i]->GetSpineNo());
        m_RenderSpine[i]->InitModelStartAssetbundle(model, asset);
        m_RenderSpine[i]->SetAlpha(0);
    }
    m_Step = eStep::SPINE_LOAD;
}

void StatusCharaListForm::PlaceModels() {
    for (int32_t i = 0; i < MAX_FAVORITE_CHARA_NUM; ++i) {
        if (!m_CharaParam[i]) continue;
        m_RenderSpine[i]->ContMain();
        if (!m_RenderSpine[i]->IsReady()) return;
    }
    const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height()), wide = 16 / 9.0f;
    const float f = aspect < wide ? aspect / wide : 1, c = 1.2f * f;
    for (int32_t i = 0; i < MAX_FAVORITE_CHARA_NUM; ++i) {
        auto* image = m_CharaParam[i] ? Image(i) : nullptr;
        if (!image) continue;
        float offx = 0, offy = 0, rotz = 0, scale = 1, speed = 1;
        GameParam::GetSpineParam(offx, offy, rotz, scale, speed, m_CharaParam[i]->GetSpineNo(),
                                 GameParamSpine::eKindType::BASE_FOOT);
        auto& model = *m_RenderSpine[i];
        model.SetPos(c * offx, c * offy + f - 5, 10);
        model.SetScale(c * scale);
        model.SetRotZ(rotz);
        image->SetEnabled(true);
        model.SetLayer(image, true);
        model.SetAlpha(0);
        const Vec2 area = image->Owner()->GetRect()->Size();
        model.SetCameraAspect(area.x / area.y);
    }
    SetCameras();
    m_TurnAnimationTimer = 0;
    m_Step = eStep::END;
}

// --- Each frame

void StatusCharaListForm::ContWaitMain() {
    if (m_Step == eStep::INIT) return Init();
    if (m_Step == eStep::LOAD) return LoadModels();
    if (m_Step == eStep::SPINE_LOAD) return PlaceModels();
    if (m_Step != eStep::END) return;
    if (m_IsCharaTurn && m_IsOpen) ContTurn();
    if (!m_IsOpen) return;  // unseen models rest
    m_SpineLoadEndTimer = std::min(m_SpineLoadEndTimer + 3 * GameUpdate::GetFrameSec(), 1.0f);
    for (int32_t i = 0; i < MAX_FAVORITE_CHARA_NUM; ++i) {
        if (!m_CharaParam[i] || !m_RenderSpine[i]) continue;
        m_RenderSpine[i]->SetAlpha(m_SpineLoadEndTimer);
        m_RenderSpine[i]->ContMain();
    }
}

void StatusCharaListForm::ContTurn() {
    m_TurnAnimationTimer += GameUpdate::GetFrameSec();
    if (m_TurnAnimationTimer > CHARA_TURN_TERM) {
        PlayRing("go_in", "st_in");
        m_TurnAnimationTimer = 0;
        m_TurnPlayFlg = true;
    } else if (m_TurnPlayFlg && m_CharaRollAnim && !m_CharaRollAnim->IsPlayingSibling()) {
        PlayRing("go_in", "go_in");
        Turn();
        m_TurnPlayFlg = false;
    }
}

// The pictures move one place on; the models stay with them.
void StatusCharaListForm::Turn() {
    static constexpr int32_t BEFORE[MAX_FAVORITE_CHARA_NUM] = {2, 0, 3, 1};
    std::shared_ptr<Texture> pictures[MAX_FAVORITE_CHARA_NUM];
    for (int32_t i = 0; i < MAX_FAVORITE_CHARA_NUM; ++i) pictures[i] = Image(i)->Texture();
    for (int32_t i = 0; i < MAX_FAVORITE_CHARA_NUM; ++i) {
        Image(i)->SetTexture(pictures[BEFORE[i]]);
        Image(i)->SetUvRect({0, 0, 1, 1});  // nobody may have stood there yet
        Image(i)->SetEnabled(pictures[BEFORE[i]] != nullptr);
    }
}

// --- One's own

int64_t MenuUiStatusPlayerCharaListForm::UserId() const { return GameUser::m_UserId; }

void MenuUiStatusPlayerCharaListForm::Received(const ProfileFavoriteCharaCorpList& corps) {
    GameUser::m_FavoriteCharaList = {corps.ucharaId1, corps.ucharaId2, corps.ucharaId3, corps.ucharaId4};
}

void MenuUiStatusPlayerCharaListForm::Edit() {
    AskCards({.use = CardList::eUseListType::FAVORITE_CHARA,
              .count = MAX_FAVORITE_CHARA_NUM,
              .chosen = GameUser::m_FavoriteCharaList},
             this, [this](const std::vector<int64_t>& chosen) {
                 if (chosen.empty()) return;
                 GameUser::m_FavoriteCharaList = chosen;  // at once: the list below gives none of them away
                 EditFavoriteCharaAct(chosen, Late(this, [this] { Load(); }));
             });
}

// --- Another player's

void MenuUiStatusFriendCharaListForm::Open() {
    StatusCharaListForm::Open();
    if (!m_GetCharaListFlg && IsInitEnd()) Load();
}
void MenuUiStatusFriendCharaListForm::SetFriendUserId(int64_t userId) {
    if (userId != m_FriendUserId) m_GetCharaListFlg = false;
    m_FriendUserId = userId;
}
