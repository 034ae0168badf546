#include "engine/render/VectorPicture.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <numeric>

#include "engine/base/Number.h"
#include "engine/base/Reader.h"
#include "engine/base/Text.h"
#include "engine/render/FontFace.h"

namespace {

struct Line {
    std::vector<std::string> words;
    size_t next = 0;
    std::string place;  // for messages

    [[noreturn]] void Fail(const std::string& why) const { throw FormatError(place + ": " + why); }
    bool IsEnd() const { return next >= words.size(); }
    const std::string& Word() {
        if (IsEnd()) Fail("something is missing at the end");
        return words[next++];
    }
    float Number() {
        auto& word = Word();
        auto value = ParseFloat(word);
        if (!value) Fail("\"" + word + "\" is no number");
        return *value;
    }
    Vec2 Point() {  // "x,y" or two numbers
        auto& word = Word();
        auto comma = word.find(',');
        auto x = ParseFloat(word.substr(0, comma));
        if (!x) Fail("\"" + word + "\" is no point");
        if (comma == std::string::npos) return {*x, Number()};
        auto y = ParseFloat(word.substr(comma + 1));
        if (!y) Fail("\"" + word + "\" is no point");
        return {*x, *y};
    }
    bool IsColor() const { return !IsEnd() && words[next][0] == '#'; }
    ::Color Color() {
        auto& word = Word();
        auto value = word.size() == 7 || word.size() == 9 ? ParseHex(std::string_view(word).substr(1)) : std::nullopt;
        if (word[0] != '#' || !value) Fail("\"" + word + "\" is no colour");
        uint32_t v = word.size() == 7 ? *value << 8 | 255 : *value;
        return Color32(uint8_t(v >> 24), uint8_t(v >> 16), uint8_t(v >> 8), uint8_t(v));
    }
};

VectorPicture::Shape ReadShape(Line& line) {
    using Shape = VectorPicture::Shape;
    Shape shape;
    auto& kind = line.Word();
    if (kind == "rect") {
        shape.kind = Shape::RECT;
        shape.points = {line.Point(), line.Point()};
    } else if (kind == "circle") {
        shape.kind = Shape::CIRCLE;
        shape.points = {line.Point()};
        shape.radius = line.Number();
    } else if (kind == "poly" || kind == "line") {
        shape.kind = kind == "poly" ? Shape::POLY : Shape::LINE;
        auto more = [&](const char* what) { return !line.IsEnd() && Contains(line.words[line.next], what); };
        do {
            shape.outlines.push_back(shape.points.size());
            while (more(",")) shape.points.push_back(line.Point());
            if (shape.points.size() - shape.outlines.back() < (kind == "poly" ? 3 : 2)) line.Fail("too few points");
        } while (kind == "poly" && more("/") && line.Word() == "/");
    } else if (kind == "text") {
        shape.kind = Shape::TEXT;
        shape.points = {line.Point()};
        shape.text = line.Word();
    } else if (kind == "star") {
        shape.kind = Shape::POLY;
        Vec2 centre = line.Point();
        float outer = line.Number(), inner = line.Number();
        int count = std::clamp(ToInt(line.Number()), 2, 64);
        for (int i = 0; i < 2 * count; ++i) {
            float angle = 3.14159265f * float(i) / float(count), r = i % 2 ? inner : outer;
            shape.points.push_back({centre.x + r * std::sin(angle), centre.y - r * std::cos(angle)});
        }
    } else {
        line.Fail("there is no shape \"" + kind + "\"");
    }
    while (!line.IsEnd()) {
        auto& word = line.Word();
        if (word == "r" || word == "size")
            shape.radius = line.Number();
        else if (word == "width")
            shape.radius = line.Number() / 2;
        else if (word == "blur")
            shape.blur = line.Number();
        else if (word == "stroke")
            shape.strokeWidth = line.Number(), shape.stroke = line.Color();
        else if (word == "fill")
            shape.top = line.Color(), shape.bottom = line.IsColor() ? line.Color() : shape.top;
        else
            line.Fail("\"" + word + "\" means nothing here");
    }
    return shape;
}

float ToSegmentSquared(Vec2 p, Vec2 a, Vec2 b) {
    Vec2 along = b - a, from = p - a;
    float length = along.x * along.x + along.y * along.y;
    float t = length > 0 ? std::clamp((from.x * along.x + from.y * along.y) / length, 0.0f, 1.0f) : 0;
    Vec2 way = from - along * t;
    return way.x * way.x + way.y * way.y;
}

// How much of a pixel lies inside, for a distance in pixels.
float Coverage(float distance, float blur) {
    float t = std::clamp(0.5f - distance / std::max(blur, 1.0f), 0.0f, 1.0f);
    return blur > 1 ? t * t * (3 - 2 * t) : t;
}

void Over(Color& below, const Color& c, float coverage) {
    float a = c.a * coverage, rest = below.a * (1 - a), sum = a + rest;
    if (sum <= 0) return;
    below = {(c.r * a + below.r * rest) / sum, (c.g * a + below.g * rest) / sum, (c.b * a + below.b * rest) / sum, sum};
}

// Letters come from the type face; a stroke widens them.
void DrawText(const VectorPicture::Shape& shape, float scale, std::vector<Color>& pixels, int width, int height) {
    const LetterImage letters = FontFace::DrawLetters(shape.text, shape.radius * scale);
    const int rim = ToInt(std::ceil(shape.strokeWidth * scale)), w = letters.width + 2 * rim;
    const int h = letters.height + 2 * rim;
    const int left = ToInt(shape.points[0].x * scale) - w / 2, top = ToInt(shape.points[0].y * scale) - h / 2;
    const auto at = [&](int x, int y) {
        bool inside = x >= 0 && y >= 0 && x < letters.width && y < letters.height;
        return inside ? float(letters.coverage[size_t(y) * size_t(letters.width) + size_t(x)]) / 255 : 0;
    };
    std::vector<std::pair<int, float>> disc;  // where a pixel's rim lies from it, and how strong it is there
    for (int dy = -rim; dy <= rim; ++dy)
        for (int dx = -rim; dx <= rim; ++dx) {
            const float reach = shape.strokeWidth * scale + 0.5f - Vec2{float(dx), float(dy)}.Length();
            if (rim && reach > 0) disc.emplace_back(dy * w + dx, std::min(reach, 1.0f));
        }
    std::vector<float> around(size_t(w) * size_t(h));
    for (int y = 0; rim && y < letters.height; ++y)
        for (int x = 0; x < letters.width; ++x) {
            const float ink = at(x, y);
            if (ink <= 0) continue;
            const ptrdiff_t here = ptrdiff_t(y + rim) * w + x + rim;
            if (std::min({ink, at(x - 1, y), at(x + 1, y), at(x, y - 1), at(x, y + 1)}) >= 1) {
                around[size_t(here)] = 1;  // inside a letter; its edge makes the rim
                continue;
            }
            for (auto [place, reach] : disc) {
                float& rimmed = around[size_t(here + place)];
                rimmed = std::max(rimmed, reach * ink);
            }
        }
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) {
            const int px = left + x, py = top + y;
            if (px < 0 || py < 0 || px >= width || py >= height) continue;
            Color& pixel = pixels[size_t(py) * size_t(width) + size_t(px)];
            if (float rimmed = around[size_t(y) * size_t(w) + size_t(x)]; rimmed > 0) Over(pixel, shape.stroke, rimmed);
            if (float fill = at(x - rim, y - rim); fill > 0)
                Over(pixel, Lerp(shape.top, shape.bottom, float(y - rim) / float(std::max(letters.height, 1))), fill);
        }
}

// Colours run on under transparent pixels, so that a stretched picture has no dark rim.
void SpreadColors(std::vector<Color>& pixels, int width, int height) {
    const auto w = size_t(width);
    std::vector<uint8_t> colored(w * size_t(height + 2)), column(w + 2);  // with a row more above and below
    for (int pass = 0; pass < 2; ++pass) {
        for (size_t i = 0; i < pixels.size(); ++i) colored[w + i] = pixels[i].a > 0 || pixels[i].r > 0;
        for (int y = 0; y < height; ++y) {
            const uint8_t *above = &colored[w * size_t(y)], *here = above + w, *below = here + w;
            for (size_t x = 0; x < w; ++x) column[x + 1] = above[x] | here[x] | below[x];
            for (int x = 0; x < width; ++x) {
                if (here[x] || !(column[size_t(x)] | column[size_t(x) + 1] | column[size_t(x) + 2])) continue;
                Vec3 sum;
                float count = 0;
                for (int ny = std::max(y - 1, 0); ny <= std::min(y + 1, height - 1); ++ny)
                    for (int nx = std::max(x - 1, 0); nx <= std::min(x + 1, width - 1); ++nx) {
                        const size_t place = size_t(ny) * w + size_t(nx);
                        if (!colored[w + place]) continue;
                        sum += {pixels[place].r, pixels[place].g, pixels[place].b}, ++count;
                    }
                pixels[size_t(y) * w + size_t(x)] = {sum.x / count, sum.y / count, sum.z / count, 0};
            }
        }
    }
}
}  // namespace

float VectorPicture::Shape::Distance(Vec2 p) const {
    switch (kind) {
        case RECT: {
            Vec2 half = points[1] * 0.5f, q = p - points[0] - half;
            float r = std::min({radius, half.x, half.y});
            Vec2 d{std::abs(q.x) - half.x + r, std::abs(q.y) - half.y + r};
            return Vec2{std::max(d.x, 0.0f), std::max(d.y, 0.0f)}.Length() + std::min(std::max(d.x, d.y), 0.0f) - r;
        }
        case CIRCLE:
            return (p - points[0]).Length() - radius;
        case LINE: {
            float best = 1e18f;
            for (size_t i = 1; i < points.size(); ++i)
                best = std::min(best, ToSegmentSquared(p, points[i - 1], points[i]));
            return std::sqrt(best) - radius;
        }
        case POLY: {
            float best = 1e18f;
            bool inside = false;
            for (size_t k = 0; k < std::max<size_t>(outlines.size(), 1); ++k) {
                size_t first = outlines.empty() ? 0 : outlines[k];
                size_t end = k + 1 < outlines.size() ? outlines[k + 1] : points.size();
                for (size_t i = first, j = end - 1; i < end; j = i++) {
                    Vec2 a = points[i], b = points[j];
                    best = std::min(best, ToSegmentSquared(p, a, b));
                    if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x)
                        inside = !inside;
                }
            }
            best = std::sqrt(best);
            return (inside ? -best : best) - radius;
        }
        case TEXT:
            break;
    }
    return 0;
}

Rect VectorPicture::Shape::Bounds() const {
    Vec2 low = points[0], high = points[0];
    if (kind == RECT)
        high = points[0] + points[1];
    else
        for (Vec2 p : points)
            low = {std::min(low.x, p.x), std::min(low.y, p.y)}, high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    float out = (kind == RECT ? 0 : radius) + strokeWidth + blur + 1;
    return {low.x - out, low.y - out, high.x - low.x + 2 * out, high.y - low.y + 2 * out};
}

std::vector<VectorPicture> VectorPicture::Read(std::string_view text, std::string_view file) {
    std::vector<VectorPicture> pictures;
    size_t first = 0;  // that the next shape belongs to
    int32_t number = 0;
    for (auto source : Lines(text)) {
        ++number;
        Line line;
        line.place = std::string(file) + ":" + ToText(number);
        for (auto& word : Split(source, ' '))
            if (auto bare = Trim(word); !bare.empty()) line.words.push_back(std::move(bare));
        if (line.words.empty() || line.words[0] == "#") continue;
        bool digits = line.words[0] == "digits";
        if (!digits && line.words[0] != "picture") {
            if (pictures.empty()) line.Fail("a shape before the first picture");
            auto shape = ReadShape(line);
            for (size_t i = first; i < pictures.size(); ++i) {
                pictures[i].shapes.push_back(shape);
                if (shape.text == "#") pictures[i].shapes.back().text = ToText(int32_t(i - first));
            }
            continue;
        }
        line.Word();
        VectorPicture picture;
        picture.name = line.Word();
        picture.width = line.Number();
        picture.height = line.Number();
        if (picture.width < 1 || picture.height < 1 || picture.width > 1024 || picture.height > 1024)
            line.Fail("a size has to lie between 1 and 1024");
        if (!line.IsEnd() && line.Word() == "border") picture.border = line.Number();
        first = pictures.size();
        for (int32_t digit = 0; digits && digit < 10; ++digit) {
            pictures.push_back(picture);
            pictures.back().name += ToText(digit);
        }
        if (!digits) pictures.push_back(std::move(picture));
    }
    return pictures;
}

std::pair<int32_t, int32_t> VectorPicture::Size(float scale) const {
    return {ToInt(std::ceil(width * scale)), ToInt(std::ceil(height * scale))};
}

ImageData VectorPicture::Draw(float scale) const {
    const auto [w, h] = Size(scale);
    ImageData image{w, h, std::vector<Color32>(size_t(w) * size_t(h))};
    std::vector<Color> work;
    Draw(scale, work, image.pixels.data(), w);
    return image;
}

void VectorPicture::Draw(float scale, std::vector<Color>& pixels, Color32* to, ptrdiff_t stride) const {
    const int w = Size(scale).first, h = Size(scale).second;
    pixels.assign(size_t(w) * size_t(h), Color{0, 0, 0, 0});
    for (auto& shape : shapes) {
        if (shape.kind == Shape::TEXT) {
            DrawText(shape, scale, pixels, w, h);
            continue;
        }
        Rect area = shape.Bounds();
        float top = shape.kind == Shape::RECT ? shape.points[0].y : area.y, tall = std::max(area.height, 1.0f);
        if (shape.kind == Shape::RECT) tall = std::max(shape.points[1].y, 1.0f);
        int x0 = std::max(ToInt(area.x * scale), 0), x1 = std::min(ToInt(area.XMax() * scale) + 1, w);
        int y0 = std::max(ToInt(area.y * scale), 0), y1 = std::min(ToInt(area.YMax() * scale) + 1, h);
        auto fillPixel = [&](int x, int y, float coverage) {
            const float at = ((float(y) + 0.5f) / scale - top) / tall;
            Over(pixels[size_t(y) * w + x], Lerp(shape.top, shape.bottom, at), coverage);
        };
        // Most blocks lie wholly outside or inside, which one look at their middle tells.
        constexpr int BLOCK = 8;
        const float rimmed = shape.strokeWidth > 0 ? shape.strokeWidth * scale / 2 + 0.5f : 0;
        const float edge = std::max(std::max(shape.blur * scale, 1.0f) / 2, rimmed) + 0.01f;
        for (int upper = y0; upper < y1; upper += BLOCK)
            for (int left = x0; left < x1; left += BLOCK) {
                const int right = std::min(left + BLOCK, x1), bottom = std::min(upper + BLOCK, y1);
                const Vec2 size{float(right - left), float(bottom - upper)}, start{float(left), float(upper)};
                const float middle = shape.Distance((start + size * 0.5f) * (1 / scale)) * scale;
                const float reach = edge + size.Length() / 2;
                if (middle > reach) continue;
                for (int y = upper; y < bottom; ++y)
                    for (int x = left; x < right; ++x) {
                        if (middle < -reach) {
                            fillPixel(x, y, 1);
                            continue;
                        }
                        float distance = shape.Distance({(float(x) + 0.5f) / scale, (float(y) + 0.5f) / scale}) * scale;
                        float fill = Coverage(distance, shape.blur * scale);
                        if (fill > 0) fillPixel(x, y, fill);
                        if (shape.strokeWidth <= 0) continue;
                        float rim = Coverage(std::abs(distance) - shape.strokeWidth * scale / 2, 0);
                        if (rim > 0) Over(pixels[size_t(y) * w + x], shape.stroke, rim);
                    }
            }
    }
    SpreadColors(pixels, w, h);
    for (int y = 0; y < h; ++y) std::copy_n(&pixels[size_t(h - 1 - y) * w], w, to + y * stride);
}

PictureSheet PictureSheet::Draw(const std::vector<VectorPicture>& pictures, float scale, int32_t width) {
    auto sheet = Arrange(pictures, scale, width);
    sheet.image = sheet.Paint(pictures);
    return sheet;
}

PictureSheet PictureSheet::Arrange(const std::vector<VectorPicture>& pictures, float scale, int32_t width) {
    constexpr int GAP = 2;
    PictureSheet sheet;
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), size_t(0));
    std::ranges::stable_sort(order, std::greater(),
                             [&](size_t i) { return pictures[i].Size(scale * pictures[i].detail).second; });

    size_t area = 0;
    for (auto& picture : pictures) {
        const auto [w, h] = picture.Size(scale * picture.detail);
        width = std::max(width, w + 2 * GAP), area += size_t(w) * size_t(h);
    }
    while (size_t(width) * size_t(width) < area) width *= 2;  // about square: graphics cards limit each side
    int x = GAP, y = GAP, row = 0;
    sheet.places.resize(pictures.size());
    for (size_t i : order) {  // in rows of falling height
        const float own = scale * pictures[i].detail;
        const auto [w, h] = pictures[i].Size(own);
        if (x + w + GAP > width) x = GAP, y += row + GAP, row = 0;
        row = std::max(row, h);
        sheet.places[i] = {pictures[i].name, {float(x), float(y), float(w), float(h)}, pictures[i].border * own, own};
        x += w + GAP;
    }
    sheet.image = {width, (y + row + GAP + 3) / 4 * 4, {}};
    return sheet;
}

ImageData PictureSheet::Paint(const std::vector<VectorPicture>& pictures) const {
    const int32_t width = image.width, height = image.height;
    ImageData painted{width, height, std::vector<Color32>(size_t(width) * size_t(height), Color32(0, 0, 0, 0))};
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), size_t(0));
    std::ranges::stable_sort(order, std::greater(), [&](size_t i) {  // the longest work first
        return pictures[i].width * pictures[i].height * float(pictures[i].shapes.size());
    });
    std::atomic<size_t> next = 0;
    auto draw = [&] {
        std::vector<Color> pixels;  // one for all: fresh memory costs more than the drawing
        for (size_t n; (n = next++) < pictures.size();) {
            const size_t i = order[n];
            const Rect& place = places[i].pixels;
            pictures[i].Draw(places[i].scale, pixels,
                             &painted.pixels[size_t(place.y) * size_t(width) + size_t(place.x)], width);
        }
    };
    std::vector<std::future<void>> others(std::min(pictures.size() / 16, size_t(7)));
    for (auto& other : others) other = std::async(std::launch::async, draw);
    draw();
    for (auto& other : others) other.get();
    return painted;
}
