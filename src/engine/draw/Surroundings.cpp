#include "engine/draw/Surroundings.h"

namespace engine {

Surroundings& GetSurroundings() {
    static Surroundings surroundings;
    return surroundings;
}

}  // namespace engine
