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
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiInstallMain.h"

using T = GameTextData::eTextNo;
using eDialogSize = GameUiDialogMain::eDialogSize;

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
        case eStep::DISP_DIALOG:
            if (!GameUiDialogMain::Instance()->GetDialogInitialize()) m_Step = eStep::INIT;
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
    MenuMan::MenuStackPush(
        New<ShopLineupListAccessComStack>(0, 0, [self = Ref<TitlePurchase>(this)](const ShopList& reply, int32_t) {
            if (!self || !self->m_PurchaseManager) return;
            self->m_ShopList = std::make_shared<ShopList>(reply);
            std::vector<std::string> products;
            for (auto& item : reply.chargeList) products.push_back(item.goodsId);
            self->m_PurchaseManager->Initialize(products);
            self->m_PurchaseManager->Callback_EndPurchase = [self](eResult result, const std::string& productId) {
                if (self) self->OnEndPurchase(result, productId);
            };
            self->m_Step = eStep::INIT;
        }));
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
    auto& dialog = *GameUiDialogMain::Instance();
    switch (outcome.result) {
        case eResult::SUCCESS: {
            int32_t price = item ? item->price : 0;
            GameUpdate::SetAdjustRequest(GameUpdate::eAdjustType::PAYMENT, price);
            auto* vip = GameUser::VipList();
            dialog.SetDispDialogOk(eDialogSize::SIZE_M, ComMes(1057, {name}) + StonePurchase::VipPointText(
                                                                                   price, vip ? vip->vipPointRate : 0));
            if (item && !item->couponItems.empty()) {
                GameOption::SetPassPortDialogFlag(true);
                GameOption::ContSave();
            }
            break;
        }
        case eResult::FAILED:
            dialog.SetDispDialogOk(eDialogSize::SIZE_S, ComMes(1058, {name}));
            break;
        case eResult::CANCEL:
            dialog.SetDispDialogOk(eDialogSize::SIZE_S, ComMes(1060, {name}));
            break;
        case eResult::PENDING:
            dialog.SetDispDialogOk(eDialogSize::SIZE_S, ComMes(2671));
            break;
        default:
            break;
    }
    m_Step = eStep::DISP_DIALOG;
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

int32_t TitlePermission::GetPermissionStatus() {
    constexpr const char* STORAGE = "EXTERNAL_STORAGE";
    auto& dialog = *GameUiDialogMain::Instance();
    auto show = [&](eDialogSize size, T text, int32_t next) {
        dialog.SetDispDialogOk(size, GameTextData::GetTextData(text), "", GameTextData::GetTextData(T::TITLE_CONFIRM));
        _phase = next;
    };
    switch (_phase) {
        case 0:
            if (Platform::appCheckSelfPermission(STORAGE))
                _phase = 100;
            else
                show(eDialogSize::SIZE_S, T::AND_PERMISSION_TEXT_001, 1);
            break;
        case 1:
            if (dialog.GetDialogOpen()) _phase = 10;
            break;
        case 10:
            if (dialog.GetDialogCloseComp()) _phase = 20;
            break;
        case 20:
            _phase = Platform::appRequestPermissions(STORAGE) ? 30 : 990;
            break;
        case 30:
            switch (Platform::appPermissionIdle()) {
                case 1:
                    _phase = 100;
                    break;
                case 2:
                    if (Platform::appShouldShowRequestPermissionRationale(STORAGE))
                        show(eDialogSize::SIZE_M, T::AND_PERMISSION_TEXT_003, 111);
                    else
                        show(eDialogSize::SIZE_S, T::AND_PERMISSION_TEXT_002, 120);
                    break;
                default:
                    break;
            }
            break;
        case 111:
        case 120:
            if (dialog.GetDialogInitialize()) break;
            if (_phase == 120) Platform::appStartPermissionSetting();
            _phase = 990;
            break;
        case 100:
            return 1;
        case 990:
            return 2;
        default:
            break;
    }
    return 0;
}
