#include "features/quest/MenuQuest2.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasRect.h"
#include "features/quest/MenuQuestDetails.h"
#include "features/quest/QuestComs.h"
#include "features/quest/QuestLayoutRes.h"
#include "features/quest/QuestListRes.h"
#include "features/quest/QuestSeen.h"
#include "features/quest/QuestSelectPanelForm.h"
#include "features/ranking/NetRankingCache.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/BoostForms.h"
#include "ui/SpinePool.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeUtil.h"

using Tab = MenuQuest2Types::eTabKind;
using Bar = QuestSelectBaseTitleForm;

namespace {
constexpr int32_t KEY_OF_WEEKDAYS = 209, KEY_OF_HIGH_LEVEL = 240;
constexpr auto BEFORE_START = GameTuto::eTutoDef::STEP_TUTO_FLAG002;
}  // namespace

MenuQuest2::MenuQuest2() = default;
MenuQuest2::~MenuQuest2() = default;

// --- Setting up

void MenuQuest2::ComInsert() {
    ComCreate<NetEventCommonGetRewardCom>()->InitializeByNetEventKind(MenuEventStack::eNetEventKind::IN_ADVANCE_QUEST);
}

void MenuQuest2::ResInsert() {
    SpinePool::Prefab::Regulate();
    constexpr auto KIND = QuestSelectRes::eTopLayoutKind::NORMAL;
    constexpr const char* BAR = "Layout/m_quest/sub_m_quest_titlebar_layout_root";
    std::vector<std::string> pictures, banners;
    for (auto& event : m_EventList) pictures.push_back(event->categoryImageId), banners.push_back(event->bannerImageId);
    if (pictures.empty()) pictures = {"00000004"};
    m_MainRes = ResCreate<QuestMainLayoutRes>()->Setup(pictures, banners, KIND, nullptr);
    m_TopRes = ResCreate<QuestTopLayoutRes>()->Setup("", KIND, m_MainRes);
    m_EventRes = ResCreate<QuestEventLayoutRes>()->Setup(pictures, banners);
    m_EventRes->GetComStepFunc = [this] { return ComStep(); };
    m_TitleRes = ResCreate<QuestSelectTitleRes>()->Setup(BAR, ROWS + 1, QuestSelectTitleRes::eTitleKind::NORMAL);
    m_CharaRes = ResCreate<QuestSelectTitleRes>()->Setup("Layout/m_quest/sub_m_quest_list_ch_layout_root", CHARAS,
                                                         QuestSelectTitleRes::eTitleKind::CHARA);
    m_PanelRes = ResCreate<QuestSelectPanelRes>()->Setup(ROWS);
    for (int32_t i = 0; i < ROWS + 1 + ROWS + PARTS; ++i) m_BoostRes.push_back(ResCreate<BoostDtlRes>());
    for (int32_t i = 0; i < ROWS + 1; ++i) m_VipRes.push_back(ResCreate<BoostVipRes>());
    m_ChapterClearRes = ResCreate<QuestChapterClearRes>()->Setup();
    m_Res = ResCreate<QuestSelectRes>();
}

QuestSelectForm::Icon MenuQuest2::Icon(GameUiObject* layout) {
    auto icon = FormCreate<CardItemLayoutForm>();
    icon->SetLayout(layout);
    return icon;
}
Ptr<BoostDtlForm> MenuQuest2::Boost() {
    auto form = FormCreate<BoostDtlForm>();
    form->SetResBase(m_BoostRes[m_BoostsUsed++]);
    return form;
}

void MenuQuest2::FormInsert() {
    m_Res->SetMainResource(m_MainRes);
    m_Res->SetTopResource(m_TopRes);
    m_Res->SetEventResource(m_EventRes);
    m_Res->m_UiObject[0]->SetAddView(m_TopRes->m_TopLayoutObj, "root_m_quest_cc_sub_m_quest_main");
    m_StoryDifficulty = static_cast<eDifficultyState>(GameOption::m_QuestDifficulty);
    m_OriginalDifficulty = static_cast<eDifficultyState>(GameOption::m_QuestOriginalDifficulty);
    m_GoldDifficulty = static_cast<eDifficultyState>(GameOption::m_GoldQuestDifficulty);
    BuildForm();
    BuildRows();
    BuildRoad();
    JoinPvEData();
    SortWeekdays();
    JobAdd(&MenuQuest2::JobExec);
}

void MenuQuest2::BuildForm() {
    m_Form = FormCreate<QuestSelectForm>();
    m_Form->GetQuestDataListFunc = [this]() -> const QuestDataList& { return m_QuestDataList; };
    m_Form->GetEventDataListFunc = [this]() -> const QuestSelectForm::Events& { return m_EventList; };
    m_Form->GetSelectPartIndexFunc = [this] { return m_Part; };
    m_Form->GetInitTopFlgFunc = m_Form->GetInitMainFlgFunc = m_Form->GetInitEventFlgFunc = [] { return true; };
    m_Form->GetDropItemIconAnimTimeFunc = [this] { return m_DropItemAnimTime; };
    m_Form->HdTabUpdateFunc = [this] {
        if (m_Tab == Tab::LIMIT_EVENT) return m_Form->HdTabUpdate(m_EventList);
        if (auto* difficulty = Difficulty()) m_Form->HdTabUpdate(difficulty->userQuestPartList);
    };
    m_Form->TopPanelClickFunc = [this] { m_Pressed = 0.5f; };
    m_Form->TopPanelSelectFunc = [this](Tab tab) {
        if (m_Tab != Tab::NONE || !ChangeTab(tab)) return;
        m_Form->SideBtnTextureUpdate();
        m_Form->TopLayoutClose();
    };
    // The way back to the board may have been quicker than these.
    m_Form->TabChange = [this](Tab tab) {
        if (m_Tab == Tab::NONE || !ChangeTab(tab)) return false;
        m_Form->HdTabChange();
        return true;
    };
    m_Form->PartSelectFunc = [this](int32_t part) {
        if (m_Tab != Tab::NONE) SelectPart(part);
    };
    m_Form->DifficultyStateChangeFunc = [this](eDifficultyState state) {
        if (m_Tab == Tab::NONE) return;
        m_Difficulty = state;
        if (auto* choice = Remembered(m_Tab)) *choice = state;
        GameOption::m_QuestDifficulty = static_cast<int16_t>(m_StoryDifficulty);
        GameOption::m_QuestOriginalDifficulty = static_cast<int16_t>(m_OriginalDifficulty);
        GameOption::m_GoldQuestDifficulty = static_cast<int16_t>(m_GoldDifficulty);
        GameOption::ContSave();
        m_Part = 0;
        m_Form->HdTabChange();
        StopMoves();
        m_Tasks.Start(ChangeBars());
    };
    m_Form->PushOrderChangeBtnFunc = [this](int32_t order) {
        m_CharaQuestFilterData.alignmentSequence = static_cast<int16_t>(order);
        SetFilterData(m_CharaQuestFilterData);
    };
    m_Form->PushSortBtnFunc = [this] { SortWindowOpen(); };
    m_Form->SelectEventFunc = [this] { OpenEvent(); };
    m_Form->SelectEventTutoFunc = [this] { ShowEventGuide(); };
    m_Form->EventResouceTouchFunc = [this] { OpenEventShop(); };
    m_Form->EventMissionTouchFunc = [this] { OpenEventMissions(); };
    m_Form->EventRankingTouchFunc = [this] { OpenEventRanking(); };
    std::vector<QuestSelectForm::Icon> drops;
    for (auto& icon : m_Res->m_TopPanelDropItem) drops.push_back(Icon(icon));
    m_Form->Setup(m_Res, drops, Icon(m_Res->m_SidePanelDropItem));
    m_Form->SetupEventItemIcon(Icon(m_Res->m_EventPreItemObj), Icon(m_Res->m_EventItemObj));
    m_KeyIcon = Icon(m_Res->m_KeyIconObj);
    m_KeyIcon->SetNeedFrame(false);
    m_Form->SetTutorialMarkTopPanel(GetTutorialMarkFlag());
    m_Form->SetTutorialMarkSidePanel(false);
    std::vector<Ptr<BoostDtlForm>> boosts;
    for (int32_t i = 0; i < PARTS; ++i) boosts.push_back(Boost());
    m_Form->SetPartBoostDtl(boosts);
}

void MenuQuest2::BuildRows() {
    const auto badge = [](GameUiObject& bar, UiNew02Layout& mark, const char* place) {
        bar.SetAddView(mark.UiObject(), place);
    };
    for (size_t i = 0; i <= ROWS; ++i) {
        auto form = FormCreate<QuestSelectTitleForm>();
        form->Setup(m_TitleRes->m_UiObject[i], Icon(m_TitleRes->m_DropItemIcon[i]));
        form->SetBoostDtlForm(Boost());
        form->SetBoostVipRes(m_VipRes[i]);
        form->SetNewBadge(m_TitleRes->m_NewObject[i]);
        badge(*m_TitleRes->m_UiObject[i], *m_TitleRes->m_NewObject[i], "sw_set_m_quest_titlebar_dtl_c_parts_new_02");
        form->FolderOpenFunc = [this](auto& folder) {
            if (!IsMoving()) m_Tasks.Start(OpenFolder(folder.folderId));
        };
        form->FolderCloseFunc = [this](auto&) {
            if (!IsMoving() && !GameTuto::Instance()->ChkPlay()) m_Tasks.Start(CloseFolder());
        };
        form->FolderUnlock = [this](int32_t index) { UnlockFolder(index); };
        form->QuestLimitTime = [this] { TellPeriodOver(); };
        form->GetDropItemIconAnimTimeFunc = [this] { return m_DropItemAnimTime; };
        form->MainLayoutActiveSetFunc = [this](bool active) { m_Pressed = active ? 0 : 0.5f; };
        form->SetTutorialMarkTitlePanel(false);
        form->GetOpenFolderIndexFunc = [] { return 0; };  // a new chapter stands first
        if (i < ROWS) form->GetOpenPanelFlgFunc = [this] { return m_PinnedFolder >= 0; };
        (i < ROWS ? m_Titles.emplace_back() : m_PinnedBar) = form;
    }
    for (GameUiObject* part : {m_ChapterClearRes->m_UiObject.Get(), m_PinnedBar->UiObject()}) {
        m_Res->m_SubLayoutObj->SetAddView(part, "set_m_quest_sub_m_quest_titlebar");
        part->Root()->GetRect()->SetAnchoredPosition({0, 0});
    }
    for (size_t i = 0; i < CHARAS; ++i) {
        auto form = FormCreate<QuestSelectCharaTitleForm>();
        form->Setup(m_CharaRes->m_UiObject[i]);
        form->SetNewBadge(m_CharaRes->m_NewObject[i]);
        badge(*m_CharaRes->m_UiObject[i], *m_CharaRes->m_NewObject[i], "sw_set_m_quest_list_ch_c_parts_new_02");
        form->FolderOpenFunc = [this](auto& folder) {
            if (!IsMoving()) OpenCharacter(folder.folderId);
        };
        m_Charas.push_back(form);
    }
    for (size_t i = 0; i < ROWS; ++i) {
        auto form = FormCreate<QuestSelectPanelForm>();
        auto chara = FormCreate<CardILayoutForm>();
        chara->SetLayout(m_PanelRes->m_CardIObj[i]);
        form->Setup(m_PanelRes, int32_t(i),
                    {Icon(m_PanelRes->m_CardItemObj[i][0]), Icon(m_PanelRes->m_CardItemObj[i][1])}, chara,
                    Icon(m_PanelRes->m_DropItemIcon[i]), Boost());
        form->SetEventPanel(m_EventRes->m_AdvanceLockPanel[i]);
        form->TabKind = [this] { return m_Tab; };
        form->EventList = [this]() -> const Events& { return m_EventList; };
        form->GetOpenFlgFunc = [this] { return m_OpenFolder >= 0; };
        form->GetOpenPanelFlgFunc = [this] { return m_Move == eMove::PANELS_IN; };
        form->GetCloseFolderAnimFlgFunc = [this] { return m_Move == eMove::CLOSED; };
        form->GetDropItemIconAnimTimeFunc = [this] { return m_DropItemAnimTime; };
        form->SelectQuestClickFunc = [this] { m_Pressed = 0.5f; };
        form->SelectQuest = [this](auto quest) { SelectQuest(quest); };
        form->StoryViewingFunc = [this](auto quest) { ViewStory(*quest); };
        form->SearchQuestDataFunc = [this](auto& name) { return SearchQuestTest(Folders(), name); };
        form->SearchIdQuestDataFunc = [this](int32_t id, Tab tab) {
            return SearchQuest(tab, [id](auto& quest) { return quest.mQuestId == id; });
        };
        m_Panels.push_back(form);
    }
    constexpr const char* BALLOON = "sw_anim_m_quest_event_item_huki_s_img_m_quest_event_item_huki_s";
    m_DropItemAnimTime = m_DropItemAnimStart = m_Panels[0]->PanelObj()->GetAnimeLabelKeyFrame(BALLOON, "logo_act");
    m_DropItemAnimEnd = m_Panels[0]->PanelObj()->GetAnimeLabelKeyFrame(BALLOON, "loen_act");
    // The tab can change before the list makes its cells.
    m_CellForms.TitlePanelForm = [this]() -> Bar* {
        const size_t next = m_NextTitle++;
        if (m_CharacterCells) return next < m_Charas.size() ? m_Charas[next] : nullptr;
        return next < m_Titles.size() ? m_Titles[next].Get() : nullptr;
    };
    m_CellForms.PanelForm = [this]() -> QuestSelectPanelForm* {
        return !m_CharacterCells && m_NextPanel < m_Panels.size() ? m_Panels[m_NextPanel++].Get() : nullptr;
    };
}

// --- Each frame

void MenuQuest2::JobExec() {
    if (!m_Shown) {
        if (!SceneHome::IsSeen()) return;
        m_Shown = true;
        Enter();
    }
    ContLoading();
    ContTouches();
    if (m_InStory) return ContStory();
    ContList();
    m_Tasks.Update(GameUpdate::GetFrameSec());
    ContTutorial();
    m_Pressed = std::max(m_Pressed - GameUpdate::GetFrameSec(), 0.0f);
    // All balloons sway in step.
    m_DropItemAnimTime += GameUpdate::GetFrameSec();
    if (m_DropItemAnimTime > m_DropItemAnimEnd) m_DropItemAnimTime = m_DropItemAnimStart;
}

void MenuQuest2::ContTouches() {
    // A button that is pressed has to act yet; it keeps its touch.
    const bool moves = IsMoving() || m_InStory || m_TellsReward || m_NextTab != Tab::NONE || m_NextFight,
               rests = moves || m_Pressed > 0;
    m_BarsOff.Set(rests);
    if (m_Touchable == moves) {
        m_Touchable = !moves;
        m_Form->SetBtnEnable(m_Touchable, true);
        for (auto& form : m_Titles) form->SetBtnEnable(m_Touchable);
        for (auto& form : m_Charas) form->SetBtnEnable(m_Touchable);
        for (auto& form : m_Panels) form->SetBtnEnable(m_Touchable);
    }
    if (!m_Road->IsWalking()) SetBack(m_Tab != Tab::NONE);  // its windows have their own way back
}

// From the board the way back is the home scene's. What "back" does elsewhere is decided when it is pressed, so nothing
// that opens above the map loses its own key.
void MenuQuest2::SetBack(bool on) {
    if (std::exchange(m_HasBack, on) == on) return;
    m_BackKey.Clear();
    if (on) m_BackKey.Set([this] { Back(true); });
    on ? m_HeaderBack.Set(Late(this, [this] { Back(false); })) : m_HeaderBack.Clear();
}
// The device's key closes an open folder first; the header's button leads to the board at once.
void MenuQuest2::Back(bool key) {
    if (!m_Touchable || m_Pressed > 0 || IsMoving()) return;
    if (m_Tab == Tab::CHARA && m_OpenFolder >= 0) return CloseCharacter();
    if (key && m_OpenFolder >= 0) return void(m_Tasks.Start(CloseFolder()));
    PrevMode();
}

// --- The lists of the other kinds. They come one after the other, first the one that the player wants.

MenuQuest2::eComStep MenuQuest2::ComStep() const {
    return m_Loaded < std::size(QUEST_KINDS) ? static_cast<eComStep>(m_Loaded * 2 + m_IsLoading) : eComStep::IDLE;
}

void MenuQuest2::ContLoading() {
    if (m_IsLoading || m_Loaded == std::size(QUEST_KINDS) || HomeUtil::IsErrorPage()) return;
    const auto isMissing = [this](const QuestKind& kind) {
        return !(kind.tab == Tab::NONE ? m_PvEData : m_QuestDataList[static_cast<size_t>(kind.tab)]);
    };
    auto next = std::ranges::find_if(
        QUEST_KINDS, [&](auto& kind) { return kind.tab == m_NextTab && m_NextTab >= 0 && isMissing(kind); });
    if (next == std::end(QUEST_KINDS)) next = std::ranges::find_if(QUEST_KINDS, isMissing);
    m_Loaded = static_cast<size_t>(std::ranges::find_if(QUEST_KINDS, isMissing) - std::begin(QUEST_KINDS));
    if (next == std::end(QUEST_KINDS)) {
        if (auto* button = m_Res->m_EventObj->GetButton(eUiBtnType::Btn01)) button->ForceOffIdle();
        return;
    }
    m_IsLoading = true;
    auto com = ComCreate<QuestGetFolderCom>();
    com->SetData(next->questType, 0, false);
    com->SetFunc(Late(this, [this, tab = next->tab](const NetQuestGetQuestFolderList::DecodeData& reply) {
        m_IsLoading = false;
        SetData(tab, ToQuestData(reply, tab == Tab::NONE));
    }));
}

void MenuQuest2::SetData(Tab tab, std::shared_ptr<sQuestDataList> data) {
    (tab == Tab::NONE ? m_PvEData : m_QuestDataList[static_cast<size_t>(tab)]) = std::move(data);
    JoinPvEData();
    SortWeekdays();
    for (auto& form : m_Panels) form->ConditionsUpdate();
    if (tab == Tab::NONE) return;
    m_Form->SideDataLoadEndUpdate(tab);
    m_Form->TopDataLoadEndUpdate(tab);
    m_Form->SideNewIconUpdate(tab);
    ShowMarks();
    if (m_NextTab != tab) return;
    // It was chosen before it was there.
    const bool board = m_Tab == Tab::NONE;
    if (!ChangeTab(tab)) return;
    board ? m_Form->SideBtnTextureUpdate() : m_Form->HdTabChange();
    board ? m_Form->TopLayoutClose() : m_Form->SideBtnUpdate();
}

void MenuQuest2::JoinPvEData() {
    auto& sub = m_QuestDataList[Tab::SUB];
    if (!sub || sub->userDifficultyList.empty() || !m_PvEData || m_PvEData->userDifficultyList.empty()) return;
    auto& parts = sub->userDifficultyList[0]->userQuestPartList;
    for (auto& part : m_PvEData->userDifficultyList[0]->userQuestPartList)
        if (std::ranges::find(parts, part) == parts.end()) parts.push_back(part);
}

// What can be fought today comes first: opened with a key, then open, then closed.
void MenuQuest2::SortWeekdays() {
    auto& data = m_QuestDataList[Tab::EVENT];
    if (!data || data->userDifficultyList.empty()) return;
    for (auto& part : data->userDifficultyList[0]->userQuestPartList)
        std::ranges::stable_sort(part->userQuestFolderList, std::ranges::greater(),
                                 [](auto& folder) { return folder->unlockFlg; });
}

void MenuQuest2::ShowMarks() {
    const auto show = [this](Tab tab, bool unread) {
        const int32_t panel = QuestSelectForm::GetPanelKindArrangement(tab);
        unread ? m_Res->SetTopPanelNewBadgeMark(panel) : m_Res->SetTopPanelNewBadgeMarkRelease(panel);
    };
    for (auto tab : {Tab::STORY, Tab::CHARA, Tab::SUB, Tab::GOLD, Tab::VASK, Tab::HIGH_LEVEL}) {
        auto& data = m_QuestDataList[static_cast<size_t>(tab)];
        const int32_t unread =
            data && !data->userDifficultyList.empty()
                ? data->userDifficultyList[0]->GetUnread(QuestSelectForm::GetPanelKindArrangement(tab))
                : 0;
        show(tab, unread > 0 && (tab != Tab::SUB || GameUser::m_SubQuestFlg) &&
                      (tab != Tab::STORY || !GetTutorialMarkFlag()));
    }
    show(Tab::LIMIT_EVENT, std::ranges::any_of(m_EventList, [](auto& event) { return event->unreadFlg; }));
    m_Res->SetTopPanelNewBadgeMarkAnimStart();
}

// What was new is not new any more.
void MenuQuest2::ShowRead(int64_t userQuestId) {
    if (m_Tab < 0) return;
    m_Tab == Tab::LIMIT_EVENT ? QuestSeen::Set(m_EventList, userQuestId)
                              : QuestSeen::Set(m_QuestDataList[static_cast<size_t>(m_Tab)].get(), m_Tab, userQuestId);
    m_Form->HdTabUpdateFunc();
    m_Form->SideNewIconUpdate(m_Tab);
    ShowMarks();
    UpdateRows();
}

// --- The order of the characters

void MenuQuest2::SortWindowOpen() {
    MenuMan::MenuStackPush(New<MenuQuestSelectCharaSortStack>(Late(this, [this](MenuQuestSelectCharaSort* menu) {
        menu->GetSortDataFunc = [this] { return m_CharaQuestFilterData; };
        menu->FilterChange = Late(this, [this](const CharaFilter& data) { SetFilterData(data); });
    })));
}
void MenuQuest2::SetFilterData(const CharaFilter& data) {
    m_CharaQuestFilterData = data;
    data.Keep();
    if (!m_HasList || IsMoving()) return;
    ShowRows(0);
    m_Tasks.Start(RollIn());
}

// --- From one view to another

MenuQuest2::eDifficultyState* MenuQuest2::Remembered(eTabKind tab) {
    switch (tab) {
        case Tab::STORY:
            return &m_StoryDifficulty;
        case Tab::VASK:
            return &m_OriginalDifficulty;
        case Tab::GOLD:
            return &m_GoldDifficulty;
        default:
            return nullptr;
    }
}

bool MenuQuest2::IsUsable(eTabKind tab) const {
    if (tab == Tab::LIMIT_EVENT) return !m_EventList.empty();
    auto& data = m_QuestDataList[static_cast<size_t>(tab)];
    return data && !data->userDifficultyList.empty() && !data->userDifficultyList[0]->userQuestPartList.empty() &&
           (tab != Tab::SUB || GameUser::m_SubQuestFlg);
}

// Whoever was led to a certain place returns later to where he was last, all others to the board. Only from the corps
// that have cleared a quest everybody comes back to that quest's window.
void MenuQuest2::KeepPlace(int64_t openQuest) {
    if (m_StartTab == Tab::NONE)
        SceneHome::SetNowSceneArgment(openQuest < 0 ? nullptr : New<QuestArgumentInfo>(m_Tab, "", -1, PartId(), false));
    auto* place = As<QuestArgumentInfo>(SceneHome::NowSceneArgment());
    if (!place) return;
    place->m_TabType = static_cast<int16_t>(m_Tab);
    place->m_PartId = static_cast<int16_t>(PartId());
    place->m_ReturnUserQuestId = openQuest;
}

bool MenuQuest2::ChangeTab(eTabKind tab) {
    m_NextTab = Tab::NONE;
    if (tab != Tab::LIMIT_EVENT && !m_QuestDataList[static_cast<size_t>(tab)]) {
        m_NextTab = tab;
        return false;
    }
    if (!IsUsable(tab)) return false;
    Open(tab);
    return true;
}

void MenuQuest2::Open(Tab tab) {
    if (m_Tab == Tab::CHARA && m_OpenFolder >= 0) m_Res->SpineMoveOut();
    m_Tab = tab;
    m_OpenFolder = -1;
    m_CharactersTop = 0;
    auto* choice = Remembered(tab);
    auto& data = m_QuestDataList[static_cast<size_t>(tab)];
    if (choice && !(data && data->Difficulty(*choice))) *choice = eDifficultyState::NORMAL;
    m_Difficulty = choice ? *choice : eDifficultyState::NORMAL;
    m_Part = m_SubTabIndex[static_cast<size_t>(tab)];
    const auto parts = tab == Tab::LIMIT_EVENT ? m_EventList.size() : Difficulty()->userQuestPartList.size();
    if (static_cast<size_t>(m_Part) >= parts) m_Part = 0;
    KeepPlace();
    ChooseGuidance();
    for (auto& form : m_Panels) form->SetDifficultyState(m_Difficulty);
    for (auto& form : m_Titles) form->SetTutorialMarkTitlePanel(tab == Tab::STORY && GetTutorialMarkFlag());
    m_Form->DifficultyDispUpdate(m_Difficulty);
    m_Form->SetNowTab(tab);
    m_Form->HdTabUpdateFunc();
    if (tab == Tab::EVENT || tab == Tab::HIGH_LEVEL) {
        m_KeyIcon->SetItemId(tab == Tab::EVENT ? KEY_OF_WEEKDAYS : KEY_OF_HIGH_LEVEL);
        m_KeyIcon->SetRenderFlgRarePicture(false);
    }
    NewList();
}

void MenuQuest2::SelectPart(int32_t part) {
    m_Part = m_SubTabIndex[static_cast<size_t>(m_Tab)] = part;
    m_OpenFolder = -1;
    KeepPlace();
    for (auto& form : m_Panels) form->SetDifficultyState(m_Difficulty);
    if (m_Tab == Tab::HIGH_LEVEL) m_Form->UpdateSideInfo(part);
    NewList();
}

void MenuQuest2::OpenCharacter(int32_t folderId) {
    const int32_t index = FolderIndex(folderId);
    if (index < 0) return;
    const auto folder = Folders()[static_cast<size_t>(index)];
    const float line = static_cast<float>(index / CHARAS_IN_LINE) * m_Charas[0]->Size().y;
    m_CharactersTop = m_HasList ? Top() : line;  // without a list he is opened at once
    m_OpenFolder = folderId;
    m_Form->CharaQuestSelect(folder->backImgId);
    m_Res->ReloadSpine(folder->spineId);
    NewList();
}
void MenuQuest2::CloseCharacter() {
    m_Res->SpineMoveOut();
    for (auto* plate : {m_Res->m_ChNameBcObj.Get(), m_Res->m_ChNameBlObj.Get()}) plate->SetInOutAnimReq("s_01", "e_02");
    m_OpenFolder = -1;
    NewList();
    m_Form->HdTabChange();
    m_Form->SideBtnUpdate();
}

void MenuQuest2::PrevMode() {
    auto* header = HomeResource::Instance();
    if (m_Tab == Tab::HIGH_LEVEL && header && header->PushBackEvent) return SceneHome::PrevTransition();
    BackToBoard();
}
void MenuQuest2::BackToBoard() {
    m_OpenFolder = -1;
    m_HasList = false, m_ListReady = {};
    StopMoves();
    OpenBoard();
    m_Form->SetTutorialMarkTopPanel(GetTutorialMarkFlag());
    // Characters and events stay the place of whoever was led somewhere.
    if (m_Tab != Tab::CHARA && m_Tab != Tab::LIMIT_EVENT) m_StartTab = Tab::NONE, KeepPlace();
    m_Tab = Tab::NONE;
    ShowMarks();
}

void MenuQuest2::OpenBoard() { m_Form->TopLayoutOpen(); }
// On the way home the board closes first.
bool MenuQuest2::MayLeave() {
    if (!m_Shown || m_Tab != Tab::NONE || SceneHome::GetNextScene() != SceneHome::SceneTab::SCENE_HOME) return true;
    if (!std::exchange(m_BoardClosed, true)) m_Form->TopLayoutPrevClose();
    return FillsScreen::IsAny() || m_Form->IsSelectTopPanelAnimEnd();  // below a list nothing moves
}

void MenuQuest2::Enter() {
    if (FindNextFight()) return StartNextFight();
    GameSound::Instance()->PlayBgm(eBgm::CONF_TOP);
    ShowMarks();
    const Tab tab = GameTuto::Instance()->ChkPlayId(BEFORE_START) ? Tab(Tab::STORY) : m_StartTab;
    if (tab == Tab::NONE || !IsUsable(tab)) {
        OpenBoard();
        m_Arrives = false;
        return TellNews();
    }
    auto& part = m_SubTabIndex[static_cast<size_t>(tab)];
    if (tab == Tab::LIMIT_EVENT) {
        // The one that is asked for; else one with quests of its own, after a fight the one where it stood.
        const auto isOver = [](auto& event) {
            const auto& folders = event.userQuestFolderList;
            return folders.empty() || std::ranges::none_of(folders[0]->userQuestList, [](auto& quest) {
                       return quest->userQuestId == ReturnQuest();
                   });
        };
        part = 0;
        for (size_t i = 0; i < m_EventList.size(); ++i) {
            const auto& event = *m_EventList[i];
            if (m_StartEvent > 0 ? event.eventId != m_StartEvent : event.eventKind != eEventKind::IN_ADVANCE_QUEST)
                continue;
            part = static_cast<int32_t>(i);
            if (m_StartEvent > 0 || !m_BattleReturn || !isOver(event)) break;
        }
    } else {
        auto* choice = Remembered(tab);
        auto* difficulty = m_QuestDataList[static_cast<size_t>(tab)]->Difficulty(choice ? *choice : 0);
        if (!difficulty) difficulty = m_QuestDataList[static_cast<size_t>(tab)]->userDifficultyList[0].get();
        auto& parts = difficulty->userQuestPartList;
        const auto found = std::ranges::find(parts, m_StartPart, &sUserQuestPartList::mPartId);
        part = found == parts.end() ? 0 : static_cast<int32_t>(found - parts.begin());
    }
    m_Tab = tab;
    if (m_BattleReturn) ReturnFromBattle();
    const int32_t folder = m_OpenFolder;
    Open(tab);
    m_Form->SideBtnTextureUpdate();
    if (tab == Tab::CHARA && folder >= 0) return OpenCharacter(folder);
    m_OpenFolder = folder;
    m_Form->TopLayoutClose();
}

// --- A quest

MenuQuest2::Quest MenuQuest2::SearchQuest(eTabKind tab, const std::function<bool(const sUserQuestList&)>& is) const {
    if (tab != Tab::LIMIT_EVENT)
        return tab >= 0 ? Find(m_QuestDataList[static_cast<size_t>(tab)].get(), is).quest : nullptr;
    for (auto& event : m_EventList)
        if (event->eventType == 1 && event->eventKind == eEventKind::IN_ADVANCE_QUEST &&
            !event->userQuestFolderList.empty())
            for (auto& quest : event->userQuestFolderList[0]->userQuestList)
                if (is(*quest)) return quest;
    return nullptr;
}

MenuQuest2::Quest MenuQuest2::SearchQuestTest(const MenuQuest2Types::Folders& folders, const std::string& questName) {
    Quest found;
    for (auto& folder : folders)
        for (auto& quest : folder->userQuestList)
            if (quest->questName == questName) found = quest;
    return found;
}

void MenuQuest2::BuildRoad() {
    m_Road = New<QuestRoad>(this);
    m_Road->m_Way.coverHelpers = false;
    m_Road->ShowScreen = [this](bool shown) { ShowMap(shown); };
    m_Road->Leave = Late(this, &MenuQuest2::LeaveFor);
    m_Road->Closed = Late(this, [this] { KeepPlace(); });
    m_Road->SetUpWindow = Late(this, [this](MenuQuestDetails& window) {
        KeepPlace(window.GetQuestData()->userQuestId);
        window.QuestReadSetFunc = Late(this, [this, id = window.GetQuestData()->userQuestId] { ShowRead(id); });
        if (m_Tab == Tab::HIGH_LEVEL && m_Part == 1)
            window.SetDetailKind(MenuQuestDetailsTypes::eQuestDetailKind::SUPER_HIGHT_LEVEL);
    });
    m_Road->BeforeBattle = Late(this, [this] {
        GameOption::m_SelectQuestTab = static_cast<int16_t>(m_Tab);
        GameOption::ContSave();
    });
}

void MenuQuest2::SelectQuest(Quest quest) {
    if (m_Road->IsWalking() || IsMoving() || m_InStory) return;
    if (quest->battleFlg == 1) return PlayStoryQuest(quest);
    SetWay();
    m_Road->Open(quest, QuestRoad::ConvertHelpers(m_ReserveUnitList));
}

void MenuQuest2::SetWay() {
    using Return = GameBattle::eReturnScene;
    struct Kind {
        int32_t questType;
        Return returnScene;
    };
    static const std::map<int32_t, Kind> KINDS = {{Tab::CHARA, {2, Return::CHARACTER}},
                                                  {Tab::EVENT, {4, Return::EVENT}},
                                                  {Tab::SUB, {3, Return::SUB}},
                                                  {Tab::GOLD, {7, Return::GOLD_STORY}},
                                                  {Tab::VASK, {5, Return::VASK_STORY}},
                                                  {Tab::LIMIT_EVENT, {0, Return::LIMITED_QUEST}},
                                                  {Tab::HIGH_LEVEL, {6, Return::HIGH_LEVEL_QUEST}}};
    auto& way = m_Road->m_Way;
    auto kind = KINDS.find(m_Tab);
    const auto& tuto = *GameTuto::Instance();
    way.questType = kind == KINDS.end() ? eQuestType::STORY : kind->second.questType;
    way.returnScene = tuto.ChkPlayId(BEFORE_START) || tuto.ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG005)
                          ? Return::HOME
                      : kind == KINDS.end() ? Return::STORY
                                            : kind->second.returnScene;
    const auto* event = Event();
    way.partId = PartId();
    way.eventId = event ? event->eventId : -1;
    way.eventHelpers = event != nullptr;
    way.vipEffects = m_Tab != Tab::LIMIT_EVENT && m_Tab != Tab::HIGH_LEVEL;
}

void MenuQuest2::LeaveFor(SceneHomeTypes::SceneTab tab, SceneHome::Argument argument, bool is_prev_transition) {
    using Scene = SceneHome::SceneTab;
    if (m_StartTab == Tab::NONE) KeepPlace();
    if (tab == Scene::SCENE_QUEST && m_Tab < Tab::LIMIT_EVENT)
        argument = New<QuestArgumentInfo>(m_Tab, "", -1, m_Road->m_Way.partId, false);
    else if (tab == Scene::SCENE_QUEST)
        is_prev_transition = true;
    SceneHome::Transition(tab, argument, is_prev_transition);
}

void MenuQuest2::ViewStory(const sUserQuestList& quest) {
    const std::string before = quest.beforeDramaId, after = quest.afterDramaId;
    PlayStory(before, [this, after] { PlayStory(after, {}); });
}
