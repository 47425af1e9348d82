// The hand-driven clock: runs the whole game without window, network or real time. Tests of the game start with one.
//
//     engine::Bench bench;                       // an empty scene, a fresh data folder, noon on 1 January 2026
//     bench.SetServer([](const WebRequest& r) { return WebAnswer{.status = 200, .bytes = "[]"}; });
//     bench.Run(2.5);                            // seconds, in steps of 1/60
//     EXPECT_TRUE(bench.RunUntil([&] { return page->isReady; }));
//     bench.GetDevice().language = [] { return std::string("zh-CN"); };
//
// Its destructor resets every core::Above. Other static variables of the game are not reset: a test does that itself, or
// runs in a process of its own.
#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Device.h"
#include "engine/Web.h"
#include "engine/input/Input.h"

namespace engine {

class Bench {
public:
    Bench();
    ~Bench();
    Bench(const Bench&) = delete;

    // Time. Started jobs end before the next frame, so that every run is the same.
    static constexpr double frame = 1.0 / 60;
    void Frame(double seconds = frame);
    void Run(double seconds, double step = frame);
    bool RunUntil(const std::function<bool()>& condition, double limit = 30, double step = frame);
    void SetTime(std::string_view utc, std::int32_t localOffset = 0);  // "2026-12-24 18:00:00"; advances with the frames

    // The next random draws, each in [0, 1); after them the generator continues.
    void SetDraws(std::vector<double>);

    void SetScreenSize(int width, int height);

    // The player's input. A place is a pixel from the bottom left, or the centre of an active node: "ok", "shop/buy".
    struct Place {
        Place(Vec2 p) : pixel(p) {}
        Place(std::string_view n) : node(n) {}
        Place(const char* n) : node(n) {}
        Vec2 pixel;
        std::string_view node;
    };
    void Point(Place);            // without pressing; one frame
    void Press(Place);            // holds down; one frame
    void Release();               // one frame
    void Tap(Place);
    void Drag(Place from, Place to, double seconds = 0.2);
    void PressKey(Key);           // and lets go; one frame
    void Type(std::string_view);  // into the selected text entry
    Device& GetDevice() { return engine::GetDevice(); }
    std::filesystem::path GetFolder() const { return folder; }  // where this game keeps its files

    // Web calls wait here until they are answered.
    void SetServer(std::function<WebAnswer(const WebRequest&)>);  // answers all from now on
    bool Answer(std::string_view partOfAddress, WebAnswer);       // the oldest open call of that address

    // What was logged since the last call, a line each.
    std::string TakeLog();

private:
    void DropCancelled();
    Vec2 Find(Place) const;

    std::filesystem::path folder;
    std::string log;
    std::uint32_t listener;
    std::vector<std::shared_ptr<WebCall::State>> calls;
    std::function<WebAnswer(const WebRequest&)> server;
};

}  // namespace engine
