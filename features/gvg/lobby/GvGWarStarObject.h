#pragma once
#include "engine/base/Math.h"
#include "framework/screen/JobBase.h"
#include "ui/GameUiObject.h"

// A win mark that flies to its guild: as its layout moves it, straight, or in a curve.
class GvGWarStarObject : public JobBase {
public:
    static constexpr int32_t STAR_MOVE_FRAME = 11;
    void Create();
    bool ChkInitLayout() const { return Layout && Layout->ChkInitLayout(); }
    void SetRelease();
    bool IsMove() const { return m_MoveFlg; }
    void StartMove();
    void StartMove(Vec3 startPos, Vec3 movePos);  // so far each frame
    void StartMove(Vec3 startPos, Vec3 endPos, Vec3 controlPos);
    Vec3 Position() const { return m_Pos; }  // y down

    Ptr<GameUiObject> Layout;

private:
    ENUM(eMoveType, STRAIGHT, BEZIERS, ANIME);
    void Start(eMoveType type, Vec3 from);
    void Cont();
    void Place(Vec3 pos);
    eMoveType m_MoveType = eMoveType::ANIME;
    int32_t m_MoveCount = 0;
    Vec3 m_Pos, m_MovePos, m_StartPos, m_EndPos, m_ControlPos;
    bool m_MoveFlg = false, m_Ready = false;
};
