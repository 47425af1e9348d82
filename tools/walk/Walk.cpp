/*
 * Finds buttons by name, presses them at their centre through the input queue, and judges from the
 * drawn widgets which pages a player can see. Follow turns a text route into lines; Go handles one
 * line and calls itself for the indented ones, then Return checks that escape restored the earlier
 * set of pages. Press, Await and Go wait through Until, which lets the game run in small steps.
 * Problems are collected in `faults`, each with the buttons pressed on the way there.
 */
#include "walk/Walk.h"

#include <chrono>
#include <optional>
#include <sstream>
#include <tuple>

#include "engine/Scene.h"
#include "engine/draw/Window.h"
#include "engine/widgets/Backdrop.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/inside/Pick.h"
#include "engine/widgets/inside/WidgetTree.h"
#include "ui/Page.h"

using namespace engine;

// One line of a route. Two spaces of indentation make one level of depth: "  code  JoinRoomPage
// over" has depth 1, press "code", page "JoinRoomPage" and isOver set.
struct Walk::Line {
    std::size_t depth = 0;
    std::string press, page;
    bool isOver = false, isHome = false, isStaying = false, isTwice = false;
};

namespace {

constexpr float readable = 0.4f;  // of its alpha
constexpr double patience = 20;   // seconds

// Empty if there is no node or no page above it.
std::string PageOf(const Node* node) {
    const auto* page = node ? node->GetAbove<Page>() : nullptr;
    return page ? page->GetNode()->name : "";
}

// Only the centre counts: a widget whose centre is off the screen or cut off by its panel has no
// pixel, even if an edge of it still shows.
std::optional<Vec2> PixelOf(const Widget& widget) {
    const Vec3 pixel = Root::Get()->camera->ToScreen(widget.GetPoint(Side::Center));
    const bool isOnScreen = pixel.x > 0 && pixel.y > 0 && pixel.x < float(GetScreenWidth()) && pixel.y < float(GetScreenHeight());
    return isOnScreen && widget.GetPanel() && widget.GetPanel()->IsVisibleAt(widget.GetPoint(Side::Center))
               ? std::optional(Vec2{pixel.x, pixel.y})
               : std::nullopt;
}

const Node* HitAt(const Widget& widget) {
    const auto pixel = PixelOf(widget);
    return pixel ? PickAt(*pixel).node.Get() : nullptr;
}

// The last part must be the node's own name, while the parts before it may be any ancestors, near
// or far. "SettingsMenuPage/leave" thus finds "leave" however deep it lies in that page.
bool IsNamed(const Node* node, std::string_view path) {
    const std::size_t slash = path.rfind('/');
    if (slash == path.npos) return node->name == path;
    if (node->name != path.substr(slash + 1)) return false;
    for (const Node* above = node->GetParent(); above; above = above->GetParent())
        if (IsNamed(above, path.substr(0, slash))) return true;
    return false;
}

// An uncovered point of it, where a finger would press.
std::optional<Vec2> FindFree(std::string_view name) {
    // Several pages may have a button of the same name, such as "more". The hit test skips those
    // that something covers, so the first one that a finger would really reach is taken. The name
    // may also be that of the collider's parent.
    for (const auto* collider : FindAll<Collider>()) {
        const Node* node = collider->GetNode();
        const auto* widget = node->Get<Widget>();
        if (!widget || !node->GetAbove<Panel>() || !(IsNamed(node, name) || (node->GetParent() && IsNamed(node->GetParent(), name))))
            continue;
        const auto* button = node->Get<Button>();
        if ((!button || button->isEnabled) && HitAt(*widget) == node) return PixelOf(*widget);
    }
    return std::nullopt;
}

// A visible widget. Those with a larger `place` are drawn above it.
struct Shown {
    const Widget* widget;
    // Compared from left to right: sorting layer, panel order, panel index, widget depth, item
    // index. A widget of depth 1 in a higher layer is therefore above one of depth 50 in a lower
    // layer.
    std::tuple<std::int32_t, std::int32_t, std::size_t, std::int32_t, std::uint32_t> place;
    float alpha;
};

// The tree is updated first, so that the items and their inherited alpha fit the current frame.
// Alphas multiply: 0.5 from above and 0.7 of its own give 0.35, which is too faint to be listed.
std::vector<Shown> AllShown() {
    WidgetTree& tree = WidgetTree::Get();
    tree.Update();
    tree.PassAlphaDown();
    std::vector<Shown> all;
    const auto& panels = tree.GetPanels();
    for (std::size_t i = 0; i < panels.size(); ++i) {
        const Panel& panel = *panels[i].panel;
        if (!panel.IsSeenBy(*Root::Get()->camera)) continue;
        for (const std::uint32_t item : panels[i].items) {
            const auto& [widget, drawnBy, above, alphaAbove] = tree.GetItems()[item];
            const float alpha = alphaAbove * widget->color.a;
            if (alpha >= readable) all.push_back({widget, {panel.GetSortingLayerIndex(), panel.GetOrder(), i, widget->depth, item}, alpha});
        }
    }
    return all;
}

// Only filled images and pieces that are almost opaque hide what is below; text never does. A
// dimming layer with alpha 0.8 leaves the page under it visible. The point is turned into the
// cover's own space, where its rectangle is defined.
bool Hides(const Shown& cover, Vec3 point) {
    constexpr float whole = 0.95f;
    const auto* image = dynamic_cast<const Image*>(cover.widget);
    const bool isFilled = image ? image->texture || image->GetNode()->Get<Backdrop>() : dynamic_cast<const Piece*>(cover.widget) != nullptr;
    if (!isFilled || cover.alpha < whole) return false;
    const Vec3 at = cover.widget->GetNode()->ToLocal(point);
    return cover.widget->GetRect().Contains({at.x, at.y}) && cover.widget->GetPanel()->IsVisibleAt(point);
}

// Frames and news, which count as part of the page that they surround.
bool IsAround(const std::string& page) {
    // These names never appear in SeenPages, so a route can't wait for one of them.
    return page.empty() || page == "ResourcePage" || page == "NavigationContainer" || page == "PopupNotificationPages" ||
           page == "TurnAlertPage" || page.starts_with("Loading");
}

}  // namespace

// One readable label with an uncovered centre is enough for its page to count as seen. A page
// without text is never reported.
std::set<std::string> Walk::SeenPages() {
    const std::vector<Shown> all = AllShown();
    std::set<std::string> seen;
    for (const Shown& each : all) {
        const auto* label = dynamic_cast<const Label*>(each.widget);
        if (!label || label->text.empty() || !PixelOf(*label)) continue;
        const std::string page = PageOf(label->GetNode());
        if (IsAround(page) || seen.contains(page)) continue;
        const Vec3 point = label->GetPoint(Side::Center);
        const bool isHidden = std::ranges::any_of(all, [&](const Shown& other) { return other.place > each.place && Hides(other, point); });
        if (!isHidden) seen.insert(page);
    }
    return seen;
}

// ---- input

// Servers run in real time, even if the game runs faster.
bool Walk::Until(const std::function<bool()>& test, double seconds) {
    // Gives up only when both the game's time and real time have run out. If 20 seconds of the
    // game pass in 2 real ones, it goes on testing until 20 real seconds are over. The test comes
    // before the first wait, so a condition that already holds costs nothing.
    for (const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds); !test(); seconds -= 0.1) {
        if (seconds <= 0 && std::chrono::steady_clock::now() > end) return false;
        wait(0.1);
    }
    return true;
}

bool Walk::Press(std::string_view name) {
    std::optional<Vec2> place;
    if (!Until([&] { return (place = FindFree(name)).has_value(); }, patience)) {
        Complain(std::string(name) + " can't be pressed");
        return false;
    }
    wait(0.3);  // it may still be moving
    place = FindFree(name);
    // It was covered or went away during the pause, so the search starts again with full patience.
    if (!place) return Press(name);
    // The game runs between press and release, so that it meets them one after the other.
    for (const auto kind : {InputEvent::Kind::pointerPressed, InputEvent::Kind::pointerReleased}) {
        PushInput({.kind = kind, .position = *place});
        wait(0.05);
    }
    return true;
}

// Has more patience than Go, for steps that load a whole scene. It doesn't check the page with
// Look.
bool Walk::Await(const std::string& page) {
    constexpr double loading = 60;
    if (!Until([&] { return SeenPages().contains(page); }, loading)) {
        Complain(page + " is not seen");
        return false;
    }
    wait(2);  // all has settled
    if (arrived) arrived(page);
    return true;
}

void Walk::PressKey(Key key) {
    for (const auto kind : {InputEvent::Kind::keyPressed, InputEvent::Kind::keyReleased}) PushInput({.kind = kind, .key = key});
    wait(0.05);
}

// ---- route

void Walk::Complain(const std::string& what) {
    // Gives "friend > more: ShopPage is not seen", for example. Outside of Follow the way is
    // empty, and the text starts with the colon.
    std::string told;
    for (const std::string& press : way) told += (told.empty() ? "" : " > ") + press;
    faults.push_back(told + ": " + what);
}

void Walk::Follow(std::string_view ways) {
    std::vector<Line> lines;
    std::string text;
    for (std::istringstream all{std::string(ways)}; std::getline(all, text);) {
        Line line{.depth = std::min(text.find_first_not_of(' '), text.size()) / 2};
        std::istringstream words(text);
        // Skips lines with fewer than two words, such as the empty first line of a raw string.
        if (!(words >> line.press >> line.page)) continue;
        for (std::string word; words >> word;) {
            line.isOver |= word == "over";
            line.isHome |= word == "home";
            line.isStaying |= word == "stays";
            line.isTwice |= word == "twice";
        }
        lines.push_back(line);
    }
    // The pages seen now are what "home" and the recovery after a fault must lead back to, so the
    // starting screen has to be visible before Follow is called.
    start = SeenPages();
    for (std::size_t at = 0; at < lines.size();)
        if (!Go(lines, at)) {
            while (at < lines.size() && lines[at].depth > 0) ++at;  // continues with the next line that starts from the first page
            way.clear();
            // Go stopped somewhere along the way, so escape is pressed until the first pages are
            // back, at most ten times. If they don't return, the rest of the route is dropped, as
            // its lines would start from the wrong page.
            for (int tries = 0; tries < 10 && SeenPages() != start; ++tries) {
                PressKey(Key::escape);
                wait(1);
            }
            if (SeenPages() != start) return Complain("there is no way back");
        }
}

// One line, and all lines that start from its page.
bool Walk::Go(const std::vector<Line>& lines, std::size_t& at) {
    // Moves `at` on before anything can fail, so Follow never repeats a failed line and the loop
    // below begins with the first indented one.
    const Line& line = lines[at++];
    const std::set<std::string> before = SeenPages();
    way.push_back(line.press);
    if (!Press(line.press)) return false;
    if (!Until([&] { return SeenPages().contains(line.page); }, patience)) {
        Complain(line.page + " is not seen");
        return false;
    }
    wait(1);  // all has settled
    Look(line);
    if (arrived) arrived(line.page);
    // Each of these lines must lead back here before the next one begins. A failure ends all
    // levels at once and leaves `way` as it is; Follow clears it.
    while (at < lines.size() && lines[at].depth > line.depth)
        if (!Go(lines, at)) return false;
    if (!line.isStaying) {
        if (line.isTwice) {
            PressKey(Key::escape);
            wait(1);
        }
        PressKey(Key::escape);
        if (!Return(line.isHome ? start : before)) return false;
    }
    way.pop_back();
    return true;
}

// The sets must be equal: a page too many is as much a fault as a missing one.
bool Walk::Return(const std::set<std::string>& where) {
    if (Until([&] { return SeenPages() == where; }, 5)) {
        wait(0.5);
        return true;
    }
    std::string seen;
    for (const std::string& page : SeenPages()) seen += ' ' + page;
    Complain("back leads to" + seen);
    return false;
}

// Adds faults but doesn't stop the walk. Other pages may be readable only if the line says "over",
// but even then none may cover the centre of this page's buttons.
void Walk::Look(const Line& line) {
    for (const std::string& page : SeenPages())
        if (page != line.page && !line.isOver) Complain(page + " shines through");
    for (const Button* button : FindAll<Button>()) {
        const auto* widget = button->GetNode()->Get<Widget>();
        if (!widget || PageOf(button->GetNode()) != line.page || widget->GetFinalAlpha() < readable) continue;
        const Node* hit = HitAt(*widget);
        // Frames count as covers here, though SeenPages ignores them. Without a hit, the centre is
        // out of view or nothing there can be picked, which is no fault.
        if (hit && PageOf(hit) != line.page) Complain(button->GetNode()->GetPath() + " lies below " + hit->GetPath());
    }
}
