// The letter that lies open: its text, what it brings, until when.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "player/views/UserMailBox.h"

class MailContent : public engine::Behaviour {
public:
    engine::Ref<engine::Label> lb_header, lb_message, lb_hyperlink, lb_expiring, lb_rewardAmount;
    engine::Ref<engine::Image> ui_img_reward;
    engine::Ref<engine::Node> present, time, btn_delete, btn_recieve;
    engine::Ref<engine::ScrollView> text;

    void OpenContent(const User::Inspector::UserMailBox&);
    void OnClaim();
    void OnDelete();
    void OnClicLink();
    FIELDS_AFTER(engine::Behaviour, lb_header, lb_message, lb_hyperlink, lb_expiring, lb_rewardAmount, ui_img_reward, present, time,
                 btn_delete, btn_recieve, text);
    CALLS(OnClaim, OnDelete, OnClicLink);

    // What the sender wrote as `Look here: [url="https://.."]The new island[-]`.
    struct Written {
        std::string message, mailUrl, link;  // the text of the link
        explicit Written(const std::string& text);
    };

private:
    std::string mailUrl;
};
