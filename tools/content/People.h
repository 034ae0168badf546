#pragma once
#include <functional>
#include <map>

#include "engine/base/Bytes.h"
#include "tools/content/Drawing.h"

// The game's characters, put together from the parts and colours that stand in content/people (docs/models.md).
class People {
public:
    explicit People(const std::string& folder);  // raises FormatError
    // What a ".model" is made of; `pixels` for each hundredth of a unit.
    struct Figure {
        std::string model;  // JSON
        Bytes picture;      // PNG
    };
    Figure Draw(int32_t number, float pixels) const;
    Bytes Model(int32_t number, float pixels) const;  // the bytes of a ".model"
    // A part of the figure as it stands at rest: hundredths of a unit, y up from the feet.
    ImageData Still(int32_t number, const Rect& part, float pixels) const;
    // The same as shapes of a VectorPicture, without soft shadows: where the feet stand, units for each hundredth of
    // the figure's, and the lowest line that is shown.
    std::string Shapes(int32_t number, Vec2 feet, float scale, float lowest) const;
    // Pictures with their lines "person NUMBER X,Y SCALE [LOWEST]" replaced by such shapes.
    std::string Drawn(const std::string& pictures, const std::string& file) const;
    ImageData Portrait(int32_t number, int32_t size) const;  // head and shoulders, square
    ImageData Card(int32_t number, int32_t width) const;     // upright, on a ground in the figure's colours

private:
    // What is seen of him at rest, from the back to the front.
    void ForSeen(int32_t number, const std::function<void(const Drawing& drawing, bool mirrored)>& act) const;
    struct Bone {
        std::string name, parent;
        Vec2 place;
    };
    struct Slot {
        std::string name, bone, mirrors;  // shows the picture of another slot from the other side
        bool hidden = false;
    };
    struct Face {
        std::string name;
        std::map<std::string, std::string> keys;  // slot -> key
    };
    struct Track {
        std::string bone, kind;
        std::vector<std::array<float, 3>> keys;  // time and values
    };
    struct Clip {
        std::vector<std::string> names;
        float length = 0;
        std::vector<Track> tracks;
    };
    struct Line {  // of a part: colours are not known yet
        std::string slot, key, place;
        std::vector<std::string> words;
    };
    struct Person {
        std::map<std::string, Color> colors;
        std::vector<std::string> parts;
        std::map<std::string, float> turns;                               // of bones, in every movement
        std::map<std::pair<std::string, std::string>, Drawing> drawings;  // by slot and key
    };

    void Read(const std::string& file);
    void ReadClip(std::vector<std::string> words);
    const Person& Find(int32_t number) const;
    void Add(Drawing& drawing, const Line& line, const Person& person) const;
    Color ColorOf(const std::string& word, const Person& person) const;
    const Bone& BoneOf(const std::string& name) const;
    [[noreturn]] void Fail(const std::string& why) const;

    std::string m_Place;  // while reading
    std::vector<Bone> m_Bones;
    std::vector<Slot> m_Slots;
    std::vector<Face> m_Faces;
    std::vector<Clip> m_Clips;
    std::map<std::string, std::vector<Line>> m_Parts;
    std::map<std::string, Color> m_Usual;  // colours of everybody who has no own
    std::map<int32_t, Person> m_People;
};
