// Walks through the game as a player does: by pressing what he sees, and back again. At every page it asks what he would see.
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
// Each line names what is pressed and the page that has to lie on top then; what follows further in begins there. From each page
// "back" leads to where it was opened, unless the line says otherwise:
//
//     over        the page before may be seen beside it
//     home        back leads to where the walk began
//     twice       what he sees first lies over a list of the same page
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
    bool Press(std::string_view name);  // as soon as it lies free; a fault when it never does
    void PressKey(engine::Key);
    bool Await(const std::string& page);  // the same, until he sees it
    void Rest(double seconds) { wait(seconds); }

    static std::set<std::string> SeenPages();  // of which he can read something

private:
    struct Line;
    bool Go(const std::vector<Line>&, std::size_t& at);
    bool Return(const std::set<std::string>& where);
    void Look(const Line&);
    bool Until(const std::function<bool()>&, double seconds);
    void Complain(const std::string&);

    std::function<void(double)> wait;
    std::vector<std::string> way;  // what was pressed to come here
    std::set<std::string> start;
};
