/*
 * Builds rewards from JSON or formulas, merges lists of them, and grants them to or takes them
 * from the signed-in player. Reading resolves each ID to a pointer into the tables; an ID that is
 * not found stays in the list as an unknown reward, which granting and paying pass over. Granting
 * first decides what the player really receives, then hands that to the player object, and reports
 * it. Paying does not check the balance, so IsEnough has to be asked before it.
 */
#include "gamedata/reward/GameReward.h"

#include <algorithm>

#include "engine/Log.h"
#include "foundation/log/Log.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/heroes/DurableData.h"
#include "gamedata/shop/ItemBagData.h"

namespace GameReward {
namespace {

using List = RewardData::List;

// The entry of the list that this reward can be merged with, or none.
template <class Same> RewardData* FindIn(List& list, const Same& same) {
    // The pointer leads into the list itself and is valid only until the list grows, so callers
    // change the entry at once.
    const auto found = std::ranges::find_if(list, same);
    return found == list.end() ? nullptr : &*found;
}

// What the player really gets: puzzle pieces instead of what they already own, and nothing for useless rewards.
RewardData WhatIsGranted(const RewardData& reward) {
    const auto pieces = [&reward](const auto& owned) {
        RewardData given(GameResource::ResourceType::Jigsaw, owned.PriceJigsaw);
        // These pointers make isInstead() true for the pieces, so that later code can tell what
        // they replace. A costume with PriceJigsaw 40 becomes 40 Jigsaw that still point to the
        // costume.
        given.CostumeData = reward.CostumeData;
        given.CharacterData = reward.CharacterData;
        return given;
    };
    // The pointers are followed without a test, so the caller must have checked isKnown().
    if (reward.Type == RewardType::Costume && reward.CostumeData->isHave()) return pieces(*reward.CostumeData);
    if (reward.Type == RewardType::Character && reward.CharacterData->isHave()) return pieces(*reward.CharacterData);
    // Currencies pass whatever isOfUse() says. Other useless rewards, such as experience for a
    // hero the player lacks, become zero coins, which AddRewardsToLocal skips.
    return reward.Type == RewardType::Resource || reward.isOfUse() ? reward : RewardData::Empty();
}

void Give(SignedInPlayer& player, const RewardData& reward, GetMethod why) {
    switch (reward.Type) {
        case RewardType::Resource:
            return player.AddResource(reward.ResourceType, reward.Amount, reward.isInstead() ? GetMethod::Unknown : why);
        case RewardType::ItemBag: return player.AddItemBag(*reward.ItemBagData, reward.Amount, why);
        case RewardType::Costume: return player.AddCostume(*reward.CostumeData, why);
        case RewardType::Character: return player.AddNewCharacter(*reward.CharacterData, why);
        case RewardType::Durable: return player.AddDurable(*reward.DurableData, why);
        case RewardType::Expertise: return player.AddCharacterExp(*reward.CharacterData, reward.Amount);
    }
}

}  // namespace

RewardData::RewardData(GameResource::ResourceType type, std::int32_t amount) : Amount(amount), ResourceType(type) {}
RewardData::RewardData(const ItemBag::ItemBagData& item, std::int32_t amount)
    : Amount(amount), Type(RewardType::ItemBag), ItemBagData(&item) {}
RewardData::RewardData(const Costume::CostumeData& costume) : Amount(1), Type(RewardType::Costume), CostumeData(&costume) {}
RewardData::RewardData(const Character::CharacterData& character) : Amount(1), Type(RewardType::Character), CharacterData(&character) {}
RewardData::RewardData(const Character::CharacterData& character, std::int32_t experience)
    : Amount(experience), Type(RewardType::Expertise), CharacterData(&character) {}
RewardData::RewardData(const ::DurableData& durable) : Type(RewardType::Durable), DurableData(&durable) {}

RewardData::RewardData(const Service::Formula& formula) {
    Raw raw;
    formula.PassToClass(raw);
    ParseRaw(raw);
}
RewardData::RewardData(std::string_view json) {
    if (json.empty()) return;
    Raw raw;
    core::FromJson(json, raw, {.anyCase = true, .file = "reward"});
    ParseRaw(raw);
}

RewardData RewardData::ConvertRawToReward(const Raw& raw) {
    RewardData reward;
    // A type that is not recognised counts as Resource, so its ID is then looked up as a currency.
    reward.Type = Service::String::ToEnum(raw.Type, RewardType::Resource);
    reward.Amount = raw.Value;
    switch (reward.Type) {
        case RewardType::Resource: reward.ResourceType = GameResource::GetResourceCurrency(raw.ID); break;
        case RewardType::ItemBag: reward.ItemBagData = ItemBag::ItemBagData::ItemBagDatas.Find(raw.ID); break;
        case RewardType::Costume:
            reward.CostumeData = Costume::CostumeData::GetCostumeData(raw.ID);
            reward.Amount = 1;
            break;
        case RewardType::Character:
            reward.CharacterData = Character::CharacterData::GetCharacterData(raw.ID);
            reward.Amount = 1;
            break;
        case RewardType::Durable:
            reward.DurableData = ::DurableData::GetDurableData(raw.ID);
            reward.Amount = 0;
            break;
        case RewardType::Expertise: reward.CharacterData = Character::CharacterData::GetCharacterData(raw.ID); break;
    }
    // The reward is returned even so: a list keeps its length and order, and one outdated ID does
    // not spoil the rest.
    if (!reward.isKnown())
        engine::LogError("A reward names the " + std::string(core::NameOf(reward.Type)) + " \"" + raw.ID +
                         "\", which the tables do not have");
    return reward;
}

RewardData::Raw RewardData::ToRaw() const {
    const std::string id = Type == RewardType::Resource ? std::string(core::NameOf(ResourceType)) : Row() ? Row()->ID : "";
    // The 0 for a costume loses nothing, since ConvertRawToReward sets its amount to 1 again.
    return {std::string(core::NameOf(Type)), id, Type == RewardType::Costume ? 0 : Amount};
}

List RewardData::JsonToRewards(std::string_view json) {
    std::vector<Raw> raws;
    if (!json.empty()) core::FromJson(json, raws, {.anyCase = true, .file = "rewards"});
    return JsonToRewards(raws);
}
// The range constructor converts each record through the explicit constructor from Raw, so results
// keep the order and number of the records.
List RewardData::JsonToRewards(const std::vector<Raw>& raws) { return {raws.begin(), raws.end()}; }

const GameDataTools* RewardData::Row() const {
    switch (Type) {
        case RewardType::ItemBag: return ItemBagData;
        case RewardType::Costume: return CostumeData;
        case RewardType::Durable: return DurableData;
        // Character and Expertise share this pointer. Callers rule out Resource first, because
        // pieces given instead of a hero carry it too.
        default: return CharacterData;
    }
}
bool RewardData::isOnce() const { return Type == RewardType::Costume || Type == RewardType::Character || Type == RewardType::Durable; }

bool RewardData::isOfUse() const {
    const SignedInPlayer& player = SignedInPlayer::Get();
    // The test for a known reward must come first, since the cases below follow the pointers.
    if (!player.isSignedIn() || !isKnown()) return false;
    switch (Type) {
        case RewardType::Resource:
            return ResourceType != GameResource::ResourceType::RealMoney &&
                   ResourceType != GameResource::ResourceType::CharacterExp;  // players hold no balance of these
        case RewardType::Costume: return !CostumeData->isHave();
        case RewardType::Character: return !CharacterData->isHave();
        case RewardType::Durable: return !player.HasDurable(DurableData->ID);
        case RewardType::Expertise: return CharacterData->isHave();
        default: return true;
    }
}

// ---- Lists ----

List RewardData::MergeResourceBytype(const List& rewards) {
    List merged;
    for (const RewardData& one : rewards) {
        const auto isSame = [&](const RewardData& r) {
            return r.Type == RewardType::Resource && one.Type == r.Type && r.ResourceType == one.ResourceType;
        };
        // Coin 50, gem 5, coin 30 becomes coin 80, gem 5. Only currencies are added up; other
        // entries are copied as they are.
        if (RewardData* first = FindIn(merged, isSame)) first->Amount += one.Amount;
        else merged.push_back(one);
    }
    return merged;
}

List RewardData::MergeItembagRewards(const List& rewards) {
    List merged;
    for (const RewardData& one : rewards) {
        const auto isSame = [&](const RewardData& r) {
            // The first test keeps rewards without an item from matching each other by their null
            // pointers. Items that do not stack remain separate entries.
            return one.ItemBagData && one.ItemBagData->isStack && r.ItemBagData == one.ItemBagData;
        };
        if (RewardData* first = FindIn(merged, isSame)) {
            first->Amount += one.Amount;
            Log::Write("festival", "{0} reward.Itembag.Amount {1} | data.Amount {2}", one.ItemBagData->Name(), first->Amount, one.Amount);
        } else merged.push_back(one);
    }
    return merged;
}

std::int32_t RewardData::GetTotalResource(const List& rewards, GameResource::ResourceType type) {
    std::int32_t total = 0;
    for (const RewardData& one : rewards)
        if (one.Type == RewardType::Resource && one.ResourceType == type) total += one.Amount;
    return total;
}
List RewardData::RemoveResourceBytype(const List& rewards, GameResource::ResourceType type) {
    List others = rewards;
    std::erase_if(others, [type](const RewardData& one) { return one.Type == RewardType::Resource && one.ResourceType == type; });
    return others;
}

std::string RewardData::SetRewardAmount(std::optional<std::int32_t> amount, std::optional<RewardType> type) {
    // Costumes and heroes show no amount, as it is 1 for them; neither does a missing amount.
    return !amount || type == RewardType::Costume || type == RewardType::Character ? "" : 'x' + std::to_string(*amount);
}

// ---- The signed-in player ----

bool RewardData::IsEnough(const RewardData& one) {
    const SignedInPlayer& player = SignedInPlayer::Get();
    if (!one.isKnown()) return false;
    if (one.Type == RewardType::Resource) return player.GetResource(one.ResourceType) >= one.Amount;
    // An item with amount 0 still requires that the player has one.
    if (one.Type == RewardType::ItemBag) return player.ItemCount(one.ItemBagData->ID) >= std::max(one.Amount, 1);
    return true;
}
// Adds up prices in the same currency or of the same item.
bool RewardData::IsEnough(const List& rewards) {
    const SignedInPlayer& player = SignedInPlayer::Get();
    // Each entry is compared with the total of its kind. With 100 coins, two prices of 60 would
    // pass one by one, but the sum of 120 fails for both. An empty list is always enough.
    return std::ranges::all_of(rewards, [&](const RewardData& one) {
        // 64 bits, so that adding many 32-bit amounts does not overflow.
        std::int64_t sum = 0;
        for (const RewardData& other : rewards)
            if (other.Type == one.Type &&
                (one.Type == RewardType::Resource ? other.ResourceType == one.ResourceType : other.Row() == one.Row()))
                sum += other.Amount;
        // This also refuses unknown rewards, and must precede the last line, which follows the
        // item's pointer.
        if (!IsEnough(one)) return false;
        if (one.Type == RewardType::Resource) return player.GetResource(one.ResourceType) >= sum;
        return one.Type != RewardType::ItemBag || player.ItemCount(one.ItemBagData->ID) >= sum;
    });
}

RewardData::Given RewardData::AddRewardsToLocal(const List& rewards, GetMethod why) {
    SignedInPlayer& player = SignedInPlayer::Get();
    // No list at all, unlike the empty list that a signed-in player gets when nothing was granted.
    if (!player.isSignedIn()) return {};
    List given;
    for (const RewardData& one : rewards) {
        if (!one.isKnown()) continue;
        // Decided entry by entry, after the earlier ones have been given, so a costume listed
        // twice is judged the second time by what the player owns by then.
        const RewardData real = WhatIsGranted(one);
        // Drops the empty reward that stands for a useless one, so it appears neither with the
        // player nor in the result.
        if (real.Type == RewardType::Resource && real.Amount == 0) continue;
        Give(player, real, why);
        given.push_back(real);
    }
    return given;
}

void RewardData::DesRewardsToLocal(const List& rewards) {
    SignedInPlayer& player = SignedInPlayer::Get();
    for (const RewardData& one : rewards) {
        if (!one.isKnown()) continue;
        // Paying is adding a negative amount: a price of 30 coins adds -30. Types other than
        // currencies and items match neither condition and are left with the player.
        if (one.Type == RewardType::Resource) player.AddResource(one.ResourceType, -one.Amount, GetMethod::Unknown);
        if (one.Type == RewardType::ItemBag) player.UseItemBag(*one.ItemBagData, one.Amount);
    }
}

}  // namespace GameReward
