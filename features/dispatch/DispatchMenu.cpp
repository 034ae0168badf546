#include "features/dispatch/DispatchMenu.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/GameClock.h"
#include "data/UrlDefine.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/OwnerChara.h"
#include "features/cards/MenuListStack.h"
#include "features/dispatch/DispatchTutorial.h"
#include "features/events/UtilEvent.h"
#include "features/home/MenuHomeStack.h"
#include "features/missions/MenuMission2Types.h"
#include "framework/screen/MenuMan.h"
#include "net/ApplyReply.h"
#include "net/AskServer.h"
#include "net/CommandCom.h"
#include "scenes/SceneHome.h"

using Tab = SceneHome::SceneTab;
using Tutorial = DispatchTutorial;

// --- Its data and layouts

void DispatchMenu::ComInsert() {
    ComCreate<CommandCom<NetAreaGetDispatchList>>()->onSucceeded = [](NetAreaGetDispatchList::DecodeData& reply) {
        DispatchTown::TakeParties(reply);
        DispatchTown::TakeAreas(reply.userAreaList);
    };
}
void DispatchMenu::Reload(std::function<void()> then) {
    AskServer<NetAreaGetDispatchList>({}, this, [then = std::move(then)](const auto& reply) {
        DispatchTown::TakeParties(reply);
        DispatchTown::TakeAreas(reply.userAreaList);
        then();
    });
}

void DispatchMenu::ResInsert() {
    m_DispatchRes = ResCreate<DispatchRes>();
    WholeScreen::ResInsert();
}
void DispatchMenu::FormInsert() {
    WholeScreen::FormInsert();
    m_Areas = New<DispatchAreas>(*m_DispatchRes, Late(this, &DispatchMenu::Choose), Late(this, &DispatchMenu::Explain));
    m_Stores = New<DispatchStores>(*m_DispatchRes, Late(this, &DispatchMenu::Do));
    m_BackKey.Set(Late(this, &DispatchMenu::Back));
    m_HeaderBack.Set(Late(this, &DispatchMenu::Back));
}
void DispatchMenu::ContRelease() {
    m_BackKey.Clear();
    m_HeaderBack.Clear();
    m_Areas = nullptr;
    m_Stores = nullptr;
}

// --- From step to step

void DispatchMenu::Shown() {
    if (!Tutorial::Enter()) return DispatchStack::BackToHome();
    GameSound::Instance()->PlayBgm(eBgm::CONF_TOP);
    const bool event = GameUser::Town().IsOpenEvent();
    const int32_t area = DispatchStack::NowSelectArea();
    const bool fought = std::exchange(DispatchStack::BattleReturn, false);
    if (std::exchange(DispatchStack::EventFlag, event) && !event && !fought) return EndEvent();
    if (DispatchStack::m_DispatchStep == Step::SELECT_TENANT && DispatchTown::FindArea(area)) return ToStores(area);
    m_Due = DispatchTown::DueAreas(area);
    ToAreas();
    const auto party = GameUser::Town().GetDispatchCorp(area);
    if (fought && party && party->status == DispatchTown::Status::TROUBLE) EndTrouble(area);
}
bool DispatchMenu::IsMoving() const { return m_DispatchRes->IsSliding(); }

void DispatchMenu::Cont() {
    const bool moving = IsMoving(), asked = !GameUiDialogMain::Instance()->GetDialogCloseComp();
    m_BarsOff.Set(moving);
    if (!moving && !asked && IsIdle()) {
        if (std::exchange(m_PartyLeaves, false)) Tutorial::GoOn();
        Tutorial::Cont(this);
    }
    if (DispatchStack::m_DispatchStep == Step::SELECT_TENANT)
        m_Stores->Update();
    else
        m_Areas->Update();
    if (moving || asked || !IsIdle() || m_Due.empty()) return;
    const int32_t area = m_Due.front();
    m_Due.erase(m_Due.begin());
    StartResult(area);
}

void DispatchMenu::ToAreas() {
    if (DispatchStack::m_DispatchStep == Step::SELECT_TENANT) m_Stores->Close();
    DispatchStack::m_DispatchStep = Step::SELECT_AREA;
    DispatchStack::SetNowSelectArea(-1);
    DispatchStack::NowSelectTenant = -1;
    m_Areas->Open();
}
void DispatchMenu::ToStores(int32_t id) {
    auto* area = DispatchTown::FindArea(id);
    if (!area || DispatchTown::IsOver(*area, GameClock::ServerNow())) {
        if (!DispatchTown::IsBack(GameUser::Town().GetDispatchCorp(id))) return EndEvent();
        return Reload(Late(this, [this, id] { StartResult(id); }));  // what they bring is his all the same
    }
    DispatchStack::m_DispatchStep = Step::SELECT_TENANT;
    DispatchStack::SetNowSelectArea(id);
    if (!DispatchTown::FindStore(*area, DispatchStack::NowSelectTenant))
        DispatchStack::NowSelectTenant = DispatchTown::FirstStore(*area, GameOption::GetLastSelectedTenantIDOf(id));
    m_Stores->Open(id);
}
void DispatchMenu::Choose(int32_t area) {
    if (!IsIdle() || IsMoving() || DispatchStack::m_DispatchStep != Step::SELECT_AREA) return;
    if (!Tutorial::May({Tutorial::Wait::STEP_T007_AREA_SELECT, Tutorial::Wait::STEP_T007_PUSH_DETAIL})) return;
    m_Areas->Close();
    ToStores(area);
}
void DispatchMenu::Explain() {
    if (!IsIdle() || IsMoving() || Tutorial::IsPlaying()) return;
    if (auto pictures = GameUser::Town().GetEventDetailPath())
        UtilEvent::ShowTutorialWindow(*pictures, UrlDefine::eUrlType::EVENT_INFO_DISPATCH);
}

void DispatchMenu::Back() {
    if (!IsIdle() || IsMoving() || Tutorial::IsPlaying()) return;
    if (DispatchStack::m_DispatchStep != Step::SELECT_TENANT) return LeaveTown();
    DispatchTown::ForgetMembers(DispatchStack::NowSelectArea());
    ToAreas();
}
void DispatchMenu::LeaveTown() {
    DispatchStack::Forget();
    if (MenuHomeStack::Mission_to_TownFlag) {
        MenuHomeStack::TownMode = false;
        return SceneHome::PrevTransition();
    }
    DispatchStack::FlyHome();
}
void DispatchMenu::EndEvent() {
    Ask({.text = ComMes(m_Due.empty() ? common_DispatchEndEvent001 : common_DispatchEventOver), .buttons = eAsk::OK},
        this, [] { DispatchStack::BackToHome(); });
}

// --- What can be done in an area

void DispatchMenu::Do(Act act) {
    const int32_t area = DispatchStack::NowSelectArea();
    if (!IsIdle() || IsMoving() || DispatchStack::m_DispatchStep != Step::SELECT_TENANT) return;
    using Wait = Tutorial::Wait;
    constexpr int32_t NEVER = INT32_MIN;
    if (!Tutorial::May({act == Act::MEMBERS  ? Wait::STEP_T007_GO_CORP
                        : act == Act::GO     ? Wait::STEP_T007_PUSH_DECIDE
                        : act == Act::RETURN ? Wait::STEP_T007_PUSH_RETURN
                                             : NEVER}))
        return;
    switch (act) {
        case Act::INVEST:
            OpenWindow<AreaInvestmentForm>(area, Late(this, &DispatchMenu::RankUp));
            return;
        case Act::MISSION:
            return Leave(Tab::SCENE_MISSION, New<MenuMission2Types::sMissionTransitionArgument>(
                                                 MissionLayoutFormTypes::eBtnTab::RESERVE_3));
        case Act::GO:
            if (Tutorial::IsSending()) return AskToGo();
            OpenWindow<DispatchReadyForm>(area, DispatchStack::NowSelectTenant, Late(this, &DispatchMenu::Go));
            return;
        case Act::RETURN:
            return AskForReturn();
        case Act::CANCEL:
            return AskToCancel();
        case Act::RESULT:
            return Reload(Late(this, [this, area] { StartResult(area); }));
        case Act::REWARDS:
            return ShowAreaRewards(area);
        default:
            return ChooseMembers();
    }
}

void DispatchMenu::RankUp(AreaInvestmentForm& window, int64_t cost) {
    const auto ended = [this, form = Ref(&window)] {
        if (form) form->Close();
        EndEvent();
    };
    AskServer<NetAreaSetAreaLvUp>(
        {.areaId = static_cast<int16_t>(DispatchStack::NowSelectArea()), .funds = cost}, this,
        [this, ended, form = Ref(&window)](const auto& reply) {
            ApplyReply(reply);
            DispatchTown::TakeParties(reply);
            DispatchTown::TakeAreas(reply.userAreaList);
            if (DispatchStack::EventFlag && !GameUser::Town().IsOpenEvent()) return ended();
            if (form) form->RankedUp();
            m_Stores->Show();
        },
        ended);
}

void DispatchMenu::ChooseMembers() {
    const int32_t area = DispatchStack::NowSelectArea();
    AskCards({.use = CardList::eUseListType::MULTI_CORP,
              .tab = Tab::SCENE_DISPATCH,
              .count = DispatchTown::MEMBERS,
              .chosen = GameUser::Town().GetDispatchCorpDbIdList_fromAreaId(area),
              .limits = &DispatchMenu::CallbackDispatchCharaSelectBefore,
              .mayJoin = &DispatchMenu::OnSelectUnit,
              .showBelow = [](bool) { Tutorial::GoOn(); }},
             this, [this, area](const std::vector<int64_t>& ids) {
                 if (ids.empty()) return;
                 const auto saved = [this, area] { Reload(Late(this, [this, area] { ToStores(area); })); };
                 AskServer<NetAreaEditAreaCorps>({static_cast<int16_t>(area), ids[0], ids[1], ids[2], ids[3], ids[4]},
                                                 this, saved, saved);
             });
}
int32_t DispatchMenu::CallbackDispatchCharaSelectBefore(int64_t dbId) {
    using Limit = CardListLayoutFormTypes::eLimitType_;
    if (dbId < 0) return Limit::OTHER;
    const auto& town = GameUser::Town();
    int32_t limits = 0;
    for (size_t i = 0; i < town.m_DispatchCorp.size(); ++i) {
        const auto members = town.GetDispatchCorpDbIdList(static_cast<int32_t>(i));
        if (!DispatchTown::IsHome(town.m_DispatchCorp[i]) && std::ranges::find(members, dbId) != members.end())
            limits |= Limit::OTHER;
    }
    return CharacterUtils::IsSetSupportDeck(dbId) ? limits | Limit::SUPPORT : limits;
}
bool DispatchMenu::OnSelectUnit(const std::vector<int64_t>& selected, int64_t dbId) {
    const auto character = [](int64_t id) {
        auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(id);
        return card ? card->POwnerChara()->GetParam(OwnerChara::DATA_ID) : 0;
    };
    const int32_t own = character(dbId);
    return own > 0 && std::ranges::none_of(selected, [&](int64_t id) { return id > 0 && character(id) == own; });
}
