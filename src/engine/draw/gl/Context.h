// The connection to the graphics card: OpenGL 3.3, or its embedded twin 3.0 on phones.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

struct SDL_Window;

namespace engine::gl {

class Context {
public:
    // None when this machine cannot do it; `why` says so.
    static std::unique_ptr<Context> ForWindow(SDL_Window*, std::string& why);
    static std::unique_ptr<Context> WithoutWindow(std::string& why);
    virtual ~Context();

    virtual bool HasWindow() const { return false; }
    virtual void Present() {}
    // The system took the graphics card away, and all that was on it.
    bool IsLost() const;

    bool isEmbedded = false;  // the embedded twin
    bool isSoftware = false;  // drawn by the processor
};

// What is drawn from now on goes into this frame, or is read from it: instead of glBindFramebuffer.
void BindFrame(std::uint32_t kind, std::uint32_t frame);

}  // namespace engine::gl
