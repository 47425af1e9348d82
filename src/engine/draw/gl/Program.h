// A compiled shader and its uniform values by name.
#pragma once
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/Math.h"

namespace engine::gl {

class Program {
public:
    // `defines` are names that the text asks for with #ifdef. A text that does not compile throws.
    Program(std::string_view vertex, std::string_view fragment, const std::vector<std::string>& defines, bool isEmbedded);
    ~Program();
    Program(const Program&) = delete;

    void Use() const;
    void Set(std::string_view name, int);  // the number of a picture
    void Set(std::string_view name, float);
    void Set(std::string_view name, Vec2);
    void Set(std::string_view name, Vec3);
    void Set(std::string_view name, const Mat4&);
    void Set(std::string_view name, std::span<const Vec4>);

private:
    int Find(std::string_view name);

    std::uint32_t id = 0;
    std::unordered_map<std::string_view, int> places;  // the names are literals
};

}  // namespace engine::gl
