#include "features/gacha/GachaGauge.h"

#include <algorithm>

#include "ui/GameUiObject.h"

float GachaGauge::Rate(int32_t points, int32_t cost) {
    return points > 0 && cost > 0 ? static_cast<float>(points) / static_cast<float>(cost) : 0;
}

void GachaGauge::Show(GameUiObject& ui, float rate) {
    const float bars[] = {rate < 2 ? std::min(rate, 1.0f) : 0,
                          rate >= 2  ? 1
                          : rate > 1 ? rate / 2
                                     : 0,
                          rate >= 2 ? std::min(rate / 3, 1.0f) : 0};
    for (int32_t i = 0; i < 3; ++i)
        ui.SetSibilingLayerAnimeLabelPer("sw_anim_m_gacha_scout_gage_" + std::to_string(i + 1), "s_00", "e_00",
                                         bars[i]);
    const bool full = rate >= 1;
    ui.SetLayerAnime("sw_anim_m_gacha_scout_ef_t_4", full ? "s_00" : "st_wait", full ? "e_00" : "st_wait", full);
    for (const char* part : {"btn", "btn_ef"})
        ui.SetTextureSlice("btn_m_gacha_scout_00", full ? "btn_m_gacha_scout_01" : "btn_m_gacha_scout_00", part,
                           "con_btn_04");
}

void GachaGauge::ShowFrame(GameUiObject& ui, int32_t scoutImageId, bool shown) {
    ui.SetImageDisp("layer", shown && scoutImageId == 0, "img_m_gacha_scout_fr");
    ui.SetImageDisp("layer", shown && scoutImageId == 2, "img_m_gacha_scout_bonus_fr");
    ui.SetImageDisp("layer", shown && scoutImageId != 0 && scoutImageId != 2, "img_m_gacha_scout_special_fr");
}

std::string GachaGauge::Percent(float rate) {
    const int32_t tenths = ToInt(rate * 1000 + 0.01f);
    return std::to_string(tenths / 10) + "<size=24>." + std::to_string(tenths % 10) + "％</size>";
}
