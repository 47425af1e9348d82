/*
 * Runs the page of daily gifts on top of a small snapshot, Now, which turns the player's login
 * count into a day and a round each time it is made. OnInit draws the cards and the heroes; a
 * successful claim draws the cards again from a new snapshot, shows the gift's icon and closes the
 * page after a delay. Since the snapshot is never kept, a change in the player's record shows as
 * soon as ShowDays runs again.
 */
#include "screens/progression/daily/DailyLoginPage.h"

#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "foundation/time/Timmer.h"
#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketProgression.h"
#include "player/tools/AllTools.h"
#include "player/views/Inventory.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Record.h"
#include "screens/shared/Claims.h"
#include "ui/lists/FillList.h"

using GameReward::RewardData;
using Status = DailyObj::Status;

namespace {

constexpr std::int32_t gap = 20, margin = 54, leastWidth = 1200;

// The player's place in the row of days, and the round.
struct Now {
    std::int32_t days = Owner::User ? Owner::User->Record->DailyLogin().Value() : 0;  // so far
    std::int32_t count = std::int32_t(DailyLoginData::DailyLoginDatas.All().size());
    // With 7 rows, 7 days leave a remainder of 0 and so mean day 7, while 8 days mean day 1. An
    // empty table makes the divisor 1 and the remainder 0, so the division by count is not reached
    // and day becomes 0.
    std::int32_t day = days % std::max(count, 1) ? days % count : count;
    // Counts from 0, and changes only after the last day: with 7 rows, 7 days give 6 / 7 = 0 and 8
    // days give 7 / 7 = 1.
    std::int32_t round = std::max(days - 1, 0) / std::max(count, 1);
    // Nobody signed in counts as claimed, so that no claim is offered.
    bool isClaimed = !Owner::User || Owner::User->Record->DailyLogin().IsClaim();

    // Only the big gift depends on the round; the other days bring their first reward every time.
    const RewardData* Reward(const DailyLoginData& of) const { return of.Reward(of.isBigBonus() ? round : 0); }
    const RewardData* Reward() const {
        const DailyLoginData* today = DailyLoginData::GetDailyLoginData(day);
        return today ? Reward(*today) : nullptr;
    }
    Status StatusOf(const DailyLoginData& of) const {
        // The record tells only about today, so earlier days of the round pass as taken. On day 3,
        // days 1 and 2 are taken, day 3 depends on isClaimed, and later ones are still to come.
        const bool isTaken = of.Day() < day || (of.Day() == day && isClaimed);
        if (of.isBigBonus()) return isTaken ? Status::claimedbig : Status::bigbonus;
        return isTaken ? Status::claimed : of.Day() == day ? Status::today : Status::notclaim;
    }
};

}  // namespace

bool DailyLoginPage::AutoCheckOpenDaily() {
    return Owner::User && Owner::Tools()->DailyLogin->DailyLoginFirsttime() && Now().Reward();
}

void DailyLoginPage::OnInit() {
    PlaySfx(Sound::Playlist().sfx_paper(), true);
    t_claiming->GetNode()->SetActive(false);
    t_tierInfo->SetActive(false);
    ShowDays();
    ShowHeroes();
}

void DailyLoginPage::ShowDays() {
    const Now now;
    ui_textDayLoggedin->text = LanguageTools::LoadDescription("dayloggedin", {std::to_string(now.days)});
    // This runs again after a claim, so the earlier cards have to go. The template is spared,
    // because the new cards are copied from it.
    for (engine::Node* old : days->GetChildren())
        if (old != p_dailyObj->GetNode()) engine::Destroy(old);

    std::vector<DailyObj*> cards;
    // Starts one gap short, since each card adds a gap but the row has one fewer: three cards of
    // 196 give -20 + 3 * 216 = 628.
    std::int32_t width = -gap;
    for (const DailyLoginData* day : DailyLoginData::DailyLoginDatas.All()) {
        DailyObj* card = cards.emplace_back(Service::GameObj::Created(p_dailyObj.Get(), days.Get()));
        card->GetNode()->SetActive(true);
        card->Init(*day, now.StatusOf(*day), day->Day() == now.day, now.Reward(*day));
        // The width is known only after Init, which sizes the card by its day.
        width += card->GetNode()->Get<engine::Piece>()->GetWidth() + gap;
        if (day->Day() == now.day) today = card;
    }
    // The row is centred on 0 and a card is placed by its middle. With a width of 628, left is
    // -314, the first card of 196 lies at -216 and the second at 0.
    float left = float(width) / -2;
    for (DailyObj* card : cards) {
        const float size = float(card->GetNode()->Get<engine::Piece>()->GetWidth());
        card->GetNode()->SetLocalPosition({left + size / 2, 0, 0});
        left += size + gap;
    }
    panel->SetWidth(std::max(leastWidth, width + 2 * margin));
    way->SetWidth(width - 2 * gap);
    // Card positions count from the middle of the row, the progress from the left end of the way,
    // hence half the way's width on top. For a way of 588, a card at 0 gives 294.
    const float reached = today ? today->GetNode()->GetLocalPosition().x + float(way->GetWidth()) / 2 : 0;
    ui_imgProgress->SetWidth(std::int32_t(reached));
    t_btn_tier->SetActive(!cards.empty());
    if (!cards.empty()) t_btn_tier->SetLocalPosition(cards.back()->GetNode()->GetLocalPosition() + engine::Vec3{124, 166, 0});

    const bool isOpen = !now.isClaimed && now.Reward();
    btn_claim->GetNode()->SetActive(isOpen);
    btn_close->GetNode()->SetActive(!isOpen);
}

void DailyLoginPage::ShowHeroes() {
    if (!Owner::User) return;
    const auto mine = Owner::User->PlayerEntity->CharacterDefault();
    own->Show(mine);
    if (own->preview()) own->preview()->avatar()->animation->OnAnimState(AnimState::hello);
    const auto& heroes = Owner::User->Inventory->Characters;
    const auto next = std::ranges::find_if(heroes, [&](const auto& hero) { return hero.CharacterID() != mine.CharacterID(); });
    next == heroes.end() ? other->Clear() : other->Show(*next);
    for (const auto& guest : {own, other})  // with room for long ears
        if (auto* shown = guest->preview()) shown->t_character->SetLocalScale(shown->t_character->GetLocalScale() * 0.88f);
}

void DailyLoginPage::OnClaim() {
    const RewardData* reward = Now().Reward();
    if (!reward) return ClosePage();
    const engine::Vec3 place = today->ui_imgIcon->GetNode()->GetPosition();
    const engine::Asset<engine::Texture> icon = today->ui_imgIcon->texture;
    Claims::Take(*this, Bucket::UserProgression::ClaimDailyBonus(*reward), [&](const Claims::Given& given) {
        if (!given) return ClosePage();
        ShowDays();
        // ShowDays switches this button on once the gift is taken, so hiding it has to come
        // afterwards.
        btn_close->GetNode()->SetActive(false);  // the page closes by itself
        t_claiming->texture = icon;
        t_claiming->GetNode()->GetParent()->SetPosition(place);
        t_claiming->GetNode()->SetActive(true);
        Service::Timmer::Wait(timetoclose, GetNode(), [this] { ClosePage(); });
    });
}

void DailyLoginPage::OnTierInfo() {
    // The same button opens and closes the list; it is filled only on opening.
    t_tierInfo->SetActive(!t_tierInfo->IsActiveSelf());
    const DailyLoginData* last = DailyLoginData::GetDailyBigBonus();
    if (!t_tierInfo->IsActiveSelf() || !last) return;
    // Rounds beyond the list stay at its last entry: with 5 rewards, round 7 gives 4. Entries
    // before it get their mark, later ones are faded, and this one has the ring.
    const std::int32_t present = std::min(Now().round, std::int32_t(last->Rewards().size()) - 1);
    FillList(*grid_tier, p_tierObj, last->Rewards(), [&](Obj& row, const RewardData& reward) {
        row.icon->texture = reward.Information().Icon();
        row.label_count->text = function_string::Times(reward.Amount);
        row.spr->SetAlpha(row.index > present ? 0.5f : 1);
        row.objs[0]->SetActive(row.index < present);
        row.spr->GetNode()->Get<engine::Piece>()->ring = row.index == present ? 6 : 0;
    });
}

std::vector<Page::Sample> DailyLoginPage::GetSamples() {
    const auto show = [](std::int32_t more, bool isClaimed) {
        Owner::Tools()->DailyLogin->AddDayLogin(more);
        if (isClaimed) Owner::Tools()->DailyLogin->ClaimDailyBonus();
    };
    const auto last = [this, show] {
        show(3, false);
        // OnInit hides the tier info, so a toggle made before it would be lost; Later puts it off.
        engine::Later(this, [this] { OnTierInfo(); });
    };
    return {{"", [=] { show(0, false); }}, {"claimed", [=] { show(0, true); }}, {"last", last}};
}
