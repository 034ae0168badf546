#include "features/missions/MenuMission2.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/ScrollArea.h"
#include "features/missions/MenuChanceTimeOccurrence.h"
#include "features/missions/MissionLayoutForm.h"
#include "features/missions/MissionPanelForm.h"
#include "features/quest/MenuQuest2Types.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "scenes/GameSceneBase.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"
#include "ui/UiBadges.h"
#include "ui/UiMenuBase.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Place = MissionLayoutRes::eLayoutAnchorPos;

// --- Setting up

void MenuMission2::SetMissionDataList(Lists lists) {
    m_MissionList = MissionRules::SortCampaignMission(std::move(lists));
}

void MenuMission2::ResInsert() {
    m_MissionRes = ResCreate<MissionLayoutRes>();
    m_MissionPanelRes = ResCreate<GlowingRowsRes>();
    m_MissionPanelRes->Setup(UI_MISSION_PANEL_PATH, PANEL_CACHE_COUNT_MAX);
    m_CardILayoutRes = ResCreate<CardILayoutRes>();
    m_CardILayoutRes->Setup(CardILayoutBase::LAYOUT_PATH, PANEL_CACHE_COUNT_MAX + 1);
    m_CardItemLayoutRes = ResCreate<CardILayoutRes>();
    m_CardItemLayoutRes->Setup(CardItemFace::LAYOUT_PATH, PANEL_CACHE_COUNT_MAX + 1);
}

void MenuMission2::FormInsert() {
    if (auto* header = HomeResource::Instance()) {
        header->SetSubLayoutMode(HomeResource::eModeType::MISSION);
        header->PushBackHomeEvent = Late(this, &MenuMission2::GoBackHome);
    }
    GameSound::Instance()->PlayBgm(eBgm::SYS_POPULARITY_POLL);
    JobAdd(&MenuMission2::JobExec);
    m_MissionForm = FormCreate<MissionLayoutForm>();
    m_MissionForm->Setup(m_MissionRes);
    m_MissionForm->InitKbnList(m_MissionList);
    if (auto* argument = As<sMissionTransitionArgument>(SceneHome::NowSceneArgment()))
        m_MissionForm->TabSearchSet(argument->eventType);
    m_MissionForm->TabChangeUpdate = Late(this, &MenuMission2::TabChange);
    m_MissionForm->TabScrollUpdateFunc = Late(this, &MenuMission2::TabScrollUpdate);
    m_MissionForm->PushAllGet = Late(this, &MenuMission2::PushAllGetBtn);
    NowTabDataListUpdate();
    SetUpPanels();
    static constexpr std::pair<const char*, const char*> MARKS[] = {{"c_parts_notice_00", "temp_c_parts_notice_03"},
                                                                    {"c_parts_notice_01", "temp_c_parts_notice_03"},
                                                                    {"c_parts_notice_02", "temp_c_parts_notice_03"},
                                                                    {"c_parts_notice_03", "temp_c_parts_notice_03"},
                                                                    {"c_parts_notice_03", "temp_c_parts_notice_04"}};
    for (auto [layer, parent] : MARKS)
        m_MissionClearBadge.push_back(UiNoticeLayout::Create(m_MissionRes->m_UiObject[Place::tr], layer,
                                                             UiNoticeLayout::eUseType::EXCLAMATION, parent));
    TabScrollUpdate();
    auto& area = *m_MissionRes->m_UiObject[Place::fr];
    m_UiScrollList = UiVariableSizeScrollList::Create(area.UguiRuntime(), area.UiBase()->ScrollSp(),
                                                      UiVariableSizeScrollList::eDirection::V);
    if (auto* bar = m_UiScrollList->ScrollRect()->m_HorizontalBar.Get()) bar->Owner()->SetActive(false);
    SetUpList();
}

void MenuMission2::SetUpPanels() {
    for (size_t i = 0; i <= PANEL_CACHE_COUNT_MAX; ++i) {
        auto chara = FormCreate<CardILayoutForm>();
        chara->SetLayout(m_CardILayoutRes, static_cast<int32_t>(i));
        auto item = FormCreate<CardItemLayoutForm>();
        item->SetLayout(m_CardItemLayoutRes->UiObject()[i]);
        const auto bind = [&](MissionPanelBase& panel, Ptr<GameUiObject> part, Ptr<GameUiObject> glow) {
            panel.Setup(std::move(part), std::move(glow), item, chara);
            panel.SceneTransition = Late(this, &MenuMission2::MissionModeChange);
            panel.RewardGet = Late(this, &MenuMission2::MissionRewardGet);
        };
        if (i == PANEL_CACHE_COUNT_MAX) {
            m_CompPanelForm = FormCreate<MissionCompPanelForm>();
            bind(*m_CompPanelForm, m_MissionRes->m_CompPanel, m_MissionRes->m_EffectObj);
            continue;
        }
        auto row = FormCreate<MissionPanelForm>();
        bind(*row, m_MissionPanelRes->m_UiObject[i], m_MissionPanelRes->m_EffectObj[i]);
        row->TitleSize = m_MissionRes->TitleSize;
        row->LoopAnimStartKeySyncFunc = Late(this, &MenuMission2::LoopAnimStartKeySync);
        m_MissionPanelForm.push_back(row);
    }
}

void MenuMission2::Destroy() {
    UtilGame::SafeReleaseArray(m_MissionClearBadge);
    if (auto list = std::exchange(m_UiScrollList, nullptr)) list->ContReleaseMain();
    MenuBase::Destroy();
}

void MenuMission2::GoBackHome() {
    m_MissionForm->SetOutAnim();
    m_CompPanelForm->Play("s_02", "e_02");
    for (auto& row : m_MissionPanelForm) row->Play("s_02", "e_02");
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}

// --- The list

const MenuMission2::sMissionList* MenuMission2::FirstList() const {
    auto* tab = m_MissionForm->Tab();
    return tab ? &m_MissionList[static_cast<size_t>(tab->arrayIndexList[0])] : nullptr;
}

void MenuMission2::NowTabDataListUpdate() {
    constexpr int32_t DAILY_TITLE = 2187, TITLE = 2186;
    m_NowTabDataList.clear();
    m_NowListLinkIndex = 0;
    auto* tab = m_MissionForm->Tab();
    if (!tab) return;
    const bool paired = tab->linkListNum > 1;
    for (size_t i = 0; i < (paired ? 2 : 1); ++i) {
        auto& list = m_MissionList[static_cast<size_t>(tab->arrayIndexList[i])];
        if (i == 1) {
            m_NowListLinkIndex = static_cast<int32_t>(m_NowTabDataList.size());
            m_NowTabDataList.push_back(nullptr);
        }
        for (auto& mission : list.missionDataList) {
            mission->listIndex = static_cast<int32_t>(m_NowTabDataList.size());
            m_NowTabDataList.push_back(mission);
        }
        const bool daily = paired ? i == 0 : MissionRules::IsDaily(list.achieveKbn);
        std::string title = ComMes(daily ? DAILY_TITLE : TITLE);
        const Mission first = list.missionDataList.empty() ? list.compMission : list.missionDataList.front();
        if (first && !MissionRules::IsUndated(list.achieveKbn)) {
            const DateTime end = first->eventEndDt;
            title += ComMes(common_MissionUntil, {end.Month(), end.Day(), end.Hour(), ToTextPadded(end.Minute(), 2)});
        }
        m_MissionRes->m_TitlePanel[i]->SetText(0, title);
    }
    m_MissionForm->SetMissionData(m_NowTabDataList);
}

float MenuMission2::ListTop() const {
    auto* first = FirstList();
    return m_MissionRes->TitleSize.y + (first && first->compMission ? m_CompPanelForm->PanelSize.y : 0);
}
void MenuMission2::SetUpList() {
    m_UiScrollList->ContReleaseMain();
    auto& support = *m_UiScrollList->ScrollSupport();
    support.RemoveAllView(false);
    const float top = m_ListTop = ListTop(), row = m_MissionPanelForm[0]->PanelSize.y;
    m_LinkShown = m_NowListLinkIndex;
    support.AddView(m_MissionRes->m_TitlePanel[0]->Root(), 0, 0);
    if (std::ranges::find(m_NowTabDataList, nullptr) != m_NowTabDataList.end())
        support.AddView(m_MissionRes->m_TitlePanel[1]->Root(), 0, top + row * static_cast<float>(m_NowListLinkIndex));
    m_NowSetPanelIndex = 0;
    auto next = [self = Ref(this)] { return self ? self->GetMissionPanelForm() : nullptr; };
    m_UiScrollList->Initialize<MissionPanelCell>(PANEL_CACHE_COUNT_MAX, 1, 0, top, 0, 0,
                                                 MissionPanelCell::MissionArgument{next});
    m_ListStep = eListStep::LOAD;
    m_JobMode = JOB_MODE::LIST_ADD;
}
MissionPanelForm* MenuMission2::GetMissionPanelForm() {
    return m_NowSetPanelIndex < m_MissionPanelForm.size() ? m_MissionPanelForm[m_NowSetPanelIndex++].Get() : nullptr;
}

void MenuMission2::ContListAdd() {
    if (m_ListStep == eListStep::LOAD) {
        if (m_UiScrollList->ContLoadMain()) m_ListStep = eListStep::SET_ITEM;
        return;
    }
    if (!SceneHome::IsSeen()) return;
    auto* first = FirstList();
    if (first && first->compMission)
        m_UiScrollList->ScrollSupport()->AddView(m_CompPanelForm->UiObject()->Root(), 0, m_MissionRes->TitleSize.y);
    ShowCompPanel();
    m_MissionForm->SetScrollText(m_NowTabDataList.empty() ? ComMes(common_NoMissions) : "");
    ShowItems(eScroll::TOP);
}
void MenuMission2::ShowCompPanel() {
    auto* first = FirstList();
    if (first && first->compMission) m_CompPanelForm->SetData(first->compMission, m_MissionForm->NowTab());
}

void MenuMission2::ShowItems(eScroll scroll) {
    if (m_ListTop != ListTop() || m_LinkShown != m_NowListLinkIndex) return SetUpList();  // other titles after a claim
    std::vector<Vec2> sizes;
    for (auto& mission : m_NowTabDataList)
        sizes.push_back(mission ? m_MissionPanelForm[0]->PanelSize : m_MissionRes->TitleSize);
    m_UiScrollList->SetItemList(
        static_cast<int32_t>(m_NowTabDataList.size()),
        [self = Ref(this)](int32_t i) -> ScrollValue {
            return self && static_cast<size_t>(i) < self->m_NowTabDataList.size()
                       ? self->m_NowTabDataList[static_cast<size_t>(i)]
                       : nullptr;
        },
        scroll == eScroll::TOP, false, sizes);
    if (scroll == eScroll::TOP)
        for (auto& row : m_MissionPanelForm) row->Play("s_00", "s_00");
    m_CompPanelForm->Play("s_00", "e_00");
    m_ScrAnimPanelIndex = 0;
    m_JobMode = JOB_MODE::PANEL_ANIM;
    m_UiScrollList->ForceUpdateCells();
}
void MenuMission2::ContPanelAnim() {
    m_MissionPanelForm[m_ScrAnimPanelIndex]->Play("s_00", "e_00");
    if (++m_ScrAnimPanelIndex == m_MissionPanelForm.size()) m_JobMode = JOB_MODE::IDLE;
}

void MenuMission2::TabChange(int32_t tab) {
    if (tab == -1) return;
    for (auto& row : m_MissionPanelForm) row->Play("st_wait", "st_wait");
    m_CompPanelForm->Play("st_wait", "st_wait");
    NowTabDataListUpdate();
    SetUpList();
}

void MenuMission2::TabScrollUpdate() {
    auto& tabs = m_MissionForm->KbnList;
    for (size_t i = 0; i < m_MissionClearBadge.size(); ++i) {
        const size_t place = static_cast<size_t>(m_MissionForm->TabScrollValue()) + i;
        m_MissionClearBadge[i]->SetMark(place < tabs.size() && tabs[place].count > 0);
    }
}

void MenuMission2::LoopAnimStartKeySync() { GlowingRow::LoopAnimStartKeySync(m_MissionPanelForm); }

// --- Each frame

void MenuMission2::JobExec() {
    if (m_JobMode == JOB_MODE::LIST_ADD) return ContListAdd();
    if (m_JobMode == JOB_MODE::PANEL_ANIM) return ContPanelAnim();
}

// --- Ways to other screens

void MenuMission2::MissionModeChange(eSceneTranType type, int32_t tranId) {
    if (m_JobMode == JOB_MODE::TRANSITION_CHECK) return;
    const auto question = MissionJumps::FromList(type, tranId);
    if (question.answer == MissionJumps::eAnswer::STOP) return;
    m_TransitionType = type;
    if (question.keepsId) m_TranId = tranId;
    m_MissionForm->SetActive(false);
    if (question.answer == MissionJumps::eAnswer::CONFIRM) {
        Ask({.text = question.text}, this, &MenuMission2::Answered);
        m_JobMode = JOB_MODE::TRANSITION_CHECK;
    } else {
        Ask({.text = question.text, .title = question.title, .buttons = eAsk::OK}, this, &MenuMission2::Answered);
        m_JobMode = JOB_MODE::NOT_OPEN_DIALOG;
    }
}

void MenuMission2::Answered(eUiBtnType answer) {
    const JOB_MODE asked = std::exchange(m_JobMode, JOB_MODE::IDLE);
    const auto type = std::exchange(m_TransitionType, eSceneTranType::NONE);
    const int32_t id = std::exchange(m_TranId, -1);
    if (asked == JOB_MODE::TRANSITION_CHECK && answer == eUiBtnType::Yes)
        SceneHome::Transition(type, MissionJumps::ArgumentFor(type, id));
    if (!SceneHome::IsTransition()) m_MissionForm->SetActive(true);  // also when there is no way
}
