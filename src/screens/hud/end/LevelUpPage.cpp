/*
 * Shows a new level or a new rank on the same page. The pointer now decides which: OpenRank sets
 * it, OpenLevel leaves it null, and OnInit chooses sound, texts and pictures by it.
 */
#include "screens/hud/end/LevelUpPage.h"

#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/RankData.h"

void LevelUpPage::OpenLevel(std::int32_t level, std::function<void()> closed) {
    LevelUpPage* page = OpenAnew();
    // If the page can't be opened, closed is called at once, so that a caller who waits for it
    // still goes on.
    if (!page) return closed ? closed() : void();
    page->level = level;
    if (closed) page->AfterClose.Add("closed", true, std::move(closed));
}
void LevelUpPage::OpenRank(const RankData* before, const RankData& now) {
    LevelUpPage* page = OpenAnew();
    if (!page) return;
    // Only addresses are kept, so both ranks must outlive the page.
    page->before = before;
    page->now = &now;
}

void LevelUpPage::OnInit() {
    Sound::OnDimBgmVolume();
    Sound::Play(now ? Sound::Playlist().sfx_rankUp : Sound::Playlist().sfx_get_lvup);
    label_header->text = now ? "" : std::to_string(level);
    caption->text = now ? now->RankDisplayName() : LanguageTools::LoadName("level_up");
    rank->texture = now ? now->Icon() : nullptr;
    rankold->texture = before ? before->Icon() : nullptr;
}
void LevelUpPage::OnClose() { Sound::OnResetBgmVolume(); }

engine::Routine LevelUpPage::OnLoad() {
    co_await engine::RealSeconds(value);
    ClosePage();
}

std::vector<Page::Sample> LevelUpPage::GetSamples() {
    const auto rankUp = [this] {
        before = &RankData::GetRanks()[1];
        now = &RankData::GetRanks()[2];
    };
    return {{"level", [this] { level = 28; }}, {"rank", rankUp}};
}
