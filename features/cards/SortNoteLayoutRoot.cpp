#include "features/cards/SortNoteLayoutRoot.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"

using Window = SortNoteLayoutRoot;

// --- The window

void SortNoteLayoutRootForm::ContInitStart() {
    if (!m_SortLayout || !m_SortLayout->RootLayout()) return;
    m_SortLayout->RootLayout()->SetTextureSlice("img_mw_sort_hd_sort", "img_mw_sort_hd_sort");
    m_SortLayout->RootLayout()->SetInOutLayer("root_mw_sort_note_set_mw_sort_unit");
    SortWindowForm::ContInitStart();
}

const std::vector<SortGroup>& SortNoteLayoutRootForm::Groups() const {
    using Group = SortGroup;
    static const std::vector<Group> GROUPS = {
        {&SortChoice::m_FilterFlag, Group::BITS, 0, FILTER_NUM + 1, Group::STYLE, {0, 1, 2, 3, 4, 5}},
        {&SortChoice::m_FilterTypeFlag, Group::BITS, 23, FILTER_TYPE_NUM + 1, Group::TYPE, {-1, 1, 2, 3, 4}},
        {&SortChoice::m_OugiSort, Group::ONE, 6, Window::eOugiType::NUM, Group::TEXT, {33, 34, 35}, 116},
        {&SortChoice::m_SortType, Group::ONE, 11, Window::eSortType::NUM, Group::TEXT, {22, 23}, 139}};
    return GROUPS;
}

SortChoice SortNoteLayoutRootForm::Remembered() const {
    return {.m_SortType = GameOption::m_NoteSortType,
            .m_OugiSort = GameOption::m_NoteOugiSort,
            .m_FilterFlag = GameOption::m_NoteSortFilter,
            .m_FilterTypeFlag = GameOption::m_NoteSortTypeFilter};
}
void SortNoteLayoutRootForm::Remember(const SortChoice& choice) {
    GameOption::m_NoteSortType = choice.m_SortType, GameOption::m_NoteOugiSort = choice.m_OugiSort;
    GameOption::m_NoteSortFilter = choice.m_FilterFlag, GameOption::m_NoteSortTypeFilter = choice.m_FilterTypeFlag;
}
void SortNoteLayoutRootForm::Opened() { GameSound::Instance()->PlaySeSys(eSeSys::WINDOW_OPEN); }

// --- The list

int32_t SortNoteLayoutRoot::GetSortType() { return GameOption::m_NoteSortType; }
std::string SortNoteLayoutRoot::GetSortTypeText() {
    const int32_t type = GetSortType();
    return type == eSortType::NO     ? GameMessage::GetComMes(common_NumberOrder)
           : type == eSortType::NAME ? GameMessage::GetComMes(common_SortType012)
                                     : "";
}

std::vector<int32_t> SortNoteLayoutRoot::GetReleasedIdList(int32_t last_release_chara) {
    std::vector<int32_t> list;
    for (int32_t i = 0; i < std::min(GameParam::m_ParamCharaMax, GameParam::PARAM_CHARA_MAX); ++i) {
        const ParamChara& chara = *GameParam::GetChara(i, false);
        const int32_t id = chara.GetParam(ParamChara::DATA_ID);
        if (id > last_release_chara) break;
        if (chara.GetParam(ParamChara::DICTIONALY_NO) > 0) list.push_back(id);
    }
    return list;
}

std::optional<std::vector<int32_t>> SortNoteLayoutRoot::GetNoteIdList(bool is_reverse, int32_t last_release_chara) {
    if (!Instance() || !Instance()->m_SortLayoutForm) return {};
    std::vector<int32_t> list = GetReleasedIdList(last_release_chara);
    std::erase_if(list, [](int32_t id) { return !IsFilterDbId(id); });
    SortId(list, is_reverse);
    return list;
}

bool SortNoteLayoutRoot::IsFilterDbId(int32_t id) {
    return SortNoteLayoutRootForm::Passes(id, {.m_OugiSort = GameOption::m_NoteOugiSort,
                                               .m_FilterFlag = GameOption::m_NoteSortFilter,
                                               .m_FilterTypeFlag = GameOption::m_NoteSortTypeFilter});
}
bool SortNoteLayoutRootForm::Passes(int32_t id, const SortChoice& choice) {
    const ParamChara& chara = *GameParam::GetCharaFromDataId(id);
    const auto has = [&](int32_t bits, int32_t bit) { return bits < 1 || (bit >= 0 && bit < 32 && (bits >> bit & 1)); };
    const bool ougi = chara.GetParam(ParamChara::OUGI_ID) > 0;
    return has(choice.m_FilterFlag, chara.GetParam(ParamChara::TYPE) - 1) &&
           has(choice.m_FilterTypeFlag, chara.GetParam(ParamChara::ATK_TYPE)) &&
           (choice.m_OugiSort == Window::eOugiType::ALL || ougi == (choice.m_OugiSort == Window::eOugiType::HAVE));
}

void SortNoteLayoutRoot::SortId(std::vector<int32_t>& id_list, bool is_reverse) {
    const int32_t type = GetSortType();
    if (type == eSortType::NAME) SortNoteLayoutRootForm::SortId(id_list, eSortType::NO, is_reverse);
    SortNoteLayoutRootForm::SortId(id_list, type, is_reverse);
}

void SortNoteLayoutRootForm::SortId(std::vector<int32_t>& id_list, int32_t type, bool is_reverse) {
    const auto chara = [](int32_t id) { return GameParam::GetCharaFromDataId(id); };
    if (type == Window::eSortType::NO)
        std::ranges::stable_sort(id_list, {},
                                 [&](int32_t id) { return chara(id)->GetParam(ParamChara::DICTIONALY_NO); });
    if (type == Window::eSortType::NAME)
        std::ranges::stable_sort(id_list, {}, [&](int32_t id) {
            auto* person = chara(id)->GetPerson();
            return person ? person->m_NameKana : std::string();
        });
    if (is_reverse) std::ranges::reverse(id_list);
}
