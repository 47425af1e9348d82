// May this player use this action now? His buffs and the block under him decide. Cards, buttons and bots ask the same.
#pragma once
#include "core/Fields.h"

struct ActionData;
class PlayingData;

ENUM(ActionItemStatus, None = -1, Recommend = 1, Block = 2, Skip = 3)

namespace ActionStatus {

ActionItemStatus CalCastActionStatus(PlayingData&, ActionData&);  // changes nothing

}  // namespace ActionStatus
