/*
 * Turns a skill effect's number, fixed value, level and duration into Japanese text, by way of two
 * catalogues. The first reads NAMES and DETAILS; the second tries its own OTHER_ tables, then
 * falls back on the first unless a LACKING_ list bars the effect. A detail row carries either a
 * template with placeholders or a function, for wording that depends on more than a template can
 * test. An effect that no table explains ends as a name or as the enumerator's identifier, and a
 * number outside the enumeration as its digits.
 */
#include "devtools/battle/BtlCalcDebugSkillEffectData.h"

#include <cmath>

#include "engine/base/Number.h"
#include "engine/base/Text.h"

using E = BtlCalcDefine::eSkillEffItem;
using Util = BtlCalcDebugSkillEffectUtil;
using Kind = Util::SkillEffectKind;
using Set = BtlCalcDebugSkillEffectData::BtlCalcDebugSkillEffectSet;
using Detail = BtlCalcDebugSkillEffectData::BtlCalcDebugSkillEffectDetail;

namespace {
// One row of a name table. Find stops at the first match, so a second row for the same item would
// not be read.
struct EffectName {
    int32_t item;
    const char* name;
};
// The pair fills the last two places of a detail row: the first serves durations below 1, the
// second those from 1 on. With the name 麻痺 and 60000 the second becomes 60秒間の麻痺付与.
constexpr char GRANT[] = "{N}付与", GRANT_TIME[] = "{D}の{N}付与";

// --- Explanations that depend on more than the duration

std::string Grant(const std::string& name, int32_t time) {
    // Builds the same wording as GRANT and GRANT_TIME, for a name that is put together at run time
    // and so cannot stand in a table row.
    return time < 1 ? name + "付与" : Util::GetExplanatorySeccondText(time) + "の" + name + "付与";
}
// The fixed value carries two things: 10000 to 19999 means a counter by defence, with the
// percentage on top of 10000, and any other value is the attack percentage itself. So fixed 10150
// with level 30 reads as a 30% chance to counter with 150% of defence, and fixed 150 as 150% of
// attack. The duration is not written.
std::string Counter(const std::string& name, int32_t fix, int32_t level, int32_t) {
    const bool byDefense = fix >= 10000 && fix <= 19999;
    return name + "付与(" + ToText(level) + (byDefense ? "%の確率で防御力" : "%の確率で攻撃力") +
           ToText(byDefense ? fix - 10000 : fix) + "%反撃)";
}
std::string HeatGauge(const std::string& name, int32_t fix, int32_t level, int32_t time) {
    // Just 0 (normal attacks) and 1 (battle skills) have a wording; any other fixed value gives
    // the bare name, without level or duration.
    if (fix != 0 && fix != 1) return name;
    return (fix == 1 ? "バトルスキルの" : "通常攻撃時の") + name +
           (time < 1 ? "" : Util::GetExplanatorySeccondText(time)) + ToText(level) + "%上昇";
}
// A rate of 0 is not written.
std::string Recover(const std::string&, int32_t fix, int32_t level, int32_t time) {
    // The level is the total over the whole duration, and this spreads it per 1000 of time, which
    // is one second: level 60 over 12000 gives 5, written as 5% for 12 seconds. A duration of 0 is
    // caught first, since the quotient would not be finite and llround could not give a meaningful
    // number. The factor 1000.0 keeps the product in floating point, out of reach of integer
    // overflow.
    const int64_t rate = time == 0 ? 0 : std::llround(level * 1000.0 / time);
    return "HPを" + Util::GetExplanatorySeccondText(time) + ToText(fix / 1000) + "秒毎に" +
           (rate == 0 ? "" : ToText(rate)) + "%回復";
}
std::string Inhibition(const std::string& name, int32_t fix, int32_t, int32_t time) {
    // The mark joins the name before Grant adds its ending, so fixed value 1 for 60000 gives
    // 60秒間の阻害[パ]付与. Values other than 1 and 2 add no mark.
    return Grant(name + (fix == 1 ? "[パ]" : fix == 2 ? "[ク]" : ""), time);
}

// --- The tables

const EffectName NAMES[] = {
    {E::HP_RECOVER_PER, "ＨＰ％回復"},
    {E::HP_RECOVER_NUMBER, "ＨＰ数値回復"},
    {E::PARALYSIS, "麻痺"},
    {E::FAINT, "気絶"},
    {E::PROVOCATION, "挑発"},
    {E::CONFUSION, "混乱"},
    {E::PRM_ATTACK, "攻撃力補正"},
    {E::PRM_DEFENSE, "防御力補正"},
    {E::PRM_ATTACK_DEFENSE, "攻撃力防御力補正"},
    {E::PRM_MOVE_SPEED, "移動速度補正"},
    {E::PRM_ALL, "攻撃防御速度補正"},
    {E::HP_TIME_RECOVER_PER, "ＨＰ一定時間％回復"},
    {E::HP_TIME_RECOVER_NUMBER, "ＨＰ一定時間数値回復"},
    {E::HP_TIME_DAMAGE_PER, "一定時間％ダメージ"},
    {E::HP_TIME_DAMAGE_NUMBER, "一定時間数値ダメージ"},
    {E::HEAT_GAUGE_UP_RE_ATTACK_PER, "ダメージ時ヒートゲージ上昇率補正"},
    {E::BREAK_UP_PER, "ブレイク上昇"},
    {E::RANDOM_ABNORMAL_STATE, "攻撃時状態異常付与"},
    {E::BUFF_REFLECTION, "反射"},
    {E::BUFF_DRAIN_ATTACK, "攻撃時ＨＰ回復"},
    {E::SKILL_ATK_COOL_TIME_PER, "スキルクールタイム補正"},
    {E::BUFF_HEAT_GAUGE_ADD_PER, "ヒートゲージ上昇補正"},
    {E::BUFF_STATE_ABNORMALITY_PER, "被状態異常確率補正"},
    {E::BUFF_PROVOCATION, "挑発"},
    {E::BUFF_CONTRAINDICATION, "禁忌"},
    {E::GVG_KATIKOMI_PRM_ATTACK, "抗争カチコミ時攻撃力補正"},
    {E::GVG_TAIMAN_PRM_ATTACK, "抗争タイマン時攻撃力補正"},
    {E::GVG_OUGI_GAUGE_ADD, "抗争攻撃時奥義ゲージ蓄積"},
    {E::BUFF_IMMORTALITY, "不死"},
    {E::BUFF_AVOID, "回避"},
    {E::ATTR_ATTACK, "特定属性への攻撃力補正"},
    {E::ATTR_DEFENCE, "特定属性からの防御力補正"},
    {E::TEAM_MAN_DEAD_PRM_ATTACK, "味方戦闘不能時攻撃力補正"},
    {E::TEAM_MAN_DEAD_PRM_DEFENCE, "味方戦闘不能時崩御力補正"},
    {E::OMEN_ATTACK, "予兆的攻撃時攻撃力補正"},
    {E::ATTACK_MORE_PRM_ATTACK, "攻撃時確率で攻撃力補正"},
    {E::BUFF_COUNTER_DAMAGE, "カウンター"},
    {E::BUFF_STATE_ABNORMAL_PER_UP, "状態異常確率補正"},
    {E::NORMAL_ATK_NUMBER_ADD_BUFF, "通常攻撃回数補正"},
    {E::BUFF_PARAM_ATTACK, "攻撃力補正"},
    {E::BUFF_PARAM_DEFENSE, "防御力補正"},
    {E::BUFF_PARAM_SPEED, "速度補正"},
    {E::BUFF_SKILL_SEALED, "スキルヒートアクション使用不可"},
    {E::BUFF_NO_RECOVERY, "ＨＰ回復不可"},
    {E::BUFF_NO_ABNORMAL_STATE, "状態異常無効"},
    {E::BUFF_SKILL_PRM_ATTACK, "スキルアタックヒートアクション攻撃力補正"},
    {E::BUFF_ABNORMAL_PRM_ATTACK, "状態異常に対して攻撃力補正"},
    {E::INFLICT_BUFF, "一定確率"},
    {E::BUFF_PARALYSIS, "麻痺"},
    {E::BUFF_BLEEDING, "出血"},
    {E::BUFF_BRUISE, "打撲"},
    {E::BUFF_CONFUSION, "混乱"},
    {E::BUFF_SEALED, "封印"},
    {E::BUFF_NONE_RECOVERY, "回復不可"},
    {E::BUFF_COWARDICE, "臆病"},
    {E::BUFF_HP_TIME_RECOVER_PER, "１秒毎に％回復"},
    {E::BUFF_HP_TIME_RECOVER_NUMBER, "１秒毎に回復"},
    {E::BUFF_PARAM_HP_MAX, "最大ＨＰ補正"},
    {E::BUFF_HEAT_GAUGE_ADD, "ヒートゲージ一定時間加算"},
    {E::BUFF_SKILL_ATTACK_PRM_ATK, "バトルスキルの攻撃力補正"},
    {E::BUFF_HEAT_ACTTION_ATK, "ヒートアクションの攻撃力補正"},
    {E::BUFF_PARAM_ATK_DEF, "攻撃防御補正"},
    {E::BUFF_PARAM_ATK_SPD, "攻撃速度補正"},
    {E::BUFF_PARAM_ATK_DEF_SPD, "攻撃防御速度補正"},
    {E::BUFF_CRITICAL, "会心率補正"},
    {E::BUFF_INVINCIBLE, "無敵"},
    {E::BUFF_CON_DAMAGE_CUT, "継続ダメージカット"},
    {E::BUFF_ATK_ADD_BUFF, "通常攻撃時"},
    {E::BUFF_ABNORMAL_DEBUFF_UP, "状態異常になる確率補正"},
    {E::BUFF_CRITICAL_DAMAGE, "会心時の攻撃力補正"},
    {E::BUFF_ACCURACY, "必中"},
    {E::BUFF_FRACTURE, "骨折"},
    {E::BUFF_ABNORMAL_STATE_PROTECT, "予防"},
    {E::BUFF_PENETRATE, "貫通"},
    {E::BUFF_COMEBACK, "再起"},
    {E::BUFF_BARRIER, "強壮"},
    {E::BUFF_DISABLE_CLEAR_PARAM_ATTACK, "解除無効攻撃補正"},
    {E::BUFF_DISABLE_CLEAR_PARAM_DEFENSE, "解除無効防御補正"},
    {E::BUFF_DISABLE_CLEAR_PARAM_SPEED, "解除無効速度補正"},
    {E::BUFF_DISABLE_CLEAR_PARAM_ATK_DEF, "解除無効攻撃防御補正"},
    {E::BUFF_DISABLE_CLEAR_PARAM_ATK_SPD, "解除無効攻撃速度補正"},
    {E::BUFF_DISABLE_CLEAR_PARAM_DEF_SPD, "解除無効防御速度補正"},
    {E::BUFF_DISABLE_CLEAR_PARAM_ATK_DEF_SPD, "解除無効攻撃防御速度補正"},
    {E::BUFF_DISABLE_CLEAR_PARAM_SKILL_COOL_TIME, "解除無効スキルクールタイム補正"},
    {E::BUFF_SKILL_PARAM_RATE_FIX_FOR_PLUS, "効果タイプのパラメーター固定値補正"},
    {E::BUFF_SKILL_PARAM_RATE_LV_FOR_PLUS, "効果タイプのパラメーターレベル変動値補正"},
    {E::BUFF_SKILL_PARAM_RATE_FIX_FOR_MINUS, "効果タイプのパラメーター固定値補正"},
    {E::BUFF_SKILL_PARAM_RATE_LV_FOR_MINUS, "効果タイプのパラメーターレベル変動値補正"},
    {E::BUFF_INVALID_PLUS_BUFF_CLEAR, "プラス効果解除無効"},
    {E::INFLICT_BUFF2, "一定確率"},
    {E::BUFF_FRACTURE2, "骨折(積X)"},
    {E::BUFF_SKILL_EFF_TIME_CRT_PLUS_BY_SEC, "効果タイプの効果時間をプラス補正（直）"},
    {E::BUFF_SKILL_EFF_TIME_CRT_MINUS_BY_SEC, "効果タイプの効果時間をマイナス補正（直）"},
    {E::BUFF_SKILL_EFF_TIME_CRT_PLUS_BY_PER, "効果タイプの効果時間をプラス補正（パー）"},
    {E::BUFF_SKILL_EFF_TIME_CRT_MINUS_BY_PER, "効果タイプの効果時間をマイナス補正（パー）"},
    {E::COUNTER_RATE_MINUS, "カウンタの発生確率をマイナスさせる"},
    {E::BUFF_MINUS_EFFECT_PROTECT, "マイナス効果予防"},
    {E::BUFF_IGNORE_DEFENSE, "防御力カットバフ（防御力無視）"},
    {E::BUFF_PER_DAMAGE_MULTI, "複数回攻撃ダメージの補正[与]"},
    {E::BUFF_RESTRANINT, "拘束"},
    {E::BUFF_PER_DAMAGE_MULTI_FOR_DEFENCE, "複数回攻撃ダメージの補正[受]"},
    {E::BUFF_DISABLE_CLEAR_PARAM_AVOID, "解除無効回避補正"},
    {E::BUFF_ATK_ADD_BUFF_CRT_RATE, "「通常攻撃時一定確率で効果付与」の確率補正"},
    {E::BUFF_FASCINATION, "魅了"},
    {E::BUFF_INHIBITION, "阻害"},
    {E::HEAT_ACTION_COOL_TIME_PER, "ヒートアクションクールタイム補正"},
    {E::BUFF_RESIST_IGNORE_DEFENSE, "防御力無視に抵抗"},
    {E::BUFF_SLEEP, "睡眠"},
    {E::BUFF_INVALID_DAMAGE, "ダメージ無効"},
    {E::BUFF_SPECIAL_EFFECT_PROTECT, "特殊効果予防"},
    {E::BUFF_SPECIAL_EFFECT_PER, "被特殊効果発動確率補正バフ"},
    {E::BUFF_BARRIER_PENETRATE, "強壮貫通"},
    {E::BUFF_REFLECTION_PENETRATE, "反射貫通"},
    {E::BUFF_DARKNESS, "暗闇"},
    {E::NORMAL_ATTACK_COMBO_MINUS, "通常攻撃の連撃数を減少"},
    {E::BUFF_IMMORTALITY_TYPE2, "不死（上限なし）"},
    {E::BUFF_SPACIAL_EFFECT_PER_UP, "特殊効果になる確率補正"},
    {E::BUFF_STATE_ABNORMALITY_PER_CORRECTION, "被状態異常確率補正バフの軽減"},
    {E::BUFF_DISEASE, "伝染"},
    {E::BUFF_FEAR, "恐怖"},
    {E::NORMAL_ATTACK_COMBO_PLUS, "通常攻撃の連撃数を増加"},
    {E::BUFF_NO_SPECIAL_EFFECT_STATE, "特殊効果無効"},
    {E::BUFF_DRUNK, "泥酔"},
    {E::BUFF_HP_DRAIN_WHILE_INVINCIBLE, "敵無敵時ダメージ吸収"},
    {E::BUFF_SKILL_POWER_CORRECTION, "バトルスキル威力の補正"},
};

// Each row gives the effect, its kind, the name that {N} inserts, an optional function, then the
// template for no duration and the one for a duration. The name may differ from the one in NAMES,
// because it has to fit into a sentence: BUFF_AVOID is 回避 there and 回避率 here. When a function is
// given, GetExplanatoryText does not look at the templates. The meaning of the placeholder letters
// is fixed by the switch there, so a new letter needs a case before a row can use it.
const Detail DETAILS[] = {
    {E::BUFF_BLEEDING, Kind::Normal, "出血", {}, "{N}付与({D}でHP{L}%減少)"},
    {E::BUFF_PARALYSIS, Kind::Normal, "麻痺", {}, GRANT, GRANT_TIME},
    {E::BUFF_CONFUSION, Kind::Normal, "混乱", {}, GRANT, GRANT_TIME},
    {E::BUFF_BRUISE, Kind::Normal, "打撲", {}, "{N}付与({D}で{L}ダメージ)"},
    {E::BUFF_FRACTURE, Kind::Normal, "骨折", {}, "{D}の{N}付与(行動毎{L}ダメージ)"},
    {E::BUFF_FRACTURE2, Kind::Normal, "骨折(積X)", {}, "{D}の{N}付与(行動毎{L}ダメージ)"},
    {E::BUFF_SEALED, Kind::Normal, "封印", {}, GRANT, GRANT_TIME},
    {E::BUFF_NONE_RECOVERY, Kind::Normal, "回復不可", {}, GRANT, GRANT_TIME},
    {E::BUFF_COWARDICE, Kind::Normal, "臆病", {}, GRANT, GRANT_TIME},
    {E::BUFF_AVOID, Kind::ParametterCorrection, "回避率", {}, "{N}付与", "{N}を{D}{r}%{U}"},
    {E::BUFF_IMMORTALITY,
     Kind::Probability,
     "不死",
     {},
     "{N}({L}%で致死ダメージをHP1で耐える)",
     "{D}の{N}({L}%で致死ダメージをHP1で耐える)"},
    {E::BUFF_INVINCIBLE, Kind::NumberOfTimes, "無敵", {}, "{N}付与(受ける攻撃を{F}回まで無効)"},
    {E::BUFF_REFLECTION, Kind::Probability, "反射", {}, "{N}付与(被ダメージの{L}%を攻撃者へ反射)"},
    {E::BUFF_COUNTER_DAMAGE, Kind::Probability, "カウンター", Counter},
    {E::BUFF_HEAT_GAUGE_ADD_PER, Kind::ParametterCorrection, "ヒートゲージ上昇量", HeatGauge},
    {E::BUFF_IMMORTALITY_TYPE2,
     Kind::Probability,
     "不死（上限なし）",
     {},
     "{N}({L}%で致死ダメージをHP1で耐える)",
     "{D}の{N}({L}%で致死ダメージをHP1で耐える)"},
    {E::BUFF_CRITICAL, Kind::Probability, "会心率", {}, "{N}{l}%{U}", "{D}{N}{l}%{U}"},
    {E::SKILL_ATK_COOL_TIME_PER, Kind::ParametterCorrection, "ＣＴ", {}, "{N}が{L}%{V}", "{N}{D}{L}%{V}"},
    {E::BUFF_PARAM_ATTACK, Kind::ParametterCorrection, "攻撃力", {}, "{N}が{L}%{U}", "{N}{D}{L}%{U}"},
    {E::BUFF_PARAM_DEFENSE, Kind::ParametterCorrection, "防御力", {}, "{N}が{L}%{U}", "{N}{D}{L}%{U}"},
    {E::BUFF_PARAM_SPEED, Kind::ParametterCorrection, "速度", {}, "{N}が{L}%{U}", "{N}{D}{L}%{U}"},
    {E::BUFF_HP_TIME_RECOVER_PER, Kind::Normal, "ＨＰを１秒毎に％回復", Recover},
    {E::BUFF_CON_DAMAGE_CUT,
     Kind::Normal,
     "出血打撲骨折ダメージ軽減",
     {},
     "{M}ダメージを{l}%軽減",
     "{D}{M}ダメージを{l}%軽減"},
    {E::BUFF_CRITICAL_DAMAGE,
     Kind::ParametterCorrection,
     "会心時の攻撃力",
     {},
     "会心率{F}%{u}と{N}{L}%{U}",
     "{D}会心率{F}%{u}と{N}{L}%{U}"},
    {E::BUFF_ACCURACY, Kind::Normal, "必中", {}, GRANT, GRANT_TIME},
    {E::BUFF_DRAIN_ATTACK,
     Kind::Probability,
     "通常攻撃時ダメージの何％分回復",
     {},
     "通常攻撃時{F}%の確率でダメージの{L}%分回復",
     "{D}通常攻撃時{F}%の確率でダメージの{L}%分回復"},
    {E::BUFF_ABNORMAL_PRM_ATTACK,
     Kind::ParametterCorrection,
     "状態異常の敵に対しての攻撃力",
     {},
     "{M}状態の敵に対して攻撃力が{L}%{U}",
     "{D}{M}状態の敵に対して攻撃力が{L}%{U}"},
    {E::BUFF_ABNORMAL_STATE_PROTECT, Kind::Normal, "予防", {}, "{N}付与", "{D}の{N}付与(状態異常を{L}回まで無効)"},
    {E::BUFF_STATE_ABNORMALITY_PER,
     Kind::Probability,
     "状態異常になる確率",
     {},
     "{M}になる確率を{L}%{U}",
     "{D}{M}になる確率を{L}%{U}"},
    {E::BUFF_PENETRATE, Kind::Normal, "貫通", {}, GRANT, GRANT_TIME},
    {E::BUFF_BARRIER,
     Kind::Normal,
     "強壮",
     {},
     "{N}({L}ダメージまでHP減少無効)",
     "{D}の{N}({L}ダメージまでHP減少無効)"},
    {E::BUFF_NO_ABNORMAL_STATE, Kind::Normal, "状態異常無効", {}, "{N}", "{D}{N}"},
    {E::BUFF_DISABLE_CLEAR_PARAM_DEFENSE,
     Kind::ParametterCorrection,
     "解除無効防御力",
     {},
     "{N}が{L}%{U}",
     "{N}{D}{L}%{U}"},
    {E::BUFF_MINUS_EFFECT_PROTECT,
     Kind::Normal,
     "マイナス効果予防",
     {},
     "{N}付与",
     "{D}の{N}付与(マイナス効果を{L}回まで無効)"},
    {E::BUFF_IGNORE_DEFENSE, Kind::Normal, "防御力カットバフ", {}, GRANT, GRANT_TIME},
    {E::BUFF_PER_DAMAGE_MULTI,
     Kind::Normal,
     "複数回攻撃ダメージの補正[与]",
     {},
     "{N}付与",
     "{D}の{N}付与（一撃毎に{L}％補正）"},
    {E::BUFF_RESTRANINT, Kind::Normal, "拘束", {}, "{N}{F}回付与"},
    {E::BUFF_PER_DAMAGE_MULTI_FOR_DEFENCE,
     Kind::Normal,
     "複数回攻撃ダメージの補正[受]",
     {},
     "{N}付与",
     "{D}の{N}付与（一撃毎に{L}％補正）"},
    {E::BUFF_FASCINATION, Kind::Normal, "魅了", {}, GRANT, GRANT_TIME},
    {E::BUFF_INHIBITION, Kind::Normal, "阻害", Inhibition},
    {E::HEAT_ACTION_COOL_TIME_PER,
     Kind::ParametterCorrection,
     "ヒートアクションクールタイム",
     {},
     "{N}が{L}%{V}",
     "{N}{D}{L}%{V}"},
    {E::BUFF_RESIST_IGNORE_DEFENSE, Kind::Normal, "防御無視抵抗", {}, GRANT, GRANT_TIME},
    {E::BUFF_SLEEP, Kind::Normal, "睡眠", {}, "{N}{F}回付与"},
    {E::BUFF_INVALID_DAMAGE, Kind::Normal, "ダメージ無効", {}, "{L}%の確率で{N}付与"},
    {E::BUFF_SPECIAL_EFFECT_PROTECT,
     Kind::Normal,
     "特殊効果予防",
     {},
     "{N}付与",
     "{D}の{N}付与(特殊効果を{L}回まで無効)"},
    {E::BUFF_SPECIAL_EFFECT_PER, Kind::Probability, "被特殊効果発動確率", {}, "{N}を{L}%{U}", "{D}{N}を{L}%{U}"},
    {E::BUFF_BARRIER_PENETRATE, Kind::Normal, "強壮貫通", {}, GRANT, GRANT_TIME},
    {E::BUFF_REFLECTION_PENETRATE, Kind::Normal, "反射貫通", {}, GRANT, GRANT_TIME},
    {E::BUFF_DARKNESS, Kind::Normal, "暗闇", {}, "{N}{L}付与"},
    {E::BUFF_DISEASE, Kind::Normal, "伝染", {}, "{N}付与({D}でHP{l}%減少、{F}%で伝染)"},
    {E::BUFF_FEAR, Kind::Normal, "恐怖", {}, "{N}付与({L}で攻撃失敗、CT{F}%減)"},
    {E::BUFF_NO_SPECIAL_EFFECT_STATE, Kind::Normal, "特殊効果無効", {}, "{N}", "{D}{N}"},
    {E::BUFF_DRUNK, Kind::Normal, "泥酔", {}, "{N}の{D}付与(行動毎{L}ダメージ)"},
    {E::BUFF_HP_DRAIN_WHILE_INVINCIBLE, Kind::Normal, "無敵時ダメージ吸収", {}, "無敵時ダメージ吸収[{L}%]"},
    {E::BUFF_SKILL_POWER_CORRECTION, Kind::Normal, "バトルスキル威力の補正", {}, "バトルスキル威力の補正[{L}%]"},
};

// What the second catalogue has otherwise; an empty name: it lacks the effect.
const EffectName OTHER_NAMES[] = {
    {E::BUFF_DAMAGE_UP, "効果時間なしダメージ増加"},
    {E::DEBUFF_INVERSION, "マイナス効果を反転"},
    {E::TEAM_DAMAGE_PROTECT, "かばう"},
    {E::BUFF_DISABLE_CLEAR_PARAM_CRITICAL, "解除無効会心率補正"},
    {E::DEBUFF_INVERSION_FOR_ENEMY_BOSS, "マイナス効果を反転（敵ボス用）"},
    {E::BUFF_TEAM_DAMAGE_PROTECT_PER, "かばう効果補正"},
    {E::BUFF_SKILL_CT_RECESSION_MINUS_CORRECTION, "スキルクールタイム、後退の強化（アビリティからの後退のみ）"},
    {E::BUFF_SKILL_CT_RECESSION_PLUS_CORRECTION, "スキルクールタイム、後退の軽減（アビリティからの後退のみ）"},
    {E::BUFF_SKILL_CT_PROGRESSION_MINUS_CORRECTION, "スキルクールタイム、進行の軽減（アビリティからの進行のみ）"},
    {E::BUFF_SKILL_CT_PROGRESSION_PLUS_CORRECTION, "スキルクールタイム、進行の強化（アビリティからの進行のみ）"},
    {E::BUFF_SKILL_EFF_TIME_CRT_PLUS_BY_SEC, "効果タイプの効果時間をプラス補正（時間を直補正）"},
    {E::BUFF_SKILL_EFF_TIME_CRT_MINUS_BY_SEC, "効果タイプの効果時間をマイナス補正（時間を直補正）"},
    {E::BUFF_SKILL_EFF_TIME_CRT_PLUS_BY_PER, "効果タイプの効果時間をプラス補正（パーセント補正）"},
    {E::BUFF_SKILL_EFF_TIME_CRT_MINUS_BY_PER, "効果タイプの効果時間をマイナス補正（パーセント補正）"},
    {E::BUFF_RESIST_IGNORE_DEFENSE, "防御力無視抵抗"},
    {E::BUFF_BARRIER_PENETRATE, "強壮貫通バフ"},
    {E::BUFF_REFLECTION_PENETRATE, "反射貫通バフ"},
};
// Effects that the second catalogue shows by identifier even where NAMES has a row. They are plain
// numbers, so they must be kept in step with the values of eSkillEffItem; inserting an enumerator
// before them would make them point at other effects. OTHER_NAMES is asked first and would win
// over an entry here.
constexpr int32_t LACKING_NAMES[] = {135, 136, 137, 138, 139, 140, 157, 158, 163,
                                     166, 171, 172, 185, 186, 187, 190, 191, 192};
// Rows that replace those of DETAILS for the second catalogue. They replace the whole row, so
// nothing is merged from the first one. For BUFF_CRITICAL_DAMAGE the difference is {f} in place of
// {F}: a fixed value of 1000 is written here as 100%, there as 1000%.
const Detail OTHER_DETAILS[] = {
    {E::BUFF_IMMORTALITY, Kind::Probability, "不死", {}, "{N}付与({L}%で致死ダメージをHP1で耐える)"},
    {E::BUFF_IMMORTALITY_TYPE2, Kind::Probability, "不死（上限なし）", {}, "{N}付与({L}%で致死ダメージをHP1で耐える)"},
    {E::BUFF_CRITICAL,
     Kind::Probability,
     "会心率",
     {},
     "{N}{l}%{U} 会心ダメージ率{F}%{u}",
     "{D}{N}{l}%{U} 会心ダメージ率{F}%{u}"},
    {E::BUFF_CRITICAL_DAMAGE,
     Kind::ParametterCorrection,
     "会心時の攻撃力",
     {},
     "会心率{f}%{u}と{N}{L}%{U}",
     "{D}会心率{f}%{u}と{N}{L}%{U}"},
    {E::HEAT_ACTION_COOL_TIME_PER,
     Kind::ParametterCorrection,
     "ヒートアクションCT",
     {},
     "{N}が{L}%{V}",
     "{N}{D}{L}%{V}"},
};
// Bars the fallback to DETAILS, where these three do have rows; the second catalogue writes their
// identifiers instead. An effect with a row in OTHER_DETAILS would not be affected by standing
// here.
constexpr int32_t LACKING_DETAILS[] = {E::BUFF_NO_ABNORMAL_STATE, E::BUFF_DISABLE_CLEAR_PARAM_DEFENSE,
                                       E::BUFF_NO_SPECIAL_EFFECT_STATE};

// --- Looking up

// The compiler's own spelling of an enumeration's value.
template <E item>
std::string_view Spelling() {
    // The text holds the template argument as "item = " followed by the value, so the name of the
    // template parameter is part of the parsing: renaming it would break the search.
    // __PRETTY_FUNCTION__ is an extension of GCC and Clang, and it has static storage, which is
    // why a view into it may be returned.
    std::string_view text = __PRETTY_FUNCTION__;
    text = text.substr(text.find("item = ") + 7);
    // One compiler closes the argument with ']', another may go on after ';' with further entries,
    // so whichever comes first ends the value.
    text = text.substr(0, text.find_first_of(";]"));
    // Drops the qualification, so that Scope::NAME leaves NAME. Without any ':' rfind gives npos,
    // and npos + 1 wraps to 0, which keeps the whole text.
    return text.substr(text.rfind(':') + 1);
}
// Makes a table of spellings at index value + 1, by instantiating Spelling once for each number of
// the sequence. The sequence starts at 0 and each number is lowered by 1, so the scheme rests on
// NONE being -1: NONE is found at index 0 and NUM at NUM + 1. Values outside that range never
// reach the table and come back as digits. The table is static and is therefore filled once, on
// the first call.
template <int32_t... numbers>
std::string Identifier(int32_t item, std::integer_sequence<int32_t, numbers...>) {
    static const std::string_view SPELLINGS[] = {Spelling<static_cast<E>(numbers - 1)>()...};  // from NONE on
    return item >= E::NONE && item <= E::NUM ? std::string(SPELLINGS[item + 1]) : ToText(item);
}
// The length NUM + 2 counts the values from -1 up to and including NUM. It must match the range
// test in the overload above, or the index could leave the table.
std::string Identifier(int32_t item) { return Identifier(item, std::make_integer_sequence<int32_t, E::NUM + 2>()); }

// A linear search over a table whose length is deduced from the array, with the column to compare
// passed as a pointer to member. It returns the address of the row inside the table, which lives
// as long as the program, or null when nothing matches.
template <class Row, size_t N>
const Row* Find(const Row (&rows)[N], int32_t item, int32_t Row::*key) {
    for (auto& row : rows)
        if (row.*key == item) return &row;
    return nullptr;
}
// Takes a span, so DETAILS and OTHER_DETAILS can be passed alike despite their different lengths.
// Here too the first match wins and null means no row.
const Detail* FindDetail(std::span<const Detail> rows, int32_t item) {
    for (auto& row : rows)
        if (row.eSkillEffItem == item) return &row;
    return nullptr;
}
}  // namespace

// An effect without a row is not an error: BUFF_DAMAGE_UP, which stands in OTHER_NAMES alone,
// comes out here as its identifier.
std::string Util::GetSkillEffectName(int32_t eSkillEffItem) {
    auto* row = Find(NAMES, eSkillEffItem, &EffectName::item);
    return row ? row->name : Identifier(eSkillEffItem);
}
std::string Util::GetSkillEffectDetailStr(int32_t eSkillEffItem, int32_t fixedValue, int32_t levelValue,
                                          int32_t effectTime) {
    auto* row = FindDetail(DETAILS, eSkillEffItem);
    // Without a detail row the values are left out and just the name is given, which may itself
    // fall back on the identifier.
    return row ? row->GetExplanatoryText(fixedValue, levelValue, effectTime) : GetSkillEffectName(eSkillEffItem);
}

// At most one decimal, and no 0 before the point.
std::string Util::GetExplanatorySeccondText(int32_t time) {
    // Time is in milliseconds, rounded here to tenths of a second, with halves going away from
    // zero: 60000 gives 600 and the text 60秒間, 1500 gives 15 and 1.5秒間, 500 gives 5 and .5秒間.
    // Below 50 nothing is left and the unit stands without a number. Working on the absolute value
    // keeps the remainder below from being negative.
    const int64_t tenths = std::llround(std::abs(time / 100.0));
    // The sign is written separately, and just when a tenth remains, so -40 yields no lone minus.
    std::string text = tenths > 0 && time < 0 ? "-" : "";
    if (tenths >= 10) text += ToText(tenths / 10);
    // A whole number of seconds has no remainder and gets no point.
    if (tenths % 10) text += "." + ToText(tenths % 10);
    return text + "秒間";
}

std::string Detail::GetExplanatoryText(int32_t fixedValue, int32_t levelValue, int32_t effectTime) const {
    // The function comes first and receives the values untouched, a duration below 1 included, so
    // each such function must deal with that itself.
    if (getExplanatoryTextFunc) return getExplanatoryTextFunc(skillName, fixedValue, levelValue, effectTime);
    // Only text is tested for null, so a row that has text must also have a usable textForTime,
    // which is read from a duration of 1 on.
    if (!text) return skillName;
    std::string result;
    // Copies the template and replaces each {X} by a value. For BUFF_CON_DAMAGE_CUT with duration
    // 60000, fixed value 3 and level 250, the template {D}{M}ダメージを{l}%軽減 becomes 60秒間気絶ダメージを25%軽減.
    for (const char* c = effectTime < 1 ? text : textForTime; *c; ++c) {
        // Going byte by byte works for the Japanese text too: in UTF-8 the bytes of a multibyte
        // character are all 0x80 or above, so none can be taken for a brace.
        if (*c != '{') {
            result += *c;
            continue;
        }
        // A capital letter writes the value as it is; f, l and r write a tenth of it. A letter
        // without a case writes nothing, and its placeholder still vanishes from the text.
        switch (c[1]) {
            case 'N':
                result += skillName;
                break;
            case 'F':
                result += ToText(fixedValue);
                break;
            case 'f':
                // Integer division, for values held in tenths: 1000 gives 100, and 1005 gives 100
                // as well.
                result += ToText(fixedValue / 10);
                break;
            case 'L':
                result += ToText(levelValue);
                break;
            case 'l':
                // The same for the level: 505 gives 50, and -5 gives 0 without a sign.
                result += ToText(levelValue / 10);
                break;
            case 'r':
                // Divides as a float and so keeps the tenth that {l} drops: 505 stands for 50.5
                // here.
                result += ToText(static_cast<float>(levelValue) / 10);
                break;
            case 'D':
                result += Util::GetExplanatorySeccondText(effectTime);
                break;
            case 'U':
                // The direction is taken from the level; {u} takes it from the fixed value, for
                // rows such as BUFF_CRITICAL_DAMAGE that correct two things at once.
                result += Util::GetCorrectionGoingUpAndDownStr(levelValue);
                break;
            case 'u':
                result += Util::GetCorrectionGoingUpAndDownStr(fixedValue);
                break;
            case 'V':
                result += Util::GetCorrectionSpeedUpAndDownStr(levelValue);
                break;
            case 'M':
                // Here the fixed value is not an amount but an index into the names of states.
                result += BtlCalcMitigationDamage::GetTargetOfMitigationDamageName(fixedValue);
                break;
        }
        // Steps over the letter and the closing brace, while the loop's own ++c passes the third
        // byte. A '{' in a template must therefore be followed by exactly one letter and a '}',
        // otherwise the pointer could pass the end of the string.
        c += 2;
    }
    return result;
}

std::string BtlCalcDebugSkillEffectData::GetSkillEffectName(int32_t eSkillEffItem) {
    // The catalogue's own names come before the list of lacking ones, and the first catalogue is
    // asked last. BUFF_BARRIER_PENETRATE is thus 強壮貫通バフ here and 強壮貫通 in the first.
    if (auto* row = Find(OTHER_NAMES, eSkillEffItem, &EffectName::item)) return row->name;
    const bool lacking = std::ranges::find(LACKING_NAMES, eSkillEffItem) != std::end(LACKING_NAMES);
    return lacking ? Identifier(eSkillEffItem) : Util::GetSkillEffectName(eSkillEffItem);
}
std::string BtlCalcDebugSkillEffectData::GetSkillEffectExplanatoryText(const BtlCalcDebugSkillEffectSet& set) {
    auto* row = FindDetail(OTHER_DETAILS, set.eSkillEffItem);
    // LACKING_DETAILS is consulted just when the catalogue has no row of its own, and it blocks
    // nothing but the fallback.
    if (!row && std::ranges::find(LACKING_DETAILS, set.eSkillEffItem) == std::end(LACKING_DETAILS))
        row = FindDetail(DETAILS, set.eSkillEffItem);
    // Without a row this gives the identifier, not the name, unlike GetSkillEffectDetailStr. NONE,
    // the first entry of DebugSkillEffectList, has no row and is written as NONE.
    return row ? row->GetExplanatoryText(set) : Identifier(set.eSkillEffItem);
}

const std::vector<Set>& BtlCalcDebugSkillEffectData::DebugSkillEffectList() {
    // Sample sets that lead through the branches of the explanations. The middle value takes 150
    // and 10150 for the two sorts of Counter, 0 and 1 for HeatGauge, 1 and 2 for Inhibition, and 0
    // to 9 for the states behind {M}; the last one appears with both signs where the wording tells
    // up from down. The list is built on the first call, and the reference stays valid until the
    // program ends.
    static const std::vector<Set> list = {
        {E::NONE, 0, 0, 0},
        {E::BUFF_BLEEDING, 60000, 1000, 30},
        {E::BUFF_PARALYSIS, 60000, 0, 0},
        {E::BUFF_CONFUSION, 60000, 0, 0},
        {E::BUFF_BRUISE, 60000, 1000, 1000},
        {E::BUFF_FRACTURE, 60000, 0, 250},
        {E::BUFF_FRACTURE2, 60000, 0, 250},
        {E::BUFF_SEALED, 60000, 0, 0},
        {E::BUFF_NONE_RECOVERY, 60000, 0, 0},
        {E::BUFF_COWARDICE, 60000, 0, 0},
        {E::BUFF_AVOID, 60000, 0, 500},
        {E::BUFF_AVOID, 60000, 0, -500},
        {E::BUFF_IMMORTALITY, 60000, 1, 50},
        {E::BUFF_INVINCIBLE, 60000, 10, 100},
        {E::BUFF_REFLECTION, 60000, 100, 10},
        {E::BUFF_COUNTER_DAMAGE, 60000, 150, 100},
        {E::BUFF_COUNTER_DAMAGE, 60000, 150, 30},
        {E::BUFF_COUNTER_DAMAGE, 60000, 10150, 100},
        {E::BUFF_COUNTER_DAMAGE, 60000, 10150, 30},
        {E::BUFF_HEAT_GAUGE_ADD_PER, 60000, 0, 50},
        {E::BUFF_HEAT_GAUGE_ADD_PER, 60000, 1, 50},
        {E::BUFF_CRITICAL, 60000, 0, 1000},
        {E::BUFF_CRITICAL, 60000, 0, -1000},
        {E::SKILL_ATK_COOL_TIME_PER, 60000, 0, 50},
        {E::SKILL_ATK_COOL_TIME_PER, 60000, 0, -50},
        {E::BUFF_PARAM_ATTACK, 60000, 0, 50},
        {E::BUFF_PARAM_ATTACK, 60000, 0, -50},
        {E::BUFF_PARAM_DEFENSE, 60000, 0, 50},
        {E::BUFF_PARAM_DEFENSE, 60000, 0, -50},
        {E::BUFF_PARAM_SPEED, 60000, 0, 50},
        {E::BUFF_PARAM_SPEED, 60000, 0, -50},
        {E::BUFF_HP_TIME_RECOVER_PER, 12000, 1000, 60},
        {E::BUFF_CON_DAMAGE_CUT, 60000, 0, 500},
        {E::BUFF_CON_DAMAGE_CUT, 60000, 1, 500},
        {E::BUFF_CON_DAMAGE_CUT, 60000, 2, 500},
        {E::BUFF_CON_DAMAGE_CUT, 60000, 3, 250},
        {E::BUFF_CON_DAMAGE_CUT, 60000, 4, 250},
        {E::BUFF_CON_DAMAGE_CUT, 60000, 5, 250},
        {E::BUFF_CRITICAL_DAMAGE, 60000, 1000, 200},
        {E::BUFF_ACCURACY, 60000, 0, 100},
        {E::BUFF_DRAIN_ATTACK, 60000, 75, 50},
        {E::BUFF_ABNORMAL_PRM_ATTACK, 60000, 0, 100},
        {E::BUFF_ABNORMAL_PRM_ATTACK, 60000, 1, 100},
        {E::BUFF_ABNORMAL_PRM_ATTACK, 60000, 2, 100},
        {E::BUFF_ABNORMAL_PRM_ATTACK, 60000, 3, 100},
        {E::BUFF_ABNORMAL_PRM_ATTACK, 60000, 4, 100},
        {E::BUFF_ABNORMAL_PRM_ATTACK, 60000, 5, 100},
        {E::BUFF_ABNORMAL_PRM_ATTACK, 60000, 6, 100},
        {E::BUFF_ABNORMAL_PRM_ATTACK, 60000, 7, 100},
        {E::BUFF_ABNORMAL_PRM_ATTACK, 60000, 8, 100},
        {E::BUFF_ABNORMAL_PRM_ATTACK, 60000, 9, 100},
        {E::BUFF_ABNORMAL_STATE_PROTECT, 60000, 0, 2},
        {E::BUFF_STATE_ABNORMALITY_PER, 60000, 0, -50},
        {E::BUFF_PENETRATE, 60000, 0, 0},
        {E::BUFF_BARRIER, 60000, 0, 1000},
        {E::BUFF_MINUS_EFFECT_PROTECT, 60000, 0, 2},
        {E::BUFF_IGNORE_DEFENSE, 60000, 0, 100},
        {E::BUFF_PER_DAMAGE_MULTI, 60000, 0, -10},
        {E::BUFF_PER_DAMAGE_MULTI, 60000, 0, 10},
        {E::BUFF_PER_DAMAGE_MULTI_FOR_DEFENCE, 60000, 0, -10},
        {E::BUFF_PER_DAMAGE_MULTI_FOR_DEFENCE, 60000, 0, 10},
        {E::BUFF_RESTRANINT, 990000, 2, 0},
        {E::BUFF_FASCINATION, 60000, 0, 0},
        {E::BUFF_INHIBITION, 60000, 1, 0},
        {E::BUFF_INHIBITION, 60000, 2, 0},
        {E::HEAT_ACTION_COOL_TIME_PER, 60000, 0, 50},
        {E::HEAT_ACTION_COOL_TIME_PER, 60000, 0, -50},
        {E::BUFF_RESIST_IGNORE_DEFENSE, 60000, 0, 0},
        {E::BUFF_SLEEP, 60000, 1, 100},
        {E::BUFF_SLEEP, 60000, 2, 100},
        {E::BUFF_INVALID_DAMAGE, 60000, 0, 50},
        {E::BUFF_INVALID_DAMAGE, 60000, 0, 100},
        {E::BUFF_SPECIAL_EFFECT_PROTECT, 60000, 0, 2},
        {E::BUFF_SPECIAL_EFFECT_PER, 60000, 0, -50},
        {E::BUFF_BARRIER_PENETRATE, 60000, 0, 0},
        {E::BUFF_REFLECTION_PENETRATE, 60000, 0, 0},
        {E::BUFF_DARKNESS, 60000, 0, 80},
        {E::BUFF_IMMORTALITY_TYPE2, 60000, 0, 90},
        {E::BUFF_DISEASE, 30000, 100, 200},
        {E::BUFF_FEAR, 30000, 30, 100},
        {E::BUFF_DRUNK, 30000, 0, 5000},
        {E::BUFF_HP_DRAIN_WHILE_INVINCIBLE, 60000, 0, 10},
    };
    return list;
}

std::string BtlCalcMitigationDamage::GetTargetOfMitigationDamageName(int32_t targetNumber) {
    // The position is the number that effects carry as their fixed value, so a new state belongs
    // at the end: inserting one would rename those behind it.
    static constexpr const char* NAMES_OF_STATES[] = {"全て", "出血",     "麻痺", "気絶", "混乱", "打撲",
                                                      "封印", "回復不可", "臆病", "骨折", "拘束"};
    // The bound follows the table's size, so an added name is picked up by itself. With these
    // eleven names 0 to 10 are known, while -1 or 11 is returned as digits.
    const bool known = targetNumber >= 0 && targetNumber < static_cast<int32_t>(std::size(NAMES_OF_STATES));
    return known ? NAMES_OF_STATES[targetNumber] : ToText(targetNumber);
}

std::string BtlCalcDebugHeatActionAI::GetHeatActionAIName(int32_t modeNumber) {
    static constexpr const char* MODES[] = {"バトルモードに合わせたAI", "ドンパチ用AI",
                                            " PvP用試作AIその1\n最初ランダム以降そのまま",
                                            " PvP用試作AIその2\nその1 + ゲージ5以上"};
    // The bound is HeatActionAIKind::Number and not the size of MODES, so that constant must not
    // exceed the four names here, or the index would run past the table. Other numbers are
    // returned as digits.
    return modeNumber >= 0 && modeNumber < HeatActionAIKind::Number ? MODES[modeNumber] : ToText(modeNumber);
}
