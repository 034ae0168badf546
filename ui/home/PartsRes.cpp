#include "ui/home/PartsRes.h"

#include <algorithm>

void PartsRes::ContLoad() {
    for (auto& row : m_Rows)
        m_Parts.push_back(CreateUI("Layout/" + std::string(row.file) + "_layout_root", row.canvas, row.raycast,
                                   row.anchor, row.wholeScreen, row.wholeScreen, row.pool));
}
void PartsRes::ContInit() {
    for (size_t i = 0; i < m_Parts.size(); ++i)
        if (m_Rows[i].way) m_Parts[i]->SetInOutLayer(m_Rows[i].way);
}
void PartsRes::Destroy() {
    HomeResBase::Destroy();
    m_Parts.clear();
}

void PartsRes::Move(const char* from, const char* to) const {
    for (size_t i = 0; i < m_Parts.size(); ++i)
        if (m_Rows[i].way) m_Parts[i]->SetInOutAnimReq(from, to);
}
void PartsRes::MoveIn() const { Move("go_in", "st_in"); }
void PartsRes::MoveOut() const { Move("go_out", "st_out"); }
bool PartsRes::IsMoving() const {
    return std::ranges::any_of(m_Parts, [](auto& part) { return part->ChkInOutAnimPlayingAll(); });
}
void PartsRes::SetTouch(bool on) const {
    for (auto& part : m_Parts) part->SetRaycastTargetTemp(on);
}
void PartsRes::SetDispActive(bool active) const {
    for (auto& part : m_Parts) part->SetActive(active);
}
