/*
 * Works out how many chests can be opened now, from a stored clock for a timed chest and from the
 * items in the bag for the others. Status and isEnough both rest on Stack, which picks between the
 * two. The clock is a count and the time of the next chest; nothing runs in the background, as
 * Read catches up on the time gone by whenever it is asked. ClaimTimeChest has to follow each
 * opening of a timed chest, or the count stays as it was.
 */
#include "screens/shared/opening/ChestService.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/settings/GameSetting.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/time/Time.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/shop/ItemBagData.h"
#include "gamedata/store/Store.h"

namespace {

using Key = PlayerConfigs::key;
using Mine = PlayerConfigs::Specific;

std::int64_t Now() { return Service::Time::TimeServer::master.UnixTime(); }

std::optional<std::int64_t> SavedNext() {
    try {
        if (Mine::isHas(Key::timeChest_nextupdate)) return Mine::GetDateTimeValue(Key::timeChest_nextupdate).UnixTime();
    } catch (const std::invalid_argument&) {}  // unreadable: as if there were none
    return {};
}

}  // namespace

const Gacha::GachaData::ChestData& ChestService::Chest() const {
    // Static, because a reference to it is returned. Gacha data without chest data gets these
    // defaults.
    static const Gacha::GachaData::ChestData none;
    return m_GachaData->option.ChestData ? *m_GachaData->option.ChestData : none;
}

ChestService::ArmyBoxStatus ChestService::Status() const {
    if (!Chest().available || SignedInPlayer::Get().Level() < LvUnlock()) return ArmyBoxStatus::locked;
    return isEnough() ? ArmyBoxStatus::available : ArmyBoxStatus::require;
}

std::int32_t ChestService::Stack() const {
    if (isTime()) return Read().stack;
    // Whole openings only: 7 keys at 3 each make 2.
    const Request request = GetRequest();
    return request.Needs > 0 ? request.Has / request.Needs : 0;
}

ChestService::Request ChestService::GetRequest() const {
    const GameReward::RewardData price = m_GachaData->Request();
    if (price.ItemBagData && price.Amount > 0)
        return {price.ItemBagData->Name(), price.ItemBagData->Icon(), price.ItemBagData->UserItemBag(), price.Amount};
    // Neither a price nor a clock: Needs of 0 makes Stack return 0, so such a chest never counts
    // as enough.
    if (!isTime()) return {.Needs = 0};
    return {LanguageTools::LoadName(Chest().requestkey), MatchLooks::PictureOf(Store::Game().actIcons, Chest().icon), Read().stack, 1};
}

// ---- the one that fills by itself

std::int64_t ChestService::Period() const { return GameSetting::setting().isFastAndFurious ? 10 : std::max(Chest().duration, 1); }

// Although const, this saves what it has caught up on, so even a query such as Stack can write to
// the settings.
ChestService::Clock ChestService::Read() const {
    const std::int64_t now = Now(), period = Period();
    const std::optional<std::int64_t> next = SavedNext();
    // Without a readable time the stored count is ignored too, and the first chest comes after a
    // full period.
    if (!next) {
        Write({0, now + period});
        return {0, now + period};
    }
    const Clock saved{Mine::GetIntValue(Key::timeChest_stack), *next};
    // A device clock that was set back would leave `next` far ahead, so it is pulled in to one
    // period from now. The count is held to the limit of the chest.
    Clock clock{std::clamp(saved.stack, 0, Chest().stackable), std::clamp<std::int64_t>(saved.next, 0, now + period)};
    if (clock.stack < Chest().stackable && clock.next <= now) {
        // With a period of 100, next at 1000 and now at 1250, 1 + 250 / 100 gives 3 chests, and
        // next moves to 1300. The part of a period already waited is thus kept.
        const std::int64_t came = 1 + (now - clock.next) / period;
        clock.stack = std::int32_t(std::min<std::int64_t>(clock.stack + came, Chest().stackable));
        clock.next += came * period;
    }
    if (clock.stack != saved.stack || clock.next != saved.next) Write(clock);
    return clock;
}
void ChestService::Write(const Clock& clock) {
    Mine::Set(Key::timeChest_stack, clock.stack);
    Mine::Set(Key::timeChest_nextupdate, Service::Time::UnixTimeStampToDateTime(clock.next));
}

Service::DateTime ChestService::timeNext() const { return Service::Time::UnixTimeStampToDateTime(Read().next); }

// The clock stops while the stack is full, and starts again as soon as there is room.
void ChestService::ClaimTimeChest() {
    Clock clock = Read();
    if (clock.stack < 1) return;
    // While the stack was full, `next` wasn't kept up to date. Left in the past, it would make
    // Read refill the stack at once.
    if (clock.stack >= Chest().stackable) clock.next = Now() + Period();
    --clock.stack;
    Write(clock);
}
