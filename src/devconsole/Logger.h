// The latest lines of the log on the screen, oldest first.
#pragma once
#include <deque>

#include "engine/Node.h"
#include "engine/widgets/Label.h"

class Logger : public engine::Behaviour {
public:
    engine::Ref<engine::Label> text;
    std::int32_t count = 5;  // lines

    static inline std::deque<std::string> queue;  // the last 200 of this run
    static void Listen();                         // call it once; keeps nothing in players' games

    void Close();
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, text, count);
    CALLS(Close);

private:
    static inline std::uint32_t heard = 0;
    std::uint32_t shown = 0;
};
