#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class Camera;

struct DiruzorOrizivCameraInfo {
    Vec3 m_Pos;
    Quat m_Rot;
    float m_Fovy = 60;
    void Lerp(const DiruzorOrizivCameraInfo& from, const DiruzorOrizivCameraInfo& to, float part);
    static Quat Turned(const Quat& from, const Quat& to, float part);  // the shorter way round
    static Quat Looking(Vec3 along);
};

// Steers the game's camera: the pose entered last counts, and it glides from one to another. Poses stay their owners',
// who may move them meanwhile.
class DiruzorOrizivCameraMgr : public Component {
public:
    void Entry(DiruzorOrizivCameraInfo* pose, float seconds);
    void Release(DiruzorOrizivCameraInfo* pose, float seconds);
    bool IsEntry(const DiruzorOrizivCameraInfo* pose) const;
    const DiruzorOrizivCameraInfo& Shown() const { return m_CurrentInfo; }
    void LateUpdate() override;
    Ref<Camera> m_Camera;

private:
    void Glide(float seconds);
    std::vector<DiruzorOrizivCameraInfo*> m_EntryList;  // the first one counts
    DiruzorOrizivCameraInfo m_CurrentInfo, m_InterpSrcInfo;
    float m_InterpTimeMax = 0, m_InterpTimeCnt = 0;
};
