// What pages ask of the rest of the game: the ways out of an error, the player's record. src/app/Game.cpp fills it in at
// start-up; as it stands nothing happens, so that every screen also opens alone, for tests and pictures.
//
//     Outside::Get().RestartGame = GameUtility::RestartGame;
#pragma once
#include <functional>
#include <string_view>

struct Outside {
    static Outside& Get();

    // The player's record. Asked at every close, so this does nothing when nothing has changed.
    std::function<void()> saveRecord = [] {};

    // Pages make no sound before the main menu is there.
    std::function<bool()> isMainMenuReady = [] { return true; };

    // Ways out of an error.
    std::function<void()> SolfRefresh = [] {}, HardRefresh = [] {}, LogoutExit = [] {}, RestartGame = [] {}, QuitGame = [] {};
    std::function<void()> ExitRoom = [] {};  // and load the first scene again
    std::function<void()> LoadFirstScene = [] {};
    std::function<void(std::string_view group, std::string_view type, std::string_view errorCase)> reportError = [](auto, auto, auto) {};

    // In a match: two fingers are zooming, so nothing is dragged.
    std::function<bool()> isZooming = [] { return false; };
};
