/*
 * Reads battle cases from a JSON file and plays them, comparing the outcome with what the file
 * expects. LoadBattleFile fills one set of rules, shared by its cases, then reads "all" into a
 * base case and each entry of "cases" into a copy of it. Run passes the case to RunBattle as the
 * driver, so SetUp is called once, Frame before each frame of the fight and Finish at the end.
 * Finish compares the numbers of the units, Run afterwards those of the battle, and both add
 * mismatches to m_Unexpected. Unknown keys throw a FormatError.
 */
#include "battle/core/BtlRunFile.h"

#include "battle/core/BtlMasterNames.h"
#include "engine/base/Error.h"
#include "engine/base/File.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"

namespace {
using Chara = BtlCharaRecord;
using Skill = BtlSkillRecord;
using Ability = BtlAbilityRecord;
using Equip = BtlEquipRecord;

[[noreturn]] void Fail(const std::string& what) { throw FormatError("battle file: " + what); }

// A number, or its name in an enumeration.
int32_t ToNumber(const Json& value, const char* enumeration) {
    // Integers are taken as they are, without a check against the enumeration, and true and false
    // become 1 and 0. Only then is the value looked up as a name; where the caller gives no
    // enumeration, a name fails.
    if (value.IsInteger()) return static_cast<int32_t>(value.AsLong());
    if (value.GetKind() == Json::Bool) return value.AsBool();
    auto number = enumeration ? GetMasterNumber(enumeration, value.AsText()) : std::nullopt;
    if (!number) Fail("unknown value " + value.ToText());
    return *number;
}

// Ties a key of the file to an index in m_Param. The enumeration is the one whose names the value
// may use; null allows plain numbers and booleans only.
struct Column {
    const char* name;
    int32_t column;
    const char* enumeration = nullptr;
};
// The key is the constant's own name: COLUMN(Chara, GENDER, "eGender") becomes {"GENDER",
// Chara::GENDER, "eGender"}. Renaming a constant thus changes the file format. The ## drops the
// comma when no enumeration is given.
#define COLUMN(Record, Name, ...) \
    { #Name, Record::Name, ##__VA_ARGS__ }

// Serves "charas" and "enemies" alike. The id is written out by hand, as its key differs from the
// constant DATA_ID.
constexpr Column charaColumns[] = {{"id", Chara::DATA_ID},
                                   COLUMN(Chara, PERSONAL_ID),
                                   COLUMN(Chara, GENDER, "eGender"),
                                   COLUMN(Chara, RARITY),
                                   COLUMN(Chara, TYPE),
                                   COLUMN(Chara, ATK_TYPE),
                                   COLUMN(Chara, HP),
                                   COLUMN(Chara, ATTACK),
                                   COLUMN(Chara, DEFENSE),
                                   COLUMN(Chara, BREAK_GAUGE),
                                   COLUMN(Chara, ACT_GAUGE_START_PER_S),
                                   COLUMN(Chara, ACT_GAUGE_START_PER_L),
                                   COLUMN(Chara, ACT_GAUGE_SPEED),
                                   COLUMN(Chara, OUGI_ID),
                                   COLUMN(Chara, HEAT_ACTION_ID),
                                   COLUMN(Chara, HEAT_ACTION_LEVEL),
                                   COLUMN(Chara, HEAT_ACTION_B_ID),
                                   COLUMN(Chara, HEAT_ACTION_B_LEVEL),
                                   COLUMN(Chara, SKILL_ATTACK_ID),
                                   COLUMN(Chara, SKILL_ATTACK_LEVEL),
                                   COLUMN(Chara, LEADER_SKILL_ID),
                                   COLUMN(Chara, LEADER_SKILL_LEVEL),
                                   COLUMN(Chara, AI_PATTERN),
                                   COLUMN(Chara, COMBO),
                                   COLUMN(Chara, HEAT_ACTION_FIRST_TIMING)};
constexpr Column skillColumns[] = {{"id", Skill::DATA_ID},
                                   COLUMN(Skill, ICON_NO),
                                   COLUMN(Skill, USE_TYPE, "eSkillUseType"),
                                   COLUMN(Skill, ROUGHLY, "eSkillRoughly"),
                                   COLUMN(Skill, HEAT_GAUGE),
                                   COLUMN(Skill, COOL_TIME),
                                   COLUMN(Skill, CHARGE_TIME)};
// These columns count from the start of an effect row, unlike those of abilities and equips below.
// FillEffects adds 12 + row * 18, so TYPE (8) of the second effect lands in column 12 + 18 + 8 =
// 38, where GetEff(1, TYPE) reads it.
constexpr Column skillEffectColumns[] = {COLUMN(Skill, TRIGGER_TYPE, "eTriggerType"),
                                         COLUMN(Skill, TRIGGER_VALUE),
                                         COLUMN(Skill, TRIGGER_SITU_TYPE, "eTrigSituType"),
                                         COLUMN(Skill, TARGET_TYPE, "eSkillTarget"),
                                         COLUMN(Skill, TARGET_VALUE),
                                         COLUMN(Skill, TARGET_MAX),
                                         COLUMN(Skill, HP_DAMAGE_PER),
                                         COLUMN(Skill, ATTRIBUTE),
                                         COLUMN(Skill, TYPE, "eSkillEffType"),
                                         COLUMN(Skill, CONTEXT_TYPE),
                                         COLUMN(Skill, TIME_MIN),
                                         COLUMN(Skill, TIME_ADD),
                                         COLUMN(Skill, VALUE_FIX),
                                         COLUMN(Skill, VALUE_LV),
                                         COLUMN(Skill, VALUE_ADD),
                                         COLUMN(Skill, QTE_DATA),
                                         COLUMN(Skill, STOCK_NUM),
                                         COLUMN(Skill, STOCK_VALUE)};
constexpr Column abilityColumns[] = {{"id", Ability::DATA_ID},
                                     COLUMN(Ability, TARGET_TYPE, "eSkillTarget"),
                                     COLUMN(Ability, TARGET_VALUE),
                                     COLUMN(Ability, TARGET_MAX),
                                     COLUMN(Ability, USE_TARGET_EFF_B),
                                     COLUMN(Ability, TARGET_TYPE_EFF_B, "eSkillTarget"),
                                     COLUMN(Ability, TARGET_VALUE_EFF_B),
                                     COLUMN(Ability, TARGET_MAX_EFF_B),
                                     COLUMN(Ability, TRIGGER_TYPE, "eTriggerType"),
                                     COLUMN(Ability, TRIGGER_VALUE)};
// Names the columns of effect A; effect B is reached by a shift of 24 - 15 = 9, so VALUE_FIX goes
// to 19 or 28. This holds only while both blocks keep the same layout. The growth of the effect
// time is no key here, so effect times from a file are the same at each level.
constexpr Column abilityEffectColumns[] = {{"TRIGGER_SITU_TYPE", Ability::EFF_A_TRIGGER_SITU_TYPE, "eTrigSituType"},
                                           {"TYPE", Ability::EFF_A_TYPE, "eSkillEffType"},
                                           {"EFFECT_TIME", Ability::EFF_A_EFFECT_TIME},
                                           {"COOL_TIME", Ability::EFF_A_COOL_TIME},
                                           {"VALUE_FIX", Ability::EFF_A_VALUE_FIX},
                                           {"VALUE_LV1", Ability::EFF_A_VALUE_LV1},
                                           {"VALUE_ADD", Ability::EFF_A_VALUE_ADD}};
constexpr Column equipColumns[] = {{"id", Equip::DATA_ID},
                                   COLUMN(Equip, TRIGGER_TYPE, "eTriggerType"),
                                   COLUMN(Equip, TRIGGER_VALUE),
                                   COLUMN(Equip, ABILITY_ID)};
// As with abilities, effect A plus a shift, here 15 - 10 = 5: VALUE_LV1 goes to 12 or 17.
constexpr Column equipEffectColumns[] = {{"TYPE", Equip::EFF_A_TYPE, "eSkillEffType"},
                                         {"VALUE_FIX", Equip::EFF_A_VALUE_FIX},
                                         {"VALUE_LV1", Equip::EFF_A_VALUE_LV1},
                                         {"VALUE_ADD", Equip::EFF_A_VALUE_ADD}};

// Keys that the columns do not name go to the last argument.
template <class Record, class Rest>
void Fill(Record& record, const Json& json, std::span<const Column> columns, int32_t shift, Rest&& rest) {
    // Walks the file's keys rather than the columns, so a misspelt key is reported instead of
    // leaving its column at the default. The last argument returns whether it took the key; false
    // ends in Fail.
    for (size_t i = 0; i < json.Count(); i++) {
        const auto& key = json.Key(i);
        auto column = std::find_if(columns.begin(), columns.end(), [&](const Column& c) { return key == c.name; });
        if (column != columns.end())
            record.m_Param[column->column + shift] = ToNumber(json[i], column->enumeration);
        else if (!rest(key, json[i]))
            Fail("unknown key " + key);
    }
}

// Each effect of the list moves the same columns on by one width, starting at `first`. An effect
// has no keys beyond its columns, hence the callback that refuses everything.
template <class Record>
void FillEffects(Record& record, const Json& json, std::span<const Column> columns, int32_t first, int32_t width) {
    for (size_t i = 0; i < json.Count(); i++)
        Fill(record, json[i], columns, first + static_cast<int32_t>(i) * width,
             [](const std::string&, const Json&) { return false; });
}

// Builds the record with its defaults first, so that the file can override them, and adds it to
// the table once it is complete. A list that is not named in the conditions is taken for equips.
void AddRecord(BtlRules& rules, const std::string& list, const Json& json) {
    if (list == "charas" || list == "enemies") {
        Chara chara;
        // Without a pattern of its own a unit must not get pattern 0, the first in the list. -1
        // lies outside it, so GetBtlAiPatternList answers with the random row.
        chara.m_Param[Chara::AI_PATTERN] = -1;
        Fill(chara, json, charaColumns, 0, [&](const std::string& key, const Json& value) {
            if (key == "name") {
                chara.m_CardName = value.AsText();
            } else if (key == "traits") {
                // Takes the id from the JSON itself, since the "id" key may not have been reached
                // yet. Charas and enemies share this map, so records with equal ids add to one
                // trait list.
                auto& trait = rules.m_CharaTrait[static_cast<int32_t>(json["id"].AsLong())];
                for (const auto& item : value.Items()) trait.traitList.push_back(static_cast<int32_t>(item.AsLong()));
            } else if (key == "abilities") {
                // Each ability is a pair of numbers, laid out side by side from ABILITY_ID_A on,
                // for five abilities at most. i counts columns: i = 3 is value[1][1] and goes to
                // column 28 + 3 = 31.
                for (size_t i = 0; i < std::min<size_t>(value.Count(), 5) * 2; i++)
                    chara.m_Param[Chara::ABILITY_ID_A + i] = static_cast<int32_t>(value[i / 2][i % 2].AsLong());
            } else if (key == "heat") {
                // Up to six rows of eight numbers, in the order of HEAT_COLUMNS. Its first row
                // begins with columns 22 and 23, which are also HEAT_ACTION_ID and
                // HEAT_ACTION_LEVEL; if a record gives both forms, the key met later wins.
                for (size_t row = 0; row < std::min<size_t>(value.Count(), 6); row++)
                    for (size_t item = 0; item < 8; item++)
                        chara.m_Param[Chara::HEAT_COLUMNS[row][item]] = static_cast<int32_t>(value[row][item].AsLong());
            } else {
                return false;
            }
            return true;
        });
        (list == "charas" ? rules.m_Chara : rules.m_Enemy).Add(std::move(chara));
    } else if (list == "skills") {
        Skill skill;
        // GetSkillQteType takes a QTE_DATA of 0 or more for a timing game, so the zeros of a new
        // record would give one to every skill. Set before Fill, which may put in the file's own
        // value.
        for (int32_t row = 0; row < Skill::EFF_ROW_NUM; row++)
            skill.m_Param[12 + row * Skill::EFF_NUM + Skill::QTE_DATA] = -1;
        Fill(skill, json, skillColumns, 0, [&](const std::string& key, const Json& value) {
            if (key == "effects") FillEffects(skill, value, skillEffectColumns, 12, Skill::EFF_NUM);
            return key == "effects";
        });
        rules.m_Skill.Add(std::move(skill));
    } else if (list == "abilities") {
        Ability ability;
        // "effects" is the one key beyond the columns; for others the callback returns false and
        // Fill reports them.
        Fill(ability, json, abilityColumns, 0, [&](const std::string& key, const Json& value) {
            if (key == "effects")
                FillEffects(ability, value, abilityEffectColumns, 0, Ability::EFF_B_TYPE - Ability::EFF_A_TYPE);
            return key == "effects";
        });
        rules.m_Ability.Add(std::move(ability));
    } else {
        Equip equip;
        Fill(equip, json, equipColumns, 0, [&](const std::string& key, const Json& value) {
            if (key == "effects")
                FillEffects(equip, value, equipEffectColumns, 0, Equip::EFF_B_TYPE - Equip::EFF_A_TYPE);
            return key == "effects";
        });
        rules.m_Equip.Add(std::move(equip));
    }
}

Json ReadJson(const std::string& path) {
    auto text = ReadTextFile(path);
    // An unreadable file ends in the same exception as an unknown key.
    if (!text) Fail("cannot read " + path);
    return Json::Parse(*text, path);
}

void AddRules(BtlRules& rules, const Json& json, const std::string& folder) {
    // The included file goes in first. As a table keeps the first record of an id, its records win
    // over later ones with the same id, whereas constants given here replace its constants. Paths
    // count from the folder of the file that was loaded, also for an include within an include.
    if (json["include"]) AddRules(rules, ReadJson(folder + json["include"].AsText()), folder);
    // Makes room for each constant, with 0 for those not given. After an include the list has this
    // size already, and its values stay.
    rules.m_BtlOtherDataList.resize(BtlOtherData::NUM);
    const auto& constants = json["constants"];
    // The key is wrapped in a Json so that ToNumber can look up its name in BtlOtherData.
    for (size_t i = 0; i < constants.Count(); i++)
        rules.m_BtlOtherDataList[ToNumber(Json(constants.Key(i)), "BtlOtherData")] =
            static_cast<int32_t>(constants[i].AsLong());
    for (const char* list : {"charas", "enemies", "skills", "abilities", "equips"})
        for (const auto& record : json[list].Items()) AddRecord(rules, list, record);
    // Patterns are known by their place in the list, and included ones come first: after an
    // included file with three rows, the first row here is number 3 for AI_PATTERN.
    for (const auto& row : json["ai"].Items()) {
        auto& pattern = rules.m_BtlAiPatternList.emplace_back();
        for (size_t i = 0; i < pattern.size(); i++) pattern[i] = static_cast<int32_t>(row[i].AsLong());
    }
    // Rows are appended like the patterns, so those of an included file come before these.
    for (const auto& row : json["items"].Items())
        rules.m_BtlItemGroupList.push_back(
            {ToNumber(row[0], {}), ToNumber(row[1], {}), ToNumber(row[2], {}), ToNumber(row[3], {})});
}

BtlRunCase::Team ReadTeam(const Json& json) {
    BtlRunCase::Team team;
    // Entries beyond the size of a team are ignored, and positions without an entry keep the
    // defaults of the type. A bare number is an id alone; an object may add level, hp and boss,
    // with level 1 and hp -1 where they are left out.
    for (size_t pos = 0; pos < std::min(json.Count(), team.size()); pos++) {
        const auto& from = json[pos];
        if (from.IsInteger())
            team[pos].m_Id = ToNumber(from, {});
        else
            team[pos] = {ToNumber(from["id"], {}), from["level"] ? ToNumber(from["level"], {}) : 1,
                         from["hp"] ? ToNumber(from["hp"], {}) : -1, from["boss"].AsBool()};
    }
    return team;
}

// Runs twice for each case: on the base with "all", then on the copy with the case's own keys. A
// key given again replaces the earlier value, also for waves, win and inputs, which are cleared
// first. Items and expect are not cleared: a case adds to what "all" gave.
void ReadCase(BtlRunCase& run, const Json& json) {
    for (size_t i = 0; i < json.Count(); i++) {
        const auto& key = json.Key(i);
        const auto& value = json[i];
        if (key == "name") {
            run.m_Name = value.AsText();
        } else if (key == "kind") {
            run.m_Launch.m_BattleKind = ToNumber(value, "eBattleKind");
        } else if (key == "seeds") {
            // The first number is for making the calculator, the second for starting the battle.
            run.m_Seeds = {ToNumber(value[0], {}), ToNumber(value[1], {})};
        } else if (key ==
                   "computer") {  // how much of the player's side it plays: 0 plain attacks, 1 also skills, 2 all
            run.m_Launch.m_OptionBtlAuto = ToNumber(value, {});
        } else if (key == "speed") {
            run.m_Launch.m_OptionBtlSpeed = ToNumber(value, {});
        } else if (key == "limit") {
            run.m_LimitSec = static_cast<float>(value.AsReal());
        } else if (key == "timing") {
            run.m_QtePer = ToNumber(value, {});
        } else if (key == "continues") {
            run.m_ContinueMax = ToNumber(value, {});
        } else if (key == "player") {
            run.m_Player = ReadTeam(value);
        } else if (key == "waves") {
            run.m_WaveList.clear();
            for (const auto& wave : value.Items()) run.m_WaveList.push_back(ReadTeam(wave));
        } else if (key == "win") {
            run.m_WinCondList.clear();
            for (const auto& row : value.Items())
                run.m_WinCondList.push_back({ToNumber(row[0], "eBattleWaveWinTerms"), ToNumber(row[1], {})});
        } else if (key == "items") {
            // The place in this list is the number of the wave, see SetUp. Groups from "all"
            // therefore take the first waves and those of the case the ones after.
            for (const auto& group : value.Items()) run.m_ItemGroupList.push_back(ToNumber(group, {}));
        } else if (key == "inputs") {  // seconds, what, own position, target position
            run.m_InputList.clear();
            // Rows must be in order of time, as Frame does not look past the first one that is not
            // yet due: after a row for second 5, one for second 2 also waits until 5. Positions
            // left out become -1.
            for (const auto& row : value.Items())
                run.m_InputList.push_back({static_cast<float>(row[0].AsReal()), row[1].AsText(),
                                           row[2] ? ToNumber(row[2], {}) : -1, row[3] ? ToNumber(row[3], {}) : -1});
        } else if (key == "expect") {
            // A plain number must be met exactly, [3, 7] allows 3 to 7, and [3] anything from 3
            // up. Keys are those that Run and Finish report, such as "seconds" or "1.0.HP". Names
            // instead of numbers work for "result" only, and in a range only for its lower end.
            for (size_t k = 0; k < value.Count(); k++) {
                const auto& wanted = value[k];
                bool range = wanted.GetKind() == Json::Array;
                const char* names = value.Key(k) == "result" ? "eBattleResult" : nullptr;
                int64_t min = ToNumber(range ? wanted[0] : wanted, names);
                run.m_ExpectedList.push_back({value.Key(k), min,
                                              !range      ? min
                                              : wanted[1] ? ToNumber(wanted[1], {})
                                                          : std::numeric_limits<int64_t>::max()});
            }
        } else {
            Fail("unknown key " + key);
        }
    }
}

// Indexed by eCollect in Finish, so the order must be that of the enumeration, with a name for
// each entry up to NUM. The names are part of the file format too, as "expect" uses them.
constexpr const char* collectNames[] = {"TakenDamage",        "AttackDamage", "TakenRecovery",
                                        "TakenRecoveryTimes", "Recovery",     "RecoveryTimes",
                                        "SkillAttacks",       "HeatActions",  "Attacks"};
}  // namespace

std::vector<BtlRunCase> LoadBattleFile(const std::string& path) {
    auto json = ReadJson(path);
    auto rules = std::make_shared<BtlRules>();
    // Keeps everything up to the last slash: "a/b.json" gives "a/". Without a slash, npos + 1
    // wraps to 0 and the folder is empty.
    AddRules(*rules, json, path.substr(0, path.rfind('/') + 1));
    BtlRunCase base;
    base.m_Rules = rules;
    // Set before "all" is read, so that "computer" there or in a case can change it.
    base.m_Launch.m_OptionBtlAuto = BtlCalcDefine::eAiLevel::AUTO;
    ReadCase(base, json["all"]);
    std::vector<BtlRunCase> cases;
    // Each case starts as a copy of the base and holds the same rules through the shared pointer;
    // the fight only reads them.
    for (const auto& item : json["cases"].Items()) ReadCase(cases.emplace_back(base), item);
    return cases;
}

// Resets what an earlier run left, so a case can be played again. This has to happen before
// RunBattle, since Finish already adds to m_Unexpected during the call.
BtlRunResult BtlRunCase::Run(float frameSec) {
    m_InputNo = 0;
    m_QteActionNum = -1;
    m_Unexpected.clear();
    BtlView view;
    auto result = RunBattle(*m_Rules, view, m_Launch, m_Seeds, *this, frameSec);
    // Compares one number with the expectations of that name, bounds included. With several for
    // one name, as from "all" and the case, each must hold.
    auto expect = [&](const char* what, int64_t value) {
        for (const auto& expected : m_ExpectedList)
            if (expected.m_What == what && (value < expected.m_Min || value > expected.m_Max))
                m_Unexpected.push_back(std::string(what) + " is " + std::to_string(value));
    };
    expect("result", result.m_Result);
    expect("wave", result.m_WaveNo);
    expect("seconds", ToInt(result.m_BattleSec));
    return result;
}

// RunBattle calls this after InitAll and before the battle starts. InitWaveData gets the number of
// waves first, and the loop over the enemy's units further down relies on the m_WaveMax it finds
// then.
void BtlRunCase::SetUp(BtlCalcCore& calc) {
    auto& battle = *calc.m_BattleMain;
    auto& setting = *battle.m_Setting;
    setting.InitWaveData(static_cast<int32_t>(m_WaveList.size()), 1);
    setting.m_LimitSec = m_LimitSec;
    battle.m_WinCondList = m_WinCondList;
    // Goes through each position of the team, also those the file left out, which pass on the
    // defaults of the unit type.
    auto fill = [](auto& slots, const Team& team, int32_t type) {
        for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++) {
            const auto& unit = team[pos];
            slots[pos]->SetUnitData(type, unit.m_Id, unit.m_Id, unit.m_Level, 0, 0, 0, unit.m_Hp, "", 0);
            slots[pos]->SetUnitBossFg(unit.m_Boss);
        }
    };
    // In these kinds of battle the other side consists of characters as well, so the units of the
    // waves are given as NORMAL instead of ENEMY.
    bool people = calc.IsBattleKind({eBattleKind::GVG, eBattleKind::PvP, eBattleKind::SCOUT_ARENA});
    fill(battle.m_TeamMain[eTeamNo::PLAYER]->m_UnitData[0], m_Player, eCharaMasterType::NORMAL);
    for (int32_t wave = 0; wave < setting.m_WaveMax; wave++)
        fill(battle.m_TeamMain[eTeamNo::ENEMY]->m_UnitData[wave], m_WaveList[wave],
             people ? eCharaMasterType::NORMAL : eCharaMasterType::ENEMY);
    // One group a wave, by its place in the list. They have to be set before InitBtlItem is
    // called.
    for (size_t wave = 0; wave < m_ItemGroupList.size(); wave++)
        setting.SetWaveBtlItemGroupId(static_cast<int32_t>(wave), m_ItemGroupList[wave]);
    setting.InitBtlItem();
}

// Runs before ContBattleMain in each frame: refills the stock, passes on the inputs that are due,
// then answers a timing game if one is open.
void BtlRunCase::Frame(BtlCalcBattleMain& battle) {
    using Action = BtlCalcDefine::eActionType;
    using Qte = BtlCalcBattleMain::eActionQteType;
    constexpr int32_t player = eTeamNo::PLAYER;
    // As on the screen, what has fallen goes into the empty stock.
    auto& team = *battle.m_TeamMain[player];
    // GetBtlItemSkillId fills both; a negative skill id is taken to mean that the stock is empty.
    int32_t kept, level;
    team.GetBtlItemSkillId(kept, level, BtlCalcTeamMain::eBtlItemType::STOCK);
    if (kept < 0) team.SetBtlItemFromFieldToStock();
    // Handles all inputs that have come due since the last frame, in the order of the file and
    // each one once, as m_InputNo only moves on. An input for 2.0 goes out in the first frame
    // whose battle time has reached 2.0.
    while (m_InputNo < m_InputList.size() && m_InputList[m_InputNo].m_Sec <= battle.m_Setting->m_BattleStartSec) {
        const auto& input = m_InputList[m_InputNo++];
        // "power" is the same request as "heat" with the last flag set.
        if (input.m_What == "heat" || input.m_What == "power")
            battle.SetActionReq(player, input.m_UnitPos, Action::HEAT_ACTION, input.m_TargetPos,
                                input.m_What == "power");
        else if (input.m_What == "skill")
            battle.SetActionReq(player, input.m_UnitPos, Action::SKILL_ATTACK, input.m_TargetPos, false);
        else if (input.m_What == "target")
            battle.SetTargetUnitPos(player, input.m_TargetPos, false, false);
        else if (input.m_What == "ally")
            battle.SetTarAllyUnitPos(player, input.m_UnitPos, false);
        else if (input.m_What == "item" || input.m_What == "stock")
            team.SetBtlItemSkillReq(input.m_What == "item" ? Action::BTL_ITEM_SKILL : Action::BTL_STOCK_ITEM_SKILL);
        else
            Fail("unknown input " + input.m_What);
    }
    // The timing game of an action, answered once.
    int32_t actionNum = battle.m_Setting->m_WaveNo * 1000000 + battle.m_ActionWaveNum;
    // Wave and action number make one key, so that equal action numbers in two waves stay apart:
    // action 15 of wave 2 is 2000015. Nothing is done without a timing game, once the action is
    // activated, or when this action has had its answer.
    if (battle.m_ActionQteType == Qte::NONE || battle.m_ActionActivateFg || m_QteActionNum == actionNum) return;
    m_QteActionNum = actionNum;
    battle.SetQteChargePer(m_QtePer);
    battle.SetQteChargeResult(m_QtePer);
    // Only the direct kind needs a request as well, which takes a fraction: a timing of 80 is sent
    // as 0.8.
    if (battle.m_ActionQteType == Qte::DIRECT) battle.SetQteActionRequest(static_cast<float>(m_QtePer) * 0.01f, -1);
}

// Called by RunBattle before ContRelease, while the units can still be read. Writes one line of
// statistics for each unit and compares its numbers with the expectations.
void BtlRunCase::Finish(BtlCalcBattleMain& battle) {
    m_Statistics.clear();
    for (int32_t team = 0; team < BtlCalcDefine::TEAM_NUM; team++)
        for (int32_t pos = 0; pos < BtlCalcDefine::UNIT_NUM; pos++) {
            const auto& unit = battle.Unit(team, pos);
            if (!unit.m_UnitData) continue;
            // Team and position lead the name, so the HP of position 0 in team 1 is "1.0.HP", both
            // as a key of "expect" and in messages.
            std::string place = std::to_string(team) + "." + std::to_string(pos) + ".";
            m_Statistics +=
                "  " + place + " HP " + std::to_string(unit.m_HpNow) + "/" + std::to_string(unit.GetMaxHP());
            // Zeros are left out of the text but still compared; an expected minimum of 1 thus
            // fails for a unit that did nothing.
            auto count = [&](const char* name, int64_t value) {
                if (value != 0) m_Statistics += std::string(", ") + name + " " + std::to_string(value);
                for (const auto& expected : m_ExpectedList)
                    if (expected.m_What == place + name && (value < expected.m_Min || value > expected.m_Max))
                        m_Unexpected.push_back(place + name + " is " + std::to_string(value));
            };
            // Adds the collected numbers under the names of collectNames; the counters that the
            // unit keeps itself follow.
            for (int32_t what = 0; what < BtlCalcCollectDataCont::eCollect::NUM; what++)
                count(collectNames[what], battle.m_CollectDataCont.Get(team, pos, what));
            count("Counters", unit.CounterNum);
            count("Avoids", unit.AvoidNum);
            count("Reflections", unit.ReflectionNum);
            count("Comebacks", unit.m_ComebackNum);
            count("Deaths", unit.m_DeadNum);
            // The line has shown the HP already; passing it through count as well lets the file
            // expect it.
            count("HP", unit.m_HpNow);
            m_Statistics += "\n";
        }
}
