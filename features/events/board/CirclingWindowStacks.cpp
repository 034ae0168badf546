#include "features/events/board/CirclingWindowStacks.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Number.h"
#include "features/quest/QuestDetailsForm.h"
#include "features/shop/MenuShop2Types.h"
#include "framework/screen/MenuMan.h"
#include "net/AskServer.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/home/HomeBottomButton.h"

using Dice = EventCirclingDiceItemUseForm;
using Story = EventCirclingStoryWindowForm;
using Details = EventCirclingDetailsForm;
using Btn = eUiBtnType_;

namespace {
std::string Owned(int32_t itemId) {
    auto* item = GameUser::GetOwnerItemFromDbIdOrNull(itemId);
    return ComMes(common_ItemNum, {item ? item->GetHaveNumText() : "0"});
}
std::string Two(const char* prefix, int32_t number) { return prefix + ToTextPadded(number, 2); }
}  // namespace

// --- What helps on the way

Ptr<HomeWindowForm> MenuEventCirclingDiceItemUseStack::CreateForm() {
    auto form = New<Dice>(m_BoostEnd);
    form->UseItemFunc = m_Use, form->Gone = m_Close;
    return form;
}
Dice::EventCirclingDiceItemUseForm(DateTime boostEnd)
    : HomeWindowForm({"m_event_rote/root_m_event_rote_itemuse_cc"}), m_CircleBoostEndDt(boostEnd) {}

std::optional<Dice::Choice> Dice::ChoiceOf(eUiBtnType type) {
    if (type >= Btn::Btn00 && type <= Btn::Btn05)
        return Choice{eItemList::DICE_01 + (type - Btn::Btn00), common_CyclingUseDice, eCycleItemKind::DICE};
    if (type == Btn::Btn06) return Choice{eItemList::DOUBLE_DICE, common_CyclingUseDouble, eCycleItemKind::DICE};
    if (type == Btn::Btn07) return Choice{eItemList::BOOST_DRINK, common_CyclingUseBoost, eCycleItemKind::BOOST};
    return std::nullopt;
}

void Dice::Fill() {
    auto& window = Window();
    const auto icon = [&](int32_t itemId, const std::string& view) {
        if (auto* item = GameParam::GetItemFromDataIdOrNull(itemId))
            LayoutCache::GetIconItem(item->GetParam(ParamItem::PICTURE_ID), window.GetRawImageEx(view));
    };
    const auto name = [](int32_t itemId) {
        auto* item = GameParam::GetItemFromDataIdOrNull(itemId);
        return item ? item->m_Name : std::string();
    };
    for (int32_t pips = 1; pips <= 6; ++pips) {
        const int32_t item = eItemList::DICE_01 + pips - 1;
        icon(item, "res_item_0000_" + ToText(pips));
        window.SetText(pips - 1, Owned(item));
    }
    icon(eItemList::DOUBLE_DICE, "res_item_0000");
    icon(eItemList::BOOST_DRINK, "res_item_0001");
    const std::string texts[] = {ComMes(common_CyclingItemUse),    name(eItemList::DOUBLE_DICE),
                                 ComMes(common_CyclingDoubleDice), Owned(eItemList::DOUBLE_DICE),
                                 name(eItemList::BOOST_DRINK),     ComMes(common_CyclingBoost),
                                 Owned(eItemList::BOOST_DRINK),    ComMes(common_CWinHdText51),
                                 ComMes(common_CyclingDiceInfo),   ComMes(common_CyclingShopInfo)};
    for (int32_t i = 0; i < static_cast<int32_t>(std::size(texts)); ++i) window.SetText(6 + i, texts[i]);
    for (int32_t type = Btn::Btn00; type <= Btn::Btn07; ++type) {
        const auto button = static_cast<eUiBtnType>(type);
        window.SetBtnText(button, UiMes(ui_RoteUse));
        const bool runs = type == Btn::Btn07 && m_CircleBoostEndDt > GameClock::ServerNow();
        window.SetButtonForceOff(button, !runs && GameUser::GetOwnerItemNumFromDbId(ChoiceOf(button)->itemId) > 0);
    }
    window.SetBtnText(Btn::Btn08, UiMes(ui_RoteShop));
}

void Dice::Cont() {
    if (m_CircleBoostEndDt == DateTime() || m_CircleBoostEndDt > GameClock::ServerNow()) return;
    m_CircleBoostEndDt = {};
    Window().SetButtonForceOff(Btn::Btn07, GameUser::GetOwnerItemNumFromDbId(eItemList::BOOST_DRINK) > 0);
}

void Dice::PushBtn(eUiBtnType type) {
    using Shop = MenuShop2Types;
    if (type == Btn::Btn08)
        return SceneHome::Transition(SceneHome::SceneTab::SCENE_SHOP,
                                     New<Shop::sShopTransitionArgument>(Shop::eShopKind::ITEM));
    const auto choice = ChoiceOf(type);
    if (!choice) return;
    m_Choice = *choice;
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogUse(eRewardKind::ITEM, m_Choice.itemId, 1, ComMes(m_Choice.message), "", "");
        },
        this, &Dice::Answered);
}
void Dice::Answered(eUiBtnType answer) {
    if (answer != Btn::Yes) return;
    if (m_Choice.kind == eCycleItemKind::BOOST) GameSound::Instance()->PlaySeSys(eSeSys::SUGO_BOOST_ITEM);
    Gone = [use = UseItemFunc, choice = m_Choice] {
        if (use) use(choice.kind, choice.itemId);
    };
    Close();
}

// --- Stories

Story::EventCirclingStoryWindowForm(Stories stories, int32_t laps)
    : HomeWindowForm({"c_win/root_c_win_storylist"}), m_CircleStoryList(std::move(stories)), m_CycleNum(laps) {}

Story::Stories Story::SetCircleStoryList(const UserQuestOpList& event) {
    constexpr int32_t OPEN = -1, CLOSED = INT32_MAX - 1;
    const auto has = [](const std::string& id) { return EventDramaModeBase::IsValidDramaId(id); };
    Stories stories;
    const auto add = [&](const std::string& drama, int32_t title, int32_t played) {
        if (!has(drama)) return;
        CircleStoryList story;
        story.circleLower = played != 0 ? OPEN : CLOSED, story.questName = ComMes(title), story.beforeDramaId = drama;
        stories.push_back(story);
    };
    add(event.dramaId1, 2223, event.prologueFlg);
    for (auto& story : event.circleStoryList)
        if (has(story.beforeDramaId) || has(story.afterDramaId)) stories.push_back(story);
    add(event.dramaId2, 2224, event.epilogueFlg);
    return stories;
}

namespace {
struct StoryRow {
    std::string title;
    bool open;
    int32_t index;
};
using Row = std::shared_ptr<const StoryRow>;

class EventCirclingStoryPanelCell : public UiScrollCell {
public:
    void Create(const ScrollValue&) override { m_UiObject = CreateUi("Layout/c_win/sub_c_win_story_pnl_layout_root"); }
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override {
        m_Row = *item.Get<Row>();
        m_UiObject->SetText(0, m_Row->title);
        m_UiObject->SetBtnText(Btn::Btn00, UiMes(ui_RoteReadStory));
        m_UiObject->SetButtonForceOff(Btn::Btn00, m_Row->open);
        m_UiObject->SetActive(true);
        UpdateOffset(scrollRect, offsetX, offsetY);
    }
    void SetClickEvent(ClickEvent onClick) override {
        m_UiObject->AfterClick(Late(this, [this, onClick] {
            if (m_Row && m_Row->open) onClick(m_Row->index);
        }));
    }

private:
    Row m_Row;
};
}  // namespace

void Story::Fill() {
    constexpr int32_t CELLS = 6;
    Window().SetTextureSlice("img_c_win_hd", "img_c_win_hd_24");
    for (auto [text, value] : {std::pair{0, ComMes(common_CyclingWatchStoryTitle)},
                               {1, std::string()},
                               {2, ComMes(common_CWinCommonHdText24)}})
        Window().SetText(text, value);
    m_List = CreateList<UiVariableSizeScrollList>();
    m_List->Initialize<EventCirclingStoryPanelCell>(CELLS, 1, 0, 0, 0, 0);
}
void Story::FillList() {
    m_List->SetItemList(
        static_cast<int32_t>(m_CircleStoryList.size()),
        Late(this,
             [this](int32_t i) -> ScrollValue {
                 auto& story = m_CircleStoryList[static_cast<size_t>(i)];
                 return Row(std::make_shared<StoryRow>(StoryRow{story.questName, IsOpen(story, m_CycleNum), i}));
             }),
        true);
    m_List->SetOnClickEevnt(Late(this, &Story::Play));
}

void Story::Play(const ScrollValue& index) {
    if (m_Playing) return;
    auto& story = m_CircleStoryList[static_cast<size_t>(*index.Get<int32_t>())];
    m_Playing = true;
    Window().SetRaycastTargetTempOff();
    m_Drama.Request(story.beforeDramaId, story.afterDramaId, Late(this, &Story::Played));
}
void Story::Show(bool shown) {
    m_Hidden = !shown;
    if (EventMenuRenderFunc) EventMenuRenderFunc(shown);
}
void Story::Played() {
    Show(true);
    m_Playing = false;
    Window().SetRaycastTargetTempRecover();
    if (ChangeBgmFunc) ChangeBgmFunc();
}
void Story::Cont() {
    if (m_Playing && !m_Hidden && GameUiLoadingMain::Instance()->IsDispComp()) Show(false);
    if (m_Playing) m_Drama.Update();
}

// --- A square

Details::EventCirclingDetailsForm(Quest quest, Rewards rewards)
    : HomeWindowForm({"m_quest/root_m_quest_rote_dtl"}),
      m_QuestData(std::move(quest)),
      m_RewardList(std::move(rewards)) {}

Details::Rewards Details::Different(const Rewards& rewards) {
    Rewards list;
    for (auto& reward : rewards) {
        const bool shown = std::ranges::any_of(
            list, [&](auto& other) { return other.kind == reward.kind && other.value == reward.value; });
        if (!shown && list.size() < DISP_REWARD_NUM) list.push_back(reward);
    }
    return list;
}
MenuRewardGetWindowTypes::RewardList Details::ToList(const Rewards& rewards) {
    MenuRewardGetWindowTypes::RewardList list;
    for (auto& reward : rewards) list.push_back({.kind = reward.kind, .value = reward.value, .count = 1});
    return list;
}

namespace {
void OpenRewards(const Details::Rewards& rewards, std::function<void()> closed) {
    MenuMan::MenuStackPush(New<MenuRewardGetWindowStack>(
        Details::ToList(rewards),
        [closed](MenuRewardGetWindow* menu) {
            menu->MenuClose = [menu = Ref<MenuRewardGetWindow>(menu), closed] {
                if (menu) menu->Release();
                if (closed) closed();
            };
        },
        0, "", 0));
}
}  // namespace

void Details::Open(MenuBase& screen, Quest quest, std::function<void()> close) {
    AskServer<NetQuestGetQuestReward>({quest->userQuestId}, &screen, [quest, close](auto& reply) {
        const Details::Rewards rewards(reply.questRewardList.begin(), reply.questRewardList.end());
        if (quest->battleFlg != 0) return OpenRewards(rewards, close);
        auto form = New<Details>(quest, rewards);
        form->Gone = close;
        MenuMan::MenuStackPush(New<HomeFormStack>(form));
    });
}

void Details::Fill() {
    auto& window = Window();
    const bool asks = YesFunc && NoFunc;
    const std::pair<int32_t, std::string> texts[] = {{0, m_QuestData->homeQuestName},
                                                     {2, ToText(m_QuestData->waveCount)},
                                                     {9, asks ? ComMes(common_CyclingGo) : ""},
                                                     {19, UiMes(ui_RoteRewards)}};
    for (int32_t empty : {1, 3, 18}) window.SetText(empty, "");
    for (auto& [text, value] : texts) window.SetText(text, value);
    for (auto [button, label] : {std::pair{Btn::Yes, 343}, {Btn::No, 344}}) {
        window.SetBtnText(button, UiMes(label));
        window.SetButtonVisible(button, asks);
    }
    const auto rewards = Different(m_RewardList);
    for (size_t i = 0; i < DISP_REWARD_NUM; ++i) {
        const std::string place = Two("temp_res_card_item_", static_cast<int32_t>(i));
        m_Cards[i].Load();
        m_Cards[i].AddTo(window, "sw_" + place + "_" + place.substr(5), "sw_set_m_quest_detail_rote_" + place);
        if (i < rewards.size())
            m_Cards[i].Show(rewards[i].kind, rewards[i].value);
        else
            m_Cards[i].Hide();
    }
    ShowEnemies();
}
void Details::ShowEnemies() {
    const int32_t trends[] = {m_QuestData->enemyTrend1, m_QuestData->enemyTrend2, m_QuestData->enemyTrend3};
    for (int32_t place = 1; place <= 3; ++place) {
        const int32_t trend = trends[place - 1];
        bool boss = false;
        const int32_t icon = QuestDetailsForm::EnemyTrendIcon(trend, boss);
        for (bool large : {true, false}) {
            const std::string box = Two(large ? "set_m_quest_enemybox_a_" : "set_m_quest_enemybox_b_", place);
            const bool shown = icon > 0 && large == boss;
            Window().SetLayerDisp("sw_set_m_quest_list_info_detail_" + box, shown);
            if (shown) Window().SetTextureSlice("img_c_parts_ico_style_01", Two("img_c_parts_ico_style_", icon), box);
        }
    }
}
void Details::ContRelease() {
    for (auto& card : m_Cards) card.Release();
    HomeWindowForm::ContRelease();
}

void Details::PushBtn(eUiBtnType type) {
    if (type == Btn::Btn06) return OpenRewards(m_RewardList, {});
    if (type != Btn::Yes && type != Btn::No) return;
    if (auto& answer = type == Btn::Yes ? YesFunc : NoFunc) answer();
    Close();
}
