/*
 * Turns recipe text into shapes and works out the colour of a spot in them. ReadShapes goes line
 * by line: a line without an indent starts a shape through ReadHead, an indented one adds a layer
 * or a form to the latest shape, so the order of the text is the order of drawing. FlatShape::At
 * then lays the layers over each other. It asks Coverage for each, which joins the distances of
 * the forms into one, negative inside, and makes a soft edge of it.
 */
#include "builder/shapes/ShapeReader.h"

#include <algorithm>
#include <map>
#include <sstream>

#include "builder/Fault.h"
#include "builder/model/LineReader.h"

namespace builder {
namespace {

using engine::Vec2;

constexpr float degree = engine::pi / 180;

float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }

float ToSegment(Vec2 p, Vec2 a, Vec2 b) {
    const Vec2 way = b - a, from = p - a;
    // The share along the segment is clamped to 0..1, so that beyond an end the distance is to
    // that end. The tiny minimum avoids a division by zero when both ends are the same point.
    return (from - way * engine::Clamp01(Dot(from, way) / std::max(Dot(way, way), 1e-9f))).Length();
}

// Negative inside, also where the edge has dents.
float ToPolygon(Vec2 p, const std::vector<Vec2>& corners) {
    float nearest = 1e9f;
    bool isInside = false;
    // k trails i by one and starts at the last corner, so the edge that closes the outline is
    // included.
    for (std::size_t i = 0, k = corners.size() - 1; i < corners.size(); k = i++) {
        const Vec2 a = corners[i], b = corners[k];
        nearest = std::min(nearest, ToSegment(p, a, b));
        // Counts the edges that a ray to the right of p crosses; an odd number means inside. The
        // two comparisons with p.y count a corner shared by two edges just once, and skip level
        // edges, for which the division would be by zero.
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) isInside = !isInside;
    }
    return isInside ? -nearest : nearest;
}

// Angles are in degrees. atan2 gives -180 to 180, so the angle is lifted by whole turns until it
// reaches from: on an arc from 350 to 370, a place at 5 becomes 365 and lies on it.
float ToArc(Vec2 p, Vec2 middle, float radius, float from, float to) {
    const Vec2 way = p - middle;
    float angle = std::atan2(way.y, way.x) / degree;
    while (angle < from) angle += 360;
    if (angle <= to) return std::abs(way.Length() - radius);
    // Beyond the arc the nearer end counts, which gives the stroke round ends once half its width
    // is subtracted.
    const auto end = [&](float a) { return (p - middle - Vec2{std::cos(a * degree), std::sin(a * degree)} * radius).Length(); };
    return std::min(end(from), end(to));
}

std::vector<Vec2> TakePoints(LineReader& line, std::size_t least) {
    const auto numbers = line.Numbers();
    if (numbers.size() % 2 || numbers.size() < 2 * least)
        throw BadLine("expected the x and y of at least " + std::to_string(least) + " points");
    std::vector<Vec2> points;
    for (std::size_t i = 0; i < numbers.size(); i += 2) points.push_back({numbers[i], numbers[i + 1]});
    return points;
}

FlatForm ReadForm(LineReader& line) {
    static const std::map<std::string, FlatForm::Kind> kinds{{"line", FlatForm::Kind::line},   {"ring", FlatForm::Kind::ring},
                                                             {"dot", FlatForm::Kind::dot},     {"box", FlatForm::Kind::box},
                                                             {"shape", FlatForm::Kind::shape}, {"fade", FlatForm::Kind::fade}};
    FlatForm form{};
    form.isCut = line.Take("cut");
    const std::string word = line.Word("a form");
    const auto kind = kinds.find(word);
    if (kind == kinds.end()) throw BadLine("no form is called " + word + "; there are line ring dot box shape fade");
    form.kind = kind->second;
    if (form.kind == FlatForm::Kind::line || form.kind == FlatForm::Kind::shape) {
        form.points = TakePoints(line, form.kind == FlatForm::Kind::line ? 2 : 3);
    } else {
        const auto numbers = line.Numbers();
        const std::size_t count = numbers.size();
        // A ring may leave out its two angles and is then a full circle, by the defaults 0 and
        // 360.
        const bool isRight = form.kind == FlatForm::Kind::dot    ? count == 3
                             : form.kind == FlatForm::Kind::ring ? count == 3 || count == 5
                                                                 : count == 4;
        if (!isRight) throw BadLine("a " + word + " has other numbers than these");
        form.points = {{numbers[0], numbers[1]}};
        form.radius = numbers[2];
        // A box keeps its corner in points[0] and its size, not the opposite corner, in points[1];
        // Distance relies on this.
        if (form.kind == FlatForm::Kind::box) form.points.push_back({numbers[2], numbers[3]});
        if (form.kind == FlatForm::Kind::fade) {
            form.from = numbers[2];
            form.to = numbers[3];
        }
        if (count == 5) {
            form.from = numbers[3];
            form.to = numbers[4];
        }
    }
    while (!line.AtEnd()) {
        if (line.Take("w")) form.width = line.Number("a width");
        else if (line.Take("round")) form.round = line.Number("a radius");
        else if (line.Take("turn")) form.turns = std::clamp(int(line.Number("how often")), 1, 64);
        else line.End();
    }
    return form;
}

FlatLayer ReadFlatLayer(LineReader& line) {
    FlatLayer layer;
    const std::string color = line.Word("a colour");
    if (!engine::ReadText("#" + color, layer.color)) throw BadLine("expected a colour like ff4b55, found " + color);
    if (line.Take("grown")) layer.grown = line.Number("how much");
    line.End();
    return layer;
}

// One square of each colour; "-" leaves one clear.
FlatShape ReadColors(LineReader& line) {
    FlatShape shape{.kind = FlatShape::Kind::picture, .name = line.Word("a name"), .height = 1};
    for (float x = 0; !line.AtEnd(); ++x) {
        FlatLayer square;
        const std::string color = line.Word("a colour");
        // Widened before the colour is looked at, so that a clear square keeps its place: "ff0000
        // - 00ff00" is 3 wide, with boxes at 0 and 2.
        shape.width = x + 1;
        if (color == "-") continue;
        if (!engine::ReadText("#" + color, square.color)) throw BadLine("expected a colour like ff4b55 or -, found " + color);
        square.forms.push_back({.kind = FlatForm::Kind::box, .points = {{x, 0}, {1, 1}}});
        shape.layers.push_back(square);
    }
    return shape;
}

FlatShape ReadHead(LineReader& line) {
    if (line.Take("colors")) return ReadColors(line);
    FlatShape shape{};
    if (line.Take("mark")) {
        shape.name = line.Word("a name");
        while (!line.AtEnd()) {
            // Every shape starts with one layer, so layers[0] exists here; later layers get their
            // own value in ReadFlatLayer.
            if (line.Take("grown")) shape.layers[0].grown = line.Number("how much");
            else if (line.Take("size")) shape.size = line.Number("a size");
            else if (line.Take("border")) shape.border = line.Number("a border");
            else line.End();
        }
    } else {
        shape.kind = line.Take("tile") ? FlatShape::Kind::tile : FlatShape::Kind::picture;
        if (shape.kind == FlatShape::Kind::picture && !line.Take("picture"))
            throw BadLine("expected mark, picture, tile or colors, found " + line.Word("a recipe"));
        shape.name = line.Word("a name");
        shape.width = line.Number("a width");
        shape.height = line.Number("a height");
        if (shape.width < 1 || shape.height < 1 || shape.width > 1024 || shape.height > 1024)
            throw BadLine("a picture is between 1 and 1024 wide and high");
    }
    line.End();
    return shape;
}

}  // namespace

float FlatForm::Distance(Vec2 p) const {
    switch (kind) {
    case Kind::line: {
        float nearest = 1e9f;
        for (std::size_t i = 0; i + 1 < points.size(); ++i) nearest = std::min(nearest, ToSegment(p, points[i], points[i + 1]));
        return nearest - width / 2;
    }
    case Kind::ring: return ToArc(p, points[0], radius, from, to) - width / 2;
    case Kind::dot: return (p - points[0]).Length() - radius;
    case Kind::box: {
        const Vec2 half = points[1] * 0.5f, out = p - points[0] - half;
        // Folds the four quarters into one, measured from the corner of the box. For a box of 10
        // by 10 at 0 0 without rounding, the place 13 14 gives q = 3 4 and the distance 5; the
        // middle gives q = -5 -5 and the distance -5. Adding round here and subtracting it below
        // rounds the corners without making the box larger.
        const Vec2 q{std::abs(out.x) - half.x + round, std::abs(out.y) - half.y + round};
        return Vec2{std::max(q.x, 0.f), std::max(q.y, 0.f)}.Length() + std::min(std::max(q.x, q.y), 0.f) - round;
    }
    // Unlike in a box, round moves the whole outline outwards here, so the shape grows by it.
    case Kind::shape: return ToPolygon(p, points) - round;
    case Kind::fade: return -1e9f;
    }
    return 1e9f;
}

// Each layer goes over the sum of those before it. Colours are not multiplied by alpha, hence the
// division by all: white that covers 0.25 of opaque black gives 0.25 grey with alpha 1. Where
// nothing covers the spot, the result stays clear white.
engine::Color FlatShape::At(Vec2 place, float spot) const {
    engine::Color sum{1, 1, 1, 0};
    for (const FlatLayer& layer : layers) {
        const float a = Coverage(layer, place, spot) * layer.color.a, left = sum.a * (1 - a), all = a + left;
        if (all <= 0) continue;
        const auto mix = [&](float over, float under) { return (over * a + under * left) / all; };
        sum = {mix(layer.color.r, sum.r), mix(layer.color.g, sum.g), mix(layer.color.b, sum.b), all};
    }
    return sum;
}

float FlatShape::Coverage(const FlatLayer& layer, Vec2 place, float spot) const {
    const Vec2 middle{width / 2, height / 2};
    float distance = 1e9f, shown = 1;
    for (const FlatForm& form : layer.forms) {
        if (form.kind == FlatForm::Kind::fade) {
            // A fade dims the whole layer, wherever it stands among the forms, and adds no area
            // itself. With from 10 and to 30 a place 20 away shows half. If from is the larger,
            // the layer is clear near the point and full far away.
            shown *= 1 - engine::Clamp01(((place - form.points[0]).Length() - form.from) / (form.to - form.from));
            continue;
        }
        float nearest = 1e9f;
        for (int i = 0; i < form.turns; ++i) {
            // Turning the place about the middle of the shape has the effect of turning the form:
            // 4 turns look at 0, 90, 180 and 270 degrees, and the nearest copy counts.
            const float a = 2 * engine::pi * float(i) / float(form.turns), c = std::cos(a), s = std::sin(a);
            const Vec2 way = place - middle;
            const Vec2 turned = form.turns > 1 ? middle + Vec2{way.x * c - way.y * s, way.x * s + way.y * c} : place;
            if (kind != Kind::tile) {
                nearest = std::min(nearest, form.Distance(turned));
                continue;
            }
            // Also tries the form one tile further on each side, so that what crosses an edge
            // comes in again at the opposite one.
            for (const float x : {-width, 0.f, width})
                for (const float y : {-height, 0.f, height}) nearest = std::min(nearest, form.Distance(turned + Vec2{x, y}));
        }
        // A cut takes away only from the forms above it in the layer; later forms can fill the
        // hole again, and a cut that comes first has no effect.
        distance = form.isCut ? std::max(distance, -nearest) : std::min(distance, nearest);
    }
    // The edge is one spot wide: a distance of 0 covers half, half a spot further in covers all,
    // half a spot further out nothing. A positive grown moves the edge outwards.
    return engine::Clamp01(0.5f - (distance - layer.grown) / spot) * shown;
}

std::vector<FlatShape> ReadShapes(const std::string& file, const std::string& text) {
    std::vector<FlatShape> shapes;
    std::vector<Fault> faults;
    std::istringstream lines(text);
    int number = 0;
    for (std::string written; std::getline(lines, written);) {
        ++number;
        const auto words = SplitWords(written);
        // Skips blank lines, so written[0] exists below; they still count in number, which keeps
        // the lines in the faults right.
        if (words.empty()) continue;
        try {
            LineReader line(words);
            if (written[0] != ' ') shapes.push_back(ReadHead(line));
            else if (shapes.empty()) throw BadLine("a form before the first mark");
            else if (line.Take("color")) shapes.back().layers.push_back(ReadFlatLayer(line));
            else shapes.back().layers.back().forms.push_back(ReadForm(line));
        } catch (const BadLine& bad) {
            // Reading goes on after a bad line to gather all faults. Forms below a bad head may
            // land in the shape before it, which does no harm since the shapes are dropped when
            // there are faults.
            faults.push_back({file, number, bad.what()});
        }
    }
    if (!faults.empty()) throw Faults(std::move(faults));
    return shapes;
}

}  // namespace builder
