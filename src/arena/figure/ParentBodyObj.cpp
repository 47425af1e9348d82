/*
 * Hangs a worn prop and its extra pieces on a hero's body and removes them again. Init comes
 * first: it starts the action, notes the wearer and places the pieces. Des ends the action.
 */
#include "arena/figure/ParentBodyObj.h"

#include "arena/figure/CharacterFigure.h"
#include "engine/Scene.h"

CharacterFigure* ParentBodyObj::character() const { return m_character.Get(); }

void ParentBodyObj::Init(CharacterFigure& figure, std::string id) {
    ActionStart();
    ID = std::move(id);
    m_character = &figure;
    // The figure must already have an avatar with a body.
    AvatarBody& body = *figure.avatar->body;
    Equip(*this, body);
    for (const auto& piece : BodySuits)
        if (piece) Equip(*piece, body);
}

void ParentBodyObj::Equip(ParentBodyObj& piece, AvatarBody& body) const {
    // The joint name comes from this prop and goes for all its pieces, while avatarbody is each
    // piece's own. A piece with neither place stays where it is.
    engine::Node* custom = body.FindCostumeHierarchy(customBody);
    engine::Node* place = custom ? custom : body.OnFindParentBody(piece.avatarbody);
    if (place) AvatarBody::OnParentBody(piece.GetNode(), place);
}

void ParentBodyObj::Step() {
    if (turnsAs) GetNode()->SetRotation(turnsAs->GetRotation());
}

void ParentBodyObj::Des() {
    // The pieces may hang outside this node, so they are destroyed one by one.
    for (const auto& piece : BodySuits)
        if (piece) engine::Destroy(piece->GetNode());
    engine::Destroy(GetNode());
    ActionEnd();
}
