#include "screens/shared/StartShared.h"

#include "screens/shared/bar/ResourcePage.h"

void StartShared() {
    engine::AddBehaviourKinds<MainMenuObj, ResourcePage, ResourceObj, ProfileBlock, BoosterBar, BoosterBarObj, BatteryAndWifi>();
}
