// What can only be had in this season: the finest piece, worn, and what it costs or what else there is. All of it is in the shop.
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/Piece.h"
#include "gamedata/progress/SeasonRankData.h"
#include "screens/shared/HeroOnBlock.h"
#include "screens/shared/rewards/ExchangeMaterialObj.h"
#include "screens/shared/rewards/RewardObj.h"

class SeasonPiece : public engine::Behaviour {
public:
    engine::Ref<HeroOnBlock> hero;
    engine::Ref<engine::Piece> ground;
    engine::Ref<engine::Label> ui_txtItemName;
    engine::Ref<engine::Node> price, others;  // one of them is shown
    engine::Ref<engine::Grid> grid_material, grid_seasonItems;
    engine::Ref<ExchangeMaterialObj> materialObj;
    engine::Ref<RewardObj> seasonItemObj;

    void Init(const SeasonRankData&, bool isPrice);
    void OnGotoExchange();
    FIELDS_AFTER(engine::Behaviour, hero, ground, ui_txtItemName, price, others, grid_material, grid_seasonItems, materialObj,
                 seasonItemObj);
    CALLS(OnGotoExchange);

private:
    void GoTo(const Costume::CostumeData&);
    const SeasonRankData* season = nullptr;
};
