/*
 * Activates one node of a set and deactivates the rest; opening by name resolves the name, then
 * takes the path by node.
 */
#include "foundation/tools/OpenEyes.h"

namespace Service::Tools {

void OpenEyes::Open(std::string_view contentName) {
    if (trans.empty())
        for (const OpenEyeData& c : Content) trans.push_back(c.T);
    for (const OpenEyeData& c : Content)
        if (c.Name == contentName) return Open(c.T.Get());
    SetAll(false);
}
void OpenEyes::Open(const engine::Node* tran) {
    // Empty references are skipped, so a null tran hides all.
    for (const auto& t : trans)
        if (t) t->SetActive(t.Get() == tran);
}
void OpenEyes::SetAll(bool active) {
    for (const auto& t : trans)
        if (t) t->SetActive(active);
}

}  // namespace Service::Tools
