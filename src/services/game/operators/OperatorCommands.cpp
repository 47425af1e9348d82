/*
 * Adds the operators' commands for mail, bans, players, boards and the date. Each handler checks
 * the form of its words and then hands Do() a piece of work that runs at a Desk, where the
 * database is at hand, and fills in the answer. What touches connections or the clock is put off
 * with desk.after() until that work is done. The work can outlive the handler's arguments, so it
 * holds copies of the words, and references only to the server, relay and clock.
 */
#include "services/game/operators/OperatorCommands.h"

#include <algorithm>
#include <ctime>

#include "core/Files.h"
#include "core/Letters.h"
#include "core/NumberText.h"
#include "services/game/operators/FaultCommand.h"
#include "services/game/operators/OperatorWork.h"
#include "services/game/storage/Boards.h"
#include "services/game/storage/Objects.h"
#include "services/relay/Relay.h"

namespace services::game {

namespace {

using Answer = Operators::Answer;

// "90s", "15m", "36h", "7d", also with a sign.
std::chrono::seconds Duration(const std::string& text) {
    const std::int64_t units[] = {1, 60, 3600, 86400};
    // The index of the unit's letter picks its factor. An empty text gets 4 and an unknown letter
    // npos, and both are above 3.
    const std::size_t unit = text.empty() ? 4 : std::string_view("smhd").find(text.back());
    if (unit > 3) Wrong(text + ": expected a time like 90s, 15m, 36h or 7d");
    // Cuts off a plus sign and the unit: +36h leaves 36, which gives 129,600 seconds, and -1d
    // gives -86,400.
    const std::int64_t number = ReadNumber(text.substr(text.starts_with('+'), text.size() - 1 - text.starts_with('+')));
    // Checked before multiplying; a million days are 86,400,000,000 seconds, which 64 bits hold.
    if (std::abs(number) > 1'000'000) Wrong(text + ": this is too long");
    return std::chrono::seconds(number * units[unit]);
}

// "2026-12-24" or "2026-12-24T18:00".
Utc Date(const std::string& text) {
    std::tm date{};
    // strptime() returns null where the text does not fit, and otherwise the place where it
    // stopped. Without a time the zeroed fields mean midnight, UTC.
    const char* end = ::strptime(text.c_str(), "%Y-%m-%d", &date);
    if (end && *end == 'T') end = ::strptime(end + 1, "%H:%M", &date);
    // Kept from before timegm(), since a changed day is how a date that does not exist shows: for
    // 2026-02-30 the test compares 2 with 30.
    const int day = date.tm_mday;
    const std::time_t time = ::timegm(&date);  // turns the 30th of February into the 2nd of March
    if (!end || *end || date.tm_mday != day) Wrong(text + ": expected a date like 2026-12-24 or 2026-12-24T18:00");
    return Utc(std::chrono::seconds(time));
}

std::string DateText(std::int64_t seconds) {
    const std::time_t time = seconds;
    std::tm date{};
    ::gmtime_r(&time, &date);
    char text[40];
    std::strftime(text, sizeof text, "%Y-%m-%d %H:%M:%S UTC", &date);
    return text;
}

// ---- Mail ----

std::string CheckedReward(const std::string& text) {
    const core::Json reward = core::Json::Parse(text, "reward");
    if (!IsReward(reward))
        Wrong(R"(a reward looks like {"Type":"Resource","ID":"coin","Value":100}; types are )"
              "Resource, ItemBag, Costume, Character, Durable, Expertise");
    return core::ToJson(reward);
}

wire::game::Mail ReadMail(const Words& words, std::int64_t now) {
    wire::game::Mail mail;
    // The first word names the recipients. The name of a part ends at the first equals sign, so
    // message=a=b has the value a=b, and a word without one has an empty value.
    for (auto word = words.begin() + 1; word != words.end(); ++word) {
        const std::string name = word->substr(0, word->find('=')), value = word->size() > name.size() ? word->substr(name.size() + 1) : "";
        if (name == "header") mail.Header = value;
        else if (name == "message") mail.Message = value;
        else if (name == "from") mail.From = value;
        else if (name == "picture") mail.ImgUrl = value;
        else if (name == "language") mail.LanguageKey = value;
        else if (name == "expire") mail.Expire = now + Duration(value).count();
        else if (name == "reward") mail.Reward.text = CheckedReward(value);
        else Wrong(name + ": unknown part of a mail");
    }
    if (mail.Header.empty() && mail.LanguageKey.empty()) Wrong("a mail needs a header or a language key");
    return mail;
}

// The first column of a table has its IDs; currencies have no table. Servers without built content take any ID.
void CheckContentHas(const core::Json& reward, const std::filesystem::path& content) {
    const std::string type = reward["Type"].Text(), id = reward["ID"].Text();
    const std::string_view currencies[] = {"coin", "gem", "jigsaw", "leafpoint", "exp"};
    // An Expertise is looked up by its character, in CharacterData.txt.
    const std::string table = (type == "Expertise" ? "Character" : type) + "Data.txt";
    const auto rows = core::ReadFile(content / "Assets/AssetsResources/Editor/AssetsBundle/database" / table);
    // The line break and the tab make the whole first column match, so ab is not found in abc. The
    // first line has no break before it and is never matched. Resource IDs are compared in lower
    // case, the IDs in tables as written.
    if (type == "Resource" ? !std::ranges::count(currencies, core::ToLower(id)) : rows && rows->find('\n' + id + '\t') == rows->npos)
        Wrong("reward: no " + type + " has the ID " + id);
}

void Mail(GameServer& server, const Clock& clock, const std::filesystem::path& content, const Words& words, const Answer& answer) {
    if (words.size() < 2) Wrong("expected recipients and a header");
    const wire::game::Mail mail = ReadMail(words, clock.Now().time_since_epoch().count() / 1000);
    if (mail.Reward.IsObject()) CheckContentHas(core::Json::Parse(mail.Reward.text), content);
    Do(server, answer, [mail, to = words[0]](Desk& desk, std::string& said) {
        std::vector<std::string> players;
        if (to == "all") {
            for (auto& [id] : desk.db.All<std::string>("SELECT id FROM accounts")) players.push_back(std::move(id));
        } else {
            // For "Fox, Tea" with its 8 characters the parts run from 0 to 3 and from 4 to 8, the
            // blank trimmed; then from is 9 and the loop ends. A name given twice gets two mails.
            for (std::size_t from = 0; from <= to.size();) {
                const std::size_t comma = std::min(to.find(',', from), to.size());
                players.push_back(FindPlayer(desk, std::string(core::Trimmed(std::string_view(to).substr(from, comma - from)))));
                from = comma + 1;
            }
        }
        // The names are all looked up before the first mail goes out. Each copy has an InstantID
        // of its own.
        for (const std::string& player : players) {
            wire::game::Mail own = mail;
            own.InstantID = "m" + Secrets::NewToken().substr(0, 16);
            SendMail(desk, player, {own});
        }
        said = "sent to " + std::to_string(players.size()) + (players.size() == 1 ? " player" : " players");
    });
}

// ---- Players ----

void Ban(GameServer& server, relay::Relay& relay, const Clock& clock, const Words& words, const Answer& answer, bool isBanned) {
    if (words.size() != 1) Wrong("which player?");
    Do(server, answer, [&server, &relay, &clock, who = words[0], isBanned](Desk& desk, std::string& said) {
        const std::string id = FindPlayer(desk, who);
        desk.db.Run("UPDATE accounts SET banned = ? WHERE id = ?", std::int64_t(isBanned), id);
        if (isBanned) {
            // Without the rows no refresh token works any more. The open connections are cut
            // afterwards, and unban brings neither back: the player signs in anew.
            desk.db.Run("DELETE FROM sessions WHERE account = ?", id);
            desk.after([&server, &relay, &clock, id] {
                relay.hall.Dismiss(id, wire::relay::Cause::banned, clock.SteadyNow());
                server.EndSessions([&](const Caller& c) { return c.userId == id; });
            });
        }
        said = (who == id ? id : who + " (" + id + ")") + (isBanned ? " is banned" : " may sign in again");
    });
}

void ShowPlayer(GameServer& server, const Words& words, const Answer& answer) {
    if (words.size() != 1) Wrong("which player?");
    Do(server, answer, [who = words[0]](Desk& desk, std::string& said) {
        const std::string id = FindPlayer(desk, who);
        const auto [userName, displayName, banned, created] = *desk.db.One<std::string, std::string, std::int64_t, std::int64_t>(
            "SELECT userName, displayName, banned, created FROM accounts WHERE id = ?", id);
        said = "id        " + id + "\nuser name " + userName + "\nname      " + displayName + "\nsince     " + DateText(created / 1000) +
               "\nonline    " + (desk.office.online.Has(id) ? "yes" : "not shown") + "\nbanned    " + (banned ? "yes" : "no");
        // Pads the board's name to 10 columns; a longer one still gets one space.
        for (const auto& [board, score, submissions] : desk.db.All<std::string, std::int64_t, std::int64_t>(
                 "SELECT board, score, submissions FROM records WHERE owner = ? ORDER BY board", id))
            said += "\n" + board + std::string(board.size() < 10 ? 10 - board.size() : 1, ' ') + std::to_string(score) + " in " +
                    std::to_string(submissions);
    });
}

void Board(GameServer& server, const Words& words, const Answer& answer) {
    // Only two words make a reset; with three, reset is taken as the name of a player.
    const bool isReset = words.size() == 2 && words[1] == "reset";
    if (!isReset && words.size() != 3) Wrong("board NAME reset, or board NAME PLAYER SCORE");
    Do(server, answer, [words, isReset](Desk& desk, std::string& said) {
        RuleOf(desk, words[0]);
        if (isReset) {
            said = std::to_string(desk.db.Run("DELETE FROM records WHERE board = ?", words[0])) + " records removed";
            return;
        }
        const std::int64_t score = ReadNumber(words[2]);
        if (score < 0 || score > 2'147'483'647) Wrong("a score is a number from 0 to 2147483647");
        // Corrects an existing record and adds none, so 0 changed rows mean that the player has no
        // score here.
        const int changed =
            desk.db.Run("UPDATE records SET score = ? WHERE board = ? AND owner = ?", score, words[0], FindPlayer(desk, words[1]));
        said = changed ? "corrected" : words[1] + " is not on this board";
    });
}

// ---- The date ----

void Time(GameServer& server, Clock& clock, const Words& words, const Answer& answer) {
    // Starting from the present shift lets the bare command show the date without changing it, and
    // makes time shift 1d add up: given twice, it moves the date by two days.
    std::chrono::milliseconds shift = clock.Shift();
    // The clock keeps running from the date set, as only the distance to the real date is kept.
    if (words.size() == 2 && words[0] == "set") shift = Date(words[1]) - clock.Real();
    else if (words.size() == 2 && words[0] == "shift") shift += Duration(words[1]);
    else if (words.size() == 1 && words[0] == "real") shift = {};
    else if (!words.empty()) Wrong("time, time set DATE, time shift 1d, or time real");
    Do(server, answer, [&clock, shift](Desk& desk, std::string& said) {
        desk.db.Run("INSERT INTO memory VALUES ('shift', ?) ON CONFLICT DO UPDATE SET value = excluded.value", shift.count());
        // The clock changes only after the Desk's work, so the answer below adds the new shift to
        // the real date itself.
        desk.after([&clock, shift] { clock.SetShift(shift); });
        said = "the date for players is now " + DateText((clock.Real() + shift).time_since_epoch().count() / 1000);
    });
}

}  // namespace

// The mail handler has its own copy of content; the other arguments are captured by reference and
// must outlive the commands.
void AddOperatorCommands(Operators& operators, GameServer& server, relay::Relay& relay, Clock& clock,
                         const std::filesystem::path& content) {
    operators.Add("mail",
                  "all|PLAYER,... header=... message=... [from=] [picture=] [language=KEY] [expire=7d] "
                  "[reward={\"Type\":...,\"ID\":...,\"Value\":...}]",
                  [&, content](const Words& words, const Answer& answer) { Mail(server, clock, content, words, answer); });
    operators.Add("ban", "PLAYER", [&](const Words& words, const Answer& answer) { Ban(server, relay, clock, words, answer, true); });
    operators.Add("unban", "PLAYER", [&](const Words& words, const Answer& answer) { Ban(server, relay, clock, words, answer, false); });
    operators.Add("player", "PLAYER", [&](const Words& words, const Answer& answer) { ShowPlayer(server, words, answer); });
    operators.Add("board", "NAME reset | NAME PLAYER SCORE",
                  [&](const Words& words, const Answer& answer) { Board(server, words, answer); });
    operators.Add("time", "[set 2026-12-24T18:00 | shift 1d | real]",
                  [&](const Words& words, const Answer& answer) { Time(server, clock, words, answer); });
    AddFaultCommand(operators, server, relay, clock);
}

}  // namespace services::game
