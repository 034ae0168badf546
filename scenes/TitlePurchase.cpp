#include "scenes/TitlePurchase.h"

#include "assets/ComAssetBundle.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/shop/ShopLineupListAccess.h"
#include "features/shop/StonePurchase.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/GameSetting.h"
#include "game/GameUpdate.h"
#include "platform/Platform.h"
#include "scenes/GameSceneBase.h"
#include "ui/GameUiInstallMain.h"

using T = GameTextData::eTextNo;

bool TitlePurchase::ContUpdate() {
    if (!m_PurchaseManager) return m_Step == eStep::END;
    m_PurchaseManager->ContWaitMain();
    if (GameSceneBase::ChkErrorAccess()) m_Step = eStep::ERROR;
    switch (m_Step) {
        case eStep::SHOP_COM:
            m_Step = eStep::SHOP_COM_WAIT;
            RequestLineup();
            return false;
        case eStep::INIT:
            if (!m_Outcomes.empty())
                ShowResult();
            else if (m_PurchaseManager->IsInitEnd())
                m_Step = eStep::END;
            return false;
        case eStep::ERROR:
        case eStep::END:
            Release();
            return true;
        default:
            return false;
    }
}

void TitlePurchase::Release() {
    if (m_PurchaseManager) std::exchange(m_PurchaseManager, nullptr)->Release();
}

void TitlePurchase::RequestLineup() {
    MenuMan::MenuStackPush(New<ShopLineupListAccessComStack>(0, 0, Late(this, [this](const ShopList& reply, int32_t) {
                                                                 if (!m_PurchaseManager) return;
                                                                 m_ShopList = std::make_shared<ShopList>(reply);
                                                                 std::vector<std::string> products;
                                                                 for (auto& item : reply.chargeList)
                                                                     products.push_back(item.goodsId);
                                                                 m_PurchaseManager->Initialize(products);
                                                                 m_PurchaseManager->Callback_EndPurchase =
                                                                     Late(this, &TitlePurchase::OnEndPurchase);
                                                                 m_Step = eStep::INIT;
                                                             })));
}

void TitlePurchase::OnEndPurchase(eResult result, const std::string& productId) {
    m_Outcomes.push_back({result, productId});
}

const NetShopGetShopLineupList::sChargeList* TitlePurchase::GetChargeItem(const std::string& productId) const {
    if (!m_ShopList) return nullptr;
    for (auto& item : m_ShopList->chargeList)
        if (item.goodsId == productId) return &item;
    return nullptr;
}

// A product that is no longer sold is shown without its name.
void TitlePurchase::ShowResult() {
    const Outcome outcome = std::move(m_Outcomes.front());
    m_Outcomes.pop_front();
    auto* item = GetChargeItem(outcome.productId);
    std::string name = item ? item->shopLineupName : "";
    Question notice{.buttons = eAsk::OK};
    switch (outcome.result) {
        case eResult::SUCCESS: {
            int32_t price = item ? item->price : 0;
            GameUpdate::SetAdjustRequest(GameUpdate::eAdjustType::PAYMENT, price);
            auto* vip = GameUser::VipList();
            notice.size = eDialogSize::SIZE_M;
            notice.text = ComMes(common_ShopPaymentSuccess, {name}) +
                          StonePurchase::VipPointText(price, vip ? vip->vipPointRate : 0);
            if (item && !item->couponItems.empty()) {
                GameOption::SetPassPortDialogFlag(true);
                GameOption::ContSave();
            }
            break;
        }
        case eResult::FAILED:
            notice.text = ComMes(common_ShopPaymentFaild, {name});
            break;
        case eResult::CANCEL:
            notice.text = ComMes(common_ShopPaymentCancel, {name});
            break;
        case eResult::PENDING:
            notice.text = ComMes(common_ShopPaymentPending);
            break;
        default:
            return;
    }
    m_Step = eStep::DISP_DIALOG;
    Ask(notice, this, [this] { m_Step = eStep::INIT; });
}

// --- The first download

bool TitleDataInstall::ContUpdate() {
    if (GameOption::m_AssetBundleVer >= GameVersion::ASSET_BUNDLE_VERSION) return true;
    switch (m_StepMain) {
        case eStepMain::START:
            m_InstallMain = New<GameUiInstallMain>();
            m_DownloadNum = 0;
            m_ReleaseReq = false;
            m_StepAsset = eStepAsset::START;
            m_StepMain = eStepMain::INIT_DISP;
            break;
        case eStepMain::INIT_DISP:
            if (!m_InstallMain->ContLoadMain(false)) break;
            GameUpdate::SetAdjustRequest(GameUpdate::eAdjustType::START_DOWNLOAD);
            m_StepMain = eStepMain::CONT_MAIN;
            break;
        case eStepMain::CONT_MAIN:
            if (ContDownload())
                m_StepMain = eStepMain::FINISH;
            else
                m_InstallMain->ContMain();
            break;
        case eStepMain::FINISH:
            GameUpdate::SetAdjustRequest(GameUpdate::eAdjustType::COMP_DOWNLOAD);
            m_StepMain = eStepMain::START;
            return true;
    }
    return false;
}

// Every tenth bundle all are let go of again; true = the last one is stored.
bool TitleDataInstall::ContDownload() {
    auto& names = GameParam::m_AssetStartInstallList;
    const auto count = static_cast<int32_t>(names.size());
    m_InstallMain->SetDownloadText(ToText(m_DownloadNum + 1), ToText(count));
    if (m_ReleaseReq) {
        if (ComAssetBundle::IsCached()) return false;
        m_ReleaseReq = false;
    } else if (m_DownloadNum < count) {
        if (!ContAssetDownload(names[static_cast<size_t>(m_DownloadNum)])) {
            m_InstallMain->m_DownloadPer = 50;
            return false;
        }
        m_InstallMain->m_DownloadPer = 100;
        if (m_DownloadNum % 10 == 9 || m_DownloadNum == count - 1) {
            ComAssetBundle::SetAssetBundleUnloadAll(true);
            m_ReleaseReq = true;
            return false;
        }
    }
    if (++m_DownloadNum < count) return false;
    GameOption::SetAssetBundleVer(GameVersion::ASSET_BUNDLE_VERSION);
    m_InstallMain->SetRelease();
    return true;
}

bool TitleDataInstall::ContAssetDownload(const std::string& name) {
    if (m_StepAsset == eStepAsset::START) {
        m_StepAsset = eStepAsset::WAIT;
        ComAssetBundle::LoadOnce(name, name, [self = Ref<TitleDataInstall>(this)](const Asset&) {
            if (self) self->m_StepAsset = eStepAsset::COMP;
        });
    }
    if (m_StepAsset != eStepAsset::COMP) return false;
    m_StepAsset = eStepAsset::START;
    return true;
}

// --- The permission

void TitlePermission::Tell(eDialogSize size, int32_t text, eStep next) {
    m_Step = eStep::TELL;
    Ask({.size = size,
         .text = GameTextData::GetTextData(text),
         .buttons = eAsk::OK,
         .header = GameTextData::GetTextData(T::TITLE_CONFIRM)},
        this, [this, next] { m_Step = next; });
}

int32_t TitlePermission::GetPermissionStatus() {
    constexpr const char* STORAGE = "EXTERNAL_STORAGE";
    switch (m_Step) {
        case eStep::CHECK:
            if (Platform::appCheckSelfPermission(STORAGE))
                m_Step = eStep::GRANTED;
            else
                Tell(eDialogSize::SIZE_S, T::AND_PERMISSION_TEXT_001, eStep::REQUEST);
            break;
        case eStep::REQUEST:
            m_Step = Platform::appRequestPermissions(STORAGE) ? eStep::WAIT : eStep::REFUSED;
            break;
        case eStep::WAIT: {
            const int32_t answer = Platform::appPermissionIdle();
            if (answer == 1) m_Step = eStep::GRANTED;
            if (answer != 2) break;
            if (Platform::appShouldShowRequestPermissionRationale(STORAGE))
                Tell(eDialogSize::SIZE_M, T::AND_PERMISSION_TEXT_003, eStep::REFUSED);
            else
                Tell(eDialogSize::SIZE_S, T::AND_PERMISSION_TEXT_002, eStep::SETTINGS);
            break;
        }
        case eStep::SETTINGS:
            Platform::appStartPermissionSetting();
            m_Step = eStep::REFUSED;
            break;
        case eStep::GRANTED:
            return 1;
        case eStep::REFUSED:
            return 2;
        default:
            break;
    }
    return 0;
}
