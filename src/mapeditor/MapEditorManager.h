// The board of the map editor: an island that is drawn on, without a match. The screen beside it (MapEditorInterface) tells
// it what to do.
#pragma once
#include "engine/Template.h"
#include "mapeditor/EditorCamera.h"
#include "mapeditor/MapEditorBlockObj.h"
#include "match/board/BlockManager.h"

class MapEditorManager : public engine::Behaviour {
public:
    engine::Asset<engine::Template> pSelect;  // the marks of a block
    engine::Ref<EditorCamera> Camera;

    static inline engine::Ref<MapEditorManager> mapEditorManager;             // the open one

    void LoadMap(Map::MapData, std::function<void()> built);
    void CloseMap();
    bool IsOpen() const { return !blocks.empty(); }
    const Map::MapData& mapcompleted();  // as it is drawn now
    bool IsChanged();                    // since it was opened or saved
    void NoteSaved();

    std::vector<MapEditorBlockObj*> Blocks() const;  // in the order of the board
    std::vector<MapEditorBlockObj*> GetBlockSelects() const;
    void SelectAll(bool isSelected);
    bool OnOpenBlockIDs();  // the numbers of the chosen blocks come, or all go; false: none is chosen

    // Start rules.
    Map::BornData& born() { return m_map.born; }
    void SetBorn(std::int32_t seat, std::int32_t block);
    void UpdateBorn();

    std::function<void()> onSelected;  // other blocks are chosen now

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
    std::optional<std::size_t> cursor;  // the block that the keys have reached
    bool isViewBlockID = false, isEmptyShown = true;
    std::string saved;
    std::function<void()> onBuilt;
};
