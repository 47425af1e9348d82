/*
 * Creates the one shared instance at the first call.
 */
#include "ui/Outside.h"

Outside& Outside::Get() {
    static Outside outside;
    return outside;
}
