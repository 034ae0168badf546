#include "story/AdvBgEffectManager.h"

#include <algorithm>

#include "assets/ComAssetBundle.h"
#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "game/GameUpdate.h"
#include "presentation/EffectManager.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiObject.h"

namespace {
const std::string LIGHT_PATH = "Layout/adv/Effect/root_adv_ef_bg_light_layout_root";
const std::string SMOKE_PATH = "Layout/adv/Effect/root_adv_ef_bg_smoke_layout_root";
const std::string HOST_ANIM = "sw_anim_res_bg_ef_bg_temp_adv_ef_bg";
constexpr int32_t FIRST_RELEASED_BG = 300;  // those before it stay loaded

std::string Digits7(int32_t id) {
    char text[16];
    std::snprintf(text, sizeof(text), "%07d", id);
    return text;
}

// What plays in a layout, by the kind of effect.
struct Motion {
    std::string layer;
    const char *start, *end;
};
Motion MotionOf(const AdvBgEffectRes& res) {
    using Type = AdvBgEffectRes::eCommonEffectType;
    const char* light = "root_adv_ef_bg_light_img_adv_bg_ef_light";
    switch (res.ComType()) {
        case Type::NONE:
            return {"root_adv_ef_bg_" + Digits7(res.BgId()) + "_ef_00", "s_00", "e_00"};
        case Type::LEFT:
            return {light, "s_00", "e_00"};
        case Type::CENTER:
            return {light, "s_01", "e_01"};
        case Type::RIGHT:
            return {light, "s_02", "e_02"};
        case Type::ALL:
            return {light, "s_03", "e_03"};
        case Type::LAMP:
            return {light, "s_04", "e_04"};
        case Type::SMOKE:
            return {"root_adv_ef_bg_smoke_ef_00", "s_00", "e_00"};
        default:
            return {};
    }
}
}  // namespace

// --- Loading

AdvBgEffectRes::AdvBgEffectRes() { JobAdd(&AdvBgEffectRes::ResExec); }

void AdvBgEffectRes::Setup(const std::string& layoutPath, int32_t bgId, eCommonEffectType type) {
    m_LayoutPath = layoutPath + "_set";
    m_BgId = bgId;
    m_ComType = type;
}
void AdvBgEffectRes::Setup(int32_t bgId) {
    auto& table = EffectManager::m_EffectParam;
    for (size_t i = table.size(); i-- > 0;) {
        if (table[i].m_EffId != bgId) continue;
        m_3D_Effect = EffectManager::SetEffectReq(static_cast<int32_t>(i), Vec3(), Quat(), 1, true);
        EffectManager::SetEffectSpeed(1);
        break;
    }
    m_mode = MODE::END;
}

void AdvBgEffectRes::ResExec() {
    switch (m_mode) {
        case MODE::LOAD: {
            m_mode = MODE::LOAD_WAIT;
            m_LayoutPath.erase(0, m_LayoutPath.rfind('/') + 1);
            std::string asset = m_LayoutPath.substr(0, m_LayoutPath.size() - 4);
            m_Handle = ComAssetBundle::Load(m_LayoutPath, asset, m_Scope.Bind([this](const Asset& loaded) {
                if (loaded.Template())
                    m_UiObject = GameUiObject::Create(loaded.Template(), GameUiObject::eCanvasType::NONE);
                m_CreateError = !m_UiObject;
                m_mode = m_UiObject ? MODE::WAIT : MODE::END;
            }));
            break;
        }
        case MODE::WAIT:
            m_TimeOut -= GameUpdate::GetFrameSec();
            if (m_TimeOut <= 0) {
                m_CreateError = true;
                Destroy();
            } else if (m_UiObject->ChkInitLayout()) {
                m_UiObject->SetActive(false);
                m_mode = MODE::END;
            }
            break;
        default:
            break;
    }
}

void AdvBgEffectRes::Destroy() {
    m_Scope.Reset();
    if (auto object = std::exchange(m_UiObject, nullptr))
        object->SetRelease();
    else if (auto effect = std::exchange(m_3D_Effect, nullptr))
        effect->SetEraseReq();
    if (auto handle = std::exchange(m_Handle, nullptr)) handle->Release();
    ResBase::Destroy();
    m_mode = MODE::END;
}

// --- Showing

AdvBgEffectForm::AdvBgEffectForm() { JobAdd(&AdvBgEffectForm::JobExec); }

void AdvBgEffectForm::Setup(Ptr<AdvBgEffectRes> res, GameUiObject* parent, const std::string& exid, float x_offset,
                            float y_offset) {
    m_Res = std::move(res);
    m_ParentUiObject = parent;
    m_ParentExID = exid;
    m_X_Offset = x_offset;
    m_Y_Offset = y_offset;
}
void AdvBgEffectForm::Destroy() {
    if (auto res = std::exchange(m_Res, nullptr)) ResMan::ResRemove(res);
    FormBase::Destroy();
}

void AdvBgEffectForm::JobExec() {
    if (m_Mode == MODE::INIT) {
        if (IsInit()) m_Mode = MODE::UPDATE;
    } else if (m_Mode == MODE::UPDATE && m_End) {
        m_Mode = MODE::IDLE;
        Destroy();
    }
}

bool AdvBgEffectForm::IsInit() {
    if (!m_Res) return true;
    if (!m_Res->IsReady()) return false;
    auto* shown = m_Res->UiObject();
    auto* host = m_ParentUiObject ? m_ParentUiObject->GetAbsoluteLayer(m_ParentExID) : nullptr;
    if (!shown || !shown->Root() || !host || !m_ParentUiObject->UguiRuntime()->FindRectTransform(host)) {
        End();
        return true;
    }
    m_ParentUiObject->SetAddView(shown, m_ParentExID);
    shown->Root()->SetLocalPosition({});
    shown->Root()->SetLocalScale(1);
    if (auto* rect = shown->Root()->GetRect()) {
        rect->SetAnchors({0.5f, 0.5f});
        rect->SetPivot({0.5f, 0.5f});
        rect->SetAnchoredPosition({m_X_Offset, m_Y_Offset});
    }
    Motion motion = MotionOf(*m_Res);
    if (motion.layer.empty()) return true;
    shown->SetSibilingLayerAnime(motion.layer, motion.start, motion.end, true);
    shown->SetSibilingLayerAnime(HOST_ANIM, "s_00", "e_00", false);
    // The background's own picture answers to its effect.
    for (auto* above = shown->Root(); above; above = above->Parent()) {
        if (above->Name() != "root_res_bg_0000001_layout_root(Clone)" &&
            above->Name() != "root_res_bg_gvg_layout_root(Clone)")
            continue;
        auto* runtime = above->Get<LayoutUGUIRuntime>();
        auto* view = runtime && runtime->Layout() ? runtime->Layout()->FindViewByExId(HOST_ANIM) : nullptr;
        if (auto* layer = As<AbsoluteLayout>(view)) layer->StartSiblingAnimGoStop("s_00", "e_00");
        break;
    }
    shown->SetActive(true);
    return true;
}

void AdvBgEffectForm::SetActiveState(bool flg) {
    if (m_Res && m_Res->UiObject()) m_Res->UiObject()->SetActive(flg);
}
bool AdvBgEffectForm::GetActiveState() const { return m_Res && m_Res->UiObject() && m_Res->UiObject()->GetActive(); }

void AdvBgEffectForm::SetSpeed(float speed) {
    auto* runtime = m_Res && m_Res->UiObject() ? m_Res->UiObject()->UguiRuntime() : nullptr;
    while (runtime && runtime->Layout() && runtime->Layout()->Root()->Parent()) {
        auto* parent = runtime->Owner()->Parent();
        auto* outer = parent ? parent->GetAbove<LayoutUGUIRuntime>() : nullptr;
        if (!outer) break;
        runtime = outer;
    }
    if (runtime) runtime->SetTimeScale(speed);
}

// --- One background's effects

AdvBgEffectMenu::AdvBgEffectMenu(int32_t id, GameUiObject* parent, std::string exid, float x_offset, float y_offset,
                                 std::string tag)
    : m_ParentUi(parent),
      m_Exid(std::move(exid)),
      m_BgId(id),
      m_X_Offset(x_offset),
      m_Y_Offset(y_offset),
      m_Tag(std::move(tag)) {}

std::vector<AdvBgEffectForm*> AdvBgEffectMenu::Form() const {
    std::vector<AdvBgEffectForm*> forms;
    for (auto& form : m_FormList) forms.push_back(static_cast<AdvBgEffectForm*>(form.Get()));
    return forms;
}
std::vector<AdvBgEffectRes*> AdvBgEffectMenu::Loads() const {
    std::vector<AdvBgEffectRes*> loads;
    for (auto& res : m_ResList) loads.push_back(static_cast<AdvBgEffectRes*>(res.Get()));
    return loads;
}
void AdvBgEffectMenu::Load(const std::string& layoutPath, eCommonEffectType type) {
    ResCreate<AdvBgEffectRes>()->Setup(layoutPath, m_BgId, type);
}

void AdvBgEffectMenu::Start() {
    using eParam = ParamAdvBgEffect::eParam;
    m_Phase = ePhase::WAIT;
    auto* row = GameParam::GetAdvBgEffectData(m_BgId);
    if (!row) return;
    auto common = static_cast<eCommonEffectType>(row->GetParam(eParam::COMMON));
    if (common != eCommonEffectType::NONE) Load(common == eCommonEffectType::SMOKE ? SMOKE_PATH : LIGHT_PATH, common);
    switch (row->GetParam(eParam::UNIQ)) {
        case 1:
            Load("Layout/adv/Effect/root_adv_ef_bg_" + Digits7(m_BgId) + "_layout_root", eCommonEffectType::NONE);
            break;
        case 2:
            ResCreate<AdvBgEffectRes>()->Setup(m_BgId);
            m_Phase = ePhase::UPDATE3D;
            break;
        default:
            break;
    }
}

bool AdvBgEffectMenu::Update() {
    switch (m_Phase) {
        case ePhase::INIT:
            Start();
            return true;
        case ePhase::WAIT:
            if (!m_EndReq) {
                if (m_ParentUi) ShowLoaded();
                return true;
            }
            DropAll();
            return false;
        case ePhase::UPDATE:
            for (auto* form : Form()) {
                if (form->IsEnd())
                    FormRemove(form);
                else if (form->GetActiveState() != m_Active)
                    form->SetActiveState(m_Active);
            }
            if (m_FormList.empty()) DropAll();
            return true;
        case ePhase::UPDATE3D:
            if (m_EndReq) DropAll();
            return true;
        default:
            return false;
    }
}

void AdvBgEffectMenu::ShowLoaded() {
    auto loads = Loads();
    for (size_t i = loads.size(); i-- > 0;) {
        Ptr<AdvBgEffectRes> load = loads[i];
        if (!load->IsReady()) continue;
        if (load->CreateError() || !load->UiObject()) {
            ResRemove(load);
            continue;
        }
        std::erase(m_ResList, load);  // the form's now
        load->UiObject()->SetActive(m_Active);
        FormCreate<AdvBgEffectForm>()->Setup(load, m_ParentUi, m_Exid, m_X_Offset, m_Y_Offset);
    }
    if (m_ResList.empty()) m_Phase = ePhase::UPDATE;
}

void AdvBgEffectMenu::DropAll() {
    for (auto* load : Loads()) ResRemove(load);
    for (auto* form : Form()) FormRemove(form);
    JobDestroy();
    m_Phase = ePhase::END;
}

void AdvBgEffectMenu::SetAddView(GameUiObject* parent, const std::string& exid) {
    if (m_Phase == ePhase::WAIT || m_Phase == ePhase::INIT) {
        m_ParentUi = parent;
        m_Exid = exid;
    } else if (parent) {
        for (auto* load : Loads()) parent->SetAddView(load->UiObject(), exid);
    }
}
void AdvBgEffectMenu::SetSpeed(float speed) {
    for (auto* form : Form()) form->SetSpeed(speed);
}
void AdvBgEffectMenu::DestroyAdvBgEffectMenu() {
    for (auto* form : Form()) form->End();
    m_EndReq = true;
}

// --- All of them

Ptr<AdvBgEffectMenu> AdvBgEffectManager::Create(int32_t bgid, GameUiObject* parent, const std::string& exid,
                                                float x_offset, float y_offset, const std::string& tag) {
    if (std::ranges::find(m_UsedBgList, bgid) == m_UsedBgList.end()) m_UsedBgList.push_back(bgid);
    if (!GameParam::GetAdvBgEffectData(bgid)) return {};
    m_MenuList.push_back(New<AdvBgEffectMenu>(bgid, parent, exid, x_offset, y_offset, tag));
    return m_MenuList.back();
}

AdvBgEffectMenu* AdvBgEffectManager::Find(int32_t bgid) {
    auto found = std::ranges::find_if(m_MenuList, [&](auto& menu) { return menu->BgId() == bgid; });
    return found == m_MenuList.end() ? nullptr : found->Get();
}
void AdvBgEffectManager::Disable(int32_t bgid, bool flg) {
    if (auto* menu = Find(bgid)) menu->Enable(flg);
}
void AdvBgEffectManager::DisableAll(bool flg) {
    for (auto& menu : m_MenuList) menu->Enable(flg);
}
void AdvBgEffectManager::Destroy(int32_t bgid) {
    if (auto* menu = Find(bgid)) menu->DestroyAdvBgEffectMenu();
}
void AdvBgEffectManager::Destroy(const std::string& tag) {
    for (auto& menu : m_MenuList)
        if (menu->Tag() == tag) menu->DestroyAdvBgEffectMenu();
}
void AdvBgEffectManager::DestroyAll() {
    for (auto& menu : m_MenuList) menu->DestroyAdvBgEffectMenu();
}

void AdvBgEffectManager::Update() {
    for (size_t i = m_MenuList.size(); i-- > 0;) {
        Ptr<AdvBgEffectMenu> menu = m_MenuList[i];
        if (menu->Update()) continue;
        m_MenuList.erase(m_MenuList.begin() + static_cast<ptrdiff_t>(i));
        if (!Find(menu->BgId())) ComAssetBundle::ComAssetBundleUnload("adv_ef_bg_" + Digits7(menu->BgId()));
    }
    if (SceneHome::GetNowScene() != SceneHome::SceneTab::SCENE_QUEST)
        m_ResBgRelease = false;
    else if (!std::exchange(m_ResBgRelease, true))
        ReleaseBackgrounds();
}

void AdvBgEffectManager::ReleaseBackgrounds() {
    for (int32_t id : std::exchange(m_UsedBgList, {}))
        if (id >= FIRST_RELEASED_BG) ComAssetBundle::ComAssetBundleUnload("res_bg_" + Digits7(id));
    ComAssetBundle::ComAssetBundleUnload("res_name_");
    ComAssetBundle::ComAssetBundleUnload("adv_txt_title_");
}
