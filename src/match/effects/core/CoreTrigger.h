// Brings a moment of play to the rules concerned.
//
// While an event is calculated, those are the rules that the shared state of the match names: what lies on a block, what a
// player carries. While it is cast, they are those of the objects on this client's board. The receivers are listed before the
// first one is told, so hooks may add and remove what they like; whatever was removed meanwhile is left out.
#pragma once
#include "match/effects/core/Contexts.h"

struct RuleData;

// The rules that listen on a block and to a player: supplied by the board and by the players' buffs.
struct CoreListeners {
    std::function<std::vector<RuleData*>(const PlayingData&, Core::Call)> buffs = [](auto&, auto) { return std::vector<RuleData*>(); };
    std::function<std::vector<RuleData*>(const BlockObj&, Core::Call)> environments = [](auto&, auto) { return std::vector<RuleData*>(); };
    static CoreListeners& Get();
};
