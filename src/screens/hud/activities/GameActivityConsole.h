// The list of events that are announced for the island, as the room has them.
#pragma once
#include "engine/widgets/Grid.h"
#include "screens/hud/activities/GameActivityObj.h"

class GameActivityConsole : public engine::Behaviour {
public:
    engine::Ref<engine::Grid> gridGameAct;
    engine::Ref<GameActivityObj> pGameAct;

    void OnUpdateInterface(std::int32_t turn);  // `turn`: the last one that has ended

    void Start() override;
    FIELDS_AFTER(engine::Behaviour, gridGameAct, pGameAct);

private:
    GameActivityObj* Find(const std::string& id) const;
};
