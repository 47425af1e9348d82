// A cannon that fires from the sea: one shell from each muzzle, each at its own block. Then it disappears.
#pragma once
#include "arena/action/ActionObj.h"

class CanonBompObj : public ActionObj {
public:
    std::string pCanon;                          // the shell: the model of an action
    std::vector<engine::Ref<engine::Node>> positions;  // muzzles
    StoreObject flash;                                 // at the muzzle
    float waittingPerShoot = 0.3f, waitting = 1.5f;  // seconds before each shell, and after the last

    // `landed` runs for each target when its shell arrives, `finished` some time after the last shot.
    void Init(std::vector<engine::Node*> targets, std::function<void(std::size_t)> landed, callback finished);

    FIELDS_AFTER(ActionObj, pCanon, positions, flash, waittingPerShoot, waitting);

private:
    engine::Routine Barrage(std::vector<engine::Ref<engine::Node>> targets, std::function<void(std::size_t)> landed, callback finished);
};
