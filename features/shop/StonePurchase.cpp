#include "features/shop/StonePurchase.h"

#include <algorithm>

#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/Records.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "features/shop/InAppPurcaseHandler.h"
#include "features/shop/MenuShopAge.h"
#include "features/shop/ShopSpPaymentCheckAccess.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "net/GameNetStepBase.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"

namespace {
// Credits what its window has asked for wherever the player is; other purchases wait for the shop or the title.
class AskedPurchaseHandler : public InAppPurcaseHandler {
public:
    explicit AskedPurchaseHandler(Ref<StonePurchase> owner) : m_Owner(std::move(owner)) {}
    bool CheckPossiblePurchasScene() override {
        return (m_Owner && m_Owner->IsRunning()) || InAppPurcaseHandler::CheckPossiblePurchasScene();
    }

private:
    Ref<StonePurchase> m_Owner;
};
}  // namespace

StonePurchase::StonePurchase(eMessage pending, int32_t waitFrames)
    : m_Pending(pending),
      m_WaitFrames(waitFrames),
      m_Store(InAppPurchase::MakeInstance()),
      m_Handler(New<AskedPurchaseHandler>(Ref(this))),
      m_HandlerBefore(m_Store->PurchaseHandler()) {
    const auto stops = [this](eResult result, int32_t message) {
        return Late(this, [this, result, message](const std::string& id) { Stopped(result, message, id); });
    };
    m_Handler->OnSuccessPurchaseExt = Late(this, &StonePurchase::Succeeded);
    m_Handler->OnFaildPurchaseExt = stops(eResult::ERROR, 1058);
    m_Handler->OnCancelPurchaseExt = stops(eResult::CANCEL, 1060);
    m_Handler->OnPendingPurchaseExt = stops(eResult::PENDING, m_Pending);
    m_Handler->OnErrorRegistPurchaseExt = Late(this, [this](int32_t code, const std::string&) { CheckFailed(code); });
    m_Store->SetPurcaseHandler(m_Handler);
}

void StonePurchase::Release() {
    Ended = {};
    if (IsRunning()) End(eResult::NONE);
    if (m_Store && m_Store->PurchaseHandler() == m_Handler) m_Store->SetPurcaseHandler(m_HandlerBefore);
    m_Store = nullptr, m_HandlerBefore = nullptr;
}

// The title brings the store up, but not for who has just begun; and it sells only what it was told of then.
void StonePurchase::SetList(ChargeList list) {
    m_List = std::move(list);
    if (!m_Store || m_Store->IsProcessPurchase()) return;
    std::vector<std::string> products;
    for (auto& entry : m_List)
        if (entry && !entry->goodsId.empty()) products.push_back(entry->goodsId);
    if (!std::ranges::all_of(products, [&](auto& id) { return m_Store->GetProduct(id); }))
        m_Store->Initialize(products, m_Handler);
}

void StonePurchase::Start(std::shared_ptr<sChargeList> entry) {
    if (IsRunning() || !entry) return;
    m_Entry = std::move(entry);
    if (!DateTimeExtension::isDefaultValue(GameOption::m_UserBirthday)) return Charge();
    m_Step = eStep::AGE;
    MenuMan::MenuStackPush(
        New<MenuShopAgeStack>(Late(this, [this](bool decided) { decided ? Charge() : End(eResult::NONE); })));
}

void StonePurchase::Charge() {
    if (!m_Store || !m_Store->IsInitialize()) {
        Tell(ComMes(common_ShopStoreConnectError));
        return End(eResult::NONE);
    }
    m_Step = eStep::CHECK;
    GameManager::SetEnableAwakeTaskFlag(false);  // the store's own window comes over the game
    m_BackKey.Block();
    MenuMan::MenuStackPush(New<ShopSpPaymentCheckAccessComStack>(
        m_Entry->shopLineupId,
        Late(this,
             [this](const std::string& developerPayload) {
                 if (!m_Store) return;
                 m_Step = eStep::STORE;
                 m_Store->RequestPurchase(m_Entry->goodsId, developerPayload);
             }),
        Late(this, [this](const std::string&, int32_t code) { CheckFailed(code); })));
}

bool StonePurchase::Cont() {
    if (!m_Store) return true;
    if (m_Store->IsProcessPurchase()) {
        GameNetStepBase::ShowWaiting();
        m_Wait = m_WaitFrames;
        return false;
    }
    if (m_Step == eStep::STORE) End(eResult::NONE);  // it never began
    if (m_Bought && !SceneHome::IsTransition()) ShowBought();
    if (m_Wait > 0) --m_Wait;
    return m_Wait == 0 && (!IsRunning() || m_Step == eStep::AGE);
}

// --- What came of it

std::shared_ptr<StonePurchase::sChargeList> StonePurchase::Find(const std::string& productId) const {
    auto found = std::ranges::find_if(m_List, [&](auto& entry) { return entry && entry->goodsId == productId; });
    return found == m_List.end() ? nullptr : *found;
}

void StonePurchase::Succeeded(const std::string& productId) {
    m_Bought = Find(productId);
    if (m_Bought) {
        GameUpdate::SetAdjustRequest(GameUpdate::eAdjustType::PAYMENT, m_Bought->price);
        if (m_Bought->couponFlag) {
            GameOption::SetPassPortDialogFlag(true);
            GameOption::ContSave();
        }
        if (!SceneHome::IsTransition()) ShowBought();
    }
    End(eResult::SUCCESS);
}
void StonePurchase::ShowBought() {
    const auto entry = std::exchange(m_Bought, nullptr);
    const bool pass = entry->couponFlag && entry->buyFlag == 1 && entry->limitedCount > 0;
    const std::string bought = pass ? ComMes(common_ShopPassportRewardFormat,
                                             {entry->shopLineupName, ComMes(common_PassportContinuingPrivilegesName),
                                              ComMes(common_PassportContinuingPrivilegesAmount)})
                                    : ComMes(common_ShopPaymentSuccess, {entry->shopLineupName});
    Tell(bought + VipPointText(entry->price, GameDefine::VipPointRate()), eDialogSize::SIZE_M);
}
std::string StonePurchase::VipPointText(int32_t price, int32_t rate) {
    constexpr int32_t VIP_POINT_ITEM_ID = 322;
    const int32_t gained = VipPoints(price, rate), owned = GameUser::GetOwnerItemNumFromDbId(VIP_POINT_ITEM_ID);
    const auto* vip = GameUser::VipList();  // from before the purchase, mostly; the items came with its reply
    return ComMes(common_ShopVipPointResult, {gained, owned > 0 ? owned : gained + (vip ? vip->vipPointNum : 0)});
}

void StonePurchase::Stopped(eResult result, int32_t message, const std::string& productId) {
    const auto entry = Find(productId);
    Tell(ComMes(message, {entry ? entry->shopLineupName : productId}));
    End(result);
}

void StonePurchase::CheckFailed(int32_t code) {
    using Check = ShopSpPaymentCheckAccessComStack::eError;
    if (code == Check::EXPIRED || code == Check::BUY_LIMIT_OVER)
        Tell(ComMes(common_ShopPaymentFaild, {m_Entry ? m_Entry->shopLineupName : ""}));
    else if (code == Check::MONTH_LIMIT_OVER)
        ShowQuestion({.size = eDialogSize::SIZE_M,
                      .text = ComMes(common_ShopAge004) + "\n\n" + ComMes(common_ShopAge003),
                      .title = ComMes(common_ShopAgeError),
                      .buttons = eAsk::OK});
    else if (code == Check::TOO_MANY_STONES)
        Tell(ComMes(common_ShopErrorOverDia));
    End(eResult::ERROR);
}

void StonePurchase::End(eResult result) {
    if (m_Step == eStep::CHECK || m_Step == eStep::STORE) {
        m_BackKey.Clear();
        GameManager::SetEnableAwakeTaskFlag(true);
    }
    m_Step = eStep::IDLE;
    if (auto ended = Ended) ended(result);
}
