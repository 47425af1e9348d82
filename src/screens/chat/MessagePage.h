// The chat of a room: its lines, and the window that shows them.
//
//     MessagePage::OnAddNewMessage({.name = "Mochi", .message = "Behind you!"});     // also while the window is closed
//     MessagePage::OnOpen();
//
// Lines and listeners belong to the current room: call OnClear() first when entering one.
#pragma once
#include <functional>

#include "engine/widgets/Grid.h"
#include "engine/widgets/TextEntry.h"
#include "screens/chat/MessageFace.h"
#include "ui/Screen.h"
#include "ui/lists/ReuseScrollView.h"

class MessageObj;

class MessagePage : public Screen<MessagePage> {
public:
    static constexpr std::string_view source = "pages/MessagePage";

    struct MessageData {
        std::string name, message;  // as they were written; `isMarked`: the message contains markup
        engine::Color colorname, colorcontent;
        bool isRed = false, isMarked = false;
        std::int32_t emo = -1;   // a face of Store::GUI().EmoSprites in place of words
        std::int32_t seat = -1;  // -1: no seat
        engine::Asset<engine::Texture> img;
        std::function<void()> callback;  // called when the line is chosen
        std::string channel;
    };
    using messagecallback = std::function<void(const MessageData&)>;

    // The chat of the room.
    static inline std::vector<MessageData> MessageDatas;
    static inline std::vector<messagecallback> Messagecallbacks;  // called for every line
    static inline std::function<void()> OnOpencallback, OnClosecallback;
    static inline std::int32_t NewMessageCount = 0;  // since the window was opened or closed last
    static inline std::string Channel;               // only lines of this channel are taken

    static void OnClear();
    static void OnAddNewMessage(MessageData);
    static void OnSystemMessage(const std::string& text, engine::Texture* icon = nullptr, bool isRed = false);
    static void OnSendMessage(std::string_view text);
    static void OnSendEmo(std::int32_t index);

    // The window.
    static void OnOpen();
    static void OnOpenExtranalEmo();  // only the faces: a choice closes it
    static void OnHide();

    engine::Ref<engine::Node> t_mover, t_emo, warning;
    engine::Ref<engine::TextEntry> ui_txtMessage;
    engine::Ref<ReuseScrollView> reuseScrollView;
    engine::Ref<engine::Grid> grid_emo;
    engine::Ref<MessageFace> p_emo;
    engine::Ref<engine::Label> warning_popup, title;

    void OnInit() override;
    void OnClose() override;
    void Step() override;
    std::vector<Sample> GetSamples() override;

    void OnSubmit();
    void OnOpenEmo();
    void OnCloseEmo();
    void Choose(std::int32_t face);

    FIELDS_AFTER(Page, t_mover, t_emo, warning, ui_txtMessage, reuseScrollView, grid_emo, p_emo, warning_popup, title);
    CALLS_AFTER(Page, OnSubmit, OnOpenEmo, OnCloseEmo);

private:
    void Refresh();
    bool isOnlyFaces = false;
};
