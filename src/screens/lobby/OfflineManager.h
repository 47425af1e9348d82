// Matches without a room on the relay: the player in seat 0, bots in the others. The player brings what the record has; while nobody
// is signed in, an empty record is created.
//
//     OfflineManager::StartPracticeOffline(ticket);      // a ticket that asks for an offline match, or to try a hero
#pragma once
#include <memory>

namespace Character {
struct CharacterData;
}
namespace Map {
struct MapData;
}
namespace PlayingCompact {
struct PreparingData;
}
struct PlayModeData;

namespace OfflineManager {

using Ticket = std::shared_ptr<PlayingCompact::PreparingData>;

void StartPracticeOffline(const Ticket&);
void StartArena(const Ticket&);  // once the screen is covered

// Without a ticket. What is left out has a default: the first hero, the current mode, the default map.
void StartGameOffline(const Character::CharacterData*, PlayModeData* = nullptr, std::shared_ptr<const Map::MapData> = {});

}  // namespace OfflineManager
