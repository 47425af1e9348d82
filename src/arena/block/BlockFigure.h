// Shows a block of the match: its ground and what grows there, its marks, how it shakes, breaks and sinks.
#pragma once
#include "arena/block/BlockParts.h"
#include "arena/block/RuneObj.h"
#include "arena/block/vg_GrassTopObj.h"
#include "arena/block/vg_HighLightObj.h"
#include "match/view/BlockLook.h"

class BlockObj;

class BlockFigure : public BlockLook {
public:
    explicit BlockFigure(BlockObj&);
    ~BlockFigure() override;  // destroys its node too

    engine::Node* StandPoint() const override;
    void SetStandPoint(engine::Node* carrier);  // an object on this block that carries the heroes here; none: the ground does
    engine::Node* Locator() const { return parts ? parts->locator.Get() : nullptr; }  // of environments
    float Chance(std::uint32_t salt) const;  // 0 to 1: always the same for a block, on every client

    void SetStyle(const BlockData&, std::int32_t level) override;
    void ShowGround(bool isShown) override;
    void RiseUp(float delay) override;
    void Mark(blockstatus) override;
    void MarkArea(blockstatus) override;
    void ReadyToBreak() override;
    void Break(float waiting, bool isWaitTake) override;
    void Warn(float seconds) override;
    bool IsWarning() const override { return bool(warning); }
    void RedAlert(const std::string& sound, float seconds) override;
    void Pin(bool isShown) override;
    bool IsPin() const override { return bool(pin); }
    void NotMove(float seconds) override;
    void Sheck(float force) override;
    void SolfSheck(float seconds) override;
    void CutGrass() override;
    void Dig() override;
    bool Hint(bool isHint) override;
    void GrassHiding(bool isHidden) override;
    void Snorkel(bool isShown) override;
    void Hit(std::int32_t kind, bool isDamage) override;
    RuneWays PutRune(std::int32_t runeType, const ActionData*) override;
    void TakeRune(bool isKept) override;

private:
    using Marker = engine::Ref<engine::Node>;
    struct Tinted {
        engine::Ref<engine::MeshRenderer> renderer;
        engine::Color before;
    };

    engine::Routine ShakeUntilBroken();
    engine::Routine Breaking(float waiting, bool isWaitTake);
    engine::Routine ShakeSoftly(float seconds);
    void Sink();
    void PutTop(const StoreArena::BlockStyle*);
    void SetPicture(std::size_t material, engine::Texture*);
    void SetHight(float);
    void ShowRock();
    engine::MeshRenderer& Ground() const;
    void ShowHighLight(blockstatus);
    void ChangeColor(engine::Color);
    void ReturnColor();
    bool IsSeenHere() const;
    static void Put(Marker&, const StoreObject&, engine::Node* parent);
    static void Take(Marker&);

    BlockObj& block;
    engine::Ref<engine::Node> standPoint;
    engine::Ref<BlockParts> parts;  // none outside a scene with a match
    const StoreArena::BlockStyle* style = nullptr;
    engine::Asset<engine::Mesh> flat;  // its shape, unless its top has another
    engine::Ref<vg_HighLightObj> highlight;
    engine::Ref<vg_GrassTopObj> GrassTop;
    engine::Ref<RuneObj> rune;
    Marker top, warning, red, pin, snorkel, eye, hit;
    double hitUntil = 0;
    engine::Running corobrake;  // shaking or breaking
    std::vector<Tinted> ccs;
    bool isRisen = false;
};
