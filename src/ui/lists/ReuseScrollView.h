// A list of any length: only the visible rows exist, and they are reused while it scrolls.
//
//     list->OnGetNumberOfRow = [this](auto&) { return int(mails.size()); };
//     list->OnItemForRowAtIndex = [this](auto&, engine::Node& row, int i) { row.Get<MailRow>()->Init(mails[i]); };
//     list->ReloadData();                 // call it again whenever the data change
//
// It belongs on the node of the scroll view that contains the rows. Their template is a hidden sample or a separate template.
#pragma once
#include <functional>

#include "engine/Template.h"
#include "engine/widgets/ScrollView.h"

class ReuseScrollView : public engine::Behaviour {
public:
    using ScrollViewType = engine::ScrollView;
    using GetNumberOfRow = std::function<std::int32_t(ScrollViewType&)>;
    using ItemForRowAtIndex = std::function<void(ScrollViewType&, engine::Node& cell, std::int32_t row)>;
    using DidSelectItemForRowAtIndex = ItemForRowAtIndex;
    using OnUpdateScrollview = std::function<void()>;

    engine::OptionalRef<engine::ScrollView> ScrollView;  // none: this node's
    engine::OptionalRef<engine::Node> HeaderAndFooterTemplate;
    engine::Ref<engine::Node> ItemTemplate;
    std::int32_t SizeForRow = 50;  // from one row to the next
    engine::OptionalRef<engine::Slider> ScrollBar;
    engine::ScrollView::ShowCondition showCondition = engine::ScrollView::ShowCondition::always;
    std::int32_t NumberOfRow = 1000;  // used until OnGetNumberOfRow is set
    float minBarSize = 0.1f;          // minimum length of the handle, as a share of the scroll bar

    bool IsReady = false;
    float StartPosition = 0;  // of the middle of the first row
    engine::Ref<engine::Node> HeaderItem, FooterItem;
    GetNumberOfRow OnGetNumberOfRow;
    ItemForRowAtIndex OnItemForRowAtIndex;
    DidSelectItemForRowAtIndex OnDidSelectItemForRowAtIndex;
    OnUpdateScrollview OnUpdateWhenDragging, OnUpdateAlways;  // called each frame: the first while it moves, the second while it rests
    bool isMoving = false;

    void ReloadData();
    void Update(bool isForced, std::int32_t startRow = -1);  // -1: from the first visible row
    void MoveToIndex(std::int32_t row);  // scrolls the row to the top, or as far as the end of the list allows
    void MoveToValue(float);             // scrolls to a share of the list: 0 is the start, 1 the end
    void SelectItemAtIndex(std::int32_t row);
    const std::vector<engine::Ref<engine::Node>>& ItemsOnRow() const { return Items; }  // row r is shown by number r modulo their count

    void UseScrollBar(engine::Slider*);

    void Wake() override;
    void Enabled() override;
    void Disabled() override;
    FIELDS_AFTER(engine::Behaviour, ScrollView, HeaderAndFooterTemplate, ItemTemplate, SizeForRow, ScrollBar, showCondition, NumberOfRow,
                 minBarSize);

private:
    friend void RunReuseScrollViews();
    engine::Panel& panel() const { return *ScrollView->GetPanel(); }
    bool IsVertical() const { return ScrollView->CanMoveVertically(); }
    void Follow();
    engine::Vec3 GetPlace(float along) const;  // the position at this distance from the middle of the first row
    float GetLength() const;                   // length of the visible part
    float GetScrolled() const;
    std::int32_t GetFirstSeen() const;
    void PlaceEnds();
    void MakeItems();
    void Bind(std::size_t cell, std::int32_t row);

    std::vector<engine::Ref<engine::Node>> Items;
    std::vector<std::int32_t> rows;  // the row that each item shows; -1: none
    engine::Ref<engine::Widget> extent;  // as long as all rows, so that the scroll view knows its range
};

// Called after the engine has moved the scroll views of this frame, so that the rows are up to date when it is drawn.
void RunReuseScrollViews();
