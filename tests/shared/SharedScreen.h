// What screens share, on the game's own tables and content, with a player who is signed in.
#pragma once
#include "hud/HudBench.h"
#include "player/SamplePlayer.h"
#include "player/tools/AllTools.h"

struct SharedScreen : testing::Test, HudBench {
    SamplePlayer sample;
    std::string story;

    std::string Story() { return std::exchange(story, {}); }
    std::function<void()> Note(const std::string& word) {
        return [this, word] { story += word + ' '; };
    }
};
