// Actions whose whole work is the buff that their formula names: they differ in what is seen.
#include "effects/ActionDataManager.h"
#include "effects/actions/StartActions.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

void GiveBuff(ActionData& a) {
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        const BuffData* buff = EventService::isCanAction(e.sender, *e.hit, row) ? BuffOf(*row) : nullptr;
        if (buff) e.formula.AddFormula(EventService::CreateEvent::AddBuff(e.sender, *e.hit, *buff));
    };
}

// Others see nothing of what somebody hidden does for himself.
void ShowSeen(ActionData& a, float waiting = -1) {
    a.caster.Action.OnCreating = [row = &a, waiting](Core::CoreAction::Creating& e) {
        MatchView::Get().stage->ShowAction({.model = e.playing->isShowEffect() ? row->Model : std::string(), .under = e.target, .waiting = waiting}, e.Hold());
    };
}

void hunt(ActionData& a) {
    GiveBuff(a);
    ShowSeen(a, 0.5f);
}

void toss(ActionData& a) {
    GiveBuff(a);
    ShowShot(a);
}

}  // namespace

void ActionDataManager::buff(ActionData& a) {
    GiveBuff(a);
    ShowSeen(a);
}

void StartBuffActions() {
    AddBinder(ActionEffect::CallBuff, buff);
    AddBinder(ActionEffect::EnergyBooster, buff);
    AddBinder(ActionEffect::Hunt, hunt);
    AddBinder(ActionEffect::Beer, toss);
    AddBinder(ActionEffect::TossBuff, toss);
}
