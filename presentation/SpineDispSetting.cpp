#include "presentation/SpineDispSetting.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/scene/RecordAsset.h"

void SpineDispSetting::Awake() {
    Owner()->KeepOverScenes();
    m_Instance = this;
    ResourceStore::AddMaker(".places", &MakeRecordAsset<GameSpineSetting>);
    m_SpineSettings = ResourceStore::Load("GameSpineSetting").As<GameSpineSetting>();
}

const GameSpineSetting::SpinePos* SpineDispSetting::GetSpinePos(const std::string& pos_id) const {
    if (!m_SpineSettings) return nullptr;
    auto& settings = m_SpineSettings->settings;
    auto found = std::ranges::find(settings, pos_id, &GameSpineSetting::SpinePos::id);
    return found == settings.end() ? nullptr : &*found;
}

Vec4 SpineDispSetting::GetDispInfo(const GameSpineSetting::SpinePos& spine_pos) {
    constexpr float REFERENCE = 16.0f / 9;
    float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    float fit = std::min(aspect / REFERENCE, 1.0f), size = fit * spine_pos.scale;
    if (spine_pos.anchor < 0 || spine_pos.anchor > GameSpineSetting::ANCHOR::BR) return {0, 0, size, size};
    auto column = static_cast<float>(spine_pos.anchor % 3 - 1), row = static_cast<float>(1 - spine_pos.anchor / 3);
    return {fit * spine_pos.x + column * 5 * aspect, fit * spine_pos.y + row * 5, size, size};
}
