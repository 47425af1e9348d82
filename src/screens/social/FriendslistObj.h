// A player on the list of friends: who it is, whether they are online, and the one thing that can be done.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "player/views/UserFriend.h"

class FriendslistObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> ui_imgProfile, ui_imgRank, ui_imgStatus;
    engine::Ref<engine::Piece> ground;  // behind the face
    engine::Ref<engine::Label> ui_textName, ui_textStatus, ui_textLv;
    engine::Ref<engine::Node> t_gamecontent, t_status, bt_addfriend, bt_invite, bt_unban, t_done;
    engine::Ref<engine::Label> lb_done;

    void Init(const User::Inspector::UserFriend&, bool isBlocked);
    void OnSelectMe();
    void OnAdd();
    void OnInvite();
    void OnUnban();
    FIELDS_AFTER(engine::Behaviour, ui_imgProfile, ui_imgRank, ui_imgStatus, ground, ui_textName, ui_textStatus, ui_textLv, t_gamecontent,
                 t_status, bt_addfriend, bt_invite, bt_unban, t_done, lb_done);
    CALLS(OnSelectMe, OnAdd, OnInvite, OnUnban);

private:
    void ShowWhatCanBeDone(bool isBlocked);
    User::Inspector::UserFriend friendData;
};
