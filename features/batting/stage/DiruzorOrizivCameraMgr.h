#pragma once
#include "engine/base/Math.h"
#include "framework/sys/Singleton.h"

class Camera;

// How the camera may stand. Its owner may move it while it is entered.
struct DiruzorOrizivCameraInfo {
    ENUM(ePriority, Debug, Game, Max);
    ePriority m_Priority = ePriority::Game;
    Vec3 m_Pos;
    Quat m_Rot;
    float m_Fovy = 60;
    bool m_EntryFlag = false;

    bool IsEntry() const { return m_EntryFlag; }
    void SetEntry(bool flag) { m_EntryFlag = flag; }
    void Set(const DiruzorOrizivCameraInfo& info);  // all but whether it is entered
    void Lerp(const DiruzorOrizivCameraInfo& from, const DiruzorOrizivCameraInfo& to, float tt);
    static Quat Turned(const Quat& from, const Quat& to, float part);  // the shorter way round
    static Quat Looking(Vec3 along);
};

// Steers the game's camera: the pose at the head of the list counts, and the camera glides from one to the next.
class DiruzorOrizivCameraMgr : public BCSingleton<DiruzorOrizivCameraMgr> {
public:
    static void Entry(DiruzorOrizivCameraInfo* info, float fade_time);
    static void Release(DiruzorOrizivCameraInfo* info, float fade_time);
    static Camera* GameCamera();  // without a manager the scene's own
    static void SetGameCamera(Camera* camera);
    void LateUpdate() override;

private:
    void Glide(float fade_time) { m_InterpReq = true, m_InterpTimeMax = m_InterpTimeCnt = fade_time; }
    Ref<Camera> m_Camera;
    std::vector<DiruzorOrizivCameraInfo*> m_EntryList;
    DiruzorOrizivCameraInfo m_CurrentInfo, m_InterpSrcInfo;
    bool m_InterpReq = false;
    float m_InterpTimeMax = 0, m_InterpTimeCnt = 0;
};

// Turns the scene's camera, which stands a little behind a point, softly towards something that moves. Its user calls
// Update once a frame.
class BallCamera {
public:
    void Init(Vec3 cam_pos, Vec3 tgt_pos);
    void SetTargetPos(Vec3 pos);
    void Update();
    static float GetVecAngX(Vec3 vec);  // degrees; upwards is negative
    static float GetVecAngY(Vec3 vec);

private:
    Vec3 m_RotBasePos, m_RotBaseVec, m_BaseAng, m_Ang, m_TgtAng;
};
