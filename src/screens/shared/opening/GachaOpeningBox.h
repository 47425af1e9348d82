// A box that opens: it lands, shakes, and lets go of its lid. It has a place and a camera of its own, and is shown in a picture.
//
//     auto* box = GachaOpeningBox::Create("chest_gold", *picture);
//     box->BoxAction(GachaOpeningBox::Boxaction::open);
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Image.h"

class GachaOpeningBox : public engine::Behaviour {
public:
    ENUM_IN_CLASS(Boxaction, idle, fallingfinish, ready, open)
    struct Look {
        std::string ID;  // of what is opened
        engine::Asset<engine::Mesh> body, lid;
        engine::Vec3 hinge;  // about which the lid turns; none: it flies off
        FIELDS(ID, body, lid, hinge);
    };

    std::vector<Look> Looks;  // the first is also for what has none
    engine::Ref<engine::MeshRenderer> body, lid;
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Node> eye, burst, stand;  // stand: a block below it, hidden at first

    static GachaOpeningBox* Create(std::string_view gachaID, engine::Image&);
    void BoxAction(Boxaction);
    void FastSpeed(float);

    FIELDS_AFTER(engine::Behaviour, Looks, body, lid, anim, eye, burst, stand);

private:
    void Init(std::string_view gachaID);
    bool isHinged = false;
};
