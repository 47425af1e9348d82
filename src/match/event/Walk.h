// Walking: the one walk of a turn, and all the ways in which characters are thrown, pulled and carried besides.
//
//     EventRenderManager::Walk::DiractWalking({.ID = key, .playing = &hit, .targetBlock = to, .walk = WalkType::sping});
//
// Such a direct walk is called on every client, by what it shows; only the client that drives the walking player sends it.
#pragma once
#include <functional>
#include <string>

#include "foundation/formula/Formula.h"
#include "foundation/jobs/FunctionCalling.h"
#include "gamedata/heroes/AnimState.h"
#include "match/event/WalkType.h"

class BlockObj;
class PlayingData;

// Named functions that a direct walk may call before it begins: "callbackID" in its formula, with "formula" as their argument.
namespace EventRenderManager::DirectEvent {
inline Service::Tools::FunctionCalling Callback;
}

namespace EventRenderManager::Walk {

using Done = std::function<void()>;

struct WalkPackage {
    std::string ID;  // if something waits for it: the same on all clients, and different for each event
    PlayingData* playing = nullptr;
    BlockObj* targetBlock = nullptr;
    AnimState anim = AnimState::jump;
    WalkType walk = WalkType::normal;
    Service::Formula formula;  // further values to send with it
    Done callback;
    bool isCheckIn = true;
};

void Call(PlayingData&, BlockObj* target, WalkType);
void Callback(PlayingData* sender, const Service::Formula&, std::int32_t number, Done);
void DiractWalking(const WalkPackage&);
void WalkingLocalDisplay(const WalkPackage&);  // on this client alone
void Init();

}  // namespace EventRenderManager::Walk
