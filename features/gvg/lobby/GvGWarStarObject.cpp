#include "features/gvg/lobby/GvGWarStarObject.h"

#include "assets/GameSound.h"
#include "game/UtilGame.h"

void GvGWarStarObject::Create() {
    Layout = GameUiObject::Create("Layout/m_gvg_top/sub_m_gvg_top_star_layout_root", GameUiObject::eCanvasType::NONE);
    JobAdd(&GvGWarStarObject::Cont);
}
void GvGWarStarObject::SetRelease() {
    JobDestroy();
    UtilGame::SafeRelease(Layout);
}

void GvGWarStarObject::Start(eMoveType type, Vec3 from) {
    m_MoveType = type;
    m_MoveCount = 0;
    m_MoveFlg = true;
    m_StartPos = from;
    if (!Layout) return;
    Layout->SetActive(true);
    if (type != eMoveType::ANIME) Place(from);
    Layout->SetInOutAnimReq("s_00", "e_00");
    GameSound::Instance()->PlaySeSys(eSeSys::UNLOCK);
}
void GvGWarStarObject::StartMove() { Start(eMoveType::ANIME, {}); }
void GvGWarStarObject::StartMove(Vec3 startPos, Vec3 movePos) {
    m_MovePos = movePos;
    Start(eMoveType::STRAIGHT, startPos);
}
void GvGWarStarObject::StartMove(Vec3 startPos, Vec3 endPos, Vec3 controlPos) {
    m_EndPos = endPos, m_ControlPos = controlPos;
    Start(eMoveType::BEZIERS, startPos);
}

void GvGWarStarObject::Place(Vec3 pos) {
    m_Pos = pos;
    Layout->Root()->SetLocalPosition({pos.x, -pos.y, pos.z});
}

void GvGWarStarObject::Cont() {
    if (!ChkInitLayout()) return;
    if (!std::exchange(m_Ready, true)) {
        Layout->SetInOutLayer("sub_m_gvg_top_star_img_c_parts_ico_win_star_1");
        Layout->SetActive(m_MoveFlg);
    }
    if (!m_MoveFlg) return;
    if (m_MoveType == eMoveType::ANIME) {
        m_MoveFlg = Layout->ChkInOutAnimPlayingAll();
    } else {
        ++m_MoveCount;
        const float t = static_cast<float>(m_MoveCount) / STAR_MOVE_FRAME, rest = 1 - t;
        if (m_MoveType == eMoveType::STRAIGHT)
            Place({m_Pos.x + m_MovePos.x, m_Pos.y + m_MovePos.y, m_MovePos.z});
        else
            Place({rest * rest * m_StartPos.x + 2 * t * rest * m_ControlPos.x + t * t * m_EndPos.x,
                   rest * rest * m_StartPos.y + 2 * t * rest * m_ControlPos.y + t * t * m_EndPos.y, m_Pos.z});
        m_MoveFlg = m_MoveCount < STAR_MOVE_FRAME;
    }
    if (m_MoveFlg) return;
    Layout->SetInOutAnimReq("s_00", "s_00");
    Layout->SetActive(false);
}
