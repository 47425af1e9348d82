// What the game does while a step of a lesson is up. Most end the step themselves, when something has happened; each asks first
// whether it has happened already. The others leave it to the player.
//
// | objective_display, objective_active | the aims are shown, and which one comes now |
// | objective_complete | one of them is done; after TimeNext it goes on |
// | intro_arena | the small island with one opponent; until the match stands |
// | intro_startfirstturn, intro_startturn | until his turn has begun, and TimeNext longer |
// | intro_move | he may walk to blockID |
// | intro_confirm | the question beside the block; who has switched questions off goes on at once |
// | intro_collect, intro_endaction | until he has walked, or acted, and TimeNext longer |
// | intro_hold, intro_useitem, intro_useability | reading a card; aiming with a card or an ability |
// | intro_idleitem | the same with what is always at hand |
// | intro_selecttarget | the target: blockID, or where the opponent stands |
// | intro_endturn | ends the turn, whosever it is |
// | intro_botmove, intro_botaction | the opponent walks to blockID, or acts on it; without one, on the player |
// | intro_breakblock | blockID breaks off; while there is something to read, it is only red |
// | intro_stoptime, intro_starttime | the world stands still after TimeWaiting, or goes on; a lesson that ends lets it go on too |
// | intro_timer | the clock of his turn runs for TimeNext; where there is something to read, the step stays |
// | intro_letaction | a turn that is all his own |
// | intro_letfree | from here on it is a match like any other |
// | autonext | what he only reads goes on by itself after TimeWaiting and TimeNext |
// | compete_createroom | what shines leads into a match against three bots |
// | compete_waitroom, compete_waitbot, compete_go | until he is in its room; one more bot; it begins |
// | hide_nextcharacter, sortlayer | a hero's page without its arrows; the lesson on the page layer specificID |
// | mission_daily, add_itembag | he gets three easy missions; an item, specificID |
// | character_select | the card of the hero specificID |
#pragma once
#include "engine/Routine.h"

struct TutorialData;

namespace TutorialFixSequences {

engine::Routine FixSequence(const TutorialData& step);

}
