/*
 * Brings the program into a private room by its name without passing through the title.
 * BecomeGuest gives each copy running at the same time a device id of its own; Enter signs the
 * guest in, connects to the game and joins. Join first takes the room to exist and creates it only
 * when told otherwise. A failed login or a refused room leads back to the title with a message.
 */
#include "app/OwnRoom.h"

#include <fcntl.h>
#include <sys/file.h>

#include "app/PlayerLine.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "match/bots/BotSystem.h"
#include "match/player/OwnLoadout.h"
#include "match/relay/RoomConnect.h"
#include "player/views/Profile.h"
#include "screens/flow/ErrorHandle.h"
#include "screens/flow/GameUtility.h"
#include "screens/frontend/WelcomeScreen.h"
#include "screens/lobby/RoomCode.h"
#include "screens/lobby/room/WaitingRoom.h"
#include "screens/shared/world/MainWorld.h"

namespace {

void GoToTitle() {
    MainWorld::OnClose();
    WelcomeScreen::Open();
}

// Joins the room, or creates it if there is none. If its match is running, the room is closed, and no second one is created.
void Join(const std::string& name, bool isThere) {
    const auto ticket = PlayingCompact::Init(*Owner::User, "mode_ffa", isThere ? JoinType::joinbyroomname : JoinType::created,
                                             RoomPermission::Private, name, LaunchMode::LaunchType::CASUAL);
    ticket->joinOrCreated = true;
    if (Owner::User->Profile->DisplayName().empty()) ticket->user.NickName = BotSystem::GetNameRandomNotUse();  // not chosen yet
    RoomConnect::OnHandleJoinToRoom(
        ticket, [ticket] { WaitingRoom::Open(ticket); }, [] {},
        [name, isThere](const online::OperationResponse& refusal) {
            // Only the first attempt can lead to a second: Join(name, true) refused with
            // noSuchRoom calls Join(name, false), and a refusal of that one ends at the title.
            if (isThere && refusal.returnCode == std::int32_t(wire::relay::Code::noSuchRoom)) return Join(name, false);
            GoToTitle();
            ErrorHandle::Photon::ConnectError(refusal);
        });
}

}  // namespace

void OwnRoom::BecomeGuest() {
    static bool isGuest = false;  // until the program ends
    // A second call would open the first file anew, find it locked by this very program and take
    // another number.
    if (std::exchange(isGuest, true)) return;
    const auto folder = engine::GetDataFolder() / "guests";
    std::filesystem::create_directories(folder);
    // The first copy locks file 1 and keeps its id. The second finds 1 locked, takes 2 and adds
    // "-2" to its id. LOCK_NB makes a taken lock fail at once instead of waiting.
    for (int number = 1; number <= 16; ++number) {
        const int file = ::open((folder / std::to_string(number)).c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
        if (file < 0 || ::flock(file, LOCK_EX | LOCK_NB) != 0) {
            if (file >= 0) ::close(file);
            continue;
        }
        // The file stays open, which keeps the lock until the program ends.
        if (number > 1) engine::GetDevice().id = [own = engine::GetDevice().id, number] { return own() + '-' + std::to_string(number); };
        return;
    }
}

void OwnRoom::Enter() {
    MainWorld::Open();
    PlayerLine::EnterAsGuest([name = RoomCode(std::exchange(wanted, {}))](bool isIn) {
        if (!isIn) {
            // The title has to be open first, because the notice is shown on its Instant.
            GoToTitle();
            return WelcomeScreen::Instant ? WelcomeScreen::Instant->TellNotReady("notice_nologin") : void();
        }
        GameUtility::ConnectToGame([] {});
        Join(name, true);
    });
}
