/*
 * Fills one unit's panel from the battle state and keeps it in step with the unit's HP. Initialize
 * fixes which corps and which place in it the form stands for; from then on Panel and Unit find
 * the layouts and the unit by those two values. Init dresses the panel once with type, BP and
 * figure, then ends in NotifyUpdate, which can be called again whenever HP has changed. The unit
 * is looked up anew each time, so the form itself remembers nothing of it but the HP last shown.
 */
#include "features/gvg/battle/MenuGvGBtlFormUnitAttack.h"

#include <algorithm>

#include "battle/panel/BtlPanelMaterial.h"
#include "data/master/GameParamSpine.h"
#include "engine/base/Number.h"
#include "features/gvg/battle/ImageCutin.h"
#include "ui/GameUiObject.h"

namespace {
using Form = MenuGvGBtlFormUnitAttack;
// STANDS and IS_DOWN are labels on the LOOK layer of the panel, while GAUGE and WARNING are layers
// of the sub layout.
constexpr const char *LOOK = "sub_btl_pl_set_btl_pl_ch_pnl", *STANDS = "e_01", *IS_DOWN = "e_02",
                     *GAUGE = "sw_anim_btl_pl_gage_gauge_btl_pl_bar", *WARNING = "sw_anim_btl_pl_gage_ef";

// What the panel of an ordinary fight has beyond this.
constexpr const char* UNUSED[] = {"sub_btl_pl_anim_btl_pl_dm_weak",
                                  "sub_btl_pl_img_btl_pl_dm_resist",
                                  "sub_btl_pl_img_c_parts_ico_buff",
                                  "sub_btl_pl_set_btl_pl_skill_03",
                                  "sub_btl_pl_con_btn_00",
                                  "sub_btl_pl_con_btn_01",
                                  "sub_btl_pl_img_con_btn_01",
                                  "sub_btl_pl_set_btl_pl_dm_1",
                                  "sub_btl_pl_set_btl_pl_dm_2",
                                  "sub_btl_pl_set_btl_pl_dm_3",
                                  "sub_btl_pl_anim_btl_pl_ch_sel",
                                  "sw_set_btl_pl_ch_pnl_anim_btl_pl_at_gage",
                                  "sw_set_btl_pl_ch_pnl_anim_btl_pl_at_gage_2",
                                  "sw_set_btl_pl_ch_pnl_anim_btl_pl_skill_i_cool",
                                  "sw_set_btl_pl_ch_pnl_con_btn_00",
                                  "sw_set_btl_pl_ch_pnl_anim_btl_pl_skill_cool",
                                  "sw_set_btl_pl_ch_pnl_anim_btl_pl_active",
                                  "sw_set_btl_pl_ch_pnl_anim_btl_pl_heat_active",
                                  "sw_set_btl_pl_ch_pnl_set_btl_pl_kakatte",
                                  "sw_set_btl_pl_ch_pnl_anim_btl_pl_skill_name",
                                  "sw_set_btl_pl_ch_pnl_img_btl_pl_ch_sel",
                                  "sw_set_btl_pl_ch_pnl_con_btn_02",
                                  "sw_set_btl_pl_ch_pnl_anim_btl_pl_ch_sel"};
// These are hidden on sub, those above on panel. A name has to stand in the list of the layout
// that contains it.
constexpr const char* UNUSED_SUB[] = {"sub_btl_pl_2_img_c_parts_ico_buff_1",
                                      "sub_btl_pl_2_img_c_parts_ico_buff_2",
                                      "sub_btl_pl_2_img_c_parts_ico_buff_3",
                                      "sub_btl_pl_2_img_c_parts_ico_buff_4",
                                      "sub_btl_pl_2_img_c_parts_ico_buff_5",
                                      "sub_btl_pl_2_set_btl_pl_skill_03",
                                      "sub_btl_pl_2_img_icon_01",
                                      "sub_btl_pl_2_con_btn_02",
                                      "sub_btl_pl_2_set_btl_pl_lv",
                                      "sub_btl_pl_2_img_btl_pl_skill_entry",
                                      "sub_btl_pl_2_set_btl_enemy_gage_strong",
                                      "sub_btl_pl_2_anim_btl_pl_gage_heat_action",
                                      "sw_anim_btl_pl_gage_ef_recovery",
                                      "sw_anim_btl_pl_gage_ef_decrease",
                                      "sub_btl_pl_2_anim_btl_pl_yazirusi",
                                      "sub_btl_pl_2_c_parts_ha_cost_fr",
                                      "sub_btl_pl_2_c_parts_ha_cost_fr_01",
                                      "sub_btl_pl_2_set_btl_pl_skill_04",
                                      "sub_btl_pl_2_anim_accum_skill_icon_1",
                                      "sub_btl_pl_2_anim_accum_skill_icon_2",
                                      "sub_btl_pl_2_anim_accum_skill_icon_3",
                                      "sub_btl_pl_2_anim_accum_skill_icon_4",
                                      "sub_btl_pl_2_anim_accum_skill_icon_5",
                                      "sub_btl_pl_2_anim_accum_skill_icon_plus"};
}  // namespace

// Index and corps are stored before the base class takes over, because Init finds its panel and
// unit through them.
void Form::Initialize(MenuGvGBtlRes* res, int32_t index, int32_t corpType) {
    m_Index = static_cast<size_t>(index);
    m_CorpType = corpType;
    GvGBtlForm::Initialize(res);
}

// There is no range check here: the index must be below the number of panels that MakeUnits made,
// at least five for the defence but only as many as there are units for the attack. A corps other
// than ATTACK gets the defence panels.
MenuGvGBtlRes::UnitPanel& Form::Panel() const {
    return (m_CorpType == OwnerGvGCorps::eCorpType::ATTACK ? m_Res->m_UnitAttack : m_Res->m_UnitDefense)[m_Index];
}
// Null for a place beyond the corps' units. With three defenders, places 3 and 4 have a panel but
// no unit.
GvGBtlStateContext::UnitInfo* Form::Unit() const {
    auto units = GvGBtlStateContext::Instance()->Units(m_CorpType);
    return m_Index < units.size() ? units[m_Index] : nullptr;
}

// The unused layers go first, so an empty place is rid of them too. It then loses its sub layout
// and leaves early, with the frame in the standing look and a shown HP of 0, which makes
// IsDiplayHPZero true for it.
void Form::Init() {
    auto& [panel, sub, face, spine, place] = Panel();
    for (const char* layer : UNUSED) panel->SetLayerDisp(layer, false);
    for (const char* layer : UNUSED_SUB) sub->SetLayerDisp(layer, false);
    // The same label as start and end holds the layer still on that look.
    panel->SetSibilingLayerAnime(LOOK, STANDS, STANDS, false);
    m_DisplayHP = 0;
    const auto* unit = Unit();
    if (!unit) return sub->SetActive(false);

    panel->SetAddLayout("sub_btl_pl_ch_dummy", face);
    // Two digits, as the texture names want them: type 1 becomes "01" and picks
    // "btn_btl_pl_ch_pnl_01".
    std::string type = ToTextPadded(unit->m_UnitType, 2);
    panel->SetTextureSlice("btn_btl_pl_ch_pnl_00_bg", "btn_btl_pl_ch_pnl_" + type + "_bg");
    panel->SetTextureSlice("btn_btl_pl_ch_pnl_00", "btn_btl_pl_ch_pnl_" + type);
    sub->SetTextureSlice("img_c_parts_ico_style_00", "img_c_parts_ico_style_" + type, "img_c_parts_ico_att");
    sub->SetText(1, unit->BP);
    sub->SetSibilingLayerAnime("sw_anim_btl_pl_gage_ef_ef", "s_00", "e_00", true);
    auto* image = face->GetRawImageEx("img_btl_pl_ch_dummy");
    // A unit can be without a figure, since MakeUnits stops giving them out when the render
    // textures run out; its panel then works without one.
    if (spine && image) {
        spine->SetLayer(image);
        SetFadingEdges(*image, "Layout/btl_pl/FadeEdgeBtl");
        PlaceInTexture(*spine, place, unit->m_UnitTextureNo, GameParamSpine::eKindType::BASE_FACE);
    }
    // Sets gauge, warning, look and light from the current HP, so that a unit already down when
    // the screen opens is shown so.
    NotifyUpdate();
}

// Does nothing before the form has its resources or when the place is empty, so it may be called
// for any form. With 300 of 2000 HP the share is 0.15: the gauge stands at 15 percent and the
// warning shows. With 0 HP the warning goes, the panel takes the IS_DOWN look and the figure turns
// grey and stops.
void Form::NotifyUpdate() {
    constexpr float LOW = 0.2f, GREY = 0.3f;
    const auto* unit = m_Res ? Unit() : nullptr;
    if (!unit) return;
    auto& [panel, sub, face, spine, place] = Panel();
    // A maximum of 0 counts as an empty gauge instead of dividing by zero. The casts keep the
    // division from being cut to a whole number.
    float share = unit->HPMax > 0 ? static_cast<float>(unit->HP) / static_cast<float>(unit->HPMax) : 0;
    // The clamp keeps the gauge between its two labels even if HP is negative or above the
    // maximum.
    sub->SetSibilingLayerAnimeLabelPer(GAUGE, "s_00", "e_00", std::clamp(share, 0.0f, 1.0f));
    // Exactly 20 percent still warns; a fallen unit does not.
    sub->SetLayerDisp(WARNING, share > 0 && share <= LOW);
    // IsDiplayHPZero answers from this copy, so it follows the panel and not an HP change that has
    // yet to be shown.
    m_DisplayHP = unit->HP;
    const bool stands = unit->HP > 0;
    panel->SetSibilingLayerAnime(LOOK, stands ? STANDS : IS_DOWN, stands ? STANDS : IS_DOWN, false);
    if (!spine) return;
    // Both values are set on every update, so a unit whose HP rises above 0 again gets back its
    // full colour and its movement.
    float light = stands ? 1 : GREY;
    spine->SetColor(light, light, light);
    spine->SetAnimeSpeed(stands ? 1 : 0);
}
