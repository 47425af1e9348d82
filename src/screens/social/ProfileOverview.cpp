/*
 * Fills the summary of a player's profile and animates it. Init writes the rank and totals, the
 * most used heroes and the titles won; InitMvp also queues a column for each title, and Step
 * raises the queued columns until they have their full height. The votes come later through a
 * callback, which compares the player it was requested for with the one now shown.
 */
#include "screens/social/ProfileOverview.h"

#include <algorithm>
#include <cmath>

#include "engine/Time.h"
#include "foundation/text/function_string.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/language/Phrases.h"
#include "gamedata/progress/ProgressData.h"
#include "gamedata/store/Store.h"
#include "player/api/BucketAuthen.h"
#include "player/api/BucketGame.h"
#include "player/tools/UtilsMvp.h"
#include "player/views/Inventory.h"
#include "player/views/Profile.h"
#include "player/views/Stat.h"
#include "ui/lists/FillList.h"

namespace {

// A column ends at lowest + (highest - lowest) * share: a share of 0.5 gives 12 + 198 * 0.5 = 111
// units, and a title never won stays at 12.
constexpr float highest = 210, lowest = 12, growth = 0.5f;  // units and seconds

std::string Number(std::int64_t value) { return function_string::WithGroups(value); }

}  // namespace

void ProfileOverview::Init(User::UserData& player) {
    InitRecord(player);
    InitMost(player);
    InitMvp(player);
}

void ProfileOverview::InitRecord(User::UserData& player) {
    const User::Inspector::Stat& stat = *player.Stat;
    const RankData* rank = RankData::GetRank(std::int32_t(stat.RankExp()));
    record.ui_imgRank->GetNode()->SetActive(rank);
    if (rank) record.ui_imgRank->texture = rank->Icon();
    record.ui_txtRank->text = rank ? rank->RankDisplayName() : "";
    record.ui_txtRankPoint->text = LanguageTools::LoadName("profile_points", Number(stat.RankExp()));
    record.ui_txtGame->text = Number(stat.PlayCount());
    record.ui_txtWins->text = Number(stat.WinCount());
    // The order must match the labels in ui_txtRecords. The loop stops at the shorter of the two.
    const std::int64_t records[] = {stat.BestRampage(), stat.WinStreakMaximum(), stat.PerfectWin(), stat.KillThemAll()};
    for (std::size_t i = 0; i < std::min(std::size(records), record.ui_txtRecords.size()); ++i)
        record.ui_txtRecords[i]->text = Number(records[i]);
    // The dash stays when nobody is signed in, when the count is negative, or until the answer
    // comes.
    record.ui_txtVote->text = "–";
    // The id is copied at the time of the request, so an answer that comes after Init has run for
    // another player is dropped.
    const auto show = [this, whose = player.Profile->PlayerID()](std::int32_t votes) {
        if (whose == shown && votes >= 0) record.ui_txtVote->text = Number(votes);
    };
    shown = player.Profile->PlayerID();
    if (Bucket::Authen::isLogined()) Bucket::Game::GetVote(shown, engine::Bound(this, show));
}

void ProfileOverview::InitMost(User::UserData& player) {
    std::vector<User::Inspector::UserCharacter> heroes = player.Inventory->Characters;
    // Heroes without data go first, because the avatar is read from that data below. Only a copy
    // is changed, not the inventory.
    std::erase_if(heroes, [](const auto& hero) { return !hero.CharacterData(); });
    std::ranges::stable_sort(heroes, std::greater(), &User::Inspector::UserCharacter::UseCount);
    for (std::size_t i = 0; i < ui_imgMosts.size(); ++i) {
        ui_imgMosts[i]->GetNode()->GetParent()->SetActive(i < heroes.size());
        if (i < heroes.size()) ui_imgMosts[i]->texture = heroes[i].CharacterData()->CharacterAvatar();
    }
}

// The title that the player has won most often comes first, in gold.
void ProfileOverview::InitMvp(User::UserData& player) {
    struct Won {
        const MatchLooks::MvpData* title;
        std::int32_t count;
    };
    std::vector<Won> all;
    for (const MatchLooks::MvpData& each : Store::Game().MvpDatas) all.push_back({&each, player.Tools->Mvp->GetMvp(each.ID)});
    std::ranges::stable_sort(all, std::greater(), &Won::count);
    // After the sort the first count is the highest. It is 0 when there are no titles or none was
    // won, and the share below is then not divided.
    const std::int32_t most = all.empty() ? 0 : all.front().count;
    bestTitle->text = most > 0 ? LanguageTools::LoadName("profile_best", LanguageTools::LoadName(all.front().title->ID))
                               : LanguageTools::LoadName("profile_titles");
    growing.clear();
    grown = 0;
    FillList(*titles, title, all, [&](TitleColumn& column, const Won& won) {
        column.name = LanguageTools::LoadName(won.title->ID);
        column.icon->texture = won.title->Icon;
        column.count->text = std::to_string(won.count);
        // Counts of 4, 4, 2 and 0 give sun, sun, sky and track, with shares 1, 1, 0.5 and 0. Zero
        // is tested first, so nothing turns gold when no title was won.
        column.bar->paint = engine::Load<engine::Paint>(won.count == 0 ? "track" : won.count == most ? "sun" : "sky");
        growing.push_back({&column, most > 0 ? float(won.count) / float(most) : 0});
    });
}

void ProfileOverview::Step() {
    if (grown >= 1) return;
    // The cap at 1 makes the last step land exactly on the full heights; after it, Step returns at
    // once.
    grown = std::min(1.f, grown + engine::GameStep() / growth);
    for (const Growing& each : growing)
        if (each.column) each.column->bar->SetHeight(std::int32_t(std::lround(lowest + (highest - lowest) * each.share * grown)));
}

void TitleColumn::Tell() { GetNode()->GetAbove<ProfileOverview>()->bestTitle->text = Phrases::About(name, count->text); }
