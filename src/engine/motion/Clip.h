// Clip: a time line that is ready to be played, with its curves and events. See ClipPlayer and StateAnimator.
#pragma once
#include "engine/Asset.h"
#include "engine/draw/ClipData.h"

namespace engine {

class Clip : public Resource {
public:
    explicit Clip(ClipData d) : data(std::move(d)) {}

    // "menu-in", without its folder: the name by which clip players find it.
    const std::string& GetName() const { return data.name; }
    float GetLength() const { return data.length; }
    bool HasEvent(std::string_view method) const;

    const ClipData data;
};

// Reports the awaited methods that none of the clips calls; empty if there are none, or if one of the clips is missing.
std::string FindUncalled(const std::vector<std::string>& methods, const std::vector<Asset<Clip>>& clips);

}  // namespace engine
