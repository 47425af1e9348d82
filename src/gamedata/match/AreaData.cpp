/*
 * Reads an area from the entries of a formula, with AreaType::none as the fallback shape. The
 * whole formula is kept beside the fields read from it.
 */
#include "gamedata/match/AreaData.h"

AreaData::AreaData(const Service::Formula& f)
    : areaType(f["area"].Enum(AreaType::none)),
      max(f["max"].ValueInt()),
      min(f["min"].ValueInt()),
      length(f["length"].ValueInt()),
      stylename(f["style"].Text),
      blockID(f["blockID"].Text),
      onlyGrass(f["onlyGrass"].Status),
      ignoreGrass(f["ignoreGrass"].Status),
      ignoreEv(f["ignoreEv"].Status),
      ignoreFlag(f["ignoreFlag"].Status),
      ignoreBorder(f["ignoreBorder"].Status),
      formula(f) {}
