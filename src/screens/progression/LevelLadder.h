// A long row of levels, side by side, of which only those in sight exist. Buttons at both ends lead to levels that are out of sight:
// back to the player's own, and on to what is still to come.
//
//     ladder->Init({1, 2, 3, 5}, current, [this](engine::Node& cell, std::int32_t row) { ... });
//     ladder->Refresh();                  // the player has taken something
#pragma once
#include "ui/lists/Obj.h"
#include "ui/lists/ReuseScrollView.h"

class LevelLadder : public engine::Behaviour {
public:
    using Fill = std::function<void(engine::Node& cell, std::int32_t row)>;

    engine::Ref<ReuseScrollView> reuseScrollView;
    engine::OptionalRef<engine::Node> point_current, point_max;  // marks that lie in the list, at the player's level and the last one
    engine::Ref<Obj> obj_help_first, obj_help_last;
    std::int32_t stride = 0;  // the second button leads to the next multiple of it; 0: to the last level

    void Init(std::vector<std::int32_t> levels, std::int32_t current, Fill);  // `current` may be below all of them
    void Refresh() { reuseScrollView->ReloadData(); }
    void MovetoLevel(std::int32_t level, bool isAtOnce = false);  // into the middle

    void Step() override;
    void OnMoveToFirst() { MovetoLevel(obj_help_first->value); }
    void OnMoveToLast() { MovetoLevel(obj_help_last->value); }
    FIELDS_AFTER(engine::Behaviour, reuseScrollView, point_current, point_max, obj_help_first, obj_help_last, stride);
    CALLS(OnMoveToFirst, OnMoveToLast);

private:
    std::int32_t RowOf(std::int32_t level) const;  // the last one up to this level; -1 before the first
    float GetLength() const { return reuseScrollView->ScrollView->GetPanel()->GetViewSize().x; }
    std::int32_t GetSide(std::int32_t row) const;  // -1: out of sight at the left, 1: at the right
    void Mark(const engine::OptionalRef<engine::Node>&, std::int32_t row) const;
    static void Show(Obj& button, std::int32_t level);

    std::vector<std::int32_t> levels;
    std::int32_t current = 0;
};
