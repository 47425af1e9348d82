// The map editor's page: creates or opens a map, paints blocks, puts stones and traps on them, sets start positions, saves, and
// tests the map against bots. Opens instead of the menu when `isMapEditor` is set.
//
//     MapEditorInterface::Open();
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Piece.h"
#include "engine/widgets/TextEntry.h"
#include "mapeditor/EditorItem.h"
#include "mapeditor/MapEditorManager.h"
#include "ui/Screen.h"

class MapEditorInterface : public Screen<MapEditorInterface> {
public:
    static constexpr std::string_view source = "pages/MapEditorInterface";

    engine::Ref<engine::Node> t_login, t_editor, t_load, tgroupBorn, toolsBorn, t_isShuffle, problemPlate;
    engine::Ref<engine::TextEntry> input_name, input_x, input_y, ui_value;  // the last: how far from its block a player may start
    engine::Ref<engine::Label> problem, text_btn_clear, text_hight, pathURL;
    engine::Ref<engine::Grid> grid_File, grid_palette, grid_seats;
    engine::Ref<EditorItem> pItemFile, pItem, pSeat;
    engine::Ref<engine::Piece> btn_tap_block, btn_tap_env, btn_random, btn_fix;
    engine::Ref<engine::Button> btn_clear;

    static void Open();  // in an empty scene
    static MapEditorManager& Manager() { return *MapEditorManager::mapEditorManager; }

    void OnInit() override;
    void OnClose() override;
    std::vector<Sample> GetSamples() override;

    // The first panel.
    void OnCreate();
    void OnLoadList();
    void OpenURL();  // opens the folder of the maps in the system's file manager

    // Palettes.
    void OnTapBlock(), OnTapEnvorionment();

    // Changes of the selected blocks.
    void OnClearSelect(), OnSelectAll();
    void OnEnvRotate(), OnEnvRandom(), OnEnvFlag(), OnEnvDelete();
    void OnBlockUp(), OnBlockDown();
    void OnOpenBlockIDs();

    // Start positions.
    void OpenBorn();
    void OnBorn_Random(), OnBorn_Fix();
    void OnChangeShuffle();
    void ChangeValueBorn();
    void OnBornColor(std::int32_t seat);

    // Asks before unsaved changes are lost, and before a saved map of the same name is replaced.
    void OnSave();      // saves the map and returns to the first panel
    void OnBack();
    void OnLeave();     // restarts the game
    void OnPlayTest();  // saves it and plays it against bots
    void OnlineTest();  // uses it for the next room that this player opens

    FIELDS_AFTER(Page, t_login, t_editor, t_load, tgroupBorn, toolsBorn, t_isShuffle, problemPlate, input_name, input_x, input_y, ui_value,
                 problem, text_btn_clear, text_hight, pathURL, grid_File, grid_palette, grid_seats, pItemFile, pItem, pSeat, btn_tap_block,
                 btn_tap_env, btn_random, btn_fix, btn_clear);
    CALLS_AFTER(Page, OnCreate, OnLoadList, OpenURL, OnTapBlock, OnTapEnvorionment, OnClearSelect, OnSelectAll, OnEnvRotate, OnEnvRandom,
                OnEnvFlag, OnEnvDelete, OnBlockUp, OnBlockDown, OnOpenBlockIDs, OpenBorn, OnBorn_Random, OnBorn_Fix, OnChangeShuffle,
                ChangeValueBorn, OnSave, OnBack, OnLeave, OnPlayTest, OnlineTest);

private:
    void Edit(Map::MapData);
    void ShowStart();
    void Complain(const std::string& textKey);
    void AskIf(bool isLoss, const std::string& question, std::function<void()> goOn);  // if !isLoss, calls goOn at once
    bool Write();
    void Refresh();      // updates what depends on the selection
    void RefreshBorn();
    void StartBorn(Map::BornType);
    template <class Rows, class F> void FillPalette(const Rows&, F choose);
    template <class F> void EachSelect(F change) {
        const std::vector<MapEditorBlockObj*> chosen = Manager().GetBlockSelects();
        if (chosen.empty()) return Complain("editor_choose");
        problemPlate->SetActive(false);
        for (MapEditorBlockObj* each : chosen) change(*each);
        Refresh();
    }
    std::int32_t SeatBornFocus = -1;
};
