/*
 * Shows the bonuses of a streak and keeps the page open for at least a second. OnInit reads the
 * bonus that OpenPage stores, so it has to run after that.
 */
#include "screens/hud/end/WinningStreakPage.h"

#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/BattlePassData.h"
#include "gamedata/progress/SeasonRankData.h"

namespace {

// Fades what can't be collected now.
void Show(engine::Label& label, std::int32_t points, bool isOpen) {
    // With 35 points the label reads "+35" when open, otherwise "+0" at a fifth of the opacity.
    label.text = "+" + std::to_string(isOpen ? points : 0);
    label.color.a = isOpen ? 1 : 0.2f;
}

}  // namespace

WinningStreakPage* WinningStreakPage::OpenPage(const Bonus& bonus) {
    WinningStreakPage* page = OpenAnew();
    // A copy is kept, so the caller's bonus may go away afterwards.
    if (page) page->bonus = bonus;
    return page;
}

void WinningStreakPage::OnInit() {
    btn_close->isEnabled = false;
    Show(*lb_missionbonus, bonus.MissionBonus, true);
    Show(*lb_battlepass, bonus.BattlePass, BattlePassSeasonInfo::isHaveAvailableBattlePass());
    Show(*lb_rankpoint, bonus.RankExp, SeasonRankData::isHaveAvailableSeasonRank());
    lb_giftcoin->text = LanguageTools::LoadName("winstreak_bonus", std::to_string(bonus.GiftCoin));
}

// It can't be closed before the player has seen it.
engine::Routine WinningStreakPage::OnLoad() {
    co_await engine::Seconds(1);
    btn_close->isEnabled = true;
}
