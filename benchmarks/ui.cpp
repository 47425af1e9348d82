// What long lists cost. Aim: one of 10,000 entries opens in the time of one of 20, and scrolling costs under 1 ms a frame.
#include <benchmark/benchmark.h>

#include "engine/Bench.h"
#include "engine/Template.h"
#include "engine/files/Assets.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Root.h"
#include "ui/StartUi.h"
#include "ui/lists/ReuseScrollView.h"

namespace {

using namespace engine;

// Members are built in the order of their declaration, before the constructor's body runs: bench,
// then root, then an empty sample. The body fills sample last, because its text names
// ui/kit/ListRow and so needs the asset folder.
struct Screen {
    Screen() {
        StartUi();
        AddAssetFolder(PROJECT_FOLDER "/content");
        root->Add<Root>();
        sample = ReadTemplate(
            "list.prefab",
            R"(<Panel name="view" clipping="clip" clipRange="0 0 1000 800"><ScrollView contentPivot="Top"/>
            <ReuseScrollView ItemTemplate="row" SizeForRow="124"/>
            <Use template="ui/kit/ListRow" name="row" active="false"/></Panel>)");
    }
    ReuseScrollView* Open(int rows) const {
        Node* made = Instantiate(sample->GetRoot());
        made->SetParent(root, false);
        auto* list = made->Get<ReuseScrollView>();
        list->OnGetNumberOfRow = [rows](auto&) { return rows; };
        list->OnItemForRowAtIndex = [](auto&, Node& cell, int row) { cell.FindChild("title")->Get<Label>()->text = std::to_string(row); };
        // Comes after both callbacks are set, since the number of rows and the cells' texts come
        // from them.
        list->ReloadData();
        return list;
    }
    Bench bench;
    Node* root = CreateNode("interface");
    std::unique_ptr<Template> sample;
};

void OpenList(benchmark::State& state) {
    Screen screen;
    for (auto _ : state) {
        Destroy(screen.Open(int(state.range(0)))->GetNode());
        screen.bench.Frame();
    }
}
void ScrollList(benchmark::State& state) {
    Screen screen;
    ReuseScrollView* list = screen.Open(10'000);
    screen.bench.Frame();
    for (auto _ : state) {
        // Rows are 124 high, so at 40 a step another one comes into view about every third step.
        list->ScrollView->Move({0, 40});
        list->Update(false);
        state.PauseTiming();
        // 10,000 rows of 124 are 1,240,000 high. Going back past 1,000,000, after some 25,000
        // steps, keeps rows in view however many rounds run; the clock is stopped so that the jump
        // isn't counted.
        if (list->ScrollView->GetPosition().y > 1'000'000) list->MoveToIndex(0);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenList)->Arg(20)->Arg(10'000)->Unit(benchmark::kMicrosecond);
BENCHMARK(ScrollList)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
