/*
 * Reads the text of a film into timed acts and paints each of its frames from them. Read goes
 * through the lines, calls itself for included files and turns the lines it does not know into
 * sprites. ReadAct rolls all the dice while reading, so that a frame later depends on nothing but
 * its number. Draw begins with a black picture and passes it from act to act: DrawAct finds where
 * the living copies are at that second, DrawSprite blends them in. The stage counts in pixels with
 * y down, so rows are flipped when they come from an ImageData and when they go into one.
 */
#include "tools/content/FilmStage.h"

#include <algorithm>
#include <random>

#include "engine/base/Number.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"

namespace {
constexpr float SHAKE_SEC = 0.35f, DEGREE = 3.14159265f / 180;
// A name's place in this list is its eValue, which ReadAct uses as the index into an act's values,
// so both must keep the same order.
constexpr std::array<std::string_view, 11> VALUE_NAMES{"x",    "y",    "away",  "angle", "turn", "size",
                                                       "wide", "tall", "alpha", "sway",  "fall"};

[[noreturn]] void Fail(const std::string& place, const std::string& why) { throw FormatError(place + ": " + why); }
float Number(const std::string& word, const std::string& place) {
    auto value = ParseFloat(word);
    if (!value) Fail(place, "\"" + word + "\" is no number");
    return *value;
}
}  // namespace

// Where a sprite's pixels come to lie: its middle, and the way from one of its pixels to the next, across and down.
struct FilmStage::Matrix {
    Vec2 middle, across, down;
    float alpha = 1;
    // Adds to what lies below instead of covering it.
    bool light = false;
};

FilmStage::FilmStage(const std::string& text, const std::string& file,
                     const std::function<std::string(const std::string&)>& other)
    : m_Other(other) {
    Read(text, file, 0);
    if (m_Film.frames < 1) Fail(file, "a film begins with its size, frames a second and seconds");
    // Only now can a picture be called missing: an act of an included file may show one that the
    // including file draws.
    for (auto& act : m_Acts)
        if (!act.sprite) Fail(act.place, "there is no picture \"" + act.picture + "\"");
}

// `from` is the second of the whole film at which this file's own time begins; it is added to the
// times read here and handed on to included files. Pictures are drawn after the last line, so an
// act may stand above the picture it shows.
void FilmStage::Read(const std::string& text, const std::string& file, float from) {
    std::string pictures;  // the lines that describe them, each in its place
    const size_t firstAct = m_Acts.size();
    int32_t number = 0;
    for (auto source : Lines(text)) {
        // A comment needs a space on both sides of its #, or the # at the very start of the line;
        // any other # stays part of the text.
        std::string line(source.substr(0, source.starts_with("#") ? 0 : std::min(source.size(), source.find(" # "))));
        const std::string place = file + ":" + ToText(++number);
        // With 40 set for W, "x=$W>90" becomes "x=40>90". This happens before the line is split,
        // so a value of several words gives several words. It also happens before "set" stores
        // anything, so stored values hold no $ themselves.
        for (size_t at; (at = line.find('$')) != line.npos;) {
            const size_t end = std::min(line.size(), line.find_first_of(" ,>.=-", at));
            auto value = m_Set.find(line.substr(at + 1, end - at - 1));
            if (value == m_Set.end()) Fail(place, "nothing is set for \"" + line.substr(at, end - at) + "\"");
            line.replace(at, end - at, value->second);
        }
        Words words = Split(line, ' ');
        std::erase(words, "");
        const std::string name = words.empty() ? "" : words[0];
        const auto needs = [&](size_t count) {
            if (words.size() < count) Fail(place, "something is missing at the end");
        };
        const auto rest = [&](size_t first) {
            std::string joined;
            for (size_t i = first; i < words.size(); ++i) joined += (i > first ? " " : "") + words[i];
            return joined;
        };
        // Words that belong to the film itself. Any other line is taken as part of a picture, so a
        // misspelt word is left to VectorPicture::Read.
        const bool own = name == "film" || name == "set" || name == "include" || name == "cue" || name == "sound" ||
                         name == "shake" || name == "show";
        // A line that is no picture's leaves an empty one behind, which keeps the line numbers the
        // same as in the file.
        pictures += (own ? "" : line) + "\n";
        if (name == "film") {
            needs(5);
            // The size has to be known before a "show" line without x or y, as ReadAct takes the
            // middle of the stage from it.
            m_Film.width = ToInt(Number(words[1], place)), m_Film.height = ToInt(Number(words[2], place));
            m_Film.perSecond = ToInt(Number(words[3], place));
            m_Film.frames = ToInt(Number(words[4], place) * static_cast<float>(m_Film.perSecond));
            if (m_Film.width < 2 || m_Film.height < 2 || m_Film.width > 1920 || m_Film.height > 1080 ||
                m_Film.width % 2 || m_Film.height % 2 || m_Film.perSecond < 1 || m_Film.perSecond > 60)
                Fail(place, "no film has that size");
        } else if (name == "set") {
            needs(3);
            m_Set.try_emplace(words[1], rest(2));  // whoever includes a file says it first
        } else if (name == "include") {
            needs(2);
            // An include with values of its own, as in "include a.txt 2 W=40", sets them for that
            // file alone: afterwards everything is as before, including what the file set itself.
            // Without such values, what the file sets stays set for the lines that follow.
            const auto before = m_Set;
            const float later = words.size() > 2 ? Number(words[2], place) : 0;
            for (size_t i = 3; i < words.size(); ++i) {
                // A word without "=" sets an empty value.
                const size_t equals = std::min(words[i].find('='), words[i].size());
                m_Set[words[i].substr(0, equals)] = words[i].substr(std::min(equals + 1, words[i].size()));
            }
            // Counts the files open at this moment, not those read so far; the ninth inside one
            // another is refused, which ends a circle.
            if (++m_Depth > 8) Fail(place, "files include each other");
            Read(m_Other(words[1]), words[1], from + later);
            --m_Depth;
            if (words.size() > 3) m_Set = before;
        } else if (name == "cue") {
            needs(3);
            // Cues, shakes and acts add their own second to `from`; a sound has none on its line
            // and starts where its file does.
            m_Film.cues.push_back({static_cast<double>(from + Number(words[1], place)), rest(2)});
        } else if (name == "sound") {
            needs(3);
            m_Sounds.emplace_back(from, rest(1));
        } else if (name == "shake") {
            needs(3);
            m_Shakes.emplace_back(from + Number(words[1], place), Number(words[2], place));
        } else if (name == "show") {
            needs(4);
            ReadAct(words, place, from);
        }
    }
    for (auto& picture : VectorPicture::Read(pictures, file)) {
        // One pixel for each unit, so a size of 1 in an act shows the picture as large as it was
        // drawn.
        const ImageData image = picture.Draw(1);
        auto sprite = std::make_shared<Sprite>(image.width, image.height);
        // The image has its lowest row first, the sprite its highest. Colours are multiplied by
        // their alpha here so that DrawSprite can mix neighbouring pixels without a clear one's
        // colour showing at the edges.
        for (int32_t y = image.height - 1; y >= 0; --y)
            for (int32_t x = 0; x < image.width; ++x) {
                const Color c = image.pixels[static_cast<size_t>(y * image.width + x)];
                sprite->pixels.push_back({c.r * c.a, c.g * c.a, c.b * c.a, c.a});
            }
        // A later picture of the same name takes the place of the earlier one for acts that have
        // no sprite yet; acts that have one keep theirs.
        m_Sprites[picture.name] = std::move(sprite);
    }
    // From firstAct on lie the acts of this file and of all it included. Included files were
    // through with their own pictures first, so those win over pictures of the same name here.
    for (size_t i = firstAct; i < m_Acts.size(); ++i)  // what is still missing may come from the including file
        if (auto sprite = m_Sprites.find(m_Acts[i].picture); sprite != m_Sprites.end() && !m_Acts[i].sprite)
            m_Acts[i].sprite = sprite->second;
}

// Turns a "show" line into an act with all its copies. Words 1 to 3 are the picture, the begin and
// the end; the rest are name=value in any order, where a later one replaces an earlier one of the
// same name.
void FilmStage::ReadAct(const Words& words, const std::string& place, float from) {
    // "10..20" is a range from which each copy takes its own value; "10" alone has both ends the
    // same.
    const auto range = [&](const std::string& word) {
        const size_t dots = word.find("..");
        const float low = Number(word.substr(0, dots), place);
        return Range{low, dots == word.npos ? low : Number(word.substr(dots + 2), place)};
    };
    Act act{.picture = words[1], .place = place};
    const float begin = from + Number(words[2], place), end = from + Number(words[3], place);
    int32_t times = 1;
    Range life;
    // What is not written stays at the middle of the stage, at full size and fully visible. The
    // other values have no points, which DrawAct reads as 0.
    act.values[X] = {{static_cast<float>(m_Film.width) / 2, static_cast<float>(m_Film.width) / 2}};
    act.values[Y] = {{static_cast<float>(m_Film.height) / 2, static_cast<float>(m_Film.height) / 2}};
    for (eValue value : {SIZE, WIDE, TALL, ALPHA}) act.values[value] = {{1, 1}};
    for (size_t i = 4; i < words.size(); ++i) {
        const size_t equals = std::min(words[i].find('='), words[i].size());
        const std::string name = words[i].substr(0, equals),
                          value = equals < words[i].size() ? words[i].substr(equals + 1) : "";
        if (auto known = std::ranges::find(VALUE_NAMES, name); known != VALUE_NAMES.end()) {
            auto& points = act.values[static_cast<size_t>(known - VALUE_NAMES.begin())];
            // Written points replace the default. "x=0>50..80>100" has three, the middle one a
            // range.
            points.clear();
            for (auto& point : Split(value, '>')) points.push_back(range(point));
        } else if (name == "times") {
            times = std::clamp(ToInt(Number(value, place)), 1, 2000);
        } else if (name == "life") {
            life = range(value);
        } else if (name == "ease") {
            act.ease = std::max(Number(value, place), 0.1f);
        } else if (name == "light") {
            act.light = true;
        } else if (name == "outwards") {
            act.outwards = true;
        } else {
            Fail(place, "\"" + words[i] + "\" means nothing here");
        }
    }
    // Seeded by the act's place in the film, so the same text gives the same film each time. An
    // act put in before others changes the dice of those behind it. So does another order of the
    // rolls below.
    std::mt19937 random(static_cast<uint32_t>(m_Acts.size() + 1));
    // 24 bits fit a float exactly, so the result is at least 0 and stays below 1. The standard's
    // distributions may give other numbers with another library.
    const auto dice = [&] { return static_cast<float>(random() >> 8) / (1 << 24); };
    for (int32_t i = 0; i < times; ++i) {
        Copy copy{begin, end, {}};
        if (life.high > 0) {  // they begin one after the other
            // Each copy has an equal share of the time and begins somewhere within it: with 5
            // copies from second 0 to 10, copy 2 begins between 4 and 6. It lives on for its own
            // life, even past the act's end. Without a life all copies last from begin to end.
            copy.begin = begin + (end - begin) * (static_cast<float>(i) + dice()) / static_cast<float>(times);
            copy.end = copy.begin + life.low + (life.high - life.low) * dice();
        }
        for (float& value : copy.dice) value = dice();
        act.copies.push_back(copy);
    }
    m_Acts.push_back(std::move(act));
}

ImageData FilmStage::Draw(int32_t frame) const {
    const float second = static_cast<float>(frame) / static_cast<float>(m_Film.perSecond);
    Vec2 shake;
    for (auto [begin, far] : m_Shakes) {
        // Falls from 1 to 0 while the shake lasts; above 1 it has not begun yet. Shakes that
        // overlap add up.
        const float rest = 1 - (second - begin) / SHAKE_SEC;
        if (rest <= 0 || rest > 1) continue;
        const float angle = static_cast<float>(frame) * 2.4f;  // never twice the same way
        shake = shake + Vec2{std::sin(angle), std::cos(angle)} * (far * rest);
    }
    // Opaque black, and it stays opaque. Acts are painted in the order they were read, so later
    // ones lie on top.
    std::vector<Color> picture(static_cast<size_t>(m_Film.width * m_Film.height), Color{0, 0, 0, 1});
    for (auto& act : m_Acts) DrawAct(act, second, shake, picture);
    ImageData image{m_Film.width, m_Film.height, std::vector<Color32>(picture.size())};
    for (int32_t y = 0; y < image.height; ++y)
        for (int32_t x = 0; x < image.width; ++x) {
            const Color& c = picture[static_cast<size_t>(y * image.width + x)];
            // Light adds up past 1, so it is cut off only here, after all acts are in.
            const auto byte = [](float part) { return static_cast<uint8_t>(std::min(part, 1.0f) * 255 + 0.5f); };
            image.pixels[static_cast<size_t>((image.height - 1 - y) * image.width + x)] =
                Color32(byte(c.r), byte(c.g), byte(c.b), 255);
        }
    return image;
}

void FilmStage::DrawAct(const Act& act, float second, Vec2 shake, std::vector<Color>& picture) const {
    for (auto& copy : act.copies) {
        // The end itself is excluded, so a copy that begins where another ends does not meet it in
        // one frame. It also means that end lies after begin for whatever gets past here, and the
        // division below is never by zero.
        if (second < copy.begin || second >= copy.end) continue;
        // How far the copy has come, from 0 to 1. Halfway through its life an ease of 2 gives 1 -
        // 0.5 * 0.5 = 0.75.
        const float life = second - copy.begin, part = 1 - std::pow(1 - life / (copy.end - copy.begin), act.ease);
        // The value at this moment, between the two points around it: with three points a part of
        // 0.75 is at 1.5, halfway from the second to the third. One roll serves all points of a
        // value, so a copy with 0.5 goes through the middle of each range.
        const auto value = [&](eValue which) {
            const auto& points = act.values[which];
            if (points.empty()) return 0.0f;
            const float at = part * static_cast<float>(points.size() - 1);
            const size_t before = std::min(static_cast<size_t>(at), points.size() - 1),
                         after = std::min(before + 1, points.size() - 1);
            const auto of = [&](const Range& range) { return range.low + (range.high - range.low) * copy.dice[which]; };
            return of(points[before]) + (of(points[after]) - of(points[before])) * (at - static_cast<float>(before));
        };
        const float angle = value(ANGLE) * DEGREE, away = value(AWAY);
        // An angle of 0 points up and 90 to the right. With "outwards" the sprite's upper side
        // points the way it is moved by `away`.
        const float turn = value(TURN) * DEGREE + (act.outwards ? angle : 0);
        const Vec2 right{std::cos(turn), std::sin(turn)};
        const float size = value(SIZE), wide = size * value(WIDE), tall = size * value(TALL);
        // Goes by seconds, not by the eased part: one swing takes about 2.1 seconds. The roll also
        // shifts the start by up to 6 of the circle's 6.28, so copies do not swing in step.
        const float swing = value(SWAY) * std::sin(life * 3 + copy.dice[SWAY] * 6);
        // `fall` is a speed gained each second: 200 brings a copy 400 pixels lower after 2
        // seconds.
        const Vec2 middle{value(X) + away * std::sin(angle) + swing,
                          value(Y) - away * std::cos(angle) + value(FALL) * life * life / 2};
        DrawSprite(*act.sprite, {middle + shake, right * wide, Vec2{-right.y, right.x} * tall, value(ALPHA), act.light},
                   picture);
    }
}

// Goes through the stage's pixels and asks for each where it lies in the sprite, so turning or
// enlarging leaves no holes.
void FilmStage::DrawSprite(const Sprite& sprite, const Matrix& matrix, std::vector<Color>& picture) const {
    const auto [middle, across, down, alpha, light] = matrix;
    // The stage area one sprite pixel covers, negative when mirrored. Close to 0 the sprite is
    // only a line and the way back into it would divide by nothing.
    const float area = across.x * down.y - across.y * down.x;
    if (alpha <= 0 || std::abs(area) < 1e-4f) return;
    const auto w = static_cast<float>(sprite.width), h = static_cast<float>(sprite.height);
    // Half the height of the turned sprite, which limits the rows to look at; the stage's edges
    // limit them further.
    const float reach = (std::abs(across.y) * w + std::abs(down.y) * h) / 2;
    const int32_t top = std::max(ToInt(middle.y - reach), 0),
                  bottom = std::min(ToInt(middle.y + reach) + 2, m_Film.height);
    // The sprite's own place, and how it changes from one pixel of the row to the next.
    const Vec2 step{down.y / area, -across.y / area};
    for (int32_t y = top; y < bottom; ++y) {
        // Counted from the middle of the row's first pixel, relative to the sprite's middle. At
        // double size without a turn, `step` is 0.5 across and 0 down.
        const Vec2 from{0.5f - middle.x, static_cast<float>(y) + 0.5f - middle.y};
        const Vec2 start{(from.x * down.y - from.y * down.x) / area + w / 2,
                         (from.y * across.x - from.x * across.y) / area + h / 2};
        float first = 0, last = static_cast<float>(m_Film.width);  // where the row lies inside the sprite
        for (auto [at, by, size] : {std::tuple{start.x, step.x, w}, {start.y, step.y, h}}) {
            // The row runs along this side of the sprite, so it lies inside as a whole or not at
            // all; -1 leaves the loop below empty.
            if (std::abs(by) < 1e-6f) {
                if (at < 0 || at >= size) last = -1;
                continue;
            }
            // Where the row crosses the two opposite edges. A negative step meets them the other
            // way round, hence min and max. What both directions and the stage have in common is
            // left, so no pixel outside the picture is written.
            const float one = -at / by, other = (size - at) / by;
            first = std::max(first, std::min(one, other)), last = std::min(last, std::max(one, other));
        }
        for (int32_t x = ToInt(std::ceil(first)); static_cast<float>(x) < last; ++x) {
            // Half a pixel back, as a sprite pixel's colour belongs to its middle. The four around
            // the place are mixed; at the last column or row the step to the neighbour is 0 and
            // the edge pixel counts twice.
            const float u = start.x + step.x * static_cast<float>(x) - 0.5f,
                        v = start.y + step.y * static_cast<float>(x) - 0.5f;
            const int32_t left = std::clamp(ToInt(u), 0, sprite.width - 1),
                          upper = std::clamp(ToInt(v), 0, sprite.height - 1), next = left + 1 < sprite.width ? 1 : 0,
                          under = upper + 1 < sprite.height ? sprite.width : 0;
            const float fu = std::clamp(u - static_cast<float>(left), 0.0f, 1.0f),
                        fv = std::clamp(v - static_cast<float>(upper), 0.0f, 1.0f);
            const Color* texel = &sprite.pixels[static_cast<size_t>(upper * sprite.width + left)];
            const Color c = Lerp(Lerp(texel[0], texel[next], fu), Lerp(texel[under], texel[under + next], fu), fv);
            if (c.a <= 0) continue;
            Color& pixel = picture[static_cast<size_t>(y * m_Film.width + x)];
            // The colours hold their alpha already, so only the copy's is multiplied in. At 0.5
            // each, 0.75 of what is below remains.
            const float rest = light ? 1 : 1 - c.a * alpha;
            pixel = {pixel.r * rest + c.r * alpha, pixel.g * rest + c.g * alpha, pixel.b * rest + c.b * alpha, 1};
        }
    }
}
