#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/GameDefine.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/device/Input.h"
#include "features/dispatch/DispatchStack.h"
#include "features/guild/shows/MenuGuildRankShows.h"
#include "features/home/HomeLayoutRootForm.h"
#include "features/home/HomePass.h"
#include "features/home/MenuGreetStack.h"
#include "features/home/MenuHome2.h"
#include "features/home/MenuHomeStack.h"
#include "features/home/MenuInfoStack.h"
#include "features/legion/LegionMgr.h"
#include "features/pvp/MenuPvPRankUp.h"
#include "features/quest/QuestRoad.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/GameSetting.h"
#include "story/GameTuto.h"
#include "story/MenuTutoPictureStack.h"
#include "story/TutoCommandStepList.h"
#include "ui/Ask.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Tuto = GameTuto::eTutoDef;
using Root = HomeLayoutRootRes::eRoot;
using Icon = HomeLayoutRootRes::eIcon;
using Type = eUiBtnType;

void MenuHome2::ContMain() {
    if (!m_RootHomeLayoutForm || !m_RootHomeLayoutForm->IsReady()) return;
    if (SceneHome::GetNextScene() != SceneHome::SceneTab::NONE && SceneHome::IsTransition()) {  // the player leaves
        auto* status = MenuUiStatusUnit::Instance();
        if (m_Quest && m_Quest->IsOpen() && status &&
            (!status->IsOpen() || SceneHome::GetNowScene() != SceneHome::SceneTab::SCENE_HOME))
            m_Quest->Release();
        return;
    }
    ContTutorial();
    if (!m_InitSkipFlag) ContArrival();
}

// --- Tutorials that run on the home screen

void MenuHome2::ContTutorial() {
    if (m_TutoStep == eTutoStep::NONE)
        PickTutorial();
    else if (m_TutoStep == eTutoStep::PLAY)
        ContTutorialInput();
}

void MenuHome2::PickTutorial() {
    auto& tuto = *GameTuto::Instance();
    auto& form = *m_RootHomeLayoutForm;
    form.SetTutorialStartInput();
    // This screen stands, and will not lead on twice as it does while it comes.
    constexpr int32_t MAP_STEP = 2;
    const auto begins = [&](int32_t id, int32_t step) { return tuto.ChkPlayId(id) || tuto.SetStartReq(id, step); };
    UiButtonAnimeBase* left = nullptr;
    if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG003))
        m_NowPlayTutoid = Tuto::STEP_TUTO_FLAG003;
    else if (begins(Tuto::STEP_TUTO_FLAG051, MAP_STEP))
        m_NowPlayTutoid = Tuto::STEP_TUTO_FLAG051;
    else if (begins(Tuto::STEP_TUTO_FLAG002, MAP_STEP))
        m_NowPlayTutoid = Tuto::STEP_TUTO_FLAG002;
    else if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG004))
        m_NowPlayTutoid = Tuto::STEP_TUTO_FLAG004;
    else if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG005))
        m_NowPlayTutoid = Tuto::STEP_TUTO_FLAG005;
    else if (HomeLayoutRootForm::IsDispatchTutorial()) {
        m_NowPlayTutoid = tuto.GetPlayId();
        left = m_RootHomeLayout->m_MapIcon[Icon::TRAVEL]->GetButton(Type::Btn00);
    } else if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG011) ||
               (GameUser::m_GuildFlag && tuto.SetStartReq(Tuto::STEP_TUTO_FLAG011, MAP_STEP))) {
        m_NowPlayTutoid = Tuto::STEP_TUTO_FLAG011;
        if (MenuHomeStack::TownMode) {
            m_RootHomeLayout->m_RootHomeLayout[Root::MENU]->SetButtonForceOff(Type::Btn07, true);
            form.ChangeTownMode(false, true);
        }
    } else if (tuto.ChkPlayId_LegionTutorial() ||
               (LegionMgr::CheckStartLegionTutorial() && tuto.SetStartReq_LegionTutorial(MAP_STEP)))
        m_NowPlayTutoid = GameTuto::STEP_TUTO_FLAG_LegionTutorial;
    else
        return;
    form.SetButtonEnableTouchOff(left);
    m_TutoStep = eTutoStep::PLAY;
}

void MenuHome2::ContTutorialInput() {
    using Wait = TutoCommandStepList::eTutoCommandStepDef;
    auto& tuto = *GameTuto::Instance();
    auto& form = *m_RootHomeLayoutForm;
    static constexpr struct {
        int32_t wait;
        Type button;
    } INPUTS[] = {
        {Wait::STEP_PUSH_QUEST_BTN_1_2, Type::Btn10},        {Wait::STEP_GOTO_GACHA, Type::Btn08},
        {Wait::STEP_SOUL_CHARACTOR_BTN_WAIT, Type::Btn06},   {Wait::STEP_UNIT_EDIT_CHARACTOR_BTN_WAIT, Type::Btn06},
        {Wait::STEP_GVG_TOP_GUILD_BUTTON_WAIT, Type::Btn07}, {Wait::STEP_GOTO_LEGION, Type::None}};
    const int32_t wait = tuto.GetStepScriptNeedInput();
    if (auto* input = std::ranges::find(INPUTS, wait, [](auto& one) { return one.wait; }); input != std::end(INPUTS)) {
        form.SetActive(true);
        if (input->button == Type::None)
            form.SetTutorialInput_LegionTutorial();
        else
            form.SetButtonEnableTouchOff(m_RootHomeLayout->m_RootHomeLayout[Root::MENU]->GetButton(input->button));
        form.SetTutorialInput(wait);
        m_TutoStep = eTutoStep::END;
        return;
    }
    if (wait == Wait::STEP_GOTO_HOME_1_1 || wait == Wait::STEP_GOTO_HOME_1_3) {  // it has led back here
        if (tuto.ChkClear(m_NowPlayTutoid))
            tuto.SetStepScriptNext();
        else if (tuto.TutoClearAccessReq() == -1)
            tuto.SetClearAccessReq();
        return;
    }
    if (tuto.m_TutoPlayFg || tuto.GetPlayId() != Tuto::NONE) return;
    switch (m_NowPlayTutoid) {
        case Tuto::STEP_TUTO_FLAG051:
        case Tuto::STEP_TUTO_FLAG002:
        case Tuto::STEP_TUTO_FLAG011:
            m_TutoStep = eTutoStep::NONE;
            return;
        case GameTuto::STEP_TUTO_FLAG_LegionTutorial:
            return;
        default:
            break;
    }
    if (SceneHome::IsTransition()) return;  // it ended while this screen was still on its way
    SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME);
    form.SetActive(true);
    m_TutoStep = eTutoStep::END;
}

// --- What an arrival shows, one after the other

namespace {
template <class Stack>
bool IsShown() {
    return MenuMan::FindStackType<Stack>();
}
}  // namespace

void MenuHome2::ContArrival() { m_InitStep = NextArrivalStep(); }

MenuHome2::eCheckInitStep MenuHome2::NextArrivalStep() {
    using Step = eCheckInitStep;
    HomeNews& news = HomeGetListAccess::News;
    auto& form = *m_RootHomeLayoutForm;
    auto& sound = *GameSound::Instance();
    const auto push = [](auto stack) { MenuMan::MenuStackPush(std::move(stack)); };
    switch (m_InitStep) {
        case Step::INIT_LOGBO:
            if (!m_RootHomeLayout->IsLoginBonusLayoutReady()) break;
            sound.PlayBgm(eBgm::SYS_POPULARITY_POLL);
            form.InitLoginBonus();
            SortLoginBonusList();
            SetLoginBonus();
            m_LoginBonusBackKey.Set(Late(m_RootHomeLayoutForm.Get(), &HomeLayoutRootForm::NextLoginBonusStep));
            return Step::LOGIN_BONUS;
        case Step::LOGIN_BONUS:
            if (!form.CheckLoginBonusMove()) break;
            if (++m_LoginBonusListIndex < m_SortLoginBonusList.size()) {
                SetLoginBonus();
                break;
            }
            m_LoginBonusBackKey.Clear();
            return Step::GREET;
        case Step::GREET:
            form.CloseLogboLayout();
            if (auto list = std::exchange(news.announceCharacterIdList, {}); !list.empty())
                push(New<MenuGreetStack>(std::move(list)));
            return Step::INIT_GVG_RANK;
        case Step::INIT_GVG_RANK:
            if (IsShown<MenuGreetStack>()) break;
            if (news.gvgRankBefore < 1) return Step::INIT_GVG_START;
            push(New<MenuGuildRankUpStack>(std::exchange(news.gvgRankBefore, 0), news.gvgRankAfter));
            return Step::GVG_RANK;
        case Step::GVG_RANK:
            return IsShown<MenuGuildRankUpStack>() ? Step::GVG_RANK : Step::INIT_GVG_START;
        case Step::INIT_GVG_START: {
            if (news.gvgTournamentNoticeFlg != 1) return Step::INIT_GVG_WAR;
            if (SceneHome::IsTransition()) break;
            news.gvgTournamentNoticeFlg = 0;
            Ask(
                [](auto& dialog) {
                    dialog.SetDispDialogTouchScr(
                        eDialogSize::SIZE_M,
                        ComMes(common_GuildBattlesToday, {GameDefine::GvgNoonTime2(), GameDefine::GvgNightTime2()}));
                },
                this, [this] { m_InitStep = Step::INIT_GVG_WAR; });
            return Step::GVG_START;
        }
        case Step::INIT_GVG_WAR:
            if (!news.leagueEnd) return Step::INIT_UPDATE_POP;
            push(New<MenuGuildRankWarStack>(*std::exchange(news.leagueEnd, {})));
            return Step::GVG_WAR;
        case Step::GVG_WAR:
            return IsShown<MenuGuildRankWarStack>() ? Step::GVG_WAR : Step::INIT_UPDATE_POP;
        case Step::INIT_UPDATE_POP: {
            if (GameUiLoadingMain::Instance()->IsDispComp()) break;
            auto banners = std::exchange(m_DispInitBannerList, {});
            if (banners.empty()) return Step::INIT_EVENT_POP;
            push(New<MenuTutoPictureStack>(std::move(banners)));
            return Step::UPDATE_POP;
        }
        case Step::UPDATE_POP:
            return IsShown<MenuTutoPictureStack>() ? Step::UPDATE_POP : Step::INIT_EVENT_POP;
        case Step::INIT_EVENT_POP: {
            std::vector<std::string> pictures;
            const auto add = [&](auto& list) {
                for (auto& entry : std::exchange(list, {}))
                    pictures.push_back("res_tutorial_" + ToTextPadded(entry.homeImageId, 8) + ".png");
            };
            add(news.imageIdList), add(news.raidImageIdList);
            if (pictures.empty()) return Step::INIT_PVP_RANK;
            push(New<MenuTutoPictureStack>(std::move(pictures)));
            return Step::EVENT_POP;
        }
        case Step::EVENT_POP:
            return IsShown<MenuTutoPictureStack>() ? Step::EVENT_POP : Step::INIT_PVP_RANK;
        case Step::INIT_PVP_RANK:
            if (news.pvpResultList.empty()) return Step::INFO;
            push(New<MenuPvPRankUpStack>(news.pvpResultList[0]));
            news.pvpResultList.erase(news.pvpResultList.begin());
            return Step::PVP_RANK;
        case Step::PVP_RANK:
            return IsShown<MenuPvPRankUpStack>() ? Step::PVP_RANK : Step::INIT_PVP_RANK;
        case Step::INFO:
            return ShowInfo();
        case Step::CHKCK_PASSPORT:
            if (IsShown<MenuInfoStack>()) break;
            if (news.couponList.empty()) return Step::CHECK_CHAT;
            form.m_Pass->SetPassportRewardList(std::exchange(news.couponList, {}));
            return Step::DISP_PASSPORT_REWARD;
        case Step::DISP_PASSPORT_REWARD:
            return m_RootHomeLayout->m_RewardLayout->ChkInOutAnimOutComp() ? Step::CHECK_CHAT
                                                                           : Step::DISP_PASSPORT_REWARD;
        case Step::CHECK_CHAT:
            // Nothing can be touched while the server is asked, and whoever presses already would not be heard.
            if (GameUiLoadingMain::Instance()->IsDispLayout() || !Input::Touches().empty()) break;
            if (auto* bar = HomeBottomButton::Instance()) bar->CheckChatNotice();
            return Step::CHECK_TOWN_MODE;
        case Step::CHECK_TOWN_MODE:
            if (auto* bar = HomeBottomButton::Instance(); bar && bar->m_AccessFlag) break;
            if (m_InitTownMode == eInitTownType::DISPATCH)
                push(New<DispatchStack>());
            else
                sound.PlayBgmHome();
            form.ClearStopUpdateFlg();
            return Step::END;
        default:
            break;
    }
    return m_InitStep;
}

MenuHome2::eCheckInitStep MenuHome2::ShowInfo() {
    const Reply& reply = Data();
    const int32_t newest = reply.urlList.empty() ? GameOption::m_InfoCheckIndex : reply.urlList[0].redisplaySeq;
    const bool today = GameClock::ServerNow().Date() == GameOption::m_InfoCheckDay.Date();
    if (GameOption::m_InfoCheckIndex != newest || (!GameUser::m_InfoEndCheck && !today)) {
        if (GameSetting::ChkPhone()) MenuMan::MenuStackPush(New<MenuInfoStack>());
        GameOption::m_InfoCheckIndex = newest;
        GameOption::ContSave();
    }
    if (m_InitTownMode != eInitTownType::DISPATCH) GameSound::Instance()->PlayBgmHome();
    return eCheckInitStep::CHKCK_PASSPORT;
}

// --- Daily bonuses

void MenuHome2::SortLoginBonusList() {
    m_SortLoginBonusList = std::exchange(HomeGetListAccess::News.loginBonusList, {});
    std::ranges::stable_sort(m_SortLoginBonusList, {}, &LoginBonus::sort);
    auto back = std::ranges::find(m_SortLoginBonusList, int32_t(eLoginBonusType::COME_BACK), &LoginBonus::type);
    if (back != m_SortLoginBonusList.end()) std::rotate(m_SortLoginBonusList.begin(), back, back + 1);
}

void MenuHome2::SetLoginBonus() {
    const LoginBonus& bonus = m_SortLoginBonusList[m_LoginBonusListIndex];
    GameUiObject& board = *m_RootHomeLayout->m_LoginBonusRootLayout[0];
    m_RootHomeLayoutForm->SetBonusLayoutVariable(bonus.backImgId, bonus.charaImgId, bonus.days,
                                                 bonus.loginBonusRewardList, bonus.charaLines);
    int32_t message = 1936;
    std::string logo = "img_m_bonus_logo_00";
    switch (bonus.type) {
        case eLoginBonusType::START_DASH:
            message = 1938, logo = "img_m_bonus_logo_01";
            break;
        case eLoginBonusType::COME_BACK:
            message = 1939, logo = "img_m_bonus_logo_02";
            break;
        case eLoginBonusType::VIP:
            message = 2578, logo = "img_m_bonus_logo_03";
            break;
        case eLoginBonusType::NONE:
        case eLoginBonusType::LOGIN_BONUS:
            if (std::exchange(m_EventBonusFlag, true)) message = 1937, logo = "img_m_bonus_logo_01";
            break;
        default:
            break;
    }
    for (auto* group : {"img_m_bonus_logo_00", "img_m_bonus_logo_00_ef"}) {
        if (bonus.type == eLoginBonusType::VIP) board.SetTextureChange("layer", "m_bonus_pack_02", logo, group);
        board.SetTextureSlice("layer", logo, group);
    }
    board.SetText(2, ComMes(message));
}
