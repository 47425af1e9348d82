// Catalogues of the game that aren't tables.
#pragma once
#include "engine/Behaviour.h"
#include "gamedata/heroes/CostumeLooks.h"
#include "gamedata/heroes/ProfessionData.h"
#include "gamedata/language/Language.h"
#include "gamedata/match/GameObjectiveData.h"
#include "gamedata/match/LaunchMode.h"
#include "gamedata/progress/RankData.h"
#include "gamedata/store/MatchLooks.h"
#include "gamedata/store/StoreObject.h"

class StoreGame : public engine::Behaviour {
public:
    struct AvatarProfileData {  // a picture that players can choose for themselves
        std::string ID;
        engine::Asset<engine::Texture> Icon;
        std::string Request;  // empty: available to everybody
        FIELDS(ID, Icon, Request);
    };
    struct DetailData {  // a group of possible contents of a box
        std::string key, Detail;
        engine::Asset<engine::Texture> Icon;
        FIELDS(key, Detail, Icon);
    };

    std::vector<LaunchMode::LaunchModeData> LaunchModeData;
    std::vector<Language> Languages;
    std::vector<AvatarProfileData> Avatars;  // the first replaces removed ones
    StoreObject DefaultFinishHim;
    std::vector<DetailData> GachaDetailDatas;
    std::vector<Costume::SlotIcon> slotIcons;
    std::vector<Costume::Frame> Frame;
    std::vector<RankData> RankDatas;
    std::vector<Character::ProfessionData> ProfessionDatas;
    std::vector<GameObjectiveData> GameObjectiveDatas;
    std::vector<MatchLooks::MvpData> MvpDatas;  // the first also goes to the player defeated first
    std::vector<MatchLooks::TurnStateIcon> turnStateIcons;
    std::vector<MatchLooks::ActIcon> actIcons;
    std::vector<MatchLooks::ActTag> actTags;  // the first colour is for words without one
    std::vector<MatchLooks::NotifData> ArenaNotifDatas;
    std::vector<MatchLooks::DeadActionData> DeadActionDatas;
    FIELDS_AFTER(engine::Behaviour, LaunchModeData, Languages, Avatars, DefaultFinishHim, GachaDetailDatas, slotIcons, Frame, RankDatas,
                 ProfessionDatas, GameObjectiveDatas, MvpDatas, turnStateIcons, actIcons, actTags, ArenaNotifDatas, DeadActionDatas);
};
