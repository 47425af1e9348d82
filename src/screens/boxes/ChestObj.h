// A chest among the missions: how often it can be opened, or else what it still needs. The whole card opens its page.
//
//     <Use template="ui/ChestCard" name="wood"><ChestObj Id="chest_wood"/></Use>      in a grid
//
// A chest that the player hasn't unlocked hides itself, and the others move up.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "screens/shared/bar/ResourcePage.h"

class ChestObj : public engine::Behaviour {
public:
    std::string Id;  // of the box
    engine::Ref<engine::Image> ui_imgIcon, ui_imgResourceIcon;
    engine::Ref<engine::Piece> ground;  // green while it can be opened
    engine::Ref<engine::Label> lb_name, lb_redNotif, ui_textResource, lb_next;
    engine::Ref<engine::Node> badge, t_available, t_request;  // one of the last two is shown
    engine::Ref<engine::Node> t_next;                         // the time until the next one, while one is available

    void Start() override { Init(); }
    void Step() override;
    bool Init();  // returns whether it is shown
    void OnSelectMe();
    FIELDS_AFTER(engine::Behaviour, Id, ui_imgIcon, ui_imgResourceIcon, ground, lb_name, lb_redNotif, ui_textResource, lb_next, badge,
                 t_available, t_request, t_next);
    CALLS(OnSelectMe);

private:
    void Show(bool isShown);
    engine::Ref<ResourcePage> bar;  // reports when the player has won or bought keys
};
