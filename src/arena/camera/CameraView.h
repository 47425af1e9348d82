// The camera of a match.
#pragma once
#include "arena/camera/SheckObj.h"

class CameraView : public engine::Behaviour {
public:
    engine::Ref<SheckObj> SheckCamera;
    std::vector<float> volumes{1, 0.5f, 0};  // how strong it shakes, by the player's setting

    static CameraView* instance();  // of the present scene; none where there is none

    void OnSheckCamera();

    FIELDS_AFTER(engine::Behaviour, SheckCamera, volumes);
    CALLS(OnSheckCamera);
};
