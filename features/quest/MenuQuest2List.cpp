// The quest map's lists, and how their folders open and close.
#include <algorithm>
#include <ranges>

#include "data/messages/GameMessage.h"
#include "engine/canvas/CanvasRect.h"
#include "features/quest/MenuQuest2.h"
#include "features/quest/QuestLayoutRes.h"
#include "features/quest/QuestSelectPanelForm.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/util/AllReady.h"
#include "game/GameUpdate.h"
#include "story/GameTuto.h"
#include "ui/UiMenuBase.h"
#include "ui/UiVariableSizeScrollList.h"

using Tab = MenuQuest2Types::eTabKind;
using Bar = QuestSelectBaseTitleForm;

// --- What they hold

const MenuQuest2::sUserDifficultyList* MenuQuest2::Difficulty() const {
    if (m_Tab < 0 || !m_QuestDataList[static_cast<size_t>(m_Tab)]) return nullptr;
    auto& data = *m_QuestDataList[static_cast<size_t>(m_Tab)];
    auto* chosen = data.Difficulty(m_Difficulty);
    return chosen || data.userDifficultyList.empty() ? chosen : data.userDifficultyList[0].get();
}

int32_t MenuQuest2::PartId() const {
    auto* difficulty = Difficulty();
    return difficulty && static_cast<size_t>(m_Part) < difficulty->userQuestPartList.size()
               ? difficulty->userQuestPartList[static_cast<size_t>(m_Part)]->mPartId
               : 0;
}

std::vector<MenuQuest2::Folder> MenuQuest2::Folders() const {
    auto* difficulty = Difficulty();
    if (difficulty && m_Tab == Tab::CHARA) return m_CharaQuestFilterData.Sorted(*difficulty);
    if (!difficulty || static_cast<size_t>(m_Part) >= difficulty->userQuestPartList.size()) return {};
    return difficulty->userQuestPartList[static_cast<size_t>(m_Part)]->userQuestFolderList;
}
int32_t MenuQuest2::FolderIndex(int32_t folderId) const {
    const auto folders = Folders();
    const auto found = std::ranges::find_if(folders, [&](auto& folder) { return folder->mFolderId == folderId; });
    return found == folders.end() ? -1 : static_cast<int32_t>(found - folders.begin());
}

Bar::Folder MenuQuest2::MakeBar(const sUserQuestFolderList& folder, int32_t index) const {
    auto bar = std::make_shared<Bar::sFolderData>();
    bar->folderId = folder.mFolderId, bar->folderName = folder.folderName;
    bar->compCount = folder.compCount, bar->questClearCount = folder.clearCount;
    bar->haveQuestTotal = static_cast<int32_t>(folder.userQuestList.size());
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
        bar->clearTypeList.push_back(quest->sallyFlg == 0 && m_Tab == Tab::CHARA
                                         ? Bar::eClearType::LOCK
                                         : static_cast<Bar::eClearType>(QuestSelectPanelForm::GetClearOrb(*quest)));
    return bar;
}

// A folder's quests that can be played come first; those of characters and events stay in their order. Only an event
// has a panel of its own for what is used up, and none for stories.
void MenuQuest2::AddQuests(Rows& rows, const sUserQuestFolderList& folder) const {
    const bool event = m_Tab == Tab::LIMIT_EVENT;
    auto quests = folder.userQuestList;
    if (m_Tab != Tab::CHARA && !event)
        std::ranges::stable_partition(quests, [](auto& quest) { return quest->sallyFlg == 1; });
    for (auto& quest : quests) {
        auto row = std::make_shared<QuestSelectPanelForm::sPanelData>();
        row->m_QuestData = quest;
        const bool usedUp = quest->sallyLimit >= 1 && quest->sallyCount >= quest->sallyLimit;
        row->m_PanelKind = event && usedUp                   ? ePanelKind::ADVANCE_LOCK_PANEL
                           : !event && quest->battleFlg == 1 ? ePanelKind::NO_BATTLE_PANEL
                           : quest->sallyFlg == 0            ? ePanelKind::LOCK_PANEL
                                                             : ePanelKind::NORMAL_PANEL;
        rows.push_back(std::move(row));
    }
}

MenuQuest2::Rows MenuQuest2::MakeRows() const {
    Rows rows;
    if (HasOwnQuests()) {
        if (auto& folders = Event()->userQuestFolderList; !folders.empty()) AddQuests(rows, *folders[0]);
        return rows;
    }
    const auto folders = Folders();
    for (size_t i = 0; i < folders.size(); ++i) {
        const bool open = folders[i]->mFolderId == m_OpenFolder;
        if (m_Tab != Tab::CHARA || m_OpenFolder < 0) {
            auto row = std::make_shared<Bar::sPanelData>();
            row->m_FolderData = MakeBar(*folders[i], static_cast<int32_t>(i));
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

// --- Showing them

void MenuQuest2::StopMoves() {
    m_Tasks.StopAll();
    m_Move = eMove::NONE;
}
void MenuQuest2::NewList() {
    StopMoves();
    const bool charas = IsCharacterList() || (m_Tab == Tab::LIMIT_EVENT && !HasOwnQuests());
    m_Res->m_SubLayoutObj->SetActive(!charas);
    m_Res->m_ChLayoutObj->SetActive(charas);
    PinBar(-1);
    if (auto* before = m_List.Get()) before->ContReleaseMain();
    auto& place = charas ? *m_Res->m_ChLayoutObj : *m_Res->m_SubLayoutObj;
    auto* scroll = place.UiBase()->ScrollSp();
    scroll->RemoveAllView(false);
    m_NextTitle = m_NextPanel = 0;
    m_CharacterCells = IsCharacterList();
    m_List = UiVariableSizeScrollList::Create(place.UguiRuntime(), scroll, UiVariableSizeScrollList::eDirection::V);
    const QuestTitlePanelCell::QuestTitleArgument* forms = &m_CellForms;
    const float above = HasOwnQuests() ? m_Res->EventPreSize.y : 0;
    m_List->Initialize<QuestTitlePanelCell>(IsCharacterList() ? CHARAS : ROWS, IsCharacterList() ? CHARAS_IN_LINE : 1,
                                            0, above, 0, 0, forms);
    if (m_Tab == Tab::LIMIT_EVENT) ShowEvent();
    m_HasList = false;
    m_ListReady = [this] { ListCame(); };
}

void MenuQuest2::ContList() {
    if (!m_ListReady || !m_List || !m_List->ContLoadMain()) return;
    m_HasList = true;
    std::exchange(m_ListReady, {})();
}

void MenuQuest2::ListCame() {
    const bool charas = m_Tab == Tab::CHARA, open = m_OpenFolder >= 0;
    ShowRows(charas && !open ? m_CharactersTop : 0);
    if (!charas && open) MakeRoom(true), SetTop(BarTop(m_OpenFolder));
    const bool arrives = std::exchange(m_Arrives, false);
    if (std::exchange(m_NewChapter, false)) return void(m_Tasks.Start(PlayNewChapter()));
    if (open && GameTuto::Instance()->ChkPlay()) return void(m_Tasks.Start(GuideToQuests()));
    if (arrives) return TellNews();
    m_Tasks.Start(HasOwnQuests() || (charas && open) ? RollPanels("s_00", "e_00") : RollIn());
}

void MenuQuest2::ShowRows(float top) {
    if (!m_HasList) return;  // it is filled when it has come
    m_Rows = MakeRows();
    std::vector<Vec2> sizes;
    for (auto& row : m_Rows) sizes.push_back(SizeOf(*row));
    m_List->SetItemList(
        static_cast<int32_t>(m_Rows.size()),
        [this](int32_t row) { return ScrollValue(m_Rows[static_cast<size_t>(row)]); }, true, false, sizes);
    auto& place = IsCharacterList() ? *m_Res->m_ChLayoutObj : *m_Res->m_SubLayoutObj;
    const bool expected = m_Tab != Tab::LIMIT_EVENT || (HasOwnQuests() && !Event()->isClose);
    place.SetText(0, m_Rows.empty() && expected ? ComMes(common_NoStories) : "");
    SetTop(top);
}

void MenuQuest2::UpdateRows() {
    if (m_HasList) ShowRows(Top());
}

// --- Places in them, from the top down

float MenuQuest2::Top() const {
    auto* content = m_HasList && m_List ? m_List->ScrollSupport()->m_scrollRange.Get() : nullptr;
    return content ? content->AnchoredPosition().y : 0;
}
void MenuQuest2::SetTop(float top) {
    auto* support = m_HasList && m_List ? m_List->ScrollSupport() : nullptr;
    if (!support || !support->m_scrollRange) return;
    const float end = std::max(support->ContentHeight() - support->RangeSize().y, 0.0f);
    support->m_scrollRange->SetAnchoredPosition({0, std::clamp(top, 0.0f, end)});
    m_List->OnScroll();
    PlacePinnedBar();
}

float MenuQuest2::BarTop(int32_t folderId) const {
    float top = 0;
    for (auto& row : m_Rows) {
        if (row->m_PanelKind == ePanelKind::FOLDER &&
            static_cast<const Bar::sPanelData&>(*row).m_FolderData->folderId == folderId)
            return top;
        top += SizeOf(*row).y;
    }
    return 0;
}
float MenuQuest2::OpenHeight() const {
    float height = 0;
    for (auto& row : m_Rows)
        if (row->m_PanelKind != ePanelKind::FOLDER) height += SizeOf(*row).y;
    return height;
}

// So that any open folder can stand at the top of the list.
void MenuQuest2::MakeRoom(bool room) {
    m_List->SetTailMargineV(room ? m_List->ScrollSupport()->RangeSize().y - m_Titles[0]->Size().y : 0);
}

// --- Moves

Task MenuQuest2::ScrollTo(float top, Ease ease) {
    float rate = ease.rate;
    while (std::abs(top - Top()) > ease.tolerance) {
        const float before = Top();
        SetTop(before + (top - before) * rate);
        if (Top() == before) break;  // it lies beyond the list's end
        rate = std::min(rate + GameUpdate::GetFrameSec() * ease.growth, ease.highest);
        co_await NextFrame();
    }
    SetTop(top);
}

// The bars come in one after the other.
Task MenuQuest2::RollIn() {
    const auto isReady = [this] { return AllReady(m_Titles) && AllReady(m_Charas); };
    co_await Until(isReady);
    std::vector<Ref<Bar>> bars;
    const auto collect = [&bars](auto& forms) {
        for (auto& form : forms)
            if (form->FolderData() && form->UiObject()->GetActive()) bars.push_back(form.Get());
    };
    IsCharacterList() ? collect(m_Charas) : collect(m_Titles);
    std::ranges::sort(bars, {}, [](auto& bar) { return bar->FolderData()->listIndex; });
    for (auto& bar : bars) bar->UiObject()->SetInOutAnime("s_00", "s_00");
    for (size_t i = 0; i < bars.size(); ++i) {
        co_await NextFrame();
        if (bars[i]) bars[i]->UiObject()->SetInOutAnime("s_00", "e_00");
    }
}

QuestSelectPanelForm* MenuQuest2::SearchQuestPanelFormUserQuestId(int64_t userQuestId) const {
    const auto found = std::ranges::find_if(m_Panels, [&](auto& form) {
        auto quest = form->GetQuestData();
        return quest && quest->userQuestId == userQuestId && form->UiObject() && form->UiObject()->GetActive();
    });
    return found == m_Panels.end() ? nullptr : found->Get();
}
// The quests of the open folder come in or go one after the other.
Task MenuQuest2::RollPanels(const char* from, const char* to) {
    std::vector<Ref<GameUiObject>> panels;
    for (auto& row : m_Rows) {
        if (row->m_PanelKind == ePanelKind::FOLDER) continue;
        auto& quest = *static_cast<QuestSelectPanelForm::sPanelData&>(*row).m_QuestData;
        if (auto* form = SearchQuestPanelFormUserQuestId(quest.userQuestId)) panels.push_back(form->UiObject());
    }
    for (auto& panel : panels) panel->SetInOutAnime(from, from);
    for (size_t i = 0; i < panels.size(); ++i) {
        co_await NextFrame();
        if (panels[i]) panels[i]->SetInOutAnime(from, to);
    }
}

// While its quests pass below it, an open folder's bar is a second one over the list.
void MenuQuest2::PinBar(int32_t folderId) {
    const int32_t index = folderId < 0 ? -1 : FolderIndex(folderId);
    m_PinnedFolder = index < 0 ? -1 : folderId;
    m_PinnedBar->UiObject()->SetActive(index >= 0);
    if (index >= 0) {
        m_PinnedBar->FolderInfoUpdate(MakeBar(*Folders()[static_cast<size_t>(index)], index));
        PlacePinnedBar();
    }
    if (m_HasList) m_List->ForceUpdateCells();
}
void MenuQuest2::PlacePinnedBar() {
    if (m_PinnedFolder < 0) return;
    m_PinnedBar->RectTrans->SetAnchoredPosition({0, -std::max(BarTop(m_PinnedFolder) - Top(), 0.0f)});
}

// The folder comes to the top, and its quests roll out below it. Another one closes before.
Task MenuQuest2::OpenFolder(int32_t folderId) {
    if (m_OpenFolder >= 0 && FolderIndex(folderId) < FolderIndex(m_OpenFolder)) co_await RollPanels("s_01", "e_01");
    MakeRoom(true);
    co_await ScrollTo(BarTop(folderId), FOLDER_EASE);
    m_OpenFolder = folderId;
    m_Move = eMove::PANELS_IN;
    for (auto& form : m_Panels)
        for (auto* part : {form->PanelObj(), form->NoBattleObj(), form->LockObj(), form->AdvanceLockObj()})
            if (part) part->SetInOutAnime("s_00", "s_00");
    PinBar(folderId);
    ShowRows(0);
    const float top = BarTop(folderId);
    SetTop(top + OpenHeight());
    co_await ScrollTo(top, FOLDER_EASE);
    PinBar(-1);
    co_await RollPanels("s_00", "e_00");
    m_Move = eMove::NONE;
}

Task MenuQuest2::CloseFolder() {
    const float height = OpenHeight(), bar = BarTop(m_OpenFolder);
    PinBar(m_OpenFolder);
    co_await RollPanels("s_01", "e_01");
    m_Move = eMove::CLOSED;
    if (Top() < bar + height) co_await ScrollTo(bar + height, FOLDER_EASE);
    const float top = Top() - height;
    m_OpenFolder = -1;
    m_Move = eMove::NONE;
    PinBar(-1);
    ShowRows(top);
    // No room is left below the folders.
    float end = -m_List->ScrollSupport()->RangeSize().y;
    for (auto& row : m_Rows) end += SizeOf(*row).y;
    if (Top() > end) co_await ScrollTo(std::max(end, 0.0f), FOLDER_EASE);
    MakeRoom(false);
}

// The old bars go before those of the other difficulty come.
Task MenuQuest2::ChangeBars() {
    std::vector<Ref<GameUiObject>> leaving;
    const auto leave = [&leaving](auto& forms) {
        for (auto& form : forms)
            if (auto* part = form->UiObject(); part && part->GetActive())
                part->SetInOutAnime("e_00", "s_00"), leaving.push_back(part);
    };
    leave(m_Titles);
    leave(m_Panels);
    const auto gone = [&leaving] {
        return std::ranges::none_of(leaving, [](auto& part) { return part && part->ChkInOutAnimPlayingAll(); });
    };
    co_await Until(gone);
    SelectPart(0);
}

// The finished chapter closes; the one that it has opened comes with an effect, and opens.
Task MenuQuest2::PlayNewChapter() {
    const int32_t newest = Folders()[0]->mFolderId;
    const auto setHidden = [this](bool hidden) {
        for (auto& form : m_Titles) form->ChapterClearPerformanceFlg = hidden;
        UpdateRows();
    };
    setHidden(true);
    co_await CloseFolder();
    co_await ScrollTo(0, CHAPTER_EASE);
    const auto show = [setHidden] { setHidden(false); };
    co_await PlayEffect(m_ChapterClearRes->m_UiObject, "sw_anim_m_quest_panel_open_img_m_quest_titlebar_ef_b", show);
    co_await OpenFolder(newest);
    TellNews();
}

Task MenuQuest2::PlayEffect(Ref<GameUiObject> effect, std::string layer, std::function<void()> burst) {
    effect->SetActive(true);
    effect->SetInOutLayer(layer);
    effect->SetInOutAnime("s_00", "e_01");
    effect->SetSibilingLayerAnime(layer, "s_00", "e_01", false);
    const auto hasBurst = [effect, layer] {
        return !effect || !effect->ChkInOutAnimPlayingAll() ||
               effect->GetAnimeCount(layer) >= effect->GetAnimeLabelKeyFrame(layer, "s_01");
    };
    co_await Until(hasBurst);
    burst();
    const auto hasEnded = [effect] { return !effect || !effect->ChkInOutAnimPlayingAll(); };
    co_await Until(hasEnded);
    if (effect) effect->SetActive(false);
}
