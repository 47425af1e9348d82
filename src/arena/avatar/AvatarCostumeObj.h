// One piece of a costume: a hat, a beard, a bag. Accessories hide the pieces of their own kind.
#pragma once
#include <string>

#include "engine/Node.h"

class AvatarCostume;
namespace engine {
class ClipPlayer;
}

class AvatarCostumeObj : public engine::Behaviour {
public:
    ENUM_IN_CLASS(CostumeObjectType, None = 0, Head = 10, TopHead, Hat, HatStick, FaceStick = 20, FaceMask, FaceEye, FaceGlasses, FaceBeard,
                  FaceCheek, Bag = 30, BagStick, Wing, Body = 40, Scarf, Bust, Beside, BodyStick, Hand = 50, HandStick, Foot = 60, Pet)

    CostumeObjectType costumeObjectType{};  // None is never hidden
    std::string position;                   // where it hangs: "f_tophead"; empty: it stays with its costume
    std::string note;

    void Init(AvatarCostume*);
    AvatarCostume* avatarCostume() const;
    void Hide(bool isHidden) { GetNode()->SetActive(!isHidden); }
    void CallbackToCostume(std::string_view InCase, std::string_view Data);  // "animation" plays its own clip of that name
    engine::ClipPlayer* animation() const;

    FIELDS_AFTER(engine::Behaviour, costumeObjectType, position, note);

private:
    mutable engine::Ref<AvatarCostume> m_avatarCostume;
};
