// The player picks a card for a teammate. Sending it costs energy and closes the page.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/Screen.h"
#include "ui/lists/Choice.h"
#include "ui/widgets/TiledOffset.h"

struct ActionData;
class GiftActionItemSelectPage;
class PlayingData;

// One entry in the grid. OnInit sets its action along with picture and count; on the pattern pGift
// it stays null, so Selete must be called on filled entries only.
class GiftCard : public engine::Behaviour {
public:
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Label> count;
    ActionData* action = nullptr;

    void Selete();
    FIELDS_AFTER(engine::Behaviour, picture, count);
    CALLS(Selete);
};

// Three things come together here: OpenPage sets the receiver, Choose the card, and Enter needs
// both.
class GiftActionItemSelectPage : public Screen<GiftActionItemSelectPage> {
public:
    static constexpr std::string_view source = "pages/GiftActionItemSelectPage";

    engine::Ref<engine::Grid> grid;
    engine::Ref<GiftCard> pGift;
    engine::Ref<engine::Node> t_nonHave, t_energyIcon;
    engine::Ref<TiledOffset> energy, energymax;
    engine::Ref<engine::Label> lb_energycount, lb_energycountTouse;
    engine::Ref<engine::Button> btn;
    // It is the price shown, the least energy that Enter asks for, and what is then taken.
    std::int32_t UseToSend = 2;  // energy

    static GiftActionItemSelectPage* OpenPage(PlayingData& to);
    void OnInit() override;
    void Step() override;
    void Choose(ActionData&);
    void Enter();
    void Des() { onClose(); }
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(Page, grid, pGift, t_nonHave, t_energyIcon, energy, energymax, lb_energycount, lb_energycountTouse, btn, UseToSend);
    CALLS_AFTER(Page, Enter, Des);

private:
    void ShowEnergy();

    // The player may be gone before Enter runs, which checks for that.
    engine::Ref<PlayingData> to;
    // The energy now on display, which Step compares with the hand's.
    std::int32_t shownEnergy = 0;
    // Null until a card is chosen. OnInit clears it and disables the button at the same time, and
    // Choose sets both.
    ActionData* m_actionData = nullptr;
};
