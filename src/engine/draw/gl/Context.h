// The connection to the graphics card: OpenGL 3.3, or OpenGL ES 3.0 where that is missing, as on phones.
#pragma once
#include <cstdint>
#include <memory>
#include <string>

struct SDL_Window;

namespace engine::gl {

class Context {
public:
    // None when this machine doesn't support it; `why` gets the reason.
    static std::unique_ptr<Context> ForWindow(SDL_Window*, std::string& why);
    static std::unique_ptr<Context> WithoutWindow(std::string& why);
    virtual ~Context();

    virtual bool HasWindow() const { return false; }
    virtual void Present() {}
    // The system has reset the graphics card, and everything on it is lost.
    bool IsLost() const;

    bool isEmbedded = false;  // OpenGL ES
    bool isSoftware = false;  // drawn by the processor
};

// Sets the framebuffer for drawing or reading. Use it instead of glBindFramebuffer.
void BindFrame(std::uint32_t kind, std::uint32_t frame);

}  // namespace engine::gl
