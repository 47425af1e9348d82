// What a page of 400 widgets costs in each frame. Aim: under 1 ms when nothing changes.
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/Frame.h"
#include "engine/Template.h"
#include "engine/draw/Flat.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/Toolkit.h"
#include "engine/widgets/inside/PanelPainter.h"
#include "ui/StartUi.h"

using namespace engine;

namespace {

struct Page {
    Node* panel;
    std::vector<Label*> labels;
    std::size_t widgets = 0;

    Page() {
        StartEngine();
        StartUi();
        AddAssetFolder(PROJECT_FOLDER "/content");
        AddAssetFolder(PROJECT_FOLDER "/build/content");
        OpenNothing(1920, 1080);
        Node* root = CreateNode("interface");
        root->Add<Root>();
        panel = CreateNode("page", root);
        panel->Add<Panel>();
        // The condition counts anew after each part, so widgets ends up with the final number. A
        // part can bring several widgets, so that number may be above 400.
        for (int i = 0; (widgets = panel->GetAllBelow<Widget>().size()) < 400; ++i) {
            const char* parts[] = {"ui/kit/Card", "ui/kit/Button", "ui/kit/ListRow", "ui/kit/CurrencyPill"};
            Node* part = Instantiate(Load<Template>(parts[i % 4]));
            part->SetParent(panel, false);
            // Six columns 280 apart, and rows 120 apart. Part 7 is in column 1 of row 1: x = 280 -
            // 800 = -520, y = 120 - 400 = -280.
            part->SetLocalPosition({float(i % 6) * 280 - 800, float(i / 6) * 120 - 400, 0});
        }
        labels = panel->GetAllBelow<Label>();
        for (Label* l : labels)
            if (l->text.empty()) l->text = "Missions";
        // One frame in advance, so that first-time work isn't counted in the rounds.
        RunFrame(1.0 / 60);
    }
};
// Built at the first call and then shared by the benchmarks, so a text, position or transparency
// that one leaves behind is still there for the next.
Page& ThePage() {
    static Page page;
    return page;
}

void DrawPage() {
    // Static, so that clear() keeps the capacity and later rounds don't pay for growing the list
    // again.
    static std::vector<FlatItem> items;
    LayOutInterface();
    items.clear();
    CollectPanels(*Root::Get()->camera, items);
    benchmark::DoNotOptimize(items.data());
}

void NothingChanges(benchmark::State& state) {
    const Page& page = ThePage();
    for (auto _ : state) DrawPage();
    state.counters["widgets"] = double(page.widgets);
}
BENCHMARK(NothingChanges)->Unit(benchmark::kMicrosecond);

void OneTextChanges(benchmark::State& state) {
    int count = 0;
    for (auto _ : state) {
        // Runs through 1 to 99 and then 0, so the text differs from the previous round's but stays
        // within two digits.
        ThePage().labels[0]->text = std::to_string(++count % 100);
        DrawPage();
    }
}
BENCHMARK(OneTextChanges)->Unit(benchmark::kMicrosecond);

void ThePageMoves(benchmark::State& state) {
    float x = 0;
    for (auto _ : state) {
        ThePage().panel->SetLocalPosition({x = x < 50 ? x + 1 : 0, 0, 0});
        DrawPage();
    }
}
BENCHMARK(ThePageMoves)->Unit(benchmark::kMicrosecond);

void ThePageFades(benchmark::State& state) {
    float alpha = 0;
    for (auto _ : state) {
        ThePage().panel->Get<Panel>()->alpha = alpha = alpha < 0.9f ? alpha + 0.01f : 0.1f;
        DrawPage();
    }
}
BENCHMARK(ThePageFades)->Unit(benchmark::kMicrosecond);

// Figures and effects come and go in a match while the interface stands still.
void TheWorldChanges(benchmark::State& state) {
    Node* effect = CreateNode("effect");
    effect->Add<Camera>()->SetEnabled(false);
    for (auto _ : state) {
        // The effect was created without a parent, so switching it and moving it to index 0 leaves
        // the page's own nodes untouched.
        effect->SetActive(!effect->IsActiveSelf());
        effect->SetIndex(0);
        DrawPage();
    }
    Destroy(effect);
}
BENCHMARK(TheWorldChanges)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
