// What the signed-in player takes into a match, by their record: the chosen hero, with everything that it wears and has
// learned, a pocket item, a finishing move. Boosters count while they run.
//
//     auto ticket = PlayingCompact::Init(*Owner::User, "mode_ffa", JoinType::offline, RoomPermission::Private, "",
//                                        LaunchMode::LaunchType::CASUAL);
//     ticket->ucharacter = PlayingCompact::Choose(row);      // another hero
#pragma once
#include "match/player/PlayingCompact.h"
#include "player/views/UserCharacter.h"

namespace PlayingCompact {

std::shared_ptr<PreparingData> Init(const ::User::UserData&, std::string_view modeID, JoinType, RoomPermission, const std::string& roomname,
                                    LaunchMode::LaunchType);

User FromRecord(const ::User::UserData&);
UserCharacter FromRecord(const ::User::UserData&, const ::User::Inspector::UserCharacter&);

// An invitation carries the ticket of the inviting player; the guest makes their own from it.
namespace Tools {
Service::Formula PreparingToFormula(const PreparingData&);
std::shared_ptr<PreparingData> FormulaToPreparing(const Service::Formula&);  // of the player who is signed in
}  // namespace Tools

// The player's pocket item and finishing move.
void BringAlong(PreparingData&, const ::User::UserData&);

// This hero as the signed-in player owns it, or as everybody gets it if they don't.
UserCharacter Choose(const Character::CharacterData&);

// Levels of the passive abilities: learned, from costumes, raised by boosters.
Service::Formula GetPassiveFormula(const ::User::UserData&, const ::User::Inspector::UserCharacter&);

// Whether this match is blessed: among strangers, with the player's own hero, which was not blessed too often today.
bool IsBlessing(const PreparingData&);

}  // namespace PlayingCompact
