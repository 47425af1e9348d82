// A line that the player types into, with selection, clipboard and the input methods of every language.
//
//     entry->submit.Add([this] { Say(entry->GetText()); });
//
// While selected, it receives all keys. Texts are shown literally: marks have no effect.
#pragma once
#include "engine/CallList.h"
#include "engine/input/Input.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Pointer.h"

namespace engine {

class TextEntry : public Behaviour, public PointerHooks {
public:
    ENUM_IN_CLASS(Allowed, all, numbers, name, email)

    OptionalRef<Label> label;            // none: the first at or below this node
    OptionalRef<Node> focusRing;         // seen while it is selected
    std::string hint;            // seen while it is empty
    Color hintColor{0.373f, 0.329f, 0.533f, 1}, textColor{0.165f, 0.130f, 0.314f, 1}, selectionColor{0.184f, 0.592f, 1, 0.35f};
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
    void Take(const InputEvent&);  // a key or letters, while it is selected

    void OnPress() override;
    void OnDrag(Vec2) override;
    bool KeepsDrag() const override { return IsSelected(); }
    void Wake() override;
    void Disabled() override;
    void Step() override;
    FIELDS_AFTER(Behaviour, text, label, focusRing, hint, hintColor, textColor, selectionColor, limit, isHidden, isEnabled, allowed, submit,
                 change, selected, deselected);
    CALLS(Select, Deselect, Submit);

private:
    using Letters = std::u32string;
    void TakeKey(Key);
    void TakeShortcut(Key);
    void Type(const Letters&);
    void MoveCaret(std::size_t to);
    bool EraseSelection(Letters&);
    void Changed(const Letters&);
    void Show();
    void ShowCaret();
    bool Accepts(char32_t) const;
    std::size_t GetLetterAtPointer() const;
    Letters GetLetters() const;

    std::string text, composing;        // composing: not yet committed by the input method
    std::size_t caret = 0, anchor = 0;  // in letters; what lies between them is selected
    std::size_t firstShown = 0;
    std::int32_t widthShown = 0;  // of the label when the visible part was chosen
    double blinkFrom = 0;
    Ref<Node> caretNode, selectionNode;
};

}  // namespace engine
