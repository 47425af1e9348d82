// The banner of a close-up: who does what to whom.
#pragma once
#include "arena/staging/CombatCamera.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Grid.h"
#include "screens/hud/PlayerFace.h"

// Shows one player, the action and everyone it hits. Open fills the faces, with hitOne as the
// pattern for those in the hit grid, and the page then stays visible until Close is called.
class Duel : public engine::Behaviour {
public:
    engine::Ref<engine::Node> t_page;
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<PlayerFace> striker;
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Grid> hit;
    engine::Ref<PlayerFace> hitOne;

    void Open(const CombatCamera::CloseUp&);
    void Close() { t_page->SetActive(false); }

    FIELDS_AFTER(engine::Behaviour, t_page, anim, striker, icon, hit, hitOne);
};
