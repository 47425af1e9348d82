/*
 * Shows the latest lines of the chat in a small strip and takes quick replies. InitChatBar
 * subscribes to MessagePage, which then calls UpdateMessage for each line it accepts and hides the
 * strip while the chat window is open. Typed text goes back through MessagePage, and Step closes
 * the entry field when the player leaves it.
 */
#include "screens/chat/MessageChatBar.h"

#include "core/Utf8.h"
#include "engine/input/Input.h"
#include "engine/text/Markup.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/language/Phrases.h"
#include "gamedata/store/Store.h"
#include "ui/widgets/LabelAutoAddDot.h"
#include "ui/widgets/NguiService.h"

namespace {

// Shortens long names, to leave room for the message.
std::string ShortName(const std::string& name) {
    // Counts code points, not bytes, so no letter is cut in half. Twelve letters stay whole;
    // "Christopher99" has 13 and becomes "CHRISTOPHER…".
    constexpr std::size_t most = 12;
    std::u32string letters = core::ToCodePoints(name);
    for (char32_t& c : letters) c = c >= U'a' && c <= U'z' ? c - 32 : c;
    if (letters.size() > most) {
        letters.resize(most - 1);
        letters += U'…';
    }
    return core::ToUtf8(letters);
}

}  // namespace

void MessageChatBar::InitChatBar(const std::string& channel) {
    ui_imgRed->SetActive(false);
    for (Chat* slot : {&newest, &before, &emo}) ClearText(*slot);
    current_md.reset();
    inputText->hint = LanguageTools::LoadName("room_say");
    if (caption) caption->text = inputText->hint;
    OnOpenMiniMessage(false);
    MessagePage::Channel = channel;
    // Listeners add up until MessagePage::OnClear, while the two callbacks below hold only the bar
    // that was set up last.
    MessagePage::Messagecallbacks.push_back(engine::Bound(this, [this](const MessagePage::MessageData& line) { UpdateMessage(line); }));
    MessagePage::OnOpencallback = engine::Bound(this, [this] {
        ui_imgRed->SetActive(false);
        trans->SetActive(false);
    });
    MessagePage::OnClosecallback = engine::Bound(this, [this] { trans->SetActive(true); });
}

void MessageChatBar::Start() {
    if (!isOfMatch) return;
    // Has to come first: OnClear also drops the listeners, so the other order would leave this bar
    // deaf.
    MessagePage::OnClear();
    InitChatBar();
}

void MessageChatBar::Enabled() {
    if (isWriting) inputText->Select();
}

void MessageChatBar::OpenEntry() {
    // Enter can also trigger the button itself; with the keyboard off that is ignored, while a tap
    // still opens the field.
    if (isKeyboardActive || !engine::IsKeyStruck(engine::Key::enter)) OnOpenMiniMessage(true);
}

void MessageChatBar::OnOpenMiniMessage(bool isActive) {
    trans_entermessage->SetActive(isActive);
    trans_normal->SetActive(!isActive);
    if (isActive) return inputText->Select();
    inputText->Deselect();
    // Closing discards unsent text, so OnSendMessage has to read it before it closes the field.
    inputText->SetText("");
}

void MessageChatBar::OnSendMessage() {
    MessagePage::OnSendMessage(inputText->GetText());
    OnOpenMiniMessage(false);
}

void MessageChatBar::OnCloseExit() {
    isKeyboardActive = false;
    MessagePage::OnHide();
}

void MessageChatBar::UpdateMessage(const MessagePage::MessageData& line) {
    // MessagePage has already counted this line. While the window is open, the mark stays as it
    // is.
    if (!MessagePage::Instant) ui_imgRed->SetActive(MessagePage::NewMessageCount > 0);
    if (ui_tweenNotif) {
        ui_tweenNotif->ResetToBeginning();
        ui_tweenNotif->PlayForward();
    }
    if (line.emo < 0) {
        ClearText(emo);
        SetText(newest, line);
        // Uses the previous line before it is overwritten. After "A" and "B" the strip shows B
        // with A before it; a face then clears both, and a following "C" stands alone.
        if (current_md) SetText(before, *current_md);
        current_md = line;
    } else {
        ClearText(newest);
        ClearText(before);
        SetText(emo, line);
        current_md.reset();
    }
}

void MessageChatBar::SetText(Chat& slot, const MessagePage::MessageData& line) {
    slot.trans->SetActive(true);
    if (slot.ui_textMessage) {
        // Marked lines already contain markup and would show their tags if escaped.
        const std::string words = line.isMarked ? line.message : engine::EscapeMarkup(line.message);
        slot.ui_textMessage->text =
            Phrases::About(NguiService::LabelColor("[b]" + engine::EscapeMarkup(ShortName(line.name)) + "[/b]", line.colorname), words);
        LabelAutoAddDot::LetsAddDot(slot.ui_textMessage.Get(), false);
    }
    const auto& faces = Store::GUI().EmoSprites;
    if (slot.ui_ico && line.emo >= 0 && std::size_t(line.emo) < faces.size()) slot.ui_ico->sprite = faces[std::size_t(line.emo)];
}

void MessageChatBar::Step() {
    // Noted before the early return, since Enabled relies on it to give the cursor back.
    isWriting = engine::TextEntry::Selected() == inputText.Get();
    if (!trans_entermessage->IsActiveSelf() || MessagePage::Instant) return;
    // Text that was typed but not sent keeps the field open.
    const bool isLeft = !engine::TextEntry::Selected() && inputText->GetText().empty();  // the player tapped elsewhere
    if (isLeft || (isKeyboardActive && engine::IsKeyPressed(engine::Key::escape))) OnOpenMiniMessage(false);
}
