/*
 * Refreshes the battery and network icons once a second of real time, counted down in Step.
 */
#include "screens/shared/bar/BatteryAndWifi.h"

#include <algorithm>

#include "engine/Device.h"
#include "engine/Time.h"

void BatteryAndWifi::Step() {
    wait -= engine::RealStep();
    if (wait > 0) return;
    wait = 1;
    Refresh();
}

void BatteryAndWifi::Refresh() {
    const engine::Battery state = engine::GetDevice().battery();
    // A negative level or an empty colour table hides the battery, which also keeps back() below
    // from reading an empty list.
    battery->SetActive(state.level >= 0 && !batteryDatas.empty());
    if (battery->IsActiveSelf()) {
        imgBattery->fill = state.level;
        // Entries must ascend: with 0.2, 0.5 and 1, a level of 0.3 takes the second. Levels above
        // them all take the last.
        const auto step = std::ranges::find_if(batteryDatas, [&](const BatteryData& each) { return each.percent >= state.level; });
        imgBattery->color = (step != batteryDatas.end() ? *step : batteryDatas.back()).color;
    }
    const engine::NetworkKind network = engine::GetDevice().network();
    imgWifi->SetEnabled(network == engine::NetworkKind::none);  // shown only without a connection
    imgWifi->sprite = imgsNetwork[network == engine::NetworkKind::carrier ? 0 : 1];
    imgWifi->color = colorsNetwork[network == engine::NetworkKind::none ? 0 : 1];
}
