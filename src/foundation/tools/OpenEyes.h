// Shows one of several nodes and hides the others: tabs, states of an icon, looks of a block.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"

namespace Service::Tools {

struct OpenEyes {
    struct OpenEyeData {
        std::string Name;
        engine::Ref<engine::Node> T;
        FIELDS(Name, T);
    };
    std::vector<OpenEyeData> Content;              // authored
    std::vector<engine::Ref<engine::Node>> trans;  // all nodes to show and hide; filled from Content at the first use

    void Open(std::string_view contentName);  // hides all if there is none with that name
    void Open(const engine::Node* tran);
    void Open(std::same_as<bool> auto active) { SetAll(active); }
    void AddTransform(engine::Node* tran) { trans.push_back(tran); }
    void AddTransforms(const std::vector<engine::Node*>& more) { trans.insert(trans.end(), more.begin(), more.end()); }

    FIELDS(Content, trans);

private:
    void SetAll(bool active);
};

}  // namespace Service::Tools
