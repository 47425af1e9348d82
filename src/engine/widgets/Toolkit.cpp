/*
 * Registers the toolkit's behaviours and adds its work to the phases of the frame.
 */
#include "engine/widgets/Toolkit.h"

#include "engine/Frame.h"
#include "engine/input/Input.h"
#include "engine/input/WindowInput.h"
#include "engine/text/Glyphs.h"
#include "engine/widgets/Anchor.h"
#include "engine/widgets/Backdrop.h"
#include "engine/widgets/ButtonFeel.h"
#include "engine/widgets/CenterOnChild.h"
#include "engine/widgets/FitAround.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/PointerTrigger.h"
#include "engine/widgets/Roomy.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Table.h"
#include "engine/widgets/TextEntry.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Typewriter.h"
#include "engine/widgets/inside/Focus.h"
#include "engine/widgets/inside/KitLoaders.h"
#include "engine/widgets/inside/PanelPainter.h"

namespace engine {

void LayOutInterface() {
    TidyGlyphs();
    // The root is fitted first because edges without a nearer container measure against its size;
    // painting comes last, when the layout has settled sizes and places.
    if (Root* root = Root::Get()) root->Fit();
    WidgetTree::Get().LayOut();
    PaintPanels();
}

void StartToolkit() {
    static bool isStarted = false;
    // A second call returns here, since repeating the rest would add the same frame work again.
    if (std::exchange(isStarted, true)) return;
    AddBehaviourKinds<Root, Panel, Widget, Image, Piece, Label, Typewriter, Collider, PointerTrigger, ButtonColor, Button, ButtonFeel,
                      Toggle, Slider, TextEntry, Grid, Table, ScrollView, CenterOnChild, Anchor, FitAround, Backdrop, Roomy>();
    AddKitLoaders();
    StartWindowInput();
    AddFlatSource(CollectPanels);
    AddFrameWork(Phase::sample, SampleInput);
    AddFrameWork(Phase::pointer, RunPointer);
    AddFrameWork(Phase::pointer, RunFocus, 1);
    AddFrameWork(Phase::motion, RunScrollViews);
    AddFrameWork(Phase::layout, LayOutInterface);
}

}  // namespace engine
