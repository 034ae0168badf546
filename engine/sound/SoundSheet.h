#pragma once
#include <map>

#include "engine/base/Error.h"
#include "engine/sound/SoundData.h"

// A cue sheet: numbered and named sounds in one file, whose data may lie in a second one beside it.
//
// File: "CUES", int32 count, then for each cue int32 id, int32 name length, name, int32 flags (1 = loops, 2 = the data
// lie in the second file), float volume, int32 offset and length of the data from the file's start.
class SoundSheet {
public:
    struct Cue {
        int32_t id = 0;
        std::string name;
        bool loop = false;
        float volume = 1;
        SoundDataPtr sound;  // decoded at its first use
        int32_t offset = 0, length = 0;
        bool second = false;
    };
    // None, and one log line, when it cannot be read.
    static std::shared_ptr<SoundSheet> Load(const std::string& path, const std::string& secondPath = {});
    static std::shared_ptr<SoundSheet> Read(Bytes bytes, Bytes second, const std::string& name);
    static Bytes Write(const std::vector<std::pair<Cue, Bytes>>& cues);

    const Cue* Find(int32_t id);  // none when there is none
    const Cue* Find(std::string_view name);
    std::string NameOf(int32_t id) const;  // empty for an unknown id
    const std::vector<Cue>& Cues() const { return m_Cues; }

private:
    const Cue* Use(Cue* cue);
    std::string m_Name;
    Bytes m_Bytes, m_Second;
    std::vector<Cue> m_Cues;
};
