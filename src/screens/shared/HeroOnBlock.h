// A live hero in a picture, on a block if the template has one.
//
//     <Use template="ui/kit/HeroOnBlock" name="hero" size="620 780"/>
//     hero->Show(*costume);                // worn by a hero that can wear it
//     hero->Show(owned);
#pragma once
#include "screens/shared/CharacterPreview.h"

class HeroOnBlock : public engine::Behaviour {
public:
    engine::Ref<engine::Image> picture;
    engine::OptionalRef<engine::Node> ground;  // a sample, below the picture

    void Show(const User::Inspector::UserCharacter&);
    void Show(const Costume::CostumeData&);
    void Clear();
    CharacterPreview* preview() const { return shown.Get(); }
    FIELDS_AFTER(engine::Behaviour, picture, ground);

private:
    void Show(CharacterPreview*);
    engine::Ref<CharacterPreview> shown;
};
