/*
 * Shows a long list with few nodes: row r sits on cell r modulo the number of cells, so scrolling
 * by one row refills one cell. ReloadData() reads the row count, places the ends, creates the
 * cells and hooks into the scroll view; Update() and the moves do nothing until it has set
 * IsReady. From then on, RunReuseScrollViews() calls Follow() on the enabled lists, which leads
 * through the update callbacks to Update() and Bind(). `rows` holds what each cell shows;
 * resetting it to -1 forces a refill.
 */
#include "ui/lists/ReuseScrollView.h"

#include <cmath>

#include "engine/Guarded.h"
#include "engine/draw/RunningList.h"
#include "foundation/scene/GameObj.h"

using engine::Node;
using engine::Vec3;

void ReuseScrollView::Wake() {
    if (!ScrollView) ScrollView = GetNode()->GetOrAdd<engine::ScrollView>();
    UseScrollBar(ScrollBar.Get());
}
void ReuseScrollView::UseScrollBar(engine::Slider* bar) {
    ScrollBar = bar;
    if (!bar) return;
    (IsVertical() ? ScrollView->verticalBar : ScrollView->horizontalBar) = ScrollBar.Get();
    ScrollView->showBars = showCondition;
}
void ReuseScrollView::Enabled() { engine::RunningList<ReuseScrollView>::Add(this); }
void ReuseScrollView::Disabled() {
    engine::RunningList<ReuseScrollView>::Remove(this);
    isMoving = false;
}

float ReuseScrollView::GetLength() const { return IsVertical() ? panel().GetViewSize().y : panel().GetViewSize().x; }
// Grows towards the end in both directions: 120 units down is a clipOffset.y of -120, and 120
// here.
float ReuseScrollView::GetScrolled() const { return IsVertical() ? -panel().clipOffset.y : panel().clipOffset.x; }
Vec3 ReuseScrollView::GetPlace(float along) const {
    return IsVertical() ? Vec3{0, StartPosition - along, 0} : Vec3{StartPosition + along, 0, 0};
}

void ReuseScrollView::ReloadData() {
    if (!ScrollView || SizeForRow <= 0) return;
    if (OnGetNumberOfRow) NumberOfRow = std::max(OnGetNumberOfRow(*ScrollView), 0);
    const engine::Vec4 range = panel().clipRange;
    const float half = float(SizeForRow / 2);
    // Half a row inside the leading edge: a centre of 0, a view of 400 and rows of 50 give 0 + 200
    // - 25 = 175 vertically, and row 3 then lies at 175 - 150 = 25.
    StartPosition = IsVertical() ? range.y + GetLength() * 0.5f - half : range.x - GetLength() * 0.5f + half;
    PlaceEnds();
    MakeItems();

    ScrollView->dragStarted = ScrollView->momentumMoved = engine::Bound(this, [this] { isMoving = true; });
    ScrollView->stoppedMoving = engine::Bound(this, [this] { isMoving = false; });
    // Set again at each reload, so a handler of the screen's own must be assigned after
    // ReloadData().
    OnUpdateWhenDragging = OnUpdateAlways = [this] { Update(false); };
    const bool isFirstTime = !std::exchange(IsReady, true);
    Update(true);
    if (isFirstTime) ScrollView->ScrollToStart();
    else if (!ScrollView->IsDragging()) ScrollView->PullInside(true);  // the list may be shorter now
    ScrollView->UpdateBars();
    Update(false);
}

// Places header and footer at the outer edges of the first and the last row.
void ReuseScrollView::PlaceEnds() {
    Node* parent = ScrollView->GetNode();
    // Distances from the middle of the first row: 10 rows of 50 put the header at -25, the footer
    // at 475 and the extent's middle at 225. Horizontally, header and footer move 2 inwards.
    const float half = float(SizeForRow / 2), end = float(SizeForRow) * float(NumberOfRow) - half, inset = IsVertical() ? 0 : 2;
    if (HeaderAndFooterTemplate)
        for (auto* item : {&HeaderItem, &FooterItem}) {
            if (!*item) *item = Service::GameObj::Created(HeaderAndFooterTemplate.Get(), parent);
            (*item)->SetActive(true);
            (*item)->SetLocalPosition(GetPlace(item == &HeaderItem ? inset - half : end - inset));
        }
    if (!extent) extent = engine::CreateNode("extent", parent)->Add<engine::Widget>();
    const std::int32_t length = SizeForRow * NumberOfRow;
    extent->SetSize(IsVertical() ? 1 : length, IsVertical() ? length : 1);
    extent->GetNode()->SetLocalPosition(GetPlace((end - half) / 2));
    extent->GetNode()->SetActive(length > 0);
}

void ReuseScrollView::MakeItems() {
    // A view of 400 with rows of 50 needs 8 + 1 = 9 cells, as it can cut a row at both ends.
    const auto wanted = std::size_t(std::ceil(GetLength() / float(SizeForRow))) + 1;
    std::erase_if(Items, [](const auto& item) { return !item; });
    while (Items.size() < wanted) Items.push_back(Service::GameObj::Created(ItemTemplate.Get(), ScrollView->GetNode()));
    rows.assign(Items.size(), -1);
}

// A row of which only the gap below it is visible doesn't count, so that the arrow keys always reach the next one.
std::int32_t ReuseScrollView::GetFirstSeen() const {
    const auto* row = ItemTemplate ? ItemTemplate->Get<engine::Widget>() : nullptr;
    const float size = float(SizeForRow), used = row ? float(IsVertical() ? row->GetHeight() : row->GetWidth()) : size;
    // With rows of 50 and a sample of 40, the gap is 5 on either side: scrolled by 45, (45 + 5 +
    // 0.5) / 50 gives row 1; scrolled by 44, still row 0.
    return std::max(0, std::int32_t((GetScrolled() + std::max(0.f, size - used) / 2 + 0.5f) / size));
}

void ReuseScrollView::Update(bool isForced, std::int32_t startRow) {
    if (!IsReady || Items.empty()) return;
    if (isForced) rows.assign(rows.size(), -1);
    const auto count = std::int32_t(Items.size());
    const std::int32_t first = startRow >= 0 ? startRow : GetFirstSeen();
    // Filling a row may reload the list; if the number of cells changes, `row % count` no longer
    // fits and the loop ends.
    for (std::int32_t row = first; row < first + count && Items.size() == std::size_t(count); ++row)
        Bind(std::size_t(row % count), row < NumberOfRow ? row : -1);
}

// Filling a row may change the list, even during a click on that row.
void ReuseScrollView::Bind(std::size_t cell, std::int32_t row) {
    // -1 is applied even if `rows` already says so, because a forced update writes -1 without
    // hiding the cell.
    if (cell >= Items.size() || !Items[cell] || (rows[cell] == row && row >= 0)) return;
    // Noted before filling, so that an update from within the callback doesn't fill the same row
    // again.
    rows[cell] = row;
    Node& item = *Items[cell];
    item.SetActive(row >= 0);
    if (row < 0) return;
    item.SetLocalPosition(GetPlace(float(SizeForRow) * float(row)));
    if (const auto fill = OnItemForRowAtIndex) fill(*ScrollView, item, row);
}

void ReuseScrollView::MoveToIndex(std::int32_t row) {
    if (!IsReady) return;
    // From 120 to row 10 of 50 is 500 - 120 = 380. Spring and momentum are stopped first, or they
    // would carry the list on.
    const float way = float(std::max(row, 0)) * float(SizeForRow) - GetScrolled();
    ScrollView->StopSpring();
    ScrollView->StopMomentum();
    ScrollView->Move(IsVertical() ? engine::Vec2{0, way} : engine::Vec2{-way, 0});
    ScrollView->PullInside(true);
    if (row <= 0) ScrollView->ScrollToStart();
    Update(false);
}

void ReuseScrollView::MoveToValue(float value) {
    if (IsReady) MoveToIndex(std::int32_t(float(NumberOfRow) * engine::Clamp01(value)));
}

void ReuseScrollView::SelectItemAtIndex(std::int32_t row) {
    if (!OnDidSelectItemForRowAtIndex || Items.empty() || row < 0 || row >= NumberOfRow) return;
    if (const auto item = Items[std::size_t(row) % Items.size()]) OnDidSelectItemForRowAtIndex(*ScrollView, *item, row);
}

void ReuseScrollView::Follow() {
    if (const auto update = isMoving ? OnUpdateWhenDragging : OnUpdateAlways) update();
    if (ScrollBar && ScrollBar->GetSize() < minBarSize) ScrollBar->SetSize(minBarSize);
}

void RunReuseScrollViews() {
    // A copy, since a callback may enable or disable lists meanwhile.
    const auto lists = engine::RunningList<ReuseScrollView>::Get();
    for (const engine::Ref<ReuseScrollView> list : lists)
        if (list && list->IsReady) engine::Guarded(list->GetNode(), [&] { list->Follow(); });
}
