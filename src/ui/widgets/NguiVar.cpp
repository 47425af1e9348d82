/*
 * Looks up list entries by name for screen code and acts on the tween that was found. Replay and
 * PlayFoward go through Get and do nothing for an unknown name.
 */
#include "ui/widgets/NguiVar.h"

#include <algorithm>

namespace NguiService::Var {

engine::Tween* Tweens::Get(std::string_view name) const {
    const auto found = std::ranges::find(_Tween, name, &Tween::name);
    return found == _Tween.end() ? nullptr : found->tween.Get();
}

void Tweens::Replay(std::string_view name) const {
    engine::Tween* tween = Get(name);
    if (!tween) return;
    // Enabled first, then rewound, so that each replay runs from the start; PlayFoward leaves out
    // the rewind.
    tween->SetEnabled(true);
    tween->ResetToBeginning();
    tween->PlayForward();
}
void Tweens::PlayFoward(std::string_view name, bool isForward) const {
    engine::Tween* tween = Get(name);
    if (!tween) return;
    tween->SetEnabled(true);
    tween->Play(isForward);
}

void Tweens::OnFinish(std::string_view name, std::function<void()> callback) {
    const auto last = std::find_if(_Tween.rbegin(), _Tween.rend(), [&](const Tween& t) { return t.name == name; });
    if (last == _Tween.rend()) return;
    last->callback.Set(std::move(callback));
    // The handler holds its own copy of the list, not a reference into _Tween, whose elements move
    // when the vector grows.
    if (last->tween) last->tween->onFinished.Set([list = last->callback] { list.Run(); });
}

std::vector<engine::Tween*> Tweens::Gets() const {
    std::vector<engine::Tween*> all;
    // Keeps the order of the list and doesn't filter out null pointers.
    for (const Tween& t : _Tween) all.push_back(t.tween.Get());
    return all;
}

engine::Widget* UIWidgets::Get(std::string_view name) const {
    const auto found = std::ranges::find(widgetData, name, &WidgetData::name);
    return found == widgetData.end() ? nullptr : found->widget.Get();
}

}  // namespace NguiService::Var
