// What players who are out can still do: see their points and mark blocks for the living. Each mark has to be confirmed, and the next
// one takes a while.
#pragma once
#include "engine/widgets/Grid.h"
#include "screens/hud/dead/ConsoleDeadActionObj.h"
#include "ui/Screen.h"

class BlockObj;

class ConsoleDeadAction : public Screen<ConsoleDeadAction> {
public:
    static constexpr std::string_view source = "pages/ConsoleDeadAction";
    using DeadActionData = MatchLooks::DeadActionData;

    engine::Ref<engine::Grid> grid_deadAction;
    engine::Ref<ConsoleDeadActionObj> p_deadActionObj;
    engine::Ref<engine::Label> textRampagePoint, hint;
    engine::Ref<engine::Node> hintPlate;

    void OnInit() override;
    void OnClose() override;

    void Select(ConsoleDeadActionObj&);
    void OnSelectBlock(BlockObj&);  // asks the player to confirm the mark
    void DeselectAll();
    void Removed() override;

    FIELDS_AFTER(Page, grid_deadAction, p_deadActionObj, textRampagePoint, hint, hintPlate);

private:
    void MarkBlocks(bool isMarked);
    void Ping(BlockObj&);
    engine::Ref<ConsoleDeadActionObj> current;
};
