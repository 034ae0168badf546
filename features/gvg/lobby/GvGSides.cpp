#include "features/gvg/lobby/GvGSides.h"

#include <cmath>

#include "assets/ComImageLoad.h"
#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasImage.h"
#include "features/gvg/GvGBtlInBattleContext.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/lobby/GvGResult.h"
#include "game/UtilGame.h"
#include "ui/DiruzorOrizivUtil.h"
#include "ui/GameUiObject.h"

const GvGSideLook GvGSideLook::WAIT{"-------", "--", false, true, true};
const GvGSideLook GvGSideLook::BATTLE{nullptr, nullptr, true, true, true};
const GvGSideLook GvGSideLook::RESULT{nullptr, nullptr, true, false, true};
const GvGSideLook GvGSideLook::HISTORY{"------", "--", false, false, false};

void ShowLeaderStyle(GameUiObject& ui, const std::string& image, int32_t chara, const std::string& parent) {
    auto* leader = GameParam::GetCharaFromDataIdOrNull(chara);
    ui.SetImageDisp(image, leader, parent);
    if (leader)
        ui.SetTextureSlice(image, "img_c_parts_ico_style_" + ToTextPadded(leader->GetParam(ParamChara::TYPE), 2),
                           parent);
}

void ShowGvGSide(GameUiObject& ui, eGvGSide which, const GvGSide& side, const GvGSideLook& look) {
    const bool own = which == eGvGSide::OWNER;
    const struct {
        int32_t name, point, level, percent;
        const char *frame, *style, *gauge;
    } part = own ? decltype(part){2,
                                  3,
                                  6,
                                  8,
                                  "set_m_gvg_top_pt_frm_01",
                                  "img_c_parts_ico_style_01_a",
                                  "sw_anim_m_gvg_gauge_gvg_r_gage_m_gvg_hp_base"}
                 : decltype(part){0,
                                  1,
                                  4,
                                  7,
                                  "set_m_gvg_top_pt_frm_00",
                                  "img_c_parts_ico_style_01_b",
                                  "sw_anim_m_gvg_gauge_gvg_l_gage_m_gvg_hp_base"};
    for (int32_t text : {part.name, part.point, part.level, part.percent}) ui.SetTextBestFit(text, true);
    ui.SetText(part.name, side.guildId < 1 && look.nobody ? look.nobody : side.name);
    const std::string points = UtilGame::GetNumberMsgComma(side.point);
    ui.SetText(part.point, look.smallPoints ? points + ComMes(common_TextSizeMsg,
                                                              {20, ComMes(common_GvGTopRecordMVPScoreValue_1, {""})})
                                            : ComMes(common_GvGTopRecordMVPScoreValue_1, {points}));
    ui.SetText(part.level, side.rank >= 1 ? ComMes(common_LevelNum, {side.rank})
                           : look.noLevel ? ComMes(common_LevelNum, {look.noLevel})
                                          : "");

    float percent = look.fullWithout ? 100.f : 0.f, filled = percent;
    if (side.pointMax >= 1) {
        filled = static_cast<float>(static_cast<double>(side.point) * 100 / static_cast<double>(side.pointMax));
        percent = look.keepsLast ? GetGaugeRate(side.point, side.pointMax) : std::floor(filled * 10) / 10;
    }
    ui.SetText(part.percent, ComMes(common_PercentNum, {ToTextFixed(percent, 1)}));
    ui.SetSibilingLayerAnimeLabelPer(part.gauge, "s_00", "e_00", std::floor(filled) / 100);

    LayoutCache::GetIconEmblem(side.emblem, ui.GetRawImageEx("res_emb_0001", part.frame));
    ui.SetImageDisp("img_c_parts_ico_guild", false, part.frame);
    ShowLeaderStyle(ui, part.style, side.chara);
}

void ShowGvGOutcome(GameUiObject& ui, const std::string& sheet, int32_t result, bool great) {
    using Outcome = GvGBtlStateTypes::eGvGBtlResult;
    constexpr const char* LOST = "sw_anim_m_gvg_top_lose_eff_01_img_m_gvg_top_situ_04";
    const bool won = result == Outcome::WIN, lost = result == Outcome::LOSE;
    ui.SetLayerDisp(sheet + "anim_m_gvg_top_win_eff_01", won && !great);
    ui.SetLayerDisp(sheet + "anim_m_gvg_top_win_eff_02", won && great);
    ui.SetLayerDisp(sheet + "anim_m_gvg_top_lose_eff_01", lost);
    ui.SetLayerDisp(LOST, lost);
    ui.SetLayerDisp(sheet + "img_m_gvg_top_situ_05", result == Outcome::DRAW);
    if (won)
        ui.SetSibilingLayerAnime(great ? "sw_anim_m_gvg_top_win_eff_02_img_m_gvg_top_win_eff_light_01_01"
                                       : "sw_anim_m_gvg_top_win_eff_01_img_m_gvg_top_win_eff_light_01_01",
                                 "s_00", "e_00", true);
    if (lost) ui.SetSibilingLayerAnime(LOST, "s_00", "e_00", true);
}

void PlayGvGOutcome(int32_t result) {
    static constexpr eSeSys SOUNDS[] = {eSeSys::NO_SOUND, eSeSys::GVG_RESULT_WIN, eSeSys::GVG_RESULT_LOSE,
                                        eSeSys::GVG_RESULT_TIE};
    if (result >= 1 && result < std::ssize(SOUNDS)) GameSound::Instance()->PlaySeSys(SOUNDS[result]);
}

Ptr<UiDLTexture> LoadGvGBackground(int32_t eventType, int32_t imageId, GameUiObject& ui) {
    return DiruzorOrizivUtil::LoadBackground(
        ui, eventType == GvGResult::WAR ? "res_bg_" + ToTextPadded(imageId, 7) + "_set" : "res_bg_0200302_set");
}
void ShowGvGLogo(GameUiObject& ui, const std::string& image, int32_t number) {
    if (number < 1) return;  // the layout has the usual one
    ComImageLoad::SetRequest("res_mtrl_gvg_logo_" + ToTextPadded(number, 8) + ".png",
                             Late(&ui, [&ui, image](const TexturePtr& picture) {
                                 auto* logo = ui.GetRawImageEx(image);
                                 if (!logo || !picture) return;
                                 logo->SetTexture(picture);
                                 logo->SetUvRect({0, 0, 1, 1});
                             }));
}
