/*
 * Keeps the one shared FlowParts, made with its defaults at first use.
 */
#include "screens/flow/FlowParts.h"

FlowParts& FlowParts::Get() {
    static FlowParts parts;
    return parts;
}
