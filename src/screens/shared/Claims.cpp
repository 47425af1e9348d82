/*
 * Shows what a claim gave and then informs whoever asked. The Take with an Ask covers the screen
 * while the answer is pending, and passes the result to the other Take, which opens the popup,
 * updates the bar and calls the asker back. An answer without a result skips popup and bar but
 * still reaches the callback.
 */
#include "screens/shared/Claims.h"

#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "player/views/Progression.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

using GameReward::RewardData;

namespace {

// The bar above shows the new amounts, and how the gained experience fills the level.
void ShowInBar(const RewardData::List& given) {
    if (MainMenuPage::Instant) MainMenuPage::Instant->RefreshInterface();
    ResourcePage::UpdateResourcePage();
    const std::int32_t gain = RewardData::GetTotalResource(given, GameResource::ResourceType::Exp);
    if (gain < 1 || !ResourcePage::Instant || !Owner::User) return;
    const std::int32_t exp = Owner::User->Progression->Exp();
    // The stored experience already includes the gain, so the bar starts below it: with 500 now
    // and a gain of 120, it fills from 380.
    const auto level = ProgressSystem::LevelData::UpdateExp(exp - gain, gain, ProgressSystem::ProgressType::player);
    ResourcePage::Instant->UpdatePlayerEXP(exp, gain, level);
}

}  // namespace

void Claims::Show(const RewardData::List& given) {
    if (given.empty()) return;
    Sound::Play(Sound::Playlist().sfx_reward_small);
    const RewardData& first = given.front();
    // A single reward gets the short line only if isOnce is false; otherwise it gets a card like a
    // group does.
    if (given.size() == 1 && !first.isOnce()) {
        PopupPage::Open(PopupType::Notification,
                        {.Message = LanguageTools::LoadDescriptionReward(first), .Icon = first.Information().Icon()});
        return;
    }
    PopupContent content;
    for (const RewardData& one : given) content.rewards.push_back(PopupContent::Reward::Of(one));
    PopupPage::Open(PopupType::Reward, std::move(content));
}

void Claims::Take(engine::Behaviour& asker, const Given& given, const Answer& then) {
    if (given) {
        // Merging is for display, so repeated resources share one card; the bar adds up the
        // unmerged list itself.
        Show(RewardData::MergeItembagRewards(RewardData::MergeResourceBytype(*given)));
        ShowInBar(*given);
    }
    if (then) engine::Bound(&asker, then)(given);
}

void Claims::Take(engine::Behaviour& asker, const Ask& ask, const Answer& then) {
    struct Question {
        bool isAnswered = false, isCovered = false;
    };
    // Shared with the callback, because the answer may come long after this call has returned.
    const auto question = std::make_shared<Question>();
    ask([question, then, asker = engine::Ref<engine::Behaviour>(&asker)](const Given& given) {
        if (std::exchange(question->isAnswered, true)) return;
        if (question->isCovered) LoadingPage::Inner().OnOpenScreen(false, {});
        if (!given) PopupPage::Open(PopupType::Notification, {.Message = LanguageTools::LoadDescription("error_soft")});
        // If the asker is gone, the player still sees the rewards, but the bar isn't updated and
        // the callback isn't run.
        if (asker) return Take(*asker, given, then);
        if (given) Show(*given);
    });
    // An ask may answer before it returns. Closing the curtain then would leave it shut, since
    // later answers are ignored.
    if (question->isAnswered) return;
    question->isCovered = true;
    LoadingPage::Inner().OnCloseScreen({});
}
