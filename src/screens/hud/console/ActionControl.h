// What a player picks an action with: a card of his bag, an ability, a thing that is always at hand. The console selects one
// at a time; which of them may be used now, and how that looks, each control knows itself.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Piece.h"
#include "match/view/BattleConsole.h"

class ActionControl : public engine::Behaviour {
public:
    engine::Ref<engine::Piece> piece;
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Node> blocked;
    engine::Ref<engine::Image> reveal;  // on the chosen one: whether it gives him away when he hides
    float chosenScale = 1.2f, chosenLift = 0;

    ActionData* actionData() const { return m_actionData; }
    bool IsSelected() const { return isSelected; }

    void Select();
    void UnSelect();
    virtual void Refresh() = 0;
    virtual void OnSelect() = 0;  // the tap

    FIELDS_AFTER(engine::Behaviour, piece, picture, blocked, reveal, chosenScale, chosenLift);
    CALLS(OnSelect);

protected:
    void SetAction(ActionData&);  // and a resting pointer or finger tells what it does
    virtual void Explain();
    bool IsBlocked() const;       // buffs, or the block under him, forbid it
    void Show(std::string_view paint, bool isUsable);

private:
    ActionData* m_actionData = nullptr;
    bool isSelected = false;
};
