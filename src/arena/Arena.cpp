/*
 * Finds the nodes on which figures and effects are placed, for a running match as well as for a
 * map in the editor. Place hangs its bare nodes under Root, and the remaining functions answer for
 * terrain and camera.
 */
#include "arena/Arena.h"

#include "arena/camera/CameraView.h"
#include "engine/Scene.h"
#include "gamedata/match/MapDisplayData.h"
#include "match/ArenaManager.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/board/BlockObj.h"
#include "match/room/PlayingRoom.h"

engine::Node* Arena::Root() {
    if (ArenaManager::Instant) return ArenaManager::Instant->GetNode();
    const BlockManager* drawn = BlockAreaSystem::Board();  // a map that is being drawn has no match
    return drawn && drawn->isEditor ? drawn->GetNode() : nullptr;
}

// A block without a figure still has a place: a bare node at its coordinates.
engine::Node* Arena::Place(const BlockObj& block) {
    if (engine::Node* shown = block.look->StandPoint()) return shown;
    const std::string name = "block " + std::to_string(block.ID);
    engine::Node* root = Root();
    // The ID in the name makes the node reusable: block 7 gets "block 7" once, and later calls
    // find it again.
    if (engine::Node* known = root ? root->FindChild(name) : nullptr) return known;
    engine::Node* place = engine::CreateNode(name, root);
    place->SetPosition({block.place.x, 0, block.place.y});
    return place;
}

std::size_t Arena::Terrain() {
    const MapDisplayData* map = PlayingRoom::RoomMap::MapDisplayData();
    // Terrains count from 1, the result from 0: 3 becomes 2. A terrain of 0 is raised to 1 first,
    // as subtracting from it would wrap around.
    return map ? std::size_t(std::max(1, int(map->MapTerrain))) - 1 : 0;
}

void Arena::SheckCamera() {
    if (CameraView* view = CameraView::instance()) view->OnSheckCamera();
}
