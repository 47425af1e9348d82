// The templates of heroes, their costumes, and the materials that change their whole look.
#pragma once
#include "engine/draw/Material.h"
#include "engine/motion/StateChart.h"
#include "gamedata/GameDataTools.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/store/StoreObject.h"

// Gives access to the templates of heroes and their clothing. Avatars are found through the stock
// of this object, while costumes and accessories go directly to LoadAssetsCenter, which is why
// those methods are static and need no registry.
class StoreCharacter : public engine::Behaviour {
public:
    using CostumeType = Costume::CostumeType;

    engine::Asset<engine::StateChart> AnimOverrideCtrMaster;  // how all critters move
    StoreObject characterManager, pPreview, pSkinCapture, pJointSetup, pCharacter, none;
    engine::Asset<engine::Material> MasterDefault, MasterChange, MasterChangeSingleFace, MatAbilityShader, MatHide, MasterChapture,
        GhostSpirite;
    engine::Color ColorHide;

    engine::Template* FindAvatar(std::string_view characterId) { return stock.Find(characterId); }
    // The row's ID serves as the template's name, so both have to agree.
    engine::Template* FindAvatar(const GameDataTools& character) { return FindAvatar(character.ID); }
    // A skin belongs to one avatar, so both IDs are needed to find it.
    static engine::Template* FindCostume(std::string_view avatarId, std::string_view costumeId) {
        return LoadAssetsCenter::LoadCostume(CostumeType::Skin, avatarId, costumeId);
    }
    static LoadAssetsCenter::Templates FindCostumes(std::string_view avatarId) {
        return LoadAssetsCenter::LoadCostumes(CostumeType::Skin, avatarId);
    }
    // Accessories aren't tied to an avatar; the avatar's ID is left empty here and in the list of
    // all of them.
    static engine::Template* FindAccessories(std::string_view costumeId) {
        return LoadAssetsCenter::LoadCostume(CostumeType::Accessorie, {}, costumeId);
    }
    static LoadAssetsCenter::Templates FindAccessories() { return LoadAssetsCenter::LoadCostumes(CostumeType::Accessorie, {}); }

    FIELDS_AFTER(engine::Behaviour, AnimOverrideCtrMaster, characterManager, pPreview, pSkinCapture, pJointSetup, pCharacter, none,
                 MasterDefault, MasterChange, MasterChangeSingleFace, MatAbilityShader, MatHide, MasterChapture, GhostSpirite, ColorHide);

private:
    // Filled while the game runs, not authored, so it isn't among the fields.
    LoadAssetsCenter::Stock stock{LoadAssetsCenter::PrefabsType::Character};
};
