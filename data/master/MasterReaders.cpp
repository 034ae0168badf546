/*
 * Pairs each master file's name with a closure that reads it into the stores of GameParam and
 * EffectParam. The factory functions only capture references to those stores and read nothing
 * until the closure gets its table. Number readers have the table's size checked, then copy cells
 * by position or by a key in the row; text readers take line after line, so the order of their
 * fields is the layout of the file. Several closures build on what others left: the battle-item
 * skills need s_SkillParamNum, the spine effects need the list of spines, and named texts need the
 * records made from numbers.
 */
#include "data/master/MasterReaders.h"

#include <algorithm>

#include "data/master/EffectParam.h"
#include "data/master/GameParam.h"
#include "data/master/GameParamExSkill.h"
#include "data/master/GameParamSpine.h"
#include "data/master/LegionParam.h"
#include "data/master/MasterFiles.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"
#include "data/master/PvPParam.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace {
using Ints = std::function<void(const IntTable&)>;
using Text = std::function<void(TextTable&)>;

// Where BattleItemSkills and SkillTexts(true) begin in m_ParamSkill. It has to hold the count of
// the skills before they run; while it is 0 they would write over the pool from its first record.
int32_t s_SkillParamNum = 0;  // the battle-item skills stand behind the skills

// What a table has too much or does not fit is left out, and said once.
void Surplus(const std::string& file, const std::string& what) { LogWarning(file + ": " + what + " is left out"); }

// ParamEnemy has its width under another name. With `if constexpr` a type needs only the constant
// that its own branch names.
template <class T>
constexpr int32_t WidthOf() {
    if constexpr (std::is_same_v<T, ParamEnemy>)
        return ParamEnemy::PARAM_ENEMY_ITEM_NUM;
    else
        return T::PARAM_ITEM_NUM;
}

// ---- Number tables

// Row r fills record `first` + r.
template <class T>
void FillRecords(const IntTable& table, std::span<const int32_t> cells, std::vector<T>& pool, int32_t first) {
    // Cuts the cells into rows of the record's width and allows a short last one: 25 cells at a
    // width of 10 reach SetRow as 10, 10 and 5. The callers decide beforehand whether a short row
    // is acceptable. The first row beyond the pool ends the filling, so the warning comes once.
    size_t record = static_cast<size_t>(first);
    for (size_t width = WidthOf<T>(); !cells.empty(); cells = cells.subspan(std::min(width, cells.size())), ++record) {
        if (record >= pool.size())
            return Surplus(table.file, "what stands behind row " + std::to_string(pool.size() - first));
        pool[record].SetRow(cells.first(std::min(width, cells.size())));
    }
}
template <class T>
Ints Records(std::vector<T>& pool, int32_t* count = nullptr) {
    // The closure keeps a reference, so the pool itself must outlive it. Rows throws on a bad
    // header before the count or a record is touched. The count is capped at the pool: 120 rows
    // for 100 records give 100.
    return [&pool, count](const IntTable& table) {
        auto cells = table.Rows(WidthOf<T>());
        if (count) *count = std::min(table.header, static_cast<int32_t>(pool.size()));
        FillRecords(table, cells, pool, 0);
    };
}
Ints BattleItemSkills() {
    return [](const IntTable& table) {
        auto cells = table.Rows(ParamSkill::PARAM_ITEM_NUM);
        // The range is half open: behind 500 skills, 40 rows give a minimum of 500 and a maximum
        // of 540, unless PARAM_SKILL_MAX is lower. Both are set from the header, before the rows
        // are copied.
        GameParam::m_BtlItemSkillListMin = s_SkillParamNum;
        GameParam::m_BtlItemSkillListMax = std::min(s_SkillParamNum + table.header, GameParam::PARAM_SKILL_MAX);
        FillRecords(table, cells, GameParam::m_ParamSkill, s_SkillParamNum);
    };
}
Ints Enemies() {
    return [](const IntTable& table) {
        // The last row may end early.
        constexpr int64_t width = ParamEnemy::PARAM_ENEMY_ITEM_NUM;
        const int64_t cells = static_cast<int64_t>(table.cells.size());
        // Rows is called here only to throw. Three announced rows need more than two full rows of
        // cells; with fewer, Rows is sure to fail as well. The 64-bit width keeps the products
        // from overflowing.
        if (table.header < 0 || cells <= (table.header - 1) * width) table.Rows(width);
        GameParam::m_ParamEnemyMax = std::min(table.header, GameParam::PARAM_ENEMY_MAX);
        FillRecords(table, table.cells.first(static_cast<size_t>(std::min(cells, table.header * width))),
                    GameParam::m_ParamEnemy, 0);
    };
}
template <size_t W>
void FillRows(const IntTable& table, std::vector<std::array<int32_t, W>>& rows) {
    // The store keeps its size, and cells are placed by their running number: at a width of 4,
    // cell 9 goes to row 2, column 1. Store rows that the table does not reach keep their values.
    auto cells = table.Rows(W);
    for (size_t i = 0; i < cells.size(); ++i) {
        if (i / W >= rows.size()) return Surplus(table.file, "what stands behind row " + std::to_string(rows.size()));
        rows[i / W][i % W] = cells[i];
    }
}
template <size_t W>
Ints SizedRows(std::vector<std::array<int32_t, W>>& rows) {
    return [&rows](const IntTable& table) {
        // Checks the header before it sizes the store, so a negative or exaggerated number of rows
        // throws while the old rows are still there. After that the old content is dropped and
        // replaced.
        table.Rows(W);
        rows.assign(table.header, {});
        FillRows(table, rows);
    };
}
template <size_t W>
Ints FixedRows(std::vector<std::array<int32_t, W>>& rows) {
    return [&rows](const IntTable& table) { FillRows(table, rows); };
}
Ints EquipLevels() {
    return [](const IntTable& table) {
        SizedRows(GameParam::m_EquipStrDataList)(table);
        // These two run after the list has been replaced, so that whatever they take from it
        // belongs to the new table.
        GameParam::InitEquipRaritlyNum();
        GameParam::InitEquipLevelMax();
    };
}
// The first cell of each row says which row of the store it is.
template <size_t W>
void FillKeyedRows(const IntTable& table, std::vector<std::array<int32_t, W>>& rows) {
    // W counts the cells without the key, so a row is W + 1 wide. A key outside the store costs
    // only its own row and reading goes on. Of two rows with the same key the later one wins, and
    // store rows without a key in the table stay as they are.
    auto cells = table.Rows(W + 1);
    for (size_t i = 0; i < cells.size(); i += W + 1) {
        const int32_t key = cells[i];
        if (key < 0 || key >= static_cast<int32_t>(rows.size()))
            Surplus(table.file, "the row of " + std::to_string(key));
        else
            std::copy_n(cells.begin() + static_cast<ptrdiff_t>(i) + 1, W, rows[key].begin());
    }
}
template <size_t W>
Ints KeyedRows(std::vector<std::array<int32_t, W>>& rows) {
    return [&rows](const IntTable& table) { FillKeyedRows(table, rows); };
}
Ints SoulBoard() {
    return [](const IntTable& table) {
        // The header is checked before it sets the size of the list; the list has to be prepared
        // before the keyed rows are copied, because FillKeyedRows does not enlarge it.
        table.Rows(GameParam::eSoulBoardItem::NUM + 1);
        GameParam::InitSetSoulBoardDataList(table.header + 1);
        FillKeyedRows(table, GameParam::m_SoulBoardDataList);
    };
}
Ints PlayerLevels() {
    return [](const IntTable& table) {
        constexpr int32_t width = GameParam::ePlayerLevelListItem::NUM + 1;
        auto cells = table.Rows(width);
        // Takes the key of the last row as the highest level, which relies on rows in ascending
        // order: with 20 cells at a width of 5 it is cell 15. An empty table gives 0.
        const int32_t max = cells.empty() ? 0 : cells[cells.size() - width];
        // Levels without a row of their own are possible, but not any number of them.
        if (max < 0 || max > 100000) table.Fail("the highest level is " + std::to_string(max));
        GameParam::SetPlayerLevelParam(max);
        FillKeyedRows(table, GameParam::m_PlayerLevelList);
    };
}
Ints LevelCaps() {
    return [](const IntTable& table) {
        constexpr int32_t columns = GameParam::eCharaLimitBreakItem::NUM;
        for (auto cells = table.Rows(columns + 2); !cells.empty(); cells = cells.subspan(columns + 2)) {
            auto& list = GameParam::m_UnitLevelMaxList;
            // Two keys, rarity and number of limit breaks, lead each row. The order of the tests
            // matters: list[0] is looked at only after the rarity has been found inside the list,
            // which proves that the list is not empty.
            if (cells[0] < 0 || cells[0] >= static_cast<int32_t>(list.size()) || cells[1] < 0 ||
                cells[1] >= static_cast<int32_t>(list[0].size()))
                Surplus(table.file,
                        "rarity " + std::to_string(cells[0]) + " with " + std::to_string(cells[1]) + " limit breaks");
            else
                std::copy_n(cells.begin() + 2, columns, list[cells[0]][cells[1]].begin());
        }
    };
}
Ints ItemSales() {
    return [](const IntTable& table) {
        // The header is not used here; the number of rows follows from the cells, four to a row. A
        // remainder therefore means a cut file and throws before any price is cleared.
        if (table.cells.size() % 4) table.Fail("the last price is cut");
        // Clears the prices of all items first, so those of an earlier load do not remain, even
        // for items that the new table leaves out.
        for (auto& item : GameParam::m_ParamItem) item.m_SellParam.clear();
        for (size_t i = 0; i < table.cells.size(); i += 4) {
            const int32_t* row = &table.cells[i];
            if (ParamItem* item = row[0] < 0 ? nullptr : GameParam::GetItemFromDataIdOrNull(row[0]))
                item->SetSellParam(row[1], row[2], row[3]);
            else
                Surplus(table.file, "the price of item " + std::to_string(row[0]));
        }
    };
}
// For tables whose header does not count rows: setList gets the cells of all whole rows as one
// flat span and has to divide them itself.
Ints Cells(int32_t width, void (*setList)(std::span<const int32_t>)) {
    return [=](const IntTable& table) { setList(table.WholeRows(width)); };
}
Ints BattleConstants() {
    return [](const IntTable& table) {
        auto cells = table.Rows(1);
        GameParam::m_BtlOtherDataList.assign(cells.begin(), cells.end());
    };
}
Ints BackgroundColours() {
    return [](const IntTable& table) {
        auto cells = table.Rows(1);
        // The header counts single cells here, not pairs. Of five cells the first four make two
        // pairs and the fifth is passed over.
        for (size_t i = 0; i + 1 < cells.size(); i += 2) GameParam::SetBgCCData(cells[i], cells[i + 1]);
    };
}
Ints Spines() {
    return [](const IntTable& table) {
        constexpr int32_t kinds = GameParamSpine::eKindType::NUM, values = GameParamSpine::eParamItem::NUM;
        auto cells = table.Rows(1 + kinds * values);
        // The spines are made anew, so effect strings set on the old ones are gone and
        // SpineEffects has to run after this.
        GameParam::m_ParamSpine.clear();
        for (int32_t row = 0; row < table.header; ++row, cells = cells.subspan(1 + kinds * values)) {
            GameParamSpine& spine = GameParam::m_ParamSpine.emplace_back(row);
            spine.SetSpineId(cells[0]);
            // Behind the id the values lie kind by kind. If a kind had 3 values, i = 7 would be
            // kind 2, value 1.
            for (int32_t i = 0; i < kinds * values; ++i) spine.SetParam(i / values, i % values, cells[1 + i]);
        }
    };
}
// Records by their row's place, made when there is none.
template <class T>
Ints Keyed(std::map<int32_t, T>& records) {
    return [&records](const IntTable& table) {
        constexpr size_t width = T::PARAM_ITEM_NUM;
        auto cells = table.Rows(width);
        constexpr bool fresh = std::is_same_v<T, ParamTrait> || std::is_same_v<T, ParamCharaTrait>;
        // Only the two trait types are brought to exactly the table's rows: a header of 3 keeps
        // rows 0 to 2, and these are cleared before filling. For other types, records behind the
        // last row stay.
        if constexpr (fresh) records.erase(records.lower_bound(table.header), records.end());
        for (int32_t row = 0; !cells.empty(); ++row, cells = cells.subspan(width)) {
            // try_emplace leaves an existing record in place and makes one only for a new row, so
            // pointers to records stay valid. The end is a good hint because new rows come in
            // ascending order.
            T& record = records.try_emplace(records.end(), row)->second;
            if constexpr (fresh) record.SetClear();
            for (size_t i = 0; i < width; ++i) record.SetParam(static_cast<int32_t>(i), cells[i]);
        }
        // Clears the cache of every boss in the map, including those without a row in this table.
        if constexpr (std::is_same_v<T, ParamPvPBossChara>)
            for (auto& [row, boss] : records) boss.ClearCache();
    };
}
template <class T>
Ints Named(std::vector<T>& records) {
    // Starts from an empty list, so the number of records follows from the cells alone and their
    // texts are empty until NamedTexts fills them.
    return [&records](const IntTable& table) {
        records = NamedColumns<T>::CreateAndInit({}, table.WholeRows(NamedColumns<T>::INTS), {});
    };
}
Ints RewardLineup() {
    return [](const IntTable& table) {
        GameParam::m_ParamPvPRewardLineupBuf = PvPParamRewardLineup::CreateAndInit(table.WholeRows(4));
    };
}

// ---- Text tables

template <class T>
using Field = std::function<void(T&, TextTable&)>;
template <class T>
using Fields = std::vector<Field<T>>;

template <class T>
Field<T> Line(std::string T::*field) {
    return [field](T& record, TextTable& table) { record.*field = table.Line(); };
}
template <class T>
Field<T> Block(std::string T::*field, bool ignoreFirstNewLine = false) {
    return [=](T& record, TextTable& table) { table.Block(record.*field, ignoreFirstNewLine); };
}
// The fallback is a member of the same record, so its own field must stand earlier in the list of
// fields; otherwise an old or empty value is copied.
template <class T>
Field<T> Group(std::string T::*field, std::string T::*otherwise) {
    return [=](T& record, TextTable& table) { table.Group(record.*field, record.*otherwise); };
}
// Takes a line and drops it. Without it each later field would read the line meant for the one
// before.
template <class T>
Field<T> Skip() {
    return [](T&, TextTable& table) { table.Line(); };
}
// Four fields, each of which takes at least one line; SkillTexts passes the same 4 to Count.
#define DESCRIPTION(T) \
    { Line(&T::m_DataName), Line(&T::m_Name), Block(&T::m_Content), Line(&T::m_ShortContent) }

template <class T>
void FillTexts(TextTable& table, std::vector<T>& pool, const Fields<T>& fields, int32_t first, int32_t count) {
    // Records that find no slot are read all the same, to see the rest of the text.
    T spare = pool.front();
    // With 103 texts for a pool of 100, the warning comes once, at text 100, and the last three go
    // to the spare record. The spare is a copy of the first record, so the pool must not be empty.
    for (int32_t i = 0; i < count; ++i) {
        const size_t record = static_cast<size_t>(first) + static_cast<size_t>(i);
        if (record == pool.size()) Surplus(table.file, "what stands behind text " + std::to_string(i));
        for (auto& field : fields) field(record < pool.size() ? pool[record] : spare, table);
    }
}
template <class T>
Text Texts(std::vector<T>& pool, Fields<T> fields) {
    return [&pool, fields](TextTable& table) {
        FillTexts(table, pool, fields, 0, table.Count(static_cast<int32_t>(fields.size())));
    };
}
// Counts the records from 0 on: one more than it says, or as many when the text ends there.
template <class T>
Text TextsFromZero(std::vector<T>& pool, Fields<T> fields) {
    return [&pool, fields](TextTable& table) {
        // If the text says 10, records 0 to 9 are read, and record 10 too when text is left and
        // the pool has room for it.
        const int32_t count = table.Count(static_cast<int32_t>(fields.size()));
        FillTexts(table, pool, fields, 0, count);
        if (!table.IsEnd() && count < static_cast<int32_t>(pool.size())) FillTexts(table, pool, fields, count, 1);
    };
}
Text SkillTexts(bool battleItems) {
    // s_SkillParamNum is a global and not captured, so its value is taken when the text is read,
    // not when the list of files is built.
    return [=](TextTable& table) {
        FillTexts<ParamSkill>(table, GameParam::m_ParamSkill, DESCRIPTION(ParamSkill),
                              battleItems ? s_SkillParamNum : 0, table.Count(4));
    };
}
Field<ParamPerson> Column(int32_t item) {
    return [item](ParamPerson& person, TextTable& table) { person.SetParam(item, table.Number()); };
}
Field<ParamPerson> Mvp(size_t type) {
    return [type](ParamPerson& person, TextTable& table) { table.Block(person.m_MvpText[type], false); };
}
Text Persons() {
    // The fields follow the order of the lines in the file. Moving one, or leaving one out, shifts
    // everything behind it.
    return Texts(GameParam::m_ParamPerson,
                 {Column(0), Line(&ParamPerson::m_FullName), Line(&ParamPerson::m_NameKana), Column(1),
                  Line(&ParamPerson::m_VoiceActor), Block(&ParamPerson::m_FirstText), Column(2),
                  [](ParamPerson& person, TextTable& table) { person.SetVoiceFileName(std::string(table.Line())); },
                  Column(3), Mvp(0), Mvp(1), Mvp(2), Column(4)});
}

// A new list of so many entries as the text says.
template <class T, class F>
Text List(std::vector<T>& list, int32_t linesEach, F read) {
    // The entries are read into a list of their own and moved over at the end, so a FormatError
    // halfway leaves the old list whole.
    return [&list, linesEach, read](TextTable& table) {
        std::vector<T> entries(table.Count(linesEach));
        for (T& entry : entries) read(entry, table);
        list = std::move(entries);
    };
}
Text LineList(std::vector<std::string>& list) {
    return List(list, 1, [](std::string& line, TextTable& table) { line = table.Line(); });
}
template <size_t W>
Text LineRows(std::vector<std::array<std::string, W>>& rows) {
    return List(rows, W, [](auto& row, TextTable& table) {
        for (auto& cell : row) cell = table.Line();
    });
}
Text SpineOthers() {
    return [](TextTable& table) {
        LineRows(GameParam::m_SpineOtherDataList)(table);
        // The second list repeats the first as numbers, row by row and cell by cell; a text that
        // is no number becomes 0.
        GameParam::m_SpineOtherDataListSub.clear();
        for (auto& texts : GameParam::m_SpineOtherDataList) {
            auto& row = GameParam::m_SpineOtherDataListSub.emplace_back();
            for (size_t i = 0; i < texts.size(); ++i) row[i] = ParseInt(texts[i], 0);
        }
    };
}
Text Effects() {
    return List(EffectParam::Table, 4, [](EffectParam& effect, TextTable& table) {
        effect.m_EffId = table.Number();
        // The path is joined from two lines: "ui" and "flash" give "ui/flash".
        effect.m_PrefabPath = table.Line();
        (effect.m_PrefabPath += "/") += table.Line();
        effect.m_GachaFg = table.Line() == "ON";
    });
}
Text HeatMovies() {
    return List(GameParam::m_ParamHeatMovie, 4, [](ParamHeatMovie& movie, TextTable& table) {
        movie.m_SkillTexNo = table.Number();
        movie.m_MovieNameM = table.Line();
        movie.m_MovieNameF = table.Line();
        movie.m_QteNum = table.Number();
    });
}
Text SkillContexts() {
    return List(GameParam::m_ParamSkillContextsList, 2, [](ParamSkillContext& context, TextTable& table) {
        context.SetTypeId(table.Number());
        context.SetParam(ParamSkillContext::eParam::LEVEL_UP_CONTEXT, std::string(table.Line()));
    });
}
Text Music() {
    return List(GameParam::m_BgmIDList, 4, [](GameParam::BgmID& bgm, TextTable& table) {
        bgm.id = table.NumberOr(0);
        bgm.btl_id = table.NumberOr(0);
        bgm.bgm_filename = table.Line();
        // The fourth line is not stored, but it has to be taken so that the next entry starts at
        // its own id.
        table.Line();
    });
}
Text SpineBlends() {
    return List(GameParam::m_SpineAnimBrendList, 1, [](GameParamSpineBrend& blend, TextTable& table) {
        auto parts = Split(table.Line(), ',');
        // A line that is too short or has no number in front leaves its entry at the defaults; the
        // entry still counts, so the positions of later ones do not shift. The fourth part is in
        // thousandths: 250 becomes 0.25.
        if (parts.size() < 4) return Surplus(table.file, "a line with too few parts");
        if (!ParseInt(parts[0])) return;
        blend = {parts[0], parts[1], parts[2], static_cast<float>(ParseInt(parts[3], 0)) * 0.001f};
    });
}
Text SpineEffects() {
    return [](TextTable& table) {
        for (int32_t count = table.Count(); count > 0; --count) {
            const std::string_view line = table.Line();
            const size_t comma = line.find(',');
            // Without a comma, substr takes the whole line as the id. Lines without a number in
            // front are passed over silently, as are ids that no spine has. Of several spines with
            // the same id only the first gets the effect.
            const auto id = ParseInt(line.substr(0, comma));
            if (!id) continue;
            if (comma == line.npos || !GameParamSpineEff::IsValid(line.substr(comma + 1))) {
                Surplus(table.file, "a damaged effect of model " + std::to_string(*id));
                continue;
            }
            for (auto& spine : GameParam::m_ParamSpine)
                if (spine.m_SpineId == *id) {
                    spine.SetEffectDataString(std::string(line.substr(comma + 1)));
                    break;
                }
        }
    };
}
// `least` or two texts for each record.
Text Pairs(int32_t least, void (*setList)(std::span<const std::string>)) {
    return [=](TextTable& table) {
        // With `least` 1 and a count of 3, three lines must be there and up to six are taken. With
        // 2 the loop for optional lines has nothing to do. setList gets one flat list.
        const auto count = static_cast<size_t>(table.Count(least));
        std::vector<std::string> texts(count * static_cast<size_t>(least));
        for (std::string& text : texts) text = table.Line();
        while (texts.size() < 2 * count && !table.IsEnd()) texts.emplace_back(table.Line());
        setList(texts);
    };
}
Text Hostesses() {
    return [](TextTable& table) {
        const int32_t count = table.Count(4);
        ParamSalonHostess spare(0);
        // Ids count from 1. An unknown hostess is read into the spare one, so that the next finds
        // her own four lines.
        for (int32_t id = 1; id <= count; ++id) {
            ParamSalonHostess* hostess = GameParam::GetSalonHostess(id);
            if (!hostess) Surplus(table.file, "the text of hostess " + std::to_string(id));
            if (!hostess) hostess = &spare;
            hostess->SetName(std::string(table.Line()));
            hostess->SetNoBlinkAnimIdArray(table.Line());
            hostess->SetNoBlinkSkinIdArray(table.Line());
            hostess->SetSoundFile(std::string(table.Line()));
        }
    };
}
Text TraitTexts() {
    return [](TextTable& table) {
        const int32_t count = table.Count(2);
        ParamTrait spare;
        for (int32_t row = 0; row < count; ++row) {
            ParamTrait* trait = GameParam::GetTrait(row);
            if (!trait) Surplus(table.file, "the text of trait " + std::to_string(row));
            if (!trait) trait = &spare;
            trait->SetName(std::string(table.Line()));
            trait->SetShortName(std::string(table.Line()));
        }
    };
}
Text CollectionTexts() {
    return [](TextTable& table) {
        const int32_t count = table.Count(6);
        // One record more than the count is read if text is left. A row without a collection takes
        // no lines, so the next text goes to the next collection there is.
        for (int32_t row = 0; row < count || (row == count && !table.IsEnd()); ++row) {
            ParamLegionCollection* collection = GameParam::GetLegionCollection(row);
            if (!collection) continue;  // the text has nothing for it
            // The name comes first because Group falls back to it when there is no content.
            collection->m_Name = table.Line();
            table.Group(collection->m_Content, collection->m_Name);
            for (auto* name : {&collection->m_IconFileName, &collection->m_ImageFileName, &collection->m_VoiceFileName,
                               &collection->m_BgmFileName})
                *name = table.Line();
        }
    };
}
Text Rest(std::string& text) {
    return [&text](TextTable& table) { text = table.Rest(); };
}
// The texts of the records that the number table before has made; a line holds one text, its line feeds written "\\n".
template <class T>
Text NamedTexts(std::vector<T>& records) {
    return [&records](TextTable& table) {
        // Drops one more line behind the header; the number of texts comes from the records, not
        // from the file.
        table.Line();
        std::vector<std::string> texts(records.size() * NamedColumns<T>::TEXTS);
        for (std::string& text : texts) text = Replace(table.Line(), "\\n", "\n");
        // The empty span of numbers leaves the number columns untouched. All lines have been read
        // by now, so a text that is too short throws before the records are moved away.
        records = NamedColumns<T>::CreateAndInit(std::move(records), {}, texts);
    };
}

// The table's readers name the stores of GameParam as they are.
struct Readers : GameParam {
    // The list is built on the first call and shared by later ones. FILE_ROW drops the step; the
    // type of the reader decides which alternative of the variant it fills, and IsText goes by
    // that.
    static const std::vector<MasterFile>& Files() {
#define FILE_ROW(Step, Name, Reader) {Name, Reader},
        static const std::vector<MasterFile> files = {MASTER_FILES(FILE_ROW)};
#undef FILE_ROW
        return files;
    }
};
}  // namespace

const std::vector<MasterFile>& MasterFiles() { return Readers::Files(); }
