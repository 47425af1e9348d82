// A skin costume, or an accessory that any hero can wear. The content builder makes a template for each row of the table of
// costumes.
//
// A skin names the mesh of its critter in this costume, and has a node for each kind of piece in it. An accessory is a model
// of its own that hangs from a joint of the body.
#pragma once
#include <vector>

#include "arena/avatar/AvatarCostumeObj.h"
#include "arena/avatar/ClothCharacter.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Particles.h"
#include "foundation/formula/Formula.h"
#include "gamedata/heroes/CostumeType.h"

class AvatarBody;

class AvatarCostume : public engine::Behaviour {
public:
    std::string CostumeID;
    Costume::CostumeType CostumeType = Costume::CostumeType::Skin;
    AvatarCostumeObj::CostumeObjectType CostumeObjectType{};  // what an accessory covers
    engine::Asset<engine::Mesh> dressed;                      // of a skin: the critter wearing it
    engine::Asset<engine::Texture> texture_color;             // another palette for it
    engine::Asset<engine::Texture> texture_alpha;             // which parts take the seat's colour; none: those that the model marks
    std::vector<engine::Ref<AvatarCostumeObj>> AvatarCostumeObjs;

    void Init(AvatarBody&);
    void SnapToBody(AvatarBody&);
    void OnReference();  // takes all pieces below
    void Hide(AvatarCostumeObj::CostumeObjectType);
    void UnHide();
    void Des();
    void CallbackToCostume(std::string_view InCase, std::string_view Data);
    void ActiveClothCharacters(bool isOn, float wait);
    AvatarBody* body() const;

    // Where its pieces sit on a hero: for some heroes they were adjusted by hand.
    void Load(std::string_view characterId);
    Service::Formula LoadAccessorie(std::string_view characterId, std::string_view costumeId) const;
    void Save(std::string_view characterId, std::string_view costumeId) const;  // until the game ends

    void AddRenderers(std::vector<engine::MeshRenderer*>& to) const { Add(Renderers, to); }
    void AddUnchangeRenderers(std::vector<engine::MeshRenderer*>& to) const { Add(UnchangeRenderers, to); }
    std::vector<ClothCharacter*> GetClothCharacterss() const;
    std::vector<engine::Particles*> GetParticleSystems() const;

    FIELDS_AFTER(engine::Behaviour, CostumeID, CostumeType, CostumeObjectType, dressed, texture_color, texture_alpha, AvatarCostumeObjs);

private:
    template <class T>
    static void Add(const std::vector<engine::Ref<T>>& from, std::vector<T*>& to) {
        for (const engine::Ref<T>& each : from)
            if (each) to.push_back(each.Get());
    }
    void Gather(engine::Node&);

    engine::Ref<AvatarBody> m_body;
    std::vector<engine::Ref<engine::MeshRenderer>> Renderers, UnchangeRenderers;
    std::vector<engine::Ref<ClothCharacter>> ClothCharacters;
    std::vector<engine::Ref<engine::Particles>> ParticleSystems;
};
