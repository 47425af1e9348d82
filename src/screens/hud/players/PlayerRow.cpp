/*
 * Builds the column of cards and connects the match to it. MakeCard adds a card to the row that
 * Wake has put into Instant, and returns a ShownCard that passes events on to it. A change of turn
 * also has the row arranged anew, because the active card takes more room. ShowCombat moves the
 * whole column to a banner and back, and Say hangs a bubble on one card. Without a row, these
 * static calls do nothing or return an empty result.
 */
#include "screens/hud/players/PlayerRow.h"

#include "engine/motion/Moves.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "screens/chat/MessageObj.h"

namespace {

constexpr float seconds = 0.2f;
constexpr float bubbleAt = 190;            // units beside the middle of a card
constexpr float underClock = 96, tipUp = 34;  // the clock is beside the first card, whose bubble hangs below it
constexpr std::int32_t aboveClock = 6;
constexpr float belowYou = 20;  // so that what hangs there doesn't seem to belong to the next card

// Passes on what happens to a player, as long as the player's card exists.
class ShownCard : public CardLook {
public:
    // It owns neither of them. Both may be destroyed while the match still holds this object, so
    // each use checks first.
    explicit ShownCard(PlayerRow& r, PlayerCard& c) : row(&r), card(&c) {}

    void Refresh() override { With(&PlayerCard::Refresh); }
    void StartTurn() override { SetTurn(true); }
    void EndTurn() override { SetTurn(false); }
    void SetAfk(bool isAfk) override { With(&PlayerCard::SetAfk, isAfk); }
    void HitEffect(std::int32_t hp) override { With(&PlayerCard::HitEffect, hp); }
    void HealEffect(std::int32_t hp) override { With(&PlayerCard::HealEffect, hp); }
    void Dead(bool isDead) override { With(&PlayerCard::Dead, isDead); }
    void Disconnect() override { With(&PlayerCard::Disconnect); }
    void SetHide(bool isHidden) override {
        // Only the change from hidden to visible is heard; a second SetHide(false) is silent.
        if (std::exchange(isHide, isHidden) && !isHidden) Sound::Play(Sound::Playlist().sfx_unhide);
    }

private:
    // A is deduced from the method and from the arguments, so these must have exactly the
    // parameter's type: a bool for SetAfk, a std::int32_t for HitEffect.
    template <class... A> void With(void (PlayerCard::*f)(A...), A... arguments) {
        if (card) ((*card).*f)(arguments...);
    }
    void SetTurn(bool isHisTurn) {
        // A repeated report stops here; otherwise Arrange would start all the moves again.
        if (!card || card->IsTurn() == isHisTurn) return;
        card->SetTurn(isHisTurn);
        if (row) row->Arrange();
    }
    engine::Ref<PlayerRow> row;
    engine::Ref<PlayerCard> card;
    bool isHide = false;
};

}  // namespace

std::unique_ptr<CardLook> PlayerRow::MakeCard(PlayingData& player) {
    PlayerCard* card = Instant ? Instant->Add(player) : nullptr;
    // The caller gets an object in any case and needn't check for null.
    if (!card) return std::make_unique<CardLook>();
    return std::make_unique<ShownCard>(*Instant, *card);
}

PlayerCard* PlayerRow::CardOf(const PlayingData& player) {
    if (Instant)
        for (const auto& card : Instant->cards)
            if (card && card->IsOf(player)) return card.Get();
    return nullptr;
}

void PlayerRow::ShowCombat(engine::Node* banner) {
    if (!Instant) return;
    for (const auto& card : Instant->cards)
        if (card) card->SetCombat(banner);
    engine::Node* place = Instant->GetNode()->GetParent();  // holds them at the edge of the screen
    // The home is noted only once, before the first move. If one banner followed another, the
    // parent would by then be the first banner.
    if (!Instant->console && banner) Instant->console = place->GetParent();
    if (!Instant->console) return;  // the cards have never left it
    place->SetParent(banner ? banner : Instant->console.Get(), false);
    place->SetFirst();
    constexpr float besideBanner = 0.9f;  // leaves room for six cards
    // The scale is set outright and not multiplied, so showing several banners in a row doesn't
    // shrink the cards further.
    place->SetLocalScale(engine::Vec3{1, 1, 1} * (banner ? besideBanner : 1));
}

PlayerCard* PlayerRow::Add(PlayingData& player) {
    PlayerCard* card = Service::GameObj::Created(p_PlayerDisplayObj.Get(), GetNode());
    card->GetNode()->SetActive(true);
    // Init comes before Arrange, which looks at t_self to decide on the gap below the card. The
    // card must also be in the list by then to get a place.
    card->Init(player);
    cards.emplace_back(card);
    Arrange();
    return card;
}

void PlayerRow::Say(const PlayingData& player, const std::string& text, std::int32_t face) {
    if (!Instant) return;
    for (const auto& cards = Instant->cards; const auto& card : cards) {
        if (!card || !card->IsOf(player)) continue;
        // The holder is made at the first message and found by its name from then on.
        engine::Node* beside = card->GetNode()->FindChild("said");
        if (!beside) {
            beside = engine::CreateNode("said", card->GetNode());
            const auto* screen = card->GetNode()->GetAbove<engine::Panel>();
            // Six above the panel that the card is on, or above 0 if there is none.
            beside->Add<engine::Panel>()->depth = (screen ? screen->depth : 0) + aboveClock;
        }
        Service::GameObj::DesAllParent(beside);  // only the newest is kept
        const bool isByClock = card == cards.front();
        // Beside the first card the bubble hangs 96 lower, and its tip is raised by 34 to make up
        // for part of that.
        beside->SetLocalPosition({bubbleAt, isByClock ? -underClock : 0, 0});
        const MessageObj* bubble = MessageObj::Say(beside, text, face);
        if (engine::Node* tip = isByClock && bubble ? bubble->messageBox.tip.Get() : nullptr)
            tip->SetLocalPosition(tip->GetLocalPosition() + engine::Vec3{0, tipUp, 0});
    }
}

// Stacks the cards downwards, with y as the upper edge of the next one. If the first card is the
// player's own and on turn, its middle is at -80 and y drops by 160 + 20 to -180; the next card,
// 128 high, then has its middle at -244.
void PlayerRow::Arrange() {
    float y = 0;
    for (const auto& card : cards) {
        const float height = card->IsTurn() ? distanceOnTurn : distance, scale = card->IsTurn() ? scaleOnTurn : 1;
        engine::Node* node = card->GetNode();
        // Where the card is seen now is read before its running move is ended, so a card caught
        // halfway goes on from there instead of jumping.
        const engine::Vec3 before = node->GetPosition();
        engine::EndMoves(node);
        node->SetLocalPosition({card->IsTurn() ? outOnTurn : 0, y - height / 2, 0});
        engine::MoveFrom(node, before, seconds);
        engine::ScaleTo(node, {scale, scale, 1}, seconds);
        y -= height + (card->t_self->IsActiveSelf() ? belowYou : 0);
    }
}
