#include "features/skills/MenuUiKizunaLevelUp.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "game/UtilGame.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr char IN_OUT[] = "root_mw_kizuna_sw_set_mw_kizuna", TITLE[] = "sw_anim_mw_kizuna_title_mw_kizuna_title_01_eff",
               NUMBER[] = "sw_anim_mw_kizuna_num_img_mw_kizuna_num_2",
               CHARACTER[] = "sw_anim_mw_kizuna_ch_eff_img_mw_kizuna_eff_00_02";
constexpr int32_t CAMERA = 41;
}  // namespace

// --- The menu

void MenuUiKizunaLevelUp::Open(int64_t unitDbId, eCanvasType canvasType) {
    m_UnitDbId = unitDbId, m_UnitId = -1, m_CanvasType = canvasType;
    RequestOpen();
}
void MenuUiKizunaLevelUp::Open(int32_t unitId, int16_t level, int32_t point, eCanvasType canvasType) {
    m_UnitDbId = -1, m_UnitId = unitId, m_KizunaLv = level, m_KizunaPoint = point, m_CanvasType = canvasType;
    RequestOpen();
}
void MenuUiKizunaLevelUp::RequestOpen() {
    if (m_MenuUiKizunaForm && m_Step == eCreateStep::NONE) return OpenForm();
    if (!std::exchange(m_CreateFlag, true)) m_Step = eCreateStep::RES_CREATE;
}
void MenuUiKizunaLevelUp::OpenForm() {
    if (m_UnitDbId == -1)
        m_MenuUiKizunaForm->Open(m_UnitId, m_KizunaLv, m_KizunaPoint, m_CanvasType);
    else
        m_MenuUiKizunaForm->Open(m_UnitDbId, m_CanvasType);
}
bool MenuUiKizunaLevelUp::IsClose() const { return m_MenuUiKizunaForm && m_MenuUiKizunaForm->IsClose(); }

void MenuUiKizunaLevelUp::ContMain() {
    if (m_Step == eCreateStep::RES_CREATE) {
        if (!m_MenuUiKizunaRes)
            m_MenuUiKizunaRes = ResCreate<MenuUiKizunaLevelUpRes>();
        else if (m_MenuUiKizunaRes->IsReady())
            m_Step = eCreateStep::FORM_CREATE;
    } else if (m_Step == eCreateStep::FORM_CREATE) {
        if (!m_MenuUiKizunaForm) {
            m_MenuUiKizunaForm = FormCreate<MenuUiKizunaLevelUpForm>();
            m_MenuUiKizunaForm->SetResBase(m_MenuUiKizunaRes);
        }
        if (!m_MenuUiKizunaForm->IsEndInit()) return;
        m_Step = eCreateStep::NONE;
        OpenForm();
    }
}

// --- The window

MenuUiKizunaLevelUpForm::~MenuUiKizunaLevelUpForm() = default;

void MenuUiKizunaLevelUpForm::ContInitStart() {
    auto& window = *m_KizunaRes->RootLayout();
    window.SetText(eKizunaLevelUpText::NEXT, std::string());
    window.AfterClick([self = Ref<MenuUiKizunaLevelUpForm>(this)](UiButtonAnimeBase* sender, auto& args) {
        if (self) self->CallBackBtnLayout(sender, args);
    });
    m_EndInitFlag = true;
}

void MenuUiKizunaLevelUpForm::Open(int64_t unitDbId, eCanvasType canvasType) {
    auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(unitDbId);
    if (!card) return LogWarning("MenuUiKizunaLevelUpForm: no such card");
    m_Unit = card->POwnerChara();
    m_UnitParam = m_Unit->GetMasterParam();
    m_UnitKizunaLevel = static_cast<int16_t>(m_Unit->KizunaLevel());
    InitOpen(canvasType);
}
void MenuUiKizunaLevelUpForm::Open(int32_t unitId, int16_t inLevel, int32_t, eCanvasType canvasType) {
    m_Unit = nullptr;
    m_UnitParam = GameParam::GetCharaFromDataId(unitId);
    m_UnitKizunaLevel = inLevel;
    InitOpen(canvasType);
}

void MenuUiKizunaLevelUpForm::InitOpen(eCanvasType canvasType) {
    auto& window = *m_KizunaRes->RootLayout();
    m_CharaName = m_UnitParam ? m_UnitParam->GetFullName() : std::string();
    window.SetInOutLayer(IN_OUT);
    window.SetCanvasType(canvasType);
    window.SetActive(false);  // until the character is there
    SetCharacter();
    SetText();
    m_AnimStep = eKizunaLevelUpAnimStep::LOAD_WAIT;
    m_isClose = false;
}

void MenuUiKizunaLevelUpForm::SetCharacter() {
    ReleaseCharacter();
    auto* picture = m_KizunaRes->RootLayout()->GetRawImageEx("res_ch_b_003001");
    if (!m_UnitParam || !picture) return;
    std::string bundle, model;
    ParamChara::GetSpineNameFromSpineNo(bundle, model, m_UnitParam->GetSpineNo());
    // With a camera of its own: in the shared texture the corps below stands at the same place.
    m_SpineObj = New<GameUiSpine>(CAMERA, true, GameUiSpine::eCategory::Scene);
    m_SpineObj->InitModelStartAssetbundle(model, bundle);
    m_SpineObj->SetLayer(picture, true);
    const Vec2 area = picture->Owner()->GetRect()->Size();
    m_SpineObj->SetCameraAspect(area.x / area.y);
}
void MenuUiKizunaLevelUpForm::PlaceCharacter() {
    m_SpineObj->SetAnimeType(GameUiSpine::eCharaAnimeType::WAIT, true, GameUiSpine::eSpineAnimType::MENU);
    m_SpineObj->SetDispPos(m_UnitParam->GetSpineNo(), "kizuna");
}
void MenuUiKizunaLevelUpForm::ReleaseCharacter() { UtilGame::SafeRelease(m_SpineObj); }

void MenuUiKizunaLevelUpForm::SetText() {
    using Text = eKizunaLevelUpText;
    const int32_t level = m_UnitKizunaLevel;
    m_UnlockText[0] = GameMessage::GetComMes(common_KizunaLvUpMessgae02);
    if (level >= 2 && level <= 5) {
        m_UnlockText[1] = level < 4 ? GameMessage::GetComMes(common_KizunaLvUpMessgae03, {level})
                                    : GameMessage::GetComMes(common_KizunaLvUpMessgae04);
        m_UnlockText[2] = m_UnlockText[3] = {};
    }
    auto& window = *m_KizunaRes->RootLayout();
    window.SetText(Text::CHARA_NAME, m_CharaName);
    window.SetText(Text::BEFORE_LEVEL, level - 1);
    window.SetText(Text::NEXT_LV_POINT, std::string());
    for (int32_t i = 0; i < 4; ++i) window.SetText(Text::UNLOCK_TEXT_1 + i, m_UnlockText[static_cast<size_t>(i)]);
    if (level >= 2) window.SetTextureSlice("layer", "img_mw_kizuna_num_" + ToText(level), "img_mw_kizuna_num_2");
}

void MenuUiKizunaLevelUpForm::PlayEffect(const char* layer, const char* to) {
    auto& window = *m_KizunaRes->RootLayout();
    window.SetInOutLayer(layer);
    window.SetInOutAnime("s_00", to);
}

void MenuUiKizunaLevelUpForm::ContWaitMain() {
    using Step = eKizunaLevelUpAnimStep;
    if (m_SpineObj) m_SpineObj->ContMain();
    if (m_AnimStep == Step::NONE) return;
    auto& window = *m_KizunaRes->RootLayout();
    if (m_AnimStep == Step::LOAD_WAIT) {
        if (m_SpineObj) {
            if (!m_SpineObj->IsReady()) return;
            PlaceCharacter();
        }
        window.SetActive(true);
        window.SetSibilingLayerAnime("sw_anim_home_menu_touch_btn_c_win_close_click_ef", "logo_act", "loen_act", true);
        window.SetInOutAnimInReq();
        m_AnimStep = Step::IN_ANIM;
        return;
    }
    if (window.ChkInOutAnimPlayingAll()) return;
    switch (m_AnimStep) {
        case Step::IN_ANIM:
            PlayEffect(TITLE, "e_00");
            GameSound::Instance()->PlaySeSys(eSeSys::CHARA_SKILL_UP);
            m_AnimStep = Step::TITLE_ANIM;
            break;
        case Step::TITLE_ANIM:
            for (auto* layer : {NUMBER, CHARACTER}) PlayEffect(layer, "e_00");
            m_AnimStep = Step::CHARA_ANIM;
            break;
        case Step::CLOSE_ANIM:
            ReleaseCharacter();
            for (auto* layer : {TITLE, NUMBER, CHARACTER}) PlayEffect(layer, "s_00");
            window.SetActive(false);
            m_isClose = true;
            [[fallthrough]];
        default:
            m_AnimStep = Step::NONE;
    }
}

void MenuUiKizunaLevelUpForm::CallBackBtnLayout(UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
    if (m_AnimStep != eKizunaLevelUpAnimStep::NONE || m_isClose) return;
    if (args.BtnType() != eUiBtnType::Scr && args.BtnType() != eUiBtnType::Close) return;
    auto& window = *m_KizunaRes->RootLayout();
    window.SetInOutLayer(IN_OUT);
    window.SetInOutAnimOutReq();
    m_AnimStep = eKizunaLevelUpAnimStep::CLOSE_ANIM;
}

void MenuUiKizunaLevelUpForm::ContRelease() {
    ReleaseCharacter();
    m_Unit = nullptr, m_UnitParam = nullptr, m_KizunaRes = nullptr;
    HomeFormBase::ContRelease();
}
