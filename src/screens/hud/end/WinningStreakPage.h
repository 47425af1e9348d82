// What several wins in a row bring besides the match's own.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "gamedata/reward/EndgameRewardData.h"
#include "ui/Screen.h"

// The page only displays: the bonus is handed in through OpenPage and nothing here grants it.
class WinningStreakPage : public Screen<WinningStreakPage> {
public:
    using Bonus = GameReward::Endgame::EndgameRewardData::WinningStreakRewardData;
    static constexpr std::string_view source = "pages/WinningStreakPage";

    engine::Ref<engine::Label> lb_rankpoint, lb_missionbonus, lb_battlepass, lb_giftcoin;
    engine::Ref<engine::Button> btn_close;

    static WinningStreakPage* OpenPage(const Bonus&);
    void OnInit() override;
    engine::Routine OnLoad() override;
    void OnDes() { onClose(); }
    // Sets the bonus directly in place of OpenPage, with a different number for each label, so
    // that a mix-up shows.
    std::vector<Sample> GetSamples() override {
        return {{"", [this] { bonus = {.RankExp = 35, .BattlePass = 350, .MissionBonus = 8, .GiftCoin = 4}; }}};
    }

    FIELDS_AFTER(Page, lb_rankpoint, lb_missionbonus, lb_battlepass, lb_giftcoin, btn_close);
    CALLS_AFTER(Page, OnDes);

private:
    // It has to be set before OnInit, which writes it into the labels once and doesn't look again.
    Bonus bonus;
};
