/*
 * Keeps one player's record in memory and carries out typed commands on it against the object
 * server. SignIn sets up the service and signs in, and the answer to Login fills the record. Do
 * then shows or changes this copy, and only "upload" sends its game data back. SignIn has to come
 * before Do, since even "again" needs the service and the identity it sets up.
 */
#include "record/OnObjects.h"

#include "engine/Frame.h"
#include "player/parse/ParseService.h"
#include "record/Values.h"

namespace objects {

using ErrorCode = GameApi::ErrorCode;

const char* const help =
    "show [PATH]      the record, or a part of it: show Currency\n"
    "set PATH VALUE   changes a value, written as JSON: set Currency.Coin 100\n"
    "upload           saves on the object server\n"
    "name NAME        takes a display name\n"
    "find NAME        players whose names begin with it\n"
    "vote NAME        votes for another player\n"
    "again            signs in again, also after another device has taken over\n"
    "quit             leaves without saving";

namespace {

// Kept after SignIn so that "again" signs in to the same account.
std::string identity;
// "set" changes only this copy. Each successful sign-in replaces it, so changes that weren't
// uploaded are lost then.
User::UserProperty record;
// The count last told or found at sign-in, by which Hear knows whether votes are news.
std::int64_t heardVotes = 0;

ParseService& Service() { return *ParseService::instance; }

void TellWhether(bool isDone, const std::string& done) { Print(isDone ? done : "the object server refuses it, or does not answer"); }

void Login() {
    Service().Login(ParseService::AccountLink::guest, identity, [](ErrorCode error) {
        if (error == ErrorCode::ChangedDevice) return Print("this account is in use on another device. Type \"again\" to go on here");
        if (error != ErrorCode::None) return Print("cannot sign in: " + std::string(core::NameOf(error)));
        // Emptied first, so that nothing from an earlier sign-in can remain where the server's
        // data has no value.
        record = {};
        heardVotes = ParseCurrent::Profile::Vote();
        ParseUtility::objectToUserModel(record, ParseUtility::ParseToGameData(ParseCurrent::PlayerData::Root()), true);
        Print("signed in. Name \"" + record.Profile.DisplayName + "\", votes " + std::to_string(ParseCurrent::Profile::Vote()) +
              ", currencies " + core::ToJson(record.GameData.Currency));
    });
}

void Hear(const User::Model::Profile& profile) {
    if (profile.CurrentIdentity != ParseUtility::DigestOf(ParseUtility::masterCurrentIdentity()))
        Print("this account is in use on another device now: signed out here");
    // The exchange stores the new count and hands back the old one. With 3 heard, an update with 4
    // prints and stores 4, and a further update with 4 prints nothing.
    if (const std::int64_t votes = ParseCurrent::Profile::Vote(); votes != std::exchange(heardVotes, votes))
        Print("this player has " + std::to_string(votes) + " votes now");
}

// Votes are counted by player ID, so the name is looked up first, and the vote goes out from
// within that answer. If several profiles come back, the first gets it.
void Vote(const std::string& name) {
    Service().IEFindProfileByFixedDisplayName(name, [name](const ParseService::Maps& found) {
        if (found.empty()) return Print("there is no player called " + name);
        Service().AddValueProfile(std::string(found.front()["PlayerID"].Text()), "vote", 1, [](bool is) { TellWhether(is, "voted"); });
    });
}

}  // namespace

void SignIn(const online::ServerAddress& address, const std::string& player) {
    // Depends on the name alone, so the same name leads to the same identity in every run.
    identity = "record-" + player + "-0123456789abcdef";
    const auto calls = std::make_shared<online::ObjectCalls>(address);
    // Both frame callbacks share ownership of the calls, which therefore outlive this function.
    engine::AddFrameWork(engine::Phase::sample, [calls] { calls->Receive(); });
    engine::AddFrameWork(engine::Phase::frameEnd, [calls] { calls->Flush(); });
    ParseService::Init(calls);
    // Set before Login, so that no update after signing in can miss its listener.
    Service().onLiveQueryUpdate = Hear;
    Login();
}

// For "name", "find" and "vote", the path holds a player's name.
void Do(const std::string& command, const std::string& path, const std::string& value) {
    // Comes before the check for a signed-in user, because it is the way back in when there is
    // none.
    if (command == "again") return Login();
    if (!ParseCurrent::User::CurrentUser) return Print("nobody is signed in here. Type \"again\"");
    if (command == "show") Show(record.GameData, path);
    else if (command == "set") Set(record.GameData, path, value);
    else if (command == "upload")
        Service().SyncOwnerGameData(record.GameData, [](bool is, const std::string&) { TellWhether(is, "saved on the object server"); });
    else if (command == "name")
        Service().ChangeDisplayName(path, [](bool is) { Print(is ? "the name is yours" : "you can't have this name"); });
    else if (command == "find")
        Service().FindProfileByDisplayName(path, [](const ParseService::Maps& found) {
            for (const core::Json& one : found)
                Print(std::string(one["displayName"].Text()) + ", votes " + std::to_string(one["vote"].Whole()));
            if (found.empty()) Print("nobody");
        });
    else if (command == "vote") Vote(path);
    else Print(help);
}

}  // namespace objects
