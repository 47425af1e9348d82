/*
 * Finds the bots' settings and resets those for play style.
 */
#include "match/bots/BotSetting.h"

#include "foundation/settings/Authored.h"

BotSetting& BotSetting::setting() { return FindAuthored<BotSetting>("Prefabs/System/Setting/BotSetting"); }

// Other fields, such as BotCount, stay.
void BotSetting::Clear() {
    isNerfBot = false;
    botClass = BotClass::Normal;
    BotUseOnlyActionIDs.clear();
}
