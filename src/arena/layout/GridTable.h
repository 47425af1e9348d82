// Lays out its children in rows of cells, in the world. A child can be given an offset, which also moves those after it.
//
//     table->AddOffect(*chest, 2, 0);
//     table->Reposition();
// No template uses it yet; it is kept for future ones.
#pragma once
#include <concepts>

#include "engine/Node.h"

class GridTable : public engine::Behaviour {
public:
    ENUM_IN_CLASS(Arrangement, Horizontal, Vertical)
    ENUM_IN_CLASS(Pivot, Left, Center, CenterTop, Right)
    struct Custom {
        engine::Ref<engine::Node> gameObject;
        engine::Vec2 offset;
        FIELDS(gameObject, offset);
    };

    Arrangement arrangement{};
    Pivot pivot{};
    float CellHight = 1, CellWidth = 1;
    std::int32_t Column = 0;  // cells in a row; 0: one row
    bool HideInactive = false;
    float padx = 0;           // where rows begin; computed, except for CenterTop
    float linefull = 0;       // rows of the last layout
    std::vector<Custom> Customs;

    engine::Node* AddChild(const engine::Node* original);
    template <std::derived_from<engine::Behaviour> T> T* AddChild(const T& original) {  // returns the copy's behaviour
        engine::Node* made = AddChild(original.GetNode());
        return made ? made->template Get<T>() : nullptr;
    }
    void Des(engine::Node*);
    void DesAll();
    void AddOffect(engine::Node&, float x, float y);
    void Reposition();

    FIELDS_AFTER(engine::Behaviour, arrangement, pivot, CellHight, CellWidth, Column, HideInactive, padx, linefull, Customs);
    CALLS(Reposition, DesAll);
};
