#include "engine/motion/Clip.h"

#include <algorithm>

namespace engine {

bool Clip::HasEvent(std::string_view method) const { return std::ranges::find(data.events, method, &ClipEvent::method) != data.events.end(); }

}  // namespace engine
