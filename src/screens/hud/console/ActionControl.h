// A control that picks an action: a card of the bag, an ability, a thing that is always at hand. The console selects one at a time;
// each control decides whether it can be used now, and how that looks.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Piece.h"
#include "match/view/BattleConsole.h"

class ActionControl : public engine::Behaviour {
public:
    engine::Ref<engine::Piece> piece;
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::Node> blocked;
    engine::Ref<engine::Image> reveal;  // on the chosen one: whether it reveals a hidden player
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
    void SetAction(ActionData&);  // and explains it when a pointer or finger rests here
    virtual void Explain();
    bool IsBlocked() const;       // buffs, or the block below the player, forbid it
    void Show(std::string_view paint, bool isUsable);

private:
    ActionData* m_actionData = nullptr;
    bool isSelected = false;
};
