// A curse gathers over its victim and flies back to the player who cast it.
//
//     CurseOrb::ShowFor(a);                  // whenever this action begins
//     CurseOrb::Show(block, player);
#pragma once

struct ActionData;
class BlockObj;
class PlayingData;

namespace CurseOrb {

void Show(BlockObj& over, PlayingData& caster);
void ShowFor(ActionData&);

}  // namespace CurseOrb
