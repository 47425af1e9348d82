// One of the letters on the list: new, read, or the one that lies open.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "player/views/UserMailBox.h"

class MailObj : public engine::Behaviour {
public:
    engine::Ref<engine::Piece> ground;
    engine::Ref<engine::Image> ui_img_icon;
    engine::Ref<engine::Label> lb_header, lb_expiring;
    engine::Ref<engine::Node> icon_unread, gift;

    void Init(const User::Inspector::UserMailBox&, bool isOpen);
    void OnSelectMe();
    FIELDS_AFTER(engine::Behaviour, ground, ui_img_icon, lb_header, lb_expiring, icon_unread, gift);
    CALLS(OnSelectMe);

private:
    std::string mail;  // its ID
};
