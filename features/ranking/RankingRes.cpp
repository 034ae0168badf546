#include "features/ranking/RankingRes.h"

#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"

namespace {
using Canvas = GameUiObject::eCanvasType;
constexpr PartRow PARTS[] = {{"res_bg/root_res_bg_0000000", nullptr, Canvas::BOTTOM},
                             {"m_rank/root_m_rank_gvg_fr", nullptr, Canvas::UI, true},
                             {"m_rank/root_m_rank_gvg_cr"},
                             {"m_rank/root_m_rank_gvg_bc", "root_m_rank_gvg_bc_img_ms_mission_obi_1"},
                             {"m_rank/root_m_rank_gvg_tc", "root_m_rank_gvg_tc_img_ms_mission_obi_1"},
                             {"m_rank/root_m_rank_gvg_tr", "root_m_rank_gvg_tr_set_m_rank_gvg_hd", Canvas::UI, true},
                             {"m_rank/root_m_rank_gvg_tl", "root_m_rank_gvg_tl_sub_m_rank_box_raid", Canvas::UI, true}};
}  // namespace

RankingRes::RankingRes() : PartsRes(PARTS) {}

void RankingRes::ContLoad() {
    PartsRes::ContLoad();
    for (auto [box, file] : {std::pair{&m_Box, m_Kind->box}, {&m_SecondBox, m_Kind->secondBox}})
        if (file) *box = CreateUI("Layout/m_rank/" + std::string(file) + "_layout_root", Canvas::NONE);
}
void RankingRes::ContInit() {
    PartsRes::ContInit();
    auto& list = (*this)[ePart::FR];
    m_UiScrollList = UiScrollList::Create(list.UguiRuntime(), list.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    (*this)[ePart::BG].SetImageDisp("lantern", false);  // the curtain's
    (*this)[ePart::TR].SetLayerAnime("sw_anim_m_rank_arrow_con_btn_05", "logo_act", "loen_act", true);
    for (auto [box, name] : {std::pair{m_Box.Get(), m_Kind->box}, {m_SecondBox.Get(), m_Kind->secondBox}})
        if (box) (*this)[ePart::TL].SetAddLayout(name, box);
}
void RankingRes::Destroy() {
    if (m_UiScrollList) m_UiScrollList->ContReleaseMain();
    m_Box = m_SecondBox = nullptr;
    PartsRes::Destroy();
}
