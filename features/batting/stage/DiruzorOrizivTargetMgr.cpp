#include "features/batting/stage/DiruzorOrizivTargetMgr.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/render/Renderer.h"
#include "features/batting/DiruzorOrizivMgr.h"
#include "features/batting/stage/BattingModels.h"

using Define = DiruzorOrizivDefine;
using Mgr = DiruzorOrizivTargetMgr;

namespace {
constexpr float PI = 3.14159265f;
const Vec3 MIDDLE{Define::PANEL_POS_X, Define::PANEL_POS_Y, 0};
enum ePanelTex { HR, HR4 = 3, Bonus2 = 7, Bonus3 };
}  // namespace

void Mgr::Awake() {
    constexpr float HALF = Define::PANEL_TOTAL_WIDTH / 2, HIGH = Define::PANEL_TOTAL_HEIGHT;
    const Color wood{0.36f, 0.2f, 0.16f}, gold{0.95f, 0.74f, 0.35f};
    SolidMesh frame;
    frame.Box({-0.25f, 0, 0}, {0.2f, HIGH + 0.5f, 2 * HALF + 0.5f}, wood);
    for (float side : {-1.0f, 1.0f}) {
        frame.Box({0, side * (HIGH / 2 + 0.16f), 0}, {0.3f, 0.22f, 2 * HALF + 0.7f}, gold);
        frame.Box({0, 0, side * (HALF + 0.2f)}, {0.3f, HIGH + 0.5f, 0.26f}, gold);
        frame.Box({-0.3f, -HIGH / 2 - 2, side * HALF * 0.7f}, {0.3f, 4, 0.4f}, wood);
    }
    m_FrameObj = frame.Make("BgFrame", Owner());
    m_FrameObj->SetPosition(MIDDLE);
    m_PanelRoot = SceneObject::Create("PanelRoot", Owner());
    m_PanelRoot->SetPosition(MIDDLE);
    m_Mark = MakePicture("img_bat_mark", Owner());
    m_Mark->SetActive(false);
}

void Mgr::ResetPanel(const std::vector<DiruzorOrizivPanelSetInfo>& set) {
    for (auto& board : std::exchange(m_TargetBoardInfoList, {}))
        for (auto* object : {board.object.Get(), board.bonus.Get()})
            if (object) object->Destroy();
    m_Mark->SetActive(false);
    float sum = 0;
    for (auto& info : set) sum += info.m_Width;
    if (sum <= 0) return;
    float left = -Define::PANEL_TOTAL_WIDTH / 2;
    size_t scoring = 0;
    for (auto& info : set) {
        const float width = info.m_Width * Define::PANEL_TOTAL_WIDTH / sum;
        AddBoard(info, left + width / 2, width, info.m_Width * Define::PANEL_MAX / sum, scoring);
        scoring += info.m_PointId > 0 ? 1 : 0;
        left += width;
    }
}

void Mgr::AddBoard(const DiruzorOrizivPanelSetInfo& info, float middle, float width, float units, size_t before) {
    constexpr float APART = 0.1f;
    Board board{.point = info.m_PointId, .middle = middle, .width = width, .broken = info.m_PointId < 1};
    if (!board.broken) {
        const auto picture = [&](size_t which, SceneObject*& object) {
            object = MakePicture("", m_PanelRoot);
            auto material = object->Get<MeshRenderer>()->FirstMaterial();
            if (auto texture = DiruzorOrizivMgr::GetPanelTexture(which))
                material->SetMainTexture(texture);
            else
                material->SetColor({1, 0.565f, 0.369f, 1});
            return material;
        };
        SceneObject* object = nullptr;
        board.material = picture(HR + static_cast<size_t>(std::clamp(std::ceil(units - 0.01f), 1.0f, 4.0f)) - 1, object);
        board.object = object;
        if (info.m_PointId > 1) {
            board.bonusMaterial = picture(info.m_PointId == 2 ? Bonus2 : Bonus3, object);
            board.bonus = object;
        }
        board.rise = -APART * static_cast<float>(before);
        Rise(board, 0);
    }
    m_TargetBoardInfoList.push_back(std::move(board));
}

// A panel grows upwards; then its badge pops out.
void Mgr::Rise(Board& board, float sec) {
    constexpr float GROWN = 0.5f, DONE = 0.8f, BADGE = 1.44f, HIGH = Define::PANEL_TOTAL_HEIGHT;
    if (!board.object || board.rise >= DONE) return;
    const float time = board.rise += sec, part = std::clamp((time - GROWN) / (DONE - GROWN), 0.0f, 1.0f),
                grown = time < 0 ? 0 : time < GROWN ? std::sin(PI * time) : 1,
                badge = part + (1 - part) * (1 - std::cos(2 * PI * part));
    board.object->SetLocalPosition({0.05f, (grown - 1) * HIGH / 2, board.middle});
    board.object->SetLocalScale({board.width * 0.975f, std::max(grown, 0.001f) * HIGH * 0.97f, 1});
    board.material->SetMainTextureScale({1, grown});
    board.material->SetMainTextureOffset({0, 1 - grown});
    if (!board.bonus) return;
    board.bonus->SetActive(badge > 0);
    board.bonus->SetLocalPosition({0.11f, Define::PANEL_BONUS_POS_Y, board.middle});
    board.bonus->SetLocalScale({badge * BADGE, badge * BADGE, 1});
}
void Mgr::Blink(Board& board, float sec) {
    constexpr float END = 0.9f, TURN = 0.2f, DARK = 0.3f;
    if (board.blink < 0 || board.blink >= END || !board.material) return;
    board.blink += sec;
    const float light = board.blink >= END ? 0 : std::min(std::abs(std::fmod(board.blink, TURN) * 10 - 1), 1.0f),
                shown = light * (1 - DARK) + DARK;
    for (auto& material : {board.material, board.bonusMaterial})
        if (material) material->SetColor({shown, shown, shown, 1});
}

std::vector<size_t> Mgr::Touching(Vec3 at, float radius) const {
    std::vector<size_t> touched;
    for (size_t i = 0; i < m_TargetBoardInfoList.size(); ++i) {
        const auto& board = m_TargetBoardInfoList[i];
        const Vec3 from = at - MIDDLE - Vec3(0, 0, board.middle);
        const auto beyond = [](float distance, float size) { return std::max(std::abs(distance) - size / 2, 0.0f); };
        const Vec3 apart{beyond(from.x, Define::PANEL_DEPTH), beyond(from.y, Define::PANEL_TOTAL_HEIGHT),
                         beyond(from.z, board.width)};
        if (apart.Length() <= radius) touched.push_back(i);
    }
    return touched;
}

bool Mgr::Attack(size_t panel) {
    auto& board = m_TargetBoardInfoList[panel];
    if (std::exchange(board.broken, true)) return false;
    board.blink = 0;
    return true;
}
void Mgr::MarkHit(Vec3 at) {
    DiruzorOrizivMgr::PlaySe("007_mng_batting_ball_mato");
    DiruzorOrizivEffectMgr::CreateEffectOneShot(DiruzorOrizivEffectMgr::eEffect::Panel_Hit, at, Owner());
    m_Mark->SetActive(true);
    m_Mark->SetPosition(at + Vec3(0.16f, 0));
    m_MarkScale = 0;
}
void Mgr::ReqVib() {
    m_VibTime = 1, m_VibAng = 0;
    DiruzorOrizivMgr::PlaySe("025_mng_batting_panel_sway");
}

void Mgr::Update() {
    constexpr float FADE = 1.25f, FAST = 62.831856f, ARM = 6, MARK = 1.1f;
    const auto sec = static_cast<float>(Clock::FrameSeconds());
    for (auto& board : m_TargetBoardInfoList) Rise(board, sec), Blink(board, sec);
    m_MarkScale = std::min(m_MarkScale + sec * 8, 1.0f);
    m_Mark->SetLocalScale({m_MarkScale * MARK, m_MarkScale * MARK, 1});
    if (m_VibTime <= 0) return;
    m_VibTime = std::max(m_VibTime - FADE * sec, 0.0f);
    const float degrees = m_VibTime * std::sin(m_VibAng), turn = degrees * DEGREES_TO_RADIANS;
    m_VibAng += FAST * sec;
    for (auto* part : {m_FrameObj.Get(), m_PanelRoot.Get()}) {
        part->SetPosition(MIDDLE + Vec3(ARM * std::sin(turn), ARM * (std::cos(turn) - 1)));
        part->SetLocalEuler({0, 0, -degrees});
    }
}
