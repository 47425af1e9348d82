// The names of the values in events: a misspelled one does not compile.
//
//     record->GetArg(EventKey::hitSeat).Int()
//     formula.AddFormula(EventKey::Block::rotate, 90);
#pragma once
#include <string_view>

#include "core/Each.h"

// Makes a constant whose text is its own name: hitSeat becomes a string_view that holds "hitSeat".
// Renaming a key therefore changes what goes into the records, and clients that exchange events
// have to agree on that text.
#define EVENT_KEY(name) inline constexpr std::string_view name = #name;
#define EVENT_KEYS(...) CORE_EACH(EVENT_KEY, __VA_ARGS__)

namespace EventKey {

EVENT_KEYS(playerID, playerEnd, playerStart, eventData, hitSeat, senderSeat, from, to, blockID, blockIDs, brakeblock, timeout, timing,
           waitingtime, name, value, valuespecial, damage, duration, heal, energyCharge, action, actionID, abilityID, buffdata,
           turnRunningIndex, walk, animState, isCheckIn, flagwinnerpoint, model, hide, unhide, viewhide, replacement, removekey, callbackID,
           anim, formula, flag, split, system_call, playerSeat, after, winner, case_of_win, waiting, reward, seat, stun)

namespace Header {  // results: what they are
// Names of records, as EventService::Make takes them. One may double as an argument: a hit caused
// by a buff is a record named hit that carries the buff's ID under buff.
EVENT_KEYS(hit, ignorehit, buff, desbuff, flagwinner, update, environment, gameActivity, openBlock, readybrakeBlock, effect)
}
namespace HitEffect {
// effectID is the argument, damageshield one of its values.
EVENT_KEYS(effectID, damageshield, ignoreshield)
}
namespace Block {
EVENT_KEYS(notmove, notCheckIn, rotate)
}
namespace Buff {
EVENT_KEYS(buffID, turnMaker, turnTimeout, duration, forcecharge)
}
namespace Environment {
// environment_act_type says what a record does: EnvironmentsAdd gives it the value
// environment_add, EnvironmentsDes the value environment_des.
EVENT_KEYS(environment_act_type, environmentID, playermaker_iD, instance_ID, environment_add, environment_des, environment_update, hitstone,
           hitDestory, hitactive, oncespwan, openblockactive, incase)
namespace Trap {
EVENT_KEYS(ontrigger, trapoption, splitcount, moveto, movetoOrigin, creatingactive)
}
namespace Turret {
EVENT_KEYS(turretactive, turrettype, turretdmgpositions)
}
}  // namespace Environment
namespace GameActivity {
EVENT_KEYS(gameActivityID, gameActivity_add, gameActivity_stay, gameActivity_run, duration, turnActive)
}
namespace Gui {
// Written out, because the constants have a capital letter that their text lacks, and the macro
// would copy it.
inline constexpr std::string_view actionRecommend = "actionrecommend", actionBlock = "actionblock";
}
namespace Gift {
EVENT_KEYS(gift, airdrop, heal, energyCharge)
}
namespace Communication {
EVENT_KEYS(message, from, to, text, type, name, channel, emo, ping, deadping, vote, gift, actionID, incase, reporting, rampage, tauntvote,
           isvote)
}

}  // namespace EventKey

#undef EVENT_KEYS
#undef EVENT_KEY
