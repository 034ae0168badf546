#include "features/home/HomePass.h"

#include <algorithm>
#include <map>

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "engine/canvas/CanvasImage.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"

using Type = eUiBtnType;

namespace {
constexpr const char* HEADER = "img_c_win_hd_33";
constexpr int32_t OLD = 2592, NEW = 2593, MINI = 2594;  // the passes' names

std::string EndsSoon(int32_t message, int32_t name, int32_t days) {
    constexpr int32_t FROM = 2595, TO = 2596;
    return ComMes(message, {ComMes(name), days, ComMes(FROM), ComMes(TO), ComMes(NEW)});
}
void GoToShop(eUiBtnType answer) {
    if (answer == Type::Yes) SceneHome::Transition(SceneHome::SceneTab::SCENE_SHOP);
}
}  // namespace

HomePass::HomePass(Ref<HomeLayoutRootRes> layouts, const Coupons& couponList)
    : m_HomeLayout(layouts), _couponList(couponList) {
    UpdateCouponRemainingDays();
}

void HomePass::Release() {
    if (auto list = std::exchange(m_PassScrollList, nullptr)) list->ContReleaseMain();
}

// --- The corner

void HomePass::UpdateCouponRemainingDays() {
    GameUiObject& corner = *m_HomeLayout->m_RootHomeLayout[HomeLayoutRootRes::eRoot::PASS];
    int32_t most = -1;
    for (auto& coupon : _couponList) most = std::max(most, coupon.limitCount);
    const bool old = std::ranges::any_of(_couponList, [](auto& coupon) {
        return coupon.couponId == GameDefine::OldShopCouponDiapass() && coupon.dispFlg == 0;
    });
    const bool over = most == 0 && !old, runs = most >= 0 && !over;
    corner.SetText(0, over ? ComMes(common_PassExpired) : "");
    corner.SetText(1, runs ? ComMes(common_PassDaysLeft, {most}) : "");
    if (most >= 1 && !GameOption::m_PassPortDialogFlag) {
        GameOption::m_PassPortDialogFlag = true;
        GameOption::ContSave();
    }
    if (auto* ground = corner.GetRawImageEx("img_home_side_07_bg")) ground->SetEnabled(over || runs);
    corner.SetButtonVisible(Type::Btn20, over);
    corner.SetButtonVisible(Type::Btn21, runs);
}

const HomePass::Coupons::value_type* HomePass::PassCoupon(int32_t couponId, bool dispOnly) const {
    const auto ends = [&](auto& coupon) {
        return coupon.couponId == couponId && coupon.limitCount < GameDefine::CouponRemainCount();
    };
    const DateTime now = GameClock::ServerNow();
    if (std::ranges::none_of(_couponList, [&](auto& coupon) {
            return ends(coupon) && coupon.limitDt > now && (!dispOnly || coupon.dispFlg == 1);
        }))
        return nullptr;
    return &*std::ranges::find_if(_couponList, ends);
}

void HomePass::AskForPass() {
    constexpr int32_t ASK = 2588;
    const auto ask = [&](auto& coupon, int32_t name) {
        Ask({.size = eDialogSize::SIZE_M, .text = EndsSoon(ASK, name, coupon.limitCount), .header = HEADER}, this,
            GoToShop);
    };
    if (auto* coupon = PassCoupon(GameDefine::ShopCouponDiapass(), false)) return ask(*coupon, NEW);
    if (auto* coupon = PassCoupon(GameDefine::OldShopCouponDiapass(), true)) return ask(*coupon, OLD);
    std::map<int32_t, std::string> entries;  // in the order in which they are listed
    for (auto& coupon : _couponList) {
        if (coupon.limitDt < GameClock::ServerNow()) continue;
        if (coupon.couponId == 1)
            entries[0] = ComMes(common_PassRest, {coupon.limitCount}) +
                         (coupon.dispFlg == 0 && coupon.limitCount < GameDefine::CouponRemainCount()
                              ? ComMes(common_PassEndsSoon)
                              : "");
        if (coupon.couponId == 3) entries[1] = ComMes(common_PassNameDaysLeft, {ComMes(MINI), coupon.limitCount});
        if (coupon.couponId == 2) entries[2] = ComMes(common_PassNameDaysLeft, {ComMes(NEW), coupon.limitCount});
    }
    std::string list;
    for (auto& [key, entry] : entries) list += (list.empty() ? "" : "\n\n") + entry;
    GameUiDialogMain::Instance()->SetDispDialogTouchScr(eDialogSize::SIZE_S, list, {}, HEADER);
}
void HomePass::AskForNewPass() {
    Ask({.size = eDialogSize::SIZE_M, .text = ComMes(common_PassOverBuyAgain), .header = HEADER}, this, GoToShop);
}

// --- The window with the rewards

void HomePass::SetPassportRewardList(const Coupons& couponList) {
    m_PassRewardList.clear();
    for (auto& coupon : couponList)
        if (coupon.rewardFlg == 1)
            for (auto& reward : coupon.couponRewardList)
                m_PassRewardList.push_back({reward.kind, reward.value, reward.count});
    GameUiObject& window = *m_HomeLayout->m_RewardLayout;
    m_PassScrollList = UiScrollList::Create(
        window.UguiRuntime(), window.UiBase() ? window.UiBase()->ScrollSp() : nullptr, UiScrollList::eDirection::V);
    if (!m_PassScrollList) return;
    m_PassScrollList->Initialize<DispatchRewardCell>(6, 1, 0, 0, 0, 0);
    m_PassListStep = eListStep::LOAD;
}

std::string HomePass::PassCouponLine() const {
    constexpr int32_t LINE = 2591;
    if (auto* coupon = PassCoupon(GameDefine::ShopCouponDiapass(), false))
        return EndsSoon(LINE, NEW, coupon->limitCount);
    auto* coupon = PassCoupon(GameDefine::OldShopCouponDiapass(), false);
    return coupon && coupon->dispFlg == 1 ? EndsSoon(LINE, OLD, coupon->limitCount) : "";
}

void HomePass::ContMain() {
    if (m_PassListStep == eListStep::LOAD) {
        if (m_PassScrollList->ContLoadMain()) m_PassListStep = eListStep::SET_ITEM;
        return;
    }
    if (m_PassListStep != eListStep::SET_ITEM) return;
    m_PassListStep = eListStep::END;
    auto& window = *m_HomeLayout->m_RewardLayout;
    m_PassScrollList->SetItemList(
        static_cast<int32_t>(m_PassRewardList.size()),
        [this](int32_t i) -> ScrollValue { return m_PassRewardList[size_t(i)]; }, true);
    for (auto& button : window.ButtonList())
        if (button)
            button->SetCallbackAnimEnd(
                Late(this, [this](UiButtonAnimeBase* pressed, auto&) { CallbackPassWindow(pressed->UiBtnType()); }));
    const std::string line = PassCouponLine();
    const auto show = [&](Type type, bool shown) { window.SetButtonVisible(type, shown); };
    for (auto type : {Type::Btn00, Type::Btn01, Type::Btn02, Type::Btn03, Type::Btn04, Type::Btn05, Type::Btn06,
                      Type::Decide, Type::Ok, Type::Cancel})
        show(type, false);
    for (auto [type, caption] : {std::pair{Type::Yes, 6}, {Type::No, 7}})
        window.SetBtnText(type, UiMes(caption)), show(type, !line.empty());
    window.SetText(0, "");
    window.SetText(1, line);
    window.SetText(2, ComMes(common_StonePass));
    window.SetInOutLayer("root_c_win_m_set_c_win_m");
    window.SetCanvasType(GameUpdateTypes::eCanvasType::OVER);
    window.SetLayerDisp("sw_set_c_win_m_anim_c_win_close", false);
    window.SetActive(true);
    window.SetInOutAnimInReq();
    m_BackKey.Set(Late(this, [this] { CallbackPassWindow(Type::Close); }));
}

void HomePass::CallbackPassWindow(eUiBtnType type) {
    GoToShop(type);
    if (type != Type::Yes && type != Type::Close && type != Type::No && type != Type::Scr) return;
    m_BackKey.Clear();
    m_HomeLayout->m_RewardLayout->SetInOutAnimOutReq();
    m_HomeLayout->m_RewardLayout->SetRaycastTargetTempOff();
}
