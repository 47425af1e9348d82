// A room by its name, until there is a lobby: who sits there, what they say, and the button with which the host begins.
//
//     ./play --room PANDA          in two windows, or on two machines
#pragma once
#include "app/RoomSeat.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/TextEntry.h"
#include "match/player/PlayingCompact.h"
#include "ui/Screen.h"

class RoomPage : public Screen<RoomPage> {
public:
    static constexpr std::string_view source = "pages/RoomPage";
    static inline std::string wanted;  // the room to enter instead of the title, until its match begins

    // Another window of this machine has another guest.
    static void BecomeGuest();

    engine::Ref<engine::Label> title, lines;
    engine::Ref<engine::Grid> seats;
    engine::Ref<RoomSeat> row;
    engine::Ref<engine::TextEntry> entry;
    engine::Ref<engine::Button> start;
    engine::Ref<engine::Node> island;  // stands in the world, not on the screen

    void OnInit() override;
    std::vector<Sample> GetSamples() override {
        return {{"", [] { wanted = "PANDA"; }}};
    }
    void Step() override;
    void Removed() override;
    void Say();
    void LetGo();  // the host: bots take the free seats, and the match begins

    FIELDS_AFTER(Page, title, lines, seats, row, entry, start, island);
    CALLS_AFTER(Page, Say, LetGo);

private:
    static inline bool isGuest = false;  // for as long as the program runs
    void Enter();
    void ShowSeats();

    std::shared_ptr<PlayingCompact::PreparingData> ticket;
    std::string shown;
    std::vector<std::string> said;
};
