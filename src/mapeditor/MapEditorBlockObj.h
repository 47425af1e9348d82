// A block in the map editor: its kind, what is on it, and the marks that show this.
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Label.h"
#include "gamedata/match/MapData.h"

class BlockObj;

class MapEditorBlockObj : public engine::Behaviour {
public:
    engine::Ref<engine::Node> selector, optional, rotated, area;  // marks: selected; present at random; rotated; start area
    engine::Ref<engine::MeshRenderer> seat;                       // in the colour of the seat that starts here
    engine::Ref<engine::Label> number;

    void Init(BlockObj&, const Map::BlockEditorData*);  // none: a new block

    void SetBlock(BlockData&);
    void SetEnv(EnvironmentData*);    // none clears it
    void SetHight(std::int32_t level);
    void SetRotate();                 // 30 degrees further; after a whole turn, at random
    void SetRandom();
    void OnPlayerColor(std::int32_t seat);  // -1: no seat
    void ShowArea();                        // for a moment
    void OnSelect(bool isSelected) { selector->SetActive(isSelected); }
    bool isSelect() const { return selector->IsActiveSelf(); }
    void ShowCursor(bool isHere);  // of the keyboard
    bool IsEmpty() const;          // it will be missing in the match
    void Show(bool isShown);

    BlockObj& Block() const { return *block; }
    const Map::BlockEditorData& Data() const { return blockEditorData; }

    FIELDS_AFTER(engine::Behaviour, selector, optional, rotated, area, seat, number);

private:
    void Refresh();

    BlockObj* block = nullptr;  // owner of this node's parent
    Map::BlockEditorData blockEditorData;
    engine::Ref<engine::Node> EnvObj;
};
