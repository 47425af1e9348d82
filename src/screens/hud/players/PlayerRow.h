// The cards of all players below one another. The card of the player whose turn it is stands out, and the others make room.
//
//     MatchView::Get().makeCard = PlayerRow::MakeCard;
#pragma once
#include "match/view/CardLook.h"
#include "screens/hud/players/PlayerCard.h"

class PlayerRow : public engine::Behaviour {
public:
    engine::Ref<PlayerCard> p_PlayerDisplayObj;
    float distance = 128, distanceOnTurn = 160, scaleOnTurn = 1.2f, outOnTurn = 57;

    static std::unique_ptr<CardLook> MakeCard(PlayingData&);  // one that shows nothing while there is no row

    static PlayerCard* CardOf(const PlayingData&);  // none while there is no row

    // While a close-up is announced, the cards are on its banner, with crossed swords on everybody who is still in the match. None:
    // back on the console.
    static void ShowCombat(engine::Node* banner);

    PlayerCard* Add(PlayingData&);
    void Arrange();
    static void Say(const PlayingData&, const std::string& text, std::int32_t face);  // in a bubble beside the player's card

    void Wake() override { Instant = this; }
    FIELDS_AFTER(engine::Behaviour, p_PlayerDisplayObj, distance, distanceOnTurn, scaleOnTurn, outOnTurn);

private:
    static inline engine::Ref<PlayerRow> Instant;
    engine::Ref<engine::Node> console;  // where they belong
    std::vector<engine::Ref<PlayerCard>> cards;
};
