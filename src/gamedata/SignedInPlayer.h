// The player, as the tables see him: what he owns, holds and has bought, and what they give him and take. His record
// derives from this and takes the place when he signs in. Until then nobody is there: he owns nothing, and nothing can
// be given to him.
//
//     if (SignedInPlayer::Get().HasCostume("skin_fox_pirate")) ...
//
// Questions never change him.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "gamedata/reward/GameReward.h"

class SignedInPlayer {
public:
    static SignedInPlayer& Get() { return *place; }
    static void Set(SignedInPlayer* player) { place = player ? player : &nobody; }  // none: he signed out

    virtual ~SignedInPlayer() = default;
    virtual bool isSignedIn() const { return false; }

    // What he has, by its ID in the tables.
    virtual std::int32_t GetResource(GameResource::ResourceType) const { return 0; }
    virtual std::int32_t ItemCount(std::string_view) const { return 0; }
    virtual bool HasCostume(std::string_view) const { return false; }
    virtual bool HasDurable(std::string_view) const { return false; }
    virtual bool HasCharacter(std::string_view) const { return false; }
    virtual std::vector<std::string> Characters() const { return {}; }  // his own, in the order in which he got them

    // How far he has come.
    virtual std::int32_t Exp() const { return 0; }
    std::int32_t Level() const;  // from his experience
    virtual std::int32_t CharacterExp(std::string_view) const { return 0; }
    virtual std::int32_t RankExp() const { return 0; }

    // How often he has bought something: today, and deals ever.
    ENUM_IN_CLASS(PurchaseType, ShopItem, Deal, ExchangeItem = 3, GachaOpening = 4)
    virtual std::int32_t PurchaseCount(PurchaseType, std::string_view) const { return 0; }
    // Whether so many more stay within the limit; 0 is none.
    bool MayBuy(PurchaseType, std::string_view id, std::int32_t count, std::int32_t limit) const;

    // Changes: so many more of it. A negative amount of a currency is taken.
    using GetMethod = GameReward::GetMethod;
    virtual void AddResource(GameResource::ResourceType, std::int32_t, GetMethod) {}
    virtual void AddItemBag(const ItemBag::ItemBagData&, std::int32_t, GetMethod) {}
    virtual bool UseItemBag(const ItemBag::ItemBagData&, std::int32_t) { return false; }  // false: he has not so many
    virtual void AddCostume(const Costume::CostumeData&, GetMethod) {}
    virtual void AddDurable(const DurableData&, GetMethod) {}
    virtual void AddNewCharacter(const Character::CharacterData&, GetMethod) {}  // with the costume that he starts in
    virtual void AddCharacterExp(const Character::CharacterData&, std::int32_t) {}  // up to the highest level

private:
    static SignedInPlayer nobody;
    static SignedInPlayer* place;
};
