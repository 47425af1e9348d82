/*
 * Shows the ladder of level rewards together with the details of one chosen level, and claims its
 * reward or its timed mission. currentSelectLv is the state that everything shares: the cells read
 * it to draw their ring, and Chosen finds the row for the details and the claims. Choosing,
 * claiming and the end of a countdown all go through Refresh, which draws both the ladder and the
 * details, so the two stay in step. OnInit has to settle the choice before anything is drawn.
 */
#include "screens/progression/levels/LevelRewardPage.h"

#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketProgression.h"
#include "player/tools/AllTools.h"
#include "screens/shared/Claims.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/lists/FillList.h"
#include "ui/widgets/TimeCountDown.h"

using GameReward::RewardData;
using State = LevelRewardObj::State;

namespace {

constexpr std::int32_t edge = 40, besideBonus = 780;

}  // namespace

LevelRewardPage* LevelRewardPage::OpenPage(engine::Node* parent) {
    // Under a parent the page is opened by its source, and the cast gives null if the result is
    // not a LevelRewardPage.
    return parent ? dynamic_cast<LevelRewardPage*>(Page::Open(source, OpenAmount::once, parent)) : Screen::OpenPage();
}

void LevelRewardPage::OnInit() {
    std::vector<const ProgressData*> rows(PlayerProgressData::Rows.All().begin(), PlayerProgressData::Rows.All().end());
    // The first row is dropped next, so at least two are needed for front() and back() to exist
    // below.
    if (!Owner::User || rows.size() < 2) return ClosePage();
    rows.erase(rows.begin());  // everybody begins there
    PlaySfx(Sound::Playlist().sfx_movepage, true);
    ResourcePage::OpenPage(
        *this, LanguageTools::LoadName("progress_reward"), engine::Bound(this, [this] { ClosePage(); }), layer::Popup,
        ResourcePage::Style::OnlyResourse, {GameResource::ResourceType::Coin, GameResource::ResourceType::Gem});

    const std::int32_t reached = SignedInPlayer::Get().Level();
    // A level chosen beforehand is kept; 0 stands for no choice.
    if (!currentSelectLv) {
        const auto waiting = std::find_if(rows.rbegin(), rows.rend(), [](const ProgressData* row) {  // the last, so that it is in sight
            return LevelRewardObj::StateOf(*row) == State::canclaim || LevelRewardObj::IsSpeedBonusWaiting(*row);
        });
        // With nothing waiting, the player's own level is chosen, kept within the rows: at level
        // 1, when the rows begin with 2, that is 2.
        currentSelectLv = waiting != rows.rend() ? (*waiting)->Lv : std::clamp(reached, rows.front()->Lv, rows.back()->Lv);
    }
    std::vector<std::int32_t> levels;
    for (const ProgressData* row : rows) levels.push_back(row->Lv);
    // The ladder fills cells long after OnInit has ended, so the function holds its own copy of
    // the rows. The choice is read through this instead, and each refresh therefore sees the
    // present one.
    ladder->Init(std::move(levels), reached, [this, rows](engine::Node& cell, std::int32_t row) {
        cell.Get<LevelRewardObj>()->Init(*rows[std::size_t(row)], row == 0, rows[std::size_t(row)]->Lv == currentSelectLv);
    });
    ShowDetail();
}

// There is no check here: currentSelectLv must be a level of the table, or this follows a null
// pointer.
const ProgressData& LevelRewardPage::Chosen() const { return *PlayerProgressData::GetByLv(currentSelectLv); }

void LevelRewardPage::Select(std::int32_t level) {
    currentSelectLv = level;
    Refresh(false);
}
void LevelRewardPage::Refresh(bool isHopping) {
    ladder->Refresh();
    ShowDetail();
    if (!isHopping) return;
    // Only cells in sight exist, so the chosen level may have none, and then nothing hops. The
    // cells are matched by their label, which the refresh above has just filled.
    for (auto* cell : ladder->GetNode()->GetAllBelow<LevelRewardObj>()) {
        if (cell->lb_level->text != std::to_string(currentSelectLv)) continue;
        cell->hop->SetEnabled(true);
        // The tween goes back to its start first, so that a second claim on the same cell hops
        // again.
        cell->hop->ResetToBeginning();
        cell->hop->PlayForward();
    }
}

void LevelRewardPage::ShowDetail() {
    const ProgressData& row = Chosen();
    const State state = LevelRewardObj::StateOf(row);
    const RewardData* reward = row.Reward();
    lb_detail->text = LanguageTools::LoadDescription("progress_lvreward", {std::to_string(row.Lv)});
    lb_reward->text = reward ? reward->Information().Name() + ' ' + function_string::Times(reward->Amount) : "";
    img_reward->texture = reward ? reward->Information().Icon() : nullptr;
    img_reward_bg->paint = engine::Load<engine::Paint>(state == State::canclaim ? "leaf" : "well");
    img_reward->SetAlpha(state == State::claimed ? 0.5f : 1);

    // With a reward, exactly one of mark and button shows. Without one both stay hidden, although
    // StateOf says claimed for a reached level.
    obj_claim->SetActive(reward && state == State::claimed);
    btn_levelClaim->GetNode()->SetActive(reward && state != State::claimed);
    // The button also shows for levels not yet reached, but disabled and with the level in place
    // of the word for claiming.
    btn_levelClaim->isEnabled = state == State::canclaim;
    lb_claim->text = state == State::canclaim ? LanguageTools::LoadName("claim")
                                              : LanguageTools::LoadName("lv", "level", std::to_string(row.Lv));
    ShowMission(row);
}

void LevelRewardPage::ShowMission(const ProgressData& row) {
    const auto mission = row.MissionReward();
    t_mission->SetActive(bool(mission));
    // The offset is negative, inwards from the right: 780 leaves room for the mission, 40 is just
    // the margin.
    rewardContent->right.offset = mission ? -besideBonus : -edge;
    if (!mission) return;
    lb_missionGoal->text = LanguageTools::LoadDescription(
        "progress_goal", LanguageTools::Values{{"level", std::to_string(row.Lv)}, {"days", std::to_string(mission->MissionDurationDay)}});

    const UtilsProgression& mine = *Owner::Tools()->Progression;
    // These two give three cases: taken shows faded slots with their marks, open shows the slots
    // and the button, and neither of them shows only the missed sign.
    const bool isOpen = mine.IsLevelMissionOpen(row), isTaken = !mine.IsCanClaimLevelMissionReward(row.Lv);
    itemSlotContainer->GetNode()->SetActive(isOpen || isTaken);
    FillList(*itemSlotContainer, rewardSlot, RewardData::JsonToRewards(mission->MissionReward), [&](Obj& slot, const RewardData& reward) {
        slot.icon->texture = reward.Information().Icon();
        slot.icon->SetAlpha(isTaken ? 0.5f : 1);
        slot.label_count->text = function_string::Times(reward.Amount);
        slot.objs[0]->SetActive(isTaken);
    });
    missed->SetActive(!isOpen && !isTaken);
    btn_missionButton->GetNode()->SetActive(isOpen && !isTaken);
    // The mission can be open before the player reaches the level; the button is then visible but
    // can't be pressed.
    btn_missionButton->isEnabled = LevelRewardObj::IsSpeedBonusWaiting(row);

    const auto timeOut = [this] { lb_missionDetail->text = LanguageTools::LoadDescription("progress_mission_timeout"); };
    const auto show = [this](const std::string& left) {
        lb_missionDetail->text = LanguageTools::LoadDescription("progress_mission_header", {left});
    };
    const Service::DateTime end = isTaken ? Service::DateTime() : mine.LevelMissionEnd(row);  // no countdown for what was taken
    // The refresh given here leads back into this method, which works out the case anew and sets
    // the countdown again.
    TimeCountDown::InitOnUpdateTimeExpire(lb_missionDetail->GetNode(), end, engine::Bound(this, show),
                                          engine::Bound(this, [this] { Refresh(false); }), timeOut);
    // This comes after the countdown is set up, so that its word replaces whatever that put into
    // the label.
    if (isTaken) lb_missionDetail->text = LanguageTools::LoadName("claimed");
}

void LevelRewardPage::OnCliam() {
    // The page is drawn again after a failed claim too, but only a successful one makes the cell
    // hop.
    Claims::Take(*this, Bucket::UserProgression::CliamLevelUpReward(&Chosen()), [this](const auto& given) { Refresh(bool(given)); });
}
void LevelRewardPage::OnCliamMission() {
    Claims::Take(*this, Bucket::UserProgression::CliamLevelUpMissionReward(&Chosen()), [this](const auto& given) { Refresh(bool(given)); });
}

std::vector<Page::Sample> LevelRewardPage::GetSamples() {
    const auto at = [this](std::int32_t reached, std::int32_t chosen, std::int32_t daysAgo) {
        Owner::Tools()->Progression->SetUserExp(PlayerProgressData::GetByLv(reached)->Exp);
        // The mission's time is tried out by moving the account's creation back: 2 days ago means
        // 2 * 86400 + 2800 = 175600 seconds before now.
        Owner::User->m_userproperty->Profile.CreateAt = Service::Time::TimeServer::master.UnixTime() - daysAgo * 24 * 3600 - 2800;
        currentSelectLv = chosen;
    };
    // The four cover a level with its mission at 2 days, a level not yet reached, an old account
    // after 20 days, and the choice of level 50.
    return {
        {"", [=] { at(6, 5, 2); }}, {"first", [=] { at(1, 2, 0); }}, {"over", [=] { at(50, 5, 20); }}, {"last", [=] { at(50, 50, 20); }}};
}
