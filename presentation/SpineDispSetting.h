#pragma once
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "ui/GameSpineSetting.h"

// Turns a named place into a point and a size for the shape of this screen.
class SpineDispSetting : public Component {
public:
    static SpineDispSetting* Instance() { return m_Instance; }
    const GameSpineSetting::SpinePos* GetSpinePos(const std::string& pos_id) const;  // none when unknown
    // x, y and twice the scale, where the screen is 10 high and centred on 0.
    static Vec4 GetDispInfo(const GameSpineSetting::SpinePos& spine_pos);
    void Awake() override;

    std::shared_ptr<const GameSpineSetting> m_SpineSettings;

private:
    static inline Ref<SpineDispSetting> m_Instance;
};
