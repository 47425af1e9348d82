// One of the marks that a player who is out can give: its picture, and the wait for the next.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "gamedata/store/MatchLooks.h"

class ConsoleDeadActionObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Label> wait;
    const MatchLooks::DeadActionData* deadactiondata = nullptr;
    std::int32_t seconds = 0;  // left to wait

    void Init(const MatchLooks::DeadActionData&);
    void OnSelect();
    void Choose(bool isChosen);
    void CoolDown(std::int32_t seconds);  // starts the wait; the first second counts as over

    FIELDS_AFTER(engine::Behaviour, picture, wait);
    CALLS(OnSelect);

private:
    void Refresh();
};
