// A prop that a hero wears for a while, such as the shield of a buff. Its template is below Prefabs/Action/.
#pragma once
#include "arena/action/ActionObj.h"
#include "gamedata/store/StoreAnimation.h"

class AvatarBody;
class CharacterFigure;

class ParentBodyObj : public ActionObj {
public:
    StoreAnimation::avatarbody avatarbody{};            // where it hangs
    std::string customBody;                             // or the name of a joint of the skeleton, for all of its pieces
    std::vector<engine::Ref<ParentBodyObj>> BodySuits;  // pieces that hang elsewhere
    bool isOfMaker = false;                             // for the holder and the giver of the buff, it turns with the giver's hero
    std::string ID;                                     // the ID of the buff that it belongs to
    engine::Ref<engine::Node> turnsAs;                  // the node whose rotation it copies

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
