// Actions that only give the buff that their formula names: they differ in what they show.
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"

using namespace ActionDataManager;

namespace {

void hunt(ActionData& a) {
    HitForBuff(a);
    ShowHelp(a, 0.5f);
}

void toss(ActionData& a) {
    HitForBuff(a);
    ShowShot(a);
}

}  // namespace

void ActionDataManager::buff(ActionData& a) {
    HitForBuff(a);
    ShowHelp(a);
}

void StartBuffActions() {
    AddBinder(ActionEffect::CallBuff, buff);
    AddBinder(ActionEffect::EnergyBooster, buff);
    AddBinder(ActionEffect::Hunt, hunt);
    AddBinder(ActionEffect::Beer, toss);
    AddBinder(ActionEffect::TossBuff, toss);
}
