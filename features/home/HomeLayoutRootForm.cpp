#include "features/home/HomeLayoutRootForm.h"

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "engine/scene/SceneObject.h"
#include "features/home/HomePass.h"
#include "features/home/MenuHomeStack.h"
#include "features/quest/MenuQuestHelperSelectStack.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/Ask.h"
#include "ui/GameUiSpine.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeResource.h"

using Tuto = GameTuto::eTutoDef;

// --- Life

HomeLayoutRootForm::HomeLayoutRootForm() = default;
HomeLayoutRootForm::~HomeLayoutRootForm() = default;

void HomeLayoutRootForm::Destroy() {
    if (auto* header = HomeResource::Instance()) header->OpenUnitStatusLayoutEvent = {};
    for (int32_t slot : {VOICE_ID, HomeLoginBonus::LOGBO_VOICE_ID}) GameSound::Instance()->UnloadVoiceFile(slot);
    HomeFormBase::Destroy();
}

void HomeLayoutRootForm::ContRelease() {
    m_Camera.Release();
    UtilGame::SafeRelease(m_LoginBonus);
    UtilGame::SafeReleaseArray(m_BoostLayout);
    UtilGame::SafeReleaseArray(m_IconBoostLayout);
    UtilGame::SafeRelease(m_BoostGvGLayout);
    for (auto* marks : {&m_DispathNotice, &m_ShrineNotice})
        for (auto& mark : *marks) UtilGame::SafeRelease(mark);
    UtilGame::SafeRelease(m_Pass);
    HomeFormBase::ContRelease();
}

bool HomeLayoutRootForm::GetAfterLayoutReady() const {
    return m_ReadyFlag && m_HomeLayout && m_HomeLayout->m_SpineObj && m_HomeLayout->IsFigureReady() &&
           !ComImageLoad::IsAccess();
}

void HomeLayoutRootForm::SetChkBackTitle() {
    m_ChkBack_to_Title = true;
    m_MenuButton->SetEnableTouch(false);
    Ask({.text = "タイトルに戻りますか？", .header = "img_c_win_hd_01"}, this, [this](eUiBtnType answer) {
        if (answer == Type::Yes) return SceneHome::Transition(Tab::TITLE_SCENE);
        m_ChkBack_to_Title = false;
        m_MenuButton->SetEnableTouch(true);
        FreeTouch();  // a button that was touched at the same moment leads nowhere any more
    });
}
void HomeLayoutRootForm::ClearStopUpdateFlg() {
    SetActive(true);
    m_StopUpdateFlg = false;
}

// --- What is seen and touched

void HomeLayoutRootForm::SetButtonEnableTouchOff(UiButtonAnimeBase* on_button) {
    m_MenuButton->SetEnableTouch(false);
    if (on_button) m_MenuButton->SetEnableTouch(on_button, true);
}

void HomeLayoutRootForm::SetHomeLayoutRaycast(bool active) {
    ForCorners([&](Layout& layout) { layout.SetRaycastTargetTemp(active); });
}

void HomeLayoutRootForm::FreeTouch() {
    if (!HasLayouts()) return;
    SetHomeLayoutRaycast(true);
    for (auto& icon : MenuHomeStack::TownMode ? m_HomeLayout->m_MapIcon : m_HomeLayout->m_miniMapIcon)
        icon->SetButtonTouchEnableTempRecover();
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(true, Type::Btn00);
    m_BarsOff.Set(false);
    m_MenuButton->SetTempEnableTouch(true);
}

void HomeLayoutRootForm::SetActive(bool active) {
    m_BarsOff.Set(active && m_Camera.IsFlying());  // a screen above decides for itself
    if (!HasLayouts()) return;
    const auto touch = [&](Layout& layout) { layout.SetRaycastTargetTemp(active); };
    if (active && GameTuto::Instance() && GameTuto::Instance()->m_TutoPlayFg) {
        ForIcons([](Layout& icon) { icon.SetActive(false); });
        if (IsDispatchTutorial()) {
            m_HomeLayout->m_MapIcon[Icon::TRAVEL]->SetActive(true);
            touch(*m_HomeLayout->m_MapIcon[Icon::TRAVEL]);
        }
    } else {
        touch(*m_HomeLayout->m_BgLayout);
        ForIcons(touch);
    }
    SetHomeLayoutRaycast(active);
}

void HomeLayoutRootForm::AllLayoutInOutAnim(bool is_open) {
    if (!HasLayouts()) return;
    if (is_open) {
        ChangeTownMode(MenuHomeStack::TownMode, false);
        m_HomeLayout->m_BgLayout->SetActive(true);
        m_HomeLayout->m_SpineObj->SetCameraEnabled(true);
        return;
    }
    if (MenuHomeStack::TownMode) {
        if (!Corner(Root::FRAME).ChkInOutAnimOutComp()) SetInOutHomeLayoutAnim(false, true);
        m_HomeLayout->m_TownBanner->SetInOutAnimOutReq();
    } else {
        SetInOutHomeLayoutAnim(false, false);
        m_HomeLayout->m_TownBanner->SetInOutAnimReq("st_out", "st_out");
    }
    CloseForFlight();
}

// The icons rest, and neither the town nor the player's figure can be touched.
void HomeLayoutRootForm::CloseForFlight() {
    m_TownHeaderBack.Clear();  // until ChangeTownMode
    ForIcons([](Layout& icon) { icon.SetInOutAnimReq("st_dummy", "st_dummy", true); });
    m_HomeLayout->m_BgLayout->SetActive(false);
    m_HomeLayout->m_Bg2Layout->SetActive(false);
    m_HomeLayout->m_SpineObj->SetCameraEnabled(false);
}

void HomeLayoutRootForm::SetInOutHomeLayoutAnim(bool is_open, bool no_anim) {
    if (!HasLayouts()) return;
    const bool headerToo = !is_open && !no_anim && !MenuMan::FindStackType<MenuQuestHelperSelectStack>();
    ForCorners([&](Layout& layout) {
        if (no_anim)
            layout.SetInOutAnimReq(is_open ? "st_in" : "st_out", is_open ? "st_in" : "st_out");
        else
            is_open ? layout.SetInOutAnimInReq() : layout.SetInOutAnimOutReq();
    });
    if (auto* header = HomeResource::Instance(); header && headerToo) header->SetInOutAnime(false);
    constexpr Vec3 AWAY{8, 0, 0}, HERE{0, 0, 0};
    m_HomeLayout->m_SpineObj->MoveSpineAnim(is_open ? AWAY : HERE, is_open ? HERE : AWAY,
                                            no_anim ? 0.01f : SPINE_MOVE_SEC, is_open);
}

void HomeLayoutRootForm::CloseGuildCorner() {
    if (auto* guild = Button(Root::MENU, Type::Btn07)) guild->ForceOffNoEnable(false);
    for (auto type : {Type::Btn11, Type::Btn14, Type::Btn17, Type::Btn18})
        if (auto* button = Button(Root::GVG, type)) button->ForceOffNoEnable(false);
    Corner(Root::GVG).SetActive(false);
}

// --- The tutorial

bool HomeLayoutRootForm::IsDispatchTutorial() {
    return GameTuto::Instance()->ChkPlayId(Tuto::STEP_TUTO_FLAG007) ||
           GameTuto::Instance()->ChkPlayId(Tuto::STEP_TUTO_FLAG008);
}

void HomeLayoutRootForm::SetTutorialMark(bool tutorialMarkFlg) {
    if (auto* pages = Button(Root::PASS, Type::Btn32)) pages->SetVisible(tutorialMarkFlg);
    Corner(Root::MENU).SetImageDisp("img_home_ico_tutorial", tutorialMarkFlg, "con_btn_10");
}

void HomeLayoutRootForm::SetTutorialStartInput() {
    auto& tuto = *GameTuto::Instance();
    constexpr int32_t MAP_STEP = 2;
    if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG003))
        SetButtonEnableTouchOff(nullptr);
    else if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG051) || tuto.SetStartReq(Tuto::STEP_TUTO_FLAG051, MAP_STEP))
        SetButtonEnableTouchOff(Button(Root::MENU, Type::Btn06));
    else if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG002) || tuto.SetStartReq(Tuto::STEP_TUTO_FLAG002))
        SetButtonEnableTouchOff(Button(Root::MENU, Type::Btn10));
    else if (tuto.ChkPlayId_LegionTutorial())
        SetTutorialInput_LegionTutorial();
}
void HomeLayoutRootForm::SetTutorialInput_LegionTutorial() {
    SetButtonEnableTouchOff(Button(Root::MENU, Type::Btn22));
    m_MenuButton->SetEnableTouch(Button(Root::MENU, Type::Btn23), true);
}
void HomeLayoutRootForm::SetTutorialInput(int32_t step) {
    if (step == TutoCommandStepList::eTutoCommandStepDef::STEP_GOTO_GACHA)
        m_MenuButton->SetEnableTouch(Button(Root::MENU, Type::Btn08), true);
}

void HomeLayoutRootForm::ContTutorial() {
    using Wait = TutoCommandStepList::eTutoCommandStepDef;
    auto& tuto = *GameTuto::Instance();
    switch (tuto.GetStepScriptNeedInput()) {
        case Wait::STEP_T007_CHANGE_TOWN:
            if (IsDispatchTutorial())
                m_MenuButton->SetEnableTouch(Button(Root::MENU, Type::Btn07), true);
            else
                m_MenuButton->SetEnableTouch(Button(Root::BANNER, Type::Btn09), true);
            break;
        case Wait::STEP_ICON_UNLOCK:
            if (IsDispatchTutorial()) {
                m_HomeLayout->m_miniMapIcon[Icon::TRAVEL]->SetRaycastTargetTempRecover();
                m_HomeLayout->m_MapIcon[Icon::TRAVEL]->SetRaycastTargetTempRecover();
            } else if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG010)) {
                m_HomeLayout->m_MapIcon[Icon::SALON]->SetActive(true);
                m_HomeLayout->m_MapIcon[Icon::SALON]->SetRaycastTargetTempRecover();
            }
            tuto.SetStepScriptNext();
            break;
        case Wait::STEP_T005_GOTO_QUEST:
            m_MenuButton->SetEnableTouch(Button(Root::MENU, Type::Btn10), true);
            break;
        default:
            break;
    }
}
