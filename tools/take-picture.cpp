// Takes a picture of a template without a window, or of the whole game, after some seconds and some input:
//
//     take-picture ui/kit/GalleryCards cards.png
//     take-picture ui/kit/GalleryButtons buttons.png 1280x720 0.5 point 960,540 press 420,300 key tab
//     take-picture ui/kit/GalleryCards question.png 1920x1080 0.5 show ui/kit/Question
//     take-picture pages/WelcomeScreen title.png 1600x900 3 on logo on start     parts that wait for code
//     take-picture game title.png 1600x900 8 tap 800,142 wait 3                a new player's game with its own servers
//     take-picture game:WeGame window.png 1600x900 8 tap start wait 3            another edition, with a simulated platform
//     take-picture Mochi@127.0.0.1:7350#3F2A mochi.png 1600x900 8 -            Mochi's game on the servers of ./serve; others can join
//     take-picture Mochi@ mochi.png 1600x900 8 tap start wait 9                keeps this player for the next time; "later 24": after a day
//     take-picture room:PANDA room.png 1600x900 8                              several of them meet in the room
//     take-picture match:green_1 match.png 1600x900 5 mine 60 tap 1480,108     a match against bots, on this map
//     take-picture match:green_1,act_193 match.png 1600x900 5 mine 60          the same as the hero with this ability, or with this card
//     take-picture match:green_1,gact_6 storm.png 1600x900 5 mine 60           the same with this event announced for the island
//     take-picture crowd:snow_2 full.png 1600x900 20 size 1440x1080            the same with six players and as much as a screen may show
//     take-picture match:green_1 thai.png 1600x900 TH 12                       in this language from the start; "speak KR" only changes
//                                                                              later texts. The game then doesn't ask for a language
//     take-picture editor island.png 1600x900 1                                the map editor
//     take-picture match:green_1 ping.png 1280x720 22 twice 660,500 wait 1          two taps, which ask about a block
//     take-picture match:green_1 out.png 1280x720 22 type Behind_you! fall 0 put runes  sends a message, is knocked out, has runes around
//     take-picture match:green_1 box.png 1280x720 5 mine 60 put env_gact_1 tap marked tap Confirm3D/yes     takes what is there
//     take-picture game grass.png 1600x900 8 follow lesson_grass          does what the lesson wants, until it is at this step
//     take-picture game end.png 1280x720 8 tap 640,114 take first.png -        reads more from standard input
//     ... console "!iambot open" console "!set_timespeed 4"                    commands of the developers' console, see docs/console.md
//
//     take-picture match:green_1 dug.png 1280x720 5 mine 60 tap marked tap Confirm3D/yes mine 9 tap dig/button      a turn, by names
//
// Places are pixels from the lower left, names of parts, or "marked": a block that may be chosen. If a part isn't there yet, it
// waits for it, up to 30 s. "mine 60" waits as many seconds for the player's own move. Templates and their pictures are read from
// content/ and build/content/.
#include <poll.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <iomanip>
#include <iostream>
#include <optional>

#include "app/Game.h"
#include "app/OwnRoom.h"
#include "core/Files.h"
#include "devconsole/DebugContentQuery.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/Template.h"
#include "engine/draw/Window.h"
#include "engine/files/Assets.h"
#include "engine/input/Input.h"
#include "engine/widgets/Root.h"
#include "gamedata/GameDataTableManager.h"
#include "gamedata/language/Language.h"
#include "gamedata/language/LanguageTools.h"
#include "mapeditor/MapEditorInterface.h"
#include "preview/Checkout.h"
#include "preview/HeroPage.h"
#include "preview/MatchPage.h"
#include "preview/Places.h"
#include "preview/Screen.h"
#include "services/Operators.h"

using namespace engine;

namespace {

bool isWholeGame = false;

// The whole game runs in real time, since its servers do.
void Run(double seconds) {
    const double end = RealTime() + seconds;
    while (RealTime() < end) isWholeGame ? RunFrame() : RunFrame(1.0 / 60);
}

bool Switch(const char* name, bool isOn) {
    Node* node = nullptr;
    for (Node* root : GetRootNodes())
        if (!node) node = root->FindBelow(name);
    if (!node) return false;
    node->SetActive(isOn);
    Run(0.5);
    return true;
}

int Save(const std::filesystem::path& file);

std::optional<Vec2> AwaitPlace(const char* name) {
    const double end = RealTime() + 30;
    auto place = preview::PlaceOf(name);
    while (!place && RealTime() < end) {
        Run(0.2);
        place = preview::PlaceOf(name);
    }
    return place;
}

bool Speak(const std::string& language) {
    const Language* chosen = LanguageTools::GetLanguage(language);
    if (chosen) {
        LanguageTools::ChangeLanguage(*chosen, false);
        GameDataTableManager::InitGameDataTable();
        Run(0.3);
    }
    return chosen;
}

// For the game and its servers.
bool LetPass(int hours) {
    SetWallClock(WallClock() + hours * 3'600'000LL, LocalOffset());
    return services::Operators::Ask(GetDataFolder() / "servers", {"time", "shift", std::to_string(hours) + 'h'}).isDone;
}

bool ShowOver(const char* name) {
    const auto* over = Load<Template>(name);
    if (!over) return false;
    Instantiate(over)->SetParent(Root::Get()->GetNode(), false);
    Run(0.5);
    return true;
}

// Does what the lesson wants, until it is at this step.
void FollowLesson(const char* untilStep) {
    SetSpeed(3);
    while (const auto shining = preview::WhatShines(untilStep)) {
        for (const auto kind : {InputEvent::Kind::pointerPressed, InputEvent::Kind::pointerReleased}) {
            PushInput({.kind = kind, .position = *shining});
            Run(0.1);
        }
        Run(0.2);
    }
    SetSpeed(1);
    Run(1);
}

bool ReadScreenSize(const char* size) {
    int width = 0, height = 0;
    if (std::sscanf(size, "%dx%d", &width, &height) != 2) return false;
    SetScreenSize(width, height);
    Run(0.3);
    return true;
}

void TypeText(std::string text) {
    std::ranges::replace(text, '_', ' ');
    PushInput({.kind = InputEvent::Kind::text, .text = text});
    Run(0.2);
}

void TapTwice(Vec2 place) {
    for (const auto kind : {InputEvent::Kind::pointerPressed, InputEvent::Kind::pointerReleased, InputEvent::Kind::pointerPressed,
                            InputEvent::Kind::pointerReleased}) {
        PushInput({.kind = kind, .position = place});
        RunFrame(0.05);
    }
    Run(0.5);
}

// "key", "point", "press", "tap" and "twice".
bool UseInput(std::string_view what, const char* value) {
    InputEvent event{.kind = what == "press" || what == "tap" ? InputEvent::Kind::pointerPressed : InputEvent::Kind::pointerMoved};
    if (what == "key") {
        const auto key = core::ValueOf<Key>(value);
        if (!key) return false;
        event = {.kind = InputEvent::Kind::keyPressed, .key = *key};
    } else if (const auto place = AwaitPlace(value)) {
        event.position = *place;
    } else {
        return false;
    }
    if (what == "twice") {
        TapTwice(event.position);
        return true;
    }
    PushInput(event);
    if (event.kind == InputEvent::Kind::keyPressed) PushInput({.kind = InputEvent::Kind::keyReleased, .key = event.key});
    Run(0.2);
    if (what == "tap") {
        PushInput({.kind = InputEvent::Kind::pointerReleased, .position = event.position});
        Run(0.5);
    }
    return true;
}

bool Act(std::string_view what, const char* value) {
    if (what == "take") return Save(preview::FromCaller(value)) == 0;
    if (what == "show") return ShowOver(value);
    if (what == "on" || what == "off") return Switch(value, what == "on");
    if (what == "speak") return Speak(value);
    if (what == "later") return LetPass(std::atoi(value));
    if (what == "size") return ReadScreenSize(value);
    if (what == "fall") return preview::LetFall(std::atoi(value));
    if (what == "put") return std::strcmp(value, "runes") ? preview::Put(value) : preview::PutRunes();
    if (what == "wait") {
        Run(std::atof(value));
    } else if (what == "mine") {
        for (double end = RealTime() + std::atof(value); !preview::IsMyMove() && RealTime() < end;) Run(0.1);
    } else if (what == "follow") {
        FollowLesson(value);
    } else if (what == "type") {
        TypeText(value);
    } else if (what == "console") {
        std::puts(DebugContentQuery::OnSubmit(value).c_str());
        Run(0.1);
    } else if (what == "quality") {
        SetQuality(std::atoi(value));
        Run(0.1);
    } else {
        return UseInput(what, value);
    }
    return true;
}

void ListHidden(const Node* node, int depth, std::string& list) {
    for (const Node* child : node->GetChildren()) {
        if (!child->IsActiveSelf()) list += ' ' + child->name;
        else if (depth > 0) ListHidden(child, depth - 1, list);
    }
}

// Then the picture shows nothing, and the tool reports why.
bool IsOfOneColor(Texture& picture) {
    const auto& pixels = picture.GetPixels();
    return std::ranges::all_of(pixels, [&](const Pixel& p) { return p == pixels.front(); });
}

int Save(const std::filesystem::path& file) {
    const auto picture = CaptureScreen();
    core::WriteFile(file, picture->ToPng());
    if (!IsOfOneColor(*picture)) return 0;
    std::string hidden;
    for (const Node* root : GetRootNodes()) ListHidden(root, 3, hidden);
    std::fprintf(stderr, "The picture is empty. These parts are hidden until code shows them; \"on NAME\" shows one:%s\n", hidden.c_str());
    return 1;
}

// A player's game with its own or other servers: a new player, or one with a name, who is kept for the next time.
class NewGame {
public:
    NewGame(const std::string& name, const std::string& server, std::optional<PlatformService::Platform> edition,
            const std::string& language)
        : isKept(!name.empty()),
          folder(std::filesystem::temp_directory_path() / ("take-picture-" + (isKept ? name : std::to_string(getpid())))) {
        SetDataFolder(folder);
        const bool isAsked = language.empty() && OwnRoom::wanted.empty();  // whether the game asks for the language
        if (!isAsked && !std::filesystem::exists(folder / "values.json"))
            core::WriteFile(folder / "values.json", R"({"language":")" + (language.empty() ? "EN" : language) + "\"}");
        if (!OwnRoom::wanted.empty()) OwnRoom::BecomeGuest();
        game.emplace(Game::Options{.content = "build/content", .platform = edition, .server = server});
        isWholeGame = true;
    }
    ~NewGame() {
        game.reset();
        if (!isKept) std::filesystem::remove_all(folder);
    }

private:
    const bool isKept;  // a player with a name, for the next time
    std::filesystem::path folder;
    std::optional<Game> game;
};

// Reads commands from a person or a script while the game continues, at a low frame rate, since nobody is watching.
void FollowInput() {
    std::setvbuf(stdin, nullptr, _IONBF, 0);  // so that poll sees all waiting input
    pollfd input{.fd = STDIN_FILENO, .events = POLLIN};
    std::string what, value;
    while (true) {
        while (poll(&input, 1, 90) == 0) isWholeGame ? RunFrame() : RunFrame(0.1);
        if (!(std::cin >> what >> std::quoted(value))) return;
        std::cin.get();  // otherwise the end of the line would look like more input
        if (!Act(what, value.c_str())) std::printf("cannot do: %s %s\n", what.c_str(), value.c_str());
        else std::printf("%s %s\n", what.c_str(), value.c_str());
        std::fflush(stdout);
    }
}

constexpr const char* usage =
    "take-picture TEMPLATE|game|game:PLATFORM|NAME@SERVER|room:NAME|match:MAP[,HERO]|crowd:MAP FILE.png [1920x1080] [TH] [seconds] "
    "[point X,Y] [press X,Y] [tap X,Y] [key NAME] [type TEXT] [fall SEAT] [put runes] [wait SECONDS] [later HOURS] [quality 0-2] "
    "[speak TH] [size 1440x1080] [on NODE] [off NODE] [show TEMPLATE] ...";

// A template, a match on a map or the map editor.
bool ShowContent(const std::string& what) {
    const std::size_t comma = std::min(what.find(','), what.size());
    if (what.starts_with("match:")) {
        preview::OpenScreen();
        preview::OpenOwnMatch(what.substr(6, comma - 6), 4, comma < what.size() ? what.substr(comma + 1) : "");
    } else if (what.starts_with("crowd:")) {
        preview::OpenScreen();
        preview::OpenOwnMatch(what.substr(6), 6, {}, "mode_ffa", true);
    } else if (what == "editor") {
        preview::OpenCatalogue();
        preview::OpenScreen();
        MapEditorInterface::Open();
    } else if (const auto* shown = Load<Template>(what)) {
        preview::Show(*shown);
    } else {
        return false;
    }
    return true;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::puts(usage);
        return 2;
    }
    preview::EnterCheckout();
    int width = 1920, height = 1080;
    if (count > 3) std::sscanf(arguments[3], "%dx%d", &width, &height);
    const std::string language = count > 4 && std::isupper(arguments[4][0]) ? arguments[4] : "";
    const int seconds = language.empty() ? 4 : 5;

    std::optional<NewGame> game;
    const std::string what = arguments[1];
    const auto edition = core::ValueOf<PlatformService::Platform>(what.starts_with("game:") ? what.substr(5) : "");
    if (what == "game" || edition) game.emplace("", "", edition, language);
    else if (what.starts_with("room:")) {
        OwnRoom::wanted = what.substr(5);
        game.emplace(OwnRoom::wanted, "", std::nullopt, language);
    } else if (const std::size_t at = what.find('@'); at != what.npos) {
        game.emplace(what.substr(0, at), what.substr(at + 1), std::nullopt, language);
    } else {
        Game::StartModules("build/content");
    }
    AddAssetFolder("content");
    if (!OpenPicture(width, height)) return 1;
    if (!game) {
        SetDataFolder(std::filesystem::temp_directory_path() / "take-picture");  // doesn't touch the player's own settings
        preview::OpenPackages();
        if (!language.empty() && !Speak(language)) {
            std::printf("there is no language %s\n", arguments[4]);
            return 1;
        }
        if (!ShowContent(what)) {
            std::printf("there is no template %s\n", arguments[1]);
            return 1;
        }
    }
    Run(count > seconds ? std::atof(arguments[seconds]) : 0.2);
    for (int i = seconds + 1; i + 1 < count; i += 2)
        if (!Act(arguments[i], arguments[i + 1])) {
            std::printf("cannot do: %s %s\n", arguments[i], arguments[i + 1]);
            return 2;
        }
    if (!std::strcmp(arguments[count - 1], "-")) FollowInput();
    return Save(preview::FromCaller(arguments[2]));
}
