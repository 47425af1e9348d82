// How large a widget is, in whole units.
#pragma once
#include "engine/Math.h"

namespace engine {

struct Size {
    std::int32_t width = 100, height = 100;
    bool operator==(const Size&) const = default;
};
bool ReadText(std::string_view, Size&);
void WriteText(std::string&, const Size&);

}  // namespace engine

namespace core {
template <> struct TypeOf<engine::Size> : engine::TextLeaf<engine::Size> {};
}  // namespace core
