// Light, haze and sea around what is drawn. A terrain brings its own with a Scenery in its template; a preview or an icon
// gives its camera another light.
#pragma once
#include "engine/Behaviour.h"
#include "engine/Math.h"

namespace engine {

struct Surroundings {
    // Colours are amounts of light and may exceed 1.
    Vec3 sun{0.45f, 0.80f, -0.42f};  // its direction
    Vec3 sunLight{1.62f, 1.42f, 1.12f};
    Vec3 skyLight{0.50f, 0.64f, 0.92f};     // from above
    Vec3 groundLight{0.46f, 0.40f, 0.34f};  // from below
    Vec3 haze{0.50f, 0.76f, 0.94f};
    float hazeFrom = 20, hazeDepth = 60;  // distance where it begins, and from there to where nothing else is seen

    // The sea, and the island whose shadow lies on it.
    float seaHeight = -22;
    Vec3 seaNear{0.015f, 0.27f, 0.55f}, seaFar{0.05f, 0.50f, 0.78f}, foam{0.50f, 0.90f, 1};
    Vec3 island;
    float islandRadius = 15;

    bool operator==(const Surroundings&) const = default;
    FIELDS(sun, sunLight, skyLight, groundLight, haze, hazeFrom, hazeDepth, seaHeight, seaNear, seaFar, foam, island, islandRadius);
};

// For cameras that have none of their own.
Surroundings& GetSurroundings();

// Sets them while it runs; of several, the last one.
class Scenery : public Behaviour {
public:
    Surroundings surroundings;
    void Enabled() override;
    void Disabled() override;
    FIELDS_AFTER(Behaviour, surroundings);
};

}  // namespace engine
