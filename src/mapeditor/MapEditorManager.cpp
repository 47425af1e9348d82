/*
 * Builds an editable board from a map, keeps track of the selected blocks and turns the edits back
 * into map data. LoadMap() starts the build, and GenFinish(), which the board calls when it is
 * done, gives the blocks their handles and links clicks to the selection. From then on the handles
 * hold the edits of the blocks, and the block list in m_map is out of date until mapcompleted()
 * collects it again. The start rules are changed in m_map directly. Unsaved changes are found by
 * comparing the map's JSON with the text kept by NoteSaved().
 */
#include "mapeditor/MapEditorManager.h"

#include <algorithm>

#include "engine/Scene.h"
#include "engine/input/Input.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/TextEntry.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "match/board/BlockAreaSystem.h"

void MapEditorManager::LoadMap(Map::MapData map, std::function<void()> built) {
    CloseMap();
    m_map = std::move(map);
    onBuilt = std::move(built);
    isViewBlockID = false;
    isEmptyShown = true;
    const engine::Vec2 size = BlockManager::blockSize();
    // The board is 2 * min(X, Y) - 1 rows high: a map of 5 by 7 needs the width of 5 blocks and
    // the height of 9.
    Camera->ShowBoard({size.x * float(m_map.information.X), size.y * float(2 * std::min(m_map.information.X, m_map.information.Y) - 1)});
    board = engine::CreateNode("Board", GetNode())->Add<BlockManager>();
    board->isEditor = true;
    // The board gets a copy, so later changes of m_map do not reach the data that it was built
    // from.
    board->Init(std::make_shared<const Map::MapData>(m_map), engine::Bound(this, [this] { GenFinish(); }));
}

// A block without a stand point or without a made handle is skipped, so `blocks` can be shorter
// than the board's own list.
void MapEditorManager::GenFinish() {
    for (BlockObj* block : board->blocks()) {
        engine::Node* at = block->look->StandPoint();
        engine::Node* made = at && pSelect ? Service::GameObj::Created(pSelect->GetRoot(), at->GetParent()) : nullptr;
        auto* handle = made ? made->Get<MapEditorBlockObj>() : nullptr;
        if (!handle) continue;
        handle->Init(*block, m_map.FindBlockEdit(block->ID));
        blocks.emplace_back(handle);
        block->EventOnClick.Add("editor", engine::Bound(handle, [this, handle](const Service::Formula&) {
                                    if (engine::IsDragged()) return;  // the player is moving the view
                                    Sound::Play(Sound::Playlist().sfx_select);
                                    handle->OnSelect(!handle->isSelect());
                                    Selected();
                                }));
    }
    UpdateBorn();
    // Has to follow the loop: the text is taken from the handles, and noted earlier it would lack
    // their data, so a map just opened would count as changed.
    NoteSaved();
    // onBuilt is emptied before the call, so the callback runs once and may set a new one without
    // losing it.
    if (const auto built = std::exchange(onBuilt, {})) built();
}

// The handles go before Selected() calls the page, which then finds nothing selected and IsOpen()
// false. LoadMap() also comes here when no board is open.
void MapEditorManager::CloseMap() {
    blocks.clear();
    cursor.reset();
    BlockAreaSystem::Init(nullptr);
    if (board) engine::Destroy(board->GetNode());
    board = nullptr;
    Selected();
}

// Returns m_map itself, not a copy: the next call rebuilds the list that the caller is looking at.
const Map::MapData& MapEditorManager::mapcompleted() {
    m_map.BlockEditorDatas.clear();
    for (const MapEditorBlockObj* each : Blocks()) m_map.BlockEditorDatas.push_back(each->Data());
    return m_map;
}

void MapEditorManager::NoteSaved() { saved = mapcompleted().PassToData().PassToJson(); }
// Whole texts are compared, so an edit that is taken back by hand no longer counts as a change.
bool MapEditorManager::IsChanged() { return IsOpen() && saved != mapcompleted().PassToData().PassToJson(); }

// ---- selection

std::vector<MapEditorBlockObj*> MapEditorManager::Blocks() const {
    std::vector<MapEditorBlockObj*> all;
    for (const auto& each : blocks)
        if (each) all.push_back(each.Get());
    return all;
}
std::vector<MapEditorBlockObj*> MapEditorManager::GetBlockSelects() const {
    std::vector<MapEditorBlockObj*> chosen = Blocks();
    std::erase_if(chosen, [](const auto* each) { return !each->isSelect(); });
    return chosen;
}
void MapEditorManager::SelectAll(bool isSelected) {
    for (MapEditorBlockObj* each : Blocks()) each->OnSelect(isSelected);
    Selected();
}

// ---- start rules

void MapEditorManager::SetBorn(std::int32_t seat, std::int32_t block) {
    // Keeps one entry for each seat: with {1, 40} present, SetBorn(1, 52) changes it to {1, 52},
    // while SetBorn(2, 52) adds an entry. Nothing is drawn until UpdateBorn().
    auto& positions = m_map.born.Positions;
    const auto found = std::ranges::find(positions, seat, &Map::PositionsData::Seat);
    if (found != positions.end()) found->Position = block;
    else positions.push_back({seat, block});
}

void MapEditorManager::UpdateBorn() {
    // Comes before the test of the type, or the colors would stay when the rule changes from fixed
    // positions to another.
    for (MapEditorBlockObj* each : Blocks()) each->OnPlayerColor(-1);
    if (m_map.born.bornType != Map::BornType::FixPosition) return;
    const auto all = Blocks();
    for (const Map::PositionsData& start : m_map.born.Positions) {
        const auto at = std::ranges::find(all, start.Position, [](const auto* each) { return each->Data().ID; });
        // A start whose block has no handle stays in the data and is just not drawn.
        if (at == all.end()) continue;
        (*at)->OnPlayerColor(start.Seat);
        const ::Blocks around = BlockAreaSystem::Around((*at)->Block(), -1, m_map.born.AreaValue);
        for (MapEditorBlockObj* each : all)
            if (std::ranges::count(around, &each->Block()) > 0) each->ShowArea();
    }
}

bool MapEditorManager::OnOpenBlockIDs() {
    // Hiding takes all blocks, because the selection may have changed since the numbers were
    // shown.
    const auto shown = isViewBlockID ? Blocks() : GetBlockSelects();
    if (shown.empty()) return false;
    isViewBlockID = !isViewBlockID;
    for (const MapEditorBlockObj* each : shown) each->number->GetNode()->SetActive(isViewBlockID);
    return true;
}

// ---- keys

void MapEditorManager::Step() {
    // Letters typed into a text field must not move the cursor or select blocks.
    if (!blocks.empty() && !engine::TextEntry::Selected()) ChooseWithKeys();
}

// W, A, S and D move the cursor, X selects, Ctrl or Shift with A selects all. Shift shows or hides empty blocks.
void MapEditorManager::ChooseWithKeys() {
    if (engine::IsKeyPressed(engine::Key::shift)) {
        isEmptyShown = !isEmptyShown;
        for (MapEditorBlockObj* each : Blocks())
            if (each->IsEmpty()) each->Show(isEmptyShown);
    }
    const bool isAll = engine::IsKeyHeld(engine::Key::control) || engine::IsKeyHeld(engine::Key::shift);
    // Returns at once, or the same A would also move the cursor to the left.
    if (isAll && engine::IsKeyPressed(engine::Key::a)) return SelectAll(true);
    constexpr std::pair<engine::Key, engine::Vec2> ways[] = {
        {engine::Key::a, {-1, 0}}, {engine::Key::d, {1, 0}}, {engine::Key::w, {0, 1}}, {engine::Key::s, {0, -1}}};
    for (const auto& [key, way] : ways)
        if (engine::IsKeyPressed(key)) MoveCursor(way);
    if (engine::IsKeyPressed(engine::Key::x) && cursor && blocks[*cursor]) blocks[*cursor]->Block().Click();
}

// Moves the cursor to the nearest block in that direction. The first key press only shows the cursor.
void MapEditorManager::MoveCursor(engine::Vec2 way) {
    const auto all = Blocks();
    const std::size_t before = cursor.value_or(0);
    std::size_t found = before;
    float nearest = 1e9f;
    for (std::size_t i = 0; cursor && i < all.size(); ++i) {
        const engine::Vec2 to = all[i]->Block().place - all[before]->Block().place;
        const float along = to.x * way.x + to.y * way.y, aside = std::abs(to.x * way.y) + std::abs(to.y * way.x);
        // Distance to the side counts double. To the right of (0, 0), a block at (1, 0.5) scores 1
        // + 2 * 0.5 = 2 and loses to one at (1.8, 0) with 1.8. The current block has `along` 0 and
        // is passed over; if no other qualifies, the cursor stays.
        if (along <= 0.1f || along + 2 * aside >= nearest) continue;
        nearest = along + 2 * aside;
        found = i;
    }
    // Hidden first, then shown: if the cursor stays, both calls reach the same block, which must
    // end up marked.
    all[before]->ShowCursor(false);
    all[found]->ShowCursor(true);
    cursor = found;
    const engine::Vec2 place = all[found]->Block().place;
    Camera->Follow({place.x, 0, place.y});
}
