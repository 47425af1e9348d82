// show-content: shows any of the game's content. See `usage` below.
#include <cstdio>
#include <filesystem>
#include <ranges>

#include "app/Game.h"
#include "core/Files.h"
#include "core/NumberText.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "engine/input/Input.h"
#include "engine/sound/Mixer.h"
#include "preview/Checkout.h"
#include "preview/ContentBuild.h"
#include "preview/Exhibits.h"

namespace {

using namespace engine;

constexpr char usage[] =
    "show-content                       a walk through everything; page down goes on, F1 to F3 change the quality\n"
    "show-content NAME...               models, movements, pictures, templates or parts of the walk: fox/knight, jump, bomb, board_snow,\n"
    "                                   or an action, an object on a block, an event on the island: act_5, env_act_2, gact_6\n"
    "show-content --pictures FOLDER ..  writes their pictures into the folder, without a window; --at 12.5,13,14 says when\n"
    "\n"
    "Whatever is shown reloads when its file in content/ is saved.\n";

struct Wishes {
    std::string folder;  // for pictures; none: a window
    std::vector<double> at;  // seconds until each picture; none: as the exhibit likes
    std::vector<std::string> names;
};

// The scene is loaded by its name, so it has to be added first.
void Open(const preview::Exhibit& exhibit) {
    AddScene(exhibit.name, exhibit.open);
    LoadScene(exhibit.name);
}

// The frame of zero seconds draws the scene again at the higher quality without moving it on, so
// the picture shows exactly the moment reached before.
void WritePicture(std::string file) {
    SetQuality(2);
    RunFrame(0);
    core::WriteFile(file, CaptureScreen()->ToPng());
    std::printf("%s\n", file.c_str());
}

// Opens each exhibit once and lets it run on from one moment to the next. The moments have to
// rise, since time isn't turned back between pictures.
int WritePictures(const std::vector<preview::Exhibit>& exhibits, const std::filesystem::path& folder, const std::vector<double>& moments) {
    if (!OpenPicture(1600, 900)) return 1;
    for (const preview::Exhibit& exhibit : exhibits) {
        Open(exhibit);
        std::string name = exhibit.name;
        // A slash would name a subfolder: fox/knight becomes fox-knight.
        std::ranges::replace(name, '/', '-');
        double time = 0;
        for (const double moment : moments.empty() ? std::vector{exhibit.seconds} : moments) {
            SetQuality(0);  // until the picture is taken
            // Small steps let movements play as they would in a window. For 12.5 and 13, this runs
            // about 250 frames before the first picture and about 10 more before the second.
            for (; time < moment; time += 0.05) RunFrame(0.05);
            WritePicture(folder / (name + (moments.size() > 1 ? '-' + core::NumberText(moment) : "") + ".png"));
        }
    }
    return 0;
}

// Keys only change the wished index, and the next pass of the loop opens that exhibit. The list
// must not be empty, because the index is taken modulo its size.
int Show(const std::vector<preview::Exhibit>& exhibits, preview::ContentBuild& content) {
    if (!OpenWindow({.title = "TheZarnik"})) return 1;
    Mixer::Get().Open();
    int shown = 0, wished = 0;
    // True at first, so that the first exhibit opens although shown and wished are equal.
    bool isNew = true;
    while (!HasEnded()) {
        // The frame number is tested first, so the files are looked at in only one frame of 30.
        // After a change, loaded resources are dropped, and the current exhibit opens again with
        // the new ones.
        if (FrameNumber() % 30 == 0 && content.Update()) {
            UnloadResources();
            isNew = true;
        }
        const int count = int(exhibits.size());
        // Wraps at both ends. In C++ the remainder of a negative number is negative, hence the
        // added count: of 5 exhibits, -1 gives 4, and 5 gives 0.
        wished = (wished % count + count) % count;
        // The exchange stands on the left so that it always runs. Behind a true comparison it
        // would be skipped, and the exhibit would open a second time in the next pass.
        if (std::exchange(isNew, false) || shown != wished) {
            shown = wished;
            SetWindowTitle(exhibits[std::size_t(shown)].name);
            Open(exhibits[std::size_t(shown)]);
        }
        RunFrame();
        if (IsKeyPressed(Key::pageDown)) ++wished;
        if (IsKeyPressed(Key::pageUp)) --wished;
        // The distance from F1 is the quality, 0 to 2, which relies on the three keys following
        // each other in the enum.
        for (const Key key : {Key::f1, Key::f2, Key::f3})
            if (IsKeyPressed(key)) SetQuality(int(key) - int(Key::f1));
    }
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    preview::EnterCheckout();
    Wishes wishes;
    for (int i = 1; i < count; ++i) {
        const std::string word = arguments[i];
        // An option that comes last has no value, fails this test and ends in the usage text, like
        // an unknown option.
        if (word == "--pictures" && i + 1 < count) wishes.folder = preview::FromCaller(arguments[++i]);
        else if (word == "--at" && i + 1 < count)
            for (const auto part : std::views::split(std::string_view(arguments[++i]), ','))
                wishes.at.push_back(core::ReadNumber(std::string_view(part.begin(), part.end())).value_or(0));
        else if (word.starts_with("-")) {
            std::fputs(usage, stderr);
            return 2;
        } else {
            wishes.names.push_back(word);
        }
    }
    preview::ContentBuild content;
    // Comes before the modules start, since they read build/content.
    content.Update();
    Game::StartModules("build/content");
    AddAssetFolder("content");
    std::vector<preview::Exhibit> exhibits;
    // A fault in the content or an unknown name doesn't keep the rest from being shown, but makes
    // the final status 1.
    bool isComplete = !content.HasFaults();
    for (const std::string& name : wishes.names) {
        if (const auto exhibit = preview::FindExhibit(name)) exhibits.push_back(*exhibit);
        else {
            std::fprintf(stderr, "Nothing is called %s\n", name.c_str());
            isComplete = false;
        }
    }
    // Tests the names given, not the exhibits found, so a mistyped name doesn't start the whole
    // walk.
    if (wishes.names.empty()) exhibits = preview::GetWalk();
    if (exhibits.empty()) return 1;
    const int status = wishes.folder.empty() ? Show(exhibits, content) : WritePictures(exhibits, wishes.folder, wishes.at);
    CloseWindow();
    return isComplete ? status : 1;
}
