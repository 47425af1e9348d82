// Catalogues of the game that are no tables.
#pragma once
#include "engine/Behaviour.h"
#include "gamedata/heroes/CostumeLooks.h"
#include "gamedata/heroes/ProfessionData.h"
#include "gamedata/language/Language.h"
#include "gamedata/match/GameObjectiveData.h"
#include "gamedata/match/LaunchMode.h"
#include "gamedata/progress/RankData.h"

class StoreGame : public engine::Behaviour {
public:
    std::vector<LaunchMode::LaunchModeData> LaunchModeData;
    std::vector<Language> Languages;
    std::vector<Costume::SlotIcon> slotIcons;
    std::vector<Costume::Frame> Frame;
    std::vector<RankData> RankDatas;
    std::vector<Character::ProfessionData> ProfessionDatas;
    std::vector<GameObjectiveData> GameObjectiveDatas;
    FIELDS_AFTER(engine::Behaviour, LaunchModeData, Languages, slotIcons, Frame, RankDatas, ProfessionDatas, GameObjectiveDatas);
};
