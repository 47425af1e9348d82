/*
 * Keeps the lines of the current channel and shows them in the chat window. The lines, listeners
 * and unread count are static, so they exist without the window, and Instant is the window while
 * it is open. What the player writes goes out through CommunicationSystem and enters the list only
 * when it is received, by way of OnAddNewMessage. Opening and closing the window resets the count
 * and tells the chat bar.
 */
#include "screens/chat/MessagePage.h"

#include "arena/camera/CameraView.h"
#include "engine/Scene.h"
#include "engine/input/Input.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/time/Timmer.h"
#include "gamedata/language/KeywordBanned.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"
#include "match/ArenaManager.h"
#include "player/analytics/AnalyticsTools.h"
#include "player/tools/MemoKey.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/chat/MessageObj.h"
#include "ui/lists/FillList.h"

namespace {

constexpr float warningSeconds = 3.5f;
constexpr std::size_t rowsSeen = 4;
constexpr std::int32_t aroundFaces = 36;

// While the player writes, the board neither turns nor takes taps.
void EnableBoard(bool isEnabled) {
    if (CameraView* view = CameraView::instance()) view->OnArenaAction(CameraView::ArenaAction::all, isEnabled);
    else GameSetting::setting().isIgnoreClickArena = false;
}

}  // namespace

// ---- The chat of the room

void MessagePage::OnClear() {
    // Subscriptions go along with the lines, so a chat bar must be set up again afterwards. The
    // channel stays.
    MessageDatas.clear();
    Messagecallbacks.clear();
    OnOpencallback = OnClosecallback = {};
    NewMessageCount = 0;
    if (Instant) Instant->Refresh();
}

void MessagePage::OnAddNewMessage(MessageData line) {
    // Lines of other channels are dropped, not stored for later.
    if (line.channel != Channel) return;
    // Counts up before the listeners run, as the chat bar reads it to show its mark. It also rises
    // while the window is open, which is why OnClose resets it.
    ++NewMessageCount;
    MessageDatas.push_back(line);
    if (Instant) Instant->Refresh();
    // Walks over a copy, so a listener may add or clear listeners during the loop.
    for (const auto listeners = Messagecallbacks; const messagecallback& hear : listeners) hear(line);
}

// Adds a line on this client only. The text counts as markup, so callers must escape any player
// names in it.
void MessagePage::OnSystemMessage(const std::string& text, engine::Texture* icon, bool isRed) {
    OnAddNewMessage(
        {.name = LanguageTools::LoadName("system"), .message = text, .isRed = isRed, .isMarked = true, .img = icon, .channel = Channel});
}

void MessagePage::OnSendMessage(std::string_view text) {
    if (text.empty()) return;
    AnalyticsTools::Save("meta/social/chat", 1);
    CommunicationSystem::OnSendMessage(text);
}
void MessagePage::OnSendEmo(std::int32_t index) {
    AnalyticsTools::Save("meta/social/sticker", 1);
    CommunicationSystem::OnSendMessage({}, index);
}

// ---- The window

void MessagePage::OnOpen() {
    if (!Instant) OpenPage();
}
void MessagePage::OnOpenExtranalEmo() {
    // OnInit reads this flag to choose between the full window and the faces alone, so it has to
    // be set before OnInit runs.
    if (!Instant && OpenPage()) Instant->isOnlyFaces = true;
}
void MessagePage::OnHide() {
    if (Instant) Instant->ClosePage();
}

void MessagePage::OnInit() {
    NewMessageCount = 0;
    title->text = LanguageTools::LoadName("chat");
    ui_txtMessage->hint = LanguageTools::LoadName("room_say");
    ui_txtMessage->limit = std::int32_t(CommunicationSystem::longestLine);
    warning->SetActive(false);
    t_mover->SetActive(!isOnlyFaces);
    t_emo->SetActive(isOnlyFaces);
    FillList(*grid_emo, p_emo, Store::GUI().EmoSprites,
             [](MessageFace& each, const engine::Asset<engine::Sprite>& face) { each.picture->sprite = face; });
    // Rounds up to whole lines: 10 faces at 4 per line give (10 + 3) / 4 = 3. With cells 50 high
    // the panel is then 36 + 150 = 186 high.
    const auto faces = std::int32_t(Store::GUI().EmoSprites.size()), lines = (faces + grid_emo->maxPerLine - 1) / grid_emo->maxPerLine;
    t_emo->Get<engine::Widget>()->SetHeight(aroundFaces + lines * std::int32_t(grid_emo->cellHeight));
    // Both callbacks must be in place before Refresh, whose reload depends on them for the number
    // and content of the rows.
    reuseScrollView->OnGetNumberOfRow = [](auto&) { return std::int32_t(MessageDatas.size()); };
    reuseScrollView->OnItemForRowAtIndex = [](auto&, engine::Node& row, std::int32_t i) {
        row.Get<MessageObj>()->Init_messagechat(MessageDatas[std::size_t(i)]);
    };
    Refresh();
    reuseScrollView->MoveToValue(1);
    if (!isOnlyFaces) ui_txtMessage->Select();
    if (ArenaManager::isReady) EnableBoard(false);
    // The count is already 0 here, matching the chat bar, which hides its mark in this callback.
    if (OnOpencallback) OnOpencallback();
}

void MessagePage::OnClose() {
    NewMessageCount = 0;
    EnableBoard(true);
    if (OnClosecallback) OnClosecallback();
}

// A player who has scrolled up keeps that position.
void MessagePage::Refresh() {
    // Measured before the reload, which can change the position. With five lines, a bar at 0.97
    // moves on to the newest line and one at 0.5 stays; up to four lines there is no need to move.
    const bool isAtEnd = reuseScrollView->ScrollView->GetBarValue().y >= 0.95f;
    reuseScrollView->ReloadData();
    if (isAtEnd && MessageDatas.size() > rowsSeen) reuseScrollView->MoveToValue(1);
}

void MessagePage::Step() {
    // While a text field is selected, Escape doesn't close the window.
    if (engine::IsKeyPressed(engine::Key::escape) && !engine::TextEntry::Selected()) ClosePage();
}

void MessagePage::OnSubmit() {
    const std::string text = ui_txtMessage->GetText();
    // Emptied at once, because the check answers later and the player may already be writing the
    // next line. The callback works with its own copy of the text.
    ui_txtMessage->SetText("");
    if (text.empty()) return;
    KeywordBanned::IsVerify(text, engine::Bound(this, [this, text](const std::optional<std::string>& banned) {
                                // No value means that nothing banned was found. Otherwise the line
                                // isn't sent, and the warning shows for 3.5 seconds.
                                if (!banned) return OnSendMessage(text);
                                warning_popup->text = LanguageTools::LoadDescription("error_sensitiveword");
                                warning->SetActive(true);
                                Service::Timmer::Wait(warningSeconds, warning.Get(), [this] { warning->SetActive(false); });
                            }));
}

void MessagePage::OnOpenEmo() { t_emo->SetActive(!t_emo->IsActiveSelf()); }
void MessagePage::OnCloseEmo() {
    t_emo->SetActive(false);
    // A window opened only for faces has nothing left to show without them.
    if (isOnlyFaces) ClosePage();
}
// Needs the window to be open, as Instant is used without a check.
void MessageFace::Send() { MessagePage::Instant->Choose(index); }

void MessagePage::Choose(std::int32_t face) {
    // May close the whole window; sending afterwards still works, because OnSendEmo is static and
    // the index is a copy.
    OnCloseEmo();
    OnSendEmo(face);
}

std::vector<Page::Sample> MessagePage::GetSamples() {
    const auto talk = [] {
        OnClear();
        OnAddNewMessage({.name = "Mochi", .message = "Behind you!", .colorname = {0.96f, 0.55f, 0.59f, 1}});
        // This line isn't marked, so its "<3" has to appear as written.
        OnAddNewMessage({.name = "Pip", .message = "สวัสดี <3", .colorname = {0.47f, 0.62f, 0.97f, 1}});
        OnAddNewMessage({.name = "Lily", .colorname = {1, 0.85f, 0.47f, 1}, .emo = 1});
        OnSystemMessage(LanguageTools::LoadDescription("chat_flag", {"Mochi"}), Store::GUI().img.icon_Flag.Get());
    };
    const auto talkMuch = [talk] {
        talk();
        // Brings the list to 16 lines, well beyond the four that fit, so that it scrolls.
        for (int i = 0; i < 12; ++i) OnAddNewMessage({.name = "Pip", .message = std::to_string(i)});
    };
    const auto onlyFaces = [this, talk] {
        talk();
        isOnlyFaces = true;
    };
    return {{"empty", [] { OnClear(); }}, {"talk", talk}, {"scrolled", talkMuch}, {"faces", onlyFaces}};
}
