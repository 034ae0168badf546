#include "features/options/ConfigRes.h"

#include "framework/util/AllReady.h"

namespace {
using At = GameUiObject::AnchorPosition;

void Rest(GameUiObject& part, const std::string& layer) {
    part.SetInOutLayer(layer);
    part.SetInOutAnimReq("s_00", "s_00");
}
}  // namespace

void ConfigResBase::Create(const std::string& path, int32_t count, On canvas) {
    for (int32_t i = 0; i < count; ++i) m_UiObject.push_back(GameUiObject::Create(path, canvas));
}

void ConfigResBase::ResExec() {
    if (m_mode == MODE::LOAD) {
        for (auto& part : m_UiObject) part->SetActive(true);
        m_mode = MODE::WAIT;
    } else if (m_mode == MODE::WAIT && AllReady(m_UiObject)) {
        InitLayout();
        m_mode = MODE::END;
    }
}

void ConfigResBase::Destroy() {
    ResBase::Destroy();
    for (auto& part : std::exchange(m_UiObject, {})) part->SetRelease();
}

Ptr<ConfigLayoutRes> ConfigLayoutRes::Setup() {
    static constexpr std::pair<const char*, At> PARTS[] = {
        {"bc", At::CENTER_BOTTOM}, {"fc", At::CENTER_TOP}, {"tc", At::CENTER_TOP}};
    for (auto& [name, anchor] : PARTS)
        m_UiObject.push_back(GameUiObject::Create(
            "Layout/mw_option/root_mw_option_" + std::string(name) + "_layout_root", On::UI, false, anchor, true));
    Create("Layout/res_bg/root_res_bg_0000000_layout_root", 1, On::BOTTOM);
    return this;
}
void ConfigLayoutRes::InitLayout() {
    Rest(UiObject(eLayoutAnchorPos::bc), "root_mw_option_bc_img_mw_option_obi_2");
    Rest(UiObject(eLayoutAnchorPos::tc), "root_mw_option_tc_set_mw_option_obi_01");
}

Ptr<ConfigLayoutListRes> ConfigLayoutListRes::Setup(const std::string& path, int32_t createNum) {
    Create(path, createNum, On::NONE);
    return this;
}
void ConfigLayoutListRes::InitLayout() {
    for (auto& part : m_UiObject) Rest(*part, "sub_mw_option_03_set_mw_option_03");
}

Ptr<ConfigContentsRes> ConfigContentsRes::Setup(const std::string& path, eTabKind tabKind) {
    Create(path, 1, On::NONE);
    m_TabKind = tabKind;
    return this;
}
Ptr<ConfigContentsRes> ConfigContentsRes::Setup(SceneObject* obj, eTabKind tabKind) {
    m_UiObject.push_back(GameUiObject::Create(obj, On::NONE));
    m_TabKind = tabKind;
    return this;
}
void ConfigContentsRes::InitLayout() {
    if (const auto* page = ConfigLayoutFormTypes::FindPage(m_TabKind); page && page->inOutLayer)
        Rest(*UiObject(), page->inOutLayer);
    UiObject()->SetActive(false);
}

Ptr<ConfigGaugeRes> ConfigGaugeRes::Setup(const std::string& path, int32_t gageMax) {
    Create(path, gageMax, On::UI);
    return this;
}
void ConfigGaugeRes::InitLayout() {
    for (auto& part : m_UiObject) part->SetActive(false);
}
