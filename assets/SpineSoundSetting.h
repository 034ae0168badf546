#pragma once
#include "engine/base/Base.h"
#include "engine/base/Bytes.h"

// Which cues the events of skeletal animations play.
struct SpineSoundSetting {
    struct SoundData {
        std::string sound_name;  // the event
        int32_t type = 0;        // 0 system bank, 1 battle bank
        std::string cuename;
    };
    std::vector<SoundData> sound_data_list;

    const SoundData* Find(const std::string& sound_name) const;
    // Rows of an asset "NAME.sounds": event, type, cue.
    static std::shared_ptr<SpineSoundSetting> Read(const std::string& name, ByteView bytes);
};
