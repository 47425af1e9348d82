/*
 * Looks up the authored board settings and picks the default map, where a fixed test map wins only
 * if it has a name.
 */
#include "match/board/BlockSetting.h"

#include "foundation/settings/Authored.h"
#include "foundation/settings/GameSetting.h"

BlockSetting& BlockSetting::setting() { return FindAuthored<BlockSetting>("Prefabs/System/Setting/BlockSetting"); }

std::string BlockSetting::MapDefault() const {
    const auto& test = GameSetting::setting().Override;
    return test.isFixMap && !test.FixMapTest.empty() ? test.FixMapTest : MapDefaultFile;
}
