// What lies on a block: the entries that the room keeps, and the objects that represent them on this client's board.
//
//     block.EnvironmentInBlock.OnPlayingAdd(fire, &player, record);
//     block.EnvironmentInBlock.GetParentEnvironmentObj(CallEffect::refuge)
//
// The entries are authoritative; the objects follow them at the next refresh of the block.
#pragma once
#include <memory>
#include <vector>

#include "foundation/formula/Formula.h"
#include "gamedata/match/EnvironmentData.h"

class BlockObj;
class EnvironmentObj;
class PlayingData;

class EnvironmentInBlock {
public:
    explicit EnvironmentInBlock(BlockObj& b) : block(b) {}
    ~EnvironmentInBlock();

    // The entries, in the order in which their rules are called.
    const std::vector<EnvironmentData*>& GetEnvironmentData() const;
    bool IsHaveEnvironmentData(const EnvironmentData&) const;
    Service::Formula::Entry GetEnvironmentPlayingData(const EnvironmentData&) const;  // an empty one if it is not on this block
    PlayingData* GetPlayerMaker(const EnvironmentData&) const;  // null if nobody made it
    std::string GetinstanceID(const EnvironmentData&) const;

    // Changing them refreshes the block.
    void OnPlayingAdd(EnvironmentData&, PlayingData* maker, const Service::FormulaData* record);
    void OnPlayingDes(const EnvironmentData&);
    void OnPlayerUpdate(const EnvironmentData&, std::string_view key, std::string_view value, std::string_view instanceID = {});

    // The objects.
    void InitEnvironments();
    EnvironmentObj* AddParentEnvironment(EnvironmentData&);  // one without an entry: it stays until it is removed by force
    std::vector<EnvironmentObj*> EnvironmentObjs() const;  // in the same order
    EnvironmentObj* GetParentEnvironmentObj(const EnvironmentData&) const;
    EnvironmentObj* GetParentEnvironmentObj(CallEffect) const;
    std::vector<EnvironmentObj*> GetParentEnvironmentObjs(SummonType) const;
    void DesParentEnvironment(EnvironmentObj*, bool isForce);

private:
    EnvironmentObj* Render(EnvironmentData&, bool isIndestructible = false);

    BlockObj& block;
    std::vector<std::shared_ptr<EnvironmentObj>> objects;
    mutable std::string listedText;  // the entries that the list below was read from
    mutable std::vector<EnvironmentData*> listed;
};
