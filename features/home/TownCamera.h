#pragma once
#include "features/home/HomeStage.h"
#include "framework/util/Curves.h"

class Camera;
class CameraAnimManager;

// The camera over the town: it flies along curves, and the player's finger turns it round the town's middle.
class TownCamera {
public:
    // A flight. What is not set stays as it is.
    struct sCameraArgument {
        using Curve = std::optional<Math::CurveBezier3>;
        template <class T>
        using Way = std::optional<std::array<T, 2>>;
        Curve m_CameraPositionList, m_CameraRotationList, m_CameraFoV;
        Way<Vec3> m_CameraPositionVec, m_CameraRotationVec;
        Way<float> m_CameraFoVVec;
        float m_CameraAnimTime = 0;
        std::function<void(float)> m_MoveCameraAction;
    };

    explicit TownCamera(std::function<void()> moved);  // called after whatever has changed what is seen
    ~TownCamera();
    void Find();  // in the town's scene
    void Release();
    explicit operator bool() const { return m_UiPositionList && Target(); }

    const UiPositionList& Places() const { return *m_UiPositionList; }
    Camera* Target() const;
    Vec3 Place() const;
    Vec3 Ahead() const;
    float FoV() const;
    Vec2 OnScreen(Vec3 point) const;  // on the icons' canvas
    void Show(const UiPositionList::sCameraData& view);
    void LookAt(Vec3 point);
    void SetFoV(float angle);

    sCameraArgument& Fly(float seconds);  // in place of the flight that runs
    bool IsFlying() const { return m_CameraMoveFlag; }
    void ContMain();

    void InitMoveMap();
    void MoveMap();
    void Slide();  // the finger has let go

private:
    void ContFlight();
    void ContSlide();
    void Turn(float yaw, float pitch);

    std::function<void()> m_Moved;
    Ref<UiPositionList> m_UiPositionList;
    Ptr<CameraAnimManager> m_VelmorCameraManager;
    sCameraArgument m_CameraArgument;
    float m_CameraMoveFrame = 0;  // seconds
    bool m_CameraMoveFlag = false, m_SlideFlag = false;
    Vec2 m_PrevTapPos, m_SlideVec;
};
