/*
 * Offers the cards in the player's hand and sends one to a teammate. OnInit lists them once; a tap
 * on a GiftCard hands its action to Choose, which enables the button, and Enter checks everything
 * again before it sends. Hand holds the energy and the amounts, and the page only mirrors them.
 * Sending changes them through ConsoleManager, so that the console stays in step.
 */
#include "screens/hud/profile/GiftActionItemSelectPage.h"

#include "engine/motion/Moves.h"
#include "foundation/sound/Sound.h"
#include "gamedata/match/ActionData.h"
#include "match/hand/Hand.h"
#include "match/player/PlayingData.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/hud/SamplePlayers.h"
#include "screens/hud/console/ActionDisplayObj.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/hud/profile/PlayerMiniProfilePage.h"
#include "ui/lists/FillList.h"

namespace {

constexpr std::int32_t pips = 9;  // more of them are squeezed

}  // namespace

// The page is looked up among the nodes above, so a card works only inside one, and only after
// OnInit has given it an action.
void GiftCard::Selete() { GetNode()->GetAbove<GiftActionItemSelectPage>()->Choose(*action); }

GiftActionItemSelectPage* GiftActionItemSelectPage::OpenPage(PlayingData& mate) {
    GiftActionItemSelectPage* page = OpenAnew();
    if (page) page->to = &mate;
    return page;
}

void GiftActionItemSelectPage::OnInit() {
    Sound::Play(Sound::Playlist().sfx_movepage);
    m_actionData = nullptr;
    // The button stays off until Choose is called.
    btn->isEnabled = false;
    const std::int32_t most = PlayingSetting::maxEnergyCharge();
    for (const auto& strip : {energy, energymax}) strip->Init(most, pips);
    energymax->RefreshTiled(most);
    ShowEnergy();

    std::vector<Hand::Card> cards = Hand::Cards();
    // This works on a copy, so the hand itself is left as it is. Idle actions can't be given away,
    // nor can cards of which none is left.
    std::erase_if(cards, [](const Hand::Card& card) { return card.action->isIdle() || card.amount < 1; });
    FillList(*grid, pGift, cards, [](GiftCard& each, const Hand::Card& card) {
        each.action = card.action;
        each.picture->texture = card.action->ActionIcon();
        each.count->text = ActionDisplayObj::CountOf(card.amount);
    });
    // The list is judged after the filter: a hand with nothing but idle actions counts as empty.
    t_nonHave->SetActive(cards.empty());
}

// Energy may come while the player looks through the cards.
void GiftActionItemSelectPage::Step() {
    // The strip and labels are written again only when the number has changed.
    if (shownEnergy != Hand::Energy()) ShowEnergy();
}
void GiftActionItemSelectPage::ShowEnergy() {
    shownEnergy = Hand::Energy();
    energy->RefreshTiled(shownEnergy);
    lb_energycount->text = std::to_string(shownEnergy) + "/" + std::to_string(PlayingSetting::maxEnergyCharge());
    // With 1 energy and a price of 2 it reads "1/2" in a reddish colour; from 2 on it is white.
    lb_energycountTouse->text = std::to_string(shownEnergy) + "/" + std::to_string(UseToSend);
    lb_energycountTouse->color = shownEnergy < UseToSend ? engine::Color{1, 0.58f, 0.51f, 1} : engine::Color{1, 1, 1, 1};
}

// A later choice replaces the earlier one.
void GiftActionItemSelectPage::Choose(ActionData& action) {
    m_actionData = &action;
    btn->isEnabled = true;
}

// What is selected in the console may be this very card, so it is dropped first. While an ability charges, its card and energy are
// already reserved.
void GiftActionItemSelectPage::Enter() {
    ConsoleManager* console = ConsoleManager::Instant.Get();
    // The teammate may have died or left since the page was opened. Then there is nobody to send
    // to and the page closes.
    if (!console || !m_actionData || !to || !PlayerMiniProfilePage::isGiftable(*to)) return onClose();
    // These obstacles may pass, so the page stays open and the energy icon shakes.
    if (Hand::Energy() < UseToSend || console->IsCharging()) {
        Sound::Play(Sound::Playlist().sfx_click);
        return engine::ShakeScale(t_energyIcon.Get(), {0.25f, 0.25f, 0}, 0.25f);
    }
    // The list isn't refilled while the page is open, so the last card of this kind may have been
    // played in the meantime.
    if (Hand::AmountOf(*m_actionData) < 1) return;
    console->UnSelectAction();
    CommunicationSystem::OnGift(*to, *m_actionData);  // first: the receiver checks that the player still holds it
    console->UpdateActionAmount(*m_actionData, -1);
    console->UpdateEnergy(-UseToSend);
    Sound::Play(Sound::Playlist().sfx_senditem);
    onClose();
}

std::vector<Page::Sample> GiftActionItemSelectPage::GetSamples() {
    const auto with = [this](std::size_t count) {
        return [this, count] {
            SeatSamplePlayers();
            to = PlayingData::OfSeat(2);
            // The size is read again for each action, so cards already in the hand count towards
            // the limit: 0 adds none, and 14 stops at fourteen entries.
            for (ActionData* action : ActionData::ActionDatas.All())
                if (!action->Dropbys.empty() && Hand::Cards().size() < count) Hand::AddNewActionCard(*action, 2);
        };
    };
    return {{"none", with(0)}, {"many", with(14)}};
}
