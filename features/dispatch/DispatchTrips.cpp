#include <algorithm>

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "features/dispatch/DispatchDeparture.h"
#include "features/dispatch/DispatchMenu.h"
#include "features/dispatch/DispatchTutorial.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "net/ApplyReply.h"
#include "net/AskServer.h"
#include "net/Refusal.h"
#include "scenes/GameLocalNotification.h"
#include "scenes/SceneHome.h"
#include "ui/home/HomeUtil.h"

using Btn = eUiBtnType_;
using Tutorial = DispatchTutorial;
using Status = DispatchTown::Status;

namespace {
constexpr const char* HEADER = "img_c_win_hd_01";
int16_t Short(int32_t area) { return static_cast<int16_t>(area); }

// The notices of the fifth area and of those behind it are one.
int32_t NoticeOf(int32_t area) { return std::min<int32_t>(area, GameLocalNotification::eUseType::DISPATCH_E); }
void CancelNotice(int32_t area) { GameUpdate::Instance()->LocalNotification()->SetNotificationCancel(NoticeOf(area)); }
void PlanNotice(const DispatchList& party) {
    auto* area = DispatchTown::FindArea(party.areaId);
    const auto seconds = static_cast<int32_t>((party.endDt - GameClock::ServerNow()).TotalSeconds());
    GameUpdate::Instance()->LocalNotification()->SetNotificationRequest(
        ComMes(common_DispatchFinished, {area ? area->m_AreaName : ""}), seconds, NoticeOf(party.areaId));
}
}  // namespace

// --- Going

void DispatchMenu::AskToGo() {
    auto* area = DispatchTown::FindArea(DispatchStack::NowSelectArea());
    const auto& store = *GameParam::GetTennantFromDataId(DispatchStack::NowSelectTenant);
    Ask({.text = ComMes(common_DispatchToStoreConfirm, {area ? area->m_AreaName : "", store.m_TennantName}),
         .header = HEADER},
        this, [this](eUiBtnType) {
            Tutorial::GoOn();
            Go(false);
        });
    GameUiDialogMain::Instance()->SetButtonDisable(GameUiDialogMain::eBtnType::NO);
}
void DispatchMenu::Go(bool ticket) {
    const int32_t area = DispatchStack::NowSelectArea(), store = DispatchStack::NowSelectTenant;
    const auto members = GameUser::Town().GetDispatchCorpDbIdList_fromAreaId(area);
    if (members.size() != DispatchTown::MEMBERS) return EndEvent();
    AskServer<NetAreaSetDispatch>(
        {.areaId = Short(area),
         .storeId = Short(store),
         .tutorial = Tutorial::IsSending(),
         .ucharaId1 = members[0],
         .ucharaId2 = members[1],
         .ucharaId3 = members[2],
         .ucharaId4 = members[3],
         .ucharaId5 = members[4],
         .troubleType = ticket},
        this,
        [this, area, store](const auto& reply) {
            DispatchTown::TakeParties(reply);
            ApplyReply(reply);
            Gone(area, store);
        },
        [this] { EndEvent(); });
}
void DispatchMenu::Gone(int32_t area, int32_t store) {
    const auto party = GameUser::Town().GetDispatchCorp(area);
    if (!party) return EndEvent();
    PlanNotice(*party);
    GameOption::SetLastSelectedTenantIDOf(area, store);
    GameOption::ContSave();
    ToAreas();
    MenuMan::MenuStackPush(New<DispatchDepartureStack>(party->ucharaId1));
    m_PartyLeaves = true;
}

// --- Called back

void DispatchMenu::AskForReturn() {
    const auto party = GameUser::Town().GetDispatchCorp(DispatchStack::NowSelectArea());
    if (!party) return;
    if (Tutorial::IsSending()) {
        const auto& item = *GameParam::GetItemFromDataId(DispatchTown::ReturnItem());
        Ask({.text = ComMes(common_CallBackWithItem, {item.m_Name}), .header = HEADER}, this, [this](eUiBtnType) {
            Tutorial::GoOn();
            SendReturn(DispatchReturnForm::eKind::TUTORIAL, 0);
        });
        return GameUiDialogMain::Instance()->SetButtonDisable(GameUiDialogMain::eBtnType::NO);
    }
    const auto price = DispatchTown::ReturnPrice(*party);
    OpenWindow<DispatchReturnForm>(
        price, Late(this, [this, price](DispatchReturnForm::eKind kind) { CallBack(kind, price.value_or(0)); }));
}
void DispatchMenu::CallBack(DispatchReturnForm::eKind kind, int32_t price) {
    if (kind == DispatchReturnForm::eKind::ITEM) {
        const auto& item = *GameParam::GetItemFromDataId(DispatchTown::ReturnItem());
        return Ask({.text = ComMes(common_CallBackWithItemConfirm, {item.m_Name}), .header = HEADER}, this,
                   [this, kind](eUiBtnType answer) {
                       if (answer == Btn::Yes) SendReturn(kind, 0);
                   });
    }
    if (HomeUtil::GetRewardNumNow(eRewardKind::MAG_STONE, 0) >= price) return AskToPay(price);
    Ask({.size = eDialogSize::SIZE_M, .text = ComMes(common_ItemShortGoToShop, {ComMes(common_MagicStoneUnit)})}, this,
        [](eUiBtnType answer) {
            if (answer == Btn::Yes) SceneHome::Transition(SceneHome::eSceneTranType::SCENE_SHOP_PAYMENT);
        });
}
void DispatchMenu::AskToPay(int32_t price) {
    using Text = GameTextData::eTextNo;
    Ask(
        [price](auto& dialog) {
            dialog.SetDispDialogButtonDispatch(
                eDialogSize::SIZE_S, ComMes(common_CallBackWithStones, {price}),
                GameTextData::GetTextData(Text::TITLE_BTN_YES), GameTextData::GetTextData(Text::TITLE_BTN_NO),
                GameTextData::GetTextData(Text::TITLE_BTN_TEXT_TRANSACTION_LAW), {}, HEADER);
        },
        this,
        [this, price](eUiBtnType answer) {
            if (answer == Btn::Btn03) return SendReturn(DispatchReturnForm::eKind::STONES, price);
            if (answer != Btn::Btn05) return;
            Ask(
                [](auto& dialog) {
                    dialog.SetDispDialogTransactionLaw(
                        eDialogSize::SIZE_L, ComMes(common_TransactionLawText), {},
                        GameTextData::GetTextData(Text::TITLE_BTN_TEXT_TRANSACTION_LAW_2), false);
                },
                this, [this, price] { AskToPay(price); });
        });
}
void DispatchMenu::SendReturn(DispatchReturnForm::eKind kind, int32_t price) {
    const int32_t area = DispatchStack::NowSelectArea();
    AskServer<NetAreaReturnDispatch>(
        {.areaId = Short(area), .kind = static_cast<int16_t>(kind), .cost = price}, this,
        [this, area](const auto& reply) {
            DispatchTown::TakeParties(reply);
            ApplyReply(reply);
            StartResult(area);
        },
        &DispatchMenu::ReturnRefused);
}
void DispatchMenu::ReturnRefused(int32_t code) {
    if (code == eRefusal::AREA_CLOSED) return EndEvent();
    const int32_t area = DispatchStack::NowSelectArea();
    Ask({.text = ComMes(code == eRefusal::OFFER_CHANGED ? common_StonesNeededChanged : common_DispatchReturned),
         .buttons = eAsk::OK},
        this, [this, code, area] {
            Reload(Late(
                this, [this, code, area] { code == eRefusal::OFFER_CHANGED ? m_Stores->Show() : StartResult(area); }));
        });
}

void DispatchMenu::AskToCancel() {
    const int32_t area = DispatchStack::NowSelectArea();
    Ask({.text = ComMes(common_DispatchCancelConfirm), .header = HEADER}, this, [this, area](eUiBtnType answer) {
        if (answer != Btn::Yes) return;
        AskServer<NetAreaCancelDispatch>(
            {.areaId = Short(area)}, this,
            [this, area](const auto& reply) {
                DispatchTown::TakeParties(reply);
                CancelNotice(area);
                ToAreas();
            },
            [this](int32_t code) {
                if (code == eRefusal::AREA_CLOSED) return EndEvent();
                Ask({.text = ComMes(common_DispatchReturned), .buttons = eAsk::OK}, this,
                    [this] { Reload(Late(this, [this] { m_Stores->Show(); })); });
            });
    });
}

// --- Back

void DispatchMenu::StartResult(int32_t area) {
    const auto party = GameUser::Town().GetDispatchCorp(area);
    if (!party) return EndEvent();
    if (std::exchange(DispatchStack::m_DispatchStep, Step::EFFECT) == Step::SELECT_TENANT) m_Stores->Close();
    if (party->status != Status::TROUBLE) return AskResult(area);
    OpenWindow<DispatchTroubleForm>(party, Late(this, [this, area](bool fight) {
                                        if (fight) return Fight(area);
                                        GameSound::Instance()->PlayBgmHome();
                                        AskResult(area);
                                    }));
}
void DispatchMenu::AskResult(int32_t area) {
    AskServer<NetAreaResultDispatch>(
        {.areaId = Short(area)}, this,
        [this, party = GameUser::Town().GetDispatchCorp(area)](const auto& reply) { TakeResult(reply, party, false); });
}
// After the fight: 0 is a victory.
void DispatchMenu::EndTrouble(int32_t area) {
    std::erase(m_Due, area);
    const bool lost = GameBattle::m_BattleResult != eBattleResult::WIN;
    AskServer<NetAreaEndTroubleBattle>({.areaId = Short(area), .battleResult = lost}, this,
                                       [this, lost, party = GameUser::Town().GetDispatchCorp(area)](const auto& reply) {
                                           TakeResult(reply, party, lost);
                                       });
}
void DispatchMenu::Fight(int32_t area) {
    GameBattle::SetParamBeforeDispatchBattle(GameUser::Town().GetAreaCorpIndex(area));
    DispatchStack::SetNowSelectArea(area);
    DispatchStack::m_DispatchStep = Step::RESULT;
    DispatchStack::BattleReturn = true;
    SceneHome::Transition(SceneHome::SceneTab::BATTLE_SCENE);
}

template <class Reply>
void DispatchMenu::TakeResult(const Reply& reply, const DispatchTown::Party& party, bool lost) {
    Tutorial::Succeed();
    GameParam::SetKizunaLevelUpListAccess(reply.charaBondList);
    ApplyReply(reply);
    DispatchTown::TakeParties(reply);
    CancelNotice(party->areaId);
    if (auto* area = DispatchTown::FindArea(party->areaId)) area->m_DispatchNum = reply.dispatchNum;
    constexpr int32_t GREAT = 2;
    DispatchResultForm::Result result{.great = reply.successType == GREAT && !lost,
                                      .boosted = reply.rewardCountUpFlg == 1 || reply.rewardRateUpFlg == 1,
                                      .rankUp = reply.lvUpFlg == 1};
    if constexpr (requires { reply.troubleRewardList; })
        for (auto& reward : reply.troubleRewardList)
            result.rewards.push_back({reward.kind, reward.value, reward.count, 0, result.boosted, false});
    for (auto& reward : reply.rewardList)
        result.rewards.push_back(
            {reward.kind, reward.value, reward.count, reward.countDiff, result.boosted, reward.vipFlg == 1});
    OpenWindow<DispatchResultForm>(party, std::move(result),
                                   Late(this, [this] { Reload(Late(this, [this] { m_Areas->ShowRanks(); })); }))
        ->Gone = Late(this, [this] {
        if (m_Due.empty()) ToAreas();
        Tutorial::May({Tutorial::Wait::STEP_T007_CLOSE_RESULT});
    });
}
