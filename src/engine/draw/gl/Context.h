// The connection to the graphics card: OpenGL 3.3, or its embedded twin 3.0 on phones.
#pragma once
#include <memory>
#include <string>

struct SDL_Window;

namespace engine::gl {

class Context {
public:
    // None when this machine cannot do it; `why` says so.
    static std::unique_ptr<Context> ForWindow(SDL_Window*, std::string& why);
    static std::unique_ptr<Context> WithoutWindow(std::string& why);
    virtual ~Context() = default;

    virtual bool HasWindow() const { return false; }
    virtual void Present() {}
    // The system took the graphics card away, and all that was on it.
    bool IsLost() const;

    bool isEmbedded = false;  // the embedded twin
    bool isSoftware = false;  // drawn by the processor
};

}  // namespace engine::gl
