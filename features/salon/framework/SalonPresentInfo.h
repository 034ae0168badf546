#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class RawImageEx;
class ViewBase;

// A flag on buttons of the salon's layouts.
class SalonBtnFastCall : public Component {
public:
    PROPERTY(bool, Touch, m_Touch)

private:
    bool m_Touch = false;
};

// On the frame of a present: one that was dragged away glides back to its place.
class SalonPresentInfo : public Component {
public:
    void ResetPos() { m_RetPos = true; }
    bool IsMove() const { return m_RetPos; }
    void Start() override { m_RetPos = false; }
    void Update() override;

    int32_t m_Id = 0;
    Vec3 m_HomePos;
    bool m_RetPos = false;
    Ref<RawImageEx> m_ItemImage, m_ItemImageEff;
    Ref<ViewBase> m_NameFrame;

private:
    static constexpr float SPEED = 3000;  // units a second
};
