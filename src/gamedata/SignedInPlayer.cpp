/*
 * Holds the current player and the answers computed from its virtual getters.
 */
#include "gamedata/SignedInPlayer.h"

#include "gamedata/progress/ProgressSystem.h"

SignedInPlayer SignedInPlayer::nobody;
SignedInPlayer* SignedInPlayer::place = &SignedInPlayer::nobody;

std::int32_t SignedInPlayer::Level() const {
    return ProgressSystem::LevelData::GetLvData(Exp(), ProgressSystem::ProgressType::player).Level;
}

bool SignedInPlayer::MayBuy(PurchaseType type, std::string_view id, std::int32_t count, std::int32_t limit) const {
    // Added in 64 bits, so a huge count can't overflow. With limit 5 and 3 bought, 2 more pass and
    // 3 don't.
    return limit < 1 || std::int64_t(PurchaseCount(type, id)) + count <= limit;
}
