#include <algorithm>

#include "data/GameDefine.h"
#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "features/guild/invest/MenuGuildInvestmentWindow.h"
#include "game/UtilGame.h"
#include "ui/GameUiObject.h"

using Effect = GuildEffects::eEffectType;
using Data = GameParam::eGuildRankData;

std::vector<GuildEffects::sPanelData> GuildEffects::Of(int32_t guildRank) {
    std::vector<sPanelData> effects;
    for (int32_t type : {Effect::ATK, Effect::DEF, Effect::HP, Effect::EXP, Effect::GUILD_PT, Effect::GVG_PT,
                         Effect::GVG_PT_DOWN_1, Effect::GVG_PT_DOWN_2, Effect::GVG_PT_DOWN_3})
        effects.push_back({type});
    for (int32_t rank = 1; rank <= GameParam::GetGuildRankMax(); ++rank) {
        const auto row = GameParam::GetGuildRankData(rank);
        const int32_t type = row ? row[Data::EFFECT_TYPE] : Effect::NONE;
        if (type == Effect::NONE || type == Effect::ORDER) continue;
        auto found = std::ranges::find(effects, type, &sPanelData::effectType);
        if (found == effects.end()) found = effects.insert(effects.end(), {type});
        if (rank > guildRank) continue;
        found->effectValue += row[Data::EFFECT_VALUE];
        found->effectOnFlg = true;
    }
    return effects;
}

int32_t GuildEffects::OrdersBetween(int32_t before, int32_t after) {
    int32_t orders = 0;
    for (int32_t rank = before + 1; rank <= after; ++rank)
        if (const auto row = GameParam::GetGuildRankData(rank)) orders += row[Data::EFFECT_TYPE] == Effect::ORDER;
    return orders;
}

void GuildEffects::Show(GameUiObject& panel, const sPanelData& effect) {
    enum { NAME, CONTEXT, CONTEXT_2, CONTEXT_3, CONTEXT_4, NAME_2 };
    struct Look {
        int32_t type, plate, name, context;
    };
    static constexpr Look LOOKS[] = {{Effect::HP, 0, NAME, CONTEXT_2},
                                     {Effect::ATK, 0, NAME, CONTEXT_2},
                                     {Effect::DEF, 0, NAME, CONTEXT_2},
                                     {Effect::EXP, 0, NAME, CONTEXT_2},
                                     {Effect::GVG_PT, 1, NAME, CONTEXT},
                                     {Effect::KIZUNA_PT, 1, NAME, CONTEXT},
                                     {Effect::ORDER, 1, NAME, CONTEXT},
                                     {Effect::GUILD_PT, 1, NAME, CONTEXT},
                                     {Effect::GVG_PT_DOWN_1, 2, NAME_2, CONTEXT},
                                     {Effect::GVG_PT_DOWN_2, -1, -1, CONTEXT_3},
                                     {Effect::GVG_PT_DOWN_3, -1, -1, CONTEXT_4}};
    const auto* look = std::ranges::find(LOOKS, effect.effectType, &Look::type);
    const Look shown = look == std::end(LOOKS) ? Look{effect.effectType, -1, NAME, CONTEXT} : *look;
    const int32_t value = effect.effectOnFlg ? effect.effectValue : 0;
    const std::string name = ComMes(common_GuildLvEffect_EnemyGuildPtDown_BaseMsg + effect.effectType);

    std::string text = ComMes(common_GuildLvEffect_Value, {value});
    if (effect.effectType == Effect::GUILD_PT) {
        const int64_t base = GameDefine::tough();
        text = ComMes(common_GvGTopRecordScoreValue_1, {UtilGame::GetNumberMsgComma(base + base * value / 100)});
    } else if (effect.effectType >= Effect::GVG_PT_DOWN_1 && effect.effectType <= Effect::GVG_PT_DOWN_3) {
        text = name + " : " + ComMes(common_GuildLvEffect_Value_2, {value});
    }
    for (int32_t line = NAME; line <= NAME_2; ++line) panel.SetText(line, "");
    for (int32_t plate = 0; plate < 3; ++plate)
        panel.SetImageDisp("img_m_guild_eff_list_plt_b_0" + std::to_string(plate), plate == shown.plate);
    panel.SetImageDisp("img_m_guild_eff_lock", false);
    if (shown.name >= 0)
        panel.SetText(shown.name, shown.name == NAME_2 ? ComMes(common_GuildLvEffect_EnemyGuildPtDown_BaseMsg) : name);
    panel.SetText(shown.context, effect.effectOnFlg ? ComMes(common_Font_Color_FEE222, {text}) : text);
}
