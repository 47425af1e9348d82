// An amount of something that a player can own: coins, items, a costume, a hero, a durable, or experience for a hero.
// Prices, exchanges, boxes, missions and mails are lists of these. Tables, settings and saves write them as
// {"Type": "ItemBag", "ID": "box_toy", "Value": 2}.
//
//     auto rewards = GameReward::RewardData::JsonToRewards(cell);
//     if (RewardData::IsEnough(price)) RewardData::DesRewardsToLocal(price);
//     RewardData::AddRewardsToLocal(rewards, GameReward::GetMethod::Mission_Reward);
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "gamedata/reward/GameResource.h"
#include "gamedata/reward/RawReward.h"

namespace Character {
struct CharacterData;
}
namespace Costume {
struct CostumeData;
}
namespace ItemBag {
struct ItemBagData;
}
struct DurableData;
struct GameDataTools;

namespace GameReward {

ENUM(RewardType, Resource, ItemBag, Costume, Character, Durable, Expertise)

// Why something is granted.
ENUM(GetMethod, Buy_From_Shop, Exchange, Gacha, Achievement_Reward, Mail_Reward, Match_Reward, Season_Rank_Reward, Rank_Up_Reward,
     Mission_Reward, Daily_Reward, Level_Reward, Battlepass_Reward, Unknown, Cheating_Menu, Player_Use, FirstLogin_Reward)

struct RewardData {
    using Raw = RawReward;
    using List = std::vector<RewardData>;
    using CallbackRewards = std::function<void(const List&)>;

    // What cards and lists show of a reward, in the player's language. Valid only while the reward itself exists.
    struct RewardInformation {
        const RewardData& m_reward;
        std::string ID() const, Name() const, Description() const, SimpleContent() const;
        engine::Texture* Icon() const;
        std::int32_t Amount() const { return m_reward.Amount; }
    };

    std::int32_t Amount = 0;  // 1 for a costume or a hero, 0 for a durable
    RewardType Type = RewardType::Resource;
    const ItemBag::ItemBagData* ItemBagData = nullptr;
    const Costume::CostumeData* CostumeData = nullptr;
    const Character::CharacterData* CharacterData = nullptr;  // also for Expertise
    const ::DurableData* DurableData = nullptr;
    GameResource::ResourceType ResourceType = GameResource::ResourceType::Coin;  // only for Resource

    RewardData() = default;  // no coins
    RewardData(GameResource::ResourceType, std::int32_t amount);
    RewardData(const ItemBag::ItemBagData&, std::int32_t amount);
    explicit RewardData(const Costume::CostumeData&);
    explicit RewardData(const Character::CharacterData&);
    RewardData(const Character::CharacterData&, std::int32_t experience);
    explicit RewardData(const ::DurableData&);
    explicit RewardData(const Raw& raw) { ParseRaw(raw); }
    explicit RewardData(const Service::Formula&);     // with the entries Type, ID and Value
    explicit RewardData(std::string_view json);       // any record as JSON; an empty text gives no coins
    static RewardData Empty() { return {}; }

    void ParseRaw(const Raw& raw) { *this = ConvertRawToReward(raw); }
    static RewardData ConvertRawToReward(const Raw&);
    Raw ToRaw() const;
    static List JsonToRewards(std::string_view json);  // throws std::runtime_error unless it is a list of rewards
    static List JsonToRewards(const std::vector<Raw>&);

    RewardInformation Information() const { return {*this}; }

    // Given instead of a costume or a hero that the player already owned: CostumeData or CharacterData says which.
    bool isInstead() const { return Type == RewardType::Resource && (CostumeData || CharacterData); }
    const GameDataTools* Row() const;  // of the item, costume, hero or durable; none for currencies
    // False for a reward whose ID is no longer in the tables. It can be neither granted nor paid.
    bool isKnown() const { return Type == RewardType::Resource ? ResourceType != GameResource::noResource : Row() != nullptr; }
    bool isOnce() const;    // a player can own only one: costumes, heroes, durables
    bool isOfUse() const;   // not yet owned by the signed-in player; hero experience: the player owns the hero

    // Lists. Merges entries of the same currency or stackable item, at the position of the first.
    static List MergeResourceBytype(const List&);
    static List MergeItembagRewards(const List&);
    static std::int32_t GetTotalResource(const List&, GameResource::ResourceType);
    static List RemoveResourceBytype(const List&, GameResource::ResourceType);
    static std::string SetRewardAmount(std::optional<std::int32_t> amount, std::optional<RewardType> = {});  // "x5"

    // The signed-in player. Costumes, heroes and durables can't be paid with: they always count as available and are not taken.
    static bool IsEnough(const RewardData&);
    static bool IsEnough(const List&);
    // Grants all rewards that the tables know; puzzle pieces replace costumes and heroes that the player owns. Returns what was
    // really granted; none, with nothing granted, while no player is signed in.
    using Given = std::optional<List>;
    static Given AddRewardsToLocal(const List&, GetMethod);
    static Given AddRewardsToLocal(const RewardData& one, GetMethod why) { return AddRewardsToLocal(List{one}, why); }
    static void DesRewardsToLocal(const List&);  // check IsEnough first
    static void DesRewardsToLocal(const RewardData& one) { DesRewardsToLocal(List{one}); }
};

}  // namespace GameReward
