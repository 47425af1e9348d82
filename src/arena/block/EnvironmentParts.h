// What the template of an environment is made of. Rules find further parts by their names: "anim", "cg", "ramp".
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "gamedata/store/StoreObject.h"

class EnvironmentParts : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Node> body;             // hidden separately, for traps
    engine::OptionalRef<engine::ClipPlayer> anim;
    engine::OptionalRef<engine::MeshRenderer> ground;   // has another mesh on each terrain
    std::vector<engine::Asset<engine::Mesh>> terrains;  // green, dry, snow
    StoreObject DesEffect;                              // shown when it is removed
    std::string sfxCreate, sfxDestory;                  // sounds by name: when it is placed, and when it is removed
    bool isRandomRotate = false;
    std::vector<float> vecRandromSize;                  // random scale: least and most

    FIELDS_AFTER(engine::Behaviour, body, anim, ground, terrains, DesEffect, sfxCreate, sfxDestory, isRandomRotate, vecRandromSize);
};
