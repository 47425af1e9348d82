/*
 * Shows one block of the edited map and changes its entry. Init takes a copy of the entry; each
 * setter changes this copy and calls Refresh, which rebuilds the look and the marks from it. The
 * copy is therefore the truth and the scene merely its picture, and others read it through Data.
 * The marks for selection, start area and seat aren't part of the entry and are switched
 * separately.
 */
#include "mapeditor/MapEditorBlockObj.h"

#include <algorithm>

#include "engine/Scene.h"
#include "foundation/scene/GameObj.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/time/Timmer.h"
#include "gamedata/match/EnvironmentData.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockObj.h"
#include "match/board/BlockSetting.h"

namespace {

constexpr float turnStep = 30, wholeTurn = 360;  // degrees

}  // namespace

void MapEditorBlockObj::Init(BlockObj& b, const Map::BlockEditorData* entry) {
    block = &b;
    blockEditorData = entry ? *entry : Map::BlockEditorData{.ID = b.ID};
    // A new block, or an entry without a kind, gets the default kind.
    if (!blockEditorData.blockData) blockEditorData.blockData = BlockData::GetBlockData(BlockSetting::setting().BlockDefault);
    number->text = std::to_string(b.ID);
    for (engine::Node* mark : {selector.Get(), area.Get(), number->GetNode(), seat->GetNode()}) mark->SetActive(false);
    Refresh();
    b.look->RiseUp(0);
}

void MapEditorBlockObj::Refresh() {
    if (blockEditorData.blockData) block->look->SetStyle(*blockEditorData.blockData, blockEditorData.HighLevel);
    Show(true);  // so that empty blocks can be selected too
    // The old thing goes first, since each Refresh creates a new one and they would pile up.
    if (EnvObj) engine::Destroy(EnvObj.Get());
    engine::Template* original =
        blockEditorData.environmentData ? Store::Arena().GetEnvironment(*blockEditorData.environmentData) : nullptr;
    EnvObj = original ? Service::GameObj::Created(original->GetRoot(), block->look->StandPoint()) : nullptr;
    // -1 stands for no fixed rotation. A rotation of 0 is a fixed one and shows the mark too.
    const bool isTurned = EnvObj && blockEditorData.Rotate != -1;
    if (isTurned) EnvObj->SetLocalEuler({0, blockEditorData.Rotate, 0});
    rotated->SetActive(isTurned);
    optional->SetActive(blockEditorData.isRandom);
}

void MapEditorBlockObj::ShowCursor(bool isHere) { block->look->MarkArea(isHere ? blockstatus::ping : blockstatus::none); }
bool MapEditorBlockObj::IsEmpty() const { return blockEditorData.blockData && blockEditorData.blockData->BlockType == BlockType::Empty; }
void MapEditorBlockObj::Show(bool isShown) {
    if (engine::Node* body = block->look->StandPoint()) body->SetActive(isShown);
}

void MapEditorBlockObj::SetBlock(BlockData& type) {
    blockEditorData.blockData = &type;
    Refresh();
}

void MapEditorBlockObj::SetEnv(EnvironmentData* environment) {
    blockEditorData.environmentData = environment;
    // Rotation and chance belong to the thing and go with it. If another thing replaces it, they
    // are kept.
    if (!environment) {
        blockEditorData.Rotate = -1;
        blockEditorData.isRandom = false;
    }
    Refresh();
}

void MapEditorBlockObj::SetHight(std::int32_t level) {
    // Lowering a block at level 0 asks for -1 and leaves it at 0.
    blockEditorData.HighLevel = std::max(level, 0);
    Refresh();
}

void MapEditorBlockObj::SetRotate() {
    // Without a visible thing there is nothing to turn, even if the entry names one whose template
    // creates nothing.
    if (!EnvObj) return;
    float& turn = blockEditorData.Rotate;
    // Successive calls give -1, 0, 30, 60 and so on up to 360, then -1 again.
    turn = turn == -1 ? 0 : turn >= wholeTurn ? -1 : turn + turnStep;
    Refresh();
}

void MapEditorBlockObj::SetRandom() {
    // Can be switched on only where a thing stands; switching off works in any case.
    blockEditorData.isRandom = !blockEditorData.isRandom && blockEditorData.environmentData;
    Refresh();
}

void MapEditorBlockObj::OnPlayerColor(std::int32_t of) {
    const auto& colors = GameSetting::setting().ColorSeats;
    // With four colours, seats 0 to 3 show the mark, while -1 and 4 hide it.
    const bool isSomebodys = of >= 0 && std::size_t(of) < colors.size();
    seat->GetNode()->SetActive(isSomebodys);
    if (isSomebodys) seat->seat = colors[std::size_t(of)];
}

void MapEditorBlockObj::ShowArea() {
    area->SetActive(true);
    Service::Timmer::Wait(1, GetNode(), [this] { area->SetActive(false); });
}
