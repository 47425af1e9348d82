/*
 * Makes the console's behaviours known to the engine and hands the match two functions to call
 * about a block or a player. Each returns whether it took the report.
 */
#include "devconsole/StartDevConsole.h"

#include "devconsole/DebugContentGUI.h"
#include "devconsole/DebugInput.h"
#include "devconsole/DebugingPopup.h"
#include "devconsole/EditorCharacterCostume.h"
#include "devconsole/Junk.h"
#include "devconsole/Logger.h"
#include "devconsole/NodeInspector.h"
#include "match/view/MatchDoors.h"

void StartDevConsole() {
    engine::AddBehaviourKinds<DebugInput, DebugContentGUI, DebugContentObj, DebugingPopup, Junk, Logger, NodeInspector, NodeInspectorRow,
                              EditorCharacterCostume, CostumeIcon>();
    MatchDoors::Get().reportBlock = [](const BlockObj& block) {
        // Asked once and kept, so that the popup and the returned answer cannot disagree.
        const bool isWanted = DebugInput::IsDebugShift();
        if (isWanted) DebugingPopup::OnBlock(block);
        return isWanted;
    };
    MatchDoors::Get().reportPlayer = [](const PlayingData& player) {
        const bool isWanted = DebugInput::IsDebugShift();
        if (isWanted) DebugingPopup::OnPlaying(player);
        return isWanted;
    };
}
