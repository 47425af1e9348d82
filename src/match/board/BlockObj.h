// One hexagonal block of the board: its type, the characters and things on it, and whether it is still unbroken.
//
//     BlockObj* here = player.block();
//     if (here->BlockStatusData.isCanMoveMe()) ...
//     for (EnvironmentData* e : here->EnvironmentInBlock.GetEnvironmentData()) ...
//
// The shared state is in `RoomBlockData`. Broken and marked blocks are local: every client breaks the same ones, by the same
// events. The block is shown through `look`.
#pragma once
#include "engine/Math.h"
#include "foundation/jobs/FunctionCalling.h"
#include "foundation/tools/DoubleClick.h"
#include "gamedata/match/BlockData.h"
#include "match/board/BlockStatusData.h"
#include "match/board/EnvironmentInBlock.h"
#include "match/room/PlayingRoom.h"
#include "match/view/BlockLook.h"

struct ActionData;
class BlockManager;
class CharacterObj;
class PlayingData;

class BlockObj : public engine::Object {
public:
    enum class CutType { RegenToGrass, Cut, Burn };

    BlockObj(BlockManager&, std::int32_t id, engine::Vec2 place);
    ~BlockObj() override;

    BlockManager& board;
    const std::int32_t ID;
    const engine::Vec2 place;        // on the ground
    const engine::Vec2 HexPosition;  // in blocks
    PlayingRoom::BlockData RoomBlockData;
    ::BlockStatusData BlockStatusData;
    ::EnvironmentInBlock EnvironmentInBlock;
    std::unique_ptr<BlockLook> look;

    static BlockObj* GetBlock(std::int32_t id);  // on the current board; null for an unknown id

    ::BlockData* BlockData() const { return m_BlockData; }
    std::int32_t Level() const { return m_hight; }
    const std::vector<CharacterObj*>& Characters() const { return m_Characters; }
    CharacterObj* FindCharacter(const PlayingData&) const;

    // Brings type, environments and characters in line with the room.
    void OnUpdate();
    void OnUpdateCharactersStatus();
    void SetStyleFinish();  // rises into place
    void OnReturn();        // after a reconnect: blocks that broke meanwhile disappear without an animation

    // Breaking.
    void OnReadyBrakeBlock();
    void OpenBlock(float waiting, bool isWaitTake);
    bool isOpenedBlock() const { return BlockStatusData.isRedZone; }

    // The characters on this block.
    void CheckIn_Character(CharacterObj&, bool isGrass);
    void CheckOut_Character(CharacterObj&, bool isReally);
    void Put(CharacterObj&, bool isHere);  // without effects or events

    // Choosing.
    bool OnActive(blockstatus status) { return OnActive(status, {BlockType::Empty}, true); }
    bool OnActive(blockstatus, const std::vector<BlockType>& ignoreBlocks, bool isSetStyle);
    void OnAreaDamage(blockstatus);
    void OnLockBlock() { isLockBlock = true; }
    void OnUnLockBlock() { isLockBlock = false; }
    blockstatus Status() const { return m_blockstatus; }
    void Click();
    void OnDoubleClick();  // asks what to do with the block, while there is nothing to choose on it

    void onCutGrass(CutType);
    bool OnHint(bool isHint);
    void OnHitBlock(PlayingData& attacker, const ActionData*);

    Service::Tools::FunctionCalling EventOnClick, EventOnHitBlock, EventOnOpenBlock, EventOnCheckIn, EventOnCheckOut, OptionAfterOpenBlock;

private:
    void SetStyle();
    void SetGraphicStyle(::BlockData&);
    Service::Formula About(const PlayingData&) const;

    ::BlockData* m_BlockData = nullptr;
    std::vector<CharacterObj*> m_Characters;
    blockstatus m_blockstatus{};
    std::int32_t m_hight = 0;
    Service::Tools::DoubleClick doubleClick;
    bool isLockBlock = false, isUpdating = false, isUpdateAgain = false, isSetupFinish = false;
};

using Blocks = std::vector<BlockObj*>;
