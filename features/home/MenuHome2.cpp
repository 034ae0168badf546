#include "features/home/MenuHome2.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamLoad.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/ScoutArenaGameUser.h"
#include "data/player/VipUtils.h"
#include "engine/scene/ScenePlayer.h"
#include "features/dispatch/DispatchStack.h"
#include "features/guild/GuildRequests.h"
#include "features/home/HomeLayoutRootForm.h"
#include "features/home/HomePass.h"
#include "features/home/MenuHomeStack.h"
#include "features/legion/LegionMgr.h"
#include "features/quest/MenuQuestDetails.h"
#include "features/quest/TalkQuest.h"
#include "framework/screen/MenuButton.h"
#include "net/BannerPlace.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/SpinePool.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Tuto = GameTuto::eTutoDef;
using Root = HomeLayoutRootRes::eRoot;

OfPlayer<std::vector<BannerList>> MenuHome2::m_DispInitBannerList, MenuHome2::m_DispInformationBannerList;

namespace {
constexpr auto NO_DISPATCH = DispatchStack::eDispatchStep::NONE;
constexpr const char* GACHA_LIMIT = "sw_btn_home_menu_05_sw_set_home_gacha_limit";
}  // namespace

// --- Life

MenuHome2::MenuHome2() {
    Instance = this;
    DecideArrival();
    AddBackKey();
    ScenePlayer::LoadAdded(MODEL_SCENE_NAME);
    for (auto category : {SpinePool::eCategory::EventScript, SpinePool::eCategory::Battle, SpinePool::eCategory::GvG})
        SpinePool::SpineObj::Release(category);
    SpinePool::Prefab::Regulate();
}
MenuHome2::~MenuHome2() = default;

void MenuHome2::ContRelease() { ScenePlayer::Unload(MODEL_SCENE_NAME); }

// During a tutorial nothing else is shown, nor before those that PickTutorial is about to begin.
void MenuHome2::DecideArrival() {
    auto& tuto = *GameTuto::Instance();
    m_InitSkipFlag =
        tuto.m_TutoPlayFg || !tuto.ChkClear(Tuto::STEP_TUTO_FLAG051) || !tuto.ChkClear(Tuto::STEP_TUTO_FLAG002);
    const bool guild = GameUser::m_GuildFlag && !tuto.ChkClear(Tuto::STEP_TUTO_FLAG011);
    if (!tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG008) && (guild || LegionMgr::CheckStartLegionTutorial())) {
        m_InitSkipFlag = true;
        DispatchStack::m_DispatchStep = NO_DISPATCH;
    }
    if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG007)) {
        m_InitSkipFlag = false;
        DispatchStack::m_DispatchStep = NO_DISPATCH;
        m_InitStep = eCheckInitStep::CHECK_TOWN_MODE;
    }
    if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG008)) {
        m_InitSkipFlag = false;
        m_InitStep = eCheckInitStep::CHECK_TOWN_MODE;
    } else if (m_InitSkipFlag) {
        GameSound::Instance()->PlayBgmHome();
    }
}

void MenuHome2::AddBackKey() {
    m_BackKey.Set(Late(this, [this] {
        auto* form = m_RootHomeLayoutForm.Get();
        if (!form || form->GetCameraMoveFlag() || m_InitStep != eCheckInitStep::END || form->m_ChkBack_to_Title) return;
        form->SetChkBackTitle();
    }));
}

MenuHome2::eInitTownType MenuHome2::DecideTownView() const {
    const auto decide = [] {
        if (DispatchStack::m_DispatchStep != NO_DISPATCH) return eInitTownType::DISPATCH;
        if (!MenuHomeStack::TownMode) return eInitTownType::HOME;
        if (auto* header = HomeResource::Instance()) header->SetButtonActive(true);
        return eInitTownType::VELMOR;
    };
    auto* argument = As<sHomeTransitionArgument>(SceneHome::NowSceneArgment());
    if (!argument) LogWarning("MenuHome::ResInsert init_type invalid");
    const eInitTownType type = argument ? argument->initTownType : eInitTownType::AUTO;
    if (type == eInitTownType::AUTO || (type == eInitTownType::DISPATCH &&
                                        DispatchStack::m_DispatchStep == DispatchStack::eDispatchStep::SELECT_TENANT))
        return decide();
    if (type != eInitTownType::DISPATCH) return type;
    DispatchStack::m_DispatchStep = DispatchStack::eDispatchStep::SELECT_AREA;
    DispatchStack::EventFlag = false;
    DispatchStack::m_NowSelectArea = DispatchStack::NowSelectTenant = -1;
    return type;
}

void MenuHome2::ResInsert() {
    MenuHomeBase::ResInsert();
    m_RootHomeLayout = ResCreate<HomeLayoutRootRes>();
    if (HomeUtil::IsErrorPage()) return;
    m_RootHomeLayout->CreateRoots();
    if (auto* argument = As<sHomeAfterNetTransitionArgument>(SceneHome::NowSceneArgment())) {
        m_NetHomeGetHomeList = As<NetHomeGetHomeList>(argument->netHomeGetHomeList);
        ShowReply();
        GameUser::m_GvGEventBackWaterFormationValue = Data().backwaterFormationValue;
        m_InitTownMode = DispatchStack::m_DispatchStep != NO_DISPATCH ? eInitTownType::DISPATCH : eInitTownType::HOME;
    } else {
        UpdateHomeDataAccess();
        m_InitTownMode = DecideTownView();
    }
    if (m_InitTownMode == eInitTownType::VELMOR) MenuHomeStack::TownMode = true;
    if (m_InitTownMode == eInitTownType::DISPATCH) GameSound::Instance()->PlayBgm(eBgm::CONF_TOP);
    m_RootHomeLayout->CheckLoadScene = [] { return ScenePlayer::IsLoaded(MODEL_SCENE_NAME); };
    auto* header = HomeResource::Instance();
    if (!header) return;
    const bool below = DispatchStack::m_DispatchStep != NO_DISPATCH || MenuHomeStack::Mission_to_TownFlag;
    if (below) header->SetInOutAnime(false);
    header->SetSubLayoutMode(HomeResource::eModeType::MAP, below || MenuHomeStack::TownMode);
    if (!below && !MenuHomeStack::TownMode) header->ChangeLayout(false);
}

// --- The server's reply

void MenuHome2::UpdateHomeDataAccess() {
    auto* argument = As<sHomeTransitionArgument>(SceneHome::NowSceneArgment());
    const auto& tuto = *GameTuto::Instance();
    ComCreate<HomeGetListComAccess>()->SetSendData(
        false,
        [self = Ref<MenuHome2>(this)](Ptr<NetHomeGetHomeList> command) {
            if (self && command) self->TakeReply(command);
        },
        tuto.ChkClear(Tuto::STEP_TUTO_FLAG004) && tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG004),
        !m_RootHomeLayoutForm && argument && argument->initTownType == eInitTownType::AUTO);
}

void MenuHome2::TakeReply(Ptr<NetHomeGetHomeList> command) {
    m_NetHomeGetHomeList = command;
    ShowReply();
    if (m_RootHomeLayoutForm) RefreshForm();
}

void MenuHome2::ShowReply() {
    const Reply& reply = Data();
    if (m_DispInitBannerList.empty()) {
        m_DispInformationBannerList.clear();
        for (auto& banner : reply.bannerList) {
            if (banner.displayFlg == eBannerPlace::ARRIVAL || banner.displayFlg == eBannerPlace::ARRIVAL_2)
                m_DispInitBannerList.push_back(banner);
            if (banner.displayFlg == eBannerPlace::BOOK || banner.displayFlg == eBannerPlace::BOOK_2)
                m_DispInformationBannerList.push_back(banner);
        }
    }
    auto& layouts = *m_RootHomeLayout;
    layouts.SetPresentCount(reply.presentCount);
    layouts.SetAchieveCount(reply.achieveRewardCount);
    layouts.SetGachaNotice(reply.gachaFpNum);
    layouts.SetGuildNotice(reply.applyEntry + reply.applyScout);
    if (!reply.achieveCompleteCountList.empty())
        layouts.SetNewbieMissionNotice(GameTuto::Instance()->Chk_PvEBanner(), getLeaderAchieveCompleteCount());
    layouts.SetBanner(reply.bannerList);

    auto charas = std::make_shared<std::vector<EventCharaList>>(reply.eventCharaList);
    charas->insert(charas->end(), reply.raidEventCharaList.begin(), reply.raidEventCharaList.end());
    GameUser::m_EventCharaList = ScoutArenaGameUser::m_EventCharaList = charas;
    GameUser::m_EventEquipList = std::make_shared<std::vector<EventEquipList>>(reply.raidEventEquipList);
    layouts.m_IsEndInit = true;
}

int32_t MenuHome2::getLeaderAchieveCompleteCount() const {
    auto& counts = Data().achieveCompleteCountList;
    auto found = std::ranges::find_if(counts, [](auto& one) { return one.completeKind == GameUser::m_TaskKind; });
    return found == counts.end() ? 0 : found->rewardCount;
}
bool MenuHome2::isDispBeginnerIcon() const {
    return Data().completeBeginnerFlg == 0 && GameUser::m_LegionFlag && LegionMgr::IsAssigned();
}

void MenuHome2::RefreshForm() {
    const Reply& reply = Data();
    auto& form = *m_RootHomeLayoutForm;
    if (reply.boostHostessFlg == 1) form.SetSalonBoost();
    form.SetCheerBtnActive(reply.gvgSupportFlg == 1 && reply.gvgBattleFlg == 0);
    const bool fighting =
        !DateTimeExtension::isDefaultValue(reply.gvgStartDt) && GameClock::ServerNow() >= reply.gvgStartDt;
    using Unity = HomeLayoutRootForm::eUnityType;
    const int32_t kind = reply.gvgTournamentFlg == 1 ? Unity::TOURNAMENT
                         : reply.gvgEventType == 2   ? Unity::QUALIFYING
                                                     : Unity::NORMAL;
    form.SetGvGReamingTime(fighting ? reply.gvgEndDt : reply.gvgStartDt, fighting, kind);
    form.m_DispBeginnerIconFlag = isDispBeginnerIcon();
}

void MenuHome2::FormInsert() {
    if (!m_NetHomeGetHomeList || !m_RootHomeLayout->m_RootHomeLayout[0]) return;
    const Reply& reply = Data();
    m_RootHomeLayoutForm = FormCreate<HomeLayoutRootForm>();
    auto& form = *m_RootHomeLayoutForm;
    form.SetResBase(m_RootHomeLayout);
    form.m_IsTutorial = m_InitSkipFlag;
    form.UpdateHomeAccess = Late(this, &MenuHome2::UpdateHomeDataAccess);
    form.CheerAccess = Late(this, &MenuHome2::Cheer);
    GameUser::m_GvGBattleFlg = reply.gvgBattleFlg == 1;
    RefreshForm();
    SetUpQuest(reply.userQuestId);

    if (m_InitSkipFlag || GameTuto::Instance()->m_TutoPlayFg) {
        form.SetLoadingFinishWaitFlg();
    } else if (HomeGetListAccess::News.loginBonusList.empty()) {
        form.SetLoadingFinishWaitFlg();
        m_InitStep = DispatchStack::m_DispatchStep != NO_DISPATCH ? eCheckInitStep::CHECK_CHAT : eCheckInitStep::GREET;
    } else {
        m_RootHomeLayout->CreateLoginBonusLayout();
    }

    form.m_Pass = New<HomePass>(m_RootHomeLayout, reply.couponList);
    form.UpdateVip();
    JobAdd(&MenuHome2::ContVip);
    InitGacha();
    GameParamLoad::SetLastReleasedChara(reply.cDataNum);
    form.SetLegionButton(reply.legionFeverFlg);
    form.SetLegionPoint();
    form.SetTutorialMark(reply.tutorialMarkFlg != 0);
    form.m_DispInitBannerList = m_DispInformationBannerList;
    GameOption::SetCustomeHomeBGMCollectionId(reply.bgmCollectionId);
}

void MenuHome2::SetUpQuest(int64_t userQuestId) {
    m_RootHomeLayout->m_RootHomeLayout[Root::MENU]->SetButtonVisible(eUiBtnType::Btn00,
                                                                     userQuestId > 0 && !m_InitSkipFlag);
    const auto moveCamera = [form = Ref(m_RootHomeLayoutForm.Get())] { return !form || form->MoveQuestCamera(); };
    m_TalkQuest = New<TalkQuest>(this);
    m_TalkQuest->MoveCamera = moveCamera;
    m_Quest = New<QuestRoad>(this);
    m_Quest->m_Way.corpsAbove = m_Quest->m_Way.coverHelpers = false;
    m_Quest->m_Way.folderId = -1;
    m_Quest->StoryOnly = Late(m_TalkQuest.Get(), &TalkQuest::Open);
    m_Quest->ShowScreen = &MenuHome2::AllLayoutInOutAnim;
    m_Quest->Closed = Late(this, [this] { m_MenuButton->SetTempEnableTouch(true); });
    m_Quest->SetUpWindow = Late(this, [this, moveCamera](MenuQuestDetails& window) {
        window.SetHomeLayout(m_RootHomeLayout);
        window.DramaBeforeWaitFunc = moveCamera;
        window.HideAllMenuFunc = {};  // the camera has left them behind
    });
    m_RootHomeLayoutForm->OpenQuestDetailLayout =
        Late(m_Quest.Get(), [quest = m_Quest.Get(), userQuestId] { quest->Fetch(userQuestId); });
}

// --- What runs out while the screen is shown

void MenuHome2::ContVip() {
    auto* vip = GameUser::VipList();
    if (!vip || !m_RootHomeLayoutForm) return;
    const auto expired = [now = GameClock::ServerNow()](const VipEffectList& effect) { return effect.limitDt < now; };
    if (std::ranges::none_of(vip->effect, expired)) return;
    GameUser::m_VipEffectTypeCharacterChargeExpired |=
        VipUtils::IsVipEffectExpired(vip->effect, VipSettings::VipEffectType::VipEffectTypeCharacterCharge);
    std::erase_if(vip->effect, expired);
    m_RootHomeLayoutForm->UpdateVip();
}

void MenuHome2::InitGacha() {
    const Reply& reply = Data();
    GameUiObject& menu = *m_RootHomeLayout->m_RootHomeLayout[Root::MENU];
    GameUiObject& chance = *m_RootHomeLayout->m_HishoChanceLayout;
    const bool lucky = reply.gachaChanceFlg == 1;
    for (auto* view : {"btn", "btn_ef"})
        menu.SetTextureSlice("layer", lucky ? "btn_home_menu_03_ct" : "btn_home_menu_03", view, "con_btn_08");
    m_GachaTimeLimitFlag = reply.gachaCountdownFlg == 1 && reply.gachaCountdownDt > GameClock::ServerNow();
    chance.SetActive(lucky);
    chance.SetLayerDisp("sub_home_gacha_ct_img_home_gacha_ct", !m_GachaTimeLimitFlag);
    chance.SetLayerDisp("sub_home_gacha_ct_img_home_gacha_ct_02", m_GachaTimeLimitFlag);
    menu.SetLayerDisp(GACHA_LIMIT, m_GachaTimeLimitFlag);
    if (m_GachaTimeLimitFlag) JobAdd(&MenuHome2::ContGachaTime);
}

void MenuHome2::ContGachaTime() {
    if (!m_GachaTimeLimitFlag || !m_RootHomeLayoutForm) return;
    const TimeSpan rest = Data().gachaCountdownDt - GameClock::ServerNow();
    if (rest.ticks > 0) return m_RootHomeLayoutForm->SetTextLimitTime(rest);
    m_RootHomeLayout->m_RootHomeLayout[Root::MENU]->SetLayerDisp(GACHA_LIMIT, false);
    m_GachaTimeLimitFlag = false;
}

// --- Cheering for the guild

void MenuHome2::Cheer() {
    using Support = NetDisputeSetSupport;
    auto ask = New<CommandCom<Support>>(Support::Keys{.guildId = GameUser::m_GuildId});
    ask->onSucceeded = [](Support::DecodeData& reply) { GuildSupport::TakeReward(reply); };
    ask->onFailed = [com = Ref<CommandCom<Support>>(ask)] {
        const int32_t code = com ? com->ErrorCode() : 0;
        const int32_t message = code == Support::ERR_20914 ? 1284 : code == Support::ERR_20128 ? 1263 : 1291;
        Tell(ComMes(message));
    };
    ComAdd(ask);
}

// --- Screens over the town

void MenuHome2::AllLayoutInOutAnim(bool open) {
    auto* form = Instance ? Instance->m_RootHomeLayoutForm.Get() : nullptr;
    if (!form) return;
    form->AllLayoutInOutAnim(open);
    if (open) form->SetLegionPoint();
}
void MenuHome2::MoveDispatchCamera(bool toTown) {
    if (auto* form = Instance ? Instance->m_RootHomeLayoutForm.Get() : nullptr)
        toTown ? form->MoveTownCamera() : form->MoveHomeCamera();
}
void MenuHome2::MoveShrineCamera(bool toShrine) {
    auto* form = Instance ? Instance->m_RootHomeLayoutForm.Get() : nullptr;
    if (!form) return;
    if (toShrine) return form->MoveShrineCamera();
    form->MoveHomeCamera();
    form->UpdateIcon();
}
