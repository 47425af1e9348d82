// How developers open their tools: F1, or two fingers held for 6 s, opens the console. With Shift held, a double click of the
// right button shows the shared state of the room, a double tap on a block that of the block, and a tap on a player's face that
// of the player.
// Players have no access: everything that opens a tool checks IsAllowed() first.
#pragma once
#include <map>

#include "engine/Node.h"
#include "foundation/time/DateTime.h"
#include "foundation/tools/DoubleClick.h"

namespace engine {
class Label;
}

class DebugInput : public engine::Behaviour {
public:
    engine::Ref<engine::Node> RuntimeInspecetor, Log;  // created when a command first shows them

    static bool IsAllowed();  // ./play --developer, tests and tools
    static DebugInput* debugInput();
    static bool IsDebugShift();
    static inline bool isCanDebugShift = false;  // from the first opening of the console to the end of the run

    void OnOpenRuntimeInspecetor(bool isActive);
    void OnOpenLogRuntime(bool isActive);

    // For temporary use in any code: measures how long its steps take, and shows that in the label of the scene's Junk.
    void InitDebug();
    void LogDebugTiming(const std::string& header, const std::string& tagsum = {});
    void logtotaltime();
    void logsum(const std::string& header);
    void CopyText();
    static engine::Label* lbdebug();

    void Wake() override;
    void Step() override;
    FIELDS_AFTER(engine::Behaviour);

private:
    void WatchFingers();
    void Show(const std::string& line);

    static inline engine::Ref<DebugInput> m_debugInput;
    bool isDebugShift = false, isHold = false;
    Service::Tools::DoubleClick doubleClick;
    double m_debugTime = 0, m_totaltime = 0;
    std::string m_sumtext;
    std::map<std::string, double> m_sumtotal;
};
