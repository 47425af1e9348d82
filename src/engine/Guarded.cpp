/*
 * Logs the exception now being handled, behind the node's path if there is a node. The bare throw
 * brings back its type, so Guarded() needs only one catch; outside a catch it would end the
 * program.
 */
#include "engine/Guarded.h"

#include "engine/Log.h"
#include "engine/Node.h"

namespace engine {

void LogThrown(const Node* node) {
    const std::string where = node ? node->GetPath() + ": " : "";
    try {
        throw;
    } catch (const std::exception& e) {
        LogError(where + e.what());
    } catch (...) {
        LogError(where + "unknown failure");
    }
}

}  // namespace engine
