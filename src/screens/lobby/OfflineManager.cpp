/*
 * Prepares matches that run without the relay and passes them to GameUtility::StartArena. A ticket
 * goes through StartPracticeOffline, which creates the offline room and covers the screen before
 * StartArena seats the players and sets the map. StartGameOffline needs no ticket: it fills in the
 * defaults, builds the player from the owner's record and gets its ticket from PlayingModel.
 */
#include "screens/lobby/OfflineManager.h"

#include "engine/Log.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/match/MapData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/player/OwnLoadout.h"
#include "match/player/PlayingModel.h"
#include "match/relay/RoomConnect.h"
#include "player/UserModel.h"
#include "player/api/BucketGame.h"
#include "screens/flow/GameUtility.h"
#include "screens/flow/InterfaceSystem.h"
#include "screens/lobby/CloseScreens.h"
#include "screens/menu/MainMenuPage.h"
#include "ui/overlays/LoadingPage.h"

void OfflineManager::StartPracticeOffline(const Ticket& ticket) {
    if (InterfaceSystem* system = InterfaceSystem::instan()) system->NotClickAll(false);
    // Switched on before the room is created and put back if that fails, so a failed attempt
    // leaves the setting as it was, whether true or false.
    const bool wasOffline = std::exchange(GameSetting::setting().isGameOffline, true);
    if (!RoomConnect::CreatedOfflineRoom(ticket)) {
        GameSetting::setting().isGameOffline = wasOffline;
        if (MainMenuPage::Instant) MainMenuPage::Instant->OnBackfromWaittingRoom();
        return;
    }
    // The copy of the shared pointer keeps the ticket alive until the screen is covered. The menus
    // close only then, so the player doesn't see them go.
    const auto start = [ticket] {
        CloseScreens();
        StartArena(ticket);
    };
    LoadingPage::Outer().OnCloseScreen(start, {LoadingPage::Option::Loading, LoadingPage::Option::Tips});
}

void OfflineManager::StartArena(const Ticket& ticket) {
    // The ticket must have a mode, since it is dereferenced without a check.
    const PlayModeData& mode = *ticket->modeData;
    // A map that the ticket already names is kept; the mode is asked for one only when there is
    // none.
    if (!ticket->m_mapDisplay) ticket->m_mapDisplay = mode.FindingMap(true, -1);
    PlayingRoom::PlayerCount.Set(mode.MaxPlayer);
    PlayingModel::PlayerOffline(mode.MaxPlayer, *ticket);
    if (const auto map = ticket->m_mapDisplay ? ticket->m_mapDisplay->MapData() : nullptr)
        PlayingRoom::RoomMap::SetupMap(map->information.Name, map->information.X, map->information.Y);
    GameUtility::StartArena(ticket);
}

void OfflineManager::StartGameOffline(const Character::CharacterData* hero, PlayModeData* mode, std::shared_ptr<const Map::MapData> map) {
    if (!hero) hero = Character::CharacterData::GetDefaultCharacter();
    if (!map) map = Map::MapData::LoadMap(PlayModeData::defaultMap());
    if (!hero || !map) return engine::LogError("an offline match needs a hero and a map");
    // The record is dereferenced on the next line, so a dummy has to exist by then.
    if (!Owner::User) UserModel::CreatePlayerDummyOffline("Offline", true, hero);
    PlayingCompact::User player = PlayingCompact::FromRecord(*Owner::User);
    if (Owner::User->Profile->DisplayName().empty()) player.NickName = hero->Name();  // until the player has chosen a name
    const auto ticket = PlayingModel::PlayerOffline(player, PlayingCompact::Choose(*hero), mode, *map);
    PlayingRoom::PlayerCount.Set(PlayingSetting::playingCount());
    Bucket::Game::OnStartGame(hero->ID, ticket->isBlessing, PlayingData::players, ticket);
    GameUtility::StartArena(ticket);
}
