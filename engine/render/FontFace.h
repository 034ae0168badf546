#pragma once
#include "engine/base/Base.h"
#include "engine/render/Texture.h"

class FontFace;
using FontFacePtr = std::shared_ptr<FontFace>;

// Letters in grey, rows from the top down.
struct LetterImage {
    int32_t width = 0, height = 0;
    std::vector<uint8_t> coverage;
};

// A type face. Glyphs are drawn once for each size into one texture that all texts share.
class FontFace {
public:
    ~FontFace();
    // The standard face: Japanese and Latin. Always there; without any font file on the machine texts stay invisible.
    static const FontFacePtr& Standard();
    // None when the file cannot be read as a font.
    static FontFacePtr Load(const std::string& path, std::string name = {});

    const std::string& Name() const { return m_Name; }
    float Ascent(float size) const;
    float Descent(float size) const;  // positive, below the base line
    float LineHeight(float size) const;

    // One line in the standard face's bold letters, cut to what they cover. May be called from any thread.
    static LetterImage DrawLetters(std::string_view text, float pixels);

    static const TexturePtr& Atlas();
    // Grows when the texture had to be emptied or the scale changed: texts laid out before must be laid out again.
    static uint32_t AtlasVersion();
    // Glyphs are drawn for this many screen pixels a unit, so that they are sharp on every screen.
    static void SetPixelsPerUnit(float pixels);

    struct Data;
    Data& Work() { return *m_Data; }  // for the layout

private:
    FontFace();
    std::string m_Name;
    std::unique_ptr<Data> m_Data;
};
