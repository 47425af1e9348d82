// The shape of an area as tables describe it: where an action may be aimed, what it hits, how far a hero can walk.
//
//     AreaData area(row.Formula());     // "area:'around',min:-1,max:2"
//     AreaData wider = area;            // a copy: change its numbers freely
//     wider.max += 1;
//
// BlockAreaSystem turns it into blocks.
#pragma once
#include <string>

#include "core/Fields.h"
#include "gamedata/GameData.h"

ENUM(AreaType, none, single, around, diraction, cross, freestyle, herovisible, fore, forward)

struct AreaData {
    AreaType areaType = AreaType::none;
    std::int32_t max = 0, min = 0;  // in blocks; min is exclusive, so -1 includes the middle
    std::int32_t length = 0;        // for the shapes fore and forward
    std::string stylename;          // for the shape freestyle
    std::string blockID;            // only blocks of this type
    bool onlyGrass = false, ignoreGrass = false, ignoreEv = false, ignoreFlag = false, ignoreBorder = false;
    Service::Formula formula;       // what it was read from

    AreaData() = default;
    explicit AreaData(const Service::Formula&);
};
template <> struct core::TypeOf<AreaData> : FormulaCell<AreaData> {};
