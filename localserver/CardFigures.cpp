#include "localserver/CardFigures.h"

#include <cmath>

#include "battle/core/BtlMasterEnums.h"
#include "data/player/CharacterUtils.h"
#include "engine/base/Number.h"

namespace {
constexpr const char *COLUMNS[] = {"HP", "ATTACK", "DEFENSE", "SPEED"},
                     *EQUIPS[] = {"equipId1", "equipId2", "equipId3"};
float F(int64_t value) { return static_cast<float>(value); }
}  // namespace

// Single precision, in the game's order.
int32_t CardFigures::Own(GameServer& server, const Json& card, eFigure figure) {
    const auto chara = server.Table("m_character_int").Find(card["mCharaId"].AsLong());
    const char* column = COLUMNS[figure];
    float value = F(chara[column]);
    if (figure != SPEED) {
        value = value * F(server.Table("m_character_level_up_int").Find(card["level"].AsLong())["ADD"]) / 10000 + value;
        for (auto row : server.Table("m_character_awaken_int"))
            if (row["TYPE"] == chara["AWAKE_TYPE"] && row["LEVEL"] == card["awaken"].AsLong())
                value = value + value * F(row[column]) / 10000;
    }
    for (auto row : server.Table("m_character_level_int"))
        if (row["RARITY"] == chara["RARITY"] && row["BREAKS"] == card["transcends"].AsLong())
            value = value + F(row[column]);
    return ToInt(value);
}

int32_t CardFigures::BySupports(GameServer& server, const Json& card, eFigure figure) {
    using Rates = CharacterUtils;
    int32_t sum = 0;
    const Json& supports = card["supportCharaList"];
    for (size_t place = 0; place < std::min(supports.Count(), std::size(Rates::SupportFrameRate)); ++place) {
        const int64_t chara = supports[place]["mCharaId"].AsLong();
        if (chara < 1 || figure == SPEED) continue;
        const int32_t type = server.Table("m_character_int").Find(chara)["ATK_TYPE"];
        const float share = F(Rates::SupportTypeRate[type][figure]) / 10000,
                    there = F(Rates::SupportFrameRate[place]) / 10000;
        sum += ToInt(std::floor(share * F(Own(server, supports[place], figure)) * there));
    }
    return sum;
}

int32_t CardFigures::ByEquip(GameServer& server, const Json& card, eFigure figure, int32_t base) {
    using Eff = eSkillEffType;
    constexpr int32_t ADDS[] = {Eff::PARAM_HP_ADD, Eff::PARAM_ATTACK_ADD, Eff::PARAM_DEFENSE_ADD, Eff::PARAM_SPEED_ADD},
                      SHARES[] = {Eff::PARAM_HP_PER, Eff::PARAM_ATTACK_PER, Eff::PARAM_DEFENSE_PER};
    int32_t sum = 0;
    for (const char* place : EQUIPS) {
        const Json& worn = card[place];
        const auto row = server.Table("m_equip_int").Find(worn["mEquipId"].AsLong());
        const int64_t more = worn["equipLevel"].AsLong() - 1;
        for (auto [type, value, add] : {std::tuple{"A_TYPE", "A_VALUE", "A_ADD"}, {"B_TYPE", "B_VALUE", "B_ADD"}}) {
            const auto amount = static_cast<int32_t>(row[value] + row[add] * more);
            if (row[type] == ADDS[figure]) sum += amount;
            if (figure != SPEED && row[type] == SHARES[figure]) sum += amount * base / 100;
        }
    }
    return sum;
}

int32_t CardFigures::Power(GameServer& server, const Json& card) {
    // battle_constants.csv has them for the game (POW_CALC_...).
    constexpr int32_t ABILITY = 50, EXTRA_ABILITY = 100, SKILL = 100, EXTRA_SKILL = 200, EXTRA_ART = 150,
                      EXTRA_LEADER = 100;
    const auto all = [&](eFigure figure) {
        const int32_t own = Own(server, card, figure);
        return F(own + ByEquip(server, card, figure, own) + BySupports(server, card, figure));
    };
    const Json &plain = card["normalSkillList"], &extra = card["extraSkillList"];
    const auto skill = [&](const char* name) {
        const int64_t raised = extra[name].AsLong(), level = plain[name].AsLong();
        return raised > 0 ? (1 + F(raised) * 0.1f) * EXTRA_SKILL : level > 0 ? (1 + F(level) * 0.1f) * SKILL : 0.0f;
    };
    int32_t abilities = 0;
    for (const char* place : EQUIPS)
        abilities += server.Table("m_equip_int").Find(card[place]["mEquipId"].AsLong())["ABILITY"] > 0 ? ABILITY : 0;
    for (const char* name : {"abilityALv", "abilityBLv", "abilityCLv"})
        abilities += extra[name].AsLong() > 0 ? EXTRA_ABILITY : plain[name].AsLong() > 0 ? ABILITY : 0;
    const float hp = all(HP), attack = all(ATTACK);
    float power = hp + hp * (all(DEFENCE) * 0.001f) + (attack + attack * (all(SPEED) * 0.001f));
    power = power + skill("heatActionSkillLv") + skill("skillAttackLv") + F(abilities);
    power = power + F(extra["secretSkillLv"].AsLong() > 0 ? EXTRA_ART : 0);
    return ToInt(power + F(extra["leaderAbilityLv"].AsLong() > 0 ? EXTRA_LEADER : 0));
}
