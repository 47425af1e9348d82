// What the tables ask about the signed-in player: balances, possessions and purchases, read from the record.
#pragma once
#include "gamedata/SignedInPlayer.h"

// Holds no state: each call goes through Owner, so one instance serves whichever player is signed
// in and keeps no record alive. UserData::Make() installs it once the owner's tools are built, and
// UserData::Clear() takes it out before letting go of the owner.
class SignedInRecord : public SignedInPlayer {
public:
    // Can be constant, because the object is installed only for an owner and Clear() replaces it
    // with null.
    bool isSignedIn() const override { return true; }
    std::int32_t GetResource(GameResource::ResourceType) const override;
    std::int32_t ItemCount(std::string_view) const override;
    bool HasCostume(std::string_view) const override;
    bool HasDurable(std::string_view) const override;
    bool HasCharacter(std::string_view) const override;
    std::vector<std::string> Characters() const override;
    std::int32_t Exp() const override;
    std::int32_t CharacterExp(std::string_view) const override;
    std::int32_t RankExp() const override;
    std::int32_t PurchaseCount(PurchaseType, std::string_view) const override;

    void AddResource(GameResource::ResourceType, std::int32_t, GetMethod) override;
    void AddItemBag(const ItemBag::ItemBagData&, std::int32_t, GetMethod) override;
    bool UseItemBag(const ItemBag::ItemBagData&, std::int32_t) override;
    void AddCostume(const Costume::CostumeData&, GetMethod) override;
    void AddDurable(const DurableData&, GetMethod) override;
    void AddNewCharacter(const Character::CharacterData&, GetMethod) override;
    void AddCharacterExp(const Character::CharacterData&, std::int32_t) override;
};
