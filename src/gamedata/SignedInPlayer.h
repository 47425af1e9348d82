// The signed-in player as the tables see them: what they own, hold and have bought, and how things are given and taken. The
// player's record derives from this class and is set here at login. Until then a stand-in owns nothing, and ignores what is
// given to it.
//
//     if (SignedInPlayer::Get().HasCostume("skin_fox_pirate")) ...
//
// Getters never change the record.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "gamedata/reward/GameReward.h"

class SignedInPlayer {
public:
    static SignedInPlayer& Get() { return *place; }
    static void Set(SignedInPlayer* player) { place = player ? player : &nobody; }  // none: signed out

    virtual ~SignedInPlayer() = default;
    virtual bool isSignedIn() const { return false; }

    // What the player has, by its ID in the tables.
    virtual std::int32_t GetResource(GameResource::ResourceType) const { return 0; }
    virtual std::int32_t ItemCount(std::string_view) const { return 0; }
    virtual bool HasCostume(std::string_view) const { return false; }
    virtual bool HasDurable(std::string_view) const { return false; }
    virtual bool HasCharacter(std::string_view) const { return false; }
    virtual std::vector<std::string> Characters() const { return {}; }  // owned heroes, in the order in which the player got them

    // Progress.
    virtual std::int32_t Exp() const { return 0; }
    std::int32_t Level() const;  // computed from the experience
    virtual std::int32_t CharacterExp(std::string_view) const { return 0; }
    virtual std::int32_t RankExp() const { return 0; }

    // How often the player has bought something: today, but deals in total.
    ENUM_IN_CLASS(PurchaseType, ShopItem, Deal, ExchangeItem = 3, GachaOpening = 4)
    virtual std::int32_t PurchaseCount(PurchaseType, std::string_view) const { return 0; }
    // Whether this many more stay within the limit; 0: no limit.
    bool MayBuy(PurchaseType, std::string_view id, std::int32_t count, std::int32_t limit) const;

    // Changes, by the given amount. A negative amount of a currency is taken away.
    using GetMethod = GameReward::GetMethod;
    virtual void AddResource(GameResource::ResourceType, std::int32_t, GetMethod) {}
    virtual void AddItemBag(const ItemBag::ItemBagData&, std::int32_t, GetMethod) {}
    virtual bool UseItemBag(const ItemBag::ItemBagData&, std::int32_t) { return false; }  // false: the player doesn't have enough
    virtual void AddCostume(const Costume::CostumeData&, GetMethod) {}
    virtual void AddDurable(const DurableData&, GetMethod) {}
    virtual void AddNewCharacter(const Character::CharacterData&, GetMethod) {}  // with the hero's first costume
    virtual void AddCharacterExp(const Character::CharacterData&, std::int32_t) {}  // up to the highest level

private:
    static SignedInPlayer nobody;
    static SignedInPlayer* place;
};
