// Named lists of tweens and widgets, which a template fills for a screen.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/Tween.h"
#include "engine/widgets/Widget.h"

namespace NguiService::Var {

// Keeps tweens and widgets under names, so that code can ask for them by text instead of holding a
// reference to each. Both structs are plain vectors of entries that FIELDS lists, and Get searches
// them from the front. Get gives a borrowed pointer, or null for an unknown name, so callers must
// check it.
struct Tweens {
    struct Tween {
        std::string name;
        engine::Ref<engine::Tween> tween;
        engine::CallList callback;
        FIELDS(name, tween, callback);
    };
    std::vector<Tween> _Tween;

    engine::Tween* Get(std::string_view name) const;
    void Replay(std::string_view name) const;
    void PlayFoward(std::string_view name, bool isForward) const;
    void OnFinish(std::string_view name, std::function<void()> callback);
    std::vector<engine::Tween*> Gets() const;
    FIELDS(_Tween);
};

struct UIWidgets {
    struct WidgetData {
        std::string name;
        engine::Ref<engine::Widget> widget;
        // Get doesn't look at it; the name alone selects an entry.
        std::int32_t type = 0;
        FIELDS(name, widget, type);
    };
    std::vector<WidgetData> widgetData;

    engine::Widget* Get(std::string_view name) const;
    FIELDS(widgetData);
};

}  // namespace NguiService::Var
