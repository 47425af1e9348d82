// Whether a player may use an action now: it depends on their buffs and the block under them. Cards, buttons and bots ask here.
#pragma once
#include "core/Fields.h"

struct ActionData;
class PlayingData;

ENUM(ActionItemStatus, None = -1, Recommend = 1, Block = 2, Skip = 3)

namespace ActionStatus {

ActionItemStatus CalCastActionStatus(PlayingData&, ActionData&);  // changes nothing

}  // namespace ActionStatus
