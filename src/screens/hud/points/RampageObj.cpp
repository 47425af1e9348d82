#include "screens/hud/points/RampageObj.h"

#include "engine/Scene.h"
#include "gamedata/match/RampageData.h"

void RampageObj::init(const RampageData& rampage, engine::Node* followed) {
    place->init(followed, {});
    place->Step();  // it is there from the first frame on
    labelrun->Run(0, rampage.Point);
    engine::DestroyAfter(GetNode(), destime);
}
