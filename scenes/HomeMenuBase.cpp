#include "scenes/HomeMenuBase.h"

#include <algorithm>

#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/util/UtilResource.h"
#include "scenes/SceneHome.h"

HomeMenuBase::HomeMenuBase(SceneHome* scene_base) : m_Base(scene_base) {}
HomeMenuBase::~HomeMenuBase() {}

void HomeMenuBase::InitAll() {
    m_LayoutList.clear();
    if (m_Status == eStatus::WAIT) return SetStepReq(eBaseStep::CONT_LOAD_MAIN);
    ComMenuBase::InitAll();
    m_Status = eStatus::WAIT;
}

bool HomeMenuBase::Is_Ready() const {
    if (m_IsNoLayout) return true;
    return !m_LayoutList.empty() &&
           std::ranges::all_of(m_LayoutList, [](auto& layout) { return !layout || layout->IsReady(); });
}

SceneObject* HomeMenuBase::CreateUI(const std::string& path) { return UtilResource::Load(path); }
Ptr<GameUiObject> HomeMenuBase::CreateUI(const std::string& path, GameUiObject::eCanvasType layer, bool raycast) {
    auto element = GameUiObject::Create(path, layer, raycast);
    m_LayoutList.push_back(element->UguiRuntime());
    return element;
}
