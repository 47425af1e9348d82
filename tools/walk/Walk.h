// Walks through the game as a player does: by pressing visible buttons, and back again. On every page, it checks what is visible.
//
//     Walk walk([&](double seconds) { bench.Run(seconds); });
//     walk.arrived = [](const std::string& page) { ... };                    // takes a picture of it
//     walk.Follow(R"(
//     heroes  CharacterPalettePage
//       card  CustomCharacterPage
//     shop  ShopPage
//     )");
//     for (const std::string& fault : walk.faults) ...
//
// Each line names a button and the page that must be on top after it is pressed; indented lines below it start from that page.
// "Back" leads from each page to where it was opened, unless the line says otherwise:
//
//     over        the previous page may be visible beside it
//     home        back leads to where the walk began
//     twice       its first view covers a list on the same page
//     stays       there is nothing to go back from
#pragma once
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/input/Input.h"
#include "engine/Math.h"

class Walk {
public:
    explicit Walk(std::function<void(double seconds)> w) : wait(std::move(w)) {}

    std::function<void(const std::string& page)> arrived;
    std::vector<std::string> faults;

    void Follow(std::string_view ways);
    bool Press(std::string_view name);  // as soon as nothing covers it; a fault if that never happens
    void PressKey(engine::Key);
    bool Await(const std::string& page);  // waits until it is visible; a fault if it never is
    void Rest(double seconds) { wait(seconds); }

    static std::set<std::string> SeenPages();  // of which some text is readable

private:
    struct Line;
    bool Go(const std::vector<Line>&, std::size_t& at);
    bool Return(const std::set<std::string>& where);
    void Look(const Line&);
    bool Until(const std::function<bool()>&, double seconds);
    void Complain(const std::string&);

    std::function<void(double)> wait;
    std::vector<std::string> way;  // the buttons pressed so far
    std::set<std::string> start;
};
