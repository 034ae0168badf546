#pragma once
#include <deque>

#include "features/shop/PurchaseManager.h"
#include "net/commands/Shop.h"
#include "ui/Ask.h"

class GameUiInstallMain;

// Ends the purchases that an earlier run has left open, each with a message.
class TitlePurchase : public Object {
public:
    ENUM(eStep, NONE, SHOP_COM, SHOP_COM_WAIT, INIT, PURCHASE_CALLBACK, DISP_DIALOG, ERROR, END);
    using eResult = PurchaseManager::eResult;
    using ShopList = NetShopGetShopLineupList::DecodeData;

    TitlePurchase() : m_PurchaseManager(New<PurchaseManager>()) {}
    bool ContUpdate();  // once a frame; true = done
    void OnEndPurchase(eResult result, const std::string& productId);
    const NetShopGetShopLineupList::sChargeList* GetChargeItem(const std::string& productId) const;
    void SetStep(eStep step) { m_Step = step; }
    void Release();

private:
    void RequestLineup();
    void ShowResult();

    eStep m_Step = eStep::SHOP_COM;
    Ptr<PurchaseManager> m_PurchaseManager;
    std::shared_ptr<ShopList> m_ShopList;
    struct Outcome {
        eResult result;
        std::string productId;
    };
    std::deque<Outcome> m_Outcomes;  // not yet shown
};

// Downloads the bundles that every player needs, once for each version of them.
class TitleDataInstall : public Object {
public:
    ENUM(eStepMain, START, INIT_DISP, CONT_MAIN, FINISH);
    ENUM(eStepAsset, START, WAIT, COMP, ERROR);
    bool ContUpdate();  // once a frame; true = all is there

private:
    bool ContDownload();
    bool ContAssetDownload(const std::string& name);

    Ptr<GameUiInstallMain> m_InstallMain;
    int32_t m_DownloadNum = 0;
    bool m_ReleaseReq = false;
    eStepMain m_StepMain = eStepMain::START;
    eStepAsset m_StepAsset = eStepAsset::START;
};

// Asks the system for leave to use its storage.
class TitlePermission : public Object {
public:
    int32_t GetPermissionStatus();  // once a frame; 0 not yet known, 1 granted, 2 refused

private:
    ENUM(eStep, CHECK, TELL, REQUEST, WAIT, SETTINGS, GRANTED, REFUSED);
    void Tell(eDialogSize size, int32_t text, eStep next);
    eStep m_Step = eStep::CHECK;
};
