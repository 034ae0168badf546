#include "features/presents/PresentLayoutForm.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Clock.h"
#include "engine/canvas/CanvasText.h"
#include "features/presents/Present2SortWindow.h"
#include "features/presents/PresentSellWindow.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"

using Place = PresentLayoutRes::eLayoutAnchorPos;
using Btn = eUiBtnType_;

// --- The layouts

void PresentLayoutRes::ContLoad() {
    static constexpr std::pair<const char*, AnchorPosition> PARTS[] = {{"bc", AnchorPosition::CENTER_BOTTOM},
                                                                       {"br", AnchorPosition::RIGHT_BOTTOM},
                                                                       {"fc", AnchorPosition::RIGHT_TOP},
                                                                       {"cr", AnchorPosition::RIGHT_CENTER},
                                                                       {"tr", AnchorPosition::RIGHT_TOP}};
    for (size_t i = 0; i < m_UiObject.size(); ++i)
        m_UiObject[i] = CreateUI("Layout/ms_present/root_ms_present_" + std::string(PARTS[i].first) + "_layout_root",
                                 eCanvasType::UI, true, PARTS[i].second, true);
    m_Chara.Load(m_SpineId);
    m_BgObj = CreateBackground(eCanvasType::BOTTOM);
    m_BgTcObj = CreateUI(BG_LAYOUT_TC, eCanvasType::BOTTOM, false, AnchorPosition::CENTER_TOP);
}

bool PresentLayoutRes::IsResReady() {
    if (m_mode == MODE::WAIT || !m_Chara.IsReady("menu_present")) return false;
    if (!std::exchange(m_Arranged, true)) {
        static constexpr std::pair<Place, const char*> IN_OUT[] = {
            {Place::bc, "root_ms_present_bc_set_ms_present_obi_02"},
            {Place::br, "root_ms_present_br_set_ms_present_con_btn"},
            {Place::tr, "root_ms_present_tr_set_ms_present_hd"}};
        for (auto [part, layer] : IN_OUT) m_UiObject[part]->SetInOutLayer(layer);
        m_BgTcObj->SetInOutLayer("root_ms_present_bg_tc_img_ms_present_obi_1");
        for (auto* part :
             {m_UiObject[Place::bc].Get(), m_UiObject[Place::br].Get(), m_UiObject[Place::tr].Get(), m_BgTcObj.Get()})
            part->SetInOutAnimReq("s_00", "s_00");
    }
    return HomeResBase::IsResReady();
}

void PresentLayoutRes::Destroy() {
    m_Chara.Release();
    HomeResBase::Destroy();
    m_UiObject = {};
    m_BgObj = m_BgTcObj = nullptr;
}

// --- The form

void PresentLayoutForm::Setup(Ptr<PresentLayoutRes> res) {
    m_Res = std::move(res);
    m_PresenntBadge = UiNoticeLayout::Create(m_Res->m_UiObject[Place::tr], "c_parts_notice_00",
                                             UiNoticeLayout::eUseType::EXCLAMATION);
    m_PresenntBadge->SetMark(false);
}

void PresentLayoutForm::JobExec() {
    if (!m_Res || !m_Res->m_BgObj) return;
    m_Res->m_Chara.SpineMoveUpdate();
    if (m_Mode == MODE::INIT) {
        for (auto& part : m_Res->m_UiObject) part->AfterClick(Late(this, &PresentLayoutForm::CallBackBtnDecideLayout));
        m_Mode = MODE::BTN_INIT;
    } else if (m_Mode == MODE::BTN_INIT) {
        PanelInitLayout();
        BtnInitLayout();
        m_Mode = MODE::IDLE;
    } else {
        SecretaryWait();
    }
}

void PresentLayoutForm::PanelInitLayout() {
    GameSound::Instance()->LoadVoice(SECRETARY_VOICE_FILE, VOICE_ID);
    m_Res->m_BgTcObj->SetText(2, ComMes(common_PresentsHint));
    for (auto* part : {&Ui(Place::bc), &Ui(Place::br), &Ui(Place::tr), m_Res->m_BgTcObj.Get()})
        part->SetInOutAnimReq("s_00", "e_00");
    m_Res->m_Chara.SpineMoveIn();
    SecretaryUpdate(eSecretaryBehavior::START_00);
}

void PresentLayoutForm::BtnInitLayout() {
    static constexpr std::pair<int32_t, int32_t> LABELS[] = {{Btn::Btn00, 66}, {Btn::Btn01, 67}, {Btn::Btn03, 65},
                                                             {Btn::Btn04, 63}, {Btn::Btn05, 64}, {Btn::Btn06, 490},
                                                             {Btn::Btn07, 12}};
    for (auto [type, label] : LABELS)
        for (auto& part : m_Res->m_UiObject) part->SetBtnText(static_cast<eUiBtnType>(type), UiMes(label));
    for (auto tab : {Btn::Btn00, Btn::Btn01})
        if (auto* button = Ui(Place::tr).GetButton(tab)) button->SetOnClickSeReq(eSeSys::TAB_SELECT);
    for (auto [tab, number] :
         {std::pair{"con_btn_00", "btn_txt_ms_present_tab_00"}, {"con_btn_01", "btn_txt_ms_present_tab_01"}})
        Ui(Place::tr).SetTextureSlice("layer", number, "btn_txt", tab);
    Ui(Place::tr).SetButtonVisible(Btn::Btn02, false);
    ShowTab();
}

// --- Buttons

void PresentLayoutForm::Enable(eUiBtnType type, bool enable) { Ui(Place::br).SetButtonForceOff(type, enable); }

void PresentLayoutForm::ShowTab() {
    const bool received = m_TabType == eTabType::GET;
    for (auto [type, name, on] :
         {std::tuple{Btn::Btn00, "con_btn_00", !received}, {Btn::Btn01, "con_btn_01", received}}) {
        Ui(Place::tr).SetTextureSlice("layer", on ? "btn_ms_present_tab_on" : "btn_ms_present_tab_off", "btn", name);
        if (auto* tab = Ui(Place::tr).GetButton(type)) tab->SetEnableTouch(!on);
    }
    for (auto type : {Btn::Btn06, Btn::Btn07}) Enable(type, !received);
}
void PresentLayoutForm::ChangeTab(eTabType tab) {
    m_TabType = tab;
    ShowTab();
    if (TabChangeFunc) TabChangeFunc(tab);
}

void PresentLayoutForm::CallBackBtnDecideLayout(eUiBtnType type) {
    const auto call = [](auto act) {
        if (act) act();
    };
    switch (type) {
        case Btn::Btn00:
            return ChangeTab(eTabType::NO_GET);
        case Btn::Btn01:
            return ChangeTab(eTabType::GET);
        case Btn::Btn02:
            return call(OpenSortWindowFunc);
        case Btn::Btn03:
            return call(SelectGet);
        case Btn::Btn04:
            return call(AllGet);
        case Btn::Btn05:
            return call(ItemAllGet);
        case Btn::Btn06: {
            auto backup = [self = Ref(this)](int32_t rarity) {
                if (self) self->m_SellRarityBackup = rarity;
            };
            return MenuMan::MenuStackPush(
                New<PresentSellWindowMenuStack>(m_PresentList, PresentSaleAct, backup, m_SellRarityBackup));
        }
        case Btn::Btn07:
            return MenuMan::MenuStackPush(New<Present2SortWindowMenuStack>(ChangeSort));
        default:
            return;
    }
}

void PresentLayoutForm::PanelSortAndFilterEnd(int32_t notReceivedNum, int32_t itemNum) {
    const bool some = notReceivedNum >= 1 && m_TabType == eTabType::NO_GET;
    Enable(Btn::Btn04, some);
    Enable(Btn::Btn05, some && itemNum >= 1);
    if (some)
        for (auto type : {Btn::Btn06, Btn::Btn07}) Enable(type, true);
}
void PresentLayoutForm::SetSelectGetBtnActive(bool active) { Enable(Btn::Btn03, active); }
void PresentLayoutForm::SetBtnEnableTouch(bool enable) {
    for (auto& part : m_Res->m_UiObject)
        enable ? part->SetButtonTouchEnableTempRecover() : part->SetButtonTouchEnableTempOff();
}

void PresentLayoutForm::PresentCount(int32_t unacquiredCount) {
    m_UnacquiredCount = unacquiredCount;
    if (m_PresenntBadge) m_PresenntBadge->SetMark(m_UnacquiredCount > 0);
}
void PresentLayoutForm::SetScrollText(const std::string& text) { Ui(Place::cr).SetText(0, text); }

void PresentLayoutForm::SetActive(bool active) {
    m_Active = active;
    if (!m_Res) return;
    for (auto& part : m_Res->m_UiObject)
        if (part) part->SetRaycastTargetTemp(active);
}
void PresentLayoutForm::SetOutAnim() {
    for (auto which : {Place::bc, Place::br, Place::tr}) Ui(which).SetInOutAnimReq("s_02", "e_02");
    m_Res->m_Chara.SpineMoveOut();
}
void PresentLayoutForm::Destroy() {
    FormBase::Destroy();
    UtilGame::SafeRelease(m_PresenntBadge);
    if (std::exchange(m_Res, nullptr)) GameSound::Instance()->UnloadVoiceFile(VOICE_ID);
}

// --- The secretary

void PresentLayoutForm::SecretaryUpdate(eSecretaryBehavior behavior) {
    static constexpr struct {
        const char *motion, *skin;
        int32_t voice = -1;
    } REACTIONS[] = {{"10_atk", "10_sml", eVoice::TALK_HOME_LOW},
                     {"30_dmg", "30_spr"},
                     {"30_dmg", "20_ang"},
                     {"30_dmg", "10_sml"},
                     {"30_dmg", "00_nml", eVoice::TALK_HOME_HIGH}};
    m_SpineWaitSec = 0;
    auto& reaction = REACTIONS[behavior];
    if (!m_Res) return;
    m_Res->m_Chara.React(reaction.motion, reaction.skin);
    if (reaction.voice >= 0) GameSound::Instance()->PlayVoice(static_cast<eVoice>(reaction.voice), VOICE_ID);
}

void PresentLayoutForm::SecretaryWait() {
    m_SpineWaitSec += Clock::FrameSeconds();
    if (m_SpineWaitSec >= TOUCH_WAIT_SEC && m_Active && m_Res->m_Chara.IsTouched())
        SecretaryUpdate(eSecretaryBehavior::TOUTCH_00);
    else if (m_SpineWaitSec > SECRETARY_WAIT_SECOND)
        SecretaryUpdate(eSecretaryBehavior::WAIT_00);
}
