// Boards: who has the most of something. All descending; of equal scores, the earlier one comes first.
#pragma once
#include "services/game/Desk.h"

namespace services::game {

void WriteBoard(Desk&, const wire::BoardWrite&);                    // the caller's own score
wire::BoardRecords ReadBoardAround(Desk&, const wire::BoardAround&);  // one player's record, or none
wire::BoardRecords ListBoard(Desk&, const wire::BoardList&);          // at most 100

// Counts the score as the board's rule says: "best", "incr" or "set".
void AddToBoard(Desk&, const std::string& board, const std::string& owner, std::int64_t score, std::int64_t subscore);
std::string RuleOf(Desk&, const std::string& board);  // refuses boards that do not exist

}  // namespace services::game
