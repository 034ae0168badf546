#include "features/gvg/GvGBtlInBattleContext.h"

#include <cmath>

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/GvGEffectManager.h"
#include "ui/GameUiObject.h"

namespace {
// The header's texts and gauge of a guild.
struct Side {
    int32_t rest, point, percent, pointPlain;
    const char *gauge, *from;
};
constexpr Side SIDES[] = {{13, 4, 19, 2, "sw_anim_m_gvg_gauge_gvg_r_gage_m_gvg_hp_base", "s_00"},
                          {15, 5, 18, 1, "sw_anim_m_gvg_gauge_gvg_l_gage_m_gvg_hp_base", "s_00_act"}};
}  // namespace

float GetGaugeRate(int64_t now, int64_t max) {
    if (max <= 0) return 0;
    float rate = std::floor(static_cast<float>(now) / static_cast<float>(max) * 100 * 10) / 10;
    return rate <= 0 && now > 0 ? 0.1f : rate;
}

void GvGBtlInBattleContext::Setup(GameUiObject* header, MenuGvGBtlFormRooEffect* rootEffect) {
    uiHeader = header;
    gvgBtlEffect = rootEffect;
    auto& state = *GvGBtlStateContext::CreateInstance();
    for (int32_t guild : {0, 1}) m_DefenseUnitCount[guild] = state.GuildBtlInfoList[guild].DefenseUnitCount();
}

void GvGBtlInBattleContext::Update() {
    auto* state = GvGBtlStateContext::Instance();
    if (!m_Instance || !state || !m_Instance->uiHeader) return;
    m_Instance->ShowGuildPoint();
    for (int32_t guild : {0, 1})
        m_Instance->SetDefenseUnitNum(guild, state->GuildBtlInfoList[guild].DefenseUnitCount());
}

// One change a frame.
void GvGBtlInBattleContext::ShowGuildPoint() {
    auto& changes = GvGBtlStateContext::Instance()->m_GuildPointUpdateList;
    if (changes.empty()) return;
    auto change = changes.front();
    changes.erase(changes.begin());
    if (change.CurrentGuildPoint < change.BeforeGuildPoint && gvgBtlEffect)
        gvgBtlEffect->StartGaugeDamage(change.GuildType);
    ShowGuildPoints(*uiHeader, change.GuildType, change.CurrentGuildPoint, change.GuildPointMax);
}

void ShowGuildPoints(GameUiObject& header, int32_t guild, int64_t points, int64_t max) {
    const Side& side = SIDES[guild];
    header.SetText(side.point, ToTextGrouped(points) + "Pt");
    float rate = GetGaugeRate(points, max);
    header.SetSibilingLayerAnimeLabelPer(side.gauge, side.from, "e_00_act", std::floor(rate) / 100);
    int32_t tenths = ToInt(rate * 10 + 0.5f);
    header.SetText(side.percent, ToText(tenths / 10) + "." + ToText(tenths % 10) + "%");
    header.SetTextBestFit(side.percent, false);
    const auto& guilds = GvGBtlStateContext::Instance()->GuildBtlInfoList;
    const int64_t own = guilds[0].Point(), both = own + guilds[1].Point();
    header.SetSibilingLayerAnimeLabelPer(
        "sw_anim_m_gvg_gage_l_base", "s_00", "e_00",
        both > 0 ? static_cast<float>(static_cast<double>(own) / static_cast<double>(both)) : 0.5f);
}

void GvGBtlInBattleContext::SetDefenseUnitNum(int32_t guild, int32_t unitNum) {
    int32_t& shown = m_DefenseUnitCount[guild];
    if (unitNum < shown) GameSound::Instance()->PlaySeBattle(eSeBattle::ATK_HIT_POSITIVE);
    shown = unitNum;
    uiHeader->SetText(SIDES[guild].rest, GameMessage::GetComMes(common_HeaderPeople, {unitNum}));
}

void GvGBtlInBattleContext::NotifyUpdateWarSituation() {
    auto* state = GvGBtlStateContext::Instance();
    if (!uiHeader || !state) return;
    for (int32_t guild : {0, 1}) {
        uiHeader->SetText(SIDES[guild].pointPlain, "");
        state->SetGuildPoint(guild, state->GuildBtlInfoList[guild].Point());
    }
}
