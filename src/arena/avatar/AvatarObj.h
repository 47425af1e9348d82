// A hero as everybody sees it: a dressed, moving critter. The same avatar is used in matches, below the figure of its
// player, and in menus, where it has no owner.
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

    // Returns none when there is no such hero. The avatar is dressed in the next frame, or as soon as Init() is called.
    static AvatarObj* Create(std::string_view characterId, engine::Node* parent);

    void Init(AvatarOwner* = nullptr);  // only the first call counts
    void Ready();                       // shows it, and puts it below its owner
    // A copy without an owner, dressed alike and facing the same way. It hangs below `root`, which is moved back to 0 0 0.
    AvatarObj* Clone(engine::Node* root, engine::Material* = nullptr, std::optional<engine::Color> = {}) const;
    void UnlinkOwnerCharacterObj();
    void Dead(const std::string& FinishHimID, std::function<void()> done);  // plays this finishing move

    AvatarOwner* getCharacter() const { return character.Get(); }
    const StoreAnimation::ChatacterStep* characterSetup() const;  // sounds and effects at the steps of the hero's clips

    void Start() override { Init(); }

    FIELDS_AFTER(engine::Behaviour, ID, animation, body);

private:
    engine::Ref<AvatarOwner> character;
    bool isInit = false;
};
