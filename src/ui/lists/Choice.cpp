/*
 * Keeps one option selected among siblings: Choose makes the selected sibling leave, marks its own
 * node and lets Show bring nodes, ring, paint and text colours in line with isChosen.
 */
#include "ui/lists/Choice.h"

#include "engine/widgets/Piece.h"

using engine::Piece;

void Choice::Choose() {
    if (const engine::Node* all = GetNode()->GetParent())
        if (Choice* last = Of(*all); last && last != this) last->Leave();
    isChosen = true;
    Show();
}

void Choice::Leave() {
    isChosen = false;
    Show();
}

void Choice::Choose(const engine::Behaviour& row) {
    if (auto* choice = row.GetNode()->Get<Choice>()) choice->Choose();
}
void Choice::Leave(const engine::Behaviour& row) {
    if (auto* choice = row.GetNode()->Get<Choice>()) choice->Leave();
}

Choice* Choice::Of(const engine::Node& all) {
    for (const engine::Node* each : all.GetChildren())
        if (auto* choice = each->Get<Choice>(); choice && choice->isChosen) return choice;
    return nullptr;
}

void Choice::Show() {
    if (chosen) chosen->SetActive(isChosen);
    if (others) others->SetActive(!isChosen);
    if (opens) opens->SetActive(isChosen);
    auto* piece = GetNode()->Get<Piece>();
    if (piece && ring > 0) piece->ring = isChosen ? ring : 0;
    if (piece && paint) {
        // The piece's own paint is remembered before it is first replaced, since it is needed
        // again on leaving.
        if (!usual) usual = piece->paint;
        piece->paint = isChosen ? paint : usual;
    }
    const engine::Node* look = isChosen ? chosen.Get() : others.Get();
    const auto* ground = look ? look->Get<Piece>() : nullptr;
    // A look without a painted piece leaves the text colours as they were.
    if (!ground || !ground->paint) return;
    const engine::Color ink = ground->paint->text;
    // Each widget keeps its own alpha, so a faded one stays faded.
    for (const engine::Ref<engine::Widget>& each : inked)
        if (each) each->color = {ink.r, ink.g, ink.b, each->color.a};
}
