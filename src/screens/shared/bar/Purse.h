// What the player has of one currency, on a page that lies over another one and leaves the bar above as it is.
//
//     <Use template="ui/kit/Purse" name="coins" right="1 -40" top="1 -38"/>      or currency="Gem"
#pragma once
#include "gamedata/SignedInPlayer.h"
#include "screens/shared/bar/ResourceObj.h"

class Purse : public engine::Behaviour {
public:
    GameResource::ResourceType currency{};

    void Step() override {
        const std::int32_t has = SignedInPlayer::Get().GetResource(currency);
        if (std::exchange(shown, has) != has) GetNode()->Get<ResourceObj>()->Init(currency, has);
    }
    FIELDS_AFTER(engine::Behaviour, currency);

private:
    std::int32_t shown = -1;
};
