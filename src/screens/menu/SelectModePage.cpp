/*
 * Lets the player pick a mode from a ring of cards and starts it. Fill makes the cards, and
 * current is the index of the one in the middle; Turn changes it, and Place then tells each card
 * its steps from there and gives the panel the mode. Play and practice meet in Start, which closes
 * the page and passes the choice on to Playzone.
 */
#include "screens/menu/SelectModePage.h"

#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "screens/lobby/JoinRoomPage.h"
#include "screens/menu/Playzone.h"
#include "screens/shared/bar/ResourcePage.h"

using GameResource::ResourceType;
using LaunchType = LaunchMode::LaunchType;

void SelectModePage::OnInit() {
    PlaySfx(Sound::Playlist().sfx_paper());
    ResourcePage::OpenPage(
        *this, LanguageTools::LoadName("gamemode"),
        [page = engine::Ref<SelectModePage>(this)] {
            if (page) page->onClose();
        },
        layer::ContentPage, ResourcePage::Style::OnlyResourse, {ResourceType::Coin, ResourceType::Gem});
    btn_practice->SetActive(FeatureUnlocking::isUnlockedFeature(FeatureDefine::practice));
    const auto* rules = LaunchMode::Find(LaunchType::CASUAL);
    note->text = rules ? rules->Name() : "";
    Fill();
}

void SelectModePage::Fill() {
    auto modes = PlayModeData::PlayModeDatas.All();
    // The free-for-all stays whatever its row says; any other mode needs both flags.
    std::erase_if(modes, [](const PlayModeData* mode) { return mode->ID != "mode_ffa" && !(mode->isDisplayOnPage && mode->isAvailable); });
    // Puts the free-for-all at index 0, where current begins, and leaves the others in their
    // order.
    std::ranges::stable_partition(modes, [](const PlayModeData* mode) { return mode->ID == "mode_ffa"; });
    for (const auto& old : modeObjs) engine::Destroy(old->GetNode());
    modeObjs.clear();
    for (PlayModeData* mode : modes) {
        SelectModeObj* card = Service::GameObj::Created(selectModeSlot.Get(), cards.Get());
        card->GetNode()->SetActive(true);
        card->Init(*mode);
        modeObjs.emplace_back(card);
    }
    current = 0;
    Place(true);
}

// Arranges the cards around the middle one; the others wait behind it.
void SelectModePage::Place(bool isAtOnce) {
    const std::int32_t count = std::int32_t(modeObjs.size());
    for (std::int32_t i = 0; i < count; ++i) {
        // Counts forward around the ring; more than half of it becomes steps back. With 5 cards
        // and current 1, card 0 has after = 4 and gets place -1, while card 3 keeps 2.
        const std::int32_t after = (i - current + count) % count;
        modeObjs[std::size_t(i)]->SetPlace(after > count / 2 ? after - count : after, isAtOnce);
    }
    if (count > 0) more->Show(*modeObjs[std::size_t(current)]->playModeData());
}

void SelectModePage::Turn(std::int32_t steps) {
    const std::int32_t count = std::int32_t(modeObjs.size());
    if (count < 2) return;
    // A remainder in C++ keeps the sign, hence the added count: one step left from 0 among 4 cards
    // gives (0 - 1 + 4) % 4 = 3.
    current = (current + steps + count) % count;
    Place(false);
}
void SelectModePage::SelectMode(SelectModeObj& card) {
    const auto place = std::ranges::find(modeObjs, &card, [](const auto& each) { return each.Get(); });
    if (place != modeObjs.end()) Turn(std::int32_t(place - modeObjs.begin()) - current);
}

// ---- into a match

void SelectModePage::Start(const std::string& modeID, bool isPractice) {
    // modeID is still read after onClose, so it mustn't refer to anything the page owns. The
    // callers pass a row of the tables or a literal.
    onClose();
    Playzone::OnGotoWaittingRoom({.modeID = modeID,
                                  .joinType = isPractice ? JoinType::offline : JoinType::join,
                                  .launchType = isPractice ? LaunchType::PRACTICE : LaunchType::CASUAL});
}
void SelectModePage::Play(const std::string& modeID) { Start(modeID, false); }
// Starts the mode in the middle without asking for a room. There must be at least one card, here
// and in OnPractice.
void SelectModePage::OnJoinRoom() { Play(modeObjs[std::size_t(current)]->playModeData()->ID); }
void SelectModePage::OnPractice() { Start(modeObjs[std::size_t(current)]->playModeData()->ID, true); }
void SelectModePage::OpenJoinRoomPage() { JoinRoomPage::Open({}); }

void SelectModePage::OnOpenModeMore() {
    more->OnModeMore(true);
    // The tween ends with the cards in the middle, so opening the panel plays it backwards and
    // closing plays it forwards.
    toMiddle->PlayBack();
}
void SelectModePage::OnCloseModeMore() {
    more->OnModeMore(false);
    toMiddle->PlayForward();
}
