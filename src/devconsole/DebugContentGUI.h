// The developers' console: a line to type commands into, what became of the last one, and its rows.
//
//     DebugContentGUI::Open(true);
//     DebugContentGUI::Propose("!addmoney");      // into the line, for the developer to send
#pragma once
#include "devconsole/DebugContentObj.h"
#include "engine/widgets/Arrangement.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextEntry.h"

class DebugContentGUI : public engine::Behaviour {
public:
    engine::Ref<engine::Label> text_status;
    engine::Ref<engine::TextEntry> input;
    engine::Ref<engine::ScrollView> scroll;
    engine::Ref<engine::Arrangement> grid;
    engine::Ref<DebugContentObj> pCmdObj, pCmdWindow;  // a row of the list, a window

    static inline std::string lastcurrent_query, stringToStatus;
    static inline engine::Ref<DebugContentGUI> Instant;

    static void Open(bool isOpen);
    static bool isDisplay() { return bool(Instant); }
    static void Propose(const std::string& command);

    void Close();
    void Submit();
    void OnHelp(), OnLast(), OnClear();
    void Print();
    void Step() override;  // escape closes it from the line too, which gets all keys
    FIELDS_AFTER(engine::Behaviour, text_status, input, scroll, grid, pCmdObj, pCmdWindow);
    CALLS(Close, Submit, OnHelp, OnLast, OnClear);

private:
    void OpenWindow(const std::shared_ptr<DebugContentData>&);
};
