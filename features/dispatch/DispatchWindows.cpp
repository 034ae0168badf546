#include "features/dispatch/DispatchWindows.h"

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeUtil.h"

using Btn = eUiBtnType_;

namespace {
constexpr const char* RANK_UP = "sw_anim_m_travel_lvup_img_m_travel_lvup_b";
Ptr<CardItemLayout> AddItem(GameUiObject& window, const std::string& layer, int32_t item) {
    auto icon = New<CardItemLayout>();
    icon->SetLayout();
    icon->SetItemId(item);
    icon->SetRenderFlgRare(false);
    window.SetAddLayout(layer, icon->RootLayout());
    return icon;
}
// Red where he has too little.
std::string Held(int64_t held, int64_t need) {
    const std::string text = ToTextGrouped(held);
    return held < need ? ComMes(common_ErrorTextColor, {text}) : text;
}
}  // namespace

// --- Departure

DispatchReadyForm::DispatchReadyForm(int32_t area, int32_t store, std::function<void(bool)> go)
    : HomeWindowForm({"m_travel/root_m_travel_dep_win"}, "root_m_travel_dep_win_set_m_travel_dep_win01"),
      m_Area(area),
      m_Store(store),
      m_Go(std::move(go)) {}

int32_t DispatchReadyForm::OpeningSound() const { return eSeSys::OPEN; }
void DispatchReadyForm::Fill() {
    constexpr int64_t MOST = 999;
    auto& window = Window();
    auto* area = DispatchTown::FindArea(m_Area);
    const auto& item = *GameParam::GetItemFromDataId(DispatchTown::TICKET);
    const int64_t tickets = HomeUtil::GetRewardNumNow(eRewardKind::ITEM, DispatchTown::TICKET);
    window.SetText(0, area ? ComMes(area->m_EventFlag ? common_DispatchEventConfirm : common_DispatchConfirm,
                                    {area->m_AreaName, GameParam::GetTennantFromDataId(m_Store)->m_TennantName,
                                     area->m_EndDt.ToText("yyyy/MM/dd HH:mm")})
                           : "");
    window.SetText(1, ComMes(common_CallTrouble));
    window.SetText(2, ComMes(common_CallTroubleHint, {item.m_Name}));
    window.SetText(3, ComMes(common_HeldCount));
    window.SetText(4, UtilGame::GetNumberMsgCommaPlus(tickets, MOST));
    window.SetText(10, ComMes(common_CWinHdText01));
    window.SetBtnText(Btn::Yes, UiMes(ui_Dispatch));
    window.SetBtnText(Btn::No, UiMes(ui_DispatchCancel));
    for (auto [type, sound] : {std::pair{Btn::Btn00, eSeSys::CHECKBOX_CHECK_DEL}, {Btn::Btn01, eSeSys::CHECKBOX_CHECK}})
        if (auto* button = window.GetButton(type)) button->SetOnClickSeReq(sound);
    m_Item = AddItem(window, "temp_res_card_item_01", DispatchTown::TICKET);
    ShowTicket();
    if (tickets < 1) window.SetButtonForceOff(Btn::Btn01, false);
}
void DispatchReadyForm::ShowTicket() {
    Window().SetButtonVisible(Btn::Btn00, m_IsUseTroubleTicket);
    Window().SetButtonVisible(Btn::Btn01, !m_IsUseTroubleTicket);
}
void DispatchReadyForm::PushBtn(eUiBtnType type) {
    if (type == Btn::Btn00 || type == Btn::Btn01) {
        m_IsUseTroubleTicket = !m_IsUseTroubleTicket;
        return ShowTicket();
    }
    if (type == Btn::Yes) Gone = [go = m_Go, ticket = m_IsUseTroubleTicket] { go(ticket); };
    Close();
}
void DispatchReadyForm::ContRelease() {
    UtilGame::SafeRelease(m_Item);
    HomeWindowForm::ContRelease();
}

// --- Back before its time

DispatchReturnForm::DispatchReturnForm(std::optional<int32_t> price, std::function<void(eKind)> call)
    : HomeWindowForm({"m_travel/root_m_travel_return_win"}, "root_m_travel_return_win_set_m_travel_return_win"),
      m_Price(price),
      m_Call(std::move(call)) {}

void DispatchReturnForm::Fill() {
    constexpr int32_t STONE = 1;
    auto& window = Window();
    const int32_t item = DispatchTown::ReturnItem();
    const int64_t stones = HomeUtil::GetRewardNumNow(eRewardKind::MAG_STONE, 0),
                  items = HomeUtil::GetRewardNumNow(eRewardKind::ITEM, item);
    const std::string name = item > 0 ? GameParam::GetItemFromDataId(item)->m_Name : "";
    window.SetText(0, ComMes(common_CallBackHint));
    window.SetText(3, ComMes(common_CallBackNowConfirm));
    for (int32_t text : {6, 7}) window.SetText(text, ComMes(common_HaveNum));
    window.SetText(10, ComMes(common_CallBack));
    window.SetTextureSlice("img_c_win_hd", "img_c_win_hd_40");
    window.SetText(8,
                   ComMes(common_NameTimesCount, {GameParam::GetItemFromDataId(STONE)->m_Name, m_Price.value_or(0)}));
    window.SetText(2, ComMes(common_HeldOfNeeded, {Held(stones, m_Price.value_or(0)), m_Price.value_or(0)}));
    window.SetText(9, ComMes(common_NameTimesCount, {name, 1}));
    window.SetText(5, ComMes(common_HeldOfNeeded, {Held(items, 1), 1}));
    window.SetBtnText(Btn::Btn00, UiMes(ui_CallBackItem));
    window.SetBtnText(Btn::Btn01, UiMes(ui_CallBackStones));
    if (items < 1) window.SetButtonForceOff(Btn::Btn00, false);
    if (!m_Price) window.SetButtonForceOff(Btn::Btn01, false);
    HomeUtil::GetRewardTexture(eRewardKind::ITEM, item, window.GetRawImageEx("res_card_item_01"));
    HomeUtil::GetRewardTexture(eRewardKind::ITEM, STONE, window.GetRawImageEx("res_card_item_02"));
}
void DispatchReturnForm::PushBtn(eUiBtnType type) {
    if (type == Btn::Btn00 || type == Btn::Btn01)
        Gone = [call = m_Call, kind = type == Btn::Btn00 ? eKind::ITEM : eKind::STONES] { call(kind); };
    Close();
}

// --- Investment

AreaInvestmentForm::AreaInvestmentForm(int32_t area, std::function<void(AreaInvestmentForm&, int64_t)> rankUp)
    : HomeWindowForm({"m_travel/root_m_travel_inv"}), m_AreaId(area), m_RankUp(std::move(rankUp)) {}

void AreaInvestmentForm::Fill() {
    constexpr int32_t CELLS = 7;
    auto& window = Window();
    auto* area = DispatchTown::FindArea(m_AreaId);
    if (area && area->m_InvestType != OwnerArea::eInvestType::DISPATCH)
        m_InvestItemId = area->m_InvestItemId < 1 ? FUNDS : area->m_InvestItemId;
    const bool pays = m_InvestItemId > 0;
    for (auto [type, sound] : {std::pair{Btn::Cancel, eSeSys::CLOSE}, {Btn::Decide, eSeSys::MONEY_INVEST}})
        if (auto* button = window.GetButton(type)) button->SetOnClickSeReq(sound);
    for (int32_t text : {6, 8}) window.SetTextBestFit(text, true);
    window.SetBtnText(Btn::Decide, UiMes(ui_Invest));
    window.SetBtnText(Btn::Cancel, UiMes(ui_InvestCancel));
    window.SetBtnText(Btn::Btn00, UiMes(ui_InvestClose));
    window.SetButtonVisible(Btn::Btn00, !pays);
    window.SetButtonVisible(Btn::Decide, pays);
    window.SetButtonVisible(Btn::Cancel, pays);
    window.SetText(7, area ? area->m_AreaName : "");
    window.SetText(10, ComMes(pays ? common_AreaInvestment : common_AreaRankCaption));
    m_Items = {AddItem(window, "res_card_item_00", m_InvestItemId),
               AddItem(window, "res_card_item_01", m_InvestItemId)};
    m_List = CreateList<UiScrollList>();
    m_List->Initialize<AreaInvestEffectCell>(CELLS, 1, 0, 0, 0, 0);
    ShowRank();
}
void AreaInvestmentForm::FillList() {
    m_List->SetItemList(
        AreaInvestEffectCell::eEffectType::NUM,
        [this](int32_t effect) -> ScrollValue {
            return AreaInvestEffectCell::sParam{m_AreaId, effect};
        },
        true);
}

void AreaInvestmentForm::ShowRank() {
    auto* area = DispatchTown::FindArea(m_AreaId);
    if (!area) return;
    auto& window = Window();
    const auto& master = *area->GetMasterParam();
    const int32_t rank = area->m_AreaRank, most = DispatchTown::RankMax(master);
    const bool pays = m_InvestItemId > 0, top = rank >= most;
    m_RemainingPrice = top ? 0 : master.GetLvUpParam(rank + 1, ParamArea::LVUP_NEED_FUNDS);
    window.SetText(1, ComMes(common_RankOf, {rank, most}));
    window.SetImageDisp("img_c_win_fr", pays);
    window.SetText(5, pays ? ComMes(common_InvestHeldCount) : "");
    window.SetText(6, pays ? ToTextGrouped(Held()) : "");
    if (top) {
        window.SetText(2, "");
        window.SetText(3, ComMes(common_RankIsHighest));
        for (int32_t text : {8, 9}) window.SetText(text, "");
        return window.SetButtonForceOff(Btn::Decide, false);
    }
    const auto more = [&](int32_t column) {
        return master.GetLvUpParam(rank + 1, column) - master.GetLvUpParam(rank, column);
    };
    const int32_t slots = more(ParamArea::LVUP_REWARD_SLOT);
    window.SetText(2, ComMes(!pays                     ? common_InvestInRank
                             : m_InvestItemId == FUNDS ? common_RankMoneyNeeded
                                                       : common_RankItemsNeeded,
                             {rank + 1}));
    window.SetText(
        3, more(ParamArea::LVUP_REWARD_GRADE) > 0
               ? ComMes(common_RewardRisesTo,
                        {slots, DispatchTown::GradeName(master.GetLvUpParam(rank + 1, ParamArea::LVUP_REWARD_GRADE))})
               : ComMes(common_RewardRises, {slots}));
    window.SetText(9, ComMes(common_Max));
    window.SetText(8, pays ? "" : ComMes(common_NowAndMax, {area->m_DispatchNum, ToTextGrouped(m_RemainingPrice)}));
    if (!pays) return;
    const bool enough = Held() >= m_RemainingPrice;
    const std::string price = ToTextGrouped(m_RemainingPrice);
    window.SetText(8, enough ? price : ComMes(common_ErrorTextColor, {price}));
    window.SetButtonForceOff(Btn::Decide, enough);
}
int64_t AreaInvestmentForm::Held() const {
    return m_InvestItemId == FUNDS ? GameUser::m_Money : HomeUtil::GetRewardNumNow(eRewardKind::ITEM, m_InvestItemId);
}

void AreaInvestmentForm::PushBtn(eUiBtnType type) {
    if (type != Btn::Decide) return Close();
    if (Window().ChkLayerAnimePlayingSibling(RANK_UP)) return;  // a second quick touch pays for no second rank
    const int64_t price = m_RemainingPrice;
    if (price < 1 || Held() < price) return;
    if (m_InvestItemId == FUNDS) {  // the reply tells what is left
        GameUser::m_Money -= price;
        Window().SetText(6, ToTextGrouped(Held()));
    }
    m_RankUp(*this, price);
}
void AreaInvestmentForm::RankedUp() {
    Window().SetSibilingLayerAnime(RANK_UP, "s_00", "e_00", false);
    GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
    ShowRank();
    FillList();
}
void AreaInvestmentForm::ContRelease() {
    UtilGame::SafeReleaseArray(m_Items);
    HomeWindowForm::ContRelease();
}

// --- What ranks bring

void AreaInvestEffectCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_travel/sub_m_travel_eff_list_layout_root");
    m_UiObject->OnClick(Late(this, [this] { ShowAreaRewards(m_AreaId); }));
}
void AreaInvestEffectCell::SetClickEvent(ClickEvent) {}
void AreaInvestEffectCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto& [id, type] = *item.Get<sParam>();
    m_AreaId = id;
    m_UiObject->SetActive(true);
    if (auto* area = DispatchTown::FindArea(id)) {
        const bool grade = type == eEffectType::REWARD_RANK_UP;
        const int32_t column = grade ? ParamArea::LVUP_REWARD_GRADE : ParamArea::LVUP_REWARD_SLOT;
        const auto& master = *area->GetMasterParam();
        const int32_t now = master.GetLvUpParam(area->m_AreaRank, column),
                      next = DispatchTown::NextRank(master, area->m_AreaRank, column);
        const std::string value = grade ? DispatchTown::GradeName(now) : ToText(now);
        m_UiObject->SetText(0, ComMes(now == 0 ? common_RewardNow
                                      : grade  ? common_RewardGrade
                                               : common_RewardPlaces,
                                      {value}));
        m_UiObject->SetText(1, next < 1 ? ""
                               : grade
                                   ? ComMes(common_RankBringsGrade, {next})
                                   : ComMes(common_RankBringsPlaces, {next, master.GetLvUpParam(next, column) - now}));
        m_UiObject->SetImageDisp("img_m_travel_lock_area", false);
        m_UiObject->SetButtonVisible(Btn::Btn00, grade);
    }
    UpdateOffset(scrollRect, offsetX, offsetY);
}

void ShowAreaRewards(int32_t id) {
    auto* area = DispatchTown::FindArea(id);
    if (!area) return;
    auto rewards = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
    for (auto& reward : DispatchTown::RewardsOf(*area)) rewards->push_back({reward.kind, reward.value, 0});
    GameUiDialogMain::Instance()->SetDispDialogRewardList(std::move(rewards), ComMes(common_AreaRewards),
                                                          "img_c_win_hd_26");
}
