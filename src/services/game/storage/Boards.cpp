/*
 * Keeps the leaderboards in the boards and records tables. Scores reach a record through
 * AddToBoard, which joins the new score with the stored one by the board's rule. WriteBoard stands
 * before it for players: it turns them away from closed boards and lowers what they claim to the
 * limit from HighestNow. Reads and writes alike pass RuleOf first, so an unknown board is refused
 * before its records are touched.
 */
#include "services/game/storage/Boards.h"

#include <algorithm>
#include <limits>

namespace services::game {

namespace {

constexpr std::int64_t highest = std::numeric_limits<std::int32_t>::max();

// What one match can bring to the scores that games write of their own players, and how soon the next one may end.
constexpr std::pair<std::string_view, std::int64_t> broughtByAMatch[] = {{"rank", 200}, {"killCount", 30}, {"winCount", 1}};
constexpr std::int64_t shortestMatch = 30'000, longestCounted = 3'600'000;  // milliseconds; a longer absence was not spent in matches

// The highest score that matches can have brought since it last rose, or since the account was made.
std::int64_t HighestNow(Desk& desk, const std::string& board) {
    const auto brought = std::ranges::find(broughtByAMatch, board, [](const auto& b) { return b.first; });
    if (brought == std::end(broughtByAMatch)) return highest;
    // The board is matched in the join and not in WHERE, so a player without a record still gives
    // a row: score 0, counted from the creation of the account. Only a missing account gives none,
    // and the dereference relies on there being one.
    const auto [score, since] = *desk.db.One<std::int64_t, std::int64_t>(
        "SELECT ifnull(score, 0), ifnull(reached, created) FROM accounts LEFT JOIN records ON owner = id AND board = ? WHERE id = ?", board,
        desk.userId);
    const std::int64_t passed = std::min(std::abs(desk.Now() - since), longestCounted);  // operators may have set the date back
    // Dividing first counts whole matches only: a rank of 1000 reached 95 seconds ago gives 95000
    // / 30000 = 3 matches, so 1000 + 3 * 200 = 1600. From an hour on it stays at 120 matches.
    return score + passed / shortestMatch * brought->second;
}

}  // namespace

std::string RuleOf(Desk& desk, const std::string& board) {
    const auto row = desk.db.One<std::string>("SELECT rule FROM boards WHERE name = ?", board);
    Require(row.has_value(), Reason::notFound, "there is no such board");
    return std::get<0>(*row);
}

void AddToBoard(Desk& desk, const std::string& board, const std::string& owner, std::int64_t score, std::int64_t subscore) {
    Require(score >= 0 && score <= highest && subscore >= 0 && subscore <= highest, Reason::badInput,
            "a score is a number from 0 to 2147483647");
    const std::string rule = RuleOf(desk, board);
    const auto old =
        desk.db.One<std::int64_t, std::int64_t>("SELECT score, subscore FROM records WHERE board = ? AND owner = ?", board, owner);
    std::pair record(score, subscore);
    // Pairs compare by score first and by subscore only between equal scores. A rule that is
    // neither of these two, such as "set", keeps the new pair.
    if (old && rule == "best") record = std::max(record, std::pair(std::get<0>(*old), std::get<1>(*old)));
    if (old && rule == "incr") record = {std::min(highest, score + std::get<0>(*old)), std::min(highest, subscore + std::get<1>(*old))};
    // In SET the bare columns still hold the old values, so an unchanged pair keeps its reached
    // time, and with it its place among equal scores, while submissions still grows.
    desk.db.Run("INSERT INTO records VALUES (?1, ?2, ?3, ?4, 1, ?5) ON CONFLICT DO UPDATE SET"
                " reached = iif(score = ?3 AND subscore = ?4, reached, ?5), score = ?3, subscore = ?4, submissions = submissions + 1",
                board, owner, record.first, record.second, desk.Now());
}

void WriteBoard(Desk& desk, const wire::game::BoardWrite& wanted) {
    RuleOf(desk, wanted.board);
    const auto [isOpen] = *desk.db.One<std::int64_t>("SELECT isOpen FROM boards WHERE name = ?", wanted.board);
    Require(isOpen, Reason::refused, "players can't write their own scores on this board");
    // Too high a score is lowered, not refused. A negative one passes the minimum and is refused
    // in AddToBoard.
    AddToBoard(desk, wanted.board, desk.userId, std::min(wanted.score, HighestNow(desk, wanted.board)), wanted.subscore);
}

wire::game::BoardRecords ReadBoardAround(Desk& desk, const wire::game::BoardAround& wanted) {
    RuleOf(desk, wanted.board);
    const std::string owner = wanted.owner.empty() ? desk.userId : wanted.owner;
    const auto row = desk.db.One<std::int64_t, std::int64_t, std::int64_t>(
        "SELECT score, subscore, submissions FROM records WHERE board = ? AND owner = ?", wanted.board, owner);
    if (!row) return {};
    return {{{owner, std::get<0>(*row), std::get<1>(*row), std::get<2>(*row)}}};
}

wire::game::BoardRecords ListBoard(Desk& desk, const wire::game::BoardList& wanted) {
    RuleOf(desk, wanted.board);
    wire::game::BoardRecords list;
    // Banned players drop out before places are counted from the length of the list, so places run
    // from 1 without gaps.
    for (auto& [owner, score, subscore, submissions, metadata] :
         desk.db.All<std::string, std::int64_t, std::int64_t, std::int64_t, std::string>(
             "SELECT owner, score, subscore, submissions, metadata FROM records JOIN accounts ON id = owner WHERE board = ? AND banned = 0 "
             "ORDER BY score "
             "DESC, reached, owner LIMIT ?",
             wanted.board, std::int64_t(std::clamp(wanted.limit, 0, 100))))
        list.records.push_back({owner, score, subscore, submissions, std::int64_t(list.records.size()) + 1, {std::move(metadata)}});
    return list;
}

}  // namespace services::game
