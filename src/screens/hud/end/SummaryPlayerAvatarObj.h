// One player of the match: the result, and what can be done about the player.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "screens/hud/PlayerFace.h"
#include "ui/lists/UIDropDown.h"

class SummaryPlayerAvatarObj : public engine::Behaviour {
public:
    engine::Ref<engine::Piece> ground, img_light;  // the card; the colour of the seat
    engine::Ref<engine::Image> avatar, img_mvp, img_Rank;
    engine::Ref<engine::Label> lb_seat, lb_playerName, lb_flagCount, lb_killCount, lb_mvp;
    engine::Ref<engine::Node> crown, playing;      // has won; plays on
    engine::Ref<engine::Node> self;                // below the player's own name
    engine::Ref<engine::Grid> others;              // and below those of the others
    engine::Ref<engine::Node> t_playagain;
    engine::Ref<engine::Button> btn_like, btn_addfreind;
    engine::Ref<engine::Node> liked, befriended;   // replace these buttons
    engine::Ref<UIDropDown> dropDown;              // profile, block, report

    void InitConclusion(PlayingData&, std::int32_t winnerTeam);
    void SetWidth(std::int32_t);
    bool OnAcceptReplay();  // shows whether the player plays on with the others
    void OnLike();
    void OnAddFriend();
    void OnOption(const engine::Cause&);

    FIELDS_AFTER(engine::Behaviour, ground, img_light, avatar, img_mvp, img_Rank, lb_seat, lb_playerName, lb_flagCount, lb_killCount,
                 lb_mvp, crown, playing, self, others, t_playagain, btn_like, btn_addfreind, liked, befriended, dropDown);
    CALLS(OnLike, OnAddFriend, OnOption);

private:
    void InitActions(), ShowFriendship();
    const std::string& UserID() const;

    engine::Ref<PlayingData> m_playing;
};
