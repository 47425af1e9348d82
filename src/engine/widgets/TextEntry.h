// A line that the player types into, with selection, clipboard and the input methods of every language.
//
//     entry->submit.Add([this] { Say(entry->GetText()); });
//
// While one is selected it gets all keys. Players' text is shown as written: no marks act in it.
#pragma once
#include "engine/CallList.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Pointer.h"

namespace engine {

class TextEntry : public Behaviour, public PointerHooks {
public:
    ENUM_IN_CLASS(Allowed, all, numbers, name, email)

    Ref<Label> label;            // none: the one of this node, or the first below
    Ref<Widget> focusRing;       // seen while it is selected
    std::string hint;            // seen while it is empty
    Color hintColor{0.37f, 0.33f, 0.53f, 1}, textColor{0.165f, 0.13f, 0.31f, 1}, selectionColor{0.18f, 0.59f, 1, 0.4f};
    std::int32_t limit = 0;      // letters; 0: none
    bool isHidden = false;       // a password: dots
    bool isEnabled = true;
    Allowed allowed = Allowed::all;
    CallList submit, change, selected, deselected;

    const std::string& GetText() const { return text; }
    void SetText(std::string_view);
    void Select();
    void Deselect();
    void Submit();
    bool IsSelected() const { return Selected() == this; }
    static TextEntry* Selected();

    void OnPress() override;
    void OnDrag(Vec2) override;
    void Wake() override;
    void Disabled() override;
    void Step() override;
    FIELDS_AFTER(Behaviour, text, label, focusRing, hint, hintColor, textColor, selectionColor, limit, isHidden, isEnabled, allowed, submit, change, selected, deselected);
    CALLS(Select, Deselect, Submit);

private:
    void Type(std::string_view);
    void TakeKey(Key);
    void Erase(std::size_t from, std::size_t to);
    void Changed();
    void Show();
    std::size_t LetterAtPointer() const;

    std::string text;
    std::string composing;      // what the input method has not decided yet
    std::size_t caret = 0, anchor = 0;  // in letters; what lies between them is selected
    double blinkFrom = 0;
    Ref<Node> caretNode, selectionNode;
};

}  // namespace engine
