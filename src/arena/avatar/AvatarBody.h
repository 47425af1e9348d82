// How an avatar looks: its critter in one skin costume and any number of accessories, the weapon in its hand, colours,
// the flash of a hit, and the places where other things hang.
//
//     body->OnEquipCostume("skin_fox_pirate");
//     body->OnEquipAccessories(std::vector<std::string>{"wear_fox_beanie"});
//     body->OnParentBody(crown, AvatarBody::avatarbody::f_tophead);
//
// A dressed critter is one mesh: the skin costume names it, and its pieces say which parts of it are drawn. Ids come from
// other players too; only those of the catalogue are taken.
#pragma once
#include <optional>

#include "arena/avatar/AvatarCostume.h"
#include "arena/avatar/AvatarJoint.h"
#include "arena/avatar/AvatarOwner.h"
#include "arena/avatar/WeaponObj.h"
#include "engine/draw/Figure.h"
#include "foundation/time/Timmer.h"
#include "gamedata/store/StoreAnimation.h"

class AvatarObj;

class AvatarBody : public engine::Behaviour {
public:
    using avatarbody = StoreAnimation::avatarbody;
    using Renderers = std::vector<engine::MeshRenderer*>;

    engine::Ref<engine::Figure> figure;
    engine::Asset<engine::Template> costumeDefault;
    engine::Asset<engine::Texture> texturedefault;           // palette of the bare critter; none: the model's own
    std::vector<engine::Ref<engine::Node>> portable_weapon;  // carried at rest
    std::string fineness;                                    // ".menu" or ".portrait": finer models for larger pictures

    void Init(AvatarOwner*, AvatarObj&);
    void UpdateModel();
    AvatarObj* GetAvatarObj() const;

    // Costumes.
    AvatarCostume* OnEquipCostume(const engine::Template*);
    AvatarCostume* OnEquipCostume(std::string_view costumeId);
    AvatarCostume* OnEquipDefaultCostume();  // the template's, else the hero's first one in the catalogue
    std::vector<AvatarCostume*> OnEquipAccessories(const std::vector<std::string>& costumeIds);
    AvatarCostume* OnEquipAccessories(std::string_view costumeId);  // one more, without refreshing materials and hidden pieces
    void OnUnEquipAccessories(std::string_view costumeId);
    void OnUnEquipAccessories();
    AvatarCostume* avatarCostume() const { return m_avatarCostume.Get(); }
    bool isEquipCostume() const { return bool(m_avatarCostume); }
    std::vector<AvatarCostume*> avatarAccessories() const;
    void RefreshGetRender();
    void RefreshHideAsset();  // a moment later, accessories hide what lies below them
    void CallbackToCostume(std::string_view InCase, std::string_view Data);
    void Wear(const engine::Asset<engine::Mesh>&);  // for costumes; none: the bare critter's fur

    // Looks. "Unchange" are parts that keep their colours.
    Renderers GetRenderers(bool isWithUnchange) const;
    Renderers GetAllRender() const;
    std::vector<ClothCharacter*> GetAllCloth() const;
    void ChangeMaterialStyleToMaster();
    void ChangeMaterialStyleToMasterCapture();
    void RegisDefaultMaterial();
    void RestoreMaterial();
    void ChangeMaterial(engine::Material*);
    void ChangeColor(engine::Color, bool isFinishHim = false);
    engine::Color CurrentColor() const { return currentColor; }
    void Clean();
    void ChangeTexture(engine::Texture*);
    void ChangePlayerColorOnTexture(std::int32_t team);
    void ChangePlayerColorOnTexture(engine::Color, std::int32_t team);
    void ReLayer(std::int32_t layer);

    // Hits and scaling.
    void Hit();
    void Dead() { isDead = true; }
    void Scale(bool Down, bool isForce);  // shrinks the hero into an object, or lets it grow out again

    // Weapons and carried things.
    WeaponObj* OnTakeWeapon(const std::string& weapon);  // for three seconds at most
    void OnClearWeapon();
    void OnPortableWeapon(bool display);
    WeaponObj* weapon() const { return m_weapon.Get(); }
    engine::Node* OnFindParentBody(avatarbody) const;  // none for places that only a match has
    void OnParentBody(engine::Node*, avatarbody);
    static void OnParentBody(engine::Node*, engine::Node* parent);
    void OnDesParentBody(std::string_view name, avatarbody);
    engine::Node* FindHierarchy(avatarbody) const;
    engine::Node* FindCostumeHierarchy(std::string_view name) const;

    AvatarJoint& avatarJoint();  // created at its first use
    void SetupJoint();
    void DesJoint();

    void Wake() override;
    void Disabled() override;

    FIELDS_AFTER(engine::Behaviour, figure, costumeDefault, texturedefault, portable_weapon, fineness);

private:
    friend class AvatarObj;
    void FinishChange();
    void HideCovered();
    void ChangeStyle(const engine::Asset<engine::Material>& from, const engine::Asset<engine::Material>& to,
                     const engine::Asset<engine::Material>& toSingleFace);
    engine::Routine Flash();
    void EndFlash();

    engine::Asset<engine::Mesh> fur;  // the bare critter
    engine::Ref<AvatarObj> avatarObj;
    engine::Ref<AvatarOwner> character;
    engine::Ref<AvatarJoint> m_avatarJoint;
    engine::Ref<AvatarCostume> m_avatarCostume;
    std::vector<engine::Ref<AvatarCostume>> m_avatarAccessories;
    std::vector<std::pair<engine::Ref<engine::MeshRenderer>, engine::Ref<engine::Material>>> matsDefault;
    engine::Ref<WeaponObj> m_weapon;
    Service::Timmer::Timer TimeHideAsset;
    engine::Running corohit;
    engine::Color currentColor;
    std::optional<engine::Color> colorBeforeHit;
    bool isDead = false;
};
