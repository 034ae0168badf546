#include "features/options/MenuConfig2.h"

#include <algorithm>

#include "assets/ComAssetBundle.h"
#include "assets/CriDataMan.h"
#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/canvas/Graphic.h"
#include "features/guild/GuildOtherUserDataGetCom.h"
#include "features/options/ConfigGaugeForm.h"
#include "features/options/ConfigInheritance.h"
#include "features/options/ConfigLayoutForm.h"
#include "features/options/ConfigPages.h"
#include "features/options/ConfigStaffPanel.h"
#include "features/options/ConfigVolumeContentsForm.h"
#include "features/options/OptionComs.h"
#include "features/presents/MenuTextListDialog.h"
#include "features/profile/ProfileCom.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/MessageBank.h"
#include "game/GameUpdate.h"
#include "scenes/GameAssetInstall.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "scenes/TitleComAccess.h"
#include "ui/Ask.h"
#include "ui/ComKeyboard.h"
#include "ui/UiMenuBase.h"
#include "ui/WebViewLayoutStack.h"

using Tab = SceneHome::SceneTab;
using Kind = ConfigLayoutFormTypes::eTabKind;
using T = GameTextData::eTextNo;

namespace {
constexpr int32_t MEGABYTE = 1048576;
constexpr const char* LICENSE_NEW_LINE = "[br]";
constexpr std::string_view StaffRollTextTag[] = {"[t]:", "[p]:"};  // a section's title, a position

void OpenPage(const std::string& title, UrlDefine::eUrlType url, bool customerId) {
    MenuMan::MenuStackPush(New<WebViewLayoutStack>(title, url, customerId));
}
void ContactUs() { OpenPage(ComMes(common_WebViewTitle003), UrlDefine::eUrlType::CUSTOMER, true); }
void ContractOpen() {
    OpenPage(GameTextData::GetTextData(T::WEBVIEW_TITLE_001), UrlDefine::eUrlType::TERMS_SERVICE, false);
}
void PrivacyPolicyOpen() {
    OpenPage(GameTextData::GetTextData(T::WEBVIEW_TITLE_PRIVACY_POLICY), UrlDefine::eUrlType::PRIVACY_POLICY, false);
}
void SendRule() { OpenPage(ComMes(common_SendData), UrlDefine::eUrlType::SEND_RULE, false); }
}  // namespace

void MenuConfigStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreate<MenuConfig2>();
}

MenuConfig2::MenuConfig2() = default;
MenuConfig2::~MenuConfig2() = default;

// --- Loading

void MenuConfig2::ComInsert() {
    auto com = ComCreate<GuildOtherUserDataGetCom>();
    com->SetUserId(GameUser::m_UserId);
    com->ComEndFunc = [](auto& data) { GameUser::m_ApplyGuildScoutFlg = data.applyGuildScoutFlg; };
    MenuBase::ComInsert();
}

void MenuConfig2::ResInsert() {
    if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(HomeResource::eModeType::OPTION);
    const auto path = [](const char* name) { return "Layout/mw_option/" + std::string(name) + "_layout_root"; };
    m_LayoutRes = ResCreate<ConfigLayoutRes>()->Setup();
    for (auto& page : ConfigLayoutFormTypes::PAGES)
        if (page.layout) m_PageRes[page.tab] = ResCreate<ConfigContentsRes>()->Setup(path(page.layout), page.tab);
    m_StaffPanelRes = ResCreate<ConfigLayoutListRes>()->Setup(path("sub_mw_option_03"), STAFF_CELL_CACHE_COUNT);
    m_GageRes = ResCreate<ConfigGaugeRes>()->Setup(path("sub_mw_option_gauge"), eGauge::NUM);
    GameAssetInstall::Create();
    m_JobMode = JOB_MODE::IDLE;
}

void MenuConfig2::FormInsert() {
    GameSound::Instance()->PlayBgmHome();
    JobAdd(&MenuConfig2::JobExec);
    m_LayoutForm = FormCreate<ConfigLayoutForm>()->Setup(m_LayoutRes);
    m_LayoutForm->TabChange = Late(this, &MenuConfig2::TabChange);
    m_LayoutForm->HidePanelFunc = Late(this, &MenuConfig2::HidePanel);
    m_LayoutForm->GageTouchDecision = Late(this, &MenuConfig2::IsGageTouch);
    CreatePages();
    CreateGauges();
    if (auto* support = m_LayoutForm->UiObj()->UiBase()->ScrollSp())
        if (auto* area = support->m_scrollRect.Get(); area && area->m_HorizontalBar)
            for (auto* image : area->m_HorizontalBar->Owner()->GetAllBelow<Graphic>()) image->SetEnabled(false);

    InitStaffRollData();
    for (auto& panel : m_StaffPanelRes->UiObject())
        m_StaffPanelForm.push_back(FormCreate<ConfigStaffPanelForm>()->Setup(panel));
    m_VolumeForm->SetAddGageLayout(m_GageRes->UiObject());
    if (auto* header = HomeResource::Instance()) {
        header->SetInOutAnime(true);
        header->PushBackHomeEvent = Late(this, &MenuConfig2::GoBackHome);
    }
}

template <class T>
Ptr<T> MenuConfig2::CreatePage(Kind tab) {
    Ptr<T> page = FormCreate<T>()->Setup(m_PageRes.at(tab)->UiObject());
    m_Pages[tab] = page;
    return page;
}
void MenuConfig2::CreatePages() {
    m_VolumeForm = CreatePage<ConfigVolumeContentsForm>(Kind::VOLUME);
    m_VolumeForm->PushVolumeResetBtnFunc = Late(this, &MenuConfig2::PushVolumeReset);
    m_VolumeForm->PushChangeLowModeFunc = Late(this, &MenuConfig2::ReturnToTitle);
    m_VolumeForm->PushMuteBtnFunc = Late(this, &MenuConfig2::SetMute);
    m_VolumeForm->PushScoutOnBtnFunc = Late(this, [this] { SetScout(true); });
    m_VolumeForm->PushScoutOffBtnFunc = Late(this, [this] { SetScout(false); });

    m_PushForm = CreatePage<ConfigPushContentsForm>(Kind::PUSH);
    m_PushForm->PushNoticeBtnFunc = Late(this, &MenuConfig2::SetPushNotice);

    m_DownLoadForm = CreatePage<ConfigDownLoadContentsForm>(Kind::DOWN_LOAD);
    m_DownLoadForm->PushVoiceDLBtn = Late(this, [this] { DataDLStart(true); });
    m_DownLoadForm->PushNoVoiceDLBtn = Late(this, [this] { DataDLStart(false); });

    m_OtherForm = CreatePage<ConfigOtherContentsForm>(Kind::OTHER);
    m_OtherForm->PushDataResetBtn = Late(this, &MenuConfig2::DataResetComStart);
    m_OtherForm->PushDataInheritanceBtn = Late(this, &MenuConfig2::DataInheritance);
    m_OtherForm->PushLicenseBtn = Late(this, &MenuConfig2::LicenseNotation);
    m_OtherForm->PushContactUsBtn = ContactUs;
    m_OtherForm->PushContractBtn = ContractOpen;
    m_OtherForm->PushPrivacyPolicyBtn = PrivacyPolicyOpen;
    m_OtherForm->PushDataSendRuleBtn = SendRule;

    CreatePage<ConfigVibrationContentsForm>(Kind::VIBLATION);
    CreatePage<ConfigItemCodeContentsForm>(Kind::CODE_INPUT)->CodeInputBtnFunc =
        Late(this, &MenuConfig2::OpenCodeInput);
}

void MenuConfig2::CreateGauges() {
    for (eGauge kind : {eGauge::BGM, eGauge::SE, eGauge::VOICE}) {
        auto& gauge = m_GageForm[kind];
        gauge = FormCreate<ConfigGaugeForm>()->Setup(m_GageRes->UiObject()[kind]);
        gauge->SetVolumeData(kind);
        gauge->SetVolume = Late(this, &MenuConfig2::SetVolumeSave);
        gauge->VolumeSetFunc = Late(this, &MenuConfig2::SetVolume);
        Ref<ConfigVolumeContentsForm> page = m_VolumeForm;
        gauge->SetVolumeText = [page](int32_t volume, eGauge of) { page->SetVolumeText(volume, of); };
        gauge->SetVolumeTextUpdate = [page](int32_t volume, eGauge of) { page->SetText(volume, of); };
    }
}

// --- Each frame

void MenuConfig2::JobExec() {
    switch (m_JobMode) {
        case JOB_MODE::ADD_STAFF_SCROLL:
            AddStaffScroll();
            break;
        case JOB_MODE::DATA_DL:
            if (GameAssetInstall::Instance()->ContUpdate()) DataDLEnd();
            break;
        case JOB_MODE::DATA_INHERITANCE:
            UpdateInheritance();
            break;
        default:
            break;
    }
}

void MenuConfig2::Destroy() {
    GameAssetInstall::Release();
    MenuBase::Destroy();
}
void MenuConfig2::ReturnToTitle() { SceneHome::Transition(Tab::TITLE_SCENE); }

// --- Pages

ConfigPageForm* MenuConfig2::Page(Kind tab) const {
    const auto page = m_Pages.find(tab);
    return page == m_Pages.end() ? nullptr : page->second.Get();
}

void MenuConfig2::TabChange(Kind tab) {
    ConfigPageForm* page = Page(tab);
    if (!page && tab != Kind::STAFF_ROLL) return;
    for (auto& gauge : m_GageForm) gauge->SetCanTouchFlg(tab == Kind::VOLUME);
    if (!page) return OpenStaffRoll();
    m_LayoutForm->AddScroll(page->UiObject());
    m_LayoutForm->UiObj()->UiBase()->ScrollSp()->ResetPosition();
    page->UiObject()->SetActive(true);
    page->InAnime();
    if (tab == Kind::VOLUME) ShowScout();
}

void MenuConfig2::HidePanel(Kind tab) {
    if (auto* page = Page(tab)) page->HidePanel();
    if (tab == Kind::STAFF_ROLL) CloseStaffRoll();
}

void MenuConfig2::GoBackHome() {
    m_LayoutForm->SetOutAnim();
    if (auto* page = Page(m_LayoutForm->TabKind())) page->OutAnime();
    if (m_LayoutForm->TabKind() == Kind::STAFF_ROLL)
        for (auto& panel : m_StaffPanelForm) panel->OutAnime();
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}

// --- The first page

bool MenuConfig2::IsGageTouch() const {
    return std::ranges::any_of(m_GageForm, [](auto& gauge) { return gauge->IsTouch(); });
}

// Effective: a muted sound counts as 0.
std::array<int32_t, MenuConfig2::eGauge::NUM> MenuConfig2::Volumes(bool effective) const {
    std::array<int32_t, eGauge::NUM> volumes;
    for (size_t i = 0; i < volumes.size(); ++i)
        volumes[i] = effective && m_VolumeForm->MuteFlg()[i] ? 0 : m_GageForm[i]->Volume();
    return volumes;
}
void MenuConfig2::SetVolume() {
    const auto [bgm, se, voice] = Volumes(true);
    GameOption::SetVolume(bgm, se, voice);
}
void MenuConfig2::SetVolumeSave() {
    const auto [bgm, se, voice] = Volumes(false);
    GameOption::SetSaveVolumeSave(bgm, se, voice);
    SetMute();
}
void MenuConfig2::SetMute() {
    const auto [bgm, se, voice] = Volumes(true);
    GameOption::SetVolumeSave(bgm, se, voice);
}
void MenuConfig2::PushVolumeReset() {
    constexpr int32_t FULL = 100;
    for (eGauge kind : {eGauge::BGM, eGauge::SE, eGauge::VOICE}) m_VolumeForm->SetVolumeText(FULL, kind);
    GameOption::SetVolume(FULL, FULL, FULL);
    GameOption::SetSaveVolumeSave(FULL, FULL, FULL);
    for (eGauge kind : {eGauge::BGM, eGauge::SE, eGauge::VOICE}) m_GageForm[kind]->SetVolumeData(kind);
}

void MenuConfig2::SetScout(bool accepts) {
    GameUser::m_ApplyGuildScoutFlg = accepts;
    ComCreate<UserEditUserProfileCom>()->SetSendData(GameUser::m_Profile, 0, 0, accepts);
}
void MenuConfig2::ShowScout() {
    if (GameUser::m_ApplyGuildScoutFlg)
        m_VolumeForm->SetButtonOnSelect();
    else
        m_VolumeForm->SetButtonOffSelect();
}

void MenuConfig2::SetPushNotice() {
    const auto& on = m_PushForm->PushNoticeFlg();
    GameOption::SetPushNoticeSave(on[0], on[1], on[2], on[3]);
}

// --- The staff roll

MenuConfig2::eStaffRollTextType MenuConfig2::TextTypeJudgment(const std::string& text, std::string& convText) {
    for (size_t i = 0; i < std::size(StaffRollTextTag); ++i) {
        const std::string_view tag = StaffRollTextTag[i];
        if (text.size() <= tag.size() || !text.starts_with(tag)) continue;
        convText = text.substr(tag.size());
        return i == 0 ? eStaffRollTextType::TITLE_01 : eStaffRollTextType::JOB;
    }
    convText = text;
    return eStaffRollTextType::NAME;
}

// The first name below a position carries it.
std::vector<MenuConfig2::sStaffRollData> MenuConfig2::MakeStaffRoll(const std::string& title,
                                                                    const std::vector<std::string>& lines) {
    std::vector<sStaffRollData> roll{{eStaffRollTextType::TITLE_00, title, ""}};
    std::string position;
    for (auto& line : lines) {
        std::string text;
        const eStaffRollTextType type = TextTypeJudgment(line, text);
        if (type == eStaffRollTextType::NAME) {
            roll.push_back({type, std::exchange(position, {}), line});
            continue;
        }
        roll.push_back({eStaffRollTextType::SPACE, "", ""});
        if (type == eStaffRollTextType::TITLE_01)
            roll.push_back({type, text, ""});
        else
            position = text;
    }
    return roll;
}

void MenuConfig2::InitStaffRollData() {
    std::vector<std::string> lines;
    const auto* bank = GameMessage::m_MsgBank[GameMessage::eMesType::STAFF];
    for (int32_t i = 0; bank && i < bank->count(); ++i)
        lines.push_back(GameMessage::GetMes(GameMessage::eMesType::STAFF, i));
    m_StaffRollData = MakeStaffRoll(ComMes(common_AppName), lines);
}

Ptr<ConfigStaffPanelForm> MenuConfig2::GetStaffPanelForm() {
    return m_SetStaffRollIndex < m_StaffPanelForm.size() ? m_StaffPanelForm[m_SetStaffRollIndex++] : nullptr;
}

void MenuConfig2::OpenStaffRoll() {
    m_SetStaffRollIndex = 0;
    GameUiObject& frame = *m_LayoutForm->UiObj();
    auto* support = frame.UiBase()->ScrollSp();
    support->RemoveAllView(false);
    m_StaffScrollList = UiScrollList::Create(frame.UguiRuntime(), support, UiScrollList::eDirection::V);
    m_StaffScrollList->Initialize<ConfigStaffPanelCell>(
        STAFF_CELL_CACHE_COUNT, 1, 0, 0, 0, 0,
        ConfigStaffPanelCell::ConfigStaffArgument{
            [self = Ref<MenuConfig2>(this)] { return self ? self->GetStaffPanelForm() : nullptr; }});
    for (auto& panel : m_StaffPanelForm) {
        panel->UiObject()->SetActive(true);
        panel->InAnime();
    }
    m_JobMode = JOB_MODE::ADD_STAFF_SCROLL;
}
void MenuConfig2::CloseStaffRoll() {
    for (auto& panel : m_StaffPanelForm) panel->HidePanel();
    if (m_StaffScrollList) m_StaffScrollList->ContReleaseMain();
    if (m_JobMode == JOB_MODE::ADD_STAFF_SCROLL) m_JobMode = JOB_MODE::IDLE;
}
void MenuConfig2::AddStaffScroll() {
    if (!m_StaffScrollList->ContLoadMain()) return;
    m_StaffScrollList->SetItemList(
        static_cast<int32_t>(m_StaffRollData.size()),
        [self = Ref<MenuConfig2>(this)](int32_t index) -> ScrollValue {
            return self ? &self->m_StaffRollData[static_cast<size_t>(index)] : nullptr;
        },
        true);
    m_JobMode = JOB_MODE::IDLE;
}

// --- Licences

std::vector<std::string> MenuConfig2::SplitLicense(std::string text) {
    std::vector<std::string> pieces;
    for (size_t mark; (mark = text.find(LICENSE_NEW_LINE)) != std::string::npos;) {
        pieces.push_back("<size=16>" + text.substr(0, mark) + "</size>");
        text.erase(0, mark + std::string_view(LICENSE_NEW_LINE).size());
    }
    pieces.push_back(std::move(text));
    return pieces;
}
void MenuConfig2::LicenseNotation() {
    MenuMan::MenuStackPush(New<MenuTextListDialogStack>(
        SplitLicense(ComMes(common_LicenseTexts)), MenuTextListDialogStack::MenuSetFunc(), ComMes(common_Licenses)));
}

// --- Giving the account up

void MenuConfig2::DataResetComStart() {
    Ask({.size = eDialogSize::SIZE_M, .text = ComMes(common_ResetDataConfirm), .title = ComMes(common_ResetData)}, this,
        [this](eUiBtnType answer) {
            if (answer == eUiBtnType::Yes)
                Ask({.size = eDialogSize::SIZE_M,
                     .text = ComMes(common_ResetDataLastConfirm),
                     .title = ComMes(common_ResetDataLastTitle)},
                    this, &MenuConfig2::ResetConfirmed);
        });
}
void MenuConfig2::ResetConfirmed(eUiBtnType answer) {
    if (answer != eUiBtnType::Yes) return;
    m_JobMode = JOB_MODE::RESET_COM;
    m_ComStack = New<LoginAuthResetComStack>(Late(this, &MenuConfig2::LoginAuthResetComEnd));
    MenuMan::MenuStackPush(m_ComStack);
}
void MenuConfig2::LoginAuthResetComEnd() {
    MenuMan::MenuStackPop(std::exchange(m_ComStack, nullptr));
    GameOption::SetCustomerCode("");
    m_LayoutForm->SetActive(false);
    m_OtherForm->SetActive(false);
    Ask({.text = ComMes(common_ResetDataDone), .title = ComMes(common_ResetData), .buttons = eAsk::OK}, this,
        &MenuConfig2::ReturnToTitle);
}

// --- Downloading everything

std::vector<std::string> MenuConfig2::MakeExclusionAssetList() {
    constexpr int32_t ROWS = 2048;
    std::vector<std::string> list;
    for (int32_t row = GameParam::m_ParamCharaMax; row < ROWS; ++row) {
        const ParamChara& chara = *GameParam::GetChara(row, false);
        if (chara.GetParam(ParamChara::DATA_ID) < 1) continue;  // a row without a character
        const std::string number = ToTextPadded(chara.GetParam(ParamChara::TEXTURE_NO), 7);
        list.insert(list.end(), {"spn" + number + "_set", "spn" + number + "_set_l", "crd" + number,
                                 "img_res_card_name_l_" + number + "_set"});
    }
    return list;
}

void MenuConfig2::DataDLStart(bool voice) {
    auto excluded = MakeExclusionAssetList();
    int64_t size = ComAssetBundle::GetAssetBundleDataSizeAll();
    for (auto& name : excluded) size -= std::max<int64_t>(ComAssetBundle::GetAssetBundleDataSize(name), 0);
    if (voice && CriDataMan::Instance()) size += CriDataMan::Instance()->GetDownloadAllSize();
    GameAssetInstall::Instance()->SetExclusionList(std::move(excluded));
    GameAssetInstall::Instance()->m_WithSounds = voice;
    Ask({.size = eDialogSize::SIZE_M,
         .text = ComMes(common_BulkDownloadConfirm, {size / MEGABYTE}),
         .title = ComMes(common_BulkDownload)},
        this, &MenuConfig2::DataDLConfirmed);
}
void MenuConfig2::DataDLConfirmed(eUiBtnType answer) {
    if (answer != eUiBtnType::Yes) return;
    m_BackKey.Block();
    m_BarsOff.Set(true);
    m_LayoutForm->SetActive(false);
    m_DownLoadForm->SetActive(false);
    GameAssetInstall::Instance()->ContUpdate();
    m_JobMode = JOB_MODE::DATA_DL;
}
void MenuConfig2::DataDLEnd() {
    m_BackKey.Clear();
    m_BarsOff.Set(false);
    m_LayoutForm->SetActive(true);
    m_DownLoadForm->SetActive(true);
    m_JobMode = JOB_MODE::IDLE;
}

// --- An account for another device

void MenuConfig2::DataInheritance() {
    m_InheritanceRes = ResCreate<ConfigInheritanceRes>();
    m_InheritanceForm = FormCreate<ConfigInheritanceForm>();
    m_InheritanceForm->SetResBase(m_InheritanceRes);
    m_BarsOff.Set(true);
    m_JobMode = JOB_MODE::DATA_INHERITANCE;
}
void MenuConfig2::UpdateInheritance() {
    if (m_InheritanceForm->IsFinish()) {
        FormRemove(std::exchange(m_InheritanceForm, nullptr));
        ResRemove(std::exchange(m_InheritanceRes, nullptr));
        m_BarsOff.Set(false);
        m_JobMode = JOB_MODE::IDLE;
        return;
    }
    if (m_InheritanceForm->IsPasswordAccess()) ContPasswardAccess();
    if (m_InheritanceForm->IsAccountConnectAccess()) ContAccountConnectAccess();
    if (m_InheritanceForm->GoTitle()) ReturnToTitle();
}
void MenuConfig2::ContPasswardAccess() {
    if (!m_ComCustomerPwdAccess) m_ComCustomerPwdAccess = ComCreate<TitleComCustomerPwdAccess>();
    if (!m_ComCustomerPwdAccess->IsReady()) return;
    auto com = std::exchange(m_ComCustomerPwdAccess, nullptr);
    ComRemove(com);
    if (!GameSceneBase::ChkErrorAccess()) m_InheritanceForm->SetNetResult(com->ErrorCode());
}
void MenuConfig2::ContAccountConnectAccess() {
    if (!m_ComInterlockAccess) {
        m_ComInterlockAccess = ComCreate<TitleComInterlockAccess>();
        m_ComInterlockAccess->SetCallScene(TitleComInterlockAccess::eCallScene::OPTION);
    }
    if (!m_ComInterlockAccess->IsReady() || GameSceneBase::ChkErrorAccess()) return;
    auto com = std::exchange(m_ComInterlockAccess, nullptr);
    ComRemove(com);
    m_InheritanceForm->SetNetResult(com->AccountFailedFg() ? com->ErrorCode() : 0);
}

// --- Item codes

void MenuConfig2::OpenCodeInput() {
    ComKeyboard::Instance()->Open(GameUpdate::GetCanvasOver(), "", ComKeyboard::eHeaderType::INPUT_SERIAL_CODE,
                                  Late(this, &MenuConfig2::CallbackKeyboardCodeEvent), CODE_INPUT_MAX, false,
                                  ComMes(common_SerialCodeLength), ComMes(common_EnterSerialCode));
}
void MenuConfig2::CallbackKeyboardCodeEvent(const ComKeyboardEventArgs& args) {
    if (args.Canceled) return;
    m_ComStack = New<SpecialFavorRegistSerialCodeComStack>(Late(this, &MenuConfig2::SerialCodeComEnd),
                                                           Late(this, &MenuConfig2::EndSerialCode), args.Text);
    MenuMan::MenuStackPush(m_ComStack);
}
void MenuConfig2::SerialCodeComEnd() {
    // The reply only names the rewards.
    if (auto* header = HomeResource::Instance()) header->UpdateHomeList();
    Ask({.text = ComMes(common_SerialCodeAccepted), .buttons = eAsk::OK}, this, &MenuConfig2::EndSerialCode);
}
void MenuConfig2::EndSerialCode() { MenuMan::MenuStackPop(std::exchange(m_ComStack, nullptr)); }
