// Shows, hides and moves nodes depending on the kind of device that the build is for.
// No template uses it yet; it is kept for future ones.
#pragma once
#include <vector>

#include "engine/Node.h"
#include "foundation/settings/ZarnikSetting.h"

class PlatformDetect : public engine::Behaviour {
public:
    struct Adjust {
        struct AdjustEnable {
            bool isEnable = true;
            FIELDS(isEnable);
        };
        struct AdjustTransform {
            bool isTransform = false;
            engine::Vec3 position, scale, rotate;  // local; rotate in degrees
            FIELDS(isTransform, position, scale, rotate);
        };
        DeviceType Platform{};
        engine::Ref<engine::Node> root;
        AdjustEnable aEnable;
        AdjustTransform aTransform;
        FIELDS(Platform, root, aEnable, aTransform);
    };
    std::vector<Adjust> adjust;

    static void OnAdjust(const Adjust&);
    void Wake() override {
        for (const Adjust& a : adjust) OnAdjust(a);
    }
    FIELDS_AFTER(engine::Behaviour, adjust);
};
