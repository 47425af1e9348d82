// A hero in motion inside a picture of a screen; dragging the picture turns the hero.
//
//     CharacterPreview* preview = CharacterPreview::Start(*hero, "", picture, -1);
//     preview->SetParentDestory(page->GetNode());                  // closes with the page
//     preview->avatar()->animation->OnAnimForce(AnimState::taunt);
//
// Each has its own camera, far from everything else.
#pragma once
#include "arena/avatar/AvatarObj.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Image.h"

namespace Character {
struct CharacterData;
}
namespace Costume {
struct CostumeData;
}
namespace Playing {
class Compact;
}
namespace User::Inspector {
class UserCharacter;
}

class CharacterPreview : public engine::Behaviour {
public:
    struct RotateStyle {
        ENUM_IN_CLASS(RotateStyleType, None, Center, Left, Right)
        RotateStyleType rotateStyleType{};
        float value = 0;  // degrees
        FIELDS(rotateStyleType, value);
    };
    using RotateStyleType = RotateStyle::RotateStyleType;
    using Texts = std::vector<std::string>;

    std::string ID;  // by which the caller finds it again
    engine::Ref<engine::Node> t_character;
    engine::Ref<engine::Camera> cam;
    std::vector<RotateStyle> RotateStyles;

    // None when there is no such hero. Seat -1: in the hero's own colours.
    static CharacterPreview* Start(const Character::CharacterData&, const std::string& costumeID, const Texts& accessories, engine::Image&,
                                   std::int32_t seat);
    static CharacterPreview* Start(const Character::CharacterData& hero, const std::string& costumeID, engine::Image& picture,
                                   std::int32_t seat) {
        return Start(hero, costumeID, {}, picture, seat);
    }
    static CharacterPreview* Start(const Character::CharacterData&, const Playing::Compact&, engine::Image&, std::int32_t seat);
    static CharacterPreview* Start(const User::Inspector::UserCharacter&, engine::Image&, std::int32_t seat);
    static CharacterPreview* Start(const Costume::CostumeData&, engine::Image&);  // on a hero that can wear it
    static const Character::CharacterData* WhoWears(const Costume::CostumeData&);
    static CharacterPreview* Start(AvatarObj&, engine::Image&);                   // takes over a figure that already exists

    static CharacterPreview* Find(std::string_view id);
    static void Des(std::string_view id);

    AvatarObj* avatar() const { return m_avatar.Get(); }
    void UpdateCharacter(const std::string& costumeID, const Texts& accessories, std::int32_t seat);
    void UpdateCharacter(const User::Inspector::UserCharacter&, std::int32_t seat);
    void UpdateCharacter(const std::string& costumeID, std::int32_t seat) { UpdateCharacter(costumeID, {}, seat); }
    void UpdateCharacter(const Texts& accessories);  // the costume stays
    void UpdateRotate(RotateStyleType);
    void UpdateRotate(float degrees) { t_character->SetLocalEuler({0, degrees, 0}); }
    void SetCameraAngles(float degrees) { m_avatar->GetNode()->SetLocalEuler({degrees, 0, 0}); }
    void FixPreviewScalePerfectSize();
    void SetParent(engine::Node* parent) { GetNode()->SetParent(parent); }
    void SetParentDestory(engine::Node* parent);  // closes when the parent is gone
    void Close();

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, t_character, cam, RotateStyles);

private:
    static CharacterPreview* Create();
    void Init(AvatarObj&, engine::Image&);
    void SetCameraPosition();
    const StoreAnimation::PreviewData& Setup() const;

    static inline std::vector<engine::Ref<CharacterPreview>> CharacterPreviews;
    engine::Ref<AvatarObj> m_avatar;
    engine::Ref<engine::Node> watched;
    bool isWatching = false;
};
