// One thing that was said, where it is seen: a row of the chat window, a bubble beside a player, a marker on a block.
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "screens/chat/MessagePage.h"

class MessageObj : public engine::Behaviour {
public:
    struct MessageBoxData {
        engine::OptionalRef<engine::Label> ui_txtMessage;
        engine::OptionalRef<engine::Image> ui_sprIcon;
        engine::OptionalRef<engine::Widget> ui_imgBg;
        engine::OptionalRef<engine::Node> tip;      // points at the speaker
        std::vector<std::int32_t> widths, heights;  // with a face, with words
        FIELDS(ui_txtMessage, ui_sprIcon, ui_imgBg, tip, widths, heights);
    };
    struct MessageChatData {
        engine::OptionalRef<engine::Label> ui_txtName, ui_txtMessage;
        engine::OptionalRef<engine::Image> ui_sprIcon, ui_imgIcon;
        engine::OptionalRef<engine::Widget> ui_imgRed;
        FIELDS(ui_txtName, ui_txtMessage, ui_sprIcon, ui_imgIcon, ui_imgRed);
    };
    struct PingData {
        engine::OptionalRef<engine::MeshRenderer> ui_sprRender, ui_sprRing;  // over the block, and around it
        FIELDS(ui_sprRender, ui_sprRing);
    };

    MessageBoxData messageBox;
    MessageChatData messageChat;
    PingData Ping;

    // Shows a bubble beside the node; it disappears by itself.
    static MessageObj* Say(engine::Node* beside, const std::string& text, std::int32_t emo);

    void Init_messagebox(const std::string& text, std::int32_t emoID);
    void Init_messagechat(const MessagePage::MessageData&);
    void Init_ping(std::int32_t team);
    void Init_deadping(std::int32_t team);  // stays until it is removed

    void open_messagebox();
    void OnSelect();

    FIELDS_AFTER(engine::Behaviour, messageBox, messageChat, Ping);
    CALLS(open_messagebox, OnSelect);

private:
    void Tint(std::int32_t team);
    std::function<void()> callback;
};
