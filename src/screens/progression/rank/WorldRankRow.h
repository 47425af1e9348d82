// A player on a board: place, face, name, rank, score. The player's own row and the one beside the board are such rows too.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "player/api/BucketSocial.h"

class WorldRankRow : public engine::Behaviour {
public:
    engine::Ref<engine::Label> worldrank, playerName, point, rankname;
    engine::Ref<engine::Piece> rankframe;  // of the first three
    engine::Ref<engine::Image> rankicon;
    engine::OptionalRef<engine::Image> imgprofile;

    std::string playerID;

    // Order -1: not on the board. Ranks follow from the score, and only on the board of points.
    void SetLeaderBoardDetail(const Bucket::Friend::LeaderBoardData&, bool isRank);
    void OnSelect();
    FIELDS_AFTER(engine::Behaviour, worldrank, playerName, point, rankname, rankframe, rankicon, imgprofile);
    CALLS(OnSelect);
};
