#include "ui/home/HomeBottomButton.h"

#include "assets/ComImageLoad.h"
#include "data/player/GameUser.h"
#include "engine/scene/SceneObject.h"
#include "features/cards/MenuListStack.h"
#include "features/chat/ChatLayoutForm.h"
#include "features/dispatch/DispatchStack.h"
#include "features/home/MenuHomeStack.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "net/BannerPlace.h"
#include "net/CommandCom.h"
#include "net/commands/Home.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButtonLayout.h"
#include "ui/home/HomeResource.h"

using Root = HomeBottomButtonRes::eRootLayout;

HomeBottomButton::HomeBottomButton() { m_Instance = this; }
HomeBottomButton::~HomeBottomButton() {}

void HomeBottomButton::ResInsert() {
    m_HomeBtnLayoutRes = ResCreate<HomeBottomButtonRes>();
    m_ChatLayoutRes = ResCreate<ChatLayoutRes>();
    MenuHomeBase::ResInsert();
}

void HomeBottomButton::FormInsert() {
    m_HomeBtnLayoutForm = FormCreate<HomeBottomButtonForm>();
    m_HomeBtnLayoutForm->SetResBase(m_HomeBtnLayoutRes);
    m_ChatLayoutForm = FormCreate<ChatLayoutForm>();
    m_ChatLayoutForm->SetResBase(m_ChatLayoutRes);
    SetChatRequests();
    MenuHomeBase::FormInsert();
}

void HomeBottomButton::ReleaseLayout() {
    Ptr<HomeBottomButton> held = this;
    MenuDestroy();
    MenuMan::MenuCmnRemove(MenuManTypes::MenuType::LAUNCHER);
    m_Instance = nullptr;
}

void HomeBottomButton::ResetHomeState() {
    SceneHome::ResetPrevList();
    DispatchStack::Forget();
    MenuHomeStack::TownMode = false;
}

// --- Questions

namespace {
bool HasLayouts(const HomeBottomButtonRes* res) { return res && res->m_HomeBtnLayout[Root::MAIN]; }
void SetIdle(UiButtonAnimeBase* button, bool enable) {
    if (button) button->ForceOff(enable);
}
}  // namespace

// The bar's pages and the chat button.
template <class F>
void HomeBottomButton::ForLayouts(F act) const {
    if (!HasLayouts(m_HomeBtnLayoutRes)) return;
    for (auto& layout : m_HomeBtnLayoutRes->m_HomeBtnLayout) act(*layout);
    if (m_HomeBtnLayoutRes->m_ChatLayout) act(*m_HomeBtnLayoutRes->m_ChatLayout);
}

bool HomeBottomButton::IsExist() { return m_Instance && HasLayouts(m_Instance->m_HomeBtnLayoutRes); }
bool HomeBottomButton::Is_Ready() const { return HasLayouts(m_HomeBtnLayoutRes) && m_HomeBtnLayoutForm; }
bool HomeBottomButton::IsOpen() const { return m_HomeBtnLayoutForm && m_HomeBtnLayoutForm->GetActive(); }

// --- The bar

void HomeBottomButton::SetOpen(bool enable, bool is_anim) {
    const auto set = [self = Ref<HomeBottomButton>(this), enable, is_anim] {
        if (self && self->m_HomeBtnLayoutForm) self->m_HomeBtnLayoutForm->SetActive(enable, is_anim);
    };
    if (!enable || HomeBottomButtonForm::m_BannerList[0]) return set();
    auto ask = ComCreate<CommandCom<NetHomeGetBannerList>>();
    ask->onSucceeded = [self = Ref<HomeBottomButton>(this), set](auto& reply) {
        if (self) self->TakeBanners(reply.bannerList);
        set();
    };
}

void HomeBottomButton::TakeBanners(const ReplyList<BannerList>& banners) {
    ResetBanner();
    int32_t slot = 0;
    for (const BannerList& banner : banners) {
        if (banner.displayFlg == eBannerPlace::BAR) SetBanner(slot++, banner);
        if (banner.displayFlg == eBannerPlace::HOME) ComImageLoad::SetRequest(banner.imageFileName, [](auto&&...) {});
    }
}

void HomeBottomButton::ShowOrHide() {
    const int32_t hidden = HeaderAndBarHidden::Parts();
    m_HomeBtnLayoutForm->SetVisible(!(hidden & HeaderAndBarHidden::BAR));
    if (auto& chat = m_HomeBtnLayoutRes->m_ChatLayout) chat->SetActive(!(hidden & HeaderAndBarHidden::CHAT));
}
void HomeBottomButton::SetBtnForceEnableTouch(bool enable) {
    m_MenuButton->SetEnableTouch(enable);
    if (!enable) return;
    SetButtonActive(eUiBtnType::Btn03, GameUser::m_GuildFlag);
    SetButtonActive(eUiBtnType::Btn09, GameUser::m_SalonFlag);
}
void HomeBottomButton::SetBtnEnable(bool enable) {
    ForLayouts([&](GameUiObject& layout) {
        for (auto& button : layout.ButtonList()) SetIdle(button, enable);
    });
}
void HomeBottomButton::SetButtonActive(eUiBtnType type, bool active) {
    if (!HasLayouts(m_HomeBtnLayoutRes) || !m_HomeBtnLayoutRes->m_HomeBtnLayout[Root::MAIN2]) return;
    for (auto& layout : m_HomeBtnLayoutRes->m_HomeBtnLayout) SetIdle(layout->GetButton(type), active);
}
void HomeBottomButton::EnableChatBtn(bool) {
    if (!m_HomeBtnLayoutRes || !m_HomeBtnLayoutRes->m_ChatLayout) return;
    m_HomeBtnLayoutRes->m_ChatLayout->SetRaycastTargetTempRecover();
    for (auto& button : m_HomeBtnLayoutRes->m_ChatLayout->ButtonList()) SetIdle(button, true);
}
void HomeBottomButton::ChangeSetCanvas(GameUpdateTypes::eCanvasType type) {
    if (!HasLayouts(m_HomeBtnLayoutRes)) return;
    if (auto* header = HomeResource::Instance()) header->SetCanvas(type);
    ForLayouts([&](GameUiObject& layout) {
        layout.SetCanvasType(type);
        layout.Root()->SetFirstSibling();
    });
}
void HomeBottomButton::ResetBanner() {
    for (int32_t i = 0; i < HomeBottomButtonRes::BANNER_NUM; ++i) {
        if (m_HomeBtnLayoutForm)
            m_HomeBtnLayoutForm->SetBanner(i, nullptr);
        else
            HomeBottomButtonForm::m_BannerList[static_cast<size_t>(i)].reset();
    }
}
void HomeBottomButton::SetBanner(int32_t slot, const BannerList& banner) {
    if (m_HomeBtnLayoutForm)
        m_HomeBtnLayoutForm->SetBanner(slot, &banner);
    else if (slot < HomeBottomButtonRes::BANNER_NUM)
        HomeBottomButtonForm::m_BannerList[static_cast<size_t>(slot)] = banner;
}
