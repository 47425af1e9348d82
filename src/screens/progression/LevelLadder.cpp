/*
 * Shows levels as a row of cells that scrolls sideways, with two marks and two buttons that name
 * levels out of sight. Init fills the list, places the marks and scrolls to the level reached;
 * Step then renews the buttons from the scroll offset. RowOf finds rows by binary search, so the
 * levels must come in ascending order.
 */
#include "screens/progression/LevelLadder.h"

#include <cmath>

#include "ui/lists/ViewInFrame.h"

void LevelLadder::Init(std::vector<std::int32_t> all, std::int32_t reached, Fill fill) {
    levels = std::move(all);
    current = reached;
    ReuseScrollView& list = *reuseScrollView;
    if (auto* view = list.GetNode()->Get<ViewInFrame>()) view->Fit();
    list.OnGetNumberOfRow = [this](auto&) { return std::int32_t(levels.size()); };
    list.OnItemForRowAtIndex = [fill = std::move(fill)](auto&, engine::Node& cell, std::int32_t row) { fill(cell, row); };
    list.ReloadData();
    Mark(point_current, RowOf(current));
    Mark(point_max, std::int32_t(levels.size()) - 1);
    MovetoLevel(current, true);
    Step();
}

void LevelLadder::Mark(const engine::OptionalRef<engine::Node>& point, std::int32_t row) const {
    if (!point) return;
    // Row -1 means there is nothing to mark: no levels at all, or the level reached lies below the
    // first.
    point->SetActive(row >= 0);
    const float y = point->GetLocalPosition().y;
    point->SetLocalPosition({reuseScrollView->StartPosition + float(reuseScrollView->SizeForRow * row), y, 0});
}

std::int32_t LevelLadder::RowOf(std::int32_t level) const {
    // Gives the last row whose level isn't above the one asked for: with levels 5, 10, 20, level
    // 12 gives row 1 and level 3 gives -1.
    return std::int32_t(std::ranges::upper_bound(levels, level) - levels.begin()) - 1;
}

std::int32_t LevelLadder::GetSide(std::int32_t row) const {
    // The middle of the cell decides, measured from the left edge of the view. With cells of 100
    // and an offset of 260, row 2 lies at 250 - 260 = -10 and counts as left.
    const float place = (float(row) + 0.5f) * float(reuseScrollView->SizeForRow) - reuseScrollView->ScrollView->GetPanel()->clipOffset.x;
    return place < 0 ? -1 : place > GetLength() ? 1 : 0;
}

void LevelLadder::MovetoLevel(std::int32_t level, bool isAtOnce) {
    const float size = float(reuseScrollView->SizeForRow), length = GetLength(), all = size * float(levels.size());
    const float place = (float(std::max(RowOf(level), 0)) + 0.5f) * size - length / 2;
    // With 10 cells of 100 and a length of 350, row 5 gives place 375 and wanted 300. At the end
    // the upper limit wins: row 9 gives 650, which cuts a cell.
    const float wanted = std::clamp(std::floor(place / size) * size, 0.f, std::max(all - length, 0.f));  // a whole cell at the left edge
    engine::ScrollView& view = *reuseScrollView->ScrollView;
    // The content moves against the offset: from 0 to a wanted 300 the way is -300.
    const engine::Vec2 way{view.GetPanel()->clipOffset.x - wanted, 0};
    // A spring or momentum still at work would carry the view away from its new place.
    view.StopSpring();
    view.StopMomentum();
    if (!isAtOnce) return view.SpringTo(view.GetPosition() + way, 10);
    view.Move(way);
    reuseScrollView->Update(false);
}

void LevelLadder::Show(Obj& button, std::int32_t level) {
    button.GetNode()->SetActive(level > 0);
    button.value = level;
    button.label_count->text = std::to_string(level);
}

void LevelLadder::Step() {
    if (levels.empty() || !reuseScrollView->IsReady) return;
    const std::int32_t last = levels.back(), row = std::max(RowOf(current), 0), reached = levels[std::size_t(row)];
    std::int32_t ahead = 0;
    if (GetSide(row) > 0) ahead = reached;
    else if (GetSide(std::int32_t(levels.size()) - 1) > 0) {
        ahead = last;
        // Goes from the end towards the view, so the nearest multiple out of sight wins: with
        // levels 1 to 30, a stride of 10 and 1 to 8 in sight, ahead becomes 30, 20 and at last 10.
        if (stride > 0)
            for (std::int32_t each = std::int32_t(levels.size()) - 1; each > 0 && GetSide(each) > 0; --each)
                if (levels[std::size_t(each)] % stride == 0) ahead = levels[std::size_t(each)];
    }
    // A level of 0 hides the button, here and below.
    Show(*obj_help_first, GetSide(row) < 0 ? reached : 0);
    Show(*obj_help_last, ahead);
}
