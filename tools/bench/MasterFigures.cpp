/*
 * Measures how long full-size master data takes to load, and how long a reply with many cards
 * takes to be applied on top of it. The sample files are first blown up to about the size of the
 * record pools and packed. One figure compares reading that pack with decrypting and inflating it;
 * the other loads the pack once and then times only the cards. Sample rows are repeated with
 * altered values, so that compression and lookups do not profit from exact copies.
 */
#include <cstring>
#include <random>

#include "data/DataKeys.h"
#include "data/Records.h"
#include "data/player/GameUser.h"
#include "data/source/SampleData.h"
#include "engine/base/Codec.h"
#include "engine/base/Number.h"
#include "engine/base/Reader.h"
#include "tools/bench/Bench.h"

namespace {
// Tables whose records fill a pool, with their columns and the pool's size.
constexpr struct {
    // A null name means that the pool has no table of that kind.
    const char *numbers, *texts;
    size_t columns, size;
} POOLS[] = {
    {"m_character_int", "m_character_string", 54, 2048}, {"m_enemy_chara_int", "m_enemy_chara_string", 87, 4096},
    {"m_skill_int", "m_skill_string", 84, 8100},         {"m_ability_int", "m_ability_string", 32, 6144},
    {"m_equip_int", "m_equip_string", 24, 1024},         {"m_item_int", "m_item_string", 13, 1024},
    {"m_character_trait_int", nullptr, 5, 2048},         {nullptr, "m_character_person_string", 0, 1024}};

// The sample content over and over, as much as the pools hold; no two records are quite the same.
std::vector<MasterSource::File> FullSize() {
    auto files = SampleFiles();
    // The fixed seed gives the same data in every run, so figures stay comparable.
    std::minstd_rand random(7);
    auto numbers = [&](MasterSource::File& file, size_t columns, size_t size) {
        IntTable table(file.name, file.data);
        // Rounds down to whole copies of the sample: with 300 sample rows and a pool of 2048, that
        // is 6 * 300 = 1800 rows. The pool is never exceeded.
        const size_t rows = size / static_cast<size_t>(table.header) * static_cast<size_t>(table.header);
        // The row count comes first in the file, followed by the cells row by row.
        std::vector<int32_t> cells = {static_cast<int32_t>(rows)};
        for (size_t i = 0; i < rows * columns; ++i) {
            const int32_t cell = table.cells[i % table.cells.size()];
            // The first column becomes a running number from 1, so repeated rows do not share an
            // id. Cells below 50 stay as they are; a larger one grows by less than itself, so 100
            // becomes something from 100 to 199.
            cells.push_back(i % columns == 0 ? static_cast<int32_t>(i / columns) + 1
                            : cell < 50      ? cell
                                             : cell + static_cast<int32_t>(random() % static_cast<uint32_t>(cell)));
        }
        // The table was made from file.data, so the new cells are gathered apart and written back
        // only after the last read from it.
        file.data.resize(cells.size() * 4);
        std::memcpy(file.data.data(), cells.data(), file.data.size());
    };
    auto texts = [&](MasterSource::File& file, size_t size) {
        auto lines = Lines(ByteView(file.data).Text());
        // The second line holds the count. For m_equip_string it is one less than the number of
        // rows, so one is added here and taken off again when the new count is written: 9 means 10
        // rows, 1024 / 10 gives 102 copies, and the line becomes 1019.
        const int32_t fromZero = file.name == "m_equip_string.bytes", rows = ParseInt(lines[1], 1) + fromZero;
        const int32_t times = static_cast<int32_t>(size) / rows;
        std::string all = std::string(lines[0]) + "\n" + ToText(rows * times - fromZero) + "\n";
        for (int32_t i = 0; i < times; ++i)
            for (size_t line = 2; line < lines.size(); ++line) {
                all += lines[line];
                // Only lines with words get random digits at the end; empty lines and those that
                // parse as a number are kept unchanged.
                if (!lines[line].empty() && !ParseInt(lines[line]))
                    all += ToText(static_cast<int32_t>(random() % 10000));
                all += "\n";
            }
        file.data = ByteView(all).Copy();
    };
    for (auto& pool : POOLS)
        for (auto& file : files) {
            if (pool.numbers && file.name == std::string(pool.numbers) + ".bytes")
                numbers(file, pool.columns, pool.size);
            if (pool.texts && file.name == std::string(pool.texts) + ".bytes") texts(file, pool.size);
        }
    return files;
}

// The map holds views rather than copies of the entries, so the pack has to outlive the call.
void ReadAll(ByteView pack) {
    std::map<std::string_view, ByteView> files;
    for (auto& entry : ReadPack(pack)) files[entry.name] = entry.data;
    for (int32_t i = 0; i < GameMessage::eMesType::NUM; ++i)
        MessageManager::Create()->RegisterBank(
            GameMessage::m_BankName[i], files[std::string(GameMessage::m_MessageFileName[i]) + "_jp.bytes"], true);
    // Stops the whole program on a table that cannot be read, since a load that gave up early
    // would pass for a fast one.
    for (size_t i = 0; i < MasterFiles().size(); ++i)
        if (!ReadTable(i, files[std::string(MasterFiles()[i].name) + ".bytes"])) std::abort();
}

const Figure g_Master{
    "master data of full size are loaded", "at most 1.5 times decrypt and inflate", 1.5, [] {
        const Bytes key = *FromBase64(DATA_AES_KEY), vector = *FromBase64(DATA_AES_IV);
        const Bytes plain = MasterSource::Pack(FullSize());
        const Bytes secret = *AesEncrypt(Deflate(plain), key, vector);
        // ByTurns calls the reading side first, before anything has been unpacked, so the pack has
        // to start out filled. From then on each read gets what the previous unpacking produced.
        Bytes pack = plain;
        const auto [read, unpack, _] =
            ByTurns([&] { ReadAll(pack); }, [&] { pack = *Inflate(*AesDecrypt(secret, key, vector)); }, 45);
        // Loading in full is unpacking plus reading, measured against unpacking alone: 20 ms and 8
        // ms give 28 / 20 = 1.4, within the goal of 1.5.
        return Figure::Result{(unpack + read) / unpack, ToTextFixed((unpack + read) / 1000, 1) + " to " +
                                                            ToTextFixed(unpack / 1000, 1) + " ms, " +
                                                            ToText(int64_t(plain.size() / 1024)) + " KiB"};
    }};

const Figure g_Cards{"2,048 cards of a reply are taken over, in ms", "under 20 ms", 20, [] {
                         // Loaded outside the timing, so the cards find master records without
                         // their loading being counted.
                         ReadAll(MasterSource::Pack(FullSize()));
                         std::vector<UserCharaList> cards;
                         for (int32_t i = 0; i < GameUser::OWNER_CHARA_MAX; ++i) {
                             // Card ids are all different, while the character ids run from 1 to
                             // 2000 and then start over: i = 2000 is character 1 again.
                             UserCharaList card{
                                 .userCharaId = 7000000000 + i, .mCharaId = 1 + i % 2000, .levelMax = 80, .level = 50};
                             card.normalSkillList = {1, 1, 5, 1, 1, 0, 3, 3, 3, 0, 0, 0};
                             card.supportCharaList = std::vector<UserSupportCharaList>(4);
                             cards.push_back(card);
                         }
                         const double taken = Microseconds([&] { GameUser::SetParamCharaAccess(cards); }, 9, 1) / 1000;
                         return Figure::Result{taken, "with full master data"};
                     }};
}  // namespace
