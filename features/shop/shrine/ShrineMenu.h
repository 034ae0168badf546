#pragma once
#include "assets/SoundTypes.h"
#include "features/shop/ShopLineups.h"
#include "net/CommandCom.h"
#include "net/commands/Shrine.h"
#include "ui/home/HomeBar.h"
#include "ui/home/MenuHomeBase.h"

class ShrineForm;
class ShrineRes;

class ShrineTopComAccess : public CommandCom<NetShrineGetShrineTop> {};

// The shrine: a visit and an offering bring points, which are exchanged for items. What each brings, the server decides.
class ShrineMenu : public MenuHomeBase {
public:
    static constexpr int32_t SHRINE_POINT_ITEM_ID = 295, OFFERING_ITEM_ID = 296;
    ENUM(eMessage, VISIT, OFFERING, PENALTY);
    using Top = NetShrineGetShrineTop::DecodeData;

    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContRelease() override;

    // What the shrine says to somebody with so many points.
    static std::string GetShrineMessage(eMessage type, int32_t point, int32_t default_message_id);
    static int32_t Points();

private:
    void PushVisitBtn();
    void VisitComEnd(const NetShrineExecVisit::DecodeData& data);
    void PushOfferingBtn();
    void OfferingYes();
    void OfferingComEnd(const NetShrineExecOffering::DecodeData& data);
    void PenaltyDisp();
    void ShowResult(const std::string& title, const std::string& points, eMessage type, int32_t default_message_id,
                    eSeSys sound);
    void GachaBanner();
    void PushBenefitsBtn();
    void GetItemSuccess(int32_t item_id, int32_t num);

    Ptr<ShrineTopComAccess> m_TopAccess;
    Ptr<ShrineRes> m_ShrineRes;
    Ptr<ShrineForm> m_ShrineForm;
    HeaderAndBarHidden m_ChatHidden{HeaderAndBarHidden::CHAT};
    std::shared_ptr<Top> m_ShrineData = std::make_shared<Top>();
    ShopLineups::ShopList m_Offers;  // its shop's; a purchase lowers what is left of one
};
