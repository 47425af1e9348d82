// The strip that shows the latest messages, signals unread ones, and takes a quick line.
#pragma once
#include "engine/motion/Tween.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/TextEntry.h"
#include "screens/chat/MessagePage.h"

class MessageChatBar : public engine::Behaviour {
public:
    struct Chat {
        engine::Ref<engine::Node> trans;
        engine::OptionalRef<engine::Label> ui_textMessage;
        engine::OptionalRef<engine::Image> ui_ico;
        FIELDS(trans, ui_textMessage, ui_ico);
    };

    engine::Ref<engine::Node> trans, trans_normal, trans_entermessage;
    Chat newest, before, emo;
    engine::Ref<engine::TextEntry> inputText;
    engine::Ref<engine::Node> ui_imgRed;  // there are unread messages
    engine::OptionalRef<engine::Label> caption;
    engine::OptionalRef<engine::Tween> ui_tweenNotif;
    bool isKeyboardActive = true;  // the Enter key begins a line
    bool isOfMatch = false;        // clears the chat when it starts

    void InitChatBar(const std::string& channel = {});
    void OpenChatBar() { MessagePage::OnOpen(); }
    void OnOpenEmo() { MessagePage::OnOpenExtranalEmo(); }
    void OpenEntry();
    void OnOpenMiniMessage(bool isActive);
    void OnSendMessage();
    void OnCloseExit();  // the room or the match ends: keys no longer open the chat
    void UpdateMessage(const MessagePage::MessageData&);

    void Start() override;
    void Enabled() override;  // a close-up may have interrupted the typing
    void Step() override;

    FIELDS_AFTER(engine::Behaviour, trans, trans_normal, trans_entermessage, newest, before, emo, inputText, ui_imgRed, caption,
                 ui_tweenNotif, isKeyboardActive, isOfMatch);
    CALLS(OpenChatBar, OnOpenEmo, OpenEntry, OnSendMessage);

private:
    static void SetText(Chat&, const MessagePage::MessageData&);
    static void ClearText(Chat& slot) { slot.trans->SetActive(false); }
    bool isWriting = false;  // the field has the cursor
    std::optional<MessagePage::MessageData> current_md;  // the words shown last
};
