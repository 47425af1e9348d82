// Choose a hero, and play against bots. Builds that are not for testing begin at once with the first hero.
#pragma once
#include "engine/widgets/Grid.h"
#include "screens/shared/CharacterPreview.h"
#include "ui/Screen.h"
#include "ui/lists/Obj.h"

namespace Map {
struct MapData;
}

class OfflineConsolePage : public Screen<OfflineConsolePage> {
public:
    static constexpr std::string_view source = "pages/OffilePage";

    engine::Ref<engine::Panel> mainpanel;
    engine::Ref<engine::Image> img_character;
    engine::Ref<engine::Label> txt_name;
    engine::Ref<engine::Grid> grid;
    engine::Ref<Obj> pCharcrer;
    engine::Ref<engine::Node> ground;  // below the hero
    engine::Ref<engine::Node> island;  // stands in the world, not on the screen

    const Character::CharacterData* character = nullptr;
    std::vector<engine::Ref<Obj>> Objs;
    engine::Ref<CharacterPreview> m_CharacterPreview;

    // Covers the screen and begins. Without a hero or a map, the default one is used.
    static void Letgo(const Character::CharacterData*, std::shared_ptr<const Map::MapData>);

    void OnInit() override;
    void Removed() override;
    void SelectCharacter(Obj&);
    void OnStartGame2() { OnStartGame("mode_duel"); }
    void OnStartGame4() { OnStartGame("mode_ffa"); }
    void OnBack();

    FIELDS_AFTER(Page, mainpanel, img_character, txt_name, grid, pCharcrer, ground, island);
    CALLS_AFTER(Page, OnStartGame2, OnStartGame4, OnBack);

private:
    void OnStartGame(const std::string& modeId);
};
