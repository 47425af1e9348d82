// Saves the looks of templates: save-looks [pages/PopupConfirmPages ...]; without a name, those of all templates.
//
// Each child of NAME.looks.prefab is the template with changes, and becomes the look of its name in NAME.looks.json.
// Building the content does this, too. See src/ui/layout/LayoutStyle.h.
#include <cstdio>

#include "core/Files.h"
#include "engine/Engine.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "engine/widgets/Root.h"
#include "ui/StartUi.h"
#include "ui/layout/LayoutSaver.h"

int main(int count, char** arguments) {
    engine::StartEngine();
    StartUi();
    engine::AddAssetFolder("content");
    engine::AddAssetFolder("build/content");
    engine::OpenNothing(1920, 1080);
    engine::CreateNode("interface")->Add<engine::Root>();

    std::vector<std::string> names(arguments + 1, arguments + count);
    constexpr std::string_view ending = ".looks.prefab";
    if (names.empty())
        for (const std::string& file : engine::FindAssets(ending)) names.push_back(file.substr(0, file.size() - ending.size()));
    bool isGood = true;
    for (const std::string& name : names) {
        const std::string looks = LayoutSaver::Save(name), file = "content/" + name + ".looks.json";
        if (looks.empty()) isGood = false;
        else if (looks != core::ReadFile(file)) {
            core::WriteFile(file, looks);
            std::printf("saved %s\n", file.c_str());
        }
    }
    return isGood ? 0 : 1;
}
