// A hero as everybody sees him: his critter, dressed, in motion. The same avatar stands in a match, below the figure of its
// player, and in menus, where it is nobody's.
//
//     AvatarObj* fox = AvatarObj::Create("cha_0", stage);
//     fox->body->OnEquipCostume("skin_fox_pirate");
//     fox->animation->OnAnimState(AnimState::hello);
#pragma once
#include <functional>
#include <optional>

#include "arena/avatar/AvatarAnim.h"
#include "arena/avatar/AvatarBody.h"

class AvatarObj : public engine::Behaviour {
public:
    std::string ID;  // of the hero
    engine::Ref<AvatarAnim> animation;
    engine::Ref<AvatarBody> body;

    // None when there is no such hero. It dresses in the next frame, or as soon as Init() is called.
    static AvatarObj* Create(std::string_view characterId, engine::Node* parent);

    void Init(AvatarOwner* = nullptr);  // only the first time
    void Ready();                       // stands below its owner
    // Another one, dressed alike and turned the same way, that belongs to nobody. Below `root`, which goes back to 0 0 0.
    AvatarObj* Clone(engine::Node* root, engine::Material* = nullptr, std::optional<engine::Color> = {}) const;
    void UnlinkOwnerCharacterObj();
    void Dead(const std::string& FinishHimID, std::function<void()> done);  // by this finishing move

    AvatarOwner* getCharacter() const { return character.Get(); }
    const StoreAnimation::ChatacterStep* characterSetup() const;  // what is heard and seen at the steps of his clips

    void Start() override { Init(); }

    FIELDS_AFTER(engine::Behaviour, ID, animation, body);

private:
    engine::Ref<AvatarOwner> character;
    bool isInit = false;
};
