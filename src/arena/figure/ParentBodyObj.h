// A prop that a hero wears for a while, such as the shield of a buff. Its template lies below Prefabs/Action/.
#pragma once
#include "arena/action/ActionObj.h"
#include "gamedata/store/StoreAnimation.h"

class AvatarBody;
class CharacterFigure;

class ParentBodyObj : public ActionObj {
public:
    StoreAnimation::avatarbody avatarbody{};            // where it hangs
    std::string customBody;                             // or a joint of his skeleton by name, for all of its pieces
    std::vector<engine::Ref<ParentBodyObj>> BodySuits;  // pieces that hang elsewhere
    bool isOfMaker = false;                             // it stands for whoever gave the buff: these two see it turn as he does
    std::string ID;                                     // whose prop it is: the buff's
    engine::Ref<engine::Node> turnsAs;                  // whose every turn it takes

    void Init(CharacterFigure&, std::string id);
    void Des();
    void Step() override;
    CharacterFigure* character() const;

    FIELDS_AFTER(ActionObj, avatarbody, customBody, BodySuits, isOfMaker);
    CALLS_AFTER(ActionObj, Des);

private:
    void Equip(ParentBodyObj& piece, AvatarBody&) const;
    engine::Ref<CharacterFigure> m_character;
};
