/*
 * Carries a typed line to DebugContentQuery and brings its status and rows back to the screen.
 * Submit runs the line, then Print sends list rows to the grid and gives each window row a view of
 * its own. The last line and status are static, so they outlast the console that Close destroys.
 */
#include "devconsole/DebugContentGUI.h"

#include "devconsole/DebugContentQuery.h"
#include "devconsole/DebugInput.h"
#include "engine/Template.h"
#include "engine/widgets/Root.h"
#include "ui/lists/FillList.h"

// Opening while a console is there replaces it, and `Open(false)` only closes.
void DebugContentGUI::Open(bool isOpen) {
    if (!DebugInput::IsAllowed()) return;
    if (Instant) Instant->Close();
    if (!isOpen || !engine::Root::Get()) return;
    // DebugInput::IsDebugShift needs this flag, and Close doesn't take it back.
    DebugInput::isCanDebugShift = true;
    engine::Node* console = engine::Instantiate(engine::Load<engine::Template>("Prefabs/System/cmd/cmd"));
    console->SetParent(engine::Root::Get()->GetNode(), false);
    Instant = console->Get<DebugContentGUI>();
    Instant->input->Select();
}

void DebugContentGUI::Propose(const std::string& command) {
    if (!Instant) return;
    Instant->input->SetText(command);
    Instant->input->Select();
}

void DebugContentGUI::Step() {
    if (engine::IsKeyPressed(engine::Key::escape)) Close();
}
void DebugContentGUI::Close() { engine::Destroy(GetNode()); }

// A command may load a scene, which destroys this console.
void DebugContentGUI::Submit() {
    const std::string query = input->GetText();
    // An empty line isn't remembered, so OnClear leaves OnLast something to bring back.
    if (!query.empty()) lastcurrent_query = query;
    stringToStatus = DebugContentQuery::OnSubmit(query);
    if (!IsAlive()) return;
    input->SetText("");
    Print();
    input->Select();
}

void DebugContentGUI::OnHelp() {
    input->SetText("!help");
    Submit();
}
void DebugContentGUI::OnLast() { Propose(lastcurrent_query); }
// Submitting an empty line is enough to empty the list, since OnSubmit drops the old rows before
// it looks for commands.
void DebugContentGUI::OnClear() {
    input->SetText("");
    Submit();
}

void DebugContentGUI::Print() {
    text_status->text = stringToStatus;
    std::vector<std::shared_ptr<DebugContentData>> rows;
    for (const auto& row : DebugContentData::DebugContentDatas)
        row->ContentDisplayType == DebugContentData::contentDisplayType::list ? rows.push_back(row) : OpenWindow(row);
    FillList(*grid, pCmdObj, rows, [](DebugContentObj& view, const auto& row) { view.Init(row); });
    scroll->ScrollToStart();
}

// A window stays open until it is closed by hand, even without the console. Each is placed a little beside the last one.
void DebugContentGUI::OpenWindow(const std::shared_ptr<DebugContentData>& row) {
    const auto others = engine::FindAll<DebugContentObj>();
    const auto isWindow = [](const DebugContentObj* each) { return !each->GetNode()->GetAbove<DebugContentGUI>(); };
    // Counted before the new window exists, so it doesn't count itself. With two windows open the
    // step is 112, which puts the third at 348, 88; the seventh starts again at the first place.
    const float step = 56 * float(std::ranges::count_if(others, isWindow) % 6);
    DebugContentObj* window = engine::Instantiate(pCmdWindow.Get());
    window->GetNode()->SetParent(engine::Root::Get()->GetNode(), false);
    window->GetNode()->SetLocalPosition({460 - step, 200 - step, 0});
    window->GetNode()->SetActive(true);
    window->Init(row);
}
