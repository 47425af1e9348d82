/*
 * Turns the record of a signed-in player into the ticket for a match. The record's `Init` picks
 * the default hero, lets the general `Init` of PlayingCompact.h build the ticket, then adds the
 * pocket item and finishing move, and settles the blessing last because that reads the finished
 * ticket. The general `Init` also replaces the shared `CurrentPreparingData`, so whoever builds a
 * ticket for another purpose has to put the old one back, as `FormulaToPreparing` does.
 */
#include "match/player/OwnLoadout.h"

#include <algorithm>

#include "gamedata/match/PlayModeData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/shop/ItemBagData.h"
#include "player/tools/UtilsBooster.h"
#include "player/tools/UtilsCharacter.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Profile.h"
#include "player/views/Progression.h"
#include "player/views/Stat.h"

namespace PlayingCompact {

namespace {

// An id without a row counts as not passive, so such abilities drop out of the levels instead of
// failing.
bool IsPassive(std::string_view abilityID) {
    const AbilityData* ability = AbilityData::GetAbilityData(abilityID);
    return ability && ability->AbilityType == AbilityType::Passive;
}

// A value from outside; an unknown one becomes the first value of its type.
template <core::NamedEnum E> E Named(const Service::FormulaData& number) {
    const E value = E(number.ValueInt());
    // The cast accepts any integer; having a name is what proves that the value belongs to the
    // enum.
    return core::NameOf(value).empty() ? E() : value;
}

}  // namespace

User FromRecord(const ::User::UserData& player) {
    const auto& profile = *player.Profile;
    const std::string& name = profile.DisplayName().empty() ? profile.UserName() : profile.DisplayName();
    return {.UserID = profile.PlayerID(),
            .NickName = name,
            .AvatarUrl = profile.AvatarUrl(),
            .Lv = double(player.Progression->Lv().Level),
            .RankExp = double(player.Stat->RankExp())};
}

UserCharacter FromRecord(const ::User::UserData& player, const ::User::Inspector::UserCharacter& hero) {
    UserCharacter taken{.CharacterID = hero.CharacterID(),
                        .CostumeID = hero.CostumeID(),
                        .AccessorieIDs = hero.AccessorieUsing(),
                        .MaxEnergy = hero.Energy(),
                        .Passive = GetPassiveFormula(player, hero)};
    // Ids are kept instead of rows, and their order matters: `SetupCharacter` makes the position
    // of each one its key.
    for (const AbilityData* ability : hero.AbilityUsing()) taken.AbilityUsing.push_back(ability->ID);
    return taken;
}

UserCharacter Choose(const Character::CharacterData& row) {
    // Without a signed-in player the hero stays empty, tests as false, and the catalogue version
    // is taken.
    const auto hero = Owner::User ? Owner::Tools()->Character->FindUserCharacterAndRent(row.ID) : ::User::Inspector::UserCharacter();
    return hero ? FromRecord(*Owner::User, hero) : UserCharacter::FromCatalogue(row);
}

// Collects levels from three sources, keyed by ability id. A learned passive enters with 1. A
// costume passes on its upgrade value up to 1, so 0.4 stays 0.4 while 3 becomes 1. Booster values
// are not capped, and their abilities need not be passive, just known.
Service::Formula GetPassiveFormula(const ::User::UserData& player, const ::User::Inspector::UserCharacter& hero) {
    Service::Formula levels;
    for (const std::string& learned : hero.Abilities())
        if (IsPassive(learned)) levels.AddFormula(learned, 1);
    for (const auto& costume : hero.EquipmentSuits())
        if (const std::string& sewnIn = costume.AbilityID(); IsPassive(sewnIn))
            levels.Relative(sewnIn, std::min(costume.Raw().UpgradeValume, 1.0));
    for (const auto& booster : player.Tools->Booster->GetUsingBoosters())
        for (const Booster::BoosterData lifts = booster.BoosterData(); const std::string& ability : lifts.effects)
            if (AbilityData::GetAbilityData(ability)) levels.Relative(ability, lifts.value);
    return levels;
}

bool IsBlessing(const PreparingData& ticket) {
    // The player is checked first because the hero is looked up among their own below. A private
    // room is never blessed.
    if (!Owner::User || !FeatureUnlocking::isUnlockedBlessing() || ticket.permission == RoomPermission::Private) return false;
    const auto hero = Owner::Tools()->Character->FindUserCharacterAndRent(ticket.ucharacter.CharacterID);
    return ticket.launchmode && ticket.launchmode->gameplay.isBlassing && hero && hero.Stamina().isHave() && !hero.Rent().isRent();
}

void BringAlong(PreparingData& ticket, const ::User::UserData& player) {
    // Without a pocket item a fresh ticket keeps its null, which `SetupUserdata` writes as an
    // empty id.
    if (const auto pocket = player.PlayerEntity->PocketItemDefault())
        ticket.pocket = ItemBag::ItemBagData::ItemBagDatas.Find(pocket.ItemID());
    ticket.finishHimID = player.PlayerEntity->FinishHimDefaultID();
}

std::shared_ptr<PreparingData> Init(const ::User::UserData& player, std::string_view modeID, JoinType join, RoomPermission permission,
                                    const std::string& roomname, LaunchMode::LaunchType launch) {
    const ::User::Inspector::UserCharacter chosen = player.PlayerEntity->CharacterDefault();
    // The catalogue must have a default hero, as it is the last resort for a record without a
    // chosen one.
    const UserCharacter hero =
        chosen ? FromRecord(player, chosen) : UserCharacter::FromCatalogue(*Character::CharacterData::GetDefaultCharacter());
    const auto ticket = Init(FromRecord(player), hero, modeID, join, permission, roomname, launch);
    BringAlong(*ticket, player);
    // Replaces the first answer of the general `Init`, which knows the permission and launch mode
    // but not whether the hero is rented or has stamina left. The permission read here may differ
    // from the argument: an offline ticket asked for as public has become private.
    ticket->isBlessing = IsBlessing(*ticket);
    return ticket;
}

// Enums travel as numbers. A missing mode becomes an empty id and a missing launch mode NONE,
// which `Init` on the guest's side turns into PRACTICE.
Service::Formula Tools::PreparingToFormula(const PreparingData& ticket) {
    Service::Formula said("roomname", ticket.roomname);
    said.AddFormula("randommatchid", ticket.randommatchid);
    said.AddFormula("mode", ticket.modeData ? ticket.modeData->ID : std::string());
    said.AddFormula("joinType", std::int32_t(ticket.joinType));
    said.AddFormula("permission", std::int32_t(ticket.permission));
    said.AddFormula("launchmode", std::int32_t(ticket.launchmode ? ticket.launchmode->launchType : LaunchMode::LaunchType::NONE));
    return said;
}

std::shared_ptr<PreparingData> Tools::FormulaToPreparing(const Service::Formula& said) {
    const auto present = CurrentPreparingData;  // the player may be in a match
    const auto invited = Init(*Owner::User, said["mode"].Text, Named<JoinType>(said["joinType"]), Named<RoomPermission>(said["permission"]),
                              said["roomname"].Text, Named<LaunchMode::LaunchType>(said["launchmode"]));
    // `Init` has just made the invitation the current ticket. The copy held in `present` kept the
    // earlier one alive and now takes its place again.
    CurrentPreparingData = present;
    return invited;
}

}  // namespace PlayingCompact
