// The guide: all cards, blocks and events of a match, each with what it does and an example.
//
//     ManualPage::OpenPage();
//
// A thing is in it when ManualData has a row for it. An example is a little scene of content/ui/examples/, a picture, or a film:
// that is a picture, too, with its moments side by side.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Piece.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Table.h"
#include "foundation/time/Timmer.h"
#include "screens/social/ExampleScene.h"
#include "screens/social/ManualItem.h"
#include "ui/Screen.h"

struct ManualData;

class ManualPage : public Screen<ManualPage> {
public:
    static constexpr std::string_view source = "pages/ManualPage";

    struct Property {
        engine::Ref<engine::Label> lb_name, lb_description;
        engine::Ref<engine::Piece> ground;  // behind its picture
        engine::Ref<engine::Image> img_icon, img_example, img_large;  // large where there is no example
        engine::Ref<engine::Node> root_example, img_exampleLoadingBar, text;
        engine::Ref<ManualChip> pItemProperty;
        engine::Ref<engine::Table> gridProperty;
        FIELDS(lb_name, lb_description, ground, img_icon, img_example, img_large, root_example, img_exampleLoadingBar, text, pItemProperty,
               gridProperty);
    };
    engine::Ref<engine::Node> behind, btnsTap;
    engine::Ref<ManualSection> section;
    engine::Ref<engine::Table> grid;
    engine::Ref<engine::ScrollView> scroll;
    Property UIProperty;

    void OnInit() override;
    void OnClose() override { scene.Clear(); }
    void OpenTap(std::string_view name);  // action, environment, gameactivity
    void OnOpenTap(const engine::Cause&);
    void ViewData(const ManualItem&);
    void Step() override;

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, behind, btnsTap, section, grid, scroll, UIProperty);
    CALLS_AFTER(Page, OnOpenTap);

private:
    void LoadExample(const ManualData&);
    void ShowExample(engine::Texture*, bool isFilm);
    void HideExample();

    ExampleScene scene;
    std::int32_t moments = 1;  // of the film
    double begun = 0;
    std::string example;  // asked for last
};
