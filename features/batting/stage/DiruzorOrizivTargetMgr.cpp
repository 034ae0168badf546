#include "features/batting/stage/DiruzorOrizivTargetMgr.h"

#include <algorithm>
#include <numeric>

#include "engine/base/Clock.h"
#include "engine/render/BoxCollider.h"
#include "engine/render/Renderer.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/DiruzorOrizivSound.h"
#include "features/batting/stage/DiruzorOrizivEffectMgr.h"
#include "features/batting/stage/DiruzorOrizivModelResource.h"
#include "ui/DiruzorOrizivUtil.h"

using Define = DiruzorOrizivDefine;
using Board = DiruzorOrizivTargetBoardInfo;
using Mark = DiruzorOrizivPanelHitMark;
using Mgr = DiruzorOrizivTargetMgr;
using Models = DiruzorOrizivModelResource;
using Tex = Mgr::ePanelTex;

namespace {
constexpr float PI = 3.14159265f;
const Vec3 MIDDLE{Define::PANEL_POS_X, Define::PANEL_POS_Y, 0};
// One lies on the other, however near the camera is.
enum eDrawn : int32_t { FRAME = 2901, PANEL, BADGE };
std::shared_ptr<Material> MaterialOf(SceneObject* object, eDrawn drawn) {
    auto* renderer = object->GetBelow<Renderer>();
    auto material = renderer ? renderer->FirstMaterial() : nullptr;
    if (material) material->SetRenderQueue(drawn);
    return material;
}
}  // namespace

// --- A panel

void Board::Init(SceneObject* p_mdl, int32_t point, float width, int32_t panel_idx) {
    constexpr float APART = 0.1f;
    m_Panel = p_mdl, m_Collider = p_mdl->GetBelow<BoxCollider>();
    m_Point = point, m_Width = width, m_BreakFlag = point <= 0;
    if (m_BreakFlag) {
        if (auto* renderer = p_mdl->GetBelow<Renderer>()) renderer->SetEnabled(false);
        return;
    }
    m_Material = MaterialOf(p_mdl, eDrawn::PANEL);
    Reset();
    m_PanelPos = p_mdl->LocalPosition(), m_PanelScale = p_mdl->LocalScale();
    if (point > 1) AddBonus();
    m_StartReq = true, m_StartCnt = -APART * static_cast<float>(panel_idx);
    Update_Start();
}
void Board::AddBonus() {
    constexpr float SIZE = 1.44f;
    m_Bonus = Models::Make(DiruzorOrizivMgr::ModelResource()->m_PanelBonusTemplate, m_Panel->Parent());
    m_Bonus->SetLocalPosition(m_PanelPos + Vec3(0.11f, Define::PANEL_BONUS_POS_Y));
    m_Bonus->SetLocalEuler({0, -90, 0});
    m_BonusMaterial = MaterialOf(m_Bonus, eDrawn::BADGE);
    if (m_BonusMaterial)
        m_BonusMaterial->SetMainTexture(DiruzorOrizivMgr::GetPanelTexture(m_Point == 2 ? Tex::Bonus2 : Tex::Bonus3));
    m_BonusScale = SIZE;
}
void Board::Reset() {
    m_BreakFlag = false;
    if (!m_Material) return;
    const int32_t face = m_Width <= 1 ? Tex::HR : m_Width <= 2 ? Tex::HR2 : m_Width <= 3 ? Tex::HR3 : Tex::HR4;
    if (auto texture = DiruzorOrizivMgr::GetPanelTexture(face))
        SetTexture(texture);
    else
        m_Material->SetColor({1, 0.5647059f, 0.36862746f, 1});
}
void Board::SetTexture(std::shared_ptr<Texture> p_tex) {
    m_Material->SetMainTexture(std::move(p_tex));
    m_Material->SetColor({1, 1, 1, 1});
}
void Board::SetTextureScaleTopBase(float scl_y) {
    if (!m_Material) return;
    m_Material->SetMainTextureScale({1, scl_y});
    m_Material->SetMainTextureOffset({0, 1 - scl_y});
}
void Board::SetBrightness(float vv) {
    for (auto& material : {m_Material, m_BonusMaterial})
        if (material) material->SetColor({vv, vv, vv, 1});
}

bool Board::Attack(const BoxCollider* p_collider) {
    if (m_BreakFlag || !p_collider || p_collider != m_Collider.Get()) return false;
    SetBreak();
    return true;
}
void Board::SetBreak() { m_BlinkCnt = 0, m_BlinkReq = m_BreakFlag = true; }

// It grows upwards; then its badge pops out.
void Board::Update_Start() {
    constexpr float GROWN = 0.5f, DONE = 0.8f, LEAST = 0.001f;
    const float time = m_StartCnt += Clock::FrameSeconds(),
                part = std::clamp((time - GROWN) / (DONE - GROWN), 0.0f, 1.0f),
                grown = time < 0 ? 0 : time < GROWN ? std::sin(PI * time) : 1,
                badge = part <= 0 ? 0 : part + (1 - part) * (1 - std::cos(2 * PI * part));
    if (time >= (m_Bonus ? DONE : GROWN)) m_StartReq = false;
    m_Panel->SetLocalPosition(m_PanelPos - Vec3(0, (1 - grown) * m_PanelScale.y / 2));
    m_Panel->SetLocalScale({m_PanelScale.x, std::max(grown, LEAST) * m_PanelScale.y, m_PanelScale.z});
    SetTextureScaleTopBase(grown);
    if (!m_Bonus) return;
    m_Bonus->SetActive(badge > 0);
    m_Bonus->SetLocalScale({badge * m_BonusScale, badge * m_BonusScale, 1});
}
void Board::Update() {
    constexpr float END = 0.9f, TURN = 0.2f, DARK = 0.3f;
    if (m_StartReq) Update_Start();
    if (!m_BlinkReq) return;
    m_BlinkCnt += Clock::FrameSeconds();
    if (m_BlinkCnt >= END) m_BlinkReq = false;
    const float light = m_BlinkReq ? std::abs(std::fmod(m_BlinkCnt, TURN) * 10 - 1) : 0;
    SetBrightness(std::min(light, 1.0f) * (1 - DARK) + DARK);
}

// --- The wall

void Mgr::Start() { CreateFrameObject(); }
void Mgr::CreateFrameObject() {
    if (m_FrameObj) return;
    m_FrameObj = SceneObject::Create("BgFrame", Owner());
    m_FrameObj->SetPosition(MIDDLE);
    const struct {
        float z, width;
        int32_t texture;
        float times;
    } QUADS[] = {{-7.3125f, 2.025f, Tex::BgLeft, 1}, {0, 12.6f, Tex::BgCenter, 7}, {7.3125f, 2.025f, Tex::BgRight, 1}};
    for (auto& quad : QUADS) {
        auto* object = Models::Make(DiruzorOrizivMgr::ModelResource()->m_PanelQuadTemplate, m_FrameObj);
        object->SetLocalPosition({0.04f, 0, quad.z});
        object->SetLocalEuler({0, -90, 0});
        object->SetLocalScale({quad.width, 5.85f, 1});
        auto material = MaterialOf(object, eDrawn::FRAME);
        auto texture = DiruzorOrizivMgr::GetPanelTexture(quad.texture);
        if (!material || !texture) continue;
        texture->SetWrap(eTextureWrap::REPEAT);
        material->SetMainTexture(texture);
        material->SetMainTextureScale({quad.times, 1});
    }
}

void Mgr::InitPanel() {
    if (!Instance()) return;
    DiruzorOrizivUtil::SafeDestroy(Instance()->m_PanelRoot);
    Instance()->m_TargetBoardInfoList.clear();
}
Mgr::Boards Mgr::ResetPanel(const std::vector<float>& size_buf, const std::vector<int32_t>& point_buf) {
    if (!Instance() || size_buf.empty() || point_buf.empty()) return {};
    InitPanel();
    auto& mgr = *Instance();
    const float sum = std::accumulate(size_buf.begin(), size_buf.end(), 0.0f), whole = sum > 0 ? sum : 1;
    mgr.m_PanelMax = static_cast<int32_t>(std::min(size_buf.size(), point_buf.size()));
    mgr.m_PanelRoot = SceneObject::Create("PanelRoot", mgr.Owner());
    mgr.m_PanelRoot->SetPosition(MIDDLE);
    float left = -Define::PANEL_TOTAL_WIDTH / 2;
    int32_t scoring = 0;
    for (size_t i = 0; i < static_cast<size_t>(mgr.m_PanelMax); ++i) {
        const float width = size_buf[i] * Define::PANEL_TOTAL_WIDTH / whole;
        auto* panel = Models::Make(DiruzorOrizivMgr::ModelResource()->m_PanelTemplate, mgr.m_PanelRoot);
        panel->SetLocalPosition({0, 0, left + width / 2});
        panel->SetLocalScale({Define::PANEL_DEPTH, Define::PANEL_TOTAL_HEIGHT, width});
        left += width;
        auto board = New<Board>();
        board->Init(panel, point_buf[i], size_buf[i] * Define::PANEL_MAX / whole, scoring);
        scoring += point_buf[i] > 0 ? 1 : 0;
        mgr.m_TargetBoardInfoList.push_back(board);
    }
    return mgr.m_TargetBoardInfoList;
}

void Mgr::ReqVib() {
    if (!Instance()) return;
    Instance()->m_VibFlag = true, Instance()->m_VibTime = 1, Instance()->m_VibAng = 0;
    DiruzorOrizivSound::PlaySe(DiruzorOrizivSound::PANEL_SWAY);
}
// Around a point below it, ever less.
void Mgr::Update() {
    constexpr float FADE = 1.25f, FAST = 62.831856f, ARM = 6;
    if (!m_VibFlag) return;
    const float sec = Clock::FrameSeconds();
    m_VibTime -= FADE * sec;
    if (m_VibTime <= 0) m_VibFlag = false;
    const float degrees = m_VibFlag ? m_VibTime * std::sin(m_VibAng) : 0, turn = degrees * DEGREES_TO_RADIANS;
    m_VibAng += FAST * sec;
    for (auto* part : {m_FrameObj.Get(), m_PanelRoot.Get()}) {
        if (!part) continue;
        part->SetPosition(MIDDLE + Vec3(ARM * std::sin(turn), ARM * (std::cos(turn) - 1)));
        part->SetRotation(Quat::Euler({0, 0, -degrees}));
    }
}

// --- The mark

Mark* Mark::Create(Vec3 pos) {
    using Effects = DiruzorOrizivEffectMgr;
    if (auto* effect = Effects::CreateEffectOneShot(Effects::eEffect::Panel_Hit, pos, nullptr, true))
        effect->SetRotation(Quat::Euler({0, -90, 0}));
    auto* object = SceneObject::Create("DiruzorOrizivPanelHitMark", DiruzorOrizivMgr::StageRoot());
    Models::Make(DiruzorOrizivMgr::ModelResource()->m_PanelHitMarkTemplate, object);
    object->SetPosition(pos);
    object->SetLocalEuler({0, 90, 0});
    return object->Add<Mark>();
}
void Mark::Awake() {
    m_Model = Owner()->Child(0);
    m_Mode = eMode::In;
    if (m_Model) m_Model->SetLocalScale(0);
}
void Mark::Update() {
    if (m_Mode != eMode::In && m_Mode != eMode::Out) return;
    m_Scale += SCALE_SPEED * Clock::FrameSeconds() * (m_Mode == eMode::In ? 1.0f : -1.0f);
    if (m_Mode == eMode::Out && m_Scale <= 0) return Owner()->Destroy();
    if (m_Scale >= 1) m_Scale = 1, m_Mode = eMode::On;
    if (m_Model) m_Model->SetLocalScale(m_Scale * BASE_SCALE);
}
