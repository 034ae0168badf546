/*
 * Reads and writes cue sheets and hands out their sounds. Reading checks the place of each cue's
 * data but decodes nothing; the encoded bytes stay in the sheet until a lookup first asks for the
 * cue. Writing puts all cue records first and the data behind them, in a single file.
 */
#include "engine/sound/SoundSheet.h"

#include "engine/base/File.h"
#include "engine/base/Log.h"
#include "engine/base/Reader.h"

namespace {
constexpr int32_t LOOPS = 1, IN_SECOND = 2;

void Put(Bytes& to, const void* data, size_t size) {
    auto* from = static_cast<const uint8_t*>(data);
    to.insert(to.end(), from, from + size);
}
void PutInt(Bytes& to, int32_t value) { Put(to, &value, 4); }
}  // namespace

std::shared_ptr<SoundSheet> SoundSheet::Load(const std::string& path, const std::string& secondPath) {
    auto bytes = ReadFile(path);
    if (!bytes) {
        LogWarning(bytes.Error());
        return nullptr;
    }
    // A second file that cannot be read counts as empty, so a cue with data in it makes Read
    // refuse the whole sheet.
    Bytes second = secondPath.empty() ? Bytes() : ReadFile(secondPath).ValueOr({});
    return Read(std::move(*bytes), std::move(second), path);
}

std::shared_ptr<SoundSheet> SoundSheet::Read(Bytes bytes, Bytes second, const std::string& name) {
    auto sheet = std::make_shared<SoundSheet>();
    sheet->m_Name = name;
    sheet->m_Bytes = std::move(bytes);
    sheet->m_Second = std::move(second);
    try {
        Reader reader(sheet->m_Bytes, sheet->m_Name);
        if (reader.Ascii(4) != "CUES") reader.Fail("mark", "is no cue sheet");
        // The smallest cue takes 24 bytes: six fields of 4 bytes and an empty name.
        int32_t count = reader.Count(24, "cues");
        for (int32_t i = 0; i < count; ++i) {
            reader.Record("cue", i);
            Cue cue;
            cue.id = reader.Int32("id");
            cue.name = reader.Utf8(reader.Count(1, "name"), "name");
            int32_t flags = reader.Int32("flags");
            cue.loop = flags & LOOPS;
            cue.second = flags & IN_SECOND;
            cue.volume = reader.Float("volume");
            cue.offset = reader.Int32("offset");
            cue.length = reader.Int32("length");
            // Added in 64 bits, as two large int32 values could overflow. Use relies on this check
            // and cuts out the data without another.
            int64_t end = int64_t(cue.offset) + cue.length,
                    size = int64_t((cue.second ? sheet->m_Second : sheet->m_Bytes).size());
            if (cue.offset < 0 || cue.length < 0 || end > size) reader.Fail("data", "lie outside the file");
            sheet->m_Cues.push_back(std::move(cue));
        }
    } catch (const FormatError& e) {
        LogError(e.what());
        return nullptr;
    }
    return sheet;
}

Bytes SoundSheet::Write(const std::vector<std::pair<Cue, Bytes>>& cues) {
    // The offsets are written before the data, so the size of the head must be known first. A
    // single cue named "hit" gives 8 + 24 + 3 = 35, where its data begin.
    size_t head = 8;
    for (auto& [cue, data] : cues) head += 24 + cue.name.size();
    Bytes bytes{'C', 'U', 'E', 'S'};
    PutInt(bytes, int32_t(cues.size()));
    std::map<Bytes, size_t> places;  // several cues may have the same sound
    size_t end = head;
    for (auto& [cue, data] : cues) {
        // Equal data keep the place of their first cue, and `end` grows only for new data. Two
        // cues with the same 100 bytes share one offset and add 100 bytes, not 200.
        auto [place, added] = places.try_emplace(data, end);
        const size_t at = place->second;
        if (added) end += data.size();
        PutInt(bytes, cue.id);
        PutInt(bytes, int32_t(cue.name.size()));
        Put(bytes, cue.name.data(), cue.name.size());
        PutInt(bytes, cue.loop ? LOOPS : 0);
        Put(bytes, &cue.volume, 4);
        PutInt(bytes, int32_t(at));
        PutInt(bytes, int32_t(data.size()));
    }
    bytes.resize(end);
    for (auto& [data, at] : places) std::ranges::copy(data, bytes.begin() + int64_t(at));
    return bytes;
}

const SoundSheet::Cue* SoundSheet::Use(Cue* cue) {
    // Decoded once and then kept for later lookups. The decoder gets its own copy of the bytes, so
    // its job does not depend on the sheet staying alive.
    if (!cue->sound) {
        const Bytes& from = cue->second ? m_Second : m_Bytes;
        auto first = from.begin() + cue->offset;
        cue->sound = SoundData::Decode(Bytes(first, first + cue->length), m_Name + " " + cue->name);
    }
    return cue;
}

const SoundSheet::Cue* SoundSheet::Find(int32_t id) {
    for (auto& cue : m_Cues)
        if (cue.id == id) return Use(&cue);
    return nullptr;
}

const SoundSheet::Cue* SoundSheet::Find(std::string_view name) {
    for (auto& cue : m_Cues)
        if (cue.name == name) return Use(&cue);
    return nullptr;
}

std::string SoundSheet::NameOf(int32_t id) const {
    for (auto& cue : m_Cues)
        if (cue.id == id) return cue.name;
    return {};
}
