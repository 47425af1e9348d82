// Runs the commands in a line typed into the console, and collects the rows to show.
//
//     DebugContentQuery::OnSubmit("!set_timespeed 0.5");      // "Finish."
//
// Commands are found anywhere in the line and tried in a fixed order, so one line can hold several. All of them read their
// arguments from the same positions: the first argument is the second word of the line. A command throws when it fails: for most
// commands the error becomes the status and the next one is tried; for the others it is logged and ends the whole line.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

class DebugContentQuery {
public:
    static inline bool isFinish = false;    // whether a command has done something
    static inline std::string exception;    // error to show as the status instead

    static std::string OnSubmit(const std::string& query);  // returns the status
    static void QueryAction(const std::string& query);
    static void Help();
    static void AddHelp(const std::string& head, const std::string& description, std::vector<std::string> contents = {});

    class Line {
    public:
        explicit Line(const std::string& query);
        const std::string text;
        std::vector<std::string> words;  // split at every space

        bool Has(std::string_view command) const { return text.find(command) != text.npos; }
        // These throw messages for the developer.
        const std::string& Word(std::size_t place) const;
        std::int32_t Whole(std::size_t place) const;
        std::int32_t Whole(std::size_t place, std::int32_t missing) const { return place < words.size() ? Whole(place) : missing; }
        float Number(std::size_t place) const;
        bool Flag(std::size_t place) const;
    };
    struct Command {
        enum Manner { plain, guarded, ownFinish = 2 };  // ownFinish: the command sets isFinish itself
        std::string_view text, otherText;
        int manner;
        void (*run)(const Line&);
    };
    static inline bool isEnded = false;  // the remaining commands of the line are skipped
};

// The commands, by what they act on.
namespace GameCommands {
using Line = DebugContentQuery::Line;
void Offline(const Line&), Online(const Line&), DisableLocalHash(const Line&), LocalHash(const Line&), LoadScene(const Line&);
void OpenDebug(const Line&), OpenLog(const Line&), Debug(const Line&), TimeSpeed(const Line&), Fps(const Line&), Info(const Line&);
void ClearAllPref(const Line&), Gui(const Line&), Ignore(const Line&), ServerChange(const Line&), ServerConfig(const Line&);
}  // namespace GameCommands

namespace MatchCommands {
using Line = DebugContentQuery::Line;
void TurnDuration(const Line&), Room(const Line&), AddAction(const Line&), Unhide(const Line&), OpenBlockIndex(const Line&);
void EnergyFull(const Line&), BotOpen(const Line&), BotClose(const Line&), ChangeFlag(const Line&), IAmWinner(const Line&);
void MapEdit(const Line&), MapExit(const Line&), MapOnlineTest(const Line&), WalkSpeed(const Line&), FixCombat(const Line&);
void NewRoom(const Line&), JoinRoom(const Line&);
}  // namespace MatchCommands

namespace RecordCommands {
using Line = DebugContentQuery::Line;
void ClearTutorial(const Line&), StartTutorial(const Line&), SkipTutorial(const Line&);
void AddWeaponSkin(const Line&), AddCostume(const Line&), AddCharacter(const Line&), AddItem(const Line&), AddItemsOfKind(const Line&);
void PlayerLevel(const Line&), CharacterLevel(const Line&), BattlePassLevel(const Line&), AddMoney(const Line&), AddMail(const Line&);
void DailyBonus(const Line&), AddDaily(const Line&), Save(const Line&);
void StartFestival(const Line&), EndFestival(const Line&), RefreshMission(const Line&);
}  // namespace RecordCommands
