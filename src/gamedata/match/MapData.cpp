/*
 * Turns the text of an island into a MapData and back. Push chooses between two readers, sorts the
 * blocks and rejects impossible sizes. PassToData writes the entries that ReadJson reads, so a new
 * entry belongs in both. LoadMap finds a text by name, calls Push and keeps the result. Blocks and
 * environments are looked up while reading, so their tables must be loaded before.
 */
#include "gamedata/match/MapData.h"

#include <algorithm>
#include <map>

#include "engine/Log.h"
#include "foundation/text/String.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/match/BlockData.h"
#include "gamedata/match/EnvironmentData.h"
#include "gamedata/match/MapDisplayData.h"

namespace Map {
namespace {

using Service::Formula;

// If an ID occurs twice, the later weight counts.
void AddWeight(RandomData::Weights& weights, const std::string& id, double weight) {
    const auto found = std::ranges::find(weights, id, &std::pair<std::string, double>::first);
    // The entry keeps its first place: a 1, b 2, a 3 becomes a 3, b 2.
    if (found != weights.end()) found->second = weight;
    else weights.emplace_back(id, weight);
}

void ReadWeights(RandomData::Weights& weights, const Formula& list) {
    for (const auto& entry : list.GetFormulaDatas()) AddWeight(weights, entry->Name, entry->Value);
}

Formula WeightsOf(const RandomData::Weights& weights) {
    Formula list;
    for (const auto& [id, weight] : weights) list.AddFormula(id, weight);
    return list;
}

// For the JSON form: the number comes from blockIndex, not from the name under which the block is
// listed.
BlockEditorData ReadBlock(const Formula& f) {
    BlockEditorData block;
    block.ID = f["blockIndex"].ValueInt();
    block.blockData = BlockData::GetBlockData(f["blockData"].Text);
    block.environmentData = EnvironmentData::GetEnvironmentData(f["environmentData"].Text);
    // Without this test a missing entry would overwrite -1 and fix the angle.
    if (f["rotate"].isHave) block.Rotate = float(f["rotate"].Value);
    block.isRandom = f["random"].Status;
    block.HighLevel = f["highlevel"].ValueInt();
    return block;
}

MapData ReadJson(const Formula& f) {
    MapData map;
    f["information"].SubFormula().PassToClass(map.information);
    f["setting"].SubFormula().PassToClass(map.setting);
    const Formula random = f["random"].SubFormula(), born = f["born"].SubFormula();
    map.random.BlockAmount = random["BlockAmount"].ValueInt();
    map.random.EnvironmentAmount = random["EnvironmentAmount"].ValueInt();
    ReadWeights(map.random.BlockRandomDatas, random["BlockRandomDatas"].SubFormula());
    ReadWeights(map.random.EnvironmentRandomDatas, random["EnvironmentRandomDatas"].SubFormula());
    map.born.AreaValue = born["AreaValue"].ValueInt();
    map.born.isSeatShuffle = born["isSeatShuffle"].Status;
    map.born.isCleanInYourArea = born["isCleanInYourArea"].Status;
    // PassToData writes the type as a number: 0 is FixPosition, any other RandomPosition. Without
    // the entry the default stays.
    if (born["bornType"].isHave) map.born.bornType = born["bornType"].ValueInt() == 0 ? BornType::FixPosition : BornType::RandomPosition;
    const Formula positions = born["bornpositions"].SubFormula(), blocks = f["blocks"].SubFormula();
    for (const auto& entry : positions.GetFormulaDatas()) {
        const Formula position = entry->SubFormula();
        map.born.Positions.push_back({position["seat"].ValueInt(), position["position"].ValueInt()});
    }
    for (const auto& entry : blocks.GetFormulaDatas()) map.BlockEditorDatas.push_back(ReadBlock(entry->SubFormula()));
    return map;
}

// For the formula form: the value is the block's number, the arguments its content. HighLevel is
// not read here and stays 0.
BlockEditorData ReadBlock(const Service::FormulaData& entry) {
    BlockEditorData block;
    block.ID = entry.ValueInt();
    block.blockData = BlockData::GetBlockData(entry.GetArg("blockData").String());
    block.environmentData = EnvironmentData::GetEnvironmentData(entry.GetArg("environmentData").String());
    if (entry.isHaveArg("rotate")) block.Rotate = entry.GetArg("rotate").Float();
    block.isRandom = entry.GetArg("random").Bool();
    return block;
}

MapData ReadFormula(const Formula& f) {
    MapData map;
    map.information = {f["name"].Text, f["size_x"].ValueInt(), f["size_y"].ValueInt()};
    map.random.BlockAmount = f.GetFormula("block_random", "")->ValueInt();
    map.random.EnvironmentAmount = f.GetFormula("ev_random", "")->ValueInt();
    for (const auto& entry : f.GetTag("block_random")) AddWeight(map.random.BlockRandomDatas, entry->Name, entry->Value);
    for (const auto& entry : f.GetTag("ev_random")) AddWeight(map.random.EnvironmentRandomDatas, entry->Name, entry->Value);
    for (const auto& entry : f.GetTag("blocks")) map.BlockEditorDatas.push_back(ReadBlock(*entry));
    // Read before the return below, so it counts even when the map has no born entry.
    map.born.isCleanInYourArea = f["cleanarea"].Status;
    const Service::FormulaData& born = f["born"];
    if (!born.isHave) return map;
    map.born.bornType = Service::String::ToEnum(born.GetArg("bornType").String(), BornType::RandomPosition);
    map.born.AreaValue = born.GetArg("area").Int();
    map.born.isSeatShuffle = born.GetArg("seatShuffle").Bool();
    // Each seat is an argument named by its number: bornMax 4 reads 0 to 3. The cap of 100 bounds
    // the loop, whatever the text asks for.
    for (std::int32_t seat = 0; seat < std::min(born.GetArg("bornMax").Int(), 100); ++seat)
        map.born.Positions.push_back({seat, born.GetArg(std::to_string(seat)).Int()});
    return map;
}

}  // namespace

MapData MapData::Push(std::string_view text) {
    const std::string_view trimmed = core::Trimmed(text);
    // Only the outer braces decide. A JSON text that lost its last brace therefore goes to the
    // formula reader.
    MapData map = trimmed.starts_with('{') && trimmed.ends_with('}') ? ReadJson(Formula::JsonToFormula(trimmed))
                                                                     : ReadFormula(Formula::TextSetup(trimmed));
    // FindBlockEdit needs this order. The sort is stable, so of two blocks with the same number
    // the one written first stays in front and is the one found.
    std::ranges::stable_sort(map.BlockEditorDatas, {}, &BlockEditorData::ID);
    if (!map.IsSized()) throw std::runtime_error("no island can have this size");
    return map;
}

bool MapData::IsSized() const {
    const auto is = [](std::int32_t number, std::int32_t most) { return number >= 0 && number <= most; };
    // 25 * 2 * 25 = 1250, twice the 625 blocks of a 25 by 25 island.
    constexpr std::int32_t blocks = largest * 2 * largest;
    return is(information.X, largest) && is(information.Y, largest) && random.BlockAmount <= blocks && random.EnvironmentAmount <= blocks;
}

Formula MapData::PassToData() const {
    Formula info, set, start, positions, chance;
    info.AddFormula("Name", information.Name);
    info.AddFormula("X", information.X);
    info.AddFormula("Y", information.Y);
    if (!setting.GrassBlockID.empty()) set.AddFormula("GrassBlockID", setting.GrassBlockID);
    if (!setting.LawnBlockID.empty()) set.AddFormula("LawnBlockID", setting.LawnBlockID);
    start.AddFormula("AreaValue", born.AreaValue);
    start.AddFormula("isSeatShuffle", born.isSeatShuffle);
    start.AddFormula("isCleanInYourArea", born.isCleanInYourArea);
    start.AddFormula("bornType", std::int32_t(born.bornType));
    for (const PositionsData& p : born.Positions) {
        Formula position("seat", p.Seat);
        position.AddFormula("position", p.Position);
        positions.AddFormula(std::to_string(p.Seat), position);
    }
    start.AddFormula("bornpositions", positions);
    chance.AddFormula("BlockAmount", random.BlockAmount);
    chance.AddFormula("EnvironmentAmount", random.EnvironmentAmount);
    chance.AddFormula("BlockRandomDatas", WeightsOf(random.BlockRandomDatas));
    chance.AddFormula("EnvironmentRandomDatas", WeightsOf(random.EnvironmentRandomDatas));
    Formula all("information", info);
    all.AddFormula("setting", set);
    all.AddFormula("born", start);
    all.AddFormula("random", chance);
    // A map with a random block amount is written without its own blocks, so reading the text back
    // gives an empty BlockEditorDatas.
    if (random.BlockAmount != 0) return all;
    Formula blocks;
    for (const BlockEditorData& b : BlockEditorDatas) {
        Formula block("blockIndex", b.ID);
        if (b.blockData) block.AddFormula("blockData", b.blockData->ID);
        if (b.environmentData) block.AddFormula("environmentData", b.environmentData->ID);
        // Here and below, defaults are left out because ReadBlock restores them.
        if (b.Rotate != -1) block.AddFormula("rotate", b.Rotate);
        if (b.isRandom) block.AddFormula("random", true);
        if (b.HighLevel != 0) block.AddFormula("highlevel", b.HighLevel);
        blocks.AddFormula(std::to_string(b.ID), block);
    }
    all.AddFormula("blocks", blocks);
    return all;
}

// Binary search: whoever changes BlockEditorDatas must keep it sorted by ID.
const BlockEditorData* MapData::FindBlockEdit(std::int32_t block) const {
    const auto found = std::ranges::lower_bound(BlockEditorDatas, block, {}, &BlockEditorData::ID);
    return found != BlockEditorDatas.end() && found->ID == block ? &*found : nullptr;
}
std::int32_t MapData::FindBornPosition(std::int32_t seat) const {
    const auto found = std::ranges::find(born.Positions, seat, &PositionsData::Seat);
    return found == born.Positions.end() ? -1 : found->Position;
}

BlockData* MapData::GrassBlockData() const {
    // The map's own choice comes first, then the first row of the type; null when there is
    // neither. LawnBlockData works alike.
    BlockData* own = BlockData::GetBlockData(setting.GrassBlockID);
    return own ? own : BlockData::GetBlockData(BlockType::Grass);
}
BlockData* MapData::LawnBlockData() const {
    BlockData* own = BlockData::GetBlockData(setting.LawnBlockID);
    return own ? own : BlockData::GetBlockData(BlockType::Lawn);
}
MapDisplayData* MapData::GetMapDisplayData() const { return MapDisplayData::GetMapDisplayData(information.Name); }

// Row h away from the middle has h blocks fewer and occurs twice, above and below. X 5, Y 3 gives
// 5 + 2 * 4 + 2 * 3 = 19. With more rows than blocks across, max stops at 0: X 3, Y 5 gives 3 + 4
// + 2 = 9.
std::int32_t MapData::BlockCount() const {
    std::int32_t count = information.X;
    for (std::int32_t h = 1; h < information.Y; ++h) count += 2 * std::max(0, information.X - h);
    return count;
}

std::shared_ptr<const MapData> MapData::LoadMap(std::string_view name) {
    static std::map<std::string, std::pair<std::string, std::shared_ptr<const MapData>>, std::less<>> read;  // with the text they came from
    std::optional<std::string> text = name.empty() ? std::nullopt : LoadAssetsCenter::LoadMap(name);
    // Asked only when the game has no map of this name, so a drawn map cannot replace one of the
    // game's.
    if (!text && !name.empty()) text = drawnMap(name);
    if (!text || text->empty()) return nullptr;
    auto& kept = read[std::string(name)];
    // Comparing the text lets a map that was redrawn under the same name be read anew. Holders of
    // the earlier pointer keep their old island.
    if (kept.second && kept.first == *text) return kept.second;
    try {
        kept = {*text, std::make_shared<MapData>(Push(*text))};
    } catch (const std::exception& e) {
        engine::LogError("map " + std::string(name) + ": " + e.what());
        // Drops an earlier good version too, so the caller gets null. Nothing is remembered of the
        // failure: the next call reads and logs again.
        kept = {};
    }
    return kept.second;
}

}  // namespace Map
