// A block of the map that is being drawn: what it is, what lies on it, and the marks that tell so.
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Label.h"
#include "gamedata/match/MapData.h"

class BlockObj;

class MapEditorBlockObj : public engine::Behaviour {
public:
    engine::Ref<engine::Node> selector, optional, rotated, area;  // chosen; there only now and then; turned; a start area
    engine::Ref<engine::MeshRenderer> seat;                       // in the colour of whoever begins here
    engine::Ref<engine::Label> number;

    void Init(BlockObj&, const Map::BlockEditorData*);  // none: as every block begins

    void SetBlock(BlockData&);
    void SetEnv(EnvironmentData*);    // none clears it
    void SetHight(std::int32_t level);
    void SetRotate();                 // on by 30 degrees; a whole turn leaves it to chance
    void SetRandom();
    void OnPlayerColor(std::int32_t seat);  // -1: nobody's
    void ShowArea();                        // for a moment
    void OnSelect(bool isSelected) { selector->SetActive(isSelected); }
    bool isSelect() const { return selector->IsActiveSelf(); }
    void ShowCursor(bool isHere);  // of the keys
    bool IsEmpty() const;          // nothing of it is there in a match
    void Show(bool isShown);

    BlockObj& Block() const { return *block; }
    const Map::BlockEditorData& Data() const { return blockEditorData; }

    FIELDS_AFTER(engine::Behaviour, selector, optional, rotated, area, seat, number);

private:
    void Refresh();

    BlockObj* block = nullptr;  // owns the node below which this one hangs
    Map::BlockEditorData blockEditorData;
    engine::Ref<engine::Node> EnvObj;
};
