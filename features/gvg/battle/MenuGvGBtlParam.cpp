/*
 * Holds the fixed places and sizes of crowd, boss and boss effects for the five stages of the
 * enemy's front, and answers for those that depend on the shape of the screen. The tables are
 * indexed by stage, 0 to 4. Getters with separate values for 16:9 and 4:3 pass both through
 * ByAspect, which leaves the choice to UtilReso.
 */
#include "features/gvg/battle/MenuGvGBtlParam.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "framework/util/OfPlayer.h"
#include "framework/util/UtilMath.h"

using Setting = MenuGvGBtlSetting;

namespace {
// Rows shrink and close up towards the back: scale 0.5, 0.45, 0.4 and interval 0.155, 0.15, 0.13.
constexpr Setting::MobBaseLineInfo CROWD{0.5f, {0, -1.6f, 0}, {0.5f, 0.45f, 0.4f}, {0.155f, 0.15f, 0.13f}};

// For screens of 16:9 and of 4:3.
struct BossEffect {
    Vec3 pos169;
    float scale169;
    Vec3 pos43;
    float scale43;
};
// One row for each stage. The effect grows from 0.15 to 1.8 on 16:9 and is a little smaller on 4:3
// throughout.
constexpr BossEffect BOSS_EFFECTS[] = {{{0, 2.8f, 10}, 0.15f, {0, 2.5f, 10}, 0.12f},
                                       {{0, 2.8f, 10}, 0.2f, {0, 2.5f, 10}, 0.17f},
                                       {{0, 2.8f, 10}, 0.3f, {0, 2.5f, 10}, 0.27f},
                                       {{0, 1.8f, 10}, 0.6f, {0, 1.5f, 10}, 0.57f},
                                       {{0, 0, 10}, 1.8f, {0, 0, 10}, 1.4f}};

Vec3 ByAspect(Vec3 at169, Vec3 at43) {
    Vec3 result;
    UtilReso::ConvPosAspect(result, at169, at43);
    return result;
}
// A stage out of range takes the nearest row: -1 gives row 0, 7 gives row 4.
const BossEffect& Effect(int32_t stage) { return BOSS_EFFECTS[std::clamp(stage, 0, Setting::STAGES - 1)]; }
}  // namespace

// The first four stages share one crowd; the fifth has larger rows and a slight slope the other
// way.
const std::array<Setting::MobBaseLineInfo, 5> Setting::m_MobBaseLineInfo{
    CROWD, CROWD, CROWD, CROWD, {-0.1f, {0, -3, 0}, {0.8f, 0.7f, 0.6f}, {0.17f, 0.16f, 0.15f}}};
// Scale 0 on the first three stages; the boss has a size from stage 3 on, 0.5 and then 1.3.
const std::array<Setting::BossBaseInfo, 5> Setting::m_BossBaseInfo{
    {{{}, 0}, {{}, 0}, {{}, 0}, {{0, -0.8f, 0}, 0.5f}, {{0, -2.5f, 0}, 1.3f}}};
// Each row from its middle outwards: 7 in front, 6 behind them, 7 at the back.
const std::array<Setting::MobSpineInfo, 20> Setting::m_BaseSpnListAll{
    {{1301199, 0, 0},       {1302099, -15, 0},    {1305199, 15, 0},      {1304199, -30, 0},  {1303199, 30, 0},
     {1306199, -45, 0},     {1306199, 45, 0},     {1304199, 7, 25},      {1303199, -7, 25},  {1306199, 22.5f, 25},
     {1301199, -22.5f, 25}, {1302099, 37.5f, 25}, {1303199, -37.5f, 25}, {1306199, 0, 50},   {1305199, -15, 50},
     {1303199, 15, 50},     {1306199, -30, 50},   {1301199, 30, 50},     {1304199, -45, 50}, {1304199, 45, 50}}};

MenuGvGBtlParam* MenuGvGBtlParam::Instance() {
    static OfProgram<MenuGvGBtlParam> param;
    return &param;
}

Vec3 MenuGvGBtlParam::GetBossNamePos() const { return ByAspect({0, 25, 10}, {0, 19, 10}); }
Vec3 MenuGvGBtlParam::GetChanceTimeEffectPos() const {
    // 1.78 lies just above 16:9, so a 1920 by 1080 screen still takes the second place (1.78 *
    // 1080 = 1922.4), while 2340 by 1080 takes the first.
    return static_cast<float>(Screen::Width()) > 1.78f * static_cast<float>(Screen::Height()) ? Vec3(0.6f, -1, 7)
                                                                                              : Vec3(0.6f, 0, 7.5f);
}
Vec3 MenuGvGBtlParam::GetBossEffectPos(int32_t index) const {
    return ByAspect(Effect(index).pos169, Effect(index).pos43);
}
// The scale travels through the conversion for places as an x value and is read back from there.
float MenuGvGBtlParam::GetBossEffectScale(int32_t index) const {
    const auto& effect = Effect(index);
    return ByAspect({effect.scale169, 0}, {effect.scale43, 0}).x;
}
