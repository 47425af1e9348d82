// The developers' console: a line to type commands into, the status of the last one, and its output.
//
//     DebugContentGUI::Open(true);
//     DebugContentGUI::Propose("!addmoney");      // puts it into the line, for the developer to submit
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
    void Step() override;  // lets escape close it even while the line has the focus
    FIELDS_AFTER(engine::Behaviour, text_status, input, scroll, grid, pCmdObj, pCmdWindow);
    CALLS(Close, Submit, OnHelp, OnLast, OnClear);

private:
    void OpenWindow(const std::shared_ptr<DebugContentData>&);
};
