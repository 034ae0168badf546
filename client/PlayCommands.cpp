#include "client/PlayCommands.h"

#include <algorithm>
#include <random>

#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/core/BtlCalcTeamMain.h"
#include "battle/scene/SceneBtl.h"
#include "data/GameClock.h"
#include "data/Records.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "data/player/OwnerItem.h"
#include "data/player/ScoutArenaGameUser.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/PlayScript.h"
#include "engine/device/Services.h"
#include "engine/http/HttpClient.h"
#include "engine/render/Camera.h"
#include "engine/scene/ScenePlayer.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/DiruzorOrizivTestMain.h"
#include "features/cards/MenuListStack.h"
#include "features/chat/MenuGvGChat.h"
#include "features/deck/MenuDeckEdit2.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/events/MenuEvent02.h"
#include "features/events/MenuEventStack.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/gacha/MenuGachaPerformance.h"
#include "features/guild/MenuGuild.h"
#include "features/guild/members/MenuGuildJoinConfirm.h"
#include "features/guild/members/MenuGuildScoutSearchSetting.h"
#include "features/guild/shows/MenuGuildRankShows.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GvGBtlOfflineManager.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtl.h"
#include "features/gvg/NetWSCmdLogManager.h"
#include "features/gvg/battle/GvGBtlForm.h"
#include "features/home/MenuHomeStack.h"
#include "features/options/MenuConfig2.h"
#include "features/ranking/MenuStackRankingTypes.h"
#include "features/skills/ExtraWindowForm.h"
#include "features/skills/MenuStackSoulBoardTopTypes.h"
#include "features/skills/MenuUiKizunaLevelUp.h"
#include "features/skills/SkillAbilityWin.h"
#include "features/skills/SkillLearnWindow.h"
#include "features/skills/soulboard/MenuSoulBoardTop.h"
#include "features/skills/soulboard/SoulBoardTopForm.h"
#include "features/status/MenuCardViewerStack.h"
#include "features/status/MenuUiStatusUnit.h"
#include "features/status/MenuUseItemStack.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "game/GameUpdate.h"
#include "net/GameAddress.h"
#include "scenes/MenuBootStack.h"
#include "scenes/SceneHome.h"
#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"
#include "story/GameEventScriptPlay.h"
#include "story/GameTuto.h"
#include "ui/GameUiDialogMain.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonNotifyBase.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeBottomButton.h"

namespace {
using Tab = SceneHome::SceneTab;
using Type = SceneHome::eSceneTranType;

bool Settled() {
    return SceneHome::Instance() && !SceneHome::IsTransition() && MenuMan::IsCurrentMenuReady() && !MenuMan::m_MenuNext;
}
// The dispatch lies over the home screen, which is there again without another scene.
bool AtHome() {
    const auto scene = SceneHome::GetNowScene();
    return (scene == Tab::SCENE_HOME || scene == Tab::SCENE_DISPATCH) && MenuMan::IsCurrentMenuType<MenuHomeStack>();
}

void Order(const std::string& text, std::shared_ptr<HttpTransfer>& transfer) {
    transfer =
        StartHttp({.url = GameAddress::GameAddressSetting.BootUrl + "/local", .post = true, .form = {{"order", text}}});
}

// Lets the server's time follow the game's.
class ServerPace : public Component {
    void Start() override { m_Begin = Clock::RealSeconds(); }
    void Update() override {
        constexpr double STEP_SEC = 0.5;
        const double behind = Clock::RealSeconds() - m_Begin - m_Given;
        if (behind < STEP_SEC || (m_Order && !m_Order->IsDone())) return;
        m_Given += behind;
        Order("later " + std::to_string(behind), m_Order);
    }
    std::shared_ptr<HttpTransfer> m_Order;
    double m_Begin = 0, m_Given = 0;
};

bool SkipStory() {
    auto* story = GameEventScriptMain::Instance();
    if (!story || !story->EventPlayFg()) return false;
    story->Play()->SetSkipFg();
    return true;
}

// Goes somewhere: true when the new screen stands.
class Way {
public:
    template <class Target>
    bool Go(Target target, SceneHome::Argument argument = {}) {
        if (m_From && !SceneHome::Instance()) {  // it led out of the scene
            m_From = nullptr;
            return true;
        }
        if (!Settled()) return false;
        if (!m_From) {
            m_From = MenuMan::m_MenuCurrent;
            m_Began = Clock::GameSeconds();
            SceneHome::Transition(target, argument);
            return false;
        }
        if (m_From == MenuMan::m_MenuCurrent) return false;
        m_From = nullptr;
        s_Longest = std::max(s_Longest, Clock::GameSeconds() - m_Began);
        return true;
    }

    static inline double s_Longest = 0;  // seconds

private:
    Ptr<MenuStackBase> m_From;
    double m_Began = 0;
};

// Holds the window about equipment over a screen that has none.
struct EquipWindowStack : MenuStackBase {
    void MenuInsert() override {
        CreateHeaderAndBar(*this);
        MenuCreate<MenuBaseUiStatusEquip>();
        MenuCreate<MenuUiResultEquipReleasePotentail>();
    }
};

template <class Target>
std::function<bool(const std::string&)> Tour() {
    return [way = Way(), next = size_t(0), returns = false](const std::string& argument) mutable {
        auto numbers = Split(argument, ' ');
        if (returns) {
            SkipStory();
            if (!Settled()) return false;
            if (!AtHome()) {  // again, while the header still moved
                Input::AddBack();
                return false;
            }
            returns = false;
            ++next;
        }
        if (next == numbers.size()) {
            next = 0;
            return true;
        }
        if (!way.Go(static_cast<Target>(std::atoi(numbers[next].c_str())))) return false;
        returns = true;
        if (!AtHome()) Input::AddBack();
        return false;
    };
}

#ifdef DEVTOOLS
// One of the player's cards as it is when somebody else has it, or the arena lends it.
void OpenCard(const std::vector<std::string>& words, int32_t id) {
    using On = MenuUiStatusUnit::eCanvasType;
    auto& window = *MenuUiStatusUnit::Instance();
    const auto* own = GameUser::GetOwnerCharaFromDbId(id)->POwnerChara();
    ScoutArenaMgr::Instance()->IsCharaInfo = words[0] == "arena";
    if (words[0] == "master")
        return window.Open(id, words.size() > 2 ? ParseInt(words[2], 1) : 1, On::OVER, 0, 0, words.size() > 2, false);
    if (words[0] == "other") return window.SetIsOpChara(true), window.Open(own->DataID(), *own->CharaList(), On::OVER);
    if (words[0] == "arena") ScoutArenaGameUser::SetParamCharaAccess({*own->CharaList()});
    window.SetSellCompleteAction([](int64_t) {});
    window.Open(int64_t{id}, On::OVER);
}
#endif

void AddWays() {
    // "poke 800 7": touches anywhere and the back key for so many frames; the second number chooses them. "poke 800 7
    // stay": neither the back key nor the header.
    PlayScript::AddCommand(
        "poke", [frame = 0, random = std::minstd_rand(), at = Vec2()](const std::string& argument) mutable {
            auto numbers = Split(argument, ' ');
            const bool stays = numbers.size() > 2;
            if (frame == 0) random.seed(static_cast<uint32_t>(numbers.size() > 1 ? ParseInt(numbers[1], 1) : 1));
            auto draw = [&](int32_t below) { return static_cast<float>(random() % static_cast<uint32_t>(below)); };
            if (frame % 4 == 0) at.x = draw(Screen::Width()), at.y = draw(Screen::Height() * (stays ? 11 : 12) / 12);
            if (frame % 4 == 0 && draw(12) < 1 && !stays)
                Input::AddBack();
            else if (frame % 2 == 0)
                Input::AddTouch(0, frame % 4 ? eTouchPhase::ENDED : eTouchPhase::BEGAN, at);
            if (++frame < ParseInt(numbers[0], 1)) return false;
            frame = 0;
            return true;
        });

    // "return": by what the player finds to touch, wherever he is, until he stands at home again.
    PlayScript::AddCommand("return", [frame = 0, random = std::minstd_rand(), at = Vec2()](const std::string&) mutable {
        static constexpr const char* WAYS[] = {"con_btn_no",
                                               "con_btn_yes",
                                               "con_btn_ok",
                                               "con_btn_close",
                                               "con_btn_05",
                                               "con_btn_scr",
                                               "con_btn_rope",
                                               "Cancel",
                                               "root_title_bc_layout_root/con_btn_02",
                                               "root_btl_hd_tl_layout_root/con_btn_00",
                                               "root_btl_win_layout_root/sw_set_btl_win/con_btn_00"};
        // All answer when nothing lies over the home screen; one alone is where a lesson leads.
        static constexpr const char* HOME[] = {"root_home_br_layout_root/con_btn_08",
                                               "root_home_br_layout_root/con_btn_10"};
        constexpr int32_t TOUCH = 12, PULL = 8, STAY = 30;
        const auto touchable = [](const char* name) {
            auto parts = PlayScript::Shown(name);
            std::erase_if(parts, [](auto* part) { return !PlayScript::Untouchable(*part).empty(); });
            return parts;
        };
        if (Settled() && AtHome() && std::ranges::none_of(HOME, [&](auto* name) { return touchable(name).empty(); })) {
            if (frame >= 0) Input::AddTouch(0, eTouchPhase::ENDED, Vec2());
            frame = std::min(frame, 0) - 1;
            if (frame > -STAY) return false;
            frame = 0;
            return true;
        }
        frame = std::max(frame, 0) + 1;
        // Every fifth touch pulls down.
        const bool pulls = frame / TOUCH % 5 == 0;
        const int32_t held = frame % TOUCH;
        if (pulls && held > 0 && held < PULL)
            Input::AddTouch(0, eTouchPhase::MOVED, at - Vec2{0, 20.f * static_cast<float>(held)});
        if (held == (pulls ? PULL : 2)) Input::AddTouch(0, eTouchPhase::ENDED, at - Vec2{0, pulls ? 160.f : 0});
        if (held != 0) return false;
        std::vector<SceneObject*> parts;
        const auto kind = random() % 4;
        if (kind < 2) {
            for (const char* way : WAYS) std::ranges::copy(touchable(way), std::back_inserter(parts));
            if (AtHome())
                for (const char* way : HOME) std::ranges::copy(touchable(way), std::back_inserter(parts));
        }
        if (parts.empty() && kind < 3) parts = touchable("hit_check");
        if (kind == 3 && ScenePlayer::ActiveScene() == "Home") return Input::AddBack(), false;
        at = parts.empty() ? Vec2{static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2}
                           : PlayScript::Middle(*parts[random() % parts.size()]);
        Input::AddTouch(0, eTouchPhase::BEGAN, at);
        return false;
    });

    // "server later 86400", "server fault /Raid/ code -22002": tells the local server something (GameServer::Order).
    PlayScript::AddCommand("server", [transfer = std::shared_ptr<HttpTransfer>()](const std::string& argument) mutable {
        if (!transfer) Order(argument, transfer);
        if (!transfer->IsDone()) return false;
        const bool done = transfer->Status() == 200;
        transfer = nullptr;
        return done;
    });

    // "stones 155", "companions 12", "owns 7 12" (of item 7): waits until the player has so many, as far as the game
    // knows.
    PlayScript::AddCommand("stones",
                           [](const std::string& argument) { return GameUser::AllStone() == ParseInt(argument, -1); });
    PlayScript::AddCommand("owns", [](const std::string& argument) {
        const size_t space = std::min(argument.find(' '), argument.size());
        auto* item = GameUser::GetOwnerItemFromDbIdOrNull(ParseInt(argument.substr(0, space), -1));
        return (item ? item->GetParam(OwnerItem::ITEM_NUM) : 0) == ParseInt(argument.substr(space + 1), -1);
    });
    PlayScript::AddCommand("companions", [](const std::string& argument) {
        return GameUser::GetHaveCharaNum() == ParseInt(argument, -1);
    });
    // "store cancel": what the store does next; it can "deliver", "fail" and "defer", too.
    PlayScript::AddCommand("store", [](const std::string& argument) {
        const std::vector<std::string> names = {"deliver", "cancel", "fail", "defer"};
        const auto name = std::ranges::find(names, argument);
        if (name == names.end()) return false;
        Store::SetBehaviour(static_cast<eStoreBehaviour>(name - names.begin()));
        return true;
    });
    // "paid": waits until something is paid that the game's server has not been seen to credit.
    PlayScript::AddCommand("paid", [](const std::string&) { return Store::HasUnconfirmed(); });
    // "along": from now on the server's clock, which stands in a play script, goes with the game's.
    PlayScript::AddCommand("along", [](const std::string&) {
        auto* pace = SceneObject::Create("ServerPace");
        pace->KeepOverScenes();
        pace->Add<ServerPace>();
        return true;
    });
    // "sleep 28800": the machine sleeps so many seconds while the game is open, and both clocks are later.
    PlayScript::AddCommand("sleep", [transfer = std::shared_ptr<HttpTransfer>()](const std::string& seconds) mutable {
        if (!transfer) Order("later " + seconds, transfer);
        if (!transfer->IsDone()) return false;
        transfer = nullptr;
        Clock::FollowFrames(DateTime::UtcNow().AddSeconds(ParseInt(seconds, 0)));
        return true;
    });
    // "away 40": the game lies in the background so many seconds, and no frame runs.
    PlayScript::AddCommand("away", [](const std::string& seconds) {
        ScenePlayer::Pause(true);
        const float scale = Clock::TimeScale();
        Clock::SetTimeScale(0);
        Clock::NextFrame(ParseInt(seconds, 0));
        Clock::SetTimeScale(scale);
        ScenePlayer::Pause(false);
        return true;
    });

    // "leave": to the title, whatever is open, once no other screen is on its way.
    PlayScript::AddCommand("leave", [asked = false](const std::string&) mutable {
        if (!asked && SceneHome::IsTransition()) return false;
        if (!std::exchange(asked, true)) {
            MenuMan::DestroyMenuStack();
            MenuMan::MenuStackPop();
            GameTuto::Instance()->SetPlayFinish();
            GameTuto::Instance()->SetPlayForcedTermination();
            if (auto* script = GameEventScriptMain::Instance()) script->ForceStop(), script->InitAll();
            if (auto* scene = ScenePlayer::FindFirst<MainSceneBase>()) scene->NextScene("Title");
        }
        if (ScenePlayer::ActiveScene() != "Title") return false;
        asked = false;
        return true;
    });

    // "bat 0.05": at the batting centre, a well charged blow at the next ball, so many seconds late; "bat no" lets it
    // pass.
    PlayScript::AddCommand("bat", [waits = true, held = false](const std::string& argument) mutable {
        constexpr float CHARGE = 0.9f, UNDERWAY = 0.045f;  // it takes a frame until the game hears of it
        auto* game = DiruzorOrizivMgr::GameMain();
        if (!game) return false;
        const float rest = game->TimeToSwing() + ParseFloat(argument, 0) - UNDERWAY;
        waits = waits && rest <= CHARGE;  // for the next throw
        if (waits) return false;
        const bool near = rest > 0 && rest <= CHARGE, before = std::exchange(held, near);
        const Vec2 middle{static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2};
        if (near != before && argument != "no")
            Input::AddTouch(0, near ? eTouchPhase::BEGAN : eTouchPhase::ENDED, middle);
        if (near || !before) return false;
        waits = true;
        return true;
    });

    // "home": waits until the player stands at home, and answers what he is asked meanwhile with the back key. Other
    // commands have to lead him there.
    PlayScript::AddCommand("home", [frame = 0](const std::string&) mutable {
        if (Settled() && AtHome()) return true;
        const auto* dialog = GameUiDialogMain::Instance();
        if (++frame % 30 == 0 && dialog && dialog->GetDialogOpen()) Input::AddBack();
        return false;
    });
    // "tab 7": to that tab (scenes/SceneHomeTypes.h has the numbers).
    PlayScript::AddCommand("tab", [way = Way()](const std::string& argument) mutable {
        return way.Go(static_cast<Tab>(std::atoi(argument.c_str())));
    });
    // "ranking 1": by its type (MenuStackRankingTypes::eRankingType).
    PlayScript::AddCommand("ranking", [way = Way()](const std::string& argument) mutable {
        using Types = MenuStackRankingTypes;
        const auto type = static_cast<Types::eRankingType>(ParseInt(argument, 0));
        return way.Go(Tab::SCENE_RANKING, New<Types::sRankingTransitionArgument>(type));
    });
    // "event 5": by its type (MenuEventStack::eEventType).
    PlayScript::AddCommand("event", [way = Way()](const std::string& argument) mutable {
        return way.Go(Tab::SCENE_EVENT, New<MenuEventStack::sEventTransitionArgument>(ParseInt(argument, 0)));
    });
    // "event-plain 1": the same event on the plain screen, to which nothing leads.
    PlayScript::AddCommand("event-plain", [](const std::string& argument) {
        if (!Settled()) return false;
        MenuMan::MenuStackNext(New<MenuEvent02Stack>(ParseInt(argument, 0)));
        return true;
    });
    // "support 1 0": the card whose support is chosen, and for which place.
    PlayScript::AddCommand("support", [way = Way()](const std::string& argument) mutable {
        auto numbers = Split(argument, ' ');
        return way.Go(Tab::SCENE_SUPPORT_SELECTION,
                      New<SupportSceneTransitionArguments>(ParseInt(numbers[0], 1), ParseInt(numbers.back(), 0)));
    });
    // "corps 1": of a DeckEditType.
    PlayScript::AddCommand("corps", [way = Way()](const std::string& argument) mutable {
        const auto type = static_cast<DeckEditTypes::DeckEditType>(ParseInt(argument, 0));
        return way.Go(Tab::SCENE_DECK_EDIT, New<MenuDeckEdit2::sDeckEditTypeTransitionArgument>(type));
    });
    // "members 22 5": the list from which a screen, by its tab, has so many members chosen.
    PlayScript::AddCommand("members", [](const std::string& argument) {
        if (!Settled()) return false;
        const auto numbers = Split(argument, ' ');
        const auto tab = static_cast<Tab>(ParseInt(numbers[0], Tab::SCENE_GVG_ORG));
        using Use = CardList::eUseListType;
        MenuMan::MenuStackPush(New<MenuListStack>(
            CardList{.use = tab == Tab::SCENE_SCOUT_ARENA_TOP ? Use::SCOUTARENA_CORP : Use::MULTI_CORP,
                     .tab = tab,
                     .count = ParseInt(numbers.back(), 5)},
            [](auto&) {}));
        return true;
    });
    // "option 6": a page of the options, also one that no button leads to.
    PlayScript::AddCommand("option", [](const std::string& argument) {
        auto menu = MenuMan::m_MenuCurrent ? MenuMan::m_MenuCurrent->MenuFind<MenuConfig2>() : nullptr;
        if (!Settled() || !menu) return false;
        menu->TabChange(static_cast<MenuConfig2::eTabKind>(ParseInt(argument, 0)));
        return true;
    });
    // "skip": the next story.
    PlayScript::AddCommand("skip", [plays = false](const std::string&) mutable {
        const bool played = plays;
        plays = SkipStory();
        return played && !plays;
    });
    // "tabs 7 59": to each of them and back home; "links" does the same for the targets of banners and links.
    PlayScript::AddCommand("tabs", Tour<Tab>());
    PlayScript::AddCommand("links", Tour<Type>());

    // "story 10001": answers when it plays; "story 10001 battle": as talk over a fight; "story end": when it is over.
    PlayScript::AddCommand("story", [asked = false](const std::string& argument) mutable {
        using Story = GameEventScriptMain;
        auto* story = Story::Instance();
        if (!asked && !Settled()) return false;
        if (argument == "end") {
            if (story->EventPlayFg()) return false;
            GameManager::FadeIn();  // as every caller of a story does
            return true;
        }
        auto words = Split(argument, ' ');
        if (!std::exchange(asked, true))
            story->SetEventStartReq(GameEventScriptUtility::ConvEventNoToFileName(words[0]), false, false,
                                    words.size() > 1 ? Story::eLayoutType::BATTLE : Story::eLayoutType::NORMAL);
        if (story->Step() != Story::eContStep::CONT_SCRIPT_MAIN) return false;
        asked = false;
        return true;
    });
}

void AddWindows() {
    // "item 11 place", "item 8 use"; "equip 7": the player's piece, "equip 25 master"; "viewer 1": their windows, as a
    // card or a list opens them.
    PlayScript::AddCommand("item", [](const std::string& argument) {
        auto words = Split(argument, ' ');
        auto* window = MenuUiStatusItem::Instance();
        if (!Settled() || !window) return false;
        window->Open(ParseInt(words[0], 0), words.back() == "use", GameUpdateTypes::eCanvasType::OVER,
                     words.back() == "place");
        return true;
    });
    PlayScript::AddCommand("equip", [](const std::string& argument) {
        auto words = Split(argument, ' ');
        if (!Settled()) return false;
        if (!MenuBaseUiStatusEquip::Instance()) {
            MenuMan::MenuStackPush(New<EquipWindowStack>());
            return false;
        }
        const bool master = words.back() == "master", plain = words.back() == "plain";
        MenuBaseUiStatusEquip::Instance()->Open(ParseInt(words[0], 0), master, GameUpdateTypes::eCanvasType::OVER,
                                                !master && !plain, !master && !plain, !master, !master && !plain, true,
                                                5, 1);
        return true;
    });
    // "refill 60": for something that costs so much stamina.
    PlayScript::AddCommand("refill", [](const std::string& argument) {
        if (!Settled()) return false;
        MenuMan::MenuStackPush(
            New<MenuUseItemStack>(MenuUseItemStack::sArgument{.GetNowValue = [] { return GameUser::m_Stamina; },
                                                              .GetMaxValue = [] { return GameUser::m_MaxStamina; }},
                                  ParseInt(argument, 0)));
        return true;
    });
    PlayScript::AddCommand("viewer", [](const std::string& argument) {
        if (!Settled()) return false;
        MenuMan::MenuStackPush(New<MenuCardViewerStack>(ParseInt(argument, 1)));
        return true;
    });
}

#ifdef DEVTOOLS
void AddDeveloperCommands() {
    // "battle guild", "battle arena", "battle raid", or a quest by its folder and number: "battle 1 1".
    PlayScript::AddCommand("battle", [](const std::string& kind) {
        if (!Settled()) return false;
        std::vector<int64_t> cards;
        for (const auto* card : GameUser::GetOwnerCharaAll()) cards.push_back(card->POwnerChara()->DbId());
        cards.resize(5);
        if (kind == "guild") {
            auto& deck = GameUser::GvGCorps().Corps()->m_CharaDbId;
            for (size_t i = 0; i < deck.size(); i++) deck[i] = cards[i % cards.size()];
            GameBattle::SetParamBeforeGvGAIBattle();
        } else if (kind == "arena") {
            auto& decks = GameUser::PvpCorps().CorpsList();
            for (int32_t type : {GameOwnerPvpCorps::PvpDeckType::RAID, GameOwnerPvpCorps::PvpDeckType::INTERCEPT})
                std::copy(cards.begin(), cards.end(), decks[type].CorpsList()[1].m_CharaDbId.begin());
            GameUser::m_SelectPvpRaidCorpsNo = GameUser::m_SelectPvpInterCeptCorpsNo = 1;
            GameBattle::SetParamBeforePvPAIBattle(1);
        } else if (kind == "raid") {
            RaidBossList boss;
            boss.bossLevel = 12;
            GameBattle::SetParamBeforeRaidBattle2(boss, 1);
        } else {
            auto numbers = Split(kind, ' ');
            if (numbers.size() != 2) return false;
            GameBattle::SetParamBeforeBattle(1, ParseInt(numbers[0], 0), ParseInt(numbers[1], 0), -1, 0, 0,
                                             GameBattle::eReturnScene::STORY, "", 1, 0, {}, {}, 0, 3);
        }
        SceneHome::Transition(Tab::BATTLE_SCENE);
        return true;
    });
    // The window about a character: "card 1" of the player's, "card master 24 60", "card other 18", "card arena 3".
    PlayScript::AddCommand("card", [asked = false](const std::string& argument) mutable {
        if (!asked && !Settled()) return false;
        auto words = Split(argument, ' ');
        const auto id = static_cast<int32_t>(ParseInt(words[words.size() > 1 ? 1 : 0], 1));
        if (!std::exchange(asked, true)) MenuUiStatusUnit::Request([=] { OpenCard(words, id); });
        auto* window = MenuUiStatusUnit::Instance();
        if (!window || !window->IsOpenComplete()) return false;
        asked = false;
        return true;
    });
    // "board 8": a card's soul board; "skills 8", "abilities 8", "learn 8": its windows that open over that; "bond 1":
    // how its bond has grown.
    const auto window = [](const char* name, std::function<void(int64_t)> open) {
        PlayScript::AddCommand(name, [open = std::move(open)](const std::string& argument) {
            if (!Settled()) return false;
            open(ParseInt(argument, 1));
            return true;
        });
    };
    using SkillWindow = MenuStackSkillAbilityWin;
    window("skills", [](int64_t id) { MenuMan::MenuStackPush(New<SkillWindow>(SkillWindow::Kind::Skill, id)); });
    window("abilities", [](int64_t id) { MenuMan::MenuStackPush(New<SkillWindow>(SkillWindow::Kind::Ability, id)); });
    window("learn", [](int64_t id) { MenuMan::MenuStackPush(New<SkillLearnWindowMenuStack>(id, nullptr)); });
    // "extras 0", "extras 1": the list of extra skills to open or to raise, from the window that "learn" opened.
    window("extras", [](int64_t up) {
        auto stack = MenuMan::FindStackType<SkillLearnWindowMenuStack>();
        auto menu = stack ? stack->MenuFind<SkillLearnWindowMenu>() : nullptr;
        if (menu) up ? menu->m_ExSkillWindowForm->ViewExtraUp() : menu->m_ExSkillWindowForm->ViewExtraAdd();
    });
    window("board", &MenuStackSoulBoardTopTypes::Open);
    window("bond", [](int64_t id) {
        if (auto* bond = MenuUiKizunaLevelUp::Instance()) bond->Open(id, GameUpdateTypes::eCanvasType::OVER);
    });
    // "wave" wins the fight's present wave, "lose" loses the fight; both wait until it runs.
    auto end = [](const char* name, bool BtlCalcBattleMain::*request) {
        PlayScript::AddCommand(name, [request](const std::string&) {
            auto* calc = SceneBtl::CalcMain();
            if (!calc || calc->m_StepMain != BtlCalcMain::eStepMain::CONT_BATTLE_MAIN) return false;
            auto& fight = *calc->m_BattleMain;
            if (fight.m_WaveResult != eBattleResult::NONE || fight.m_DebugWaveWinReq) return false;
            return fight.*request = true;
        });
    };
    end("wave", &BtlCalcBattleMain::m_DebugWaveWinReq);
    end("lose", &BtlCalcBattleMain::m_DebugLoseReq);
    // "war 20": the guild's battle against so many members of another guild, without a server.
    PlayScript::AddCommand("war", [](const std::string& enemies) {
        if (!Settled()) return false;
        auto& deck = GameUser::GvGCorps().Corps()->m_CharaDbId;
        const auto& cards = GameUser::GetOwnerCharaAll();
        for (size_t i = 0; i < std::min(deck.size(), cards.size()); i++) deck[i] = cards[i]->POwnerChara()->DbId();
        MenuGvGBtlFormErrorHandler::Clear();
        GvGBtlStateContext::CreateInstance()->Initialize(EnGvGSetType::SetGvG);
        GvGBtlStateContext::m_SoloPlayFlag = true;
        GvGBtlOfflineManager::CreateInstance();
        GvGBtlOfflineManager::Instance()->SetupDefaultGuild(ParseInt(enemies, 20));
        SceneHome::Transition(Tab::SCENE_GVG_BTL);
        return true;
    });
    // Windows of the guild's tab that nothing opens: "guild-window post" (of who joins), "guild-window rate",
    // "guild-window newcomer" (who looks for a guild).
    PlayScript::AddCommand("guild-window", [](const std::string& which) {
        auto stack = MenuMan::FindStackType<MenuGuildStack>();
        const auto guild = stack ? stack->MenuFind<MenuGuild>() : nullptr;
        if (!guild || !Settled()) return false;
        if (which == "post")
            MenuGuildJoinConfirm::Open(guild, 0, 0);
        else if (which == "newcomer")
            guild->OpenTutorialList();
        else
            GuildChoice::Open(guild, MenuGuildScoutSearchSetting::BattleJoinRate(0), [](int32_t) {});
        return true;
    });
    // The war's buttons for developers, on and off.
    PlayScript::AddCommand("warbuttons", [](const std::string&) {
        GvGBtlForm::m_ShowsDebugButtons = !GvGBtlForm::m_ShowsDebugButtons;
        return true;
    });
    // "warpoint 1 0": the enemy's guild (0: the own one) has no points left. "warcost 100": the player can spend that.
    PlayScript::AddCommand("warcost", [](const std::string& cost) {
        auto* menu = MenuGvGBtl::Instance();
        if (!menu || !GvGBtlStateContext::IsOffline()) return false;
        auto& player = GvGBtlOfflineManager::Instance()->War()->m_Sides[GvG::GuildWar::OWN].players[0];
        player.BP_NOW = ParseInt(cost, 0);
        GvGBtlStateContext::Instance()->PlayerBtlInfoOwner.SetBP(0, player.BP_NOW,
                                                                 GvGBtlStateContext::GetClientTimeUTCms());
        menu->NotifyUpdatePlayer();
        return true;
    });
    PlayScript::AddCommand("warpoint", [](const std::string& argument) {
        const auto words = Split(argument, ' ');
        auto* state = GvGBtlStateContext::Instance();
        if (!MenuGvGBtl::Instance() || !state || words.size() != 2) return false;
        const int32_t side = ParseInt(words[0], 0) != 0, points = ParseInt(words[1], 0);
        if (GvGBtlStateContext::IsOffline()) {
            GvGBtlOfflineManager::Instance()->War()->m_Sides[side].status.POINT = points;
            state->GuildBtlInfoList[static_cast<size_t>(side)].SetPoint(side, points,
                                                                        GvGBtlStateContext::GetClientTimeUTCms());
            return true;
        }
        MenuGvGBtl::Send(NetWSCmd<GvG::DEBUG_SET_CLAN_POINT>([&](auto& send) {
            send.GUILD_ID = state->GuildInfoList[static_cast<size_t>(side)].GuildId;
            send.POINT = points;
        }));
        return true;
    });
    // "dice 0": all rolls for the lottery's shows fall so from now on: everything comes that can; with 99 nothing does.
    PlayScript::AddCommand("dice", [](const std::string& argument) {
        MenuGachaPerformance::s_Dice = ParseInt(argument, -1);
        return true;
    });
    // "climb": opens the soul board's panels, one after the other, as far as that can be done now.
    PlayScript::AddCommand("climb", [frame = 0, idle = 0, at = Vec2()](const std::string&) mutable {
        constexpr int32_t BETWEEN = 12, PATIENCE = 8;
        const int32_t step = frame++ % BETWEEN;
        if (step == 2 && at.x > 0) Input::AddTouch(0, eTouchPhase::ENDED, std::exchange(at, {}));
        if (step != 0) return false;
        const auto touch = [&](const std::string& name) {
            const auto shown = PlayScript::Shown(name);
            if (!shown.empty()) Input::AddTouch(0, eTouchPhase::BEGAN, at = PlayScript::Middle(*shown[0]));
            return !shown.empty();
        };
        if (touch("root_c_win_s_layout_root/con_btn_yes") || touch("root_m_soul_win_unit_layout_root/con_btn_close"))
            return false;
        auto menu = MenuMan::m_MenuCurrent ? MenuMan::m_MenuCurrent->MenuFind<MenuSoulBoardTop>() : nullptr;
        if (!Settled() || !menu || !menu->Form()) return false;
        auto& form = *menu->Form();
        const auto isReady = [&](int32_t no) {
            return no > 0 && SoulBoardPanels::KindOf(no) != SoulBoardPanels::Kind::LEVEL_BREAK &&
                   form.m_Panels.State(no) == SoulBoardPanels::eState::READY;
        };
        if (const int32_t no = form.SelectSkillPanelNo(); isReady(no)) {
            touch(std::string("root_m_soul_bl_layout_root/con_btn_0") + (SoulBoardPanels::IsBreak(no) ? "3" : "2"));
            return false;
        }
        for (auto& panel : form.m_Panels.List())
            if (isReady(panel.m_PanelNo)) {
                form.SelectPanel(panel.m_PanelNo);
                idle = 0;
                return false;
            }
        if (++idle < PATIENCE) return false;
        frame = idle = 0;
        return true;
    });
    // "draw 2:18 1:21 2:13:new": the show of these rewards, by kind and id; the last is somebody never met before.
    PlayScript::AddCommand("draw", [](const std::string& argument) {
        if (!Settled()) return false;
        auto drawn = std::make_shared<MenuGachaPerformanceTypes::sGachaResultData>();
        for (auto& word : Split(argument, ' ')) {
            const auto parts = Split(word, ':');
            auto& reward = drawn->rewardList.emplace_back();
            if (parts.size() > 1) reward.kind = ParseInt(parts[0], 0), reward.value = ParseInt(parts[1], 0);
            reward.count = 1;
            reward.newGroupFlg = parts.size() > 2;
        }
        MenuMan::MenuStackPush(New<MenuGachaPerformanceStack>(drawn, [](MenuGachaPerformance* menu) {
            menu->StartFunc = [] {  // whatever screen it is that lies below
                for (auto type : {GameUpdate::eCanvasType::BOTTOM, GameUpdate::eCanvasType::UI,
                                  GameUpdate::eCanvasType::TOP, GameUpdate::eCanvasType::OVER})
                    for (auto& part : GameUpdate::UguiAnchor(type)->Owner()->Children())
                        if (!part->Name().starts_with("root_m_gacha_ef")) part->SetActive(false);
                for (auto* camera : Camera::All())
                    if (camera->m_CullingMask == 1u << GameUiSpine::SET_LAYER && camera->m_Depth > 0)
                        camera->SetEnabled(false);
            };
        }));
        return true;
    });
    // "guildshow 3 4": how the guild's rank changes from 3 to 4; "guildshow league": how a league ends.
    PlayScript::AddCommand("guildshow", [](const std::string& argument) {
        if (!Settled()) return false;
        const auto words = Split(argument, ' ');
        if (words.size() == 2) {
            MenuMan::MenuStackPush(New<MenuGuildRankUpStack>(ParseInt(words[0], 1), ParseInt(words[1], 1)));
            return true;
        }
        NetHomeGetHomeList::DecodeData data;
        data.unityLeagueZone = 2, data.unityPointRank = 14, data.unityRewardMagicStone = 30, data.gvgWinMarkTotal = 150;
        data.unityGuildName1 = "朝市座", data.unityGuildName2 = "灯台会", data.unityGuildName3 = "桟橋座";
        data.unityGuildName = "灯り横丁", data.unityRewardList.emplace_back();
        data.unityEmblemId1 = 2, data.unityEmblemId2 = 3, data.unityEmblemId3 = 4, data.unityEmblemId = 1;
        data.unityBossMCharaId1 = 4, data.unityBossMCharaId2 = 8, data.unityBossMCharaId3 = 12,
        data.unityBossMCharaId = 1;
        MenuMan::MenuStackPush(New<MenuGuildRankWarStack>(data));
        return true;
    });
    // "guildchat": the chat of guild battles over the home screen, where one can also write.
    PlayScript::AddCommand("guildchat", [](const std::string&) {
        struct Stack : MenuStackBase {
            void MenuInsert() override { MenuCreate<MenuGvGChat>(MenuType::GVG_CHAT); }
        };
        if (!Settled()) return false;
        if (!MenuGvGChat::Instance()) MenuMan::MenuStackPush(New<Stack>());
        if (!MenuGvGChat::Instance() || !MenuGvGChat::Instance()->HasForm()) return false;
        MenuGvGChat::Instance()->OpenChat(-1);
        return true;
    });
    // "guildtalk TEXT": another member says that in the guild's battle room, and the battle's log goes on.
    PlayScript::AddCommand("guildtalk", [](const std::string& text) {
        auto* chat = MenuGvGChat::Instance();
        if (!chat || !chat->HasForm()) return false;
        const int64_t now = DateTime::UtcNow().ToUnix();
        chat->AddGvGChatData({.id = now,
                              .sendDate = GameClock::ServerNow(),
                              .mCharaId = 2,
                              .userId = 200002,
                              .userName = "潮見",
                              .msg = text,
                              .newFlg = 1},
                             false);
        NetWSCmdLogManager::CreateAttackLog(now, 0, "潮見", "霧払いの会", 3, 1250, 4,
                                            EnNetWSCmdLogType::バッファに追加);
        NetWSCmdLogManager::CreateAttackLog(now, 1, "霧払いの会", "玄太", 1, 380, 1, EnNetWSCmdLogType::バッファに追加);
        return true;
    });
    // "keep 10014": the item that the player keeps.
    PlayScript::AddCommand("keep", [](const std::string& argument) {
        auto* calc = SceneBtl::CalcMain();
        if (!calc || calc->m_StepMain != BtlCalcMain::eStepMain::CONT_BATTLE_MAIN) return false;
        auto& team = *calc->m_BattleMain->m_TeamMain[0];
        team.m_AiLevel = BtlCalcDefine::eAiLevel::MANUAL;
        team.SetBtlItemSkillId(ParseInt(argument, 10001), 1, BtlCalcTeamMain::eBtlItemType::STOCK, 1);
        return true;
    });
    // "heat" fills the gauge; "heat auto": and the player's side acts by itself, as in a replay.
    PlayScript::AddCommand("heat", [](const std::string& argument) {
        auto* calc = SceneBtl::CalcMain();
        if (!calc || calc->m_StepMain != BtlCalcMain::eStepMain::CONT_BATTLE_MAIN) return false;
        auto& team = *calc->m_BattleMain->m_TeamMain[0];
        team.SetHeatActionGaugeNow(team.m_HeatGaugeMax);
        if (argument == "auto") team.m_AiLevel = BtlCalcDefine::eAiLevel::AUTO;
        return true;
    });
}
#endif
}  // namespace

double LongestWay() { return std::exchange(Way::s_Longest, 0); }

void AddPlayCommands() {
    PlayScript::SetAnswers([](SceneObject& part) {
        auto* button = part.Get<UiButtonNotifyBase>();
        return !button || (button->IsEnableTouch() && MenuMan::IsAllInputEnable() && !MenuMan::IsInputDisableWait());
    });
    AddWays();
    AddWindows();
#ifdef DEVTOOLS
    AddDeveloperCommands();
#endif
}
