// What the template of an environment is made of. Rules find further parts by their names: "anim", "cg", "ramp".
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "gamedata/store/StoreObject.h"

class EnvironmentParts : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Node> body;             // can be hidden: traps
    engine::OptionalRef<engine::ClipPlayer> anim;
    engine::OptionalRef<engine::MeshRenderer> ground;   // has another mesh on each terrain
    std::vector<engine::Asset<engine::Mesh>> terrains;  // green, dry, snow
    StoreObject DesEffect;                              // when it goes
    std::string sfxCreate, sfxDestory;                  // when it is laid, and when it goes: sounds by their names
    bool isRandomRotate = false;
    std::vector<float> vecRandromSize;                  // it is so much smaller or larger, from and to

    FIELDS_AFTER(engine::Behaviour, body, anim, ground, terrains, DesEffect, sfxCreate, sfxDestory, isRandomRotate, vecRandromSize);
};
