// The board of the map editor: an island to edit, without a match. Controlled by the editor's page (MapEditorInterface).
#pragma once
#include "engine/Template.h"
#include "mapeditor/EditorCamera.h"
#include "mapeditor/MapEditorBlockObj.h"
#include "match/board/BlockManager.h"

class MapEditorManager : public engine::Behaviour {
public:
    engine::Asset<engine::Template> pSelect;  // the marks of a block
    engine::Ref<EditorCamera> Camera;

    static inline engine::Ref<MapEditorManager> mapEditorManager;             // the open editor

    void LoadMap(Map::MapData, std::function<void()> built);
    void CloseMap();
    bool IsOpen() const { return !blocks.empty(); }
    const Map::MapData& mapcompleted();  // as currently drawn
    bool IsChanged();                    // since the last opening or saving
    void NoteSaved();

    std::vector<MapEditorBlockObj*> Blocks() const;  // in board order
    std::vector<MapEditorBlockObj*> GetBlockSelects() const;
    void SelectAll(bool isSelected);
    bool OnOpenBlockIDs();  // shows the numbers of the selected blocks, or hides all; false: none is selected

    // Start rules.
    Map::BornData& born() { return m_map.born; }
    void SetBorn(std::int32_t seat, std::int32_t block);
    void UpdateBorn();

    std::function<void()> onSelected;  // called when the selection changes

    void Wake() override { mapEditorManager = this; }
    void Step() override;

    FIELDS_AFTER(engine::Behaviour, pSelect, Camera);

private:
    void GenFinish();
    void ChooseWithKeys();
    void MoveCursor(engine::Vec2 way);
    void Selected() {
        if (onSelected) onSelected();
    }

    Map::MapData m_map;
    engine::Ref<BlockManager> board;
    std::vector<engine::Ref<MapEditorBlockObj>> blocks;
    std::optional<std::size_t> cursor;  // the block under the keyboard cursor
    bool isViewBlockID = false, isEmptyShown = true;
    std::string saved;
    std::function<void()> onBuilt;
};
