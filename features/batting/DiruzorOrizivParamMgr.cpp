#include "features/batting/DiruzorOrizivParamMgr.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

using Mgr = DiruzorOrizivParamMgr;

namespace {
struct Nothing {
    void operator()(auto&&...) const {}
};
template <class T>
concept Fields = requires(T& record) { record.each(Nothing()); };

void Take(const Json& from, int32_t& to) { to = static_cast<int32_t>(from.AsReal()); }
void Take(const Json& from, float& to) { to = static_cast<float>(from.AsReal()); }
void Take(const Json& from, std::string& to) { to = from.AsText(); }
void Take(const Json& from, Vec3& to) {
    Take(from["x"], to.x), Take(from["y"], to.y), Take(from["z"], to.z);
}
template <Fields T>
void Take(const Json& from, T& to);
template <class T>
void Take(const Json& from, std::vector<T>& to) {
    to.resize(from.Count());
    for (size_t i = 0; i < to.size(); ++i) Take(from[i], to[i]);
}
template <Fields T>
void Take(const Json& from, T& to) {
    to.each([&](std::string_view names, auto&... fields) {
        const auto keys = Split(std::string(names), ',');
        size_t next = 0;
        const auto one = [&](auto& field) {
            if (const Json& value = from[Trim(keys[next++])]) Take(value, field);
        };
        (one(fields), ...);
    });
}
template <class List, class Key, class Field>
auto* First(const List& list, const Key& key, Field field) {
    const auto found = std::ranges::find(list, key, field);
    return found == list.end() ? nullptr : &*found;
}
}  // namespace

DiruzorOrizivParam DiruzorOrizivParam::Read(const std::string& text) {
    DiruzorOrizivParam param;
    Take(Json::Parse(text, "m_batting_center_param_string"), param);
    return param;
}

void Mgr::OnSingletonAwake() {
    const std::string& text = GameParam::ParamDiruzorOriziv();
    if (text.empty()) return;
    try {
        m_Param = DiruzorOrizivParam::Read(text);
    } catch (const FormatError& error) {
        LogError(error.what());
    }
    for (auto& course : m_Param.m_CourseBuf)
        if (!IsWhole(&course))
            LogError("the batting course " + ToText(course.m_CourseId) + " \"" + course.m_CourseName + "\" has a gap");
}

const DiruzorOrizivCourseParam* Mgr::GetCourseParam(int32_t course_id) {
    return Instance() ? First(Instance()->m_Param.m_CourseBuf, course_id, &DiruzorOrizivCourseParam::m_CourseId)
                      : nullptr;
}
const DiruzorOrizivPanelParam* Mgr::GetPanelParam(const std::string& panel_id) {
    return Instance() ? First(Instance()->m_Param.m_PanelBuf, panel_id, &DiruzorOrizivPanelParam::m_PanelId) : nullptr;
}
int32_t Mgr::GetPanelParamNum() {
    return Instance() ? static_cast<int32_t>(Instance()->m_Param.m_PanelBuf.size()) : 0;
}
const DiruzorOrizivPanelParam* Mgr::GetPanelParamByIdx(int32_t idx) {
    return Instance() ? &Instance()->m_Param.m_PanelBuf[static_cast<size_t>(idx)] : nullptr;
}
const BallMoveParam* Mgr::GetBallMoveParam(const std::string& move_id) {
    return Instance() ? First(Instance()->m_Param.m_MoveBuf, move_id, &BallMoveParam::m_MoveId) : nullptr;
}
const BallCategoryParam* Mgr::GetBallCategoryParam(const std::string& category_id) {
    return Instance() ? First(Instance()->m_Param.m_CategoryBuf, category_id, &BallCategoryParam::m_CategoryId)
                      : nullptr;
}

bool Mgr::IsWhole(const DiruzorOrizivCourseParam* course) {
    if (!course || course->m_PitchingBuf.empty() || course->m_PanelSetBuf.empty()) return false;
    const float middle = course->JustMiddle();
    return course->m_SwingTiming_Fast < middle && middle < course->m_SwingTiming_Late &&
           std::ranges::all_of(course->m_PitchingBuf,
                               [](auto& pitch) {
                                   auto* move = GetBallMoveParam(pitch.m_MoveId);
                                   return move && GetBallCategoryParam(move->m_CategoryId);
                               }) &&
           std::ranges::all_of(course->m_PanelSetBuf, [](auto& id) {
               auto* panels = GetPanelParam(id);
               return panels && !panels->m_SetInfoBuf.empty();
           });
}
