/*
 * Draws one hexagon of the level ladder and holds the rules that tell what a level has to offer.
 * StateOf and IsSpeedBonusWaiting work from the player's level and claims alone, so the page uses
 * them too, for its first choice and its details. Init turns the result into looks, and a tap goes
 * up to the page, which does the choosing.
 */
#include "screens/progression/levels/LevelRewardObj.h"

#include "foundation/text/function_string.h"
#include "gamedata/SignedInPlayer.h"
#include "player/UserData.h"
#include "player/tools/UtilsProgression.h"
#include "screens/progression/levels/LevelRewardPage.h"

using engine::Paint;

namespace {

constexpr float rise = 108;
constexpr engine::Size usual{176, 198}, tenth{206, 232};

const char* PaintOf(LevelRewardObj::State state) {
    switch (state) {
        case LevelRewardObj::State::claimed: return "well";
        case LevelRewardObj::State::canclaim: return "leaf";
        case LevelRewardObj::State::next: return "white";
        case LevelRewardObj::State::unavailable: return "slate";
    }
    return "slate";
}

}  // namespace

LevelRewardObj::State LevelRewardObj::StateOf(const ProgressData& row) {
    const std::int32_t reached = SignedInPlayer::Get().Level();
    // For a player at level 6, level 7 is next and level 8 and above are unavailable.
    if (row.Lv > reached) return row.Lv == reached + 1 ? State::next : State::unavailable;
    // A reached level without a reward also comes out as claimed, so whoever shows a mark for it
    // must check the reward as well.
    return row.Reward() && Owner::Tools()->Progression->IsCanClaimLevelReward(row.Lv) ? State::canclaim : State::claimed;
}
bool LevelRewardObj::IsSpeedBonusWaiting(const ProgressData& row) {
    const UtilsProgression& mine = *Owner::Tools()->Progression;
    return row.Lv <= SignedInPlayer::Get().Level() && mine.IsLevelMissionOpen(row) && mine.IsCanClaimLevelMissionReward(row.Lv);
}

void LevelRewardObj::Init(const ProgressData& row, bool isFirst, bool isChosen) {
    level = row.Lv;
    const State state = StateOf(row);
    // isReached relies on the order of State: claimed and canclaim must stay ahead of next and
    // unavailable.
    const bool isTenth = level % 10 == 0, isHigh = level % 2 == 0, isReached = state <= State::canclaim;
    const GameReward::RewardData* reward = row.Reward();
    content->SetLocalPosition({0, isHigh ? rise : 0, 0});
    const engine::Size size = isTenth ? tenth : usual;
    ui_imgBg->SetSize(size.width, size.height);
    ui_imgBg->paint = engine::Load<Paint>(PaintOf(state));
    ui_imgBg->ring = isChosen || isTenth ? 8 : 0;
    // The choice wins over the tenth: level 20 has a "grape" ring, and a "sun" one while it is
    // chosen.
    ui_imgBg->ringColor = engine::Load<Paint>(isChosen ? "sun" : "grape")->face;

    lb_level->text = std::to_string(level);
    lb_levelCircle->paint = engine::Load<Paint>(isReached ? "grape" : "slate");
    lb_level->effectColor = lb_levelCircle->paint->outline;
    ui_imgIcon->texture = reward ? reward->Information().Icon() : nullptr;
    ui_imgIcon->SetAlpha(state == State::claimed || state == State::unavailable ? 0.5f : 1);
    lb_content->text = reward ? function_string::Times(reward->Amount) : "";

    way->GetNode()->SetActive(!isFirst);
    // Even levels lie 108 higher than odd ones, so the way from the level before tilts up to them
    // and down to the others.
    way->GetNode()->SetLocalEuler({0, 0, isHigh ? 25.5f : -25.5f});
    way->color = engine::Load<Paint>(isReached ? "grape" : "track")->face;

    const bool isBonus = IsSpeedBonusWaiting(row);
    balloon->SetActive(isBonus || state == State::canclaim);
    // A bonus still waiting holds the mark back, so a level doesn't look finished while its
    // balloon is up.
    t_claimed->SetActive(reward && state == State::claimed && !isBonus);
}

// The cell must lie below a LevelRewardPage. Its level is the one from the latest Init, as the
// ladder fills cells anew.
void LevelRewardObj::OnSelect() { GetNode()->GetAbove<LevelRewardPage>()->Select(level); }
