// What a player who is out can still do: he sees his points and marks blocks for the living. Each mark has to be confirmed,
// and then he waits a while for the next.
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
    void OnSelectBlock(BlockObj&);  // and he is asked whether he means it
    void DeselectAll();
    void Removed() override;

    FIELDS_AFTER(Page, grid_deadAction, p_deadActionObj, textRampagePoint, hint, hintPlate);

private:
    void MarkBlocks(bool isMarked);
    void Ping(BlockObj&);
    engine::Ref<ConsoleDeadActionObj> current;
};
