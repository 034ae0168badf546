#include "features/events/dungeon/BattleDungeonMenu.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "data/UrlDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/events/UtilEvent.h"
#include "features/events/dungeon/BattleDungeonCorp.h"
#include "features/events/dungeon/BattleDungeonScreens.h"
#include "features/events/dungeon/DungeonWindows.h"
#include "features/gacha/MenuGacha2Types.h"
#include "features/missions/MenuMission2Types.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "features/shop/MenuShop2Types.h"
#include "net/ApplyReply.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/InputManager.h"
#include "ui/home/HeaderAndBar.h"

using Tab = SceneHome::SceneTab;
using Menu = BattleDungeonMenu;
using TopPress = BattleDungeonForm_Top::ePress;
using FloorPress = BattleDungeonForm_Dungeon::ePress;

namespace {
ENUM(eSallyType, FREE, STONE, ITEM);

// One that was fought elsewhere is none of the dungeon's.
bool WasDungeonsFight() {
    return GameBattle::m_QuestListInt[GameBattle::eQuestInt::BATTLE_KIND] == eBattleKind::DUNGEON;
}

void GoToShop() {
    SceneHome::Transition(Tab::SCENE_SHOP,
                          New<MenuShop2Types::sShopTransitionArgument>(ShopLayoutFormTypes::eShopKind::SPARE_01));
}
void GoToGacha() {
    using Gacha = MenuGacha2Types;
    SceneHome::Transition(Tab::SCENE_GACHA, New<Gacha::sGachaTransitionArgument>(Gacha::eGachaType::TICKET));
}
void GoToMissions() {
    SceneHome::Transition(Tab::SCENE_MISSION, New<MenuMission2Types::sMissionTransitionArgument>(
                                                  MissionLayoutFormTypes::eBtnTab::RESERVE_1));
}
template <class Event>
void ShowHelp(const Event& event) {
    std::vector<std::string> images;
    for (int32_t id :
         {event.eventImageId1, event.eventImageId2, event.eventImageId3, event.eventImageId4, event.eventImageId5})
        if (id > 0) images.push_back(ImageNameExtension::Name(ImageName::Event::eFormat::Tutorial, id));
    UtilEvent::ShowTutorialWindow(std::move(images), UrlDefine::eUrlType::EVENT_INFO_LEVEL_UP);
}
MenuRewardGetWindowTypes::RewardList Rows(const std::vector<RewardList>& rewards) {
    MenuRewardGetWindowTypes::RewardList rows;
    for (auto& reward : rewards) rows.push_back({.kind = reward.kind, .value = reward.value, .count = reward.count});
    return rows;
}
}  // namespace

void BattleDungeonStack::MenuInsert() {
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
    CreateHeaderAndBar(*this);
    MenuCreate<BattleDungeonMenu>();
}

// --- Setting up

void Menu::ComInsert() {
    Request<GetChallengelEventListCom>({}, [this](auto& reply) {
        m_DungeonDataList = reply;
        m_HasList = true;
    });
}

// The server has forgotten a try that has just ended; its floor still shows how.
void Menu::ResInsert() {
    const bool ended = WasDungeonsFight() && GameBattle::m_DungeonEndType != GameBattle::eDungeonEndType::NONE;
    auto& tries = m_DungeonDataList.chalTryList;
    const auto kept = std::exchange(m_MapCach, std::nullopt);
    if (m_HasList && tries.empty() && ended && kept) tries.push_back(*kept);
    m_WasInside = kept.has_value();
    if (tries.empty()) GameBattle::m_DungeonEndType = GameBattle::eDungeonEndType::NONE;
    if (!tries.empty())
        m_Res = ResCreate<BattleDungeonRes_Dungeon>();
    else if (!m_DungeonDataList.chalEventList.empty())
        m_Res = ResCreate<BattleDungeonRes_Top>();
    MenuHomeBase::ResInsert();
}

void Menu::FormInsert() {
    if (!m_HasList) return;  // on the way to the error page
    auto* header = HomeResource::Instance();
    m_ChatHidden.Set(true);
    if (!m_Res) return Until(&SceneHome::IsSeen, [this] { SayOver(); });
    if (auto* top = As<BattleDungeonRes_Top>(m_Res)) {
        if (header) header->SetSubLayoutMode(HomeResource::eModeType::QUEST);
        m_TopForm = FormCreate<BattleDungeonForm_Top>();
        m_TopForm->SetResBase(Ptr<BattleDungeonRes_Top>(top));
        m_TopForm->SetEventList(m_DungeonDataList.chalEventList[0]);
        m_TopForm->OnDungeon = Late(this, &Menu::OpenDungeon);
        m_TopForm->OnRewards = Late(this, [this](const ReplyList<ChalRewardList>& rewards) {
            if (!IsIdle()) return;
            MenuRewardGetWindowTypes::RewardList rows;
            for (auto& reward : rewards) rows.push_back({.kind = reward.kind, .value = reward.value, .count = 1});
            Open(New<MenuRewardGetWindowStack>(std::move(rows), nullptr, 1, "", 0, ComMes(common_Rewards)));
        });
        m_TopForm->OnClick = Late(this, [this](int32_t press) {
            if (!IsIdle()) return;
            if (press == TopPress::SHOP) GoToShop();
            if (press == TopPress::GACHA) GoToGacha();
            if (press == TopPress::MISSION) GoToMissions();
            if (press == TopPress::HELP) ShowHelp(m_DungeonDataList.chalEventList[0]);
        });
        return Until([this] { return m_TopForm->IsShown() && SceneHome::IsSeen(); },
                     [this] { CheckForcedEventScript(0); });
    }
    if (header) header->SetSubLayoutMode(HomeResource::eModeType::EVENT);
    m_DungeonForm = FormCreate<BattleDungeonForm_Dungeon>();
    m_DungeonForm->SetResBase(Ptr<BattleDungeonRes_Dungeon>(As<BattleDungeonRes_Dungeon>(m_Res)));
    m_DungeonForm->SetPostData(m_DungeonDataList.chalTryList[0]);
    m_DungeonForm->OnClick = Late(this, &Menu::PushFloorBtn);
    Until([this] { return m_DungeonForm->IsShown() && SceneHome::IsSeen(); }, [this] { ShowLastFight(); });
}
void Menu::OpenAnew() { SceneHome::Transition(Tab::SCENE_BATTLE_DUNGEON, {}, true); }
void Menu::SayOver() {
    const std::string text = m_WasInside ? "出撃していたダンジョンの開催期限が終了しました。\nトップ画面に戻ります。"
                                         : ComMes(common_EventMessage016);
    Ask({.text = text, .buttons = eAsk::OK}, this, [](eUiBtnType) { SceneHome::Transition(Tab::SCENE_HOME); });
}

// --- The dungeons

// Each event's stories that have not been seen yet, one after the other.
void Menu::CheckForcedEventScript(size_t event) {
    constexpr int32_t NOT_SEEN = 2;
    auto& events = m_DungeonDataList.chalEventList;
    for (; event < events.size(); ++event)
        for (auto [flag, drama] : {std::pair{&events[event].prologueFlg, &events[event].dramaId1},
                                   {&events[event].epilogueFlg, &events[event].dramaId2}}) {
            if (*flag != NOT_SEEN || !EventDramaModeBase::IsValidDramaId(*drama)) continue;
            *flag = 1;
            m_Drama.PlayReq(*drama);
            return Until(
                [this] {
                    m_Drama.Update();
                    return m_Drama.IsFinished() && SceneHome::IsSeen();
                },
                [this, event] { CheckForcedEventScript(event); });
        }
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);  // stories end in silence
}

// Whoever has been given away over the start window stays behind: it opens again.
const UChalList* Menu::Find(int32_t chalId) {
    auto& list = m_DungeonDataList.chalEventList[0].uChalList;
    auto found = std::ranges::find(list, chalId, &UChalList::chalId);
    if (found == list.end()) return nullptr;
    std::erase_if(found->uChalCrpList,
                  [](auto& member) { return !GameUser::GetOwnerCharaFromDbIdOrNull(member.ucharaId); });
    return &*found;
}

void Menu::OpenDungeon(int32_t chalId) {
    const auto* dungeon = Find(chalId);
    if (!dungeon || !IsIdle()) return;
    auto form = New<DungeonSallyForm>(*dungeon);
    form->Chosen = Late(this, [this, chalId, members = dungeon->uChalCrpList.size()](int32_t press) {
        if (press == DungeonSallyForm::ePress::CORPS) return ChooseCorps(chalId);
        const auto& left = *Find(chalId);
        left.uChalCrpList.size() < members ? OpenAgain(chalId) : AskSally(left);
    });
    Open(New<HomeFormStack>(form));
}

void Menu::OpenAgain(int32_t chalId) {
    Until([] { return true; }, [this, chalId] { OpenDungeon(chalId); });
}

void Menu::ChooseCorps(int32_t chalId) {
    const auto& dungeon = *Find(chalId);
    std::vector<int64_t> members;
    for (auto& member : dungeon.uChalCrpList) members.push_back(member.ucharaId);
    const auto end = Late(this, [this, chalId](const std::vector<int64_t>* chosen) {
        const auto again = [this, chalId] { OpenAgain(chalId); };
        if (!chosen) return again();
        Request<EditChallengeCorpsCom>({.chalId = static_cast<int16_t>(chalId), .ucharaId = *chosen},
                                       [this, again](auto& reply) {
                                           auto& events = m_DungeonDataList.chalEventList;
                                           if (!reply.chalEventList.empty()) events[0] = reply.chalEventList[0];
                                           again();
                                       });
    });
    Open(New<BattleDungeonCorpStack>(dungeon.chalSallyLimitList, std::move(members), dungeon.maxCorpsMember, end));
}

void Menu::AskSally(const Dungeon& dungeon) {
    if (dungeon.chalCount < dungeon.maxChalCount)
        return Ask({.text = "「" + dungeon.chalName + "」に\n出撃しますか？"}, this,
                   [this, id = dungeon.chalId](eUiBtnType answer) {
                       if (answer == eUiBtnType::Yes) return GotoDungeon(*Find(id), eSallyType::FREE, 0);
                       OpenAgain(id);
                   });
    auto form = New<DungeonTryItemForm>(dungeon);
    form->Gone = Late(this, [this, id = dungeon.chalId] { OpenAgain(id); });
    form->Chosen =
        Late(this, [this, id = dungeon.chalId](eUiBtnType type) { AskPayment(*Find(id), type == eUiBtnType::Btn00); });
    Open(New<HomeFormStack>(form));
}
void Menu::AskPayment(const Dungeon& dungeon, bool item) {
    const int32_t id = dungeon.chalId, cost = item ? dungeon.useItemCost : dungeon.useCost;
    if (!item && GameUser::AllStone() < cost)
        return Ask(
            {.size = eDialogSize::SIZE_M, .text = ComMes(common_ItemShortGoToShop, {ComMes(common_MagicStoneUnit)})},
            this, [this, id](eUiBtnType answer) {
                if (answer != eUiBtnType::Yes) return OpenAgain(id);
                SceneHome::Transition(Tab::SCENE_SHOP, New<MenuShop2Types::sShopTransitionArgument>(
                                                           ShopLayoutFormTypes::eShopKind::CHARGE_STONE));
            });
    auto* record = GameParam::GetItemFromDataIdOrNull(dungeon.useItemId);
    const std::string name = item && record ? record->m_Name : ComMes(common_MagicStone);
    Ask({.text = name + "を" + ToText(cost) + "個使ってダンジョンに出撃しますか？", .header = "img_c_win_hd_01"}, this,
        [this, id, item, cost](eUiBtnType answer) {
            if (answer != eUiBtnType::Yes) return OpenAgain(id);
            GotoDungeon(*Find(id), item ? eSallyType::ITEM : eSallyType::STONE, cost);
        });
}
void Menu::GotoDungeon(const Dungeon& dungeon, int32_t kind, int32_t cost) {
    NetChallengeSallyChal::Keys keys{.chalId = static_cast<int16_t>(dungeon.chalId)};
    for (auto& member : dungeon.uChalCrpList) keys.ucharaId.push_back(member.ucharaId);
    keys.kind = static_cast<int16_t>(kind), keys.cost = static_cast<int16_t>(cost);
    Request<SallyChallengeCom>(std::move(keys), [this](auto& reply) {
        ApplyReply(reply);
        m_FirstDungeonFlg = true;
        OpenAnew();
    });
}

// --- In one of them

// What came of the last fight is shown once.
void Menu::ShowLastFight() {
    const bool here = WasDungeonsFight();
    auto end = std::exchange(GameBattle::m_DungeonEndType, GameBattle::eDungeonEndType::NONE);
    if (!here) end = GameBattle::eDungeonEndType::NONE;
    eBattleResult result = eBattleResult::NONE;
    if (here) result = std::exchange(GameBattle::m_BattleResult, result);
    const auto rewards = std::exchange(GameBattle::m_DungeonRewardList, nullptr);
    const bool first = std::exchange(m_FirstDungeonFlg, false), won = result == eBattleResult::WIN;
    m_DungeonForm->PutPawn(!first && !won);
    if (end != GameBattle::eDungeonEndType::NONE)
        return m_DungeonForm->MovePawn(
            Late(this,
                 [this, rewards] {
                     m_DungeonForm->ShowEnd();
                     MenuRewardGetWindowTypes::RewardList rows;  // of the last fight, and of the whole dungeon
                     for (auto& list : {rewards, std::exchange(GameBattle::m_DungeonClearRewardList, nullptr)})
                         if (list) std::ranges::copy(Rows(*list), std::back_inserter(rows));
                     if (rows.empty()) return Until([] { return IsTouched(); }, [this] { OpenAnew(); });
                     Open(New<MenuRewardGetWindowStack>(std::move(rows), nullptr), [this] { OpenAnew(); });
                 }),
            end == GameBattle::eDungeonEndType::FAILED);
    if (first) return m_DungeonForm->MovePawn({});
    if (result == eBattleResult::NONE) return;
    const auto next = Late(this, [this] { m_DungeonForm->MovePawn(Late(this, &Menu::OpenBtlDetail)); });
    if (!won) return OpenBtlDetail();
    if (!rewards || rewards->empty()) return next();
    Open(New<MenuRewardGetWindowStack>(Rows(*rewards), nullptr, 1, "獲得報酬"), next);
}
bool Menu::IsTouched() {
    auto* input = InputManager::Instance();
    auto* touch = input ? input->GetTouchInfo(0) : nullptr;
    return touch && touch->IsBegan();
}

void Menu::PushFloorBtn(int32_t press) {
    if (!IsIdle() || m_DungeonForm->IsMoving()) return;
    switch (press) {
        case FloorPress::BATTLE:
            return OpenBtlDetail();
        case FloorPress::ESCAPE:
            return Ask(
                {.text = "ダンジョンから脱出しますか？\n\n※脱出すると\nダンジョンの進行度はすべてリセットされます。"},
                this, [this](eUiBtnType answer) {
                    if (answer == eUiBtnType::Yes) Request<EscapeChallengeCom>({}, [this](auto&) { OpenAnew(); });
                });
        case FloorPress::SHOP:
            return GoToShop();
        case FloorPress::GACHA:
            return GoToGacha();
        case FloorPress::MISSION:
            return GoToMissions();
        default:
            return ShowHelp(m_DungeonDataList.chalTryList[0]);
    }
}

void Menu::OpenBtlDetail() {
    auto form = New<BattleDungeonForm_Detail>(m_DungeonDataList.chalTryList[0]);
    form->GotoBattle = Late(this, &Menu::GotoBattle);
    Open(New<HomeFormStack>(form));
}
void Menu::GotoBattle(const std::vector<int64_t>& corp) {
    m_MapCach = m_DungeonDataList.chalTryList[0];
    GameBattle::SetParamBeforeDungeonBattle(corp);
    SceneHome::Transition(Tab::BATTLE_SCENE);
}
