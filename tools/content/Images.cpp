/*
 * Draws the banners and other pictures from their texts and writes them as PNG files, with the
 * game's characters between the shapes where a text asks for them. PackImageFile cuts such a
 * picture into layers at each character, lets VectorPicture read them as separate pictures and
 * puts them together again with Lay. PackImages decides for each text whether its pictures must be
 * drawn anew.
 */
#include <algorithm>
#include <map>

#include "engine/base/File.h"
#include "engine/base/Number.h"
#include "engine/base/Path.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/render/VectorPicture.h"
#include "tools/content/Content.h"
#include "tools/content/People.h"
#include "tools/content/Stamps.h"

// Besides the shapes of engine/render/VectorPicture.h a banner may show the game's characters:
//   person 1300019 600,300 0.4        number, where the feet stand, units for each hundredth of the figure's

namespace {
// The finished image is twice as large as the picture's own measures.
constexpr float PIXELS = 2;  // a unit

struct Standing {
    int32_t number;
    Vec2 feet;
    float scale;
};

// Over the picture, or only inside what is drawn there; its shadow is none of that.
void Lay(ImageData& image, const ImageData& over, bool inside) {
    for (size_t i = 0; i < std::min(image.pixels.size(), over.pixels.size()); ++i) {
        const Color below = image.pixels[i], above = over.pixels[i];
        const float sum = above.a + below.a * (1 - above.a);
        // The alpha below is kept. The figure begins to show above an alpha of 0.5 and shows fully
        // at 1; at 0.75 it has half its strength. So a faint shadow takes on nothing of it.
        if (inside)
            image.pixels[i] = Lerp(below, above, above.a * std::max(0.0f, 2 * below.a - 1)).WithAlpha(below.a);
        else if (sum > 0)
            image.pixels[i] = Lerp(below, above, above.a / sum).WithAlpha(sum);
    }
}

// What stands before a character, then he, then what comes after him, which is read as a further picture.
void PackImageFile(const std::string& file, const std::string& target, const People& people, bool isNew) {
    std::string shapes, head;
    std::map<size_t, Standing> standing;  // before which picture
    size_t count = 0;
    const std::string source = ReadSource(file);
    for (auto line : Lines(source)) {
        auto words = Split(Trim(line), ' ');
        std::erase(words, "");
        // `count` is the number of pictures begun so far, which has to agree with the order in
        // which VectorPicture::Read returns them.
        if (!words.empty() && words[0] == "picture") head = line, ++count;
        if (!words.empty() && words[0] == "person") {
            const auto place = words.size() == 4 ? Split(words[2], ',') : std::vector<std::string>();
            const auto number = place.size() == 2 ? ParseInt(words[1]) : std::nullopt;
            // Anything unreadable ends as a scale of 0 and is refused below, as is a character
            // before the first picture.
            const float scale = number ? ParseFloat(words[3], 0.0f) : 0;
            if (scale <= 0 || count == 0) throw FormatError(file + ": \"" + std::string(line) + "\" places nobody");
            // In the first picture the first character gets key 1, the place of the layer that
            // follows him. Repeating the head line opens that layer with the same name and size,
            // and as it replaces one line, line numbers stay right.
            standing[count++] = Standing{*number, {ParseFloat(place[0], 0.0f), ParseFloat(place[1], 0.0f)}, scale};
            shapes += head + "\n";
        } else {
            shapes += std::string(line) + "\n";
        }
    }
    const auto pictures = VectorPicture::Read(shapes, file);
    std::vector<size_t> firsts;
    for (size_t i = 0; i < pictures.size(); ++i) {
        // A layer behind a character is no file of its own; it is drawn with the first one of its
        // picture.
        if (standing.contains(i)) continue;
        const std::string picture = JoinPath(target, pictures[i].name + ".png");
        if (isNew || !FileExists(picture))
            firsts.push_back(i);
        else
            KeepResult(picture);
    }
    Parallel(firsts.size(), [&](size_t which) {
        size_t i = firsts[which];
        const auto& first = pictures[i];
        ImageData image = first.Draw(PIXELS);
        for (++i; standing.contains(i); ++i) {
            const auto& [number, feet, scale] = standing.at(i);
            const float pixels = scale * PIXELS, whole = 0.25f;  // so that no pixel is lost in rounding
            // The part of the figure to show, in its own measure with the feet at 0 and y up,
            // while the picture counts y down. With the feet at 600,300, a scale of 0.4 and a
            // height of 400, it begins at -1500, -250.
            const Rect part{-feet.x / scale, (feet.y - first.height) / scale,
                            (static_cast<float>(image.width) + whole) / pixels,
                            (static_cast<float>(image.height) + whole) / pixels};
            Lay(image, people.Still(number, part, pixels), true);
            Lay(image, pictures[i].Draw(PIXELS), false);
        }
        WriteResult(JoinPath(target, first.name + ".png"), EncodePng(image));
    });
}
}  // namespace

void PackImages(const std::string& from, const std::string& to) {
    const std::string target(FolderOf(to)), peopleFolder = JoinPath(FolderOf(from), "people");
    const People people(peopleFolder);
    // All sources of the characters count towards each file's stamp, so a changed figure makes
    // every picture new, even those without one.
    const std::string looks = Stamps::Sources(peopleFolder);
    Stamps stamps(JoinPath(target, "images.stamps"), JoinPath(FolderOf(FolderOf(from)), "tools/content"));
    for (auto& file : ListFiles(from))
        PackImageFile(file, JoinPath(target, "data/Image"), people,
                      stamps.IsNew(std::string(FileName(file)), looks + ReadSource(file)));
    // Reached only when all files went through; an error before skips it.
    stamps.Keep();
}
