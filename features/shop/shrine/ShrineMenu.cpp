#include "features/shop/shrine/ShrineMenu.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Text.h"
#include "features/events/UtilEvent.h"
#include "features/shop/shrine/ShrineDialog.h"
#include "features/shop/shrine/ShrineForm.h"
#include "features/shop/shrine/ShrineStack.h"
#include "features/status/MenuUiStatusItem.h"
#include "features/status/MenuUseItemStack.h"
#include "net/AskServer.h"
#include "ui/Ask.h"
#include "ui/home/HeaderAndBar.h"

void ShrineStack::MenuInsert() {
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::SHRINE);
    MenuCreate<ShrineMenu>();
    MenuCreate<MenuUiStatusItem>();
}

int32_t ShrineMenu::Points() { return GameUser::GetOwnerItemNumFromDbId(SHRINE_POINT_ITEM_ID); }

void ShrineMenu::ComInsert() {
    m_TopAccess = ComCreate<ShrineTopComAccess>();
    m_TopAccess->onSucceeded = Late(this, [this](Top& reply) {
        *m_ShrineData = reply;
        m_Offers = ShopLineups::Kept(reply.shopList);
        GameUser::m_ShrineVisitFlg = reply.visitFlg;
        GameUser::m_ShrineOfferingFlg = reply.offeringFlg;
        GameUser::m_ShrineBoostFlg = static_cast<int32_t>(reply.shrinePointBoostList.size());
        GameUser::SetItemParamAccess(reply.userItemList);
    });
    MenuHomeBase::ComInsert();
}

void ShrineMenu::ResInsert() {
    m_ShrineRes = ResCreate<ShrineRes>();
    if (!m_ShrineData->bannerList.empty()) m_ShrineRes->SetBanner(m_ShrineData->bannerList[0].imageFileName);
    MenuHomeBase::ResInsert();
}

void ShrineMenu::FormInsert() {
    m_ShrineForm = FormCreate<ShrineForm>();
    m_ShrineForm->SetResBase(m_ShrineRes);
    m_ShrineForm->m_ShrineData = m_ShrineData;
    m_ShrineForm->PushVisitBtn = Late(this, &ShrineMenu::PushVisitBtn);
    m_ShrineForm->PushOfferingBtn = Late(this, &ShrineMenu::PushOfferingBtn);
    m_ShrineForm->PenaltyDisp = Late(this, &ShrineMenu::PenaltyDisp);
    m_ShrineForm->GachaBanner = Late(this, &ShrineMenu::GachaBanner);
    m_ShrineForm->PushBenefitsBtn = Late(this, &ShrineMenu::PushBenefitsBtn);
    m_ChatHidden.Set(true);
    MenuHomeBase::FormInsert();
}
void ShrineMenu::ContRelease() {
    m_ChatHidden.Set(false);
    m_ShrineForm = nullptr;
}

// --- Visit, offering, penalty

std::string ShrineMenu::GetShrineMessage(eMessage type, int32_t point, int32_t default_message_id) {
    enum { TYPE = 1, START, END };
    std::string result = ComMes(default_message_id);
    const auto& rows = GameParam::m_GachaShrineParam;
    const auto& texts = GameParam::m_GachaShrineString;
    for (size_t i = 0; i < std::min(rows.size(), texts.size()); ++i)
        if (rows[i][TYPE] == type && rows[i][START] <= point && point <= rows[i][END]) result = texts[i];
    return Replace(result, "\\n", "\n");
}

void ShrineMenu::ShowResult(const std::string& title, const std::string& points, eMessage type,
                            int32_t default_message_id, eSeSys sound) {
    const std::string words = GetShrineMessage(type, Points(), default_message_id);
    Ask(
        [&](GameUiDialogMain& dialog) {
            dialog.SetDispDialogUseOk(SHRINE_POINT_ITEM_ID, title, points, words, {});
            dialog.SetOpenSe(sound);
        },
        this, [] {});
}

void ShrineMenu::PushVisitBtn() { AskServer<NetShrineExecVisit>({}, this, &ShrineMenu::VisitComEnd); }
void ShrineMenu::VisitComEnd(const NetShrineExecVisit::DecodeData& data) {
    GameUser::m_ShrineVisitFlg = 0;
    GameUser::SetItemParamAccess(data.userItemList);
    m_ShrineForm->UpdateLayout();
    ShowResult(ComMes(common_ShrineVisitTitle), ComMes(common_ShrineBenefitsGet, {data.addShrinePoint}),
               eMessage::VISIT, 2536, eSeSys::GACHA_SHRINE_BELL);
}

void ShrineMenu::PushOfferingBtn() {
    MenuMan::MenuStackPush(New<ShrineDialogMenuStack>(Late(this, &ShrineMenu::OfferingYes)));
}
void ShrineMenu::OfferingYes() { AskServer<NetShrineExecOffering>({}, this, &ShrineMenu::OfferingComEnd); }
void ShrineMenu::OfferingComEnd(const NetShrineExecOffering::DecodeData& data) {
    GameUser::SetItemParamAccess(data.userItemList);
    GameUser::m_ShrineOfferingFlg = 0;
    m_ShrineForm->UpdateLayout();
    ShowResult(ComMes(common_ShrineOfferingGetMessage), ComMes(common_ShrineBenefitsGet, {data.addShrinePoint}),
               eMessage::OFFERING, 2538, eSeSys::ITEM_USE);
}

void ShrineMenu::PenaltyDisp() {
    ShowResult(ComMes(common_ShrinePenaltyTitle),
               ComMes(common_ShrinePenaltyBenetifsPoint, {m_ShrineData->oldShrinePoint, Points()}), eMessage::PENALTY,
               2539, eSeSys::WINDOW_OPEN);
}

void ShrineMenu::GachaBanner() {
    if (m_ShrineData->bannerList.empty()) return;
    const auto& banner = m_ShrineData->bannerList[0];
    UtilEvent::SceneTransitionToScratchEventGacha(banner.tranType, banner.tranId);
}

// --- What the points are exchanged for

void ShrineMenu::PushBenefitsBtn() {
    const int32_t points = Points();
    std::vector<MenuUseItemStack::sCustomItem> rows;
    for (auto& offer : m_Offers) {
        const bool enough = points >= offer->price, left = offer->remainingCount != 0;
        rows.push_back({.ItemId = offer->rewardValue,
                        .Txt0 = left ? ComMes(enough ? common_ShrineBenefitsRewardNeedPointEnable
                                                     : common_ShrineBenefitsRewardNeedPointDisable,
                                              {offer->price})
                                     : ComMes(common_ShopBought),
                        .Txt2 = offer->shopLineupName,
                        .BtnTxt = ComMes(common_ShrineBenefitsRewardBtnName),
                        .Enabled = enough && left,
                        .ShopList = offer});
    }
    const auto none = [] { return 0; };
    MenuMan::MenuStackPush(New<MenuUseItemStack>(
        MenuUseItemStack::sArgument{.UseType = MenuUseItemStack::eUseType::SHRINE,
                                    .GetNowValue = none,
                                    .GetMaxValue = none,
                                    .ItemList = std::move(rows)},
        0, ComMes(common_ShrineBenefitsRewardTitle), ComMes(common_ShrineBenefitsRewardPointNum, {points}),
        Late(this, &ShrineMenu::GetItemSuccess)));
}

void ShrineMenu::GetItemSuccess(int32_t item_id, int32_t num) {
    MenuMan::MenuStackPop(MenuMan::FindStackType<MenuUseItemStack>());
    const int32_t gained = GameUser::GetOwnerItemNumFromDbId(item_id) - num;
    Ask(
        [&](GameUiDialogMain& dialog) {
            dialog.SetDispDialogUseOk(
                item_id, ComMes(common_ShrineBenefitsRewardGetTitle),
                ComMes(common_ShrineBenefitsRewardGetNum, {GameParam::GetItemFromDataId(item_id)->m_Name, gained}), {},
                {});
        },
        this, [] {});
    m_ShrineForm->UpdateLayout();
}
