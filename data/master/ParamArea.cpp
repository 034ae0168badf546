/*
 * Loads the tables of the dispatch town into the pools of GameParam and guards access to the rank
 * data of an area. Plain tables go in by position, row after row, whereas rank and store limit
 * rows name their area by data id, so the area cells have to be loaded first. No loader here adds
 * slots to a pool, so the pools need their size beforehand.
 */
#include "data/master/ParamArea.h"

#include "data/master/GameParam.h"

// A rank cell that was not loaded reads -1, unlike a rank or item out of range, which reads 0 in
// GetLvUpParam.
void ParamArea::SetClear() {
    ParamRecord::SetClear();
    for (auto& rank : m_LvUpParam) rank.fill(-1);
}

namespace {
bool IsRank(int32_t rank) { return rank >= 0 && rank < ParamArea::AREA_LEVEL_MAX; }
}  // namespace

int32_t ParamArea::GetLvUpParam(int32_t rank, int32_t item) const {
    return IsRank(rank) && item >= 0 && item < PARAM_LEVUP_ITEM_NUM ? m_LvUpParam[rank][item] : 0;
}
void ParamArea::SetLvUpParam(int32_t rank, int32_t item, int32_t param) {
    if (IsRank(rank) && item >= 0 && item < PARAM_LEVUP_ITEM_NUM) m_LvUpParam[rank][item] = param;
}
// Appends without a check for duplicates. The store comes first here, the rank second, the reverse
// of their order in a table row.
void ParamArea::SetStoreLimitParam(int32_t store_id, int32_t rank) {
    if (IsRank(rank)) m_StoreLimitParam[rank].push_back(store_id);
}
// True if a store opens at exactly this rank; lower ranks are not looked at.
bool ParamArea::IsUnlockStore(int32_t rank) const { return IsRank(rank) && !m_StoreLimitParam[rank].empty(); }

namespace {
// Row r fills slot r + 1; what finds no slot or is no whole row is left out.
template <class T>
void FillRows(std::vector<T>& pool, std::span<const int32_t> cells) {
    // With a width of 10, 25 cells fill slots 1 and 2 and the last five are dropped.
    constexpr size_t width = T::PARAM_ITEM_NUM;
    for (size_t row = 0; (row + 1) * width <= cells.size() && row + 1 < pool.size(); ++row)
        for (size_t i = 0; i < width; ++i) pool[row + 1].SetParam(static_cast<int32_t>(i), cells[row * width + i]);
}
template <class F>
void ForRows(std::span<const int32_t> cells, size_t width, F take) {
    // `take` gets all the remaining cells, not just one row, and must read only the first `width`
    // of them.
    for (; cells.size() >= width; cells = cells.subspan(width)) take(cells);
}
}  // namespace

void AreaDataBase::SetList(std::span<const int32_t> cells) { FillRows(GameParam::m_ParamArea, cells); }
void AreaDataBase::SetList(std::span<const std::string> texts) {
    for (size_t i = 0; i < texts.size() && i + 1 < GameParam::m_ParamArea.size(); ++i)
        GameParam::m_ParamArea[i + 1].SetAreaUnlockContent(texts[i]);
}
void AreaRankDatabase::SetList(std::span<const int32_t> cells) {
    // A row is the area id, the rank and then the level-up items in enum order.
    ForRows(cells, 2 + ParamArea::PARAM_LEVUP_ITEM_NUM, [](auto row) {
        for (int32_t i = 0; i < ParamArea::PARAM_LEVUP_ITEM_NUM; ++i)
            GameParam::GetAreaFromDataId(row[0])->SetLvUpParam(row[1], i, row[2 + i]);
    });
}
void AreaStoreLimitDatabase::SetList(std::span<const int32_t> cells) {
    // SetStoreLimitParam only appends, so loading the table again without this would list each
    // store twice.
    for (auto& area : GameParam::m_ParamArea)
        for (auto& stores : area.m_StoreLimitParam) stores.clear();
    ForRows(cells, 3, [](auto row) { GameParam::GetAreaFromDataId(row[0])->SetStoreLimitParam(row[2], row[1]); });
}
void AreaTrouble::SetList(std::span<const int32_t> cells) { FillRows(GameParam::m_ParamTrouble, cells); }
void AreaTrouble::SetList(std::span<const std::string> texts) {
    // Texts come in pairs: 0 and 1 go to slot 1, 2 and 3 to slot 2. An odd last text is ignored.
    for (size_t i = 0; i + 1 < texts.size() && i / 2 + 1 < GameParam::m_ParamTrouble.size(); i += 2) {
        GameParam::m_ParamTrouble[i / 2 + 1].SetTroubleName(texts[i]);
        GameParam::m_ParamTrouble[i / 2 + 1].SetEnemySelifu(texts[i + 1]);
    }
}
void StoreDataBase::SetList(std::span<const int32_t> cells) { FillRows(GameParam::m_ParamTennant, cells); }
void StoreDataBase::SetList(std::span<const std::string> texts) {
    for (size_t i = 0; i < texts.size() && i + 1 < GameParam::m_ParamTennant.size(); ++i)
        GameParam::m_ParamTennant[i + 1].SetTennantName(texts[i]);
}
