// What the player who is signed in takes into a match, as his record has it: the hero he chose, with all that he wears and
// has learned, a pocket item, a finishing move. Boosters count while they run.
//
//     auto ticket = PlayingCompact::Init(*Owner::User, "mode_ffa", JoinType::offline, RoomPermission::Private, "",
//                                        LaunchMode::LaunchType::CASUAL);
//     ticket->ucharacter = PlayingCompact::Choose(row);      // he takes another hero
#pragma once
#include "match/player/PlayingCompact.h"
#include "player/views/UserCharacter.h"

namespace PlayingCompact {

std::shared_ptr<PreparingData> Init(const ::User::UserData&, std::string_view modeID, JoinType, RoomPermission, const std::string& roomname,
                                    LaunchMode::LaunchType);

User FromRecord(const ::User::UserData&);
UserCharacter FromRecord(const ::User::UserData&, const ::User::Inspector::UserCharacter&);

// An invitation carries the ticket of whoever invites; the guest makes his own of it.
namespace Tools {
Service::Formula PreparingToFormula(const PreparingData&);
std::shared_ptr<PreparingData> FormulaToPreparing(const Service::Formula&);  // of the player who is signed in
}  // namespace Tools

// His pocket item and finishing move.
void BringAlong(PreparingData&, const ::User::UserData&);

// This hero as the signed-in player has him; as everybody gets him when he is not his.
UserCharacter Choose(const Character::CharacterData&);

// Levels of what always works for him: learned, sewn into what he wears, lifted by boosters.
Service::Formula GetPassiveFormula(const ::User::UserData&, const ::User::Inspector::UserCharacter&);

// Whether this match is blessed: among strangers, with a hero of his own who was not blessed too often today.
bool IsBlessing(const PreparingData&);

}  // namespace PlayingCompact
