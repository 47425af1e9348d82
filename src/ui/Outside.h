// What the page system asks of the rest of the game. src/app fills it in at start-up; as it stands, every screen also
// opens alone, for tests and pictures.
//
//     Outside::Get().saveRecord = [] { Bucket::UserData::Save(false); };
#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

struct Outside {
    static Outside& Get();

    // Texts of the game in the player's language. A key without texts reads as itself.
    struct Text {
        std::string Name, Description;
        std::map<std::string, engine::Color> TextColors;  // words to colour
    };
    using Values = std::vector<std::string>;  // for the places that a text leaves open
    std::function<Text(std::string_view key, const Values&)> readText = [](std::string_view key, const Values&) { return Text{std::string(key), std::string(key), {}}; };
    Text Read(std::string_view key, const Values& values = {}) const { return readText(key, values); }

    // Sounds, by their names in the playlist: "sfx_click".
    std::function<void(std::string_view sound)> playSound = [](std::string_view) {};
    std::function<bool()> isMainMenuReady = [] { return true; };   // no page sounds before
    std::function<bool()> isCurtainShown = [] { return false; };   // and none behind the loading curtain

    // The player's record. Asked at every close, so this does nothing when nothing has changed.
    std::function<void()> saveRecord = [] {};

    // Ways out of an error.
    std::function<void()> SolfRefresh = [] {}, HardRefresh = [] {}, LogoutExit = [] {}, RestartGame = [] {}, QuitGame = [] {};
    std::function<void()> ExitRoom = [] {};        // and load the first scene again
    std::function<void()> LoadFirstScene = [] {};
    std::function<bool()> isIgnoreAlertChangeDevice = [] { return false; };
    std::function<void(std::string_view group, std::string_view type, std::string_view errorCase)> reportError = [](auto, auto, auto) {};

    // In a match: two fingers are zooming, so nothing is dragged.
    std::function<bool()> isZooming = [] { return false; };
};
