/*
 * Edits one line of text and draws it through a label, while a single static reference says which
 * entry is selected. Take receives the events: keys go to TakeKey, committed letters to Type, and
 * text still open in the input method stays in composing, outside the real text. Edits work on a
 * UTF-32 copy and finish in Changed, which stores it as UTF-8 and redraws. Caret and anchor count
 * code points, so they have to be set before Changed or Show is called.
 */
#include "engine/widgets/TextEntry.h"

#include "core/Utf8.h"
#include "engine/Device.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/draw/Camera.h"
#include "engine/input/WindowInput.h"
#include "engine/text/TextLayout.h"
#include "engine/widgets/Piece.h"
#include "engine/widgets/Root.h"

namespace engine {
namespace {

constexpr char32_t dot = 0x2022;
constexpr double blink = 0.5;

Ref<TextEntry>& TheSelected() {
    static Ref<TextEntry> entry;
    return entry;
}

// Text that an entry took before the input method had committed it. The input method still sends it, maybe to the next entry.
std::string& TakenEarly() {
    static std::string letters;
    return letters;
}

// In Korean, the last syllable is only committed by the next key: pressing Enter or tapping "OK" has to include it.
void TakeNow(TextEntry& entry, const std::string& open) {
    if (open.empty()) return;
    // A copy, because open can be the entry's own composing text, which Take clears before it
    // types.
    const std::string letters = open;
    entry.Take({.kind = InputEvent::Kind::text, .text = letters});
    // Set only after Take, which compares its text with TakenEarly and empties it. When the input
    // method then sends the same letters, Take drops them instead of typing them twice.
    TakenEarly() = letters;
}

}  // namespace

TextEntry* TextEntry::Selected() { return TheSelected().Get(); }
TextEntry::Letters TextEntry::GetLetters() const { return core::ToCodePoints(text); }

void TextEntry::Wake() {
    if (GetNode()->Get<Widget>()) GetNode()->GetOrAdd<Collider>();
    if (!label) label = GetNode()->GetBelow<Label>(true);
    if (label) {
        label->hasMarks = false;
        label->maxLines = 1;
    }
    if (focusRing) focusRing->SetActive(false);
    caret = anchor = GetLetters().size();
    Show();
}
void TextEntry::Disabled() {
    if (TheSelected().Peek() == this) StopTyping();  // it may be destroyed already
    // Emptying composing here keeps Deselect from typing the open text into an entry that is being
    // disabled; should the input method still send it, TakenEarly lets Take drop it.
    if (!composing.empty()) TakenEarly() = std::exchange(composing, {});
    Deselect();
}

void TextEntry::SetText(std::string_view t) {
    Letters letters;
    // Skips refused letters and those over the limit: with numbers only and a limit of 3, "1a234"
    // becomes "123".
    for (const char32_t c : core::ToCodePoints(t))
        if (Accepts(c) && (!limit || letters.size() < std::size_t(limit))) letters += c;
    caret = anchor = letters.size();
    firstShown = 0;
    Changed(letters);
}

void TextEntry::Select() {
    if (!isEnabled || IsSelected()) return;
    if (TextEntry* other = Selected()) other->Deselect();
    TheSelected() = this;
    if (focusRing) focusRing->SetActive(true);
    blinkFrom = RealTime();
    const Root* root = Root::Get();
    const auto* w = GetNode()->Get<Widget>();
    if (root && root->camera && w) {
        const Vec3 a = root->camera->ToScreen(w->GetPoint(Side::BottomLeft)), b = root->camera->ToScreen(w->GetPoint(Side::TopRight));
        StartTyping({a.x, a.y, b.x - a.x, b.y - a.y});
    }
    Show();
    selected.Run({.node = GetNode()});
}

void TextEntry::Deselect() {
    if (!IsSelected()) return;
    // Cleared before TakeNow, which can run the change list: a handler that calls Deselect again
    // then returns at once.
    TheSelected() = nullptr;
    TakeNow(*this, composing);
    anchor = caret;
    StopTyping();
    if (focusRing) focusRing->SetActive(false);
    Show();
    deselected.Run({.node = GetNode()});
}

void TextEntry::Submit() { submit.Run({.node = GetNode(), .text = text}); }

bool TextEntry::Accepts(char32_t c) const {
    if (c < ' ' || c == 0x7F) return false;
    // Setting bit 32 turns ASCII capitals into small letters ('A' is 65, 65 | 32 is 97, 'a'), so
    // one range covers both.
    const bool isNumber = c >= '0' && c <= '9', isLetter = (c | 32) >= 'a' && (c | 32) <= 'z';
    switch (allowed) {
    case Allowed::all: return true;
    case Allowed::numbers: return isNumber;
    case Allowed::name: return isNumber || isLetter || c == '_' || c >= 0x80;
    // The test for ASCII comes before the cast to char, which would cut U+0140 down to 0x40, an
    // '@'.
    case Allowed::email: return isNumber || isLetter || (c < 0x80 && std::string_view("@._+-").find(char(c)) != std::string_view::npos);
    }
    return true;
}

void TextEntry::Changed(const Letters& letters) {
    const std::string now = core::ToUtf8(letters);
    const bool isNew = now != text;
    text = now;
    blinkFrom = RealTime();
    Show();
    if (isNew) change.Run({.node = GetNode(), .text = text});
}

// Works on the caller's copy, which only counts once it is passed to Changed. With caret 5 and
// anchor 2 it removes three letters and puts both at 2. False means that nothing was selected.
bool TextEntry::EraseSelection(Letters& letters) {
    if (caret == anchor) return false;
    const std::size_t from = std::min(caret, anchor), to = std::max(caret, anchor);
    letters.erase(from, to - from);
    caret = anchor = from;
    return true;
}

void TextEntry::Type(const Letters& typed) {
    Letters letters = GetLetters();
    // The selection goes before the limit is checked: with a limit of 5, a full entry with two
    // letters selected has room for two new ones.
    EraseSelection(letters);
    for (const char32_t c : typed) {
        if (!Accepts(c) || (limit && letters.size() >= std::size_t(limit))) continue;
        letters.insert(caret++, 1, c);
    }
    anchor = caret;
    Changed(letters);
}

void TextEntry::MoveCaret(std::size_t to) {
    caret = std::min(to, GetLetters().size());
    // With shift held the anchor stays, so the selection stretches from it to the new caret.
    if (!IsKeyHeld(Key::shift)) anchor = caret;
    blinkFrom = RealTime();
    Show();
}

void TextEntry::TakeShortcut(Key key) {
    Letters letters = GetLetters();
    const std::size_t from = std::min(caret, anchor), count = std::max(caret, anchor) - from;
    if (key == Key::a) {
        anchor = 0;
        caret = letters.size();
        Show();
    } else if ((key == Key::c || key == Key::x) && !isHidden && count) {
        GetDevice().writeClipboard(core::ToUtf8(letters.substr(from, count)));
        if (key == Key::x) {
            EraseSelection(letters);
            Changed(letters);
        }
    } else if (key == Key::v) {
        Type(core::ToCodePoints(GetDevice().readClipboard()));
    }
}

void TextEntry::TakeKey(Key key) {
    if (IsKeyHeld(Key::control)) return TakeShortcut(key);
    // Has to come before the next line: it empties composing, so Enter goes on to Submit with the
    // last syllable already taken.
    if (key == Key::enter) TakeNow(*this, composing);
    if (!composing.empty()) return;  // the key is for the input method
    Letters letters = GetLetters();
    // The neighbouring caret places, passing over code points for which JoinsLast is true. In a
    // letter, its mark and a second letter, right goes from 0 to 2 and left from 2 to 0.
    std::size_t before = caret ? caret - 1 : 0, after = std::min(caret + 1, letters.size());
    while (before > 0 && JoinsLast(letters[before])) --before;
    while (after < letters.size() && JoinsLast(letters[after])) ++after;
    switch (key) {
    case Key::left: MoveCaret(before); break;
    case Key::right: MoveCaret(after); break;
    case Key::home:
    case Key::up: MoveCaret(0); break;
    case Key::end:
    case Key::down: MoveCaret(letters.size()); break;
    case Key::backspace:  // removes a wrong mark but keeps its letter
        if (!EraseSelection(letters) && caret) {
            letters.erase(--caret, 1);
            anchor = caret;
        }
        Changed(letters);
        break;
    case Key::remove:
        if (!EraseSelection(letters)) letters.erase(caret, after - caret);
        Changed(letters);
        break;
    case Key::enter:
        if (IsKeyStruck(key)) Submit();
        break;
    case Key::escape: Deselect(); break;
    default: break;
    }
}

void TextEntry::Take(const InputEvent& e) {
    if (e.kind == InputEvent::Kind::keyPressed) TakeKey(e.key);
    if (e.kind == InputEvent::Kind::composing) {
        if (!e.text.empty()) TakenEarly().clear();
        composing = e.text;
        Show();
    }
    if (e.kind != InputEvent::Kind::text) return;
    composing.clear();
    // The exchange empties TakenEarly whether or not it matches, so only the next text can be
    // dropped and the same letters typed later count.
    if (e.text == std::exchange(TakenEarly(), {})) return;
    const bool isShortcut = IsKeyHeld(Key::control) && !IsKeyHeld(Key::alt);  // Thai layouts send a letter with it
    if (!isShortcut) Type(core::ToCodePoints(e.text));
}

void TextEntry::Step() {
    if (label && label->GetWidth() != widthShown) Show();  // a new page gets its size a frame later
    if (IsSelected()) ShowCaret();
}

std::size_t TextEntry::GetLetterAtPointer() const {
    const Root* root = Root::Get();
    if (!root || !label) return caret;
    const Vec3 at = label->GetNode()->ToLocal(root->FromScreen(GetPointer()));
    const Rect r = label->GetRect();
    // The layout holds only the visible part, so the letters scrolled off on the left are added:
    // place 2 with firstShown 4 is 6.
    return firstShown + label->GetLayout().GetLetterAt({at.x - r.x, 0});
}
void TextEntry::OnPress() {
    if (!isEnabled) return;
    Select();
    if (!text.empty()) MoveCaret(GetLetterAtPointer());
}
void TextEntry::OnDrag(Vec2) {
    if (!IsSelected() || text.empty()) return;
    // Moves only the caret; the anchor stays where the press left it, which selects what lies
    // between. The label can also hold open text, hence the limit to the text's own length.
    caret = std::min(GetLetterAtPointer(), GetLetters().size());
    Show();
}

// The label shows a part of the line, so that the caret can always be seen.
void TextEntry::Show() {
    if (!label) return;
    widthShown = label->GetWidth();
    Letters shown = GetLetters();
    if (isHidden) shown.assign(shown.size(), dot);
    const Letters undecided = core::ToCodePoints(composing);
    shown.insert(std::min(caret, shown.size()), undecided);
    // The caret's place behind the open text: caret 3 with two undecided letters gives 5.
    const std::size_t seen = std::min(caret, shown.size() - undecided.size()) + undecided.size();
    const bool isHint = shown.empty();
    label->color = isHint ? hintColor : textColor;
    label->align = Label::Align::left;
    if (shown.empty()) {
        label->text = hint;
        firstShown = 0;
        return ShowCaret();
    }
    TextStyle whole{.font = label->font.Get(), .size = float(label->fontSize), .hasMarks = false};
    const TextLayout layout = LayOutText(core::ToUtf8(shown), whole);
    // Scrolls back when the caret lies left of the visible part; the loop below scrolls forward.
    // Its 4 leaves room for the caret's width: with a label 100 wide and the caret at 150, the
    // first shown letter starts at 54 or later.
    firstShown = std::min(firstShown, seen);
    if (layout.size.x <= float(label->GetWidth())) firstShown = 0;
    while (firstShown < seen && layout.GetCaret(seen).x - layout.GetCaret(firstShown).x > float(label->GetWidth() - 4)) ++firstShown;
    label->text = core::ToUtf8(shown.substr(firstShown));
    ShowCaret();
}

void TextEntry::ShowCaret() {
    if (!label) return;
    const auto make = [&](Ref<Node>& node, const char* name, Color color) {
        if (node) return;
        node = CreateNode(name, label->GetNode());
        auto* piece = node->Add<Piece>();
        piece->corner = 2;
        piece->color = color;
        piece->depth = label->depth;
    };
    const bool isOn = IsSelected();
    if (!isOn && !caretNode) return;
    make(selectionNode, "selection", selectionColor);
    make(caretNode, "caret", textColor);
    const TextLayout& layout = label->GetLayout();
    const Rect r = label->GetRect();
    // Taking the smaller value keeps the unsigned subtraction from wrapping below zero. Caret 10
    // with firstShown 4 gives 6.
    const std::size_t shownCaret = caret + core::ToCodePoints(composing).size() - std::min(firstShown, caret);
    const auto place = [&](std::size_t letter) { return label->text.empty() ? 0 : std::clamp(layout.GetCaret(letter).x, 0.f, r.width); };
    const auto height = std::int32_t(float(label->fontSize) * 1.1f);
    const float middle = r.y + r.height / 2, x = r.x + place(shownCaret);
    // Counted from blinkFrom, which edits and caret keys reset, so the caret shows at once after
    // them: 0.3 is on, 0.7 off, 1.2 on again.
    caretNode->SetActive(isOn && std::fmod(RealTime() - blinkFrom, 2 * blink) < blink);
    constexpr float beforeHint = 6;
    caretNode->SetLocalPosition({label->color == hintColor ? x - beforeHint : x, middle, 0});
    caretNode->Get<Piece>()->SetSize(4, height);
    // A selection that starts left of the visible part begins at its edge: with firstShown 4,
    // anchor 2 and caret 9 give places 0 and 5.
    const float from = r.x + place(std::min(caret, anchor) - std::min(firstShown, std::min(caret, anchor))),
                to = r.x + place(std::max(caret, anchor) - std::min(firstShown, std::max(caret, anchor)));
    selectionNode->SetActive(isOn && caret != anchor);
    selectionNode->SetLocalPosition({(from + to) / 2, middle, 0});
    selectionNode->Get<Piece>()->SetSize(std::int32_t(to - from), height);
}

}  // namespace engine
