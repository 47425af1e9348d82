// The saved looks of one template: for each look, a snapshot of each of its nodes by name. Shared by all copies.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/Json.h"
#include "engine/Asset.h"
#include "foundation/formula/Formula.h"

class LayoutLooks : public engine::Resource {
public:
    // {"have": {"icon": {"activeSelf": true, "texture.width": 96}}}; throws std::runtime_error for unknown keys.
    explicit LayoutLooks(const core::Json&);

    std::vector<std::string> styleIDs;
    std::map<std::string, Service::Formula, std::less<>> nodes;  // look -> snapshot, for each node

    // Loads "<name>.looks.json".
    static void AddLoader();
};
