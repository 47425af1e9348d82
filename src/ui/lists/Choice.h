// One of many of which one is chosen: a tab, a row, a card. It shows whether it is the one; a tap or a key chooses it, and
// whatever lay beside it, below the same node, is chosen no more.
//
//     <Use template="ui/kit/Tab" name="deals" click="Show(deals)"><Choice isChosen="true" opens="dealsList"/></Use>
//     <Use template="ui/kit/Card" name="card"><Choice chosen="card/check" ring="8"/></Use>
//     FillList(*grid, row, heroes, [this](HeroRow& each, Hero* hero) { each.Init(*hero); if (hero == mine) Choice::Choose(each); });
//
// The button's own click list runs afterwards.
#pragma once
#include "engine/widgets/Paint.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/Widget.h"

class Choice : public engine::Behaviour, public engine::PointerHooks {
public:
    engine::OptionalRef<engine::Node> chosen, others;  // the two looks, or what one of them adds
    engine::OptionalRef<engine::Node> opens;           // what a tab shows
    std::vector<engine::Ref<engine::Widget>> inked;    // take the text colour of the look that shows
    float ring = 0;                                    // around the piece of this node, while it is chosen
    engine::Asset<engine::Paint> paint;                // of that piece, meanwhile
    bool isChosen = false;

    void Choose();
    void Leave();  // now none is chosen
    // The same for a row that has one.
    static void Choose(const engine::Behaviour& row);
    static void Leave(const engine::Behaviour& row);
    static Choice* Of(const engine::Node& all);  // the chosen one of those below a node, or none

    void Wake() override { Show(); }
    void OnButton() override { Choose(); }
    FIELDS_AFTER(engine::Behaviour, chosen, others, opens, inked, ring, paint, isChosen);

private:
    void Show();
    engine::Asset<engine::Paint> usual;
};
