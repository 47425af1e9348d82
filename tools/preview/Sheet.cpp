/*
 * Builds a grid of stages that share one picture. The stages stand far apart in the same world,
 * and the camera of each draws into its own cell, while the captions lie on one screen above them
 * all. AddStage takes the next cell on each call, so it fits columns times rows stages.
 */
#include "preview/Sheet.h"

#include "engine/Scene.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Root.h"

namespace preview {

constexpr float apart = 60;  // so that no camera sees its neighbour's stage

Sheet::Sheet(int c, int r) : screen(CreateNode("captions")), columns(c), rows(r) {
    screen->Add<Root>()->camera->order = 100;
    screen->Add<Panel>();
    CreateNode("ground")->Add<Camera>()->order = -1;  // where no stage is
}

void Sheet::AddCaption(const std::string& text, Rect part) {
    const Vec2 whole = Root::Get()->GetSize();
    auto* label = CreateNode("caption", screen)->Add<Label>();
    label->SetPivot(Side::BottomLeft);
    // Parts are measured from the lower left corner, but positions from the centre: on a width of
    // 1280, a cell that begins at 0.25 gives -320, and the margin makes it -310.
    label->GetNode()->SetLocalPosition({(part.x - 0.5f) * whole.x + 10, (part.y - 0.5f) * whole.y + 6, 0});
    label->SetSize(int(part.width * whole.x) - 20, 30);
    label->text = text;
    label->fontSize = columns > 8 ? 18 : 24;
    label->effect = Label::Effect::outline;
    label->effectColor = {0.16f, 0.13f, 0.31f, 1};
    label->effectDistance = {3, 0};
}

Node* Sheet::AddStage(const std::string& caption, const Look& look) {
    // Fills row by row: with four columns, the sixth stage has count 5 and comes to column 1, row
    // 1.
    const int column = count % columns, row = count / columns;
    ++count;
    Node* stage = CreateNode(caption);
    stage->SetPosition({float(column) * apart, 0, float(row) * apart});
    Node* eye = CreateNode("camera", stage);
    eye->SetLocalPosition(look.from);
    // LookAt takes a point in the world, so the place of the stage is added; the position above is
    // relative to it.
    eye->LookAt(stage->GetPosition() + look.at);
    auto* camera = eye->Add<Camera>();
    camera->fieldOfView = look.fieldOfView;
    camera->background = look.background;
    // Less than the distance between two stages, so the view ends before the neighbour.
    camera->far = 30;
    // Rows count from the top but parts from the bottom: of two rows, row 0 begins at 0.5, the
    // upper half.
    camera->part = {float(column) / float(columns), 1 - float(row + 1) / float(rows), 1 / float(columns), 1 / float(rows)};
    AddCaption(caption, camera->part);
    return stage;
}

}  // namespace preview
