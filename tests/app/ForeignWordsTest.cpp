// Messages of other clients may be damaged, or sent without permission: in the menu and in a room they have no effect.
#include "app/Player.h"
#include "foundation/scene/Manager.h"
#include "gamedata/match/PlayModeData.h"
#include "match/event/PlayerEventManager.h"
#include "match/player/OwnLoadout.h"
#include "match/player/PlayingData.h"
#include "player/UserData.h"
#include "match/relay/RoomConnect.h"
#include "screens/lobby/InviteService.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/menu/InviteBanner.h"

namespace {

using Service::Formula;

// Starts from one valid invitation and well-formed room events, spoils them in one way each, and
// hands them to the same callbacks that take real ones. State condenses what the player sees into
// a string, and each case must leave that string as it was. The test runs in two stages:
// invitations in the menu, then words and unreadable texts in a waiting room. The words can only
// be built in the second stage, because they carry the IDs of the local player.
struct Invitation {
    std::string what, part, instead;  // how it differs from a valid one
};
// Each row swaps the last occurrence of `part` in the valid text for `instead`, so `part` must
// match the serialized text to the letter. "date":17 covers only the first two digits: a time
// 17xxx becomes 10xxx and stays a number. In the last row the digits left over go on in the extra
// key "then", which keeps the text valid JSON around the absurd 1e300.
const std::vector<Invitation> damagedInvitations{
    {"cut off", "}", ""},
    {"without a room", R"("key":"PANDA")", R"("key":"")"},
    {"a list for a room", R"("key":"PANDA")", R"("key":["PANDA"])"},
    {"a mode that there is not", R"("mode_ffa")", R"("mode_moon")"},
    {"nothing for a ticket", R"("pd")", R"("PD")"},
    {"from long ago", R"("date":17)", R"("date":10)"},
    {"from no time at all", R"("date":17)", R"("date":1e300,"then":17)"},
};

struct Word {
    // Chooses the sender: true sends the word as the local player, who opened the room, false as a
    // made-up guest.
    bool isHosts;
    std::string name;
    Formula payload;
};
// The guest's words fail by their sender, even if the payload is complete; the host's words fail
// by a payload that is empty or lacks something. Needs PlayingData::player, which is dereferenced
// at once.
std::vector<Word> Words(const std::string& me) {
    const Formula aboutMe("playingID", PlayingData::player->m_playerID), aboutNobody("playingID", "nobody");
    Formula away("roomname", "TRAP");
    away.AddFormula("expectusers", me);
    // Names the player but no room. The last host's word is the reverse, a room without expected
    // users, so each half is tried without the other.
    Formula lost("roomname", "");
    lost.AddFormula("expectusers", me);
    return {{false, "kick", aboutMe},   {false, "already", {}},  {false, "startarena", {}},           {false, "updateroom", {}},
            {false, "onmatchedcallback", away}, {false, "updateSeat", aboutNobody}, {false, "updateSeat", {}}, {false, "dance", aboutMe},
            {true, "kick", {}},         {true, "kick", aboutNobody},     {true, "onmatchedcallback", {}},
            {true, "onmatchedcallback", lost}, {true, "onmatchedcallback", Formula("roomname", "TRAP")}};
}
// Texts that are no event at all: empty, cut off, of the wrong JSON type, or with fields missing
// or mistyped. The last one opens 600,000 brackets, which would exhaust the stack of a parser that
// recurses for each.
const std::vector<std::string> noWords{"", "{", "[]", "null", R"({"Event":"Broadcast"})", R"({"Event":15,"Message":15,"Formula":"kick"})",
                                       R"({"Event":"Message","Formula":{}})", std::string(600'000, '[')};

// Everything that the player sees and would take into a match.
std::string State() {
    const auto& ticket = PlayingCompact::CurrentPreparingData;
    // Reads the banner through MainMenuPage::Instant, so the menu page has to exist in the room as
    // well. A missing ticket is written as "none", and a ticket without mode data gets an empty
    // mode.
    std::string state = std::string(core::NameOf(Manager::gameState)) + ", ticket " +
                        (ticket ? ticket->roomname + '/' + (ticket->modeData ? ticket->modeData->ID : "") : "none") + ", invited " +
                        std::to_string(MainMenuPage::Instant->invite->root->IsActive());
    // Without a room the string ends here, so a room that opens or vanishes is a difference too.
    if (!WaitingRoom::Instant) return state;
    const WaitingRoom& room = *WaitingRoom::Instant;
    state += ", room " + room.headerBar.ui_textCode->text + (room.IsHere() ? "" : " left") + (room.start.isStartFlowing() ? " starts" : "");
    // Seats are listed in order: somebody removed, added or moved changes the string.
    for (const auto& seat : room.lobbySeat->lobbySeatObjs) state += " [" + seat->m_playingID + ']';
    return state;
}

TEST(ForeignWordsTest, DamagedOrForgedMessagesHaveNoEffect) {
    const Home home("EN");
    home.Start([](Player& player) {
        ASSERT_TRUE(EnterMenu(player));
        player.bench.Run(1);
        // The short run between the two snapshots gives effects that come a few frames later the
        // chance to show.
        const auto expectNothing = [&](const std::string& what, const std::function<void()>& happens) {
            const std::string before = State();
            happens();
            player.bench.Run(0.1);
            EXPECT_EQ(State(), before) << what;
        };

        // The rows above look for "PANDA" and "mode_ffa", so the ticket and the invitation must be
        // made with just these values.
        PlayingCompact::Init(*Owner::User, "mode_ffa", JoinType::created, RoomPermission::Private, "PANDA", LaunchMode::LaunchType::CASUAL);
        const std::string invitation = InviteService::GetInvitePackage("PANDA");
        for (const Invitation& each : damagedInvitations) {
            std::string text = invitation;
            // Searching from the end matters for "}": it takes away the brace that closes the
            // whole text, not an inner one.
            const std::size_t at = text.rfind(each.part);
            ASSERT_NE(at, text.npos) << each.what << ": " << text;
            expectNothing("invitation " + each.what,
                          [&] { InviteService::CallbackInvite(text.replace(at, each.part.size(), each.instead)); });
        }
        // The undamaged text must open the banner; otherwise the rows above would also pass if
        // every invitation were ignored.
        InviteService::CallbackInvite(invitation);
        EXPECT_TRUE(MainMenuPage::Instant->invite->root->IsActive()) << invitation;
        MainMenuPage::Instant->invite->CloseInvite();

        Playzone::OnGotoWaittingRoom({.modeID = "mode_team", .joinType = JoinType::party, .launchType = LaunchMode::LaunchType::PARTY});
        ASSERT_TRUE(player.WaitFor([] { return WaitingRoom::Instant && WaitingRoom::Instant->IsReady(); }));
        // Lets the room settle, or its own late changes would be blamed on the first word.
        player.bench.Run(2);
        const auto me = RoomConnect::player(), guest = std::make_shared<online::RelayPlayer>(online::RelayPlayer{77, "somebody"});
        for (const Word& word : Words(me->userId)) {
            // Goes through the same serialization as an ordinary event, so only name, payload and
            // sender are on trial.
            PlayerEventData event{.Event = PlayerEventType::Broadcast, .Message = word.name, .Uni = "u"};
            event.Formula.AddFormulas(word.payload);
            expectNothing((word.isHosts ? "the host's " : "a guest's ") + word.name + ' ' + word.payload.PassToString(),
                          [&] { PlayerEventManager::ReturnMessage(event.PushDataToString(), word.isHosts ? me : guest); });
        }
        // Both senders try each text, because even the host's rights must not make a broken one
        // count: 8 texts give 16 checks.
        for (const std::string& text : noWords)
            for (const auto& from : {me, online::RelayPlayerPtr(guest)})
                expectNothing(text.substr(0, 50), [&] { PlayerEventManager::ReturnMessage(text, from); });
    });
}

}  // namespace
