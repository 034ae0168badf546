#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "features/events/scoutarena/ScoutArenaScout.h"
#include "features/gacha/GachaGageWindow.h"
#include "features/gacha/GachaGauge.h"
#include "features/gacha/GachaMoney.h"
#include "features/gacha/GachaTickets.h"
#include "features/gacha/MenuGachaPerformance.h"
#include "features/gacha/MenuNewCardGet.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "features/quest/CharaQuestUnlockDialog.h"
#include "framework/screen/MenuMan.h"
#include "scenes/StoreReview.h"
#include "ui/Ask.h"

// What a draw brings besides its cards, one window after another, and drawing again.

void MenuGachaPerformance::GoOn(int32_t from) {
    if (m_JobMode == JOB_MODE::FINISH) return;
    m_JobMode = JOB_MODE::FOLLOW_UP;
    SetResultActive(false);
    for (int32_t what = from; what < eFollowUp::NUM; ++what)
        if (Open(what, Late(this, [this, what] { GoOn(what + 1); }))) {
            m_ByHand = false;
            return;
        }
    m_JobMode = JOB_MODE::END;
    SetResultActive(true);
}

// False: there is nothing to show.
bool MenuGachaPerformance::Open(int32_t what, std::function<void()> next) {
    const auto& result = *m_ResultData;
    MenuRewardGetWindowTypes::RewardList rows;
    const auto add = [&](const auto& list, bool bonus) {
        for (auto& one : list)
            rows.push_back(
                {one.kind, one.value, one.count, one.levelMax, one.level, one.awaken, one.transcends, bonus});
    };
    const auto openRewards = [&](int32_t text) {
        if (rows.empty()) return false;
        MenuRewardGetWindowStack::Open(std::move(rows), std::move(next), "img_c_win_hd_26", ComMes(text), 0);
        return true;
    };
    switch (what) {
        case eFollowUp::CARD_NEW_GET: {
            auto met = MenuGachaNewCardGetStack::NewOnes(result.rewardList);
            if (met.empty()) return false;
            auto show = New<MenuGachaNewCardGetStack>(std::move(met), std::move(next));
            MenuMan::MenuStackPush(show);
            return true;
        }
        case eFollowUp::NEW_QUEST_OPEN: {
            auto opened = MenuCharaQuestUnlockDialogStack::IdsOf(result.rewardList);
            if (opened.empty()) return false;
            MenuMan::MenuStackPush(New<MenuCharaQuestUnlockDialogStack>(std::move(opened), std::move(next)));
            return true;
        }
        case eFollowUp::OMAKE_WINDOW:
            add(result.addList, false);
            add(result.omakeList, true);
            return openRewards(177);
        case eFollowUp::BOX_RESET_WINDOW: {
            if (result.boxGachaResetInfo.empty()) return false;
            const auto& box = result.boxGachaResetInfo.front();
            if (box.propriety != 1 || box.status == 0) return false;
            Ask({.size = eDialogSize::SIZE_M,
                 .text = ComMes(box.status == 1 ? common_BoxPickupDrawn : common_BoxEmpty),
                 .buttons = eAsk::OK},
                this, std::move(next));
            return true;
        }
        case eFollowUp::DUPLICATION_WINDOW:
            add(result.duplicationRewardList, false);
            return openRewards(176);
        case eFollowUp::SCOUT_GAGE_MAX_WINDOW:
            // A gauge that was filled by lanterns opened one by one is told only after another window.
            if (m_ByHand || !m_Lineup || m_Lineup->scoutMax < 1 || ScoutGageMaxFlg ||
                result.totalScout < m_Lineup->scoutMax)
                return false;
            MenuMan::MenuStackPush(New<GachaGageWindowStack>(
                GachaGageWindowStack::eWhen::AFTER_DRAW, GachaGauge::Rate(result.totalScout, m_Lineup->scoutCost),
                m_Lineup->scoutImageId,
                Late(this, [this, next](eUiBtnType answer) { answer == eUiBtnType::Btn04 ? Finish(true) : next(); })));
            return true;
        case eFollowUp::STORE_REVIEW:  // once by itself, and whenever the server wants it
            if (result.reviewRequestFlg == 0 && (!m_PickUpGetFlag || GameOption::m_ReviewDispFlg)) return false;
            AskForReview(eReviewAfter::DRAW, std::move(next));
            return true;
        case eFollowUp::SCOUT_ARENA_AVAILABLE_CHARA_WINDOW: {
            std::vector<MenuGachaSelectCardStack::Card> charas;
            for (auto& card : result.scoutArenaNewCharaList) {
                auto& shown = charas.emplace_back();
                shown.kind = eRewardKind::CHARA, shown.value = card.mCharaId, shown.count = 1;
                shown.levelMax = card.levelMax, shown.level = card.level;
                shown.awaken = card.awaken, shown.transcends = card.transcends;
            }
            if (charas.empty()) return false;
            MenuMan::MenuStackPush(New<MenuStackScoutArenaCharaDialog>(
                std::move(charas), MenuStackScoutArenaCharaDialog::eNowScene::GACHA, std::move(next)));
            return true;
        }
        default:
            return false;
    }
}

// --- Once more

bool MenuGachaPerformance::CanDrawAgain() const {
    if (!m_Lineup) return false;
    const auto& lineup = *m_Lineup;
    const auto count = static_cast<int32_t>(m_Slots.size());
    if ((lineup.maxCount >= 1 && lineup.maxCount <= lineup.execCount) || lineup.selectCount >= 1 ||
        MenuGacha2Types::IsStepUpLoop(lineup.gachaKind))
        return false;
    if (m_UseItemId > 0)
        return m_UseItemId != GachaTickets::Of(MenuGacha2Types::eGachaTicketType::SELECT_GACHA).itemId &&
               GachaMoney::Ticket(m_UseItemId).Held() >= count;
    if (lineup.chanceMaxCount >= 1 &&
        (lineup.chanceMaxCount <= lineup.chanceExecCount || lineup.chanceEndDt < GameClock::ServerNow()))
        return false;
    if (lineup.IsBox() && !m_ResultData->boxGachaResetInfo.empty() &&
        m_ResultData->boxGachaResetInfo.front().boxCount < count)
        return false;
    const GachaMoney money = GachaMoney::Of(lineup);
    const GachaPrice price = GachaPrice::Of(lineup, money.Held(), true);
    return (count <= 1 || price.draws > 0) && (money.IsStone() || money.Held() >= price.Of(count));
}

void MenuGachaPerformance::OnceAgain() {
    if (m_JobMode != JOB_MODE::END) return;
    m_JobMode = JOB_MODE::FOLLOW_UP;
    SetResultActive(false);
    OnceAgainFunc();
}
void MenuGachaPerformance::SetOnceAgainSelectNo() {
    if (m_JobMode != JOB_MODE::FOLLOW_UP) return;
    m_JobMode = JOB_MODE::END;
    SetResultActive(true);
}
