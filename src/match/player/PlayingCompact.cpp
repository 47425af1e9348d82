/*
 * Builds the ticket for a match and copies it into the loadout that the room reads. `Init` fills a
 * new ticket and makes it the current one; once the room is known, `Update` replaces the mode,
 * launch, permission and map with the room's own. `SetupUserdata` writes the player's fields and
 * ends in `SetupCharacter`, which adds the hero and saves everything together.
 */
#include "match/player/PlayingCompact.h"

#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/shop/ItemBagData.h"

namespace PlayingCompact {

UserCharacter UserCharacter::FromCatalogue(const Character::CharacterData& row) {
    UserCharacter hero{.CharacterID = row.ID, .MaxEnergy = row.EnergyCharge};
    for (const AbilityData* ability : row.AbilityDatas()) {
        // Passives enter with level 1 and don't use up a place. Of the others the first two in the
        // row's order are taken: from A, a passive P, B and C, the hero gets A and B to use.
        if (ability->AbilityType == AbilityType::Passive) hero.Passive.AddFormula(ability->ID, 1);
        else if (hero.AbilityUsing.size() < 2) hero.AbilityUsing.push_back(ability->ID);
    }
    return hero;
}

bool PreparingData::IsParty() const {
    return joinType == JoinType::party && launchmode && launchmode->launchType == LaunchMode::LaunchType::PARTY;
}
std::int32_t PreparingData::maxPlayer() const { return modeData ? modeData->MaxPlayer : 0; }
// A party fills one side: with `MaxPlayer` 4 it has 2 seats. An odd number rounds down.
std::int32_t PreparingData::maxSeat() const { return IsParty() ? maxPlayer() / 2 : maxPlayer(); }
bool PreparingData::islobbySQL() const { return !IsParty() && launchmode && launchmode->lobby.isLobbySql; }

MapDisplayData* PreparingData::mapDisplay() {
    // A map that is already set stays. Otherwise the room's is remembered once it has one; until
    // then the answer is null.
    if (!m_mapDisplay && PlayingRoom::isReady() && PlayingRoom::RoomMap::Data.IsHave())
        m_mapDisplay = PlayingRoom::RoomMap::MapDisplayData();
    return m_mapDisplay;
}

void PreparingData::Update() {
    // Until the room can be read, the ticket keeps its own settings.
    if (!PlayingRoom::isReady() || !PlayingRoom::Info::Enable()) return;
    modeData = PlayingRoom::Info::GameModeData();
    launchmode = PlayingRoom::Info::LaunchData();
    joinType = PlayingRoom::Info::JoinType();
    permission = PlayingRoom::Info::Permission();
    partyID = PlayingRoom::Info::PartyID.Text();
    m_mapDisplay = PlayingRoom::RoomMap::MapDisplayData();
    // Code that reads the mode through `CurrentPlayModeData`, such as the turn clock, follows the
    // room from here on.
    PlayModeData::SetupCurrentPlayModeData(modeData);
}

std::shared_ptr<PreparingData> Init(const User& user, const UserCharacter& hero, std::string_view modeID, JoinType join,
                                    RoomPermission permission, const std::string& roomname, LaunchMode::LaunchType launch) {
    const auto ticket = std::make_shared<PreparingData>();
    ticket->user = user;
    ticket->ucharacter = hero;
    ticket->joinType = join;
    ticket->roomname = roomname;
    ticket->modeData = PlayModeData::GetPlayModeData(modeID);
    ticket->launchmode = LaunchMode::Find(launch == LaunchMode::LaunchType::NONE ? LaunchMode::LaunchType::PRACTICE : launch);
    // These ways of joining are private whatever the caller asked for, which also rules out the
    // blessing below.
    const bool isPrivate = join == JoinType::offline || join == JoinType::tryhero || join == JoinType::party;
    ticket->permission = isPrivate ? RoomPermission::Private : permission;
    ticket->isBlessing = ticket->permission != RoomPermission::Private && ticket->launchmode && ticket->launchmode->gameplay.isBlassing;
    // Replaces the ticket of the attempt before. The caller gets the same object, so later changes
    // to it show in both places.
    CurrentPreparingData = ticket;
    return ticket;
}

void SetupUserdata(Playing::Compact& compact, const PreparingData& ticket) {
    Playing::RawData& data = compact.Data;
    data.isReady = true;
    data.UserID = ticket.user.UserID;
    data.NickName = ticket.user.NickName;
    data.AvatarUrl = ticket.user.AvatarUrl;
    data.Lv = ticket.user.Lv;
    data.RankExp = ticket.user.RankExp;
    data.FinishHimID = ticket.finishHimID;
    data.isBlessing = ticket.isBlessing;
    // An item of another type is written as an empty id, just like no item.
    data.PocketItem = ticket.pocket && ticket.pocket->ItemBagType == ItemBag::ItemBagType::Pocket ? ticket.pocket->ID : std::string();
    // Has to stay last: it does the saving for the fields above as well.
    SetupCharacter(compact, ticket.ucharacter);
}

void SetupCharacter(Playing::Compact& compact, const UserCharacter& hero) {
    Playing::RawData& data = compact.Data;
    data.CharacterID = hero.CharacterID;
    data.MaxEnergy = hero.MaxEnergy;
    data.CostumeID = hero.CostumeID;
    data.AccessorieIDs = hero.AccessorieIDs;
    data.Passive = hero.Passive.PassToJsonObject();
    // Starts empty so that no ability of an earlier hero remains. Two abilities are stored under
    // the keys "0" and "1".
    data.ActionAbility = core::Json::Object();
    for (std::size_t i = 0; i < hero.AbilityUsing.size(); ++i) data.ActionAbility.Set(std::to_string(i), hero.AbilityUsing[i]);
    compact.Save();
}

}  // namespace PlayingCompact
