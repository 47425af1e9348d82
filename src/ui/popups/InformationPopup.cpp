/*
 * Shows a bubble in steps spread over several frames. open starts the routine Show, which fills in
 * the content, lets the layout settle, places the bubble by its target and starts the closing
 * time. An empty id means that this has not finished yet. Step then watches the pointer and the
 * page of the target, and like the timer it ends the bubble through OnConfirmBtn.
 */
#include "ui/popups/InformationPopup.h"

#include "engine/Random.h"
#include "engine/input/Input.h"
#include "engine/widgets/Root.h"
#include "ui/popups/PictureBefore.h"
#include "ui/widgets/NguiService.h"

using engine::Vec2;

namespace {

constexpr float farAway = 20;  // pixels
constexpr float gap = 40;      // space for the arrow between bubble and target
constexpr float arrowFromCorner = 70;

Vec2 PlaceIn(const engine::Node& space, engine::Vec3 world) {
    const engine::Vec3 local = space.ToLocal(world);
    return {local.x, local.y};
}

}  // namespace

void InformationPopup::Wake() {
    if (ui_imgIcon) iconAnchorOffset = ui_textDescription->left.offset;
    labelcolorDescription = ui_textDescription->color;
    t_arrow->SetActive(false);
}

void InformationPopup::open() {
    isMute = true;
    // A bubble that is already shown stays as it is. Before that, opening again stops the running
    // routine and starts over.
    if (!id.empty()) return;
    if (Page* page = content.targetTransform ? content.targetTransform->GetAbove<Page>() : nullptr) explainedPage = page;
    engine::Stop(coro);
    coro = Run(Show());
}

// The sizes depend on the text, and the position on the sizes, so each step waits for the layout of a frame.
engine::Routine InformationPopup::Show() {
    mouse_position_enter = engine::GetPointer();
    Fill();
    co_await engine::FrameEnd();
    content.anchorSide = engine::Side::Center;
    t_arrow->SetActive(true);
    co_await engine::FrameEnd();
    Place();
    co_await engine::FrameEnd();
    // The fade waits until Place has set the final position.
    tweenAlpha->SetEnabled(true);
    widget_bg->GetNode()->SetActive(!content.isIgnoreBG);
    StartTime();
    co_await engine::FrameEnd();
}

void InformationPopup::Fill() {
    engine::Label& label = *ui_textDescription;
    label.text = NguiService::LabelColors(content.Message, labelcolorDescription, content.ParagraphColors);
    label.color = {};
    PutPictureBefore(&label, ui_imgIcon.Get(), content.Icon, iconAnchorOffset);
    // Measures the text unwrapped first: with a MaxWidth of 560, a text 300 wide keeps its width,
    // while one of 900 is set to 560 and grows downwards.
    label.overflow = engine::Label::Overflow::grow;
    label.Measure();
    if (label.GetWidth() > MaxWidth) {
        label.overflow = engine::Label::Overflow::growDown;
        label.SetWidth(MaxWidth);
    }

    engine::Widget* framed = &label;
    // Both references are needed; with only one of them the bubble keeps its text.
    if (const auto& graphic = content.widgetGraphic; graphic.widget && graphic.t_rootwidget) {
        graphic.t_rootwidget->SetActive(false);
        graphic.t_rootwidget->SetParent(t_content.Get(), false);
        graphic.t_rootwidget->SetActive(true);
        label.GetNode()->SetActive(false);
        framed = graphic.widget.Get();
    }
    // The background takes its size from this node, and Place reads that size a few frames later.
    popup->anchorTarget = framed->GetNode();
}

// Above or below the target, towards the middle of the screen, and never beyond its edge.
void InformationPopup::Place() {
    const engine::Root* root = engine::Root::Get();
    if (!root) return;
    const engine::Node& space = *root->GetNode();
    const auto* widget = content.targetTransform ? content.targetTransform->Get<engine::Widget>() : nullptr;
    const Vec2 pointer = PlaceIn(space, root->FromScreen(engine::GetPointer()));
    const engine::Vec3 at = !content.targetTransform ? root->FromScreen(engine::GetPointer())
                            : widget                 ? widget->GetPoint(engine::Side::Center)
                                                     : content.targetTransform->GetPosition();

    t_pointer->SetParent(t_group.Get());
    t_pointer->SetPosition(at);
    t_popup->SetParent(t_pointer.Get(), false);
    const Vec2 size{float(popup->GetWidth()), float(popup->GetHeight())};
    // Measured from the target's centre: a widget 100 high needs 40 + 50 = 90. A target without a
    // widget counts as a point.
    const float clear = gap + (widget ? float(widget->GetHeight()) / 2 : 0);
    const engine::Vec3 middle = popup->GetNode()->GetLocalPosition();
    const float x = size.x / 2 - arrowFromCorner, y = size.y / 2 + clear;
    // For a bubble of 400 by 200 and a clearance of 90, x is 130 and y is 190. With the pointer
    // right of and above the middle, the bubble's centre goes 130 left and 190 down. Subtracting
    // middle makes up for a background that is not centred on t_popup.
    t_popup->SetLocalPosition({(pointer.x > 0 ? -x : x) - middle.x, (pointer.y > 0 ? -y : y) - middle.y, 0});
    ui_panel->Constrain(t_popup.Get(), *popup);
    // Constrain may have moved the bubble, so the target is converted to its coordinates only now.
    PointAtTarget(PlaceIn(*t_popup, at));
}

void InformationPopup::PointAtTarget(Vec2 target) {
    const engine::Vec3 middle = popup->GetNode()->GetLocalPosition();
    // Keeps the arrow 50 away from the side edges. A bubble narrower than 100 gets a reach of 0,
    // as std::clamp must not receive a lower bound above the upper one.
    const float reach = std::max(0.f, float(popup->GetWidth()) / 2 - 50), half = float(popup->GetHeight()) / 2;
    const bool isAbove = target.y > middle.y;
    t_arrow->SetLocalPosition({std::clamp(target.x, middle.x - reach, middle.x + reach), middle.y + (isAbove ? half : -half), 0});
    t_arrow->SetLocalEuler({0, 0, isAbove ? 0.f : 180.f});
}

void InformationPopup::StartTime() {
    if (closing) closing->StopAndDelete();
    id = std::string(1, char('a' + engine::RandomWhole(0, 26)));
    // The id is set before this return because open relies on it, even for a bubble that has no
    // timer.
    if (content.timetoClose <= 0) return;
    closing = Service::Timmer::Wait(content.timetoClose, GetNode(), [this] { Close(id); });
    closing->ID = id;
}

void InformationPopup::Step() {
    // An unset optional means that the target had no page. One that is set but refers to nothing
    // means that the page was destroyed, which closes the bubble too.
    if (explainedPage && !(*explainedPage && (*explainedPage)->isPageActive())) return OnConfirmBtn();
    // A start position of exactly zero turns this check off. Passing its own id always matches, so
    // the bubble can close even while Show is still running.
    if (mouse_position_enter != Vec2{} && (engine::GetPointer() - mouse_position_enter).Length() > farAway) Close(id);
}

// An ID kept from an earlier bubble does nothing here unless it equals the current one.
void InformationPopup::Close(std::string_view bubbleID) {
    if (bubbleID == id) OnConfirmBtn();
}
