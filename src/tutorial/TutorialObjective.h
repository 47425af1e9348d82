// The objectives of a lesson: which are done, and which one is current.
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"

struct TutorialData;

class TutorialObjectiveObj : public engine::Behaviour {
public:
    engine::Ref<engine::Label> lb_header;
    engine::Ref<engine::Piece> img_bar;  // behind the current one
    engine::Ref<engine::Node> t_completed;

    void Init(std::int32_t number, const std::string& key, bool isActive, bool isCompleted);
    FIELDS_AFTER(engine::Behaviour, lb_header, img_bar, t_completed);
};

class TutorialObjective : public engine::Behaviour {
public:
    engine::Ref<TutorialObjectiveObj> p_objectiveObj;
    engine::Ref<engine::Grid> grid_Objectives;
    engine::Ref<engine::Label> lb_header;
    engine::Ref<engine::Node> t_btn_next;

    // objective_display names all of them; the other two name the one that is current or done.
    void Open(const TutorialData&);
    FIELDS_AFTER(engine::Behaviour, p_objectiveObj, grid_Objectives, lb_header, t_btn_next);

private:
    std::vector<std::string> keys, completed;
};
