#include "assets/GameSound.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "features/home/HomeBannerWindow.h"
#include "features/home/HomeLayoutRootForm.h"
#include "features/home/HomePass.h"
#include "features/home/MenuHomeStack.h"
#include "features/profile/MenuUiStatusPlayerBase.h"
#include "framework/screen/MenuButton.h"
#include "game/GameUpdate.h"
#include "story/GameTuto.h"
#include "ui/ComInput.h"
#include "ui/GameUiSpine.h"
#include "ui/InputManager.h"
#include "ui/UiButtonAnimeBase.h"

void HomeLayoutRootForm::ContWaitMain() {
    if (!HasLayouts()) return;
    CheckBanner();
    ContArrivalFade();
    ContFigure();
    if (m_LoginBonus) m_LoginBonus->ContMain();
    if (m_Pass) m_Pass->ContMain();
    const auto lock = [&](bool open, Type type) {
        if (auto* button = open ? nullptr : Button(Root::MENU, type)) button->ForceOffNoEnable(false);
    };
    lock(GameUser::m_GuildFlag, Type::Btn07), lock(GameUser::m_LegionFlag, Type::Btn22),
        lock(GameUser::m_LegionFlag, Type::Btn23);
    const bool flies = m_Camera.IsFlying();
    m_Camera.ContMain();
    if (flies && !m_Camera.IsFlying()) m_BarsOff.Set(false);
    ContTutorial();
    if (m_StopUpdateFlg) {
        if (!GameTuto::Instance()->m_TutoPlayFg) SetActive(false);
        return;
    }
    if (m_OpenPlayerStatusFlg) {
        if (auto* profile = MenuUiStatusPlayerBase::Instance(); profile && (profile->IsOpen() || profile->IsOpening()))
            return;
        m_OpenPlayerStatusFlg = false;
        m_MenuButton->SetTempEnableTouch(true);
        return;
    }
    if (m_StartEventScriptFlag) return;
    ContAvatar();
    CheckReturnDispatch();
    if (m_BannerWindow) m_BannerWindow->ContMain();
    ContWindows();
}

void HomeLayoutRootForm::ContArrivalFade() {
    if (m_Stands || !(m_LoadingFinishWait || (m_LoginBonus && m_LoginBonus->IsDisp())) || !GetAfterLayoutReady())
        return;
    m_Stands = m_WaitLoadingFinishCnt++ >= WAIT_LOADING_FINISH_COUNT;
}

// --- The player's figure answers a touch

// It may have been exchanged in the profile.
void HomeLayoutRootForm::ContFigure() {
    auto& home = *m_HomeLayout;
    if (home.m_AvatarId != GameUser::m_UserAvaterId) home.LoadFigure(), m_IsFigureNew = true;
    home.m_SpineObj->ContMain(true);
    if (!m_IsFigureNew || !home.IsFigureReady()) return;
    m_IsFigureNew = false;
    PlaceFigure();
    home.m_SpineObj->SetAlpha(1);
}

void HomeLayoutRootForm::ContAvatar() {
    GameUiSpine& spine = *m_HomeLayout->m_SpineObj;
    int32_t x = 0, y = 0;
    if (GameTuto::Instance()->m_TutoPlayFg || !spine.IsCameraEnabled() || MenuHomeStack::TownMode ||
        ComInput::Instance()->GetTouchPos(x, y) != 1 || spine.IsSetNextAnim())
        return;
    auto* touch = InputManager::Instance() ? InputManager::Instance()->GetTouchInfo(0) : nullptr;
    if (!touch || !spine.CheckSpineCollider(touch->position)) return;

    static constexpr const char* REACTIONS[][3] = {{"10_atk", "20_ang", "10_atk_dummy"},
                                                   {"50_prv", "10_sml", "50_prv_dummy"}};
    auto& [motion, skin, otherwise] = REACTIONS[m_NextPlayAnim];
    const bool known = spine.HasMotion(motion);
    spine.SetUseDummyMotion(!known);
    spine.SetAnimeName(known ? motion : otherwise, false, GameUiSpine::eSpineAnimType::BATTLE, skin);
    spine.SetNextAnimeName("00_wait", true, GameUiSpine::eSpineAnimType::MENU, "00_nml");
    auto* card = GameUser::GetOwnerCharaFromDbId(GameUser::m_UserAvaterId);
    auto* chara = card && card->POwnerChara() ? card->POwnerChara()->GetMasterParam() : nullptr;
    constexpr int32_t PROVOKES_FROM = 3;
    const bool provokes = chara && chara->GetParam(ParamChara::RARITY) >= PROVOKES_FROM;
    m_NextPlayAnim = m_NextPlayAnim == eSpineAnim::ATACK && provokes ? eSpineAnim::PROVOCATE : eSpineAnim::ATACK;
    if (chara && chara->GetPerson() && !GameSound::Instance()->IsEnableVoice(VOICE_ID))
        GameSound::Instance()->PlayVoice(
            static_cast<eVoice>(eVoice::TALK_HOME_LOW - 1 + chara->GetPerson()->m_KizunaLevelNow), VOICE_ID);
}

// --- Windows that are made when they are wanted

void HomeLayoutRootForm::ContWindows() {
    if (m_OtherLayoutStep == eLayoutStep::RES_CREATE) {
        m_HomeLayout->CreateOtherLayout();
        m_OtherLayoutStep = eLayoutStep::INIT_LAYOUT;
    } else if (m_OtherLayoutStep == eLayoutStep::INIT_LAYOUT) {
        auto& other = *m_HomeLayout->m_OtherLayout;
        if (!other.ChkInitLayout()) return;
        other.SetText(0, ComMes(common_Others));
        other.SetInOutLayer("root_home_menu_set_c_win_m");
        CallAtAnimEnd(other, &HomeLayoutRootForm::CallbackOtherLayoutAnimEnd);
        other.SetInOutAnimInReq();
        other.SetCanvasType(GameUpdateTypes::eCanvasType::OVER);
        m_MenuButton->SetTempEnableTouch(true);
        m_OtherLayoutStep = eLayoutStep::NONE;
    } else {
        CheckGvGTime();
        ManagerIconLoopAnim();
    }
}
