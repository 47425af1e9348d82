/*
 * Searches the events of clips by method name, for one clip or, to report awaited methods, across
 * a whole list.
 */
#include "engine/motion/Clip.h"

#include <algorithm>

namespace engine {

bool Clip::HasEvent(std::string_view method) const {
    return std::ranges::find(data.events, method, &ClipEvent::method) != data.events.end();
}

std::string FindUncalled(const std::vector<std::string>& methods, const std::vector<Asset<Clip>>& clips) {
    std::string fault;
    // A clip that is missing might have held the call, so nothing is reported then.
    if (methods.empty() || !std::ranges::all_of(clips, [](const auto& clip) { return bool(clip); })) return fault;
    for (const std::string& method : methods)
        if (std::ranges::none_of(clips, [&](const auto& clip) { return clip->HasEvent(method); }))
            fault += (fault.empty() ? "no clip calls " : ", ") + method;
    return fault;
}

}  // namespace engine
