// One island as drawn in the editor: its size, the start positions, what is placed at random, and the content of each block.
//
//     if (std::shared_ptr<const Map::MapData> map = Map::MapData::LoadMap("green_1")) map->information.X
//
// Maps are texts in one of two forms: JSON, which the map editor writes, or a formula. Blocks are numbered as a board creates
// them, from left to right: the middle row first, then each pair of rows around it, alternating between above and below.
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
    std::int32_t X = 0, Y = 0;  // blocks in the middle row; rows from the middle outward, including the middle one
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
    std::int32_t AreaValue = 0;  // maximum distance of a start block from its position
    bool isSeatShuffle = false, isCleanInYourArea = false;
    BornType bornType = BornType::RandomPosition;
    std::vector<PositionsData> Positions;
};
struct RandomData {
    using Weights = std::vector<std::pair<std::string, double>>;
    std::int32_t BlockAmount = 0;  // 0: none is picked at random, only the map's own blocks count
    Weights BlockRandomDatas;
    std::int32_t EnvironmentAmount = 0;
    Weights EnvironmentRandomDatas;
};
struct BlockEditorData {
    std::int32_t ID = 0;
    BlockData* blockData = nullptr;
    EnvironmentData* environmentData = nullptr;
    float Rotate = -1;      // -1: random
    bool isRandom = false;  // present in about every second match
    std::int32_t HighLevel = 0;
};

struct MapData {
    BornData born;
    RandomData random;
    std::vector<BlockEditorData> BlockEditorDatas;  // sorted by ID, the number of the block
    InformationData information;
    SettingData setting;

    static constexpr std::int32_t largest = 25;  // blocks across; larger maps would freeze the game
    bool IsSized() const;

    // Reads either form. Missing parts keep their defaults; throws std::runtime_error when the text is malformed or the size impossible.
    static MapData Push(std::string_view text);
    Service::Formula PassToData() const;

    const BlockEditorData* FindBlockEdit(std::int32_t block) const;
    std::int32_t FindBornPosition(std::int32_t seat) const;  // -1: none
    BlockData* GrassBlockData() const;
    BlockData* LawnBlockData() const;
    MapDisplayData* GetMapDisplayData() const;
    std::int32_t BlockCount() const;

    // Searches the game's own maps, then those drawn by the player. None when there is no map of this name, or it is malformed.
    static std::shared_ptr<const MapData> LoadMap(std::string_view name);
    static inline core::Above<std::string(std::string_view name)> drawnMap;  // its text, or none
    static inline core::Above<std::vector<std::string>()> drawnMaps;         // names
    static inline std::shared_ptr<const MapData> map_test_online;            // for the next room that this player opens
};

}  // namespace Map
