/*
 * Builds a reproducible world around one test: a temporary data folder, a device with its defaults
 * back, a fixed seed and a clock set by hand. The input methods turn a place into a pixel, push
 * events and run a frame, and the others that pass time also go through Frame(). Web calls either
 * reach the test's server function at once or queue in a list until the test answers them. Much of
 * this state is global to the engine, so the destructor puts it back for the next bench.
 */
#include "engine/Bench.h"

#include <stdlib.h>

#include <cmath>
#include <cstdio>
#include <ctime>
#include <stdexcept>

#include "core/Above.h"
#include "engine/Engine.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Job.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/SavedValues.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/draw/Window.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/Widget.h"

namespace engine {

Bench::Bench() {
    std::string made = (std::filesystem::temp_directory_path() / "zarnik-XXXXXX").string();
    // mkdtemp() replaces the six X in place, so from here on the string holds the real path.
    if (!mkdtemp(made.data())) throw std::runtime_error("cannot create a folder for this test: " + made);
    folder = made;
    ForgetSaved();
    SetDataFolder(folder);
    // Drops whatever replacements an earlier test left. The two functions after it report success
    // without opening anything on the desktop.
    engine::GetDevice() = {};
    engine::GetDevice().openAddress = [](const std::string&) { return true; };
    engine::GetDevice().openFolder = [](const std::filesystem::path&) { return true; };

    StartEngine();
    World::Get().Reset();
    OpenNothing(1280, 720);
    ResetInput();
    ResetPointer();
    SeedRandom(1);
    SetTime("2026-01-01 12:00:00");
    SetWebSender([this](const std::shared_ptr<WebCall::State>& call) {
        if (server) FinishWeb(call, server(call->request));
        else calls.push_back(call);
    });
    // Added last, so lines logged while the bench is being set up don't appear in TakeLog().
    listener = AddLogListener([this](LogLevel, const std::string& line) { log += line + '\n'; });
}

// Jobs end first, while the world still exists. The listener and the web sender capture this bench
// and must be gone before its members are.
Bench::~Bench() {
    WaitForJobs(30);
    World::Get().Reset();
    ForgetSaved();
    RemoveLogListener(listener);
    SetWebSender({});
    FreeWallClock();
    engine::GetDevice() = {};
    core::AnyAbove::SetAllBack();
    // With an error code remove_all() doesn't throw on a file error, which would end the program
    // inside a destructor.
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
}

void Bench::Frame(double seconds) {
    WaitForJobs(30);
    RunFrame(seconds);
}

void Bench::Run(double seconds, double step) {
    // The small addition keeps a quotient such as 149.9999999 from losing a frame. Run(0.05, 0.02)
    // makes two frames of 0.02 and one of 0.01.
    const int whole = int(std::floor(seconds / step + 1e-6));
    for (int i = 0; i < whole; ++i) Frame(step);
    if (const double rest = seconds - whole * step; rest > 1e-6) Frame(rest);
}

bool Bench::RunUntil(const std::function<bool()>& condition, double limit, double step) {
    // The condition is tested before the first frame and after each one, also after the last. A
    // limit of 1 with a step of 0.4 allows three frames.
    for (double left = limit; !condition(); left -= step) {
        if (left <= 0) return false;
        Frame(step);
    }
    return true;
}

void Bench::SetTime(std::string_view utc, std::int32_t localOffset) {
    std::tm time{};
    // Three values are enough: a date alone means midnight, because the other fields start at
    // zero.
    if (std::sscanf(std::string(utc).c_str(), "%d-%d-%d %d:%d:%d", &time.tm_year, &time.tm_mon, &time.tm_mday, &time.tm_hour, &time.tm_min,
                    &time.tm_sec) < 3)
        throw std::invalid_argument("not a time: " + std::string(utc));
    // A tm counts years from 1900 and months from 0, so 2026-12 becomes 126 and 11. timegm() reads
    // it as UTC, whatever the machine's time zone.
    time.tm_year -= 1900;
    time.tm_mon -= 1;
    SetWallClock(std::int64_t(timegm(&time)) * 1000, localOffset);
}

void Bench::SetDraws(std::vector<double> draws) { ScriptRandom(std::move(draws)); }
void Bench::SetScreenSize(int width, int height) { engine::SetScreenSize(width, height); }

Vec2 Bench::Find(Place place) const {
    if (place.node.empty()) return place.pixel;
    // "shop/buy" looks up "shop" and then "buy" below it. Without a slash the position is the
    // length, so the whole name is looked up.
    const std::size_t slash = std::min(place.node.find('/'), place.node.size());
    const Node* n = FindNode(place.node.substr(0, slash));
    if (n && slash < place.node.size()) n = n->FindBelow(place.node.substr(slash + 1));
    if (!n) throw std::invalid_argument("no active node is called " + std::string(place.node));
    const auto* widget = n->Get<Widget>();
    const Root* root = Root::Get();
    // Nodes inside a panel are located through the root's camera, others through the main camera.
    const Camera* camera = root && n->GetAbove<Panel>() ? root->camera.Get() : Camera::Main();
    if (!camera) throw std::logic_error("no camera shows " + n->GetPath());
    const Vec3 pixel = camera->ToScreen(widget ? widget->GetPoint(Side::Center) : n->GetPosition());
    return {pixel.x, pixel.y};
}

void Bench::Point(Place place) {
    PushInput({.kind = InputEvent::Kind::pointerMoved, .position = Find(place)});
    Frame();
}
void Bench::Press(Place place) {
    PushInput({.kind = InputEvent::Kind::pointerPressed, .position = Find(place)});
    Frame();
}
void Bench::Release() {
    PushInput({.kind = InputEvent::Kind::pointerReleased, .position = GetPointer()});
    Frame();
}
// Press and release fall into separate frames. The place is looked up once, so the node may vanish
// on the press.
void Bench::Tap(Place place) {
    Press(place);
    Release();
}
void Bench::Drag(Place from, Place to, double seconds) {
    // Both ends are fixed before the press; a target that moves during the drag isn't followed.
    const Vec2 start = Find(from), end = Find(to);
    Press(start);
    // 0.2 seconds give 12 moves, 14 frames with press and release. Even a drag of no duration
    // moves once, onto its end.
    const int steps = std::max(int(seconds / frame), 1);
    for (int i = 1; i <= steps; ++i) Point(start + (end - start) * (float(i) / float(steps)));
    Release();
}
void Bench::PressKey(Key key) {
    PushInput({.kind = InputEvent::Kind::keyPressed, .key = key});
    PushInput({.kind = InputEvent::Kind::keyReleased, .key = key});
    Frame();
}
void Bench::Type(std::string_view text) {
    PushInput({.kind = InputEvent::Kind::text, .text = std::string(text)});
    Frame();
}

void Bench::DropCancelled() {
    std::erase_if(calls, [](const auto& call) { return call->isDone; });
}
void Bench::SetServer(std::function<WebAnswer(const WebRequest&)> answer) {
    server = std::move(answer);
    DropCancelled();
    // The list is emptied first: a call made during an answer goes to the new server and doesn't
    // disturb this loop.
    for (const auto& call : std::exchange(calls, {})) FinishWeb(call, server(call->request));
}
bool Bench::Answer(std::string_view part, WebAnswer answer) {
    DropCancelled();
    for (auto call = calls.begin(); call != calls.end(); ++call) {
        // Any part of the address matches, and new calls are appended, so the first match is the
        // oldest.
        if ((*call)->request.address.find(part) == std::string::npos) continue;
        FinishWeb(*call, std::move(answer));
        calls.erase(call);
        return true;
    }
    return false;
}

std::string Bench::TakeLog() { return std::exchange(log, {}); }

}  // namespace engine
