/*
 * Tells a player made of text lines where to tap and when. PlaceOf turns coordinates, the path of
 * a node or the word "marked" into pixels; IsMyMove and WhatShines ask the running match or
 * lesson. What cannot be found gives an empty answer or false, so a caller can ask again later.
 */
#include "preview/Places.h"

#include <cstdio>

#include "arena/Arena.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Root.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockObj.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "screens/hud/console/ConsoleManager.h"
#include "tutorial/TutorialManager.h"

using namespace engine;

namespace preview {
namespace {

// Picks one at random, so two calls may give different blocks. The player's own block does not
// count.
const Node* MarkedBlock() {
    Blocks marked;
    for (BlockObj* block : BlockAreaSystem::All())
        if (block->BlockStatusData.isCanSelect && PlayingData::player && block != PlayingData::player->block()) marked.push_back(block);
    return marked.empty() ? nullptr : Arena::Place(*marked[std::size_t(RandomWhole(0, std::int32_t(marked.size())))]);
}

// "dig/button" looks for the node "dig" and then for "button" below it; without a slash the whole
// text is one name.
const Node* Find(const std::string& path) {
    const std::size_t slash = std::min(path.find('/'), path.size());
    const Node* node = FindNode(path.substr(0, slash));
    return node && slash < path.size() ? node->FindBelow(path.substr(slash + 1)) : node;
}

}  // namespace

std::optional<Vec2> PlaceOf(const std::string& name) {
    Vec2 place;
    if (std::sscanf(name.c_str(), "%f,%f", &place.x, &place.y) == 2) return place;
    const Node* node = name == "marked" ? MarkedBlock() : Find(name);
    // Parts below a Panel are drawn by the camera of the Root and all others by the main camera;
    // the wrong one would give another pixel.
    const Camera* camera = node && node->GetAbove<Panel>() ? Root::Get()->camera.Get() : Camera::Main();
    if (!node || !camera) return std::nullopt;
    const Vec3 pixel = camera->ToScreen(node->GetPosition());
    return Vec2{pixel.x, pixel.y};
}

bool IsMyMove() {
    const TurnBaseManager* turn = TurnBaseManager::Get();
    if (!turn || !ConsoleManager::Instant) return false;
    const bool isStep = turn->ThisTurnState() == TurnState::Walk || turn->ThisTurnState() == TurnState::TakeAction;
    // The end of the match counts as well, or a caller waiting for its move would never get an
    // answer.
    return turn->IsGameOver() || (isStep && ConsoleManager::Instant->isCanAction());
}

std::optional<Vec2> WhatShines(const std::string& step) {
    const TutorialManager* lesson = TutorialManager::Instant.Get();
    if (!lesson || lesson->ThisSequence() == step) return std::nullopt;
    const Node* node = lesson->WhatShines();
    // While nothing shines, the answer is a point in the lower left corner, because an empty one
    // means that the lesson is over or has reached the step.
    if (!node) return Vec2{1, 1};
    const Vec3 pixel = Root::Get()->camera->ToScreen(node->GetPosition());
    return Vec2{pixel.x, pixel.y};
}

}  // namespace preview
