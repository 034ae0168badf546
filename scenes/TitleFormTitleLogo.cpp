#include "scenes/TitleFormTitleLogo.h"

#include "assets/GameSound.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/scene/TemplateStore.h"
#include "framework/layout/Layout.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/screen/MenuMan.h"
#include "framework/screen/TakeStep.h"
#include "framework/sys/SystemConst.h"
#include "framework/util/GameSetting.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "scenes/GameExitDialog.h"
#include "scenes/TitleButtons.h"
#include "scenes/TitleMenuTitleLogo.h"
#include "scenes/TitleResTitleLogo.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/WebViewLayoutStack.h"

using namespace TitleButtons;
using T = GameTextData::eTextNo;
using MenuStep = TitleMenuTitleLogo::eStepMain;
using ServiceStep = TitleMenuTitleLogo::eStepService;

namespace {
constexpr const char *TERMS1_VIEW = "root_title_agr_1_set_title_agr", *TERMS2_VIEW = "root_title_agr_2_set_title_agr",
                     *OUT_VIEW = "root_title_crest_cc1_img_title_bk3", *FIRE = "Effect/title/Prefabs/ef_title_l_fire01";

const TitleResTitleLogo::Part& PartOf(const std::string& key) {
    return *std::ranges::find(TitleResTitleLogo::PARTS, key, [](auto& part) { return std::string(part.key); });
}
void SetEffectLayer(SceneObject* object) {
    object->SetLayer(SystemConst::Layer::UserSprite);
    for (auto& child : object->Children()) SetEffectLayer(child);
}
}  // namespace

int32_t TitleButtons::IndexOf(std::span<const eUiBtnType> types, eUiBtnType type) {
    auto found = std::ranges::find(types, type);
    return found == types.end() ? -1 : static_cast<int32_t>(found - types.begin());
}

TitleFormTitleLogo::TitleFormTitleLogo() { JobAdd(&TitleFormTitleLogo::CallbackContUpdate); }

void TitleFormTitleLogo::Destroy() {
    FormBase::Destroy();
    m_UiButton.fill(nullptr);
    if (m_ObjEffect) m_ObjEffect->Destroy();
}

void TitleFormTitleLogo::CallbackContUpdate() {
    TakeStep(m_StepMain, m_StepMainReq, m_CntStepMain);
    m_SecStart += GameUpdate::GetFrameSec();
    switch (m_StepMain) {
        case eStepMain::INIT_START:
            ContInitStart();
            m_SecStart = 0;
            m_StepMainReq = eStepMain::CONT_LOGO_START;
            break;
        case eStepMain::CONT_LOGO_START:
            if (ContLogoStart()) m_StepMainReq = eStepMain::CONT_WAIT;
            break;
        case eStepMain::CONT_WAIT:
            ContLogoWait();
            break;
        default:
            break;
    }
    if (m_EffectKeyFrame > 0 && m_EffectKeyFrame <= m_SecStart) {
        if (m_ObjEffect) m_ObjEffect->SetActive(true);
        m_EffectKeyFrame = -1;
    }
}

// --- The picture

void TitleFormTitleLogo::ContInitStart() {
    auto& res = *m_ResTitleLogo;
    for (auto& part : TitleResTitleLogo::PARTS) {
        res.UiObject(part.key)->SetLayerAnime(part.view, part.inStart, part.inEnd, false);
        m_FirstAnimEndCall.push_back(part.key);
    }
    res.UiObject("CC1")->SetLayerAnime("sw_anim_title_spark_img_title_eff_04_D6", "s_00", "e_00", false);
    res.UiObject("TL")->SetText(eTextNo::LOGIN_ID, GameUser::m_LoginId);
    res.UiObject("TL")->SetText(eTextNo::BUILD_NO, GameVersion::m_ApriVerName);
    SetCustomerCode();
    for (auto& [key, part] : res.m_UiObjectList)
        if (part->UguiRuntime()->Layout()->FindViewById("ef_particle"))
            part->SetAddLayout("ef_particle", res.m_UiEfParticleObject);
    res.m_UiEfParticleObject->SetLayerAnime("img_title_logo_02_eff_01", "s_00", "e_00", true);

    for (auto type : {eBtnType::TOUCH_START, eBtnType::CLICK_START, eBtnType::LOGO_SKIP}) InitButton(type, "BC");
    for (auto type : {eBtnType::DATA_TAKE, eBtnType::CACHE_CLEAR}) InitButton(type, "BR");
    InitButton(eBtnType::MENU, "BL");
    if (auto& other = m_UiButton[GameSetting::ChkPhone() ? eBtnType::CLICK_START : eBtnType::TOUCH_START])
        other->SetVisible(false);
    res.UiObject("BL")->SetBtnText(eUiBtnType::Btn05, GameTextData::GetTextData(T::TITLE_BTN_TEXT_MENU_TOP));
    res.UiObject("BR")->SetBtnText(eUiBtnType::Btn03, GameTextData::GetTextData(T::TITLE_BTN_TEXT_DATA_TOP));
    res.UiObject("BR")->SetBtnText(eUiBtnType::Btn04, GameTextData::GetTextData(T::TITLE_BTN_TEXT_CACHE_TOP));

    if ((m_ObjEffect = TemplateStore::Create(FIRE, GameUpdate::UguiAnchor(GameUpdate::eCanvasType::TOP)->Owner()))) {
        SetEffectLayer(m_ObjEffect);
        m_ObjEffect->SetActive(false);
    }
    m_EffectKeyFrame = res.UiObject("TL")->GetAnimeLabelKeyFrame(PartOf("TL").view, "go_act");
    InitTerms();
    res.m_UiLoading->SetActive(false);
    AddQuitTask();
    GameSound::Instance()->PlaySeSys(eSeSys::TITLE_LOGO, 1);
}

void TitleFormTitleLogo::InitButton(eBtnType type, const char* part) {
    auto* button = m_ResTitleLogo->UiObject(part)->GetButton(TOP[type]);
    m_UiButton[type] = button;
    if (!button) return;
    button->SetCallbackAnimEnd(Handler(&TitleFormTitleLogo::CallbackTitleBaseBtnAnimEnd));
    button->SetCallbackOnClick(Handler(&TitleFormTitleLogo::CallbackConnectBtnDown_Top));
    if (type <= eBtnType::CLICK_START) button->SetOnClickSeReq(eSeSys::TITLE_START);
}

UiButtonHandler TitleFormTitleLogo::Handler(Pressed pressed) {
    return [self = Ref<TitleFormTitleLogo>(this), pressed](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
        if (self) (self.Get()->*pressed)(args.BtnType());
    };
}
void TitleFormTitleLogo::BindButtons(GameUiObject* window, std::span<const eUiBtnType> types, Pressed animEnd,
                                     Pressed click) {
    for (auto type : types) {
        auto* button = window->GetButton(type);
        if (!button) continue;
        button->SetCallbackAnimEnd(Handler(animEnd));
        if (click) button->SetCallbackOnClick(Handler(click));
    }
}
bool TitleFormTitleLogo::ContLogoStart() {
    // The windows that follow a button are shown only after the way in.
    bool cut = m_LogoSkipReq || m_MenuTitleLogo->StepMain() > MenuStep::CONT_WAIT_TITLE_LOGO;
    std::erase_if(m_FirstAnimEndCall, [&](const std::string& key) {
        auto& part = PartOf(key);
        auto* object = m_ResTitleLogo->UiObject(key);
        if (!cut && object->ChkLayerAnimePlayingSibling(part.view)) return false;
        object->SetLayerAnime(part.idleView ? part.idleView : part.view, part.idleStart, part.idleEnd, part.idleLoop);
        return true;
    });
    return m_FirstAnimEndCall.empty();
}

void TitleFormTitleLogo::ContLogoWait() {
    switch (m_MenuTitleLogo->StepMain()) {
        case MenuStep::CONT_WAIT_TERMS_OF_SERVICE:
            ContTermsOfService();
            break;
        case MenuStep::CONT_WAIT_NEW_PLAYER:
            ContInputName();
            break;
        default:
            break;
    }
    SetCustomerCode();
    int32_t step = m_MenuTitleLogo->StepMain();
    SetStartButtons(step == MenuStep::CONT_WAIT_TITLE_LOGO);
    // The sparks fly in front of everything here, also of the windows.
    bool window = step == MenuStep::CONT_WAIT_TERMS_OF_SERVICE || step == MenuStep::CONT_WAIT_ACCOUNT_CONNECT ||
                  step == MenuStep::CONT_MENU;
    if (m_ObjEffect && m_EffectKeyFrame < 0) m_ObjEffect->SetActive(!window);
}

void TitleFormTitleLogo::SetCustomerCode() {
    std::string code = GameOption::m_CustomerCode;
    if (code.empty()) code = GameTextData::GetTextData(T::TITLE_TOP_002);
    m_ResTitleLogo->UiObject("BC")->SetText(eTextNo::CUSTOMER_CODE,
                                            GameTextData::GetTextData(T::TITLE_TOP_001) + "  " + code);
}

void TitleFormTitleLogo::SetStartButtons(bool shown) {
    auto own = GameSetting::ChkPhone() ? eBtnType::TOUCH_START : eBtnType::CLICK_START;
    for (auto type : {eBtnType::TOUCH_START, eBtnType::CLICK_START})
        if (m_UiButton[type]) m_UiButton[type]->SetVisible(shown && type == own);
}

void TitleFormTitleLogo::BlackOutTiming() {
    int32_t frame = m_AnimeFrame++;
    m_ResTitleLogo->UiObject("CC3")->SetImageDisp("layer", !m_LogoSkipReq && frame >= 95 && frame <= 112,
                                                  "img_title_bk");
}

void TitleFormTitleLogo::TitleOutStart() {
    m_ResTitleLogo->UiObject("CC1")->SetLayerAnime(OUT_VIEW, "go_out", "st_out", false);
    for (const char* key : {"BC", "BL", "BR", "TL", "TR"}) m_ResTitleLogo->UiObject(key)->SetActive(false);
}
bool TitleFormTitleLogo::TitleOutEnd() {
    return !m_ResTitleLogo->UiObject("CC1")->ChkLayerAnimePlayingSibling(OUT_VIEW);
}

void TitleFormTitleLogo::SetLoadingDisp(bool disp) {
    auto& loading = *m_ResTitleLogo->m_UiLoading;
    loading.SetActive(disp);
    if (!disp) return;
    loading.SetLayerAnime("root_c_load_05_set_c_load_05", "s_00", "e_00", false);
    loading.SetLayerAnime("sw_anim_c_load_txt_txt01", "s_00", "e_00", true);
}

void TitleFormTitleLogo::SetActive(bool active) {
    if (m_StepMain < eStepMain::CONT_LOGO_START && m_FirstAnimEndCall.empty()) return;  // nothing is set up yet
    for (auto& [key, part] : m_ResTitleLogo->m_UiObjectList)
        if (active)
            part->SetRaycastTargetTempRecover();
        else
            part->SetRaycastTargetTempOff();
}

// --- The buttons of the picture

void TitleFormTitleLogo::CallbackConnectBtnDown_Top(eUiBtnType type) {
    int32_t pressed = IndexOf(TOP, type);
    if (pressed < eBtnType::DATA_TAKE || pressed > eBtnType::MENU) return;
    for (auto one : {eBtnType::DATA_TAKE, eBtnType::CACHE_CLEAR, eBtnType::MENU})
        if (m_UiButton[one]) m_UiButton[one]->ForceOffNoEnable(false);
}

void TitleFormTitleLogo::CallbackTitleBaseBtnAnimEnd(eUiBtnType type) {
    switch (IndexOf(TOP, type)) {
        case eBtnType::TOUCH_START:
        case eBtnType::CLICK_START:
            m_GameStartReq = true;
            for (auto& button : m_UiButton)
                if (button) button->ForceOffNoEnable(false);
            SetStartButtons(false);
            m_QuitKey.Clear();
            break;
        case eBtnType::DATA_TAKE:
            m_AccountConnectReq = true;
            break;
        case eBtnType::CACHE_CLEAR:
            m_CacheClearReq = true;
            break;
        case eBtnType::MENU:
            m_MenuReq = true;
            break;
        case eBtnType::LOGO_SKIP:
            m_LogoSkipReq = true;
            GameSound::Instance()->StopAcbSe();
            break;
        default:
            break;
    }
}

void TitleFormTitleLogo::TopBtnEnable() {
    for (auto& button : m_UiButton)
        if (button) button->ForceOffIdle();
    AddQuitTask();
}

void TitleFormTitleLogo::AddQuitTask() {
    if (!m_QuitKey.IsSet()) m_QuitKey.Set(Late(this, &TitleFormTitleLogo::CallbackBackButton));
}

void TitleFormTitleLogo::CallbackBackButton() {
    if (auto* dialog = GameManager::GameExitDialog()) dialog->SetOnApplicationQuit();
}

// --- The terms of service

void TitleFormTitleLogo::Open(GameUiObject* window, const std::string& view) {
    window->SetLayerAnime(view, "go_in", "st_in", false);
    window->SetActive(true);
}
void TitleFormTitleLogo::Close(GameUiObject* window, const std::string& view) {
    window->SetLayerAnime(view, "go_out", "st_out", false);
}

void TitleFormTitleLogo::InitTerms() {
    auto &first = *m_ResTitleLogo->m_UiTermsService1, &second = *m_ResTitleLogo->m_UiTermsService2;
    BindButtons(&first, TERMS1, &TitleFormTitleLogo::CallbackTerms1BtnAnimEnd);
    BindButtons(&second, TERMS2, &TitleFormTitleLogo::CallbackTerms2BtnAnimEnd);
    for (auto* window : {&first, &second}) {
        window->SetActive(false);
        window->SetText(1, GameTextData::GetTextData(T::TITLE_BTN_TERMS_1));
    }
    first.SetText(0, GameTextData::GetTextData(T::TERMS_OF_SERVICE_002));
    first.SetBtnText(eUiBtnType::Btn02, GameTextData::GetTextData(T::TITLE_BTN_TERMS_1));
    first.SetBtnText(eUiBtnType::Btn00, GameTextData::GetTextData(T::TITLE_BTN_TERMS_2));
    first.SetBtnText(eUiBtnType::Btn01, GameTextData::GetTextData(T::TITLE_BTN_TERMS_3));
    second.SetText(0, GameTextData::GetTextData(T::TERMS_OF_SERVICE_003));
    second.SetBtnText(eUiBtnType::Btn00, GameTextData::GetTextData(T::TITLE_BTN_TERMS_4));
    second.SetBtnText(eUiBtnType::Btn01, GameTextData::GetTextData(T::MAINTE_BUTTON_002));
}

void TitleFormTitleLogo::ContTermsOfService() {
    auto *first = m_ResTitleLogo->m_UiTermsService1.Get(), *second = m_ResTitleLogo->m_UiTermsService2.Get();
    switch (m_MenuTitleLogo->StepService()) {
        case ServiceStep::INIT_START:
            if (m_TermsOfServiceType == 2) first->SetText(0, GameTextData::GetTextData(T::TERMS_OF_SERVICE_004));
            m_WindowKey.Set(Late(this, &TitleFormTitleLogo::CallbackBackButton_ContTermsOfService));
            m_TermsSubStep = 0;
            break;
        case ServiceStep::CONT_WAIT_DIALOG:
            if (m_TermsSubStep >= 10) m_TermsSubStep = 0;
            if (m_TermsSubStep == 0) {
                Open(first, TERMS1_VIEW);
                m_Terms1BtnInput = m_Terms1BtnInputComp = m_Terms1_Result = -1;
                m_TermsSubStep = 1;
            } else if (m_TermsSubStep == 1) {
                if (m_Terms1BtnInput == eTerms1BtnType::TERMS) {
                    m_TermsSubStep = 3;
                } else if (m_Terms1BtnInput >= 0) {
                    Close(first, TERMS1_VIEW);
                    m_TermsSubStep = 2;
                }
            } else if (m_TermsSubStep == 2) {
                if (first->ChkLayerAnimePlaying(TERMS1_VIEW)) break;
                first->SetActive(false);
                if (m_Terms1BtnInput == eTerms1BtnType::AGREE) m_WindowKey.Clear();
                m_Terms1BtnInputComp = m_Terms1BtnInput;
                m_TermsSubStep = 9;
            } else if (m_TermsSubStep == 3 && !first->ChkLayerAnimePlaying(TERMS1_VIEW)) {
                m_Terms1BtnInput = m_Terms1_Result = -1;
                m_TermsSubStep = 1;
            }
            break;
        case ServiceStep::INIT_RETRY:
            m_TermsSubStep = 10;
            break;
        case ServiceStep::CONT_WAIT_RETRY:
            if (m_TermsSubStep < 10) m_TermsSubStep = 10;
            if (m_TermsSubStep == 10) {
                Open(second, TERMS2_VIEW);
                m_Terms2BtnInput = m_Terms2BtnInputComp = m_Terms2_Result = -1;
                m_TermsSubStep = 11;
            } else if (m_TermsSubStep == 11 && m_Terms2BtnInput >= 0) {
                Close(second, TERMS2_VIEW);
                m_TermsSubStep = 13;
            } else if (m_TermsSubStep == 13) {
                if (second->ChkLayerAnimePlaying(TERMS2_VIEW)) break;
                second->SetActive(false);
                m_WindowKey.Clear();
                m_Terms2BtnInputComp = m_Terms2BtnInput;
                m_TermsSubStep = 14;
            }
            break;
        default:
            break;
    }
}

void TitleFormTitleLogo::CallbackTerms1BtnAnimEnd(eUiBtnType type) {
    int32_t pressed = IndexOf(TERMS1, type);
    if (pressed < 0 || m_Terms1_Result != -1) return;
    if (pressed == eTerms1BtnType::TERMS) {
        auto page = New<WebViewLayoutStack>(GameTextData::GetTextData(T::WEBVIEW_TITLE_001),
                                            GameAddress::TitleServiceUrl(), false, false);
        page->m_HeaderText = GameTextData::GetTextData(T::WEBVIEW_HEADER);
        MenuMan::MenuStackPush(page);
    }
    m_Terms1BtnInput = m_Terms1_Result = pressed;
}
void TitleFormTitleLogo::CallbackTerms2BtnAnimEnd(eUiBtnType type) {
    int32_t pressed = IndexOf(TERMS2, type);
    if (pressed >= 0 && m_Terms2_Result == -1) m_Terms2BtnInput = m_Terms2_Result = pressed;
}
void TitleFormTitleLogo::CallbackBackButton_ContTermsOfService() {
    int32_t step = m_MenuTitleLogo->StepService();
    if (step == ServiceStep::CONT_WAIT_RETRY && m_Terms2_Result == -1)
        m_Terms2BtnInput = m_Terms2_Result = eTerms2BtnType::TITLE;
    else if (step == ServiceStep::CONT_WAIT_DIALOG && m_Terms1_Result == -1)
        m_Terms1BtnInput = m_Terms1_Result = eTerms1BtnType::NOT_AGREE;
}

// --- The name

void TitleFormTitleLogo::ContInputName() {
    using Step = TitleMenuTitleLogo::eStepNewPlayer;
    int32_t step = m_MenuTitleLogo->StepNewPlayer();
    if (step == Step::INIT_START || (step == Step::CONT_WAIT_PHONE && m_MenuTitleLogo->CntStepNewPlayer() < 2))
        m_NameInputStartFg = m_NameInputOkFg = false;
}
void TitleFormTitleLogo::CallbackInputNameBtnAnimEnd(eUiBtnType type) {
    int32_t pressed = IndexOf(NAME_INPUT, type);
    if (pressed == eNameInputBtnType::DECIDE) m_NameInputOkFg = true;
    if (pressed == eNameInputBtnType::INPUT) m_NameInputStartFg = true;
}
