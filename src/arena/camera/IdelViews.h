// A view of the arena: the camera's place, how much it shows, and what the player may do in it.
#pragma once
#include <array>

#include "engine/Node.h"

class IdelViews : public engine::Behaviour {
public:
    bool isUI3D = true;      // signs over heads are drawn
    bool isRotate = true;    // the player may turn it ...
    bool isUserZoom = true;  // ... and zoom
    bool isVignette = false;
    float vignetteSize = 1;
    std::int32_t zoomIdel = 26;                   // field of view, in degrees
    std::vector<std::int32_t> zoomRange{14, 30};  // least and most
    float zoomSpeed = 4;

    std::string GetFault() const override { return zoomRange.size() == 2 ? "" : "zoomRange needs a minimum and a maximum"; }
    FIELDS_AFTER(engine::Behaviour, isUI3D, isRotate, isUserZoom, isVignette, vignetteSize, zoomIdel, zoomRange, zoomSpeed);
};
