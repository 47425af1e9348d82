/*
 * Registers the behaviours of the gacha and chest screens with the engine.
 */
#include "screens/boxes/StartBoxes.h"

#include "screens/boxes/ChestObj.h"
#include "screens/boxes/GachaPage.h"

void StartBoxes() { engine::AddBehaviourKinds<GachaPage, GachaBarObj, ChestObj>(); }
