// A list that is filled once with a known number of entries, and creates only the visible cells.
//
//     list->Init(int(matches.size()), [this](engine::Node& cell, int i) { cell.Get<MatchRow>()->Init(matches[i]); });
//
// If its page is hidden, it waits until the page is shown. It can't be refilled: use a new list for other entries.
#pragma once
#include "ui/lists/ReuseScrollView.h"

class ReuseScrollViewFixSize : public engine::Behaviour {
public:
    using ReuseAction = std::function<void(engine::Node& cell, std::int32_t row)>;

    engine::Ref<engine::Node> template_;
    float width = 0, height = 0;  // of a cell; with a height, cells are stacked vertically, else side by side
    engine::OptionalRef<engine::Slider> scrollBar;
    float minBarSize = 0.1f;

    void Init(std::int32_t count, ReuseAction);

    void Enabled() override;
    FIELDS_AFTER(engine::Behaviour, template_, width, height, scrollBar, minBarSize);

private:
    engine::Ref<ReuseScrollView> list;
    std::int32_t dataCount = 0;
    ReuseAction reuseAction;
};
