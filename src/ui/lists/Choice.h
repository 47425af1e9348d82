// An option of which only one can be selected: a tab, a row, a card. It shows whether it is selected; a tap or a key selects it,
// and deselects its siblings below the same node.
//
//     <Use template="ui/kit/Tab" name="deals" click="Show(deals)"><Choice isChosen="true" opens="dealsList"/></Use>
//     <Use template="ui/kit/Card" name="card"><Choice chosen="card/check" ring="8"/></Use>
//     FillList(*grid, row, heroes, [this](HeroRow& each, Hero* hero) { each.Init(*hero); if (hero == mine) Choice::Choose(each); });
//
// The button's own click list runs after that.
#pragma once
#include "engine/widgets/Paint.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/Widget.h"

class Choice : public engine::Behaviour, public engine::PointerHooks {
public:
    engine::OptionalRef<engine::Node> chosen, others;  // shown while selected, and while not
    engine::OptionalRef<engine::Node> opens;           // the content of a tab
    std::vector<engine::Ref<engine::Widget>> inked;    // these take the text colour of the current look
    float ring = 0;                                    // width of the ring around this node's piece while selected
    engine::Asset<engine::Paint> paint;                // the piece's paint while selected
    bool isChosen = false;

    void Choose();
    void Leave();  // deselects it, so that none is selected
    // Selects the Choice on this row, if it has one.
    static void Choose(const engine::Behaviour& row);
    static void Leave(const engine::Behaviour& row);
    static Choice* Of(const engine::Node& all);  // the selected one below this node, or none

    void Wake() override { Show(); }
    void OnButton() override { Choose(); }
    FIELDS_AFTER(engine::Behaviour, chosen, others, opens, inked, ring, paint, isChosen);

private:
    void Show();
    engine::Asset<engine::Paint> usual;
};
