/*
 * Builds the data of a bot player from the host's stored data, a drawn hero and, where the bot
 * settings allow, one skin and up to two accessories. Without a local player the host counts as
 * level 1. If no hero can be found, the bot comes back with name and levels but no character.
 */
#include "match/player/BotLoadout.h"

#include "engine/Random.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "match/bots/BotSetting.h"
#include "match/player/PlayingCompact.h"
#include "match/player/PlayingData.h"

namespace {

// A value near the host's own; if it lies outside the game's levels, the host's own.
double Near(double own, std::int32_t below, std::int32_t above, std::int32_t least, std::int32_t most) {
    // A draw outside the range is not repeated but replaced: a host at level 2 draws from -1
    // upwards, and a -1 or 0 becomes 2 again.
    const std::int32_t drawn = engine::RandomWhole(std::int32_t(own) - below, std::int32_t(own) + above);
    return drawn < least || drawn >= most ? std::int32_t(own) : drawn;
}

const Character::CharacterData* DrawHero() {
    const auto& test = GameSetting::setting().Override;
    const auto& all = Character::CharacterData::CharacterDatas.All();
    // The cast makes a negative index huge, so it fails the size check and the hero is drawn at
    // random instead.
    if (test.isFixBot && std::size_t(test.BotCharacterDebug) < all.size()) return all[std::size_t(test.BotCharacterDebug)];
    const auto open = Character::CharacterData::CharacterDatas_Available();
    return engine::AnyOf(open);
}

template <class List> std::string TakeOne(List& from) {
    if (from.empty()) return {};
    const auto at = from.begin() + engine::RandomWhole(0, std::int32_t(from.size()));
    // The ID is copied before erase, which ends the entry's place in the list; removing it keeps a
    // second draw from the same list from taking the same entry.
    const std::string id = (*at)->ID;
    from.erase(at);
    return id;
}

}  // namespace

Playing::RawData MakeBotLoadout(const std::string& name) {
    Playing::RawData bot;
    bot.isReady = true;
    bot.NickName = bot.UserID = name;
    const Playing::RawData host =
        PlayingData::player ? PlayingData::player->playingInfo().playingCompact.Stored() : Playing::RawData{.Lv = 1};
    bot.Lv = Near(host.Lv, 3, 3, 1, GameConfigData::player.max_lv);
    bot.RankExp = Near(host.RankExp, 500, 500, 0, GameConfigData::player.max_mmr);
    const Character::CharacterData* hero = DrawHero();
    if (!hero) return bot;
    const auto own = PlayingCompact::UserCharacter::FromCatalogue(*hero);
    bot.CharacterID = hero->ID;
    if (GameSetting::setting().Override.isFixBot) bot.NickName = hero->Name();  // test bots are named after their hero
    bot.MaxEnergy = own.MaxEnergy;
    bot.Passive = own.Passive.PassToJsonObject();
    if (BotSetting::setting().isRandomEquipCostume) {
        auto skins = Costume::CostumeData::GetCostumes_byCharacterID(hero->ID, Costume::CostumeType::Skin, true);
        bot.CostumeID = TakeOne(skins);
    }
    if (BotSetting::setting().isRandomEquipAccessorie) {
        auto accessories = Costume::CostumeData::GetCostumes(Costume::CostumeType::Accessorie, true);
        for (int i = 0; i < 2 && !accessories.empty(); ++i) bot.AccessorieIDs.push_back(TakeOne(accessories));
    }
    return bot;
}
