#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "features/gacha/GachaLayoutForm.h"
#include "features/gacha/MenuGacha2.h"
#include "features/gacha/MenuGachaSelectCard.h"
#include "features/gacha/MenuNewCardGet.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "framework/screen/MenuMan.h"
#include "presentation/DialogReward.h"
#include "ui/Ask.h"
#include "ui/home/HomeResource.h"

// What the player chooses in the lobby: a card before a draw, one that the full gauge brings, and a new box.

using Card = MenuGachaSelectCardStack::Card;

void MenuGacha2::ChooseCard() {
    const auto kind = m_Draw->IsSelectTicket() ? eCardSelectKind::SELECT_TICKET : eCardSelectKind::GACAH;
    auto choice = New<MenuGachaSelectCardStack>(m_Draw->lineup->selectCharaList, kind,
                                                Late(this, [this](const Card* card) { card ? StartDraw() : Idle(); }));
    choice->m_Confirm = Late(this, [this](const Card& card, std::function<void()> chosen) {
        m_Draw->selectKind = card.kind, m_Draw->selectValue = card.value, m_Draw->chosen = std::move(chosen);
        ConfirmDraw();
    });
    MenuMan::MenuStackPush(choice);
}

void MenuGacha2::PushScoutButton() {
    const Lineup lineup = m_Shown;
    m_JobMode = JOB_MODE::BUSY;
    const bool full = lineup->scoutCost > 0 && lineup->totalScout >= lineup->scoutCost;
    MenuMan::MenuStackPush(New<MenuGachaSelectCardStack>(
        lineup->selectCharaList, full ? eCardSelectKind::SCOUT : eCardSelectKind::CHECK,
        Late(this, [this, id = lineup->gachaId](const Card* card) {
            if (!card) return Idle();
            MenuMan::MenuStackPush(New<GachaScoutComStack>(
                Late(this, &MenuGacha2::ScoutComEnd),
                NetGachaGetScout::Keys{.gachaId = id, .selectKind = card->kind, .selectValue = card->value}));
        })));
}

// Lineups with the plain gauge share its points.
void MenuGacha2::ScoutComEnd(const NetGachaGetScout::DecodeData& reply) {
    MenuMan::MenuStackPop();
    for (auto& lineup : m_Tabs->All())
        if (lineup == m_Shown || (lineup->scoutImageId == 0 && m_Shown->scoutImageId == 0))
            lineup->totalScout = std::max(lineup->totalScout - lineup->scoutCost, 0);
    ShowLineup();
    if (reply.rewardList.empty()) return Idle();
    auto told = Late(this, [this, reward = reply.rewardList.front()] {
        const std::string name = GameParam::GetRewardNameFromRewardKind(reward.kind, reward.value, true);
        const auto shown = New<DialogReward>(reward);
        Ask(
            [&](auto& dialog) {
                dialog.SetDispDialogTouchScr(eDialogSize::SIZE_S, ComMes(common_CharaJoined, {name}), {},
                                             "img_c_win_hd_01");
                dialog.SetTextMainAnchor(eTextAnchor::LOWER_CENTER);
            },
            this,
            [this, shown] {
                shown->Release();
                Idle();
            });
    });
    auto met = MenuGachaNewCardGetStack::NewOnes(reply.rewardList);
    if (met.empty()) return told();
    MenuMan::MenuStackPush(New<MenuGachaNewCardGetStack>(std::move(met), std::move(told)));
}

namespace {
Card FullyGrown(int32_t id) {
    const ParamChara* chara = GameParam::GetCharaFromDataIdOrNull(id);
    const int32_t breaks = chara ? chara->GetParam(ParamChara::LIMIT_BREAK_MAX) : 0;
    const int32_t level = chara ? GameParam::GetUnitLevelMaxParam(chara->GetParam(ParamChara::RARITY), breaks) : 1;
    return {.kind = eRewardKind::CHARA,
            .value = id,
            .count = 1,
            .levelMax = level,
            .level = level,
            .awaken = MenuGachaSelectCardStack::MAX_AWAKE_NUM,
            .transcends = breaks};
}
}  // namespace

void MenuGacha2::PushPickUpInfo() {
    if (m_JobMode != JOB_MODE::IDLE) return;
    std::vector<Card> cards;
    for (auto& featured : m_Shown->pickupCharaList) cards.push_back(FullyGrown(featured.mCharacterId));
    m_JobMode = JOB_MODE::BUSY;
    MenuMan::MenuStackPush(New<MenuGachaSelectCardStack>(std::move(cards), eCardSelectKind::PICKUP,
                                                         Late(this, [this](const Card*) { Idle(); })));
}

// --- A new box

void MenuGacha2::OnPushBoxReset() {
    if (!m_Shown->IsBox()) return;
    const auto& box = m_Shown->boxGachaData[0];
    const bool limited = box.boxResetKind == eBoxGachaKind::RESET_LIMIT;
    if (box.boxResetKind == eBoxGachaKind::ONCE_ONLY || box.boxGachaResetPropriety != 1 ||
        (limited && box.resetCount >= box.maxResetCount))
        return;
    m_JobMode = JOB_MODE::BUSY;
    const std::string rest = limited ? std::to_string(box.maxResetCount - box.resetCount) : "-";
    Ask({.text = ComMes(common_BoxRefillConfirm, {rest}), .title = ComMes(common_BoxRefill)}, this,
        &MenuGacha2::BoxResetAnswered);
}
void MenuGacha2::BoxResetAnswered(eUiBtnType answer) {
    if (answer != eUiBtnType::Yes) return Idle();
    MenuMan::MenuStackPush(New<GachaResetBoxComStack>(Late(this, &MenuGacha2::ResetBoxGachaAccessComEnd),
                                                      NetResetBoxGacha::Keys{.gachaId = m_Shown->gachaId}));
}
void MenuGacha2::ResetBoxGachaAccessComEnd(const NetResetBoxGacha::DecodeData& reply) {
    MenuMan::MenuStackPop();
    if (reply.gachaId == m_Shown->gachaId) m_Shown->boxGachaData = reply.boxGachaData;
    ShowLineup();
    const auto told = Late(this, [this] {
        Ask({.size = eDialogSize::SIZE_M, .text = ComMes(common_BoxRefilled), .buttons = eAsk::OK}, this,
            &MenuGacha2::Idle);
    });
    if (reply.omakeList.empty()) return told();
    // This reply tells of no belongings.
    if (auto* header = HomeResource::Instance()) header->UpdateHomeList(Late(this, &MenuGacha2::ShowLineup));
    MenuRewardGetWindowTypes::RewardList bonus;
    for (auto& one : reply.omakeList)
        bonus.push_back({one.kind, one.value, one.count, one.levelMax, one.level, one.awaken, one.transcends, true});
    MenuRewardGetWindowStack::Open(std::move(bonus), told, "img_c_win_hd_26", ComMes(common_Bonus), 0);
}
