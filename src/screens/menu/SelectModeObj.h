// A mode as a card. The chosen one is in the middle: it is larger and shows its aims. A tap starts the mode at once; the free-for-all
// first asks whether to play alone or in teams.
#pragma once
#include "engine/Routine.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/lists/Obj.h"

struct PlayModeData;

class SelectModeObj : public engine::Behaviour {
public:
    engine::Ref<engine::Label> lb_name;
    engine::Ref<engine::Image> img_gameMode;
    engine::Ref<engine::Node> t_chosen, freeForAllTap;
    engine::Ref<engine::Grid> aims;
    engine::Ref<Obj> aim;
    float distance = 416, smaller = 0.8f;  // from card to card, and the size of those beside the middle

    void Init(PlayModeData&);
    PlayModeData* playModeData() const { return m_PlayModeData; }
    void SetPlace(std::int32_t steps, bool isAtOnce);  // from the middle

    void OnSelect();
    void OnSelectSolo();
    void OnSelectTeam();
    void Step() override;
    FIELDS_AFTER(engine::Behaviour, lb_name, img_gameMode, t_chosen, freeForAllTap, aims, aim, distance, smaller);
    CALLS(OnSelect, OnSelectSolo, OnSelectTeam);

private:
    engine::Routine DrawIsland();  // with some heroes on it, once
    std::unique_ptr<engine::Texture> island;
    PlayModeData* m_PlayModeData = nullptr;  // a row of the tables
    float goal = 0, place = 0;               // in steps
};
