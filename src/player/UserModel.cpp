/*
 * Makes players and heroes without a stored record: a dummy player equipped from the debug
 * settings, and a hero to try out. CreatePlayerDummyOffline() picks the hero, Equip() turns the
 * settings into a character, and UserData::Make() builds the views and tools around the new
 * record.
 */
#include "player/UserModel.h"

#include "engine/Random.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/heroes/AbilityData.h"
#include "player/UserData.h"
#include "player/tools/AllTools.h"

namespace {

// A setting of 0 or more is an index into all heroes and gives null beyond the end; a negative one
// draws from the available heroes.
const Character::CharacterData* HeroOfTheSettings() {
    const auto& all = Character::CharacterData::CharacterDatas.All();
    const auto place = std::int32_t(GameSetting::setting().CharacterDebug);
    if (place >= 0) return std::size_t(place) < all.size() ? all[std::size_t(place)] : nullptr;
    const auto open = Character::CharacterData::CharacterDatas_Available();
    return engine::AnyOf(open);
}

template <class Test> std::vector<std::string> AbilitiesOf(const Character::CharacterData& hero, Test&& test) {
    std::vector<std::string> ids;
    for (const AbilityData* ability : hero.AbilityDatas())
        if (test(ability->AbilityType)) ids.push_back(ability->ID);
    return ids;
}

User::Model::Character Equip(const Character::CharacterData& hero) {
    const GameSetting& settings = GameSetting::setting();
    User::Model::Character character{.CharacterID = hero.ID, .CostumeID = settings.CostumeID, .CharacterExp = 800};
    for (const std::string& id : settings.Accessories)
        if (!id.empty()) character.AccessorieUsing.push_back(id);
    // IDs that no longer name an ability are dropped. If none remain, the hero gets all abilities
    // that aren't passive.
    for (const std::string& id : settings.AbilityIDsDebug)
        if (AbilityData::GetAbilityData(id)) character.AbilityUsing.push_back(id);
    if (character.AbilityUsing.empty())
        character.AbilityUsing = AbilitiesOf(hero, [](AbilityType type) { return type != AbilityType::Passive; });
    // Owned abilities are chosen apart from the equipped ones: the active ones, plus the hero's
    // passives when isFullMyPassive is set.
    character.Abilities = AbilitiesOf(
        hero, [&](AbilityType type) { return type == AbilityType::Active || (type == AbilityType::Passive && settings.isFullMyPassive); });
    // An effect of 0 stands for an unused slot, and an effect without an ability is passed over
    // too.
    for (const std::int32_t effect : settings.PassivesDebug)
        if (const AbilityData* ability = effect ? AbilityData::GetAbilityDataByEffect(PassiveAbility(effect)) : nullptr)
            character.Abilities.push_back(ability->ID);
    return character;
}

}  // namespace

std::shared_ptr<User::UserData> UserModel::CreatePlayerDummyOffline(const std::string& name, bool isOwner,
                                                                    const Character::CharacterData* hero) {
    auto record = std::make_shared<User::UserProperty>();
    record->UserID = "dummy_" + std::to_string(engine::RandomWhole(0, 100));
    record->Profile.PlayerID = record->UserID;
    record->Profile.DisplayName = name;
    record->GameData.Currency = {.Coin = 300, .Gem = 10};
    record->GameData.Progression.Exp = 600;
    record->GameData.Progression.Stats = {{"RankExp", 980}};
    // The caller's hero wins over the settings. If neither gives one, the record is still made,
    // but without a character.
    if (!hero) hero = HeroOfTheSettings();
    if (hero) {
        record->GameData.PlayerEntity.CharacterDefaultID = hero->ID;
        record->GameData.Inventory.Characters.Add(Equip(*hero));
    }
    return User::UserData::Make(std::move(record), isOwner);
}

// Gives a hero who isn't added to the inventory: the character is new, and only the view refers to
// the signed-in player. All abilities count as owned, while just the active ones are equipped.
// Without an owner the result is empty.
User::Inspector::UserCharacter UserModel::GetTryHeroData(const Character::CharacterData& hero) {
    if (!Owner::User) return {};
    const auto isActive = [](AbilityType type) { return type == AbilityType::Active; };
    const auto isAny = [](AbilityType) { return true; };
    return {std::make_shared<User::Model::Character>(User::Model::Character{
                .CharacterID = hero.ID, .AbilityUsing = AbilitiesOf(hero, isActive), .Abilities = AbilitiesOf(hero, isAny)}),
            *Owner::User};
}
