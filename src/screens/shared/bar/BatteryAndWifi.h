// Small signs for the battery and the network of the device. Machines without a battery show none.
#pragma once
#include "engine/widgets/Image.h"

class BatteryAndWifi : public engine::Behaviour {
public:
    struct BatteryData {
        float percent = 1;  // up to this level, from 0 to 1
        engine::Color color;
        FIELDS(percent, color);
    };
    engine::Ref<engine::Node> battery;
    engine::Ref<engine::Image> imgBattery, imgWifi;
    std::vector<engine::Asset<engine::Sprite>> imgsNetwork;  // by the phone's carrier; anything else
    std::vector<engine::Color> colorsNetwork;                // without a connection; with one
    std::vector<BatteryData> batteryDatas;                   // from empty to full

    void Enabled() override { wait = 0; }
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, battery, imgBattery, imgWifi, imgsNetwork, colorsNetwork, batteryDatas);

private:
    void Refresh();
    float wait = 0;
};
