// A list of any length: only the rows that are seen exist, and they are filled anew as it scrolls.
//
//     list->OnGetNumberOfRow = [this](auto&) { return int(mails.size()); };
//     list->OnItemForRowAtIndex = [this](auto&, engine::Node& row, int i) { row.Get<MailRow>()->Init(mails[i]); };
//     list->ReloadData();                 // again whenever the data have changed
//
// It stands beside the scroll view whose node holds the rows. Their template is a hidden sample or one of its own.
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

    engine::OptionalRef<engine::ScrollView> ScrollView;  // none: the one of this node
    engine::OptionalRef<engine::Node> HeaderAndFooterTemplate;
    engine::Ref<engine::Node> ItemTemplate;
    std::int32_t SizeForRow = 50;  // from one row to the next
    engine::OptionalRef<engine::Slider> ScrollBar;
    engine::ScrollView::ShowCondition showCondition = engine::ScrollView::ShowCondition::always;
    std::int32_t NumberOfRow = 1000;  // while nobody tells it
    float minBarSize = 0.1f;          // of the whole bar, however long the list is

    bool IsReady = false;
    float StartPosition = 0;  // of the middle of the first row
    engine::Ref<engine::Node> HeaderItem, FooterItem;
    GetNumberOfRow OnGetNumberOfRow;
    ItemForRowAtIndex OnItemForRowAtIndex;
    DidSelectItemForRowAtIndex OnDidSelectItemForRowAtIndex;
    OnUpdateScrollview OnUpdateWhenDragging, OnUpdateAlways;  // each frame, while it moves and while it rests
    bool isMoving = false;

    void ReloadData();
    void Update(bool isForced, std::int32_t startRow = -1);  // -1: from the first that is seen
    void MoveToIndex(std::int32_t row);  // the row comes first, or as near to it as the end allows
    void MoveToValue(float);             // 0 is the start, 1 the end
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
    engine::Vec3 GetPlace(float along) const;  // so far from the middle of the first row
    float GetLength() const;                   // of what is seen
    float GetScrolled() const;
    std::int32_t GetFirstSeen() const;
    void PlaceEnds();
    void MakeItems();
    void Bind(std::size_t cell, std::int32_t row);

    std::vector<engine::Ref<engine::Node>> Items;
    std::vector<std::int32_t> rows;  // that the items show; -1: none
    engine::Ref<engine::Widget> extent;  // as long as all rows, so that the scroll view knows how far it goes
};

// The engine has moved the scroll views of this frame: the rows follow before the picture is drawn.
void RunReuseScrollViews();
