/*
 * Runs a plain room page: it signs in a guest, enters the room, shows seats and chat, and leads
 * into the match. The ticket made in Enter carries the state, and Step does nothing until it
 * exists and the room is entered. LetGo only prepares the room on the host and then sets the
 * isLetgo flag. The match itself starts in Step, on the host as on the others, when that flag is
 * seen.
 */
#include "app/RoomPage.h"

#include <fcntl.h>
#include <sys/file.h>

#include "app/PlayerLine.h"
#include "engine/Device.h"
#include "engine/Files.h"
#include "engine/Scene.h"
#include "engine/text/Markup.h"
#include "foundation/text/PlainLine.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "mapeditor/MapEditorManager.h"
#include "match/ArenaManager.h"
#include "match/bots/BotSystem.h"
#include "match/event/Broadcast.h"
#include "match/player/OwnLoadout.h"
#include "match/player/PlayingModel.h"
#include "match/relay/RoomConnect.h"
#include "match/turn/TurnBaseManager.h"
#include "player/api/BucketGame.h"
#include "player/views/Profile.h"
#include "screens/flow/GameUtility.h"
#include "ui/lists/FillList.h"

namespace {

constexpr const char* spoken = "room-line";
// linesShown is the number of chat lines kept in said. longestLine is the limit passed to
// PlainLine for the text alone, without the name before it.
constexpr std::size_t linesShown = 8, longestLine = 120;

}  // namespace

void RoomPage::BecomeGuest() {
    // Without this a second call would meet its own lock on the first file and take a further
    // number.
    if (std::exchange(isGuest, true)) return;
    const auto folder = engine::GetDataFolder() / "guests";
    std::filesystem::create_directories(folder);
    // With two windows already open, files 1 and 2 are locked, so a third window gets 3 and its id
    // ends in "-3". The number is free again once that window's program has ended.
    for (int number = 1; number <= 16; ++number) {
        const int file = ::open((folder / std::to_string(number)).c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
        if (file < 0 || ::flock(file, LOCK_EX | LOCK_NB) != 0) {
            if (file >= 0) ::close(file);
            continue;
        }
        // The lock lasts as long as the program.
        if (number > 1) engine::GetDevice().id = [own = engine::GetDevice().id, number] { return own() + '-' + std::to_string(number); };
        return;
    }
}

void RoomPage::OnInit() {
    title->text = wanted;
    entry->hint = LanguageTools::LoadName("room_say");
    entry->SetText("");
    // Without a parent the island is no longer part of the page, so Removed has to destroy it
    // separately.
    island->SetParent(nullptr, false);
    // Step shows the button on the host. The row stays hidden because it is only the pattern that
    // ShowSeats hands to FillList.
    start->GetNode()->SetActive(false);
    row->GetNode()->SetActive(false);
    EventRenderManager::Broadcast::Add(spoken, this, [this](const Service::Formula& f) {
        const auto from = RoomConnect::Link().Sender();
        const std::string name = from ? Playing::PlayingInfo(RoomLine::PlayerIDOf(from)).username() : std::string();
        // PlainLine gets the text as it was typed, and escaping comes last, over name and text
        // together. So nothing that a player enters acts as markup in the label, and the added
        // characters don't count towards the limit.
        said.push_back(engine::EscapeMarkup(name + ": " + Service::String::PlainLine(f["text"].Text, longestLine)));
        // One line comes in at a time, so removing one is enough: the ninth pushes out the first.
        if (said.size() > linesShown) said.erase(said.begin());
        lines->text.clear();
        for (const std::string& line : said) lines->text += line + '\n';
    });
    PlayerLine::EnterAsGuest(engine::Bound(this, [this](bool isIn) {
        if (isIn) Enter();
        else lines->text = LanguageTools::LoadDescription("notice_nologin");
    }));
}

void RoomPage::Removed() { engine::Destroy(island); }

void RoomPage::Enter() {
    ticket = PlayingCompact::Init(*Owner::User, "mode_ffa", JoinType::created, RoomPermission::Private, title->text,
                                  LaunchMode::LaunchType::CASUAL);
    ticket->joinOrCreated = true;
    if (Owner::User->Profile->DisplayName().empty()) ticket->user.NickName = BotSystem::GetNameRandomNotUse();  // nobody asked him yet
    Bucket::Game::OnEnterLobby(ticket->modeData->ID, title->text);
    GameUtility::ConnectToGame([] {});
    // The player's own data is created only once the room is entered, and is marked ready at once,
    // since this page has no button for that.
    RoomConnect::OnHandleJoinToRoom(
        ticket, [] { PlayingModel::OnCreatedMyPlayingData()->playingInfo().Update({.isReady = true, .isEnable = true}); }, [] {}, {});
}

void RoomPage::Say() {
    // The entry is emptied in either case, but the text is sent only inside a room. Say doesn't
    // add it to the chat; lines appear there only through the broadcast handler in OnInit.
    const std::string text = entry->GetText();
    entry->SetText("");
    if (!text.empty() && RoomConnect::inRoom()) EventRenderManager::Broadcast::Call(spoken, Service::Formula("text", text));
}

void RoomPage::Step() {
    if (!ticket || !RoomConnect::inRoom()) return;
    // Asked on each step, so the button moves along if another player becomes the host.
    start->GetNode()->SetActive(RoomConnect::isHost());
    ShowSeats();
    if (!PlayingRoom::isLetgo.Flag()) return;
    wanted.clear();
    // Mode and map are taken from the room, because the host may have settled on a map in LetGo
    // that the ticket made in Enter doesn't know. This has to precede StartArena, which gets the
    // ticket.
    ticket->modeData = PlayingRoom::Info::GameModeData();
    ticket->m_mapDisplay = PlayingRoom::RoomMap::MapDisplayData();
    PlayModeData::SetupCurrentPlayModeData(ticket->modeData);
    PlayingModel::OnCreatedOtherAllPlayingData();
    Bucket::Game::OnStartGame(ticket->ucharacter.CharacterID, ticket->isBlessing, PlayingData::players, ticket);
    GameUtility::StartArena(ticket);
    ClosePage();
}

void RoomPage::ShowSeats() {
    struct Seat {
        std::string name;
        const Character::CharacterData* hero = nullptr;  // bots draw theirs when the match begins
    };
    std::vector<Seat> all;
    // Sums up the people and their heroes, so that the list is refilled only on a change. Ann with
    // hero h1 and Bob without one give "Ann/h1" and "Bob/", each on its own line. Bots are left
    // out, as their rows follow from the number of people.
    std::string now;
    for (const auto& person : RoomConnect::players()) {
        const Playing::PlayingInfo info(RoomLine::PlayerIDOf(person));
        all.push_back({engine::EscapeMarkup(info.username()), info.playingCompact.CharacterData()});
        now += all.back().name + '/' + (all.back().hero ? all.back().hero->ID : "") + '\n';
    }
    // Fills the free seats with bot names: with four seats and one person, i runs from 1 to 3 and
    // the bots are numbered 1 to 3.
    for (std::int32_t i = std::int32_t(all.size()), bot = 1; i < ticket->maxSeat(); ++i, ++bot)
        all.push_back({LanguageTools::LoadName("botnumber", std::to_string(bot))});
    if (std::exchange(shown, now) == now) return;
    FillList(*seats, row, all, [](RoomSeat& each, const Seat& seat) {
        each.title->text = seat.name;
        each.note->text = seat.hero ? seat.hero->Name() : std::string();
        each.picture->texture = seat.hero ? seat.hero->CharacterAvatar() : nullptr;
    });
}

void RoomPage::LetGo() {
    // The flag keeps a second press from adding the bots again.
    if (!RoomConnect::isHost() || PlayingRoom::isLetgo.Flag()) return;
    // Four seats and two people give two bots, added as number 2 and then number 1.
    const std::int32_t bots = ticket->maxSeat() - std::int32_t(RoomConnect::players().size());
    for (std::int32_t bot = bots; bot > 0; --bot) BotSystem::Add(LanguageTools::LoadName("botnumber", std::to_string(bot)));
    BotSystem::InitBotPlayer();
    GameUtility::HostSetupSeatAllPlayer();
    // The others don't have a map that was drawn here: its size does for them, the host tells the rest.
    if (const auto drawn = std::exchange(MapEditorManager::map_test_online, {}))
        PlayingRoom::RoomMap::SetupMap(drawn->information.Name, drawn->information.X, drawn->information.Y);
    else PlayingRoom::RoomMap::SetupMap(ticket->mapDisplay()->ID, 0, 0);
    // Must stay last: the others start their match as soon as they see the flag, and by then bots,
    // seats and map have to be in the room.
    PlayingRoom::isLetgo.Set(true);
}
