#include "features/raid/RaidResultMenu.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "features/events/UtilEvent.h"
#include "features/raid/PointReward.h"
#include "features/raid/RaidTopMenu.h"
#include "features/raid/UtilRaid.h"
#include "features/ranking/RankingRewardCell.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"

using Part = RaidResultRes::ePart;
using Row = RaidResultForm::Row;
using Type = NetRaid::eRewardType;
using Btn = eUiBtnType_;

namespace {
using CanvasType = GameUiObject::eCanvasType;
using Anchor = GameUiObject::AnchorPosition;
constexpr auto POOL = GameUiObject::PoolType::Resident;
constexpr PartRow PARTS[] = {{"res_bg/root_res_bg_0000001", nullptr, CanvasType::BOTTOM, false, Anchor::CENTER_CENTER},
                             {"m_raid/root_m_raid_result_bl", "root_m_raid_result_bl_anim_m_raid_result_ch",
                              CanvasType::UI, false, Anchor::LEFT_BOTTOM, false, POOL},
                             {"m_raid/root_m_raid_result_cr", "root_m_raid_result_cr_sw_set_m_raid_result_get_n",
                              CanvasType::UI, true, Anchor::RIGHT_CENTER, false, POOL},
                             {"m_raid/root_m_raid_result_tc", "root_m_raid_result_tc_set_m_raid_result_cap",
                              CanvasType::UI, false, Anchor::CENTER_TOP, false, POOL}};

Ptr<GameUiObject> CreatePart(const std::string& name) {
    return GameUiObject::Create("Layout/m_raid/" + name + "_layout_root", CanvasType::NONE, true, Anchor::CENTER_CENTER,
                                false, false, POOL);
}

bool IsBeaten(const RaidResultList& result) { return result.bossDamage >= result.bossHp; }

// --- A line

class ResultCell : public RankingListCell {
public:
    void Create(const ScrollValue& option) override {
        auto& all = **option.Get<std::shared_ptr<RaidResultForm::Rows>>();
        m_Row = &all.rows[all.created++], m_Result = all.result.get();
        const std::string title = m_Row->rewardType == Type::BOB_TICKET ? "rewarditem_00"
                                  : m_Row->rewardType == Type::SLAYER   ? "rewarditem_01"
                                                                        : "rewarditem_02";
        m_UiObject = CreatePart("sub_m_raid_result_" + (m_Row->type == Row::eType::TITLE     ? title
                                                        : m_Row->type == Row::eType::REWARDS ? "reward"
                                                                                             : "contribution"));
        for (auto& reward : m_Row->rewards) {
            Slot slot{CreatePart("sub_m_result_get_item"), {}, {}};
            if (reward.kind == eRewardKind::CHARA)
                (slot.card = New<CardILayout>())->SetLayout();
            else
                (slot.item = New<CardItemLayout>())->SetLayout();
            m_Slots.push_back(std::move(slot));
        }
        if (m_Row->player) (m_Card = New<CardILayout>())->SetLayout();
    }
    bool IsReady() override {
        return RankingListCell::IsReady() && (!m_Card || m_Card->GetIsReadyLayout()) &&
               std::ranges::all_of(m_Slots, [](auto& slot) {
                   return slot.ui->ChkInitLayout() &&
                          (slot.card ? slot.card->GetIsReadyLayout() : slot.item->GetIsReadyLayout());
               });
    }
    void Release() override {
        for (auto& slot : std::exchange(m_Slots, {})) {
            if (slot.card) slot.card->ReleaseLayout();
            if (slot.item) slot.item->ReleaseLayout();
            slot.ui->SetRelease();
        }
        UtilGame::SafeRelease(m_Card);
        RankingListCell::Release();
    }
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override {
        for (size_t i = 0; i < m_Slots.size(); ++i) {
            auto& [ui, card, item] = m_Slots[i];
            m_UiObject->SetAddView(ui, "sw_set_m_raid_result_reward_m_result_get_item_0" + std::to_string(i + 1));
            ui->SetAddLayout("res_card_item_00", card ? card->RootLayout() : item->RootLayout());
            const auto& reward = m_Row->rewards[i];
            if (card)
                card->SetUnitId(reward.value);
            else
                item->SetRewardItem(reward.kind, reward.value);
        }
        if (m_Card) m_UiObject->SetAddLayout("m_raid_unit_00", m_Card->RootLayout());
        Hold();
        RankingListCell::ConnectScroll(scrollSupport, offsetX, offsetY);
    }
    void Show(ScrollArea* scrollRect, const ScrollValue&, float offsetX, float offsetY) override {
        m_UiObject->SetActive(true);
        if (m_Row->type == Row::eType::TITLE) ShowTitle();
        if (m_Row->player) ShowPlayer(*m_Row->player);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }

    // Rewards come one after another, and then tell how many they are.
    void Hold() override {
        Play("s_00", "s_00");
        for (auto& slot : m_Slots) slot.ui->SetActive(false);
    }
    void StartInAnim() override { Play("s_00", "e_00"); }
    void StartOutAnim() override {}
    bool OpenNext() {
        if (m_Opened >= m_Slots.size()) return false;
        constexpr float LANDS_SEC = 4 / 30.0f;
        auto& ui = *m_Slots[m_Opened].ui;
        ui.SetActive(true);
        ui.SetText(0, "");
        ui.SetLayerDisp(SPECIALLY, false);
        ui.SetSibilingLayerAnime("sw_anim_result_item_open_temp_res_card_item_00", "s_00", "e_00", false, {},
                                 Late(this, [this, slot = m_Opened] { ShowCount(slot); }));
        GameSound::Instance()->PlaySeBattle(eSeBattle::RESULT_GET, false, 1, 1, LANDS_SEC);
        ++m_Opened;
        return true;
    }

private:
    struct Slot {
        Ptr<GameUiObject> ui;
        Ptr<CardILayout> card;
        Ptr<CardItemLayout> item;
    };
    static constexpr const char* SPECIALLY = "sub_m_result_get_item_sw_anim_m_result_specially_eff";
    void Play(const char* from, const char* to) { m_UiObject->SetSibilingLayerAnime("result_row", from, to, false); }
    void ShowCount(size_t slot) {
        if (slot >= m_Slots.size()) return;
        auto& ui = *m_Slots[slot].ui;
        const auto& reward = m_Row->rewards[slot];
        const std::string count = UtilEvent::GetItemNumStr(reward.kind, reward.count);
        const bool slayer = reward.rewardType == Type::SLAYER;
        ui.SetText(0, slayer ? ComMes(common_RaidResult_PointIncreaseReward, {count}) : count);
        if (!slayer) return;
        ui.SetLayerDisp(SPECIALLY, true);
        ui.SetLayerAnime("sw_anim_m_result_specially_eff_img_m_result_specially_eff3_3", "s_00", "e_00", true);
    }

    void ShowTitle() {
        struct Title {
            int32_t type, text;
            const char* slice;
        };
        constexpr Title TITLES[] = {{Type::DISCOVERER, 1917, "img_txt_m_raid_resultitem_02"},
                                    {Type::RESCUER, 1921, "img_txt_m_raid_resultitem_03"},
                                    {Type::FINAL_BLOW, 1918, "img_txt_m_raid_resultitem_04"},
                                    {Type::PARTICIPANT, 1919, "img_txt_m_raid_resultitem_05"},
                                    {Type::BOB_TICKET, 1916, nullptr}};
        if (m_Row->rewardType == Type::SLAYER)
            return m_UiObject->SetText(
                0, m_Result->pointUpRate > 0 ? ComMes(common_RaidResult_PointIncrease, {m_Result->pointUpRate}) : "");
        if (m_Row->rewardType == Type::BOB_TICKET) UtilRaid::SetBobticketItemIcon(m_UiObject, "res_item_0000", true);
        const auto* title = std::ranges::find(TITLES, m_Row->rewardType, &Title::type);
        m_UiObject->SetText(0, ComMes(title->text));
        if (title->slice) m_UiObject->SetTextureSlice("img_txt_m_raid_resultitem_00", title->slice);
    }

    void ShowPlayer(const RaidRankingList& player) {
        auto& row = *m_UiObject;
        const int32_t rank = player.rank;
        row.SetImageDisp("img_m_raid_boss_finder_s", player.userId == m_Result->findUserId);
        row.SetTextureSlice("img_m_raid_rank_panel_n_00", player.userId == GameUser::m_UserId
                                                              ? "img_m_raid_rank_panel_n_01"
                                                              : "img_m_raid_rank_panel_n_00");
        row.SetText(0, player.playerName);
        row.SetText(1, ComMes(common_RaidResult_Damage));
        row.SetText(2, ToText(player.bossDamage));
        const bool medal = rank >= 1 && rank <= 3;
        row.SetImageDisp("img_m_gvg_top_rank_00", medal);
        if (medal) row.SetTextureSlice("img_m_gvg_top_rank_00", "img_m_gvg_top_rank_0" + ToText(rank - 1));
        row.SetText(3, medal ? "" : ComMes(common_RaidResult_RankSuffix));
        row.SetText(5, medal ? "" : ToText(rank));
        m_Card->SetDispType(CardILayout::eDispStatusType::LEVEL);
        m_Card->SetUnitId(player.leaderCharaList.mCharaId);
        m_Card->RootLayout()->SetText(
            0, ComMes(common_LevelNowMax, {player.leaderCharaList.level, player.leaderCharaList.levelMax}));
    }

    const Row* m_Row = nullptr;
    const RaidResultList* m_Result = nullptr;
    std::vector<Slot> m_Slots;
    Ptr<CardILayout> m_Card;
    size_t m_Opened = 0;
};
}  // namespace

// --- The layouts

RaidResultRes::RaidResultRes() : PartsRes(PARTS) {}
bool RaidResultRes::IsResReady() { return PartsRes::IsResReady() && m_Boss.ContLoad(); }
void RaidResultRes::ContInit() {
    PartsRes::ContInit();
    auto& list = (*this)[Part::CR];
    m_ScrollList = UiScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
}
void RaidResultRes::Destroy() {
    if (auto list = std::exchange(m_ScrollList, nullptr)) list->ContReleaseMain();
    m_Boss.Release();
    PartsRes::Destroy();
}

// --- The menu

void RaidResultMenuStack::MenuInsert() { MenuCreate<RaidResultMenu>(); }

void RaidResultMenu::ResInsert() {
    MenuHomeBase::ResInsert();
    m_BarsHidden.Set(true);
    const auto* result = NetRaidCache::Instance()->raidResultList();
    if (!result) return;
    m_Result = std::make_shared<const RaidResultList>(*result);
    m_Res = ResCreate<RaidResultRes>();
    m_Res->m_Boss.Create(m_Result->imageId, "event_raid_result", RaidBossModels::eShown::FIRST);
}
void RaidResultMenu::FormInsert() {
    if (!m_Result) return;
    m_Form = FormCreate<RaidResultForm>();
    m_Form->Setup(m_Result);
    m_Form->SetResBase(m_Res);
    m_BackKey.Set(Late(this, &RaidResultMenu::close_req));
    (*m_Res)[Part::CR].AfterClick(Late(this, [this](eUiBtnType type) {
        if (type == Btn::Btn00) m_Form->DispModeExchange();
        if (type == Btn::Btn01) close_req();
    }));
}
void RaidResultMenu::ContMain() {
    if (m_Form) m_Res->m_Boss.ContLoad();
    if (m_Opened || !SceneHome::IsSeen() || SceneHome::IsTransition()) return;
    m_Opened = true;
    // Nothing has been fought: on to the raid itself.
    if (!m_Form) return SceneHome::Transition(SceneHome::SceneTab::SCENE_RAID, {}, true);
    m_Res->Move("s_00", "e_00");
    ShowArrivalRewards();
}
void RaidResultMenu::ContRelease() { NetRaidCache::Instance()->RaidResultList_Clear(); }

void RaidResultMenu::ShowArrivalRewards() {
    if (m_Result->raidArrivalRewardList.empty()) return ShowKillRewards();
    PointRewardForm::OpenRaid(m_Result->raidArrivalRewardList, 0, Late(this, &RaidResultMenu::ShowKillRewards));
}
void RaidResultMenu::ShowKillRewards() {
    const auto& kills = m_Result->raidKillRewardList;
    if (!kills.empty() && !kills[0].raidArrivalRewardList.empty())
        PointRewardForm::OpenRaid(kills[0].raidArrivalRewardList, kills[0].rarity, {});
}

void RaidResultMenu::close_req() {
    if (!m_Opened || std::exchange(m_Closing, true)) return;
    m_BackKey.Clear();
    m_Res->Move("s_01", "e_01");
    UtilRaid::Covered(Late(this, &RaidResultMenu::Closed));
}
void RaidResultMenu::Closed() {
    if (!MenuMan::FindStackType<RaidTopMenuStack>())
        return SceneHome::Transition(SceneHome::SceneTab::SCENE_RAID, {}, true);
    if (auto stack = MenuMan::FindStackType<RaidResultMenuStack>()) MenuMan::MenuStackPop(stack);
}

// --- The list

std::vector<Row> RaidResultForm::RewardRows(const RaidResultList& result) {
    std::vector<Row> rows;
    for (int32_t type :
         {Type::BOB_TICKET, Type::SLAYER, Type::DISCOVERER, Type::RESCUER, Type::FINAL_BLOW, Type::PARTICIPANT}) {
        bool first = true;
        for (auto& reward : result.raidRewardList) {
            if (reward.rewardType != type) continue;
            if (std::exchange(first, false)) rows.push_back({.type = Row::eType::TITLE, .rewardType = type});
            if (rows.back().type == Row::eType::TITLE || rows.back().rewards.size() == Row::REWARDS_A_ROW)
                rows.push_back({.type = Row::eType::REWARDS, .rewardType = type});
            rows.back().rewards.push_back(reward);
        }
    }
    return rows;
}
int64_t RaidResultForm::TotalPoint(const RaidResultList& result, int32_t pointItemId) {
    int64_t total = 0;
    for (auto& reward : result.raidRewardList)
        if (reward.kind == eRewardKind::ITEM && reward.value == pointItemId) total += reward.count;
    return total;
}

void RaidResultForm::ContInitStart() {
    auto &side = (*m_Res)[Part::BL], &list = (*m_Res)[Part::CR];
    const bool beaten = IsBeaten(*m_Result);
    if (beaten) m_Res->m_Boss.Fall();
    side.SetLayerDisp("root_m_raid_result_bl_won", beaten);
    side.SetLayerDisp("root_m_raid_result_bl_anim_m_raid_result_ch_lose", !beaten);
    side.SetText(1, "Lv." + ToText(m_Result->bossLevel));
    side.SetText(2, m_Result->questName);
    (*m_Res)[Part::TC].SetText(0, m_Result->eventName);
    const auto* event = NetRaidCache::raidEventList();
    list.SetText(0, ToText(TotalPoint(*m_Result, event ? event->pointItemId : 0)));
    list.SetText(2, ComMes(common_RaidResultGetTotalPoint));
    list.SetBtnText(Btn::Btn00, UiMes(ui_RaidResult_Switch));
    list.SetBtnText(Btn::Btn01, UiMes(ui_RaidResult_Next));
    ShowRows(RewardRows(*m_Result));
}

void RaidResultForm::DispModeExchange() {
    m_Contributions = !m_Contributions;
    if (!m_Contributions) return ShowRows(RewardRows(*m_Result));
    std::vector<Row> rows;
    for (auto& player : m_Result->raidRankingList)
        rows.push_back({.type = Row::eType::CONTRIBUTION, .player = &player});
    ShowRows(std::move(rows));
}

void RaidResultForm::ShowRows(std::vector<Row> rows) {
    (*m_Res)[Part::CR].SetText(
        1, ComMes(m_Contributions ? common_RaidResultGetTitleScore : common_RaidResultGetTitleReward));
    auto& list = *m_Res->m_ScrollList;
    list.ScrollSupport()->RemoveAllView(false);
    list.ContReleaseMain();
    m_Rows = std::make_shared<Rows>(Rows{m_Result, std::move(rows)});
    m_Next = m_Started = 0, m_Filled = false;
    list.Initialize<ResultCell>(static_cast<int32_t>(m_Rows->rows.size()), 1, 0, 0, 0, 0, m_Rows);
}

void RaidResultForm::ContWaitMain() {
    constexpr float PACE = 1 / 30.0f;
    auto& list = *m_Res->m_ScrollList;
    const auto& cells = list.Cells();
    if (m_Next >= cells.size() || !list.ContLoadMain()) return;
    if (!std::exchange(m_Filled, true))
        list.SetItemList(
            static_cast<int32_t>(cells.size()), [](int32_t i) -> ScrollValue { return i; }, true);
    if ((m_Wait += Clock::FrameSeconds()) < PACE) return;
    m_Wait = 0;
    auto* cell = As<ResultCell>(cells[m_Next]);
    if (m_Started != m_Next + 1) cell->StartInAnim(), m_Started = m_Next + 1;
    if (!cell->OpenNext()) ++m_Next;
}
