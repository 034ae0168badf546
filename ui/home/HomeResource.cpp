#include "ui/home/HomeResource.h"

#include "assets/LayoutCache.h"
#include "data/player/GameUser.h"
#include "engine/scene/SceneObject.h"
#include "features/events/MenuEventStack.h"
#include "features/home/MenuHomeStack.h"
#include "features/ranking/NetRankingCache.h"
#include "framework/screen/MenuMan.h"
#include "net/CommonAccess.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HdRootLayout.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"

using Root = HdRootLayoutRes::eRootLayout;
using Form = HdRootLayoutForm;

HomeResource::HomeResource() { m_Instance = this; }
HomeResource::~HomeResource() {}

// --- Life

void HomeResource::ComInsert() {
    ComCreate<NetEventCommonGetRewardCom>()->InitializeByNetEventKind(MenuEventStack::eNetEventKind::CURRENT);
    MenuHomeBase::ComInsert();
}

void HomeResource::ResInsert() {
    m_HomeResourceLayout = ResCreate<HdRootLayoutRes>();
    PushBackEvent = [this] { BackHomeEvent(); };
    MenuHomeBase::ResInsert();
}

void HomeResource::FormInsert() {
    m_HomeResourceLayoutForm = FormCreate<HdRootLayoutForm>();
    m_HomeResourceLayoutForm->SetResBase(m_HomeResourceLayout);
    if (!m_NowType.empty()) {
        m_HomeResourceLayoutForm->m_ModeType = NowType();
        ChangeLayout(NowType() != eModeType::MAP || MenuHomeStack::TownMode);
    }
    MenuHomeBase::FormInsert();
}

void HomeResource::RestartMenu() {
    GameUiObject* right = Layout(Root::RIGHT);
    if (right && right->ChkInitLayout()) SetArrowLayout(true);
}

void HomeResource::ReleaseLayout() {
    Ptr<HomeResource> held = this;
    MenuDestroy();
    MenuMan::MenuCmnRemove(MenuManTypes::MenuType::HEADER);
    m_Instance = nullptr;
}

// --- Questions

bool HomeResource::IsExist() { return m_Instance && m_Instance->Layout(Root::MAIN); }
bool HomeResource::Is_Ready() const { return Layout(Root::MAIN) && m_HomeResourceLayoutForm; }
bool HomeResource::IsMoveBackBtn() const { return m_HomeResourceLayoutForm && m_HomeResourceLayoutForm->IsMoveBackBtn; }
int32_t HomeResource::GetSibling() const {
    int32_t highest = 0;
    ForLayouts([&](GameUiObject& layout) { highest = std::max(highest, layout.Root()->SiblingIndex()); });
    return highest;
}

GameUiObject* HomeResource::Layout(int32_t which) const {
    return m_HomeResourceLayout ? m_HomeResourceLayout->m_UiObject[static_cast<size_t>(which)].Get() : nullptr;
}
void HomeResource::ForLayouts(const std::function<void(GameUiObject&)>& act) const {
    for (int32_t i = 0; i < Root::NUM; ++i)
        if (GameUiObject* layout = Layout(i); layout && layout->Root()) act(*layout);
}

// --- The screen's name

void HomeResource::SetSubLayoutMode(eModeType type, bool no_anim) {
    if (m_NowType.size() == HISTORY_MAX) m_NowType.erase(m_NowType.begin());
    m_NowType.push_back(type);
    if (!m_HomeResourceLayoutForm) return;
    if (no_anim) return m_HomeResourceLayoutForm->ForceSetSubLayoutMode(type);
    m_HomeResourceLayoutForm->m_ModeType = type;
    ChangeLayout(true);
}

void HomeResource::SetPrevSubLayoutMode(bool no_anim) {
    if (m_NowType.empty()) return;
    m_NowType.pop_back();
    if (!no_anim) ShowType();
}
void HomeResource::SetUse(HeaderUse use) {
    const eModeType before = NowType();
    static_cast<HeaderUse&>(*this) = std::move(use);
    if (NowType() != before) ShowType();
}
void HomeResource::ShowType() {
    if (!m_HomeResourceLayoutForm) return;
    m_HomeResourceLayoutForm->m_ModeType = NowType();
    const bool homeMap = NowType() == eModeType::MAP && !MenuHomeStack::TownMode;
    ChangeLayout(NowType() != eModeType::NONE && !homeMap);
}

void HomeResource::ChangeLayout(bool to_sub_layout) {
    if (!m_HomeResourceLayoutForm) return;
    m_IsSubLayout = to_sub_layout;
    m_HomeResourceLayoutForm->SetHdModeReq(to_sub_layout ? Form::eHdMode::SUB : Form::eHdMode::MAIN);
}
void HomeResource::SetInOutAnime(bool is_in) {
    if (m_HomeResourceLayoutForm) m_HomeResourceLayoutForm->SetRootLayoutInOutAnim(is_in);
}
void HomeResource::SetInOutAnimReq(const std::string& label_start, const std::string& label_end, bool loop) {
    if (m_HomeResourceLayoutForm) m_HomeResourceLayoutForm->SetRootLayoutInOutAnimReq(label_start, label_end, loop);
}
void HomeResource::CompleteTransition() {
    if (m_HomeResourceLayoutForm) m_HomeResourceLayoutForm->CompleteTransition();
}

// --- Buttons

namespace {
void SetIdle(UiButtonAnimeBase* button, bool enable) {
    if (!button) return;
    button->ForceOff(enable);
}
}  // namespace

void HomeResource::SetButtonActive(bool enable, eUiBtnType target_btn) {
    static constexpr std::pair<int32_t, eUiBtnType> BUTTONS[] = {
        {Root::LEFT, eUiBtnType::Btn00},  {Root::LEFT, eUiBtnType::Btn01},  {Root::RIGHT, eUiBtnType::Btn02},
        {Root::RIGHT, eUiBtnType::Btn03}, {Root::RIGHT, eUiBtnType::Btn04}, {Root::RIGHT, eUiBtnType::Btn06},
        {Root::MAIN, eUiBtnType::Btn05},  {Root::MAIN, eUiBtnType::Btn07}};
    if (!m_HomeResourceLayout || !m_HomeResourceLayout->IsReady() || !Layout(Root::MAIN)) return;
    if (target_btn == eUiBtnType::None) {
        for (auto [layout, type] : BUTTONS) SetIdle(Layout(layout)->GetButton(type), enable);
        return m_ChatHidden.Set(!enable);
    }
    for (int32_t i = 0; i < Root::NUM; ++i)
        if (auto* button = Layout(i)->GetButton(target_btn)) {
            if (enable) Layout(i)->SetRaycastTargetTempRecover();
            return SetIdle(button, enable);
        }
}

void HomeResource::SetBtnEnable(bool enable) {
    ForLayouts([&](GameUiObject& layout) {
        for (auto& button : layout.ButtonList()) SetIdle(button, enable);
    });
}
void HomeResource::SetBackBtnEnable(bool enable) {
    if (Layout(Root::LEFT)) SetIdle(Layout(Root::LEFT)->GetButton(eUiBtnType::Btn01), enable);
}
void HomeResource::SetBtnForceEnableTouch(bool enable) {
    ForLayouts([&](GameUiObject& layout) {
        for (auto& button : layout.ButtonList())
            if (button) button->SetEnableTouch(enable);
    });
}
void HomeResource::BackHomeEvent() { SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME); }
void HomeResource::ActPrevBotton() {
    if (m_HomeResourceLayoutForm) m_HomeResourceLayoutForm->ActPrevButton();
}

// --- Looks

void HomeResource::ShowOrHide() {
    const int32_t hidden = HeaderAndBarHidden::Parts();
    ForLayouts([&](GameUiObject& layout) { layout.SetActive(!(hidden & HeaderAndBarHidden::HEADER)); });
    GameUiObject* right = Layout(Root::RIGHT);
    if (!right) return;
    const bool bar = !(hidden & HeaderAndBarHidden::BAR);
    right->SetButtonVisible(eUiBtnType::Btn02, bar && m_IsOpenArrow);
    right->SetButtonVisible(eUiBtnType::Btn03, bar && !m_IsOpenArrow);
}
void HomeResource::SetArrowLayout(bool is_open) {
    if (!Layout(Root::RIGHT)) return;
    m_IsOpenArrow = is_open;
    ShowOrHide();
}
void HomeResource::SetCanvas(GameUpdateTypes::eCanvasType type) {
    const auto first = [](GameUiObject& layout) { layout.Root()->SetFirstSibling(); };
    ForLayouts([&](GameUiObject& layout) { layout.SetCanvasType(type), first(layout); });
    if (Layout(Root::MAIN)) first(*Layout(Root::MAIN));
}
void HomeResource::SetCanvasLast(GameUpdateTypes::eCanvasType type) {
    ForLayouts([&](GameUiObject& layout) { layout.SetCanvasType(type), layout.Root()->SetLastSibling(); });
}
void HomeResource::SetDaimon(int32_t id) {
    if (Layout(Root::LEFT)) LayoutCache::GetIconEmblem(id, Layout(Root::LEFT)->GetRawImageEx("res_emb"));
}
void GameUser::ShowDaimon() {
    if (m_GuildFlag && HomeResource::IsExist()) HomeResource::Instance()->SetDaimon(m_DaimonId);
}

// --- Asking the server

void HomeResource::UpdateHomeList(Action task) {
    bool all = !GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG004);
    ComCreate<GameCommonGetCommonListAccessCom>()->SetUp(all, all, true, all, true, true)->m_AfterTask =
        std::move(task);
}
void HomeResource::UpdateCDataNum(Action task) {
    if (GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG004)) return;
    ComCreate<GetCDataNumAccessCom>()->m_AfterTask = std::move(task);
}
