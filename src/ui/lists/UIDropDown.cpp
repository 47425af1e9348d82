/*
 * Keeps the selected text and builds the list of options on demand. Open() makes a popup from
 * copies of the sample widgets, one bar per entry of Contents, and disables the main button;
 * Onclose() undoes both. A click on an option goes through OnChange(), which stores the text,
 * updates the label and runs EventChange, and then closes the list. Step() watches for a press
 * while the list is open and starts a routine that closes it shortly after the release.
 */
#include "ui/lists/UIDropDown.h"

#include "engine/Log.h"
#include "engine/input/Input.h"
#include "engine/motion/Tweens.h"
#include "engine/widgets/Grid.h"
#include "foundation/scene/GameObj.h"

using engine::Node;
using engine::Side;

namespace {

constexpr float gap = 5, margin = 20;  // between options; around all of them, sum of both sides

// Raises the copy relative to its sample: bars and labels both get 2, which keeps their order, and
// the ground gets 1.
template <class T> T& CopyBare(const T& sample, Node* parent, std::int32_t depth) {
    T* copy = Service::GameObj::Created(&sample, parent);
    Service::GameObj::DesAllParent(copy->GetNode());
    copy->GetNode()->SetActive(true);
    copy->depth += depth;
    return *copy;
}

}  // namespace

// ---- the selection

std::int32_t UIDropDown::Index() const {
    // The selection is kept as text, so it survives a new order of Contents; of equal texts, the
    // first counts.
    const auto found = std::ranges::find(Contents, m_value);
    return found == Contents.end() ? -1 : std::int32_t(found - Contents.begin());
}
std::string UIDropDown::GetContentIndex(std::int32_t index) const {
    return index >= 0 && std::size_t(index) < Contents.size() ? Contents[std::size_t(index)] : std::string();
}
std::int32_t UIDropDown::defaultIndex() const {
    return fixDefaultIndex >= 1 && std::size_t(fixDefaultIndex) < Contents.size() ? fixDefaultIndex : 0;
}

void UIDropDown::OnChange(std::int32_t index, bool isTrigger) {
    if (index < 0 || std::size_t(index) >= Contents.size()) return;
    m_value = Contents[std::size_t(index)];
    ui_lbname->text = m_value;
    if (const Style* style = GetStyle(index); style && MainButton()) Paint(*MainButton(), *style);
    if (isTrigger) EventChange.Run({.node = GetNode(), .text = m_value, .number = double(index)});
}
void UIDropDown::OnChange(std::string_view text, bool isTrigger) {
    const auto found = std::ranges::find(Contents, text);
    if (found != Contents.end()) OnChange(std::int32_t(found - Contents.begin()), isTrigger);
}

void UIDropDown::OnAddDisble(const std::string& text) {
    if (!text.empty()) m_disble.push_back(text);
}

const UIDropDown::Style* UIDropDown::GetStyle(std::int32_t index) const {
    // An index of -1 becomes a huge unsigned number here and fails the size check.
    return std::size_t(index) < Styles.size() && Styles[std::size_t(index)].isEnable ? &Styles[std::size_t(index)] : nullptr;
}
void UIDropDown::Paint(engine::Button& button, const Style& style) {
    button.normal = style.defaultColor;
    button.hover = style.hover;
    button.pressed = style.pressed;
    button.disabled = style.disabledColor;
    button.ApplyNow();
}

// Keeps a selection that was made before the list was first shown.
void UIDropDown::Start() {
    if (Index() < 0) OnChange(defaultIndex(), false);
}

// ---- the open list

void UIDropDown::Open() {
    // Removes a list that is still open and stops its pending closing, which would otherwise hit
    // the new one.
    Onclose();
    Node* list = engine::CreateNode("popup", root ? root.Get() : GetNode());
    popup = list;
    auto* grid = engine::CreateNode("grid", list)->Add<engine::Grid>();
    grid->arrangement = engine::Grid::Direction::vertical;
    grid->cellWidth = float(ui_imgbar->GetWidth());
    grid->cellHeight = float(ui_imgbar->GetHeight()) + gap;
    grid->pivot = pivot == Pivot::Up ? Side::Bottom : Side::Top;
    MakeGround(list, grid->cellHeight);
    for (std::size_t i = 0; i < Contents.size(); ++i) GenBar(std::int32_t(i), grid->GetNode());
    grid->LayOut();
    if (auto* button = MainButton()) button->isEnabled = false;
    Unfold(*list);
    if (const auto tell = m_opened) tell();
}

void UIDropDown::MakeGround(Node* list, float pitch) {
    engine::Widget& ground = CopyBare(*ui_imgbg, list, 1);
    const float way = pivot == Pivot::Up ? 1 : -1;
    ground.SetPivot(pivot == Pivot::Up ? Side::Bottom : Side::Top);
    // For 4 options with bars of 40, the pitch is 45 and the height 4 * 45 + 20 = 200. The edge
    // where the list begins lies (45 + 20) / 2 = 32.5 from the origin, against the direction of
    // opening.
    ground.SetSize(ui_imgbg->GetWidth() + std::int32_t(margin), std::int32_t(pitch * float(Contents.size()) + margin));
    ground.GetNode()->SetLocalPosition({0, way * (pitch + margin) * -0.5f, 0});

    // Placed at the edge, where no option covers it, so that the list handles Escape before the page below does.
    Node* closer = engine::CreateNode("closer", ground.GetNode());
    closer->SetLocalPosition({float(ground.GetWidth()) / 2 - 2, way * 2, 0});
    auto* point = closer->Add<engine::Widget>();
    point->SetSize(2, 2);
    point->depth = ground.depth + 3;
    auto* button = closer->Add<engine::Button>();
    button->key = engine::Key::escape;
    button->click.Set(engine::Bound(this, [this] { Onclose(); }));
}

void UIDropDown::GenBar(std::int32_t index, Node* grid) {
    const std::string text = Contents[std::size_t(index)];
    engine::Widget& bar = CopyBare(*ui_imgbar, grid, 2);
    engine::Label& label = CopyBare(*ui_lbname, bar.GetNode(), 2);
    label.text = text;
    if (auto* own = bar.GetNode()->Get<UIDropDown>()) engine::Destroy(own);  // the sample may be the main button, with its drop-down
    auto& button = *bar.GetNode()->GetOrAdd<engine::Button>();
    // The sample may be the main button, whose keys the options would otherwise share.
    button.key = button.spareKey = engine::Key::none;
    // Captures the text instead of the index, so a change of Contents while the list is open can't
    // select a different text. EventChange runs before the list closes.
    button.click.Set(engine::Bound(this, [this, text] {
        engine::LogInfo(text);
        OnChange(text, true);
        Onclose();
    }));
    // Matched by text, so equal entries are disabled together.
    button.isEnabled = std::ranges::find(m_disble, text) == m_disble.end();
    if (!button.isEnabled) label.color.a *= 0.4f;
    if (const Style* style = GetStyle(index)) Paint(button, *style);
    contentObjs.push_back({text, index, &bar, &label, &button});
}

void UIDropDown::Unfold(Node& list) const {
    list.Add<engine::Widget>();
    auto* alpha = list.Add<engine::TweenAlpha>();
    alpha->from = 0;
    alpha->to = 1;
    alpha->duration = 0.2f;
    auto* scale = list.Add<engine::TweenScale>();
    scale->from = {1, 0, 1};
    scale->to = {1, 1, 1};
    scale->duration = 0.15f;
    auto* place = list.Add<engine::TweenPosition>();
    place->from = {};
    // With bars of 40, a list that opens down slides from 0 to -40 while its height unfolds.
    place->to = {0, (pivot == Pivot::Up ? 1.f : -1.f) * float(ui_imgbar->GetHeight()), 0};
    place->duration = 0.15f;
    // On real time, the list also unfolds while the game's time is slowed or stopped.
    for (engine::Tween* tween :
         {static_cast<engine::Tween*>(alpha), static_cast<engine::Tween*>(scale), static_cast<engine::Tween*>(place)})
        tween->clock = engine::MotionClock::real;
}

void UIDropDown::Onclose() {
    engine::Stop(closing);
    // These refer to widgets inside the popup, so they go with it.
    contentObjs.clear();
    if (!popup) return;
    engine::Destroy(popup);
    if (auto* button = MainButton()) button->isEnabled = true;
}

void UIDropDown::Step() {
    // Checking `closing` keeps a second press from starting another routine.
    if (popup && !closing && engine::IsPointerPressed()) closing = Run(CloseAfterRelease());
}

// Options are selected on release, which closes the list at once. A press elsewhere closes it from here.
engine::Routine UIDropDown::CloseAfterRelease() {
    co_await engine::Until([] { return !engine::IsPointerHeld(); });
    // Gives the click of an option time to run first; its Onclose() then stops this routine during
    // one of these waits.
    co_await engine::RealSeconds(0.05);
    co_await engine::FrameEnd();
    closing = {};  // so that Onclose() doesn't stop this routine
    Onclose();
}
