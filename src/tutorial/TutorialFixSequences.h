// What the game does during a step of a lesson. Most end the step themselves once something has happened, and first check whether
// it already has. The others leave it to the player.
//
// | objective_display, objective_active | shows the objectives, and the current one |
// | objective_complete | one of them is done; continues after TimeNext |
// | intro_arena | the small island with one opponent; until the match is ready |
// | intro_startfirstturn, intro_startturn | until the player's turn has begun, and TimeNext longer |
// | intro_move | the player may walk to blockID |
// | intro_confirm | the question beside the block; continues at once if the player has switched questions off |
// | intro_collect, intro_endaction | until the player has walked, or acted, and TimeNext longer |
// | intro_hold, intro_useitem, intro_useability | reading a card; aiming with a card or an ability |
// | intro_idleitem | the same with an item that is always available |
// | intro_selecttarget | the target: blockID, or the opponent's block |
// | intro_endturn | ends the turn, whichever player's it is |
// | intro_botmove, intro_botaction | the opponent walks to blockID, or acts on it; without blockID, on the player |
// | intro_breakblock | blockID breaks off; while there is text to read, it is only red |
// | intro_stoptime, intro_starttime | the world stops after TimeWaiting, or goes on; the end of a lesson resumes it too |
// | intro_timer | the turn's clock runs for TimeNext; if there is text to read, the step stays |
// | intro_letaction | a turn in which the player may do anything |
// | intro_letfree | from here on it is a normal match |
// | autonext | text without a task continues by itself after TimeWaiting and TimeNext |
// | compete_createroom | the highlighted button leads into a match against three bots |
// | compete_waitroom, compete_waitbot, compete_go | until the player is in its room; one more bot; it begins |
// | hide_nextcharacter, sortlayer | a hero's page without its arrows; the lesson on the page layer specificID |
// | mission_daily, add_itembag | gives the player three easy missions; an item, specificID |
// | character_select | the card of the hero specificID |
#pragma once
#include "engine/Routine.h"

struct TutorialData;

namespace TutorialFixSequences {

engine::Routine FixSequence(const TutorialData& step);

}
