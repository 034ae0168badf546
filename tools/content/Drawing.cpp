#include "tools/content/Drawing.h"

#include <algorithm>
#include <cmath>

namespace {
using Point = Drawing::Point;
using Mark = Drawing::Mark;
using Polygon = std::vector<Vec2>;

// A smooth curve through the points; corners stay sharp. `open` gets whether the piece behind each place has no
// outline.
Polygon Smooth(const std::vector<Point>& points, bool closed, std::vector<bool>& open, float piece = 4,
               int fewest = 3) {
    const int count = int(points.size()), last = closed ? count : count - 1;
    auto at = [&](int i) -> Vec2 {
        if (closed) i = (i + count) % count;
        i = std::clamp(i, 0, count - 1);
        return {points[i].x, points[i].y};
    };
    auto corner = [&](int i) {
        return closed ? points[(i + count) % count].corner : i <= 0 || i >= count - 1 || points[i].corner;
    };
    auto tangent = [&](int i, Vec2 way, float length) {
        if (corner(i)) return way;
        float before = (at(i) - at(i - 1)).Length(), after = (at(i + 1) - at(i)).Length();
        return before + after > 0 ? (at(i + 1) - at(i - 1)) * (length / (before + after)) : way;
    };
    Polygon curve;
    for (int i = 0; i < last; ++i) {
        Vec2 a = at(i), b = at(i + 1), way = b - a;
        float length = way.Length();
        Vec2 from = tangent(i, way, length), to = tangent(i + 1, way, length);
        const int steps = corner(i) && corner(i + 1) ? 1 : std::clamp(int(length / piece), fewest, 16);
        for (int step = 0; step < steps; ++step) {
            float t = float(step) / float(steps), u = t * t, v = u * t;
            open.push_back(points[i].open);
            curve.push_back(a * (2 * v - 3 * u + 1) + from * (v - 2 * u + t) + b * (3 * u - 2 * v) + to * (v - u));
        }
    }
    if (!closed) curve.push_back(at(count - 1)), open.push_back(false);
    return curve;
}

// How much of each pixel is covered.
struct Mask {
    int x0 = 0, y0 = 0, width = 0, height = 0;
    std::vector<float> cover;

    // The union of polygons that all turn the same way.
    static Mask Fill(const std::vector<Polygon>& polygons, float margin) {
        constexpr int ROWS = 5;
        Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
        for (auto& polygon : polygons)
            for (Vec2 p : polygon)
                low = {std::min(low.x, p.x), std::min(low.y, p.y)},
                high = {std::max(high.x, p.x), std::max(high.y, p.y)};
        Mask mask;
        if (low.x > high.x) return mask;
        mask.x0 = int(std::floor(low.x - margin)), mask.y0 = int(std::floor(low.y - margin));
        mask.width = int(std::ceil(high.x + margin)) - mask.x0 + 1,
        mask.height = int(std::ceil(high.y + margin)) - mask.y0 + 1;
        mask.cover.assign(size_t(mask.width) * mask.height, 0);
        std::vector<std::vector<std::pair<float, int>>> crossings(size_t(mask.height) * ROWS);
        for (auto& polygon : polygons)
            for (size_t i = 0; i < polygon.size(); ++i) {
                Vec2 a = polygon[i], b = polygon[(i + 1) % polygon.size()];
                const int way = a.y < b.y ? 1 : -1;
                if (way < 0) std::swap(a, b);
                auto row = [&](float y) { return int(std::ceil((y - float(mask.y0)) * ROWS - 0.5f)); };
                for (int r = row(a.y), end = row(b.y); r < end; ++r) {
                    float y = (float(r) + 0.5f) / ROWS + float(mask.y0);
                    crossings[r].push_back({a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y) - float(mask.x0), way});
                }
            }
        for (size_t r = 0; r < crossings.size(); ++r) {
            auto& row = crossings[r];
            std::sort(row.begin(), row.end());
            float* line = &mask.cover[r / ROWS * mask.width];
            for (size_t i = 0, turns = 0; i + 1 < row.size(); ++i) {
                turns += size_t(row[i].second);
                if (turns == 0) continue;
                float from = row[i].first, to = row[i + 1].first;
                for (int x = int(from); x <= int(to) && x < mask.width; ++x)
                    line[x] += std::max(0.0f, std::min(to, float(x + 1)) - std::max(from, float(x))) / ROWS;
            }
        }
        return mask;
    }

    float At(int x, int y) const {
        x -= x0, y -= y0;
        return x < 0 || y < 0 || x >= width || y >= height ? 0 : cover[size_t(y) * width + x];
    }

    void Blur(int radius) {
        if (radius < 1) return;
        std::vector<float> from(std::max(width, height));
        auto pass = [&](float* line, int count, int step) {
            for (int i = 0; i < count; ++i) from[i] = line[i * step];
            float sum = 0;
            for (int i = -radius; i < count; ++i) {
                if (i + radius < count) sum += from[i + radius];
                if (i - radius > 0) sum -= from[i - radius - 1];
                if (i >= 0) line[i * step] = sum / float(2 * radius + 1);
            }
        };
        for (int times = 0; times < 2; ++times) {
            for (int y = 0; y < height; ++y) pass(&cover[size_t(y) * width], width, 1);
            for (int x = 0; x < width; ++x) pass(&cover[x], height, width);
        }
    }
};

float Area(const Polygon& polygon) {
    float area = 0;
    for (size_t i = 0; i < polygon.size(); ++i) {
        Vec2 a = polygon[i], b = polygon[(i + 1) % polygon.size()];
        area += a.x * b.y - b.x * a.y;
    }
    return area;
}

// How wide a line is there, when it is thin at its ends.
float Tapered(float radius, float part) {
    return radius * (0.18f + 0.82f * std::pow(std::sin(3.14159f * std::clamp(part, 0.0f, 1.0f)), 0.6f));
}

// The way of a pen: a disc at every point, and what lies between.
std::vector<Polygon> Trace(const Polygon& way, const std::vector<bool>& open, bool closed, float radius, bool tapers) {
    std::vector<Polygon> parts;
    float length = 0, gone = 0;
    for (size_t i = 1; i < way.size(); ++i) length += (way[i] - way[i - 1]).Length();
    auto size = [&](float at) { return tapers && length > 0 ? Tapered(radius, at / length) : radius; };
    for (size_t i = 0; i < way.size() - (closed ? 0 : 1); ++i) {
        Vec2 a = way[i], b = way[(i + 1) % way.size()], along = b - a;
        float step = along.Length(), ra = size(gone), rb = size(gone + step);
        gone += step;
        if (open[i]) continue;
        Polygon disc;
        for (int k = 0; k < 10; ++k) disc.push_back(a + Vec2{std::cos(k * 0.628319f), std::sin(k * 0.628319f)} * ra);
        parts.push_back(disc);
        if (step <= 0) continue;
        Vec2 side = Vec2{along.y, -along.x} / step;
        parts.push_back({a + side * ra, b + side * rb, b - side * rb, a - side * ra});
    }
    return parts;
}
}  // namespace

std::vector<Vec2> Drawing::Edge(const Mark& mark, float piece) {
    std::vector<bool> open;
    Polygon way = Smooth(mark.points, mark.kind < Mark::LINE, open, piece, 1);
    if (mark.kind < Mark::LINE) return way;
    const auto last = way.size() - 1;
    Polygon edge(2 * way.size());
    for (size_t i = 0; i <= last; ++i) {
        const Vec2 along = way[std::min(i + 1, last)] - way[i ? i - 1 : 0];
        const float half = mark.kind == Mark::PEN
                               ? mark.width / 2
                               : Tapered(mark.width / 2, static_cast<float>(i) / static_cast<float>(last)),
                    length = std::max(along.Length(), 0.01f);
        const Vec2 side = Vec2{along.y, -along.x} * (half / length);
        edge[i] = way[i] + side, edge[2 * last + 1 - i] = way[i] - side;
    }
    return edge;
}

Drawing::Picture Drawing::Draw(float pixels) const {
    struct Layer {
        Mask mask;
        Color top, bottom;
        float high, low;
        std::vector<size_t> inside;  // layers beyond whose edge it does not go
    };
    std::vector<Layer> layers;
    std::vector<size_t> filled;  // by the last FILL
    auto add = [&](const std::vector<Polygon>& polygons, Color top, Color bottom, float soft,
                   const std::vector<size_t>& inside) {
        float high = -1e9f, low = 1e9f;
        for (auto& polygon : polygons)
            for (Vec2 p : polygon) high = std::max(high, p.y), low = std::min(low, p.y);
        const int radius = int(soft * pixels / 2 + 0.5f);
        Mask mask = Mask::Fill(polygons, float(2 * radius + 1));
        mask.Blur(radius);
        layers.push_back({std::move(mask), top, bottom, high, low, inside});
    };
    for (auto& mark : marks) {
        const bool closed = mark.kind < Mark::LINE;
        std::vector<bool> open;
        Polygon curve = Smooth(mark.points, closed, open);
        for (Vec2& p : curve) p = p * pixels;
        if (!closed) {
            add(Trace(curve, open, false, mark.width * pixels / 2, mark.kind == Mark::LINE), mark.top, mark.bottom,
                mark.soft, {});
            continue;
        }
        if (mark.kind == Mark::FILL && mark.width > 0) {
            // Heavier below and to the right, like a pen's line.
            auto line = Trace(curve, open, true, mark.width * pixels, false);
            for (auto& part : line)
                for (Vec2& p : part) p += Vec2{0.2f, -0.3f} * (mark.width * pixels);
            add(line, mark.outline, mark.outline, 0, {});
        }
        if (Area(curve) < 0) std::reverse(curve.begin(), curve.end());
        add({curve}, mark.top, mark.bottom, mark.soft, mark.kind == Mark::SHADE ? filled : std::vector<size_t>());
        if (mark.kind != Mark::FILL) continue;
        if (!mark.more) filled.clear();
        filled.push_back(layers.size() - 1);
    }

    int x0 = INT32_MAX, y0 = INT32_MAX, x1 = INT32_MIN, y1 = INT32_MIN;
    for (auto& layer : layers) {
        if (!layer.inside.empty() || layer.mask.cover.empty()) continue;
        x0 = std::min(x0, layer.mask.x0), y0 = std::min(y0, layer.mask.y0);
        x1 = std::max(x1, layer.mask.x0 + layer.mask.width), y1 = std::max(y1, layer.mask.y0 + layer.mask.height);
    }
    if (x0 > x1) return {};
    const int width = x1 - x0, height = y1 - y0;
    std::vector<Color> canvas(size_t(width) * height, Color{0, 0, 0, 0});
    for (auto& layer : layers) {
        auto& mask = layer.mask;
        for (int y = std::max(mask.y0, y0); y < std::min(mask.y0 + mask.height, y1); ++y) {
            float down = layer.high > layer.low ? (layer.high - float(y) - 0.5f) / (layer.high - layer.low) : 0;
            const Color color = Lerp(layer.top, layer.bottom, down);
            for (int x = std::max(mask.x0, x0); x < std::min(mask.x0 + mask.width, x1); ++x) {
                float part = std::min(mask.cover[size_t(y - mask.y0) * mask.width + (x - mask.x0)], 1.0f) * color.a;
                Color& below = canvas[size_t(y - y0) * width + (x - x0)];
                if (!layer.inside.empty()) {
                    float within = 0;
                    for (size_t i : layer.inside) within = std::max(within, layers[i].mask.At(x, y));
                    part *= std::min(within, 1.0f);
                }
                if (part <= 0) continue;
                const float sum = part + below.a * (1 - part), share = part / sum;
                below = {Lerp(below.r, color.r, share), Lerp(below.g, color.g, share), Lerp(below.b, color.b, share),
                         sum};
            }
        }
    }

    // Colours run on under the transparent rim, so that it does not darken when the picture is scaled.
    for (int pass = 0; pass < 2; ++pass) {
        auto before = canvas;
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                Color& pixel = canvas[size_t(y) * width + x];
                if (pixel.a != 0 || pixel.r + pixel.g + pixel.b > 0) continue;
                Color sum{0, 0, 0, 0};
                float count = 0;
                for (auto [dx, dy] : {std::pair{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
                    if (x + dx < 0 || x + dx >= width || y + dy < 0 || y + dy >= height) continue;
                    const Color& near = before[size_t(y + dy) * width + (x + dx)];
                    if (near.a > 0 || near.r + near.g + near.b > 0)
                        sum.r += near.r, sum.g += near.g, sum.b += near.b, ++count;
                }
                if (count > 0) pixel = {sum.r / count, sum.g / count, sum.b / count, 0};
            }
    }
    Picture picture{{width, height, std::vector<Color32>(canvas.begin(), canvas.end())},
                    Vec2{float(x0), float(y0)} / pixels};
    return picture;
}
