// Clip: a time line that is ready to be played, with its curves and events. See ClipPlayer and StateAnimator.
#pragma once
#include "engine/Asset.h"
#include "engine/draw/ClipData.h"

namespace engine {

class Clip : public Resource {
public:
    explicit Clip(ClipData d) : data(std::move(d)) {}

    // "menu-in", whatever folder it lies in: what players call it.
    const std::string& GetName() const { return data.name; }
    float GetLength() const { return data.length; }
    bool HasEvent(std::string_view method) const;

    const ClipData data;
};

// In words, which of the methods that code waits for none of the clips calls; nothing when one of the clips is missing.
std::string FindUncalled(const std::vector<std::string>& methods, const std::vector<Asset<Clip>>& clips);

}  // namespace engine
