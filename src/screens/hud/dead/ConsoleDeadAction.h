// What a player who is out can still do: he sees his points and marks blocks for the living. Each mark has to be confirmed,
// and then he waits a while for the next.
#pragma once
#include "engine/widgets/Grid.h"
#include "gamedata/store/MatchLooks.h"
#include "ui/Screen.h"
#include "ui/lists/Obj.h"

class BlockObj;

class ConsoleDeadAction : public Screen<ConsoleDeadAction> {
public:
    static constexpr std::string_view source = "pages/ConsoleDeadAction";
    using DeadActionData = MatchLooks::DeadActionData;

    engine::Ref<engine::Grid> grid_deadAction;
    engine::Ref<Obj> p_deadActionObj;
    engine::Ref<engine::Label> textRampagePoint, hint;
    engine::Ref<engine::Node> hintPlate;

    void OnInit() override;
    void OnClose() override;

    void Select(Obj& button, const DeadActionData&);
    void OnSelectBlock(BlockObj&);  // and he is asked whether he means it
    void DeselectAll();
    void Removed() override;

    FIELDS_AFTER(Page, grid_deadAction, p_deadActionObj, textRampagePoint, hint, hintPlate);

private:
    void MarkBlocks(bool isMarked);
    void Ping(BlockObj&);
    void CoolDown(Obj& button, std::int32_t seconds);
    static void Refresh(Obj& button);
    static void Choose(Obj& button, bool isChosen);

    engine::Ref<Obj> current;
    const DeadActionData* action = nullptr;
};
