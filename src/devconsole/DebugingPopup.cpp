/*
 * Turns the live state of the room, a block or a player into lines of text and shows them in a
 * popup. Each entry point gathers its lines in a Report and hands header and text to Show(), which
 * opens nothing where tools aren't allowed. Block and player reports are snapshots of the moment
 * of the call, while the room report is rebuilt by a repeating timer that overwrites the popup's
 * content. refresh() copies that content into the labels at each Step(), so changing the content
 * is enough to change the screen.
 */
#include "devconsole/DebugingPopup.h"

#include "devconsole/DebugInput.h"
#include "foundation/text/String.h"
#include "foundation/time/Timmer.h"
#include "match/board/BlockObj.h"
#include "match/board/EnvironmentObj.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"

namespace {

// A text with one name and value per line.
class Report {
public:
    // The line break comes first, so a new entry never runs into the one before it. The name
    // brings its own separator: "PlayerCount : " with 4 adds "\nPlayerCount : 4".
    Report& Add(std::string_view name, const std::string& value) {
        text.append("\n").append(name) += value;
        return *this;
    }
    // Needed for literals: a const char* converts to bool before it converts to std::string, so
    // without this overload Add(dashes, "") would print "True".
    Report& Add(std::string_view name, const char* value) { return Add(name, std::string(value)); }
    Report& Add(std::string_view name, bool value) { return Add(name, value ? "True" : "False"); }
    Report& Add(std::string_view name, std::int32_t value) { return Add(name, std::to_string(value)); }
    Report& Add(std::string_view name, const Service::Formula& value) { return Add(name, value.PassToString()); }
    std::string text;
};

const std::string dashes(45, '-');

// Returns null when tools aren't allowed or when the opened page is no DebugingPopup, so a caller
// that goes on using the popup has to check it.
DebugingPopup* Show(const std::string& header, const std::string& message) {
    if (!DebugInput::IsAllowed()) return nullptr;
    return dynamic_cast<DebugingPopup*>(PopupPage::Open(PopupType::Debuging, {.Header = header, .Message = message}));
}

std::string Room() {
    namespace Info = PlayingRoom::Info;
    const std::string mode = Info::GameMode.Text();
    return Report()
        .Add("isReady : ", PlayingRoom::isReady())
        .Add("BlockFlagID : ", PlayingRoom::BlockFlagID.Int())
        .Add("PlayerTurn : ", PlayingRoom::PlayerTurn.Int())
        .Add("TurnRunningNumber : ", PlayingRoom::TurnRunningNumber.Int())
        .Add("PlayerCount : ", PlayingRoom::PlayerCount.Int())
        .Add("PlayerAliveCount : ", PlayingRoom::PlayerAliveCount())
        .Add("isFirstBlood : ", PlayingRoom::isFirstBlood.Flag())
        .Add("GameMode : ", mode)
        .Add("JoinType : ", std::string(core::NameOf(Info::JoinType())))
        .Add("UserID : ", Info::UserID.Text())
        .Add("Permission : ", std::string(core::NameOf(Info::Permission())))
        .Add("GameMode : ", mode)
        .Add("GameActivitys : ", PlayingRoom::RoomGameActivity::GameActivitys.Formula())
        .text;
}

// Takes the block as well as the environment, because the maker and the formula entry are looked
// up in the block by the environment's ev.
void AddEnvironment(Report& report, const BlockObj& block, const EnvironmentObj& lies) {
    report.Add("EV name : ", lies.ev.Name()).Add("EV isOwner : ", lies.isOwner()).Add("EV isPlayerCanSee : ", lies.isPlayerCanSee());
    // An environment without a maker gets no such line. Seat 2 gives "EV make : [2]" with the user
    // name right behind the bracket.
    if (const PlayingData* maker = block.EnvironmentInBlock.GetPlayerMaker(lies.ev))
        report.Add("EV make : [", std::to_string(maker->userSeat()) + ']' + maker->userName());
    const Service::Formula::Entry entry = block.EnvironmentInBlock.GetEnvironmentPlayingData(lies.ev);
    report.Add("FD name : ", entry->Name).Add("FD Data : ", entry->Text);
    // An argument without data still gets its line, with nothing after the colon.
    for (const auto& argument : entry->GetArgs()) report.Add("arg ", argument.argName + " : " + argument.argData.value_or(""));
    // Together with the line break that starts the next entry, this leaves an empty line between
    // two environments.
    report.text += '\n';
}

}  // namespace

void DebugingPopup::OnRoom() {
    // Opens empty; the text comes with the first run of the timer's callback.
    DebugingPopup* popup = Show({}, {});
    if (!popup) return;
    // The callback holds a bare pointer to the popup, so it must not run once the popup is gone.
    // The popup's node goes to the timer for this wait.
    Service::Timmer::WaitInfinity(0.1f, popup->GetNode(), [popup](AddOn::Timmer&) {
        popup->content.Header = "Room";
        popup->content.Message = Room();
    });
}

void DebugingPopup::OnBlock(const BlockObj& block) {
    const BlockStatusData& status = block.BlockStatusData;
    Report report;
    // A block without BlockData gets an empty BlockType, since its type can't be read through the
    // null pointer.
    report.Add("BlockID : ", block.ID)
        .Add("isRedZone : ", status.isRedZone)
        .Add("isCanMoveMe : ", status.isCanMoveMe())
        .Add("isCanSelect : ", status.isCanSelect)
        .Add("isHide : ", status.isHide())
        .Add("BlockType : ", block.BlockData() ? std::string(core::NameOf(block.BlockData()->BlockType)) : std::string())
        .Add(dashes, "")
        .Add("Environment Global: ", block.RoomBlockData.Environments.Formula().PassToString() + '\n');
    // Fetched once, so the number printed below matches the environments listed after it.
    const auto lying = block.EnvironmentInBlock.EnvironmentObjs();
    report.Add("Environment Local :", std::int32_t(lying.size()));
    for (const EnvironmentObj* each : lying) AddEnvironment(report, block, *each);
    report.Add(dashes, "");
    for (const CharacterObj* each : block.Characters()) report.Add("Character Seat : ", each->player().userSeat());
    report.Add("Formulas : ", block.RoomBlockData.Formulas.Formula());
    Show("Block : " + std::to_string(block.ID), report.text);
}

void DebugingPopup::OnPlaying(const PlayingData& player) {
    Report report;
    // A player without state data still gets a popup, with the header alone.
    if (const PlayingState* state = player.stateData.get())
        report.Add("RemainHp : ", state->Hp.RemainPoint())
            .Add("CountPoint : ", state->WinnerPoint.CountPoint())
            .Add("BlockPosition : ", state->BlockPosition.Int())
            .Add("CountOfTurnRound : ", state->CountOfTurnRound.Int())
            .Add("RampagePoint : ", state->RampagePoint.Int())
            .Add("HitCount : ", state->HitCount.Int())
            .Add("UnhideCount : ", state->UnhideCount.Int())
            .Add("isWalk : ", state->isWalk.Flag())
            .Add("isTakeAction : ", state->isTakeAction.Flag())
            .Add("Buffs : ", state->Buffs.Formula());
    Show("Player : " + player.userName() + " [" + std::to_string(player.userSeat()) + ']', report.text);
}

void DebugingPopup::refresh() {
    lb_header->text = content.Header;
    lb_message->text = content.Message;
}
// Takes the text from the label, so the clipboard gets the message as last shown, without the
// header.
void DebugingPopup::copy() { Service::String::Copy(lb_message->text); }
