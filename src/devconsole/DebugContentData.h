// One row of a command's output: a line in the console's list, or a window of its own that is updated every frame.
//
//     DebugContentData& row = DebugContentData::Add("Coin +100");
//     row.OnClick = [] { ... };
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/Asset.h"
#include "engine/draw/Texture.h"

class DebugContentObj;

struct DebugContentData {
    enum class contentDisplayType { list, window };

    contentDisplayType ContentDisplayType = contentDisplayType::list;
    std::string Head, Description;
    std::vector<std::string> Contents;  // more lines
    engine::Asset<engine::Texture> Icon;
    std::function<void()> OnClick;
    std::function<void()> OnUpdate;  // every frame while it is shown
    engine::Ref<DebugContentObj> Contentobj;  // the view that shows it

    // The output of the last command. Windows keep their row longer.
    static inline std::vector<std::shared_ptr<DebugContentData>> DebugContentDatas;
    static DebugContentData& Add(std::string head, std::string description = {}) {
        auto& row = DebugContentDatas.emplace_back(std::make_shared<DebugContentData>());
        row->Head = std::move(head);
        row->Description = std::move(description);
        return *row;
    }
};
