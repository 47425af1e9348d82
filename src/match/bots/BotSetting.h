// How bots play in this build. Authored in Prefabs/System/Setting/BotSetting.prefab; lessons change it for a while.
#pragma once
#include <string>
#include <vector>

#include "engine/Behaviour.h"

ENUM(BotClass, Dump, Normal, Hard)

class BotSetting : public engine::Behaviour {
public:
    BotClass botClass = BotClass::Normal;
    bool isMindBot = false;         // the local player's seat is played by a bot, too
    bool isNerfBot = false;         // they spare the local player's last heart
    bool isViewDamageArea = false, isViewMessage = false;
    bool isRandomEquipAccessorie = true, isRandomEquipCostume = true;
    std::int32_t BotCount = 3;
    std::vector<std::string> BotUseOnlyActionIDs;
    float time_of_takeaction = 0.8f, time_of_walk = 0.6f;  // they think before they act

    static BotSetting& setting();
    void Clear();

    FIELDS_AFTER(engine::Behaviour, botClass, isMindBot, isNerfBot, isViewDamageArea, isViewMessage, isRandomEquipAccessorie,
                 isRandomEquipCostume, BotCount, BotUseOnlyActionIDs, time_of_takeaction, time_of_walk);
};
