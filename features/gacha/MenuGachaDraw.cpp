#include <algorithm>

#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameUser.h"
#include "features/gacha/GachaGageWindow.h"
#include "features/gacha/GachaGauge.h"
#include "features/gacha/GachaLayoutForm.h"
#include "features/gacha/GachaTickets.h"
#include "features/gacha/GachaTopForm.h"
#include "features/gacha/MenuGacha2.h"
#include "features/shop/MenuMiniShop.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/Ask.h"

using Step = TutoCommandStepList::eTutoCommandStepDef;
constexpr int32_t GUIDE_ASKS_TO_DRAW = 20;  // of her script

// A draw's way from the button to the server and back.

bool MenuGacha2::sDraw::IsSelectTicket() const {
    return ticketId == GachaTickets::Of(eGachaTicketType::SELECT_GACHA).itemId;
}

bool MenuGacha2::IsTutorialAt(int32_t step) {
    return IsFirstDrawGuided() && GameTuto::Instance()->GetStepScriptNeedInput() == step;
}

void MenuGacha2::GachaStart(Lineup lineup, int32_t draws, int32_t cost, int32_t ticketId) {
    if (m_JobMode != JOB_MODE::IDLE || MenuMan::FindStackType<MenuMiniShopStack>() || SceneHome::IsTransition()) return;
    if (IsTutorialAt(Step::STEP_SELECT_GACHA_BUTTON)) GameTuto::Instance()->SetStepScriptNext();
    m_JobMode = JOB_MODE::BUSY;
    const int32_t totalScout = lineup->totalScout;
    m_Draw = {
        .lineup = std::move(lineup), .draws = draws, .cost = cost, .ticketId = ticketId, .totalScout = totalScout};
    CheckDraw();
}

// Goes on with the first question that is still open.
void MenuGacha2::CheckDraw() {
    auto& draw = *m_Draw;
    const auto& lineup = *draw.lineup;
    const GachaMoney money = draw.Money();
    if (money.IsStone() && money.Held() < draw.cost) return AskForShop(money, draw.cost - money.Held());
    const bool free = draw.draws == 1 && lineup.singleFirstFlg == 1;
    const int32_t after = lineup.totalScout + draw.draws * lineup.addScout;
    const bool fills = draw.ticketId == 0 && !free && lineup.scoutMax >= 1 && !m_GageCautionFlg;
    if (fills && lineup.totalScout >= lineup.scoutMax) {
        m_GageCautionFlg = true;
        return MenuMan::MenuStackPush(New<GachaGageWindowStack>(
            GachaGageWindowStack::eWhen::BEFORE_DRAW, GachaGauge::Rate(lineup.totalScout, lineup.scoutCost),
            lineup.scoutImageId, Late(this, &MenuGacha2::GageAnswered)));
    }
    if (fills && money.IsStone() && after > lineup.scoutMax && !std::exchange(draw.overflowAsked, true))
        return Ask({.text = ComMes(common_GachaGaugeOverflows)}, this, &MenuGacha2::OverflowAnswered);
    if ((lineup.selectCount >= 1 || draw.IsSelectTicket()) && draw.selectValue == 0) return ChooseCard();
    ConfirmDraw();
}
void MenuGacha2::OverflowAnswered(eUiBtnType answer) { answer == eUiBtnType::Yes ? CheckDraw() : Idle(); }

void MenuGacha2::GageAnswered(eUiBtnType answer) {
    if (answer == eUiBtnType::Btn00) return CheckDraw();
    const bool again = m_Draw && m_Draw->again;
    if (again && answer == eUiBtnType::Btn04 && m_Performance) return m_Performance->Finish(true);
    Idle();
    if (answer == eUiBtnType::Btn04) PushScoutButton();
}

void MenuGacha2::ConfirmDraw() {
    const auto& draw = *m_Draw;
    const GachaMoney money = draw.Money();
    if (draw.cost < 1) {
        Ask({.text = ComMes(common_GachaDrawFree)}, this, &MenuGacha2::DrawAnswered);
        return GameUiDialogMain::Instance()->SetYesSe(eSeSys::IMPORTANT);
    }
    const int64_t held = money.costType == eCostType::PAY_STONE ? money.Held() : -1;
    const std::string chosen =  // each ticket brings him
        draw.selectValue > 0 && draw.draws > 1
            ? GameParam::GetRewardNameFromRewardKind(draw.selectKind, draw.selectValue, true) +
                  ComMes(common_ItemNum, {draw.draws}) + "\n"
            : "";
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogUse(
                money.Kind(), money.Value(), draw.cost,
                ComMes(common_GachaDrawConfirm,
                       {money.Name(), UtilGame::GetNumberMsgComma(draw.cost), money.Unit(), draw.draws}),
                chosen + ComMes(common_GachaNoWayBack), {}, -1, -1, held);
            dialog.SetYesSe(eSeSys::IMPORTANT);
        },
        this, &MenuGacha2::DrawAnswered);
}

void MenuGacha2::ShowLaw(void (MenuGacha2::*after)()) {
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogTransactionLaw(
                eDialogSize::SIZE_L, ComMes(common_TransactionLawText), {},
                GameTextData::GetTextData(GameTextData::eTextNo::TITLE_BTN_TEXT_TRANSACTION_LAW_2), false);
        },
        this, after);
}

void MenuGacha2::DrawAnswered(eUiBtnType answer) {
    if (answer == eUiBtnType::Btn00) return ShowLaw(&MenuGacha2::ConfirmDraw);
    const bool choosing = static_cast<bool>(m_Draw->chosen);
    if (answer == eUiBtnType::Yes) return choosing ? std::exchange(m_Draw->chosen, {})() : StartDraw();
    if (choosing) return;  // he is back at the card
    if (!m_Draw->again && IsTutorialAt(Step::STEP_GOTO_HOME_1_3))
        GameTuto::Instance()->SetStepScriptReq(GUIDE_ASKS_TO_DRAW);
    Idle();
}

void MenuGacha2::StartDraw() {
    m_Cover.Set(true);
    if (m_Draw->again)
        m_SendWhenCovered = true;  // the last draw is still seen
    else
        SendDraw();
}

// The first time a lucky bag tells how often it was bought before, and a ticket nothing. Only some lineups name the
// item that they cost.
MenuGachaPerformanceStack::Keys MenuGacha2::sDraw::Keys() const {
    constexpr int32_t NAMES_ITEM[] = {3, 4};
    const bool bag = lineup->gachaKind == eGachaType::LIMIT, choice = lineup->selectCount >= 1;
    const bool item = Money().costType == eCostType::ITEM;
    const bool named = item && !bag && !choice && std::ranges::count(NAMES_ITEM, lineup->ticketType) > 0;
    const int32_t paid = ticketId > 0 ? ticketId : named ? lineup->itemId : 0;
    const int32_t times = again ? draws : bag ? lineup->execCount : ticketId > 0 ? 0 : draws;
    return {.gachaId = lineup->gachaId,
            .gachaKbn = choice || (draws > 1 && ticketId < 1 && !(item && times > 1)),
            .itemId = paid,
            .count = paid > 0 ? cost : 0,
            .selectKind = selectKind,
            .selectValue = selectValue,
            .cost = cost,
            .execCount = times};
}

void MenuGacha2::SendDraw() {
    auto& draw = *m_Draw;
    const auto keys = draw.Keys();
    draw.again = false;
    MenuMan::MenuStackPush(New<MenuGachaPerformanceStack>(keys, Late(this, &MenuGacha2::SetMenuPerformance),
                                                          draw.IsSelectTicket(),
                                                          Late(this, [this] { GachaPerformanceEnd(nullptr, false); })));
}

void MenuGacha2::SetMenuPerformance(MenuGachaPerformance* menu) {
    const auto& draw = *m_Draw;
    auto& lineup = *draw.lineup;
    m_Performance = menu;
    menu->m_Lineup = draw.lineup;
    menu->m_UseItemId = draw.ticketId;
    menu->m_SelectValue = draw.selectValue;
    menu->ScoutGageMaxFlg = lineup.scoutMax >= 1 && lineup.totalScout >= lineup.scoutMax;
    menu->StartFunc = Late(this, &MenuGacha2::HideLobby);
    menu->PerformanceEndFunc = Late(this, &MenuGacha2::GachaPerformanceEnd);
    menu->OnceAgainFunc = Late(this, &MenuGacha2::OnceAgain);
    if (lineup.execCount < INT32_MAX) ++lineup.execCount;
    if (lineup.chanceExecCount < lineup.chanceMaxCount) ++lineup.chanceExecCount;
}

// It is built anew after the show.
void MenuGacha2::HideLobby() {
    m_Cover.Set(false);
    m_GachaLayoutRes->ForLayouts([](GameUiObject& part) { part.SetActive(false); });
    if (auto* guide = m_GachaLayoutRes->m_Guide.Chara()) guide->SetActiveFg(false);
}

// The same once more, at today's price.
void MenuGacha2::OnceAgain() {
    auto& draw = *m_Draw;
    auto& lineup = *draw.lineup;
    const auto& result = *m_Performance->m_ResultData;
    lineup.totalScout = std::max(lineup.totalScout, result.totalScout);
    if (lineup.IsBox() && !result.boxGachaResetInfo.empty())
        lineup.boxGachaData[0].boxCount = result.boxGachaResetInfo.front().boxCount;
    (draw.draws > 1 ? lineup.seriesFirstFlg : lineup.singleFirstFlg) = 0;
    if (draw.ticketId == 0) {
        const GachaPrice price = GachaPrice::Of(lineup, draw.Money().Held(), true);
        if (draw.draws > 1) draw.draws = price.draws;
        draw.cost = price.Of(draw.draws);
    }
    draw.again = true;
    draw.overflowAsked = false;
    CheckDraw();
}

Ptr<MenuGacha2::sPrevArgData> MenuGacha2::Return(const sGachaList& lineup, const sGachaResultData* result) {
    auto argument = New<sPrevArgData>();
    argument->gachaType = static_cast<eGachaType>(lineup.gachaKind);
    const bool unnamed = lineup.gachaKind == eGachaType::LIMIT || lineup.gachaKind == eGachaType::GACHA_VIP ||
                         lineup.gachaKind == eGachaType::UNREGISTED;
    if (!unnamed) argument->gachaId = IsStepUp(lineup.gachaKind) ? lineup.gachaGroupId : lineup.gachaId;
    if (result && result->totalScout > 0 && result->totalScout < lineup.scoutMax &&
        result->totalScout != lineup.totalScout) {
        argument->totalScoutBefore = std::max(lineup.totalScout, 0);
        argument->totalScoutAfter = result->totalScout;
        argument->scoutGageMax = lineup.scoutCost;
    }
    return argument;
}

// None: the offer had ended. `scout`: he wants to choose a character for the full gauge at once.
void MenuGacha2::GachaPerformanceEnd(Result result, bool scout) {
    if (IsTutorialAt(Step::STEP_GOTO_HOME_1_3)) return SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME);
    if (m_Draw) m_Draw->lineup->totalScout = m_Draw->totalScout;
    auto argument = Return(m_Draw ? *m_Draw->lineup : *m_Shown, result.get());
    argument->gachaPrevFlg = true;
    argument->scoutOpenFlg = scout;
    ReopenWith(argument);
}

// --- Too little

void MenuGacha2::AskForShop(const GachaMoney& money, int32_t missing) {
    Ask({.text = ComMes(common_NotEnoughGoToShop, {money.Name(), missing, money.Unit()})}, this,
        &MenuGacha2::ShopAnswered);
}
void MenuGacha2::ShopAnswered(eUiBtnType answer) {
    const bool again = m_Draw && m_Draw->again;
    Idle();
    if (answer != eUiBtnType::Yes) return;
    if (again) return MenuMan::MenuStackPush(New<MenuMiniShopStack>());
    SceneHome::Transition(SceneHome::eSceneTranType::SCENE_SHOP_PAYMENT);
}

// --- More room for characters

namespace {
constexpr int32_t ADDED_CARDS = 5;
int32_t RoomPrice() { return GameDefine::CharacterNeedMagicStone(); }
}  // namespace

void MenuGacha2::CharacterCardMaxExtensionCom() {
    m_JobMode = JOB_MODE::BUSY;
    if (CharacterUtils::IsCapacityLimited())
        return Ask({.text = ComMes(common_GachaUnitCapacityUpperLimit), .buttons = eAsk::OK}, this, &MenuGacha2::Idle);
    if (GameUser::AllStone() < RoomPrice())
        return AskForShop({eCostType::FREE_STONE, 0}, RoomPrice() - GameUser::AllStone());
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogUse(eRewardKind::MAG_STONE, 0, RoomPrice(),
                                    ComMes(common_BuyCharaPlaces, {RoomPrice(), ADDED_CARDS}),
                                    CharacterUtils::GetCharaCapacityUpMessage(ADDED_CARDS), {});
        },
        this, &MenuGacha2::ExtensionAnswered);
}
void MenuGacha2::ExtensionAnswered(eUiBtnType answer) {
    if (answer == eUiBtnType::Btn00) return ShowLaw(&MenuGacha2::CharacterCardMaxExtensionCom);
    if (answer != eUiBtnType::Yes) return Idle();
    auto stack = New<GameCharacterChargeCharacterMaxAccessComStack>();
    stack->ComEndFunc = Late(this, [this, opened = Ref(stack.Get())] {
        MenuMan::MenuStackPop(opened);
        Extended();
    });
    MenuMan::MenuStackPush(stack);
}
void MenuGacha2::Extended() {
    m_GachaLayoutForm->HaveCardTextUpdate();
    if (CharacterUtils::IsCapacityLimited())
        return Ask({.text = ComMes(common_GachaUnitCapacityUpperLimit), .buttons = eAsk::OK}, this, &MenuGacha2::Idle);
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogButton2(eDialogSize::SIZE_M,
                                        ComMes(common_CharaPlacesBought, {ADDED_CARDS, GameUser::GetHaveCharaNum(),
                                                                          CharacterUtils::GetCharaCapacityUpAfterText(),
                                                                          GameUser::AllStone(), RoomPrice()}),
                                        ComMes(common_Again), ComMes(common_Later));
            dialog.SetOpenSe(eSeSys::CABA_CHOOSE);
            dialog.SetOkSe(eSeSys::CANCEL);
        },
        this, &MenuGacha2::OnceMoreAnswered);
}
void MenuGacha2::OnceMoreAnswered(eUiBtnType answer) {
    answer == eUiBtnType::Btn01 ? CharacterCardMaxExtensionCom() : Idle();
}
