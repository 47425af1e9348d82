/*
 * Gives commands one way to fail, to read a number or a player from typed text, and to run work
 * against a Desk. Wrong throws; Do hands the work to the server and answers with what was said, or
 * with the problem if there is one.
 */
#include "services/game/operators/OperatorWork.h"

#include "core/NumberText.h"
#include "services/game/accounts/Names.h"

namespace services::game {

void Wrong(const std::string& what) { throw std::runtime_error(what); }

std::int64_t ReadNumber(const std::string& text) {
    const auto number = core::ReadWhole<std::int64_t>(text);
    if (!number) Wrong(text + ": expected a whole number");
    return *number;
}

// The id is compared as typed, the other names through NameKey. A user name wins before e-mail
// addresses and display names are looked at.
std::string FindPlayer(Desk& desk, const std::string& text) {
    const std::string key = NameKey(text);
    if (const auto own = desk.db.One<std::string>("SELECT id FROM accounts WHERE id = ?", text)) return std::get<0>(*own);
    if (const auto own = desk.db.One<std::string>("SELECT id FROM accounts WHERE userNameKey = ?", key)) return std::get<0>(*own);
    // Without ?1 <> '' an empty key would match accounts whose own keys are empty.
    const auto found = desk.db.All<std::string, std::string, std::string>(
        "SELECT id, userName, displayName FROM accounts WHERE ?1 <> '' AND (emailKey = ?1 OR displayNameKey = ?1)", key);
    if (found.empty()) Wrong("there is no player called " + text);
    if (found.size() == 1) return std::get<0>(found.front());
    std::string several = "several players are called " + text + "; give the id of one:";
    for (const auto& [id, userName, displayName] : found) several += "\n" + id + "  " + userName + "  " + displayName;
    Wrong(several);
}

void Do(GameServer& server, const Operators::Answer& answer, std::function<void(Desk&, std::string& said)> work) {
    auto said = std::make_shared<std::string>();
    server.Work(
        [said, work = std::move(work)](Desk& desk) {
            // Should the work run more than once, only the last run's text is answered.
            said->clear();
            work(desk, *said);
        },
        [said, answer](const std::string& problem) { answer({problem.empty(), problem.empty() ? *said : problem}); });
}

}  // namespace services::game
