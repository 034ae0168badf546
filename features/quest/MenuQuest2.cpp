#include "features/quest/MenuQuest2.h"

#include <algorithm>
#include <ranges>

#include "assets/GameSound.h"
#include "data/player/GameOption.h"
#include "features/quest/MenuQuestDetails.h"
#include "features/quest/QuestLayoutRes.h"
#include "features/quest/QuestListRes.h"
#include "features/quest/QuestSeen.h"
#include "features/quest/QuestSelectPanelForm.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "scenes/SceneHome.h"
#include "story/GameEventScriptCommandList.h"
#include "story/GameEventScriptMain.h"
#include "story/GameTuto.h"
#include "ui/BoostForms.h"
#include "ui/UiBadges.h"
#include "ui/UiMenuBase.h"
#include "ui/UiVariableSizeScrollList.h"
#include "ui/home/HomeUtil.h"

using Tab = MenuQuest2Types::eTabKind;
using Bar = QuestSelectBaseTitleForm;

MenuQuest2::MenuQuest2() = default;
MenuQuest2::~MenuQuest2() = default;

// --- Setting up

void MenuQuest2::ResInsert() {
    constexpr auto KIND = QuestSelectRes::eTopLayoutKind::NORMAL;
    std::vector<std::string> pictures, banners;
    for (auto& event : m_EventList) pictures.push_back(event->categoryImageId), banners.push_back(event->bannerImageId);
    if (pictures.empty()) pictures = {"00000004"};
    m_MainRes = ResCreate<QuestMainLayoutRes>()->Setup(pictures, banners, KIND, nullptr);
    m_TopRes = ResCreate<QuestTopLayoutRes>()->Setup("", KIND, m_MainRes);
    m_EventRes = ResCreate<QuestEventLayoutRes>()->Setup(pictures, banners);
    m_EventRes->GetComStepFunc = [] { return eComStep(eComStep::IDLE); };  // the stack has fetched them all
    m_TitleRes = ResCreate<QuestSelectTitleRes>()->Setup("Layout/m_quest/sub_m_quest_titlebar_layout_root", TITLES,
                                                         QuestSelectTitleRes::eTitleKind::NORMAL);
    m_CharaRes = ResCreate<QuestSelectTitleRes>()->Setup("Layout/m_quest/sub_m_quest_list_ch_layout_root", CHARAS,
                                                         QuestSelectTitleRes::eTitleKind::CHARA);
    m_PanelRes = ResCreate<QuestSelectPanelRes>()->Setup(PANELS);
    for (int32_t i = 0; i < TITLES + PANELS + PARTS; ++i) m_BoostRes.push_back(ResCreate<BoostDtlRes>());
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
    BuildForm();
    BuildRows();
    BuildRoad();
    SortWeekdays();
    if (!m_BattleReturn) OpenedPlace();  // no news
    JobAdd(&MenuQuest2::JobExec);
}

void MenuQuest2::BuildForm() {
    m_Form = FormCreate<QuestSelectForm>();
    m_Form->GetQuestDataListFunc = [this]() -> const QuestDataList& { return m_QuestDataList; };
    m_Form->GetEventDataListFunc = [this]() -> const QuestSelectForm::Events& { return m_EventList; };
    m_Form->GetSelectPartIndexFunc = [this] { return m_Part; };
    m_Form->GetInitTopFlgFunc = m_Form->GetInitMainFlgFunc = m_Form->GetInitEventFlgFunc = [] { return true; };
    m_Form->HdTabUpdateFunc = [this] {
        if (m_Tab == Tab::LIMIT_EVENT) return m_Form->HdTabUpdate(m_EventList);
        if (auto* difficulty = Difficulty()) m_Form->HdTabUpdate(difficulty->userQuestPartList);
    };
    m_Form->TopPanelSelectFunc = [this](Tab tab) {
        Open(tab);
        m_Form->SideBtnTextureUpdate();
        m_Form->TopLayoutClose();
    };
    m_Form->TabChange = [this](Tab tab) {
        ChangeTab(tab);
        return true;
    };
    m_Form->PartSelectFunc = [this](int32_t part) {
        m_Part = part, m_OpenFolder = -1;
        if (m_Tab == Tab::LIMIT_EVENT) return NewList();
        if (m_Tab == Tab::HIGH_LEVEL) m_Form->UpdateSideInfo(part);
        ShowRows(true);
    };
    m_Form->DifficultyStateChangeFunc = [this](eDifficultyState state) {
        m_Difficulty = state;
        if (auto* choice = Remembered(m_Tab)) *choice = state;
        GameOption::m_QuestDifficulty = static_cast<int16_t>(m_StoryDifficulty);
        GameOption::m_QuestOriginalDifficulty = static_cast<int16_t>(m_OriginalDifficulty);
        GameOption::m_GoldQuestDifficulty = static_cast<int16_t>(m_GoldDifficulty);
        GameOption::ContSave();
        m_Part = 0, m_OpenFolder = -1;
        m_Form->HdTabChange();
        ShowRows(true);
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
    std::vector<Ptr<BoostDtlForm>> boosts;
    for (int32_t i = 0; i < PARTS; ++i) boosts.push_back(Boost());
    m_Form->SetPartBoostDtl(boosts);
}

void MenuQuest2::BuildRows() {
    const auto badge = [](GameUiObject& bar, UiNew02Layout& mark, const char* place) {
        bar.SetAddView(mark.UiObject(), place);
    };
    for (size_t i = 0; i < TITLES; ++i) {
        auto form = FormCreate<QuestSelectTitleForm>();
        form->Setup(m_TitleRes->m_UiObject[i], Icon(m_TitleRes->m_DropItemIcon[i]));
        form->SetBoostDtlForm(Boost());
        form->SetNewBadge(m_TitleRes->m_NewObject[i]);
        badge(*m_TitleRes->m_UiObject[i], *m_TitleRes->m_NewObject[i], "sw_set_m_quest_titlebar_dtl_c_parts_new_02");
        form->FolderOpenFunc = [this](auto& folder) {
            m_OpenFolder = folder.folderId;
            ShowRows(false);
        };
        form->FolderCloseFunc = [this](auto&) {
            m_OpenFolder = -1;
            ShowRows(false);
        };
        form->FolderUnlock = [this](int32_t index) { UnlockFolder(index); };
        form->QuestLimitTime = [this] { TellPeriodOver(); };
        m_Titles.push_back(form);
    }
    for (size_t i = 0; i < CHARAS; ++i) {
        auto form = FormCreate<QuestSelectCharaTitleForm>();
        form->Setup(m_CharaRes->m_UiObject[i]);
        form->SetNewBadge(m_CharaRes->m_NewObject[i]);
        badge(*m_CharaRes->m_UiObject[i], *m_CharaRes->m_NewObject[i], "sw_set_m_quest_list_ch_c_parts_new_02");
        form->FolderOpenFunc = [this](auto& folder) { OpenCharacter(folder.folderId); };
        m_Charas.push_back(form);
    }
    for (size_t i = 0; i < PANELS; ++i) {
        auto form = FormCreate<QuestSelectPanelForm>();
        auto chara = FormCreate<CardILayoutForm>();
        chara->SetLayout(m_PanelRes->m_CardIObj[i]);
        form->Setup(m_PanelRes, int32_t(i),
                    {Icon(m_PanelRes->m_CardItemObj[i][0]), Icon(m_PanelRes->m_CardItemObj[i][1])}, chara,
                    Icon(m_PanelRes->m_DropItemIcon[i]), Boost());
        form->SetEventPanel(m_EventRes->m_AdvanceLockPanel[i]);
        form->TabKind = [this] { return m_Tab; };
        form->GetOpenFlgFunc = [] { return true; };
        form->SelectQuest = [this](auto quest) { SelectQuest(quest); };
        form->StoryViewingFunc = [this](auto quest) { ViewStory(*quest); };
        form->SearchIdQuestDataFunc = [this](int32_t id, Tab tab) -> QuestSelectPanelForm::Quest {
            if (tab < 0 || size_t(tab) >= m_QuestDataList.size() || !m_QuestDataList[size_t(tab)]) return nullptr;
            for (auto& difficulty : m_QuestDataList[size_t(tab)]->userDifficultyList)
                for (auto& part : difficulty->userQuestPartList)
                    for (auto& folder : part->userQuestFolderList)
                        for (auto& quest : folder->userQuestList)
                            if (quest->mQuestId == id) return quest;
            return nullptr;
        };
        m_Panels.push_back(form);
    }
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

// --- What is shown

const MenuQuest2::sUserDifficultyList* MenuQuest2::Difficulty() const {
    if (m_Tab < 0 || size_t(m_Tab) >= m_QuestDataList.size() || !m_QuestDataList[size_t(m_Tab)]) return nullptr;
    auto& all = m_QuestDataList[size_t(m_Tab)]->userDifficultyList;
    return size_t(m_Difficulty) < all.size() ? all[size_t(m_Difficulty)].get() : all.empty() ? nullptr : all[0].get();
}

std::vector<MenuQuest2::Folder> MenuQuest2::Folders() const {
    auto* difficulty = Difficulty();
    if (difficulty && m_Tab == Tab::CHARA) return m_CharaQuestFilterData.Sorted(*difficulty);
    if (!difficulty || size_t(m_Part) >= difficulty->userQuestPartList.size()) return {};
    return difficulty->userQuestPartList[size_t(m_Part)]->userQuestFolderList;
}

Bar::Folder MenuQuest2::MakeBar(const sUserQuestFolderList& folder, int32_t index) const {
    auto bar = std::make_shared<Bar::sFolderData>();
    bar->folderId = folder.mFolderId, bar->folderName = folder.folderName;
    bar->compCount = folder.compCount, bar->questClearCount = folder.clearCount;
    bar->haveQuestTotal = int32_t(folder.userQuestList.size());
    bar->compFlg = folder.countTotal > 0 && folder.compCount >= folder.countTotal;
    bar->tabKind = m_Tab, bar->listIndex = index, bar->openFlg = folder.mFolderId == m_OpenFolder;
    bar->endDt = folder.endDt, bar->releaseCondition = folder.releaseCondition;
    bar->backImageId = folder.backImgId, bar->spineId = folder.spineId;
    bar->difficultyState = m_Difficulty;
    bar->dropGoldBadgeFlg = folder.dropGoldBadgeFlg, bar->dropItemData = folder.dropItemData;
    for (auto [to, from] : {std::pair{&bar->unlockFlg, folder.unlockFlg},
                            {&bar->resetFlg, folder.resetFlg},
                            {&bar->unreadCount, folder.unreadCount},
                            {&bar->unlockItemId, folder.unlockItemId},
                            {&bar->costDownFlg, folder.costDownFlg},
                            {&bar->playerExpUpFlg, folder.playerExpUpFlg},
                            {&bar->bondPointUpFlg, folder.bondPointUpFlg},
                            {&bar->fundsUpFlg, folder.fundsUpFlg},
                            {&bar->rewardCountUpFlg, folder.rewardCountUpFlg},
                            {&bar->rewardRateUpFlg, folder.rewardRateUpFlg}})
        *to = static_cast<int16_t>(from);
    for (auto& quest : folder.userQuestList | std::views::reverse)  // the newest one comes first
        bar->clearTypeList.push_back(quest->sallyFlg == 0 ? Bar::eClearType::LOCK
                                                          : Bar::eClearType(QuestSelectPanelForm::GetClearOrb(*quest)));
    return bar;
}

void MenuQuest2::AddQuests(Rows& rows, const sUserQuestFolderList& folder) {
    auto quests = folder.userQuestList;
    std::ranges::stable_partition(quests, [](auto& quest) { return quest->sallyFlg == 1; });
    for (auto& quest : quests) {
        auto row = std::make_shared<QuestSelectPanelForm::sPanelData>();
        row->m_QuestData = quest;
        const bool usedUp = quest->sallyLimit >= 1 && quest->sallyCount >= quest->sallyLimit;
        row->m_PanelKind = usedUp                  ? ePanelKind::ADVANCE_LOCK_PANEL
                           : quest->sallyFlg == 0  ? ePanelKind::LOCK_PANEL
                           : quest->battleFlg == 1 ? ePanelKind::NO_BATTLE_PANEL
                                                   : ePanelKind::NORMAL_PANEL;
        rows.push_back(std::move(row));
    }
}

MenuQuest2::Rows MenuQuest2::MakeRows() const {
    Rows rows;
    if (HasOwnQuests()) {
        AddQuests(rows, *Event()->userQuestFolderList[0]);
        return rows;
    }
    const auto folders = Folders();
    for (size_t i = 0; i < folders.size(); ++i) {
        const bool open = folders[i]->mFolderId == m_OpenFolder;
        if (m_Tab != Tab::CHARA || m_OpenFolder < 0) {
            auto row = std::make_shared<Bar::sPanelData>();
            row->m_FolderData = MakeBar(*folders[i], int32_t(i));
            rows.push_back(std::move(row));
        }
        if (open) AddQuests(rows, *folders[i]);
    }
    return rows;
}

Vec2 MenuQuest2::SizeOf(const sQuestPanelData& row) const {
    if (row.m_PanelKind != ePanelKind::FOLDER) return m_Panels[0]->SizeOf(row.m_PanelKind);
    return IsCharacterList() ? m_Charas[0]->Size() : m_Titles[0]->Size();
}

void MenuQuest2::NewList() {
    const bool charas = IsCharacterList() || (m_Tab == Tab::LIMIT_EVENT && !HasOwnQuests());
    m_Res->m_SubLayoutObj->SetActive(!charas);
    m_Res->m_ChLayoutObj->SetActive(charas);
    if (auto* before = m_List.Get()) before->ContReleaseMain();
    auto& place = charas ? *m_Res->m_ChLayoutObj : *m_Res->m_SubLayoutObj;
    auto* scroll = place.UiBase()->ScrollSp();
    scroll->RemoveAllView(false);
    m_NextTitle = m_NextPanel = 0;
    m_CharacterCells = IsCharacterList();
    m_ListReady = false;
    m_List = UiVariableSizeScrollList::Create(place.UguiRuntime(), scroll, UiVariableSizeScrollList::eDirection::V);
    const QuestTitlePanelCell::QuestTitleArgument* forms = &m_CellForms;
    constexpr int32_t CHARAS_IN_LINE = 4;
    const float top = HasOwnQuests() ? m_Res->EventPreSize.y : 0;
    m_List->Initialize<QuestTitlePanelCell>(IsCharacterList() ? CHARAS : TITLES, IsCharacterList() ? CHARAS_IN_LINE : 1,
                                            0, top, 0, 0, forms);
    if (m_Tab == Tab::LIMIT_EVENT) ShowEvent();
}

void MenuQuest2::ShowRows(bool fromStart) {
    if (!m_ListReady) return;  // it is filled when it has come
    m_Rows = MakeRows();
    std::vector<Vec2> sizes;
    for (auto& row : m_Rows) sizes.push_back(SizeOf(*row));
    m_List->SetItemList(
        int32_t(m_Rows.size()), [this](int32_t row) { return ScrollValue(m_Rows[size_t(row)]); }, true, false, sizes);
    if (fromStart) return;
    const auto open = std::ranges::find_if(m_Rows, [](auto& row) {
        return row->m_PanelKind == ePanelKind::FOLDER && static_cast<Bar::sPanelData&>(*row).m_FolderData->openFlg;
    });
    if (open != m_Rows.end()) m_List->ScrollTo(int32_t(open - m_Rows.begin()), 0);
}

// What was new is not new any more.
void MenuQuest2::ShowRead(int64_t userQuestId) {
    if (m_Tab < 0) return;
    m_Tab == Tab::LIMIT_EVENT ? QuestSeen::Set(m_EventList, userQuestId)
                              : QuestSeen::Set(m_QuestDataList[size_t(m_Tab)].get(), m_Tab, userQuestId);
    m_Form->HdTabUpdateFunc();
    m_Form->SideNewIconUpdate(m_Tab);
    if (!m_ListReady) return;
    m_Rows = MakeRows();
    m_List->ForceUpdateCells();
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
    ShowRows(true);
}

// --- From one view to another

void MenuQuest2::Open(Tab tab) {
    m_Tab = tab;
    m_Part = 0, m_OpenFolder = -1;
    auto* choice = Remembered(tab);
    m_Difficulty = choice ? *choice : eDifficultyState::NORMAL;
    m_Form->SetDifficultyState(m_Difficulty);
    m_Form->SetNowTab(tab);
    m_Form->HdTabUpdateFunc();
    NewList();
    SetBack(true);
}

void MenuQuest2::ChangeTab(Tab tab) {
    Open(tab);
    m_Form->HdTabChange();
}

void MenuQuest2::OpenCharacter(int32_t folderId) {
    for (auto& folder : Folders()) {
        if (folder->mFolderId != folderId) continue;
        m_OpenFolder = folderId;
        for (auto* plate : {m_Res->m_ChNameBcObj.Get(), m_Res->m_ChNameBlObj.Get()}) plate->SetActive(true);
        m_Form->CharaQuestSelect(folder->backImgId);
        m_Res->ReloadSpine(folder->spineId);
        return NewList();
    }
}

// Windows above the map put their own way back in the header meanwhile.
void MenuQuest2::SetBack(bool on) {
    m_BackKey.Clear();
    if (on) m_BackKey.Set([this] { Back(); });
    auto* header = HomeResource::Instance();
    if (!header) return;
    header->PushBackUniqueEvent = {};
    if (on)
        header->PushBackUniqueEvent = Late(this, [this] {
            SetBack(true);  // pressing has used it up
            Back();
        });
}

void MenuQuest2::Back() {
    if (m_OpenFolder < 0) return BackToBoard();
    if (m_Tab != Tab::CHARA) {
        m_OpenFolder = -1;
        return ShowRows(false);
    }
    m_Res->SpineMoveOut();
    for (auto* plate : {m_Res->m_ChNameBcObj.Get(), m_Res->m_ChNameBlObj.Get()}) plate->SetActive(false);
    ChangeTab(Tab::CHARA);
    m_Form->SideBtnUpdate();
}

void MenuQuest2::BackToBoard() {
    SetBack(false);
    m_Form->TopLayoutOpen();
}

void MenuQuest2::JobExec() {
    if (!m_Shown) {
        if (!HomeUtil::UncoverScreen()) return;
        m_Shown = true;
        m_StoryDifficulty = eDifficultyState(GameOption::m_QuestDifficulty);
        m_OriginalDifficulty = eDifficultyState(GameOption::m_QuestOriginalDifficulty);
        m_GoldDifficulty = eDifficultyState(GameOption::m_GoldQuestDifficulty);
        m_Tab = m_StartTab;
        if (m_Tab == Tab::LIMIT_EVENT && !m_EventList.empty()) {
            Open(m_Tab);
            m_Form->SideBtnTextureUpdate();
            m_Form->TopLayoutClose();
        } else if (!Difficulty()) {
            m_Form->TopLayoutOpen();
        } else {
            Open(m_StartTab);
            auto& parts = Difficulty()->userQuestPartList;
            auto part = std::ranges::find(parts, m_StartPart, &sUserQuestPartList::mPartId);
            if (part != parts.end()) m_Part = int32_t(part - parts.begin());
            m_Form->HdTabUpdateFunc();
            if (m_BattleReturn) ReturnFromBattle();
            m_Form->SideBtnTextureUpdate();
            m_Form->TopLayoutClose();
        }
    }
    if (m_InStory && !GameEventScriptMain::Instance()->EventPlayFg()) {
        if (!HomeUtil::UncoverScreen()) return;
        m_InStory = false;
        if (auto* bar = HomeBottomButton::Instance()) bar->SetVisible(true), bar->SetChatLayoutVisible(true);
        if (auto* header = HomeResource::Instance()) header->SetVisible(true);
        GameSound::Instance()->PlayBgm(eBgm::CONF_TOP);
        m_Form->DisplayEnable(true);
        if (auto then = std::exchange(m_AfterStory, nullptr)) then();
        return;
    }
    if (m_Effect.effect) ContEffect();
    if (m_List && !m_ListReady && m_List->ContLoadMain()) {
        m_ListReady = true;
        ShowRows(true);
        const bool fought = std::exchange(m_BattleReturn, false);
        if (std::exchange(m_NewChapter, false))
            ShowNewChapter();
        else if (fought)
            TellNews();
    }
}

// It comes first in the list, and opens.
void MenuQuest2::ShowNewChapter() {
    PlayEffect(
        m_ChapterClearRes->m_UiObject, m_Res->m_SubLayoutObj, "sub_m_quest_sub_m_quest_titlebar",
        "sw_anim_m_quest_panel_open_img_m_quest_titlebar_ef_b",
        [this] {
            if (auto folders = Folders(); !folders.empty()) m_OpenFolder = folders[0]->mFolderId;
            ShowRows(false);
        },
        [this] { TellNews(); });
}

// --- A quest

void MenuQuest2::BuildRoad() {
    m_Road = New<QuestRoad>(this);
    m_Road->m_Way.coverHelpers = false;
    m_Road->ShowScreen = [this](bool shown) { m_Form->DisplayEnable(shown); };
    m_Road->Leave = Late(this, &MenuQuest2::LeaveFor);
    m_Road->SetUpWindow = Late(this, [this](MenuQuestDetails& window) {
        window.QuestReadSetFunc = Late(this, [this, id = window.GetQuestData()->userQuestId] { ShowRead(id); });
        if (m_Tab == Tab::HIGH_LEVEL && m_Part == 1)
            window.SetDetailKind(MenuQuestDetailsTypes::eQuestDetailKind::SUPER_HIGHT_LEVEL);
    });
    m_Road->BeforeBattle = Late(this, [this] {
        GameOption::m_SelectQuestTab = static_cast<int16_t>(m_Tab);
        GameOption::ContSave();
    });
}

void MenuQuest2::SelectQuest(std::shared_ptr<sUserQuestList> quest) {
    if (m_Road->IsWalking()) return;
    if (quest->battleFlg == 1) return PlayStoryQuest(quest);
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
    way.questType = kind == KINDS.end() ? eQuestType::STORY : kind->second.questType;
    way.returnScene = GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG002) ? Return::HOME
                      : kind == KINDS.end()                                                  ? Return::STORY
                                                                                             : kind->second.returnScene;
    const auto* event = Event();
    const auto* difficulty = event ? nullptr : Difficulty();
    way.partId = difficulty && size_t(m_Part) < difficulty->userQuestPartList.size()
                     ? difficulty->userQuestPartList[size_t(m_Part)]->mPartId
                     : 0;
    way.eventId = event ? event->eventId : -1;
    way.eventHelpers = event != nullptr;
    way.vipEffects = m_Tab != Tab::LIMIT_EVENT && m_Tab != Tab::HIGH_LEVEL;
    m_Road->Open(quest, QuestRoad::ConvertHelpers(m_ReserveUnitList));
}

void MenuQuest2::LeaveFor(SceneHomeTypes::SceneTab tab, SceneHome::Argument argument, bool is_prev_transition) {
    using Scene = SceneHome::SceneTab;
    if (tab == Scene::SCENE_QUEST && m_Tab < Tab::LIMIT_EVENT)
        argument = New<QuestArgumentInfo>(m_Tab, "", -1, m_Road->m_Way.partId, false);
    else if (tab == Scene::SCENE_QUEST)
        is_prev_transition = true;
    SceneHome::Transition(tab, argument, is_prev_transition);
}

void MenuQuest2::ViewStory(const sUserQuestList& quest) {
    const std::string& id = quest.beforeDramaId.size() > 1 ? quest.beforeDramaId : quest.afterDramaId;
    PlayStory(id, {});
}
