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

std::string FindPlayer(Desk& desk, const std::string& text) {
    const auto found = desk.db.One<std::string>("SELECT id FROM accounts WHERE id = ?1 OR (?2 <> '' AND (userNameKey = ?2 OR emailKey = ?2 OR displayNameKey = ?2)) LIMIT 1", text, NameKey(text));
    if (!found) Wrong("nobody is called " + text);
    return std::get<0>(*found);
}

void Do(GameServer& server, const Operators::Answer& answer, std::function<void(Desk&, std::string& said)> work) {
    auto said = std::make_shared<std::string>();
    server.Work(
        [said, work = std::move(work)](Desk& desk) {
            said->clear();
            work(desk, *said);
        },
        [said, answer](const std::string& problem) { answer({problem.empty(), problem.empty() ? *said : problem}); });
}

}  // namespace services::game
