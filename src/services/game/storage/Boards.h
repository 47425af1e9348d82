// Leaderboards. All are descending; of equal scores, the earlier one comes first. Lists leave out banned players.
#pragma once
#include "services/game/Desk.h"

namespace services::game {

void WriteBoard(Desk&, const wire::game::BoardWrite&);                    // the caller's own score, at most what matches can have brought
wire::game::BoardRecords ReadBoardAround(Desk&, const wire::game::BoardAround&);  // one player's record, or none
wire::game::BoardRecords ListBoard(Desk&, const wire::game::BoardList&);          // at most 100

// Counts the score as the board's rule says: "best", "incr" or "set".
void AddToBoard(Desk&, const std::string& board, const std::string& owner, std::int64_t score, std::int64_t subscore);
std::string RuleOf(Desk&, const std::string& board);  // refuses boards that do not exist

}  // namespace services::game
