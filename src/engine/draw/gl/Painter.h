// Draws cameras on the graphics card and shows the result.
#pragma once
#include <chrono>
#include <memory>

#include "engine/draw/Camera.h"
#include "engine/draw/gl/Context.h"
#include "engine/draw/gl/FlatPass.h"
#include "engine/draw/gl/SeaPass.h"
#include "engine/draw/gl/SolidPass.h"

namespace engine::gl {

class Painter {
public:
    explicit Painter(std::unique_ptr<Context>);
    ~Painter();

    void Begin(int width, int height, int qualityLevel);  // a new, black screen
    void SetScreen(int width, int height, int qualityLevel);
    void Draw(const Camera&);
    void Present();  // the finished screen goes to the window
    void Wait();     // until the graphics card has done everything
    bool IsLost() const { return context->IsLost(); }

    void ReadScreen(std::vector<Pixel>&) const;
    void ReadTarget(const RenderTarget&, std::vector<Pixel>&);

private:
    void PrimeNext();
    void BeginOn(const Camera&);
    void KeepPace();

    std::unique_ptr<Context> context;  // destroyed last
    Quality quality;
    Store store;
    std::unique_ptr<Surface> screen;
    std::unique_ptr<SolidPass> solids;
    SeaPass sea;
    FlatPass flats;
    int frames = 0, primed = 0;
    bool isSmoothed = false;  // the screen is smoothed already; only the interface is still to be drawn

    // With the software renderer, edges at normal quality are only smooth as long as it keeps up.
    bool isWeak;
    int level = 1, slowFrames = 0;
    std::chrono::steady_clock::time_point begun;
};

}  // namespace engine::gl
