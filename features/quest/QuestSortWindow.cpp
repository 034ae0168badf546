#include "features/quest/QuestSortWindow.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "framework/screen/MenuMan.h"
#include "scenes/GameSceneBase.h"
#include "ui/UiButtonAnimeBase.h"

using Form = QuestSortLayoutForm;
using Data = Form::FilterData;
using Btn = eUiBtnType_;

// --- The choice

Data Data::FromOptions() {
    Data data;
    const int32_t names = GameOption::m_CharaQuestNameFilter;
    for (int32_t i = eFilter::ALL; i < eFilter::NUM; ++i)
        data.filterFlg[static_cast<size_t>(i)] = names < 2 ? i == eFilter::ALL : (names >> i & 1) != 0;
    data.sort = GameOption::m_CharaQuestSortType;
    data.alignmentSequence = GameOption::m_CharaQuestAlignmentSequence;
    return data;
}
void Data::Keep() const {
    int32_t names = 1;
    for (int32_t i = eFilter::A_K; i < eFilter::NUM && !filterFlg[eFilter::ALL]; ++i)
        names |= filterFlg[static_cast<size_t>(i)] << i;
    GameOption::m_CharaQuestNameFilter = names;
    GameOption::m_CharaQuestSortType = sort;
    GameOption::m_CharaQuestAlignmentSequence = alignmentSequence;
    GameOption::ContSave();
}

bool Data::Shows(int32_t partId) const {
    constexpr int32_t FIRST_PART = 11;
    const int32_t group = partId - FIRST_PART + eFilter::A_K;
    return filterFlg[eFilter::ALL] ||
           (group >= eFilter::A_K && group < eFilter::NUM && filterFlg[static_cast<size_t>(group)]);
}

MenuQuest2Types::Folders Data::Shown(const MenuQuest2Types::sUserDifficultyList& characters) const {
    MenuQuest2Types::Folders all;
    for (auto& part : characters.userQuestPartList)
        if (Shows(part->mPartId)) {
            auto& folders = part->userQuestFolderList;
            all.insert(all.begin(), folders.begin(), folders.end());
        }
    return all;
}

MenuQuest2Types::Folders Data::CharaQuestQuestSort(const MenuQuest2Types::sUserDifficultyList& characters) const {
    auto all = Shown(characters);
    std::ranges::stable_sort(all, [this](auto& a, auto& b) {
        return alignmentSequence == eAlignmentSequence::UP ? a->mFolderId < b->mFolderId : a->mFolderId > b->mFolderId;
    });
    return all;
}

MenuQuest2Types::Folders Data::Sorted(const MenuQuest2Types::sUserDifficultyList& characters) const {
    const auto before = [this](auto& a, auto& b) {
        if (sort == eSort::INTIMACY) {
            const auto bond = [](auto& folder) {
                const auto* person = GameParam::GetPersonFromDataIdOrNull(folder->backImgId);
                return person ? std::pair<int64_t, int64_t>{person->m_KizunaLevelNow, person->m_KizunaPointNow}
                              : std::pair<int64_t, int64_t>{-1, 0};
            };
            if (bond(a) != bond(b)) return bond(a) > bond(b);
            if (a->createDt != b->createDt) return a->createDt < b->createDt;
        } else if (a->createDt != b->createDt) {
            return b->createDt < a->createDt;
        }
        return a->mFolderId > b->mFolderId;
    };
    MenuQuest2Types::Folders all = Shown(characters);
    // The server's groups are by name, in each the last one first.
    if (sort != eSort::NAME) std::ranges::sort(all, before);
    if (alignmentSequence == eAlignmentSequence::UP) std::ranges::reverse(all);
    return all;
}

// --- The window

const std::vector<SortGroup>& Form::Groups() const {
    static const std::vector<SortGroup> GROUPS = {
        {&SortChoice::m_FilterFlag, SortGroup::BITS, 1, 5, SortGroup::TEXT, {}, 0, {}, {15, 182, 183, 184, 185}},
        {&SortChoice::m_SortType, SortGroup::ONE, 12, 3, SortGroup::TEXT, {}}};
    return GROUPS;
}

SortChoice Form::Remembered() const {
    const auto data = GetFilterDataFunc();
    SortChoice choice{.m_SortType = data.sort};
    for (int32_t i = eFilter::A_K; i < eFilter::NUM; ++i)
        choice.m_FilterFlag |= data.filterFlg[static_cast<size_t>(i)] << (i - eFilter::A_K);
    return choice;
}

void Form::ContInitStart() {
    auto* window = m_SortLayout ? m_SortLayout->RootLayout() : nullptr;
    if (!window) return;
    window->SetInOutLayer("root_mw_sort_quest_set_mw_sort_quest");
    SortWindowForm::ContInitStart();
    window->SetRaycastTarget("layer", true, "img_c_win_scr_bk");
    for (auto [button, text] : {std::pair{Btn::Btn01, 15},
                                {Btn::Btn02, 182},
                                {Btn::Btn03, 183},
                                {Btn::Btn04, 184},
                                {Btn::Btn05, 185},
                                {Btn::Btn12, 187},
                                {Btn::Btn13, 188},
                                {Btn::Decide, 8},
                                {Btn::Cancel, 5}})
        window->SetBtnText(button, GameMessage::GetUiMes(text));
    window->SetBtnText(Btn::Btn14, GameMessage::GetComMes(common_SortType017));
    for (auto choice : {Btn::Btn01, Btn::Btn02, Btn::Btn03, Btn::Btn04, Btn::Btn05, Btn::Btn12, Btn::Btn13, Btn::Btn14})
        window->GetButton(choice)->SetOnClickSeReq(eSeSys::TAB_SELECT);
    SetAnimInReq();
    GameSound::Instance()->PlaySeSys(eSeSys::OPEN);
}

void Form::Decide() {
    auto data = GetFilterDataFunc();
    data.sort = static_cast<int16_t>(m_SortType);
    data.filterFlg[eFilter::ALL] = m_FilterFlag == 0;
    for (int32_t i = eFilter::A_K; i < eFilter::NUM; ++i)
        data.filterFlg[static_cast<size_t>(i)] = (m_FilterFlag >> (i - eFilter::A_K) & 1) != 0;
    if (FilterChangeFunc) FilterChangeFunc(data);
    SortWindowForm::Decide();
}
bool Form::IsWindowClose() const {
    return m_Closing && m_SortLayout && m_SortLayout->RootLayout()->ChkInOutAnimOutComp();
}

// --- The menu

void MenuQuestSelectCharaSort::FormInsert() {
    m_SortForm = FormCreate<QuestSortLayoutForm>();
    m_SortForm->FilterChangeFunc = FilterChange;
    m_SortForm->GetFilterDataFunc = GetSortDataFunc ? GetSortDataFunc : &Data::FromOptions;
    m_SortForm->SetResBase(m_SortRes);
    JobAdd([this] {
        if (m_Finished || !m_SortForm->IsWindowClose()) return;
        Ptr<MenuBase> held = this;
        PrevFunc ? PrevFunc() : Release();
    });
}
void MenuQuestSelectCharaSort::Release() {
    m_Finished = true;
    if (auto stack = MenuMan::FindStackType<MenuQuestSelectCharaSortStack>()) MenuMan::MenuStackPop(stack);
}
