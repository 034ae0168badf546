/*
 * Turns the events of a fight into lines of a debug log. While a BtlCalcDebug lives, it is the
 * listener of BtlEvents; Hear picks the wording by the kind of event and passes a detailed line,
 * and for some kinds a simple one, to SetDebugLog. The BattleLog functions supply words, padding,
 * rulers, file names and the writing itself.
 */
#include "devtools/battle/BtlCalcDebugLog.h"

#include <fstream>

#include "battle/core/BtlCalcDefine.h"
#include "battle/core/BtlEvents.h"
#include "devtools/battle/BtlCalcDebugSkillEffectData.h"
#include "engine/base/DateTime.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Text.h"

using BattleLog = BtlCalcDebugLog;
using Verb = BattleLog::eDebugBattleLogVerb;
using Content = BattleLog::BattleLogContentKind;

// The verb's value is the index, so the table has to keep the order of eDebugBattleLogVerb. A
// value outside it gives an empty text.
std::string BattleLog::GetLogVerb(int32_t verb) {
    static constexpr const char* VERBS[] = {"リクエスト", "チェック", "該当", "非該当",   "成功", "失敗",
                                            "発生",       "発動",     "終了", "ＤＥＡＤ", "抽選", "当選"};
    return verb >= 0 && verb < static_cast<int32_t>(std::size(VERBS)) ? VERBS[verb] : "";
}
std::string BattleLog::GetLogCharType(int32_t charaType) {
    static constexpr const char* TYPES[] = {"無", "心", "技", "体", "陽", "陰"};
    // Both 0 and values outside the table fall back to the first entry.
    return charaType >= 1 && charaType < static_cast<int32_t>(std::size(TYPES)) ? TYPES[charaType] : TYPES[0];
}
std::string BattleLog::GetLineLog(int32_t Linelength, int32_t LinePos) {
    constexpr size_t LENGTH = 57, STEP = 20;
    const bool longer =
        Linelength > eDebugBattleLogLineLength::Short && Linelength <= eDebugBattleLogLineLength::WaveStartAndEnd;
    const char* head = LinePos == eDebugBattleLogLinePos::OverLine    ? " ▼"
                       : LinePos == eDebugBattleLogLinePos::UnderLine ? " △"
                                                                      : "   ";
    // Lengths above Short add 20 dashes for each step of their value: a value of 2 in that range
    // would give 57 + 2 * 20 = 97. Others get the plain 57.
    return head + std::string(LENGTH + (longer ? STEP * static_cast<size_t>(Linelength) : 0), '-');
}
int32_t BattleLog::GetBattleLogTitleLength(const std::string& titleLog) {
    // Held at 0 for titles that are too long, because Hear casts the result to size_t and a
    // negative number would become a huge count of blanks.
    return std::max(DEBUG_BATTLE_LOG_TITLE_MAX_LENGTH - Units(titleLog), 0);
}
int32_t BattleLog::GetBattleLogVarbLength(const std::string& strVerb) {
    return std::max(DEBUG_BATTLE_LOG_VERB_MAX_LENGTH - Units(strVerb), 0);
}

std::string BattleLog::nowFilePath() {
    const DateTime now = DateTime::Now();
    std::string name = OUTPUT_BASE_NAME;
    // Parts are padded to two digits, so 7 March gives _03_07 and the names sort by time. Two
    // calls within one second give the same name.
    for (int32_t part : {now.Year(), now.Month(), now.Day(), now.Hour(), now.Minute(), now.Second()})
        name += "_" + ToTextPadded(part, 2);
    return JoinPath(Folders().cache, name + ".txt");
}
std::string BattleLog::nowFilePathOwn() {
    // The view points into a temporary string, which lives until the end of this statement; by
    // then std::string has copied the text.
    return std::string(WithoutExtension(std::string_view(nowFilePath()))) + "_指定個所.txt";
}

void BattleLog::InitOutputPath2() {
    // The first call fixes the name. Without the flag, a later call would start another file with
    // a new time.
    if (createfile_flag) return;
    fileInfo_Own = nowFilePathOwn();
    createfile_flag = true;
}

// Opens and closes the file for each message, so what was logged remains if the program stops. An
// empty path means that nothing is to be written.
void BattleLog::Append(const std::string& path, const std::string& message) {
    if (path.empty()) return;
    std::ofstream file(path, std::ios::app | std::ios::binary);
    // Flushed before the check, so that a failed write, such as on a full disk, is noticed here
    // and not lost when the file closes.
    file << message << '\n' << std::flush;
    if (!file) throw std::runtime_error("the fight's log cannot be written to " + path);
}

BtlCalcDebug::BtlCalcDebug(Reader reader) : m_Reader(std::move(reader)) {
    // The listener keeps this object's address, so the object must not be moved while it is
    // registered. The destructor empties the listener again.
    BtlEvents::s_Listener = [this](const BtlEvent& event) { Hear(event); };
}
BtlCalcDebug::~BtlCalcDebug() { BtlEvents::s_Listener = {}; }

void BtlCalcDebug::Hear(const BtlEvent& event) const {
    using Kind = BtlEvent::eKind;
    using Util = BtlCalcDebugSkillEffectUtil;
    // Builds side and place (unitPos counts from 0, the text from 1), then title and verb padded
    // into columns, then the rest. With simple set, a second line without padding and rest goes to
    // the simple log.
    const auto say = [&](const std::string& title, Verb verb, const std::string& rest, Content content, bool simple) {
        const std::string who = (event.teamNo == eTeamNo::ENEMY ? "敵" : "味方") + ToText(event.unitPos + 1);
        const std::string head = who + " " + title, done = BattleLog::GetLogVerb(verb);
        const std::string line =
            head + std::string(static_cast<size_t>(BattleLog::GetBattleLogTitleLength(head)), ' ') + done +
            std::string(static_cast<size_t>(BattleLog::GetBattleLogVarbLength(done)), ' ') + rest;
        SetDebugLog(line, BattleLog::BattleLogDetailKind::Detail, content);
        if (simple) SetDebugLog(head + " " + done, BattleLog::BattleLogDetailKind::Simple, content);
    };
    // The fields of an event change their meaning with its kind: effect is the wave's number, the
    // kind of action or the skill effect, and level is an effect's level or the final damage.
    switch (event.kind) {
        case Kind::WAVE_START:
        case Kind::WAVE_END: {
            const std::string line =
                BattleLog::GetLineLog(BattleLog::eDebugBattleLogLineLength::WaveStartAndEnd,
                                      event.kind == Kind::WAVE_START ? BattleLog::eDebugBattleLogLinePos::OverLine
                                                                     : BattleLog::eDebugBattleLogLinePos::UnderLine) +
                " WAVE " + ToText(event.effect);
            SetDebugLog(line, BattleLog::BattleLogDetailKind::Detail, Content::None);
            return SetDebugLog(line, BattleLog::BattleLogDetailKind::Simple, Content::None);
        }
        case Kind::ACTION:
            return say("行動", Verb::Activate, "種類 " + ToText(event.effect) + " スキル " + ToText(event.fix),
                       Content::Skill, true);
        case Kind::EFFECT_START:
            return say(Util::GetSkillEffectName(event.effect), Verb::Outbreak,
                       Util::GetSkillEffectDetailStr(event.effect, event.fix, event.level, event.milli),
                       Content::Effect, true);
        case Kind::EFFECT_END:
            return say(Util::GetSkillEffectName(event.effect), Verb::End, "", Content::Effect, false);
        case Kind::CHANCE:
            return say(Util::GetSkillEffectName(event.effect), event.done ? Verb::Success : Verb::Failure,
                       "成功率 " + ToText(event.rate) + "%" + (event.drawn < 0 ? "" : " 乱数 " + ToText(event.drawn)),
                       Content::Effect, false);
        case Kind::DAMAGE: {
            static constexpr const char* FACTORS[] = {"基本", "相性", "威力", "補正", "会心", "GvG", "特効", "PvP"};
            std::string product;
            // The base value is written in any case, other factors just when they differ from 1:
            // 1200, 1, 1.5 gives 基本 1200 × 威力 1.5. FACTORS must have a name for each entry of
            // event.factors.
            for (size_t i = 0; i < event.factors.size(); ++i)
                if (i == 0 || event.factors[i] != 1)
                    product += (i ? " × " : "") + std::string(FACTORS[i]) + " " + ToText(event.factors[i]);
            return say("ダメージ", Verb::Outbreak,
                       product + " + 乱数 " + ToText(event.drawn) + " → " + ToText(event.level), Content::Damage,
                       false);
        }
        // Kinds without a case above are logged as a death, so a new kind needs its own case.
        default:
            return say("", Verb::Dead, "", Content::Dead, true);
    }
}
