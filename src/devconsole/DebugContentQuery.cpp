/*
 * Turns a typed line into a status and a set of rows. OnSubmit resets the shared static state,
 * QueryAction splits the line and walks the table of commands, and RunCommand calls each match and
 * records how it went. The static `isFinish` and `exception` then decide the status, while rows
 * gather in DebugContentDatas. The readers of Line throw on bad arguments, and guarded commands
 * rely on that to report them.
 */
#include "devconsole/DebugContentQuery.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "core/NumberText.h"
#include "devconsole/DebugContentGUI.h"
#include "devconsole/DebugInput.h"

namespace {

using Command = DebugContentQuery::Command;

// These are bits, so a command can have both: `guarded | ownFinish` is 3, and RunCommand tests
// each bit by itself. `plain` is 0, the absence of both.
constexpr int plain = Command::plain, guarded = Command::guarded, ownFinish = Command::ownFinish;

// In the order in which they are tried.
const Command commands[] = {
    {"!offline", {}, plain, GameCommands::Offline},
    {"!online", {}, plain, GameCommands::Online},
    {"!disablelocalhash", {}, plain, GameCommands::DisableLocalHash},
    {"!localhash", {}, plain, GameCommands::LocalHash},
    {"!turnduration", {}, guarded, MatchCommands::TurnDuration},
    {"!room", {}, ownFinish, MatchCommands::Room},
    {"!loadscene", {}, ownFinish, GameCommands::LoadScene},
    {"!add-action", {}, ownFinish, MatchCommands::AddAction},  // also matches !add-actions
    {"!unhide", {}, plain, MatchCommands::Unhide},
    {"!openblockindex", {}, plain, MatchCommands::OpenBlockIndex},
    {"!energyfull", {}, plain, MatchCommands::EnergyFull},
    {"!openDebug", {}, plain, GameCommands::OpenDebug},
    {"!openLog", {}, plain, GameCommands::OpenLog},
    {"!debug", {}, plain, GameCommands::Debug},
    {"!iambot open", {}, plain, MatchCommands::BotOpen},
    {"!iambot close", {}, plain, MatchCommands::BotClose},
    {"!changeflag", {}, plain, MatchCommands::ChangeFlag},
    {"!iamwinner", {}, plain, MatchCommands::IAmWinner},
    {"!mapedit", {}, plain, MatchCommands::MapEdit},
    {"!mapexit", {}, plain, MatchCommands::MapExit},
    {"!maponlinetest", {}, plain, MatchCommands::MapOnlineTest},
    {"!set_walkspeed", {}, guarded, MatchCommands::WalkSpeed},
    {"!set_timespeed", {}, guarded, GameCommands::TimeSpeed},
    {"!fixcombat", {}, guarded, MatchCommands::FixCombat},
    {"!newroom", {}, guarded | ownFinish, MatchCommands::NewRoom},
    {"!joinroom", {}, guarded | ownFinish, MatchCommands::JoinRoom},
    {"!fps open", {}, plain, GameCommands::Fps},
    {"!info", {}, plain, GameCommands::Info},
    {"!cleartutorial", {}, guarded, RecordCommands::ClearTutorial},
    {"!clearallpref", {}, guarded, GameCommands::ClearAllPref},
    {"!starttutorial", {}, guarded, RecordCommands::StartTutorial},
    {"!skiptutorial", {}, guarded, RecordCommands::SkipTutorial},
    {"!gui close", "!gui open", plain, GameCommands::Gui},
    {"!ignore", {}, guarded, GameCommands::Ignore},
    {"!serverchange", {}, guarded, GameCommands::ServerChange},
    {"!serverconfig", {}, guarded, GameCommands::ServerConfig},
    {"!addweaponskin", {}, ownFinish, RecordCommands::AddWeaponSkin},
    {"!addcostume", {}, plain, RecordCommands::AddCostume},
    {"!addcharacter", {}, plain, RecordCommands::AddCharacter},
    {"!additem", {}, plain, RecordCommands::AddItem},
    {"!add", {}, ownFinish, RecordCommands::AddItemsOfKind},  // !addgacha, !addmaterial, ...
    {"!setplayerlevel", {}, guarded, RecordCommands::PlayerLevel},
    {"!setcharacterlevel", {}, guarded, RecordCommands::CharacterLevel},
    {"!setbplevel", {}, guarded, RecordCommands::BattlePassLevel},
    {"!addmoney", {}, guarded, RecordCommands::AddMoney},
    {"!addmail", {}, guarded, RecordCommands::AddMail},
    {"!dailybonus", {}, plain, RecordCommands::DailyBonus},
    {"!adddaily", {}, guarded, RecordCommands::AddDaily},
    {"!startfestival", {}, guarded, RecordCommands::StartFestival},
    {"!endfestival", {}, guarded, RecordCommands::EndFestival},
    {"!refreshmission", {}, guarded, RecordCommands::RefreshMission},
    {"!save", {}, guarded, RecordCommands::Save},
};

// Success is noted before the command runs, so that a guarded failure can take it back. An
// exception from an unguarded command leaves through QueryAction and OnSubmit, so no later command
// is tried and no status is returned.
void RunCommand(const Command& command, const DebugContentQuery::Line& line) {
    if (!(command.manner & ownFinish)) DebugContentQuery::isFinish = true;
    if (!(command.manner & guarded)) return command.run(line);
    try {
        command.run(line);
    } catch (const std::exception& e) {
        // Needed for `ownFinish` commands too, which may have set it before they threw.
        DebugContentQuery::isFinish = false;
        // A later failure in the same line overwrites this message, but a later success doesn't
        // clear it.
        DebugContentQuery::exception = e.what();
    }
}

}  // namespace

// Returns an empty status, and leaves the old rows and flags alone, where the console isn't
// allowed.
std::string DebugContentQuery::OnSubmit(const std::string& query) {
    if (!DebugInput::IsAllowed()) return {};
    isFinish = isEnded = false;
    exception.clear();
    // This has to come before the commands run, because they add their rows here. Views share
    // ownership of their row, so an open window keeps working after its row has left this list.
    DebugContentData::DebugContentDatas.clear();
    QueryAction(query);
    // An error wins over `isFinish`: if one command of a line fails and another succeeds, the
    // status is the error.
    if (exception.empty()) exception = isFinish ? "Finish." : "Can not find command.";
    return exception;
}

void DebugContentQuery::QueryAction(const std::string& query) {
    if (!DebugInput::IsAllowed()) return;
    // Lives only until this function returns. A command that needs a word later, for instance in a
    // row's OnClick, has to copy it.
    const Line line(query);
    // Help needs the whole line to be equal, unlike the commands below: "!help !info" runs only
    // `!info`.
    if (query == "!help") {
        isFinish = true;
        Help();
    }
    // A text also matches inside a longer one, so the order of the table matters. "!addmoney"
    // contains "!add", which stands earlier: AddItemsOfKind runs first, and AddMoney follows
    // unless `isEnded` has been set by then. Upper and lower case differ.
    for (const Command& command : commands)
        if (!isEnded && (line.Has(command.text) || (!command.otherText.empty() && line.Has(command.otherText)))) RunCommand(command, line);
}

// ---- the words of a line

DebugContentQuery::Line::Line(const std::string& query) : text(query) {
    // The `<=` keeps the empty word at the end: an empty line gives one empty word, and "!save "
    // gives "!save" and "". Two spaces in a row likewise make an empty word, which moves the
    // arguments after it one place on.
    for (std::size_t from = 0; from <= text.size();) {
        const std::size_t to = std::min(text.find(' ', from), text.size());
        words.push_back(text.substr(from, to - from));
        from = to + 1;
    }
}

// Places count from 0 but the message counts from 1: `Word(1)` on "!addmoney" reports that word 2
// is missing.
const std::string& DebugContentQuery::Line::Word(std::size_t place) const {
    if (place >= words.size()) throw std::invalid_argument("word " + std::to_string(place + 1) + " is missing");
    return words[place];
}
// A missing word is reported by Word before any parsing. The overload with a default covers only
// that case; a word that is there but isn't a whole number still throws.
std::int32_t DebugContentQuery::Line::Whole(std::size_t place) const {
    if (const auto number = core::ReadWhole<std::int32_t>(Word(place))) return *number;
    throw std::invalid_argument("'" + Word(place) + "' is not a whole number");
}
float DebugContentQuery::Line::Number(std::size_t place) const {
    const auto number = core::ReadNumber(Word(place));
    // Tested after narrowing to float, so a number that becomes infinite there is refused as well.
    if (number && std::isfinite(float(*number))) return float(*number);
    throw std::invalid_argument("'" + Word(place) + "' is not a number");
}
// Throws rather than falling back to false, so a mistyped word can't pass for a chosen value.
bool DebugContentQuery::Line::Flag(std::size_t place) const {
    if (const auto flag = core::ReadFlag(Word(place))) return *flag;
    throw std::invalid_argument("'" + Word(place) + "' is neither true nor false");
}

// ---- help

void DebugContentQuery::AddHelp(const std::string& head, const std::string& description, std::vector<std::string> contents) {
    DebugContentData& row = DebugContentData::Add(head, description);
    row.Contents = std::move(contents);
    // The text is captured by copy because the row outlives this call. A click only fills the
    // input line, which leaves room for arguments: "!iambot" alone matches no command until "open"
    // or "close" is added.
    row.OnClick = [head] { DebugContentGUI::Propose(head); };
}

// These rows are written by hand, apart from the table, so a command that is added or renamed
// there needs a change here too. The console lists them in the order of these calls.
void DebugContentQuery::Help() {
    // Parts the examples without a sector from those with one, in the rows of `!newroom` and
    // `!joinroom`.
    const std::string line(39, '-');
    AddHelp("!save", "save to local");
    AddHelp("!add-actions", "[ingame only] add action on playing");
    AddHelp("!iamwinner", "[ingame only] fix end game with Win result");
    AddHelp("!setplayerlevel", "[main menu only] Set a player level, the default value is level 10");
    AddHelp("!setcharacterlevel", "[main menu only] Set a main character level, the default value is level 10");
    AddHelp("!setbplevel", "[main menu only] Set a player battle pass level, the default value is level 30");
    AddHelp("!addcharacter", "Open character list.");
    AddHelp("!addcostume", "Open costume list.");
    AddHelp("!additem", "Open item list.");
    // The table has no entry of its own for this one, nor for material, booster, pocket, recipe
    // and rent: the general "!add" catches them all.
    AddHelp("!addgacha", "Open Gacha list.");
    AddHelp("!addmaterial", "Open Matirials list.");
    AddHelp("!addbooster", "Open Booster list.");
    AddHelp("!addmoney", "Add currencies to player.");
    AddHelp("!addmail", "Add local mail with template");
    AddHelp("!iambot", "set my character to bot.", {"!iambot open/close"});
    AddHelp("!debug", "open Debuging.");
    AddHelp("!openDebug", "open Debuging.");
    AddHelp("!openLog", "openLoging.");
    AddHelp("!mapedit", "open editor map player.");
    AddHelp("!mapexit", "Exit editor map player.");
    AddHelp("!maponlinetest", "Created Online Map For Test.");
    AddHelp("!changeflag", "changeflag position.");
    AddHelp("!fixcombat", "set fix combat all time.");
    AddHelp("!unhide", "unhide all player in room.");
    AddHelp("!energyfull", "set energy full.");
    AddHelp("!set_walkspeed", "set walk speed character.", {"!set walkspeed 1", "!set walkspeed 99"});
    AddHelp("!set_timespeed", "set game timespeed.", {"!set_timespeed 0.1", "!set_timespeed 2.0"});
    AddHelp("!newroom", "created new room and change sector.", {"!newroom", "!newroom", line, "!newroom sector", "!newroom freeforall"});
    AddHelp("!joinroom", "join new room and change sector.",
            {"!joinroom roomname", "!joinroom WTXB25", line, "!joinroom sector roomname", "!joinroom freeforall WTXB25"});
    AddHelp("!openblockindex", "open block index number on game.");
    AddHelp("!fixcombat", "set case Arena-Combat 100% all weapon");
    AddHelp("!fps open", "Open game fps report.");
    AddHelp("!info", "Open info device report.");
    AddHelp("!offline", "set game to OFFLINE mode.");
    AddHelp("!online", "set game to ONLINE mode.");
    AddHelp("!ignore", "Open ignore list.");
    // Opening and closing share one table entry with two texts, so Gui runs once even for a line
    // that holds both.
    AddHelp("!gui open", "Open GUI.");
    AddHelp("!gui close", "Close GUI.");
    AddHelp("!starttutorial", "Start Tutorial");
    AddHelp("!skiptutorial", "Skip this tutorial.");
    AddHelp("!cleartutorial", "Clear all lessons of tutorial.");
    AddHelp("!clearallpref", "Clear all player preference.");
    AddHelp("!turnduration", "Change Time Duration of Turn, starting with the next turn.",
            {"!turnduration 60", "!turnduration 30", "!turnduration clear"});
    AddHelp("!dailybonus", "Daily login bonus tools list");
    AddHelp("!loadscene", "!loadscene sc_001");
    AddHelp("!startfestival", "Start the first festival in 5 seconds.");
    AddHelp("!endfestival", "End the first festival in 5 seconds.");
    AddHelp("!adddaily", "Advance the daily gifts by some days.", {"!adddaily 3"});
    AddHelp("!refreshmission", "Replace today's missions with new ones.");
    AddHelp("!addweaponskin", "Open weapon skin list.");
    AddHelp("!addpocket", "Open pouch list.");
    AddHelp("!addrecipe", "Open recipe list.");
    AddHelp("!addrent", "Open hero ticket list.");
    AddHelp("!add-action", "[ingame only] add one action by its ID", {"!add-action act_5"});
    AddHelp("!room", "[host only] open, close, hide or show the room.", {"!room open", "!room close", "!room hide", "!room unhide"});
    AddHelp("!serverchange", "List the addresses of all servers.");
    AddHelp("!serverconfig", "Show the server's configuration.");
    AddHelp("!localhash", "Check the local save.");
    AddHelp("!disablelocalhash", "Don't check the local save.");
}
