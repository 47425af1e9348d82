// Chooses the shot that ends the player's matches. A tap selects it.
#pragma once
#include "engine/widgets/Grid.h"
#include "gamedata/heroes/DurableData.h"
#include "ui/Screen.h"
#include "ui/lists/Obj.h"

class ChangeFinishHimPage : public Screen<ChangeFinishHimPage> {
public:
    static constexpr std::string_view source = "pages/ChangeFinishHimPage";

    engine::Ref<Obj> p_Obj;
    engine::Ref<engine::Grid> grid;

    static ChangeFinishHimPage* OpenPage(engine::Node* root, std::function<void()> changed);
    void SelectThisAvatar(Obj&);

    void OnInit() override;
    FIELDS_AFTER(Page, p_Obj, grid);

private:
    std::function<void()> changed;
};
