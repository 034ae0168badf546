#pragma once
#include <array>
#include <map>

#include "engine/render/VectorPicture.h"
#include "engine/sound/FilmFile.h"

// A film as it is written: pictures, and how they move over a stage. docs/films.md tells the words.
class FilmStage {
public:
    // `other` reads what another file says that this one includes. Raises FormatError.
    FilmStage(const std::string& text, const std::string& file,
              const std::function<std::string(const std::string& name)>& other);
    ImageData Draw(int32_t frame) const;

    FilmFile m_Film;                                      // without its sound
    std::vector<std::pair<float, std::string>> m_Sounds;  // notes, as in the texts of sounds, from that second on

private:
    enum eValue { X, Y, AWAY, ANGLE, TURN, SIZE, WIDE, TALL, ALPHA, SWAY, FALL, VALUES };
    struct Range {
        float low = 0, high = 0;
    };
    struct Copy {
        float begin = 0, end = 0;
        std::array<float, VALUES> dice{};  // where it lies in each range
    };
    struct Sprite {
        Sprite(int32_t w, int32_t h) : width(w), height(h) {}
        int32_t width, height;
        std::vector<Color> pixels;  // from the top down, colours times their alpha
    };
    struct Act {
        std::string picture, place;
        std::shared_ptr<const Sprite> sprite;
        std::array<std::vector<Range>, VALUES> values;  // evenly spread over a copy's life
        std::vector<Copy> copies;
        float ease = 1;  // above 1: fast at first, slow at the end
        bool light = false, outwards = false;
    };
    struct Matrix;
    using Words = std::vector<std::string>;
    void Read(const std::string& text, const std::string& file, float from);
    void ReadAct(const Words& words, const std::string& place, float from);
    void DrawAct(const Act& act, float second, Vec2 shake, std::vector<Color>& picture) const;
    void DrawSprite(const Sprite& sprite, const Matrix& matrix, std::vector<Color>& picture) const;

    std::function<std::string(const std::string&)> m_Other;
    int32_t m_Depth = 0;
    std::map<std::string, std::string> m_Set;  // what stands for $NAME
    std::map<std::string, std::shared_ptr<const Sprite>> m_Sprites;
    std::vector<Act> m_Acts;
    std::vector<std::pair<float, float>> m_Shakes;  // when, and how far
};
