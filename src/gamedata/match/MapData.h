// One island as it was drawn: its size, where players begin, what grows by chance, what stands where.
//
//     if (std::shared_ptr<const Map::MapData> map = Map::MapData::LoadMap("green_1")) map->information.X
//
// Maps are texts in one of two forms: JSON, which the map editor writes, or a formula. Blocks are numbered
// as a board makes them, from left to right: the middle row first, then each pair of rows around it, one block above, one below.
#pragma once
#include <memory>
#include <optional>

#include "core/Above.h"
#include "foundation/formula/Formula.h"

struct BlockData;
struct EnvironmentData;
struct MapDisplayData;

namespace Map {

ENUM(BornType, FixPosition, RandomPosition)

struct InformationData {
    std::string Name;
    std::int32_t X = 0, Y = 0;  // blocks in the middle row; rows from the middle outward, that one included
    FIELDS(Name, X, Y);
};
struct SettingData {
    std::string GrassBlockID, LawnBlockID;
    FIELDS(GrassBlockID, LawnBlockID);
};
struct PositionsData {
    std::int32_t Seat = 0, Position = 0;
};
struct BornData {
    std::int32_t AreaValue = 0;  // a start block lies up to so far from its position
    bool isSeatShuffle = false, isCleanInYourArea = false;
    BornType bornType = BornType::RandomPosition;
    std::vector<PositionsData> Positions;
};
struct RandomData {
    using Weights = std::vector<std::pair<std::string, double>>;
    std::int32_t BlockAmount = 0;  // 0: no block is drawn, and the map's own blocks count
    Weights BlockRandomDatas;
    std::int32_t EnvironmentAmount = 0;
    Weights EnvironmentRandomDatas;
};
struct BlockEditorData {
    std::int32_t ID = 0;
    BlockData* blockData = nullptr;
    EnvironmentData* environmentData = nullptr;
    float Rotate = -1;      // -1: as it likes
    bool isRandom = false;  // there in every second match
    std::int32_t HighLevel = 0;
};

struct MapData {
    BornData born;
    RandomData random;
    std::vector<BlockEditorData> BlockEditorDatas;  // by block
    InformationData information;
    SettingData setting;

    static constexpr std::int32_t largest = 25;  // blocks across; more would only freeze the game
    bool IsSized() const;

    // Reads either form. What is missing keeps its default; throws std::runtime_error when the text is broken or asks too much.
    static MapData Push(std::string_view text);
    Service::Formula PassToData() const;

    const BlockEditorData* FindBlockEdit(std::int32_t block) const;
    std::int32_t FindBornPosition(std::int32_t seat) const;  // -1: none
    BlockData* GrassBlockData() const;
    BlockData* LawnBlockData() const;
    MapDisplayData* GetMapDisplayData() const;
    std::int32_t BlockCount() const;

    // Of the game's own maps, then of those that the player has drawn. None when there is no map of this name, or a broken one.
    static std::shared_ptr<const MapData> LoadMap(std::string_view name);
    static inline core::Above<std::string(std::string_view name)> drawnMap;  // its text, or none
    static inline core::Above<std::vector<std::string>()> drawnMaps;         // names
    static inline std::shared_ptr<const MapData> map_test_online;            // for the next room that this player opens
};

}  // namespace Map
