#pragma once
#include "engine/scene/Component.h"

// Clips everything below its object to the shape of the graphic beside it, and keeps touches out of the rest. With
// itself or the graphic switched off the children are unclipped.
class CanvasMask : public Component {
public:
    static constexpr int CANVAS_ROLE = eCanvasRole::MASK;

    bool ShowGraphic() const { return m_ShowGraphic; }
    void SetShowGraphic(bool show);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    bool m_ShowGraphic = true;
};
