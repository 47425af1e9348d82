/*
 * Makes one job for each recipe file, and the job does the reading and drawing when it runs. Marks
 * are gathered and drawn by MakeAtlas into one picture, with a JSON list of their places; other
 * shapes each become a picture with two pixels to a unit. Both ways go through Paint, which asks
 * the shape for the colour at the middle of each pixel.
 */
#include "builder/shapes/ShapesStep.h"

#include "builder/shapes/ShapeReader.h"
#include "core/Json.h"
#include "engine/draw/Pixels.h"
#include "engine/widgets/Sprite.h"

namespace builder {
namespace {

constexpr int markSize = 128, gap = 4, columns = 7;  // pixels of a mark of 64 units
constexpr int corner = 8;                            // plain white at the lower left, for shapes without a picture

engine::Pixels Plain(int width, int height, engine::Pixel fill = {}) {
    return {width, height, std::vector<engine::Pixel>(std::size_t(width) * std::size_t(height), fill)};
}

void Paint(engine::Pixels& picture, const FlatShape& shape, int left, int bottom, int width, int height) {
    // The units that one pixel covers, handed on as the size of the spot, so that edges are one
    // pixel soft: 100 units on 128 pixels give 0.78. It is taken from the width only, so both
    // directions should have about the same scale.
    const float scale = shape.width / float(width);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // At two pixels to a unit the first middle lies at 0.25, a quarter inside a box that
            // starts at 0. That covers it fully, so boxes on whole units get sharp edges.
            const engine::Color c = shape.At({(float(x) + 0.5f) * scale, (float(y) + 0.5f) * shape.height / float(height)}, scale);
            const auto part = [](float v) { return std::uint8_t(v * 255 + 0.5f); };
            picture.At(left + x, bottom + y) = {part(c.r), part(c.g), part(c.b), part(c.a)};
        }
}

std::vector<engine::PackedAsset> MakeAtlas(const std::string& name, const std::vector<FlatShape>& marks) {
    // Rounds up, so 8 marks take 2 rows. The atlas is then 7 * 132 + 4 = 928 wide and 2 * 132 + 4
    // + 8 = 276 high.
    const int rows = (int(marks.size()) + columns - 1) / columns, cell = markSize + gap;
    engine::Pixels atlas = Plain(columns * cell + gap, rows * cell + gap + corner, {255, 255, 255, 0});
    for (int y = 0; y < corner; ++y)
        for (int x = 0; x < corner; ++x) atlas.At(x, y) = {255, 255, 255, 255};
    core::Dict<engine::SpritePlace> places;
    for (std::size_t i = 0; i < marks.size(); ++i) {
        // Rows start above the white corner. The eighth mark, i = 7, begins the second row at x =
        // 4, y = 4 + 8 + 132 = 144.
        const int x = gap + int(i) % columns * cell, y = gap + corner + int(i) / columns * cell;
        Paint(atlas, marks[i], x, y, markSize, markSize);
        // The border is written in the 100 units of a mark but listed in pixels: 25 becomes 32.
        const float border = marks[i].border / 100 * markSize;
        places[marks[i].name] = {{float(x), float(y), markSize, markSize}, {border, border, border, border}, marks[i].size / markSize};
    }
    return {{"ui/" + name + ".png", engine::WritePng(atlas)}, {"ui/" + name + ".json", core::ToJson(places, {.indent = true})}};
}

}  // namespace

std::vector<Job> ShapesStep::Plan(const Folder& content, const Folder&, const std::vector<BuiltAsset>&) {
    std::vector<Job> jobs;
    for (const std::string& file : content.Names("ui/shapes/", ".txt")) {
        // Cuts off the 10 characters of "ui/shapes/" and the 4 of ".txt": ui/shapes/marks.txt
        // gives marks.
        const std::string text = content.Read(file), name = file.substr(10, file.size() - 14);
        jobs.push_back({"ui/" + name, text, [file, text, name] {
                            std::vector<FlatShape> marks;
                            std::vector<engine::PackedAsset> assets;
                            for (const FlatShape& shape : ReadShapes(file, text)) {
                                if (shape.kind == FlatShape::Kind::mark) {
                                    marks.push_back(shape);
                                    continue;
                                }
                                engine::Pixels picture = Plain(int(shape.width * 2), int(shape.height * 2));
                                Paint(picture, shape, 0, 0, picture.width, picture.height);
                                assets.push_back({"ui/" + shape.name + ".png", engine::WritePng(picture)});
                            }
                            if (!marks.empty())
                                for (auto& asset : MakeAtlas(name, marks)) assets.push_back(std::move(asset));
                            return assets;
                        }});
    }
    return jobs;
}

}  // namespace builder
