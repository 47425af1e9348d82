// A picture that widgets, sprites and materials show. Code may read and write its pixels.
//
//     auto* dot = new engine::Texture(8, 8);
//     dot->Set(3, 4, {255, 0, 0, 255});
//     dot->Apply();                       // now it can be seen
//     WriteFile("dot.png", dot->ToPng());
//
// Rows run from the bottom up. Loaded pictures belong to the engine; made ones are freed with delete, after which
// references read none and whatever showed them draws nothing.
#pragma once
#include <future>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Asset.h"
#include "engine/Math.h"
#include "engine/draw/Pixels.h"

namespace engine {

class Texture : public Resource {
public:
    Texture(int width, int height, Pixel fill = {});
    explicit Texture(Pixels p) : pixels(std::move(p)) {}
    // From the bytes of a png or jpg file; none when they are damaged.
    static std::unique_ptr<Texture> FromFile(std::string_view bytes);
    // The same, but only its size is known at once. The pixels are read on another thread, and the first access waits for
    // them; damaged ones become garish squares.
    static std::unique_ptr<Texture> FromFileSoon(std::string name, std::string bytes);
    std::string ToPng();
    // Shown in place of a missing picture: garish squares that are hard to overlook.
    static Texture* Missing();

    int GetWidth() const { return pixels.width; }
    int GetHeight() const { return pixels.height; }

    // The pixels, row by row from the bottom left. Those of a render target are read from the graphics card.
    std::vector<Pixel>& GetPixels() {
        ReadBack();
        return pixels.list;
    }
    Pixel Get(int x, int y) {
        ReadBack();
        return IsInside(x, y) ? pixels.At(x, y) : Pixel{};
    }
    void Set(int x, int y, Pixel p) {
        FinishReading();
        if (IsInside(x, y)) pixels.At(x, y) = p;
    }
    void Apply() { Apply(0, GetHeight()); }
    void Apply(int firstRow, int count);  // only these rows have changed
    // A picture of its own with the same pixels, of render targets too.
    std::unique_ptr<Texture> Copy();

    // How it is drawn.
    Vec4 border;              // left, bottom, right, top: what keeps its size when it is sliced, in pixels
    bool isSmooth = true;     // false: hard pixels when enlarged
    bool isRepeated = false;  // beyond its edges
    bool isShrunk = true;     // may be drawn smaller than it is, and stays smooth then

    std::uint32_t GetVersion() const { return version; }  // counts the calls of Apply
    // The rows that have changed since the last call, from the first to before the last.
    std::pair<int, int> TakeChangedRows() { return {std::exchange(changedFrom, GetHeight()), std::exchange(changedTo, 0)}; }

protected:
    virtual void ReadBack() { FinishReading(); }
    void FinishReading() {
        if (reading.valid()) TakeRead();
    }
    bool IsInside(int x, int y) const { return x >= 0 && y >= 0 && x < pixels.width && y < pixels.height; }

    Pixels pixels;
    std::uint32_t version = 1;
    int changedFrom = 0, changedTo = 0;

private:
    void TakeRead();
    std::future<std::optional<Pixels>> reading;
};

}  // namespace engine
