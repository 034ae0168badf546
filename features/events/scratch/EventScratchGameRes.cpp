#include "features/events/scratch/EventScratchGameRes.h"

namespace {
constexpr PartRow PARTS[] = {{"res_bg/root_res_bg_0000000", nullptr, GameUiObject::eCanvasType::BOTTOM},
                             {"m_scratch/root_m_scratch", "root_m_scratch_sw_set_m_scratch"},
                             {"m_scratch/root_m_scratch_hit1"},
                             {"m_scratch/root_m_scratch_hit2"},
                             {"m_scratch/root_m_scratch_hit3"},
                             {"m_scratch/root_m_scratch_hit4"},
                             {"m_scratch/root_m_scratch_hit9"},
                             {"m_scratch/root_m_scratch_info_01"},
                             {"m_scratch/root_m_scratch_chance"}};
static_assert(std::size(PARTS) == EventScratchGameRes::eUI::NUM);
}  // namespace

EventScratchGameRes::EventScratchGameRes() : PartsRes(PARTS) {}

void EventScratchGameRes::ContLoad() {
    PartsRes::ContLoad();
    const char* box = m_Gold ? "Layout/m_scratch/sub_m_scratch_panel_layout_root"
                             : "Layout/m_scratch/sub_m_scratch_panel2_layout_root";
    for (size_t i = 0; i < (m_Gold ? GOLD_BOX_NUM : SILVER_BOX_NUM); ++i)
        m_boxFoilObjectList.push_back(CreateUI(box, eCanvasType::UI));
}
void EventScratchGameRes::Destroy() {
    PartsRes::Destroy();
    m_boxFoilObjectList.clear();
}
GameUiObject& EventScratchGameRes::Grade(int32_t key) const {
    return (*this)[static_cast<size_t>(key < 1 ? int32_t(eUI::GRADE_9) : eUI::GRADE_1 + key - 1)];
}
