#include "features/raid/RaidTopForm.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Number.h"
#include "features/events/EventDramas.h"
#include "features/events/ImageName.h"
#include "features/events/UtilEvent.h"
#include "features/raid/UtilRaid.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/LatePicture.h"

using Ui = RaidTopRes::eUI;
using Btn = eUiBtnType_;

// --- A boss

namespace {
class BossCell : public UiScrollCell {
public:
    struct Actions {
        std::function<void(NetRaid::BossId)> battle, result;
    };
    void Create(const ScrollValue& option) override {
        m_Actions = *option.Get<std::shared_ptr<const Actions>>();
        m_UiObject = CreateUi("Layout/m_raid/sub_m_raid_boss_select_layout_root");
        m_Picture = New<LatePicture>();
    }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override {
        m_UiObject->AfterClick(Late(this, [this](eUiBtnType type) {
            if (type == Btn::Btn04) m_Actions->battle(m_Id);
            if (type == Btn::Btn06) m_Actions->result(m_Id);
        }));
        UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
    }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        m_Id = *item.Get<NetRaid::BossId>();
        if (const auto* boss = Boss()) ShowBoss(*boss);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }
    void Cont() {
        const auto* boss = Boss();
        if (boss && m_UiObject->GetActive())
            m_UiObject->SetText(
                4, IsAlive(*boss) ? DateTimeExtension::GetRestTimeString(boss->questEndDt, TimeSpan(), false) : "");
    }

private:
    static bool IsAlive(const RaidBossList& boss) { return boss.bossDamage < boss.bossHp; }
    const RaidBossList* Boss() const { return NetRaidCache::Instance()->Find(m_Id); }

    void ShowBoss(const RaidBossList& boss) {
        auto& row = *m_UiObject;
        const bool alive = IsAlive(boss), ticket = boss.findType != 0;
        row.SetActive(true);
        row.SetImageDisp("img_txt_m_raid_gekiha", !alive);
        row.SetLayerDisp("sw_anim_m_raid_inbattle", alive && boss.entryFlg != 0);
        UtilRaid::SetBobticketItemIcon(&row, "res_item_0000", ticket);
        row.SetImageDisp("img_m_raid_bobeff", ticket);
        m_Picture->Show(&row, "res_mtrl_raid_boss_m_00300300", ImageNameExtension::BossTexName_Large(boss));
        row.SetText(5, boss.findUserName);
        UtilRaid::Boss::SetTextureSlice_FindUser(&row, boss.findUserId);
        UtilRaid::Boss::SetHp(&row, 6, "sw_anim_m_raid_bar2_gauge_bar", boss);
        UtilRaid::Boss::SetText_ReliefCount(&row, 7, boss.rescueCount, "img_txt_m_raid_helper");
        row.SetText(8, "Lv.");
        row.SetText(9, boss.bossLevel);
        for (auto [button, shown, text] : {std::tuple{Btn::Btn04, alive, 224}, {Btn::Btn06, !alive, 225}}) {
            row.SetButtonVisible(button, shown);
            row.SetButtonEnableTouch(button, shown);
            row.SetBtnText(button, UiMes(text));
        }
        ShowRelief(boss);
        Cont();
    }
    // What the player still has to strike for a share in another one's boss.
    void ShowRelief(const RaidBossList& boss) {
        auto& row = *m_UiObject;
        const bool own = boss.findUserId == GameUser::m_UserId;
        const int64_t rest = std::max<int64_t>(boss.bossHp / 10 - boss.damage, 0);
        const std::string color = rest == 0 ? "<color=#dfdfdf>" : "<color=white>";
        row.SetImageDisp("img_m_raid_bosssel_flame_txtb_00", !own);
        row.SetImageDisp("img_c_parts_clear", !own && rest == 0);
        row.SetText(2, own ? "" : color + ComMes(common_UntilHelpReward) + "</color>");
        row.SetText(3, own ? "" : color + ComMes(common_CountLeft, {rest}) + "</color>");
    }

    std::shared_ptr<const Actions> m_Actions;
    NetRaid::BossId m_Id;
    Ptr<LatePicture> m_Picture;
};
}  // namespace

// --- Life

void RaidTopForm::ContInitStart() {
    auto actions = std::make_shared<BossCell::Actions>(BossCell::Actions{OnBattle, OnResult});
    m_Res->m_BossList->Initialize<BossCell>(6, 1, 0, 0, 0, 0, std::shared_ptr<const BossCell::Actions>(actions));
    MakeBoosts();
    Root_Renew();
    m_InitForm = true;
}
void RaidTopForm::MakeBoosts() {
    const auto* event = NetRaidCache::raidEventList();
    const auto types = event ? UtilRaid::BoostTypes(*event) : std::vector<int32_t>();
    for (int32_t i = 0; !types.empty() && i < RaidTopRes::QUESTS; ++i) {
        if (!Quest(i) || Quest(i)->unlockFlg != 1) continue;
        m_Boosts[i] = UiBoostDtlLayout::Create(m_Res->m_Quests[i], "c_parts_boost_dtl");
        for (int32_t type : types) m_Boosts[i]->AddBoostType(static_cast<UiBoostDtlLayout::eBoostType>(type));
        m_Boosts[i]->StartBoostAnime();
    }
}
void RaidTopForm::ContRelease() {
    UtilGame::SafeReleaseArray(m_Boosts);
    UtilGame::SafeRelease(m_UiNoticeLayout);
    HomeForm::ContRelease();
}

void RaidTopForm::ContWaitMain() {
    const auto* event = NetRaidCache::raidEventList();
    if (!event) return;
    auto& header = (*m_Res)[Ui::TR];
    if (m_Res->m_isClose) {
        header.SetText(1, ComMes(common_ClockAnother, {"--:--"}));
        header.SetText(2, "---/---");
        header.SetText(4, "");
    } else {
        UtilRaid::ShowCost(header, 2, "sw_anim_m_raid_bar1_gauge_bar");
        header.SetText(1, NetRaidCache::Instance()->eventCostRecoverRestTimeStr());
        header.SetText(4, event->bossList.empty()
                              ? ""
                              : DateTimeExtension::GetRestTimeString(event->bossList[0].questEndDt, TimeSpan(), false));
        for (int32_t i = 0; i < RaidTopRes::QUESTS; ++i)
            if (const auto* quest = Quest(i)) m_Res->m_Quests[i]->SetText(1, UtilEvent::GetCostStr(*quest));
    }
    m_Res->m_Boss.ContLoad();
    auto& list = *m_Res->m_BossList;
    if (!list.ContLoadMain()) return;
    if (std::exchange(m_BossesChanged, false)) RenewBosses();
    for (auto& cell : list.Cells()) As<BossCell>(cell)->Cont();
}
void RaidTopForm::RenewBosses() {
    const auto& bosses = NetRaidCache::Instance()->reliefRaidBossListList();
    std::vector<NetRaid::BossId> ids;
    for (auto& boss : bosses) ids.push_back(NetRaidCache::IdOf(boss));
    m_Res->m_BossList->SetItemList(
        static_cast<int32_t>(ids.size()), [ids](int32_t i) -> ScrollValue { return ids[i]; }, true);
}

// --- What it shows

void RaidTopForm::Root_Renew() {
    const auto* event = NetRaidCache::raidEventList();
    if (!event) return;
    RenewStanding(*event);
    RenewQuests(*event);
    RenewCall(*event);
    m_BossesChanged = true;
}

void RaidTopForm::RenewStanding(const RaidEventList& event) {
    constexpr int32_t MOST_POINTS = 9999999;
    auto &rank = (*m_Res)[Ui::BL], &standing = (*m_Res)[Ui::TL], &none = (*m_Res)[Ui::CR], &header = (*m_Res)[Ui::TR];
    auto& cache = *NetRaidCache::Instance();
    rank.SetBtnText(Btn::Btn00, "報酬");
    rank.SetText(0, event.rank < 1 ? "-" : ToText(event.rank));
    rank.SetText(1, ComMes(common_RaidTop_TotalRaidPoint, {event.point}));
    const auto& rewards = cache.m_arrivalRewardList;
    const auto next = std::ranges::find_if(rewards, [&](auto& reward) { return reward.point > event.point; });
    rank.SetText(2, ComMes(common_RaidTop_TotalRaidPointReward,
                           {next == rewards.end() ? "-" : ToText(next->point - event.point)}));

    const int32_t points = NetRaidCache::currentPoint();
    standing.SetText(0, ComMes(common_RaidProofs, {points > MOST_POINTS ? ToText(MOST_POINTS) + "+" : ToText(points)}));
    standing.SetText(1, ToText(event.achieveClearCount + event.achieveRewardCount) + "/" + ToText(event.achieveCount));
    standing.SetButtonVisible(Btn::Btn02, EventDramaModeBase::IsValidDramaId(event.dramaId1) ||
                                              EventDramaModeBase::IsValidDramaId(event.dramaId2));
    UtilGame::SafeRelease(m_UiNoticeLayout);
    if (event.achieveRewardCount > 0) {
        UserQuestOpList achieve;
        achieve.achieveRewardCount = event.achieveRewardCount;
        m_UiNoticeLayout = UtilEvent::InitAchieveNotice(&standing, achieve);
    }

    const bool alone = cache.reliefRaidBossListList().empty(), canCall = cache.boosItemCount() > 0;
    none.SetActive(alone && !m_Res->m_isClose);
    none.SetText(0, ComMes(common_NoRaidBossYet));
    none.SetText(1, ComMes(canCall ? common_RingTheBell : common_LookForBell));
    (*m_Res)[Ui::CR_CLOSE].SetText(0, ComMes(common_RaidOverExchange, {event.endDt.ToText("M/d H:mm")}));
    header.SetText(0, UtilEvent::GetPeriodStr_To(event.eventEndDt));
    header.SetText(11, ComMes(common_RaidTop_EventCost));
}

// --- The quests that bring what calls a boss

const UQstList* RaidTopForm::Quest(int32_t panel) const {
    const auto* event = NetRaidCache::raidEventList();
    return event && panel < static_cast<int32_t>(event->raidQuestList.size()) ? &event->raidQuestList[panel] : nullptr;
}

void RaidTopForm::RenewQuests(const RaidEventList& event) {
    auto& window = (*m_Res)[Ui::SEARCH_ITEM];
    window.SetText(2, ComMes(common_LookForBellTitle));
    window.SetText(6, ComMes(common_QuestGoal));
    const auto& quests = event.raidQuestList;
    const UQstList none, &first = quests.empty() ? none : quests[0];
    for (auto [text, kind, value] : {std::tuple{3, first.attainKind1, first.attainVal1},
                                     {4, first.attainKind2, first.attainVal2},
                                     {5, first.attainKind3, first.attainVal3}})
        window.SetText(text, quests.empty() ? "" : GameParam::GetQuestMissionText(kind, value, true));
    for (int32_t i = 0; i < RaidTopRes::QUESTS; ++i) {
        const auto* quest = Quest(i);
        m_Res->m_Quests[i]->SetActive(quest);
        if (!quest) continue;
        const auto easier =
            std::ranges::count_if(quests, [&](auto& other) { return other.recommendForce < quest->recommendForce; });
        RenewQuest(i, static_cast<int32_t>(easier));
    }
}

namespace {
// How a locked quest opens.
std::string UnlockText(const UQstList& quest) {
    constexpr int32_t BOND = 5, QUEST = 7, QUEST_TOO = 10;
    if (quest.unlockFlg == 0 && quest.unlockItemId > 0) {
        const auto* item = GameParam::GetItemFromDataIdOrNull(quest.unlockItemId);
        return ComMes(common_FightNeedsItems, {item ? item->m_Name : std::string(), 1});
    }
    if (quest.sallyFlg != 0) return {};
    if (quest.cKind1 == BOND) {
        const auto* person = GameParam::GetPersonFromDataIdOrNull(quest.cId1);
        return person ? ComMes(common_QuestNeedsLevel, {person->GetFullName(), quest.cVal1}) : std::string();
    }
    if (quest.cKind1 != QUEST && quest.cKind1 != QUEST_TOO) return {};
    const auto& quests = NetRaidCache::raidEventList()->raidQuestList;
    const auto before = std::ranges::find(quests, quest.cId1, &UQstList::mQuestId);
    return before == quests.end() ? std::string() : ComMes(common_QuestNeedsQuest, {before->questName});
}
}  // namespace

void RaidTopForm::RenewQuest(int32_t panel, int32_t difficulty) {
    const UQstList& quest = *Quest(panel);
    auto& ui = *m_Res->m_Quests[panel];
    const bool open = quest.sallyFlg != 0;
    ui.SetLayerDisp("sub_m_raid_questlist_sw_set_m_event_questlist_lock", !open);
    if (m_Boosts[panel]) m_Boosts[panel]->SetActive(open);
    ui.SetText(0, quest.recommendForce < 1 ? "-" : UtilGame::GetNumberMsgComma(quest.recommendForce));
    ui.SetText(2, quest.questName);
    ui.SetTextureSlice("img_m_raid_list_rank_01", "img_m_raid_list_rank_0" + ToText(std::clamp(difficulty, 0, 2) + 1));
    for (auto [orb, reached] : {std::pair{"img_c_parts_orb_01_a", quest.attainFlg1},
                                {"img_c_parts_orb_01_b", quest.attainFlg2},
                                {"img_c_parts_orb_01_c", quest.attainFlg3}})
        ui.SetTextureSlice(orb, reached != 0 ? "img_c_parts_orb_00" : "img_c_parts_orb_01");
    ui.SetImageDisp("img_txt_m_quest_clear", quest.compFlg != 0);
    m_Res->m_QuestRewards[panel]->SetRewardItem(quest.compRewardKind, quest.compRewardValue);
    ui.SetText(7, UtilEvent::GetItemNumStr(quest.compRewardKind, quest.compRewardCount));
    ui.SetText(8, UnlockText(quest));
    const bool story = open && (EventDramaModeBase::IsValidDramaId(quest.beforeDramaId) ||
                                EventDramaModeBase::IsValidDramaId(quest.afterDramaId));
    ui.SetButtonVisible(Btn::Btn01, story);
    if (story) ui.SetButtonForceOff(Btn::Btn01, quest.clearCount > 0);
    ui.SetButtonEnableTouch(Btn::Btn00, open);
}

// --- Calling a boss

std::optional<NetRaid::CallBossItem> RaidTopForm::CallItem() {
    const auto items = NetRaidCache::Instance()->callBossItemList();
    const auto best =
        std::ranges::find(items, NetRaid::eBossRarity(NetRaid::eBossRarity::SSR), &NetRaid::CallBossItem::rarity);
    if (items.empty()) return std::nullopt;
    return best == items.end() ? items[0] : *best;
}
int32_t RaidTopForm::LevelUpItem() {
    if (const auto* event = NetRaidCache::raidEventList())
        for (int32_t id : {event->bossLvUpItemId1, event->bossLvUpItemId2, event->bossLvUpItemId3})
            if (id != 0) return id;
    return -1;
}

void RaidTopForm::RenewCall(const RaidEventList& event) {
    auto& window = (*m_Res)[Ui::CALL_BOSS];
    auto& cache = *NetRaidCache::Instance();
    const int32_t level = cache.bossLevel(), levelUp = LevelUpItem();
    const bool own = cache.raidUserBossList();
    const auto held = [](int32_t item) { return GameUser::GetOwnerItemNumFromDbId(item); };
    window.SetText(4, ComMes(common_RaidLevel, {level}));
    window.SetText(5, UtilEvent::bobTicketNumText());
    window.SetText(8, UtilRaid::GetBobticketItemName());
    UtilRaid::SetBobticketItemIcon(&window, "res_item_0159", event.chargeItemId > 0);
    window.SetText(1, ComMes(common_HeldBells, {GameUser::GetHaveNumText(levelUp)}));
    window.SetButtonForceOff(Btn::Btn02, level >= 2 && !own);
    window.SetButtonForceOff(Btn::Btn06, level < cache.m_bossMaxLevel && held(levelUp) > 0 && !own);
    const auto item = CallItem();
    window.SetText(2, item ? item->itemName : "");
    window.SetText(9, item ? ComMes(common_HeldBells, {GameUser::GetHaveNumText(item->itemId)}) : "");
    window.SetButtonForceOff(Btn::Btn01, item && held(item->itemId) > 0);
}
