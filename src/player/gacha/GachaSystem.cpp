/*
 * Draws the contents of boxes, sachets and hero tickets and returns them as a list of rewards.
 * Open chooses the kind of draw by the gacha's type. A box draws weighted rows and turns each into
 * a resource, an item or expertise for a hero; a sachet draws a row and then a costume that fits
 * it; a ticket draws a hero. What the player owns shapes the weights and the substitutes. The list
 * can be empty when nothing fits, so callers must not count on a first element.
 */
#include "player/gacha/GachaSystem.h"

#include <algorithm>

#include "engine/Random.h"
#include "foundation/tools/CakeRandom.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/progress/ProgressData.h"
#include "gamedata/progress/ProgressSystem.h"
#include "gamedata/shop/ItemBagData.h"

namespace GachaSystem {

namespace {

using Chance = Gacha::GachaData::ChanceData;
using GameReward::RewardData, GameReward::RewardType;
using HeroRow = Character::CharacterData;

// The list must not be empty. RandomWhole excludes its upper bound, so the size itself is never an
// index.
template <class T> const T& Any(const std::vector<T>& list) { return list[std::size_t(engine::RandomWhole(0, std::int32_t(list.size())))]; }

// The number of progress rows is the highest level: with 10 rows, a hero at level 10 is maxed. A
// hero that isn't owned never is.
bool IsMaxed(const HeroRow& hero) {
    const std::int32_t level =
        ProgressSystem::LevelData::GetLvData(SignedInPlayer::Get().CharacterExp(hero.ID), ProgressSystem::ProgressType::character).Level;
    return hero.isHave() && level >= std::int32_t(CharacterProgressData::Rows.All().size());
}

// Draws a row by weight; null only when there is nothing to draw.
const Chance* Draw(const std::vector<const Chance*>& rows) {
    double sum = 0;
    for (const Chance* row : rows) sum += row->chance;
    // With chances 50, 30 and 20, a roll of 70 drops to 20 at the first row and to -10 at the
    // second, which is drawn. The chances need not add up to 100.
    double roll = engine::RandomUnit() * sum;
    const Chance* last = nullptr;
    for (const Chance* row : rows) {
        if (row->chance <= 0) continue;
        // Remembered in case rounding leaves the roll just above zero after the final row; the
        // last row with a chance is then drawn.
        last = row;
        if ((roll -= row->chance) < 0) break;
    }
    return last;
}

std::int32_t AmountOf(const Chance& row) {
    if (row.value != 0) return row.value;
    // Both ends are included: values 3 and 5 give 3, 4 or 5. A fixed value, if not zero, has gone
    // first.
    return row.values.size() < 2 ? 0 : engine::RandomWhole(std::int32_t(row.values[0]), std::int32_t(row.values[1]) + 1);
}

const ItemBag::ItemBagData* ItemOf(const Chance& row) {
    if (row.kind == Chance::Kind::specific) return ItemBag::ItemBagData::ItemBagDatas.Find(row.specificID);
    const auto items = ItemBag::ItemBagData::GetItemBagData(row.itemType);
    if (items.empty()) return nullptr;
    if (row.rate.size() < 2) return Any(items);
    // The grade serves as an index into the items of this type, so their order matters. Grade
    // index 4 among three items is cut to 2, the last one.
    return items[std::min(GachaBox::raterRandom(std::int32_t(row.rate[0]), std::int32_t(row.rate[1])), items.size() - 1)];
}

void Add(List& rewards, const Chance& row) {
    if (row.rewardType == RewardType::Resource) rewards.emplace_back(row.resourceType, AmountOf(row));
    // A row without a matching item adds nothing, yet its draw is used up. The same goes for
    // expertise when each owned hero is maxed.
    if (const auto* item = row.rewardType == RewardType::ItemBag ? ItemOf(row) : nullptr) rewards.emplace_back(*item, 1);
    if (row.rewardType != RewardType::Expertise) return;
    if (const HeroRow* hero = CharacterTicket::RandomCharacter(CharacterTicket::randomStyle::instock, true))
        rewards.emplace_back(*hero, AmountOf(row));
}

}  // namespace

List Open(const Gacha::GachaData& gacha) {
    switch (gacha.GachaType) {
        case Gacha::GachaType::Chest:
        case Gacha::GachaType::Gacha: return GachaBox::Open(gacha);
        case Gacha::GachaType::Sachet: return Sachet::Open(gacha);
        case Gacha::GachaType::Recipe: return CharacterTicket::Open();
        default: return {};
    }
}

List GachaBox::Open(const Gacha::GachaData& gacha) {
    List rewards;
    std::vector<const Chance*> rows;
    for (const Chance& row : gacha.ChanceDatas) rows.push_back(&row);
    for (std::int32_t i = 0; i < gacha.Count; ++i) {
        const Chance* drawn = Draw(rows);
        if (!drawn) break;
        Add(rewards, *drawn);
        // A one-time row leaves the pool, and the next Draw shares the odds among the rest. With
        // three such rows and a count of 5, the loop ends after three draws.
        if (drawn->isOnetime) std::erase(rows, drawn);
    }
    return rewards;
}

std::size_t GachaBox::raterRandom(std::int32_t start, std::int32_t end) {
    const auto& volumes = GameConfigData::gacha.rateVolume;
    if (volumes.empty()) return 0;
    // Turns grades counted from 1 into a half-open range: of 5 volumes, 2 to 4 gives first 1 and
    // last 4, so index 1, 2 or 3 is returned.
    const std::size_t first = std::size_t(std::clamp<std::int32_t>(start, 1, std::int32_t(volumes.size()))) - 1,
                      last = std::size_t(std::clamp<std::int32_t>(end, start, std::int32_t(volumes.size())));
    const std::vector<double> weights(volumes.begin() + std::ptrdiff_t(first), volumes.begin() + std::ptrdiff_t(std::max(last, first + 1)));
    double roll = engine::RandomUnit() * [&] { double sum = 0; for (const double w : weights) sum += w; return sum; }();
    for (std::size_t i = 0; i < weights.size(); ++i)
        if ((roll -= weights[i]) < 0) return first + i;
    // Reached when the weights are all zero or rounding leaves a remainder; the lowest grade asked
    // for is the answer.
    return first;
}

List Sachet::Open(const Gacha::GachaData& gacha) {
    std::vector<double> chances;
    for (const Chance& row : gacha.ChanceDatas) chances.push_back(row.chance);
    if (chances.empty()) return {};
    const Chance& row = gacha.ChanceDatas[CakeRandom::ChooseRandomIndex(chances)];
    const Costume::Rarity rarity = row.rarity;

    const GameConfigData::Gacha& config = GameConfigData::gacha;
    // All candidates share this factor, so it alters their odds only through the cut to whole
    // numbers below. At 0.5, stars 1 to 4 weigh 2, 1, 1 and 0.
    const double factor = rarity == Costume::Rarity::Common     ? config.commonBase
                          : rarity == Costume::Rarity::Uncommon ? config.uncommonBase
                          : rarity == Costume::Rarity::Rare     ? config.rareBase
                                                                : 1;
    std::vector<const Costume::CostumeData*> candidates;
    std::vector<double> weights;
    for (const Costume::CostumeData* costume : Costume::CostumeData::NotDefaultCostume()) {
        if (!costume->isAvailable || costume->StarValue == 0 || costume->Rarity != rarity) continue;
        if (row.costumeType != Costume::CostumeType::none && costume->CostumeType != row.costumeType) continue;
        candidates.push_back(costume);
        weights.push_back(double(std::int32_t(factor * (5 - costume->StarValue))));
    }
    if (candidates.empty()) return {};
    const Costume::CostumeData& drawn = *candidates[CakeRandom::ChooseRandomIndex(weights)];
    if (!drawn.isHave()) return {RewardData(drawn)};
    RewardData instead = drawn.Price();
    // The price keeps a pointer to the costume drawn, so the receiver can tell what it stands for.
    instead.CostumeData = &drawn;
    return {instead};
}

const Character::CharacterData* CharacterTicket::RandomCharacter(randomStyle style, bool ignorefullprogress) {
    HeroRow::List candidates = style == randomStyle::instock     ? HeroRow::CharacterDatas_IsHave()
                               : style == randomStyle::guarantee ? HeroRow::CharacterDatas_NotHave()
                                                                 : HeroRow::CharacterDatas_Available();
    // With every hero owned, a guarantee falls back to any available one, so callers may still get
    // an owned hero.
    if (candidates.empty() && style == randomStyle::guarantee) candidates = HeroRow::CharacterDatas_Available();
    std::vector<double> weights;
    for (const HeroRow* hero : candidates) {
        // Owning a hero doubles its weight, but only up to 10: a rate of 3 becomes 6, 8 becomes
        // 10, and 15 falls to 10.
        const std::int32_t weight = hero->isHave() ? std::min(2 * hero->RateRandom, 10) : hero->RateRandom;
        weights.push_back(ignorefullprogress && IsMaxed(*hero) ? 0 : weight);
    }
    // Also true for an empty list, so the choice below has at least one candidate with a weight.
    if (std::ranges::none_of(weights, [](double weight) { return weight > 0; })) return nullptr;
    return candidates[CakeRandom::ChooseRandomIndex(weights)];
}

List CharacterTicket::Open(const Character::CharacterData* hero) {
    // Maxed heroes stay in this draw; they bring puzzle pieces below instead of expertise.
    if (!hero) hero = RandomCharacter(randomStyle::none, false);
    if (!hero) return {};
    List rewards{RewardData(*hero)};
    const GameConfigData::Recycle& recycle = GameConfigData::recycle;
    if (hero->isHave()) {
        if (IsMaxed(*hero)) rewards.emplace_back(GameResource::ResourceType::Jigsaw, std::int32_t(recycle.character_already_jigsaw));
        else rewards.emplace_back(*hero, std::int32_t(recycle.character_already_expertise));
    }
    return rewards;
}

}  // namespace GachaSystem
