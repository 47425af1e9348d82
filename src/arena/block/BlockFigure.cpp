/*
 * Builds the node of one block below the arena's root and changes it as the match asks through
 * BlockLook. SetStyle chooses pictures, top and height, RiseUp starts the tween to that height,
 * and Break waits, shakes and ends in Sink, which turns the block into a broken one. Choices that
 * must look random but stay the same come from Chance. Tints are remembered in ccs, so ReturnColor
 * has to run before anything else recolours the block. Without an arena root parts stays empty,
 * and methods that need the node do nothing with it.
 */
#include "arena/block/BlockFigure.h"

#include "arena/Arena.h"
#include "arena/avatar/ColorPlayer.h"
#include "arena/block/BlockTop.h"
#include "arena/block/EnvironmentFigure.h"
#include "arena/figure/PlayerFigure.h"
#include "arena/pool/PoolManager.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/motion/Moves.h"
#include "engine/widgets/PointerTrigger.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/store/Store.h"
#include "match/ArenaManager.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockObj.h"
#include "match/board/BlockSetting.h"
#include "match/board/EnvironmentObj.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"

namespace {

constexpr float below = 14;  // how much lower blocks wait before they rise
constexpr float shown = 3;   // seconds, of an effect
constexpr engine::Color grey{0.78f, 0.78f, 0.82f, 1}, closed{1, 0.45f, 0.42f, 1};

BlockFigure* LookOf(const BlockObj& block) { return dynamic_cast<BlockFigure*>(block.look.get()); }

engine::Texture* Pick(const StoreArena::Images& images, float chance) {
    // A chance of exactly 1 would give an index past the end, hence the cap. With 4 images, 0.6
    // gives index 2, and 1 gives 3 instead of 4.
    return images.empty() ? nullptr : images[std::min(std::size_t(chance * float(images.size())), images.size() - 1)].Get();
}

// The soil below the island's ground: one picture for each terrain.
engine::Texture* Soil() {
    const StoreArena::Images& soils = Store::Arena().imgblock_grounds;
    return Arena::Terrain() < soils.size() ? soils[Arena::Terrain()].Get() : nullptr;
}

}  // namespace

BlockFigure::BlockFigure(BlockObj& b) : block(b) {
    engine::Node* root = Arena::Root();
    engine::Node* node = root ? Store::Arena().Block.CreatedAt(root) : nullptr;
    parts = node ? node->Get<BlockParts>() : nullptr;
    if (!parts) return;
    flat = parts->render->mesh;
    node->name = "block " + std::to_string(block.ID);
    node->SetLocalPosition({block.place.x, 0, block.place.y});
    // The callback holds a Ref and tests it at each tap, so that a tap after the block's end does
    // nothing.
    if (auto* taps = parts->sphereCollider->GetNode()->Get<engine::PointerTrigger>())
        taps->click.Add([tapped = engine::Ref<BlockObj>(&block)] {
            if (tapped) tapped->Click();
        });
}

BlockFigure::~BlockFigure() {
    if (parts) engine::Destroy(parts->GetNode());
}

engine::Node* BlockFigure::StandPoint() const { return standPoint ? standPoint.Get() : parts ? parts->trans.Get() : nullptr; }

// Figures that stood on the previous carrier move over, so that they don't disappear with it.
void BlockFigure::SetStandPoint(engine::Node* carrier) {
    // Exchanged first, so that StandPoint() below already gives the new carrier, or the ground if
    // there is none. Figures that stood on the ground stay where they are, since before is empty
    // then.
    const engine::Ref<engine::Node> before = std::exchange(standPoint, carrier);
    if (before && StandPoint())
        for (engine::Node* figure : before->GetChildren()) figure->SetParent(StandPoint());
}

float BlockFigure::Chance(std::uint32_t salt) const {
    // Unsigned arithmetic wraps the same way on every machine, and the low 16 bits become 0 to 1,
    // both ends included. Each choice needs a salt of its own, or it would go together with
    // another: 1 picks the picture, 2 the height, 3 the variant of the top, 4 and 5 the turn of
    // the broken and the grown top.
    std::uint32_t h = (std::uint32_t(block.ID) + 1) * 73856093u ^ (salt + 7) * 83492791u;
    h = (h ^ h >> 13) * 0x5bd1e995u;
    return float((h ^ h >> 15) & 0xffff) / 0xffff;
}

// ---- Ground

void BlockFigure::SetPicture(std::size_t material, engine::Texture* picture) {
    // The ground and the rock below it are kept alike: material 0 has the picture of the style,
    // material 1 the soil.
    for (engine::MeshRenderer* renderer : {parts->render.Get(), parts->rock.Get()}) renderer->GetOwnMaterial(material)->SetTexture(picture);
}

void BlockFigure::SetStyle(const BlockData& type, std::int32_t level) {
    if (!parts) return;
    const StoreArena& arena = Store::Arena();
    style = arena.FindBlockStyles(type);
    // A tint still on must go first: ReturnColor would later write the remembered colours over
    // those of the new style.
    ReturnColor();
    parts->trans->SetActive(type.BlockType != BlockType::Empty);
    // Takes away the grey that Sink gives to a broken block.
    parts->render->color = {};
    if (style) SetPicture(0, Pick(style->imgs, Chance(1)));
    SetPicture(1, Soil());
    // Comes after SetPicture, because a top with coloured ground meshes removes picture 0 again,
    // and before the height, which depends on the new top.
    PutTop(style);
    const std::vector<float>& low = BlockSetting::setting().Yrandom;
    const float jitter = low.size() < 2 ? 0 : std::lerp(low[0], low[1], Chance(2));
    const auto* grown = top ? top->Get<BlockTop>() : nullptr;
    // A top with a positive lower ignores the level: with lower 0.4 and jitter 0.1 the block lies
    // at -0.3. Otherwise level 2 with hightUp 0.5 and the same jitter gives 1.1.
    SetHight(grown && grown->lower > 0 ? jitter - grown->lower : parts->hightUp * float(level) + jitter);
    // A block that is about to break keeps the shaking clip of ShakeUntilBroken.
    if (!block.BlockStatusData.isReadyToRedZone) parts->anim->Play(type.BlockType == BlockType::Pond ? "blockwater" : "blockidle");
}

void BlockFigure::ShowGround(bool isShown) {
    if (!parts) return;
    // This switch is also read as state: while it is off, Ground() looks for the mesh of an
    // environment, and PutTop shows no new top but grass.
    parts->render->SetEnabled(isShown);
    if (top) top->SetActive(isShown);
}

void BlockFigure::PutTop(const StoreArena::BlockStyle* next) {
    // The old top goes and the flat mesh returns before the early exits, so that a style without a
    // top leaves plain ground.
    Take(top);
    GrassTop = {};
    parts->render->mesh = flat;
    if (!next) return;
    Put(top, next->top, parts->trans.Get());
    if (!top) return;
    if (auto* grown = top->Get<BlockTop>()) {
        if (Arena::Terrain() < grown->bodies.size()) {  // this top brings coloured ground meshes of its own
            parts->render->mesh = grown->bodies[Arena::Terrain()];
            SetPicture(0, nullptr);
        }
        if (grown->growth && Arena::Terrain() < grown->growths.size()) grown->growth->mesh = grown->growths[Arena::Terrain()];
        grown->Vary(std::uint32_t(Chance(3) * 1e6f));
        // Turns by sixths of a circle, so that it still fits a block with six sides: a Chance of
        // 0.4 gives floor(2.4) = 2, thus 120 degrees. A Chance of 1 gives 360, the same as 0.
        top->SetLocalEuler({0, 60 * std::floor(Chance(5) * 6), 0});
    }
    GrassTop = top->Get<vg_GrassTopObj>();
    if (GrassTop) GrassTop->Init(next->grassSet, parts->trans.Get());
    top->SetActive(parts->render->IsEnabled() || GrassTop);  // in a crater, of all tops only grass is shown
}

// Until RiseUp() the block waits `below` units lower.
void BlockFigure::SetHight(float y) {
    engine::TweenPosition& way = *parts->tweenPosition;
    way.to = {block.place.x, y, block.place.y};
    way.from = way.to - engine::Vec3{0, below, 0};
    // While the tween is enabled, it places the node itself. Otherwise the node goes at once to
    // its raised or its waiting place.
    if (!way.IsEnabled()) parts->GetNode()->SetLocalPosition(isRisen ? way.to : way.from);
}

void BlockFigure::RiseUp(float delay) {
    // Only the first call has an effect. Sink sets isRisen too, so a broken block can't be raised
    // afterwards.
    if (!parts || std::exchange(isRisen, true)) return;
    parts->tweenPosition->delay = delay;
    parts->tweenPosition->PlayForward();
    ShowRock();
}

// Rock hangs only below blocks with a free side; below the others it would be invisible.
void BlockFigure::ShowRock() {
    int neighbours = 0;
    // The block itself doesn't count. A neighbour that is opened and one that doesn't exist, as at
    // the edge, both leave a side free: 6 closed neighbours hide the rock, 5 show it.
    for (const BlockObj* b : BlockAreaSystem::Around(block, 0, 1)) neighbours += b != &block && !b->isOpenedBlock();
    parts->rock->GetNode()->SetActive(neighbours < 6 && !block.isOpenedBlock());
}

// ---- Marks

void BlockFigure::ShowHighLight(blockstatus status) {
    // The highlight is created at the first real mark and reused from then on. Callers must have
    // tested parts.
    if (!highlight && status == blockstatus::none) return;
    if (!highlight)
        if (engine::Node* node = Store::Arena().Highlight.CreatedAt(parts->trans.Get())) highlight = node->Get<vg_HighLightObj>();
    if (highlight) highlight->SetStyle(status, Ground());
}

// The block's own mesh, or that of an environment that replaces it.
engine::MeshRenderer& BlockFigure::Ground() const {
    if (!parts->render->IsEnabled())
        for (const EnvironmentObj* object : block.EnvironmentInBlock.EnvironmentObjs())
            if (const auto* figure = dynamic_cast<const EnvironmentFigure*>(object->look.get()); figure && figure->Ground())
                return *figure->Ground();
    return *parts->render;
}

void BlockFigure::Mark(blockstatus status) {
    if (!parts) return;
    // The warning and the eye of the last mark go first, whatever the new status is; only walk can
    // bring them back.
    Warn(0);
    Take(eye);
    ShowHighLight(status);
    if (status != blockstatus::walk) return;
    if (IsSeenHere()) Put(eye, Store::GUI().pEye3D, parts->trans.Get());
    if (block.BlockStatusData.isBorder() && !BlockAreaSystem::IsMinimunBreakBlock()) Warn(-1);
}

// Whether others can see a player who walks over this block.
bool BlockFigure::IsSeenHere() const {
    if (!ArenaManager::isReady) return false;
    // One object that unhides and that the player can see settles it, even if the block or another
    // object hides.
    for (const EnvironmentObj* object : block.EnvironmentInBlock.EnvironmentObjs())
        if (object->ev.isHaveBlockEffect(BlockEffect::unhide) && object->isPlayerCanSee()) return true;
    return !block.BlockStatusData.isHaveBlockAndEvirionmentEffect(BlockEffect::hide);
}

void BlockFigure::MarkArea(blockstatus status) {
    if (!parts) return;
    ShowHighLight(status);
    const vg_HighLightObj::HighLightStyle* marked = highlight && status != blockstatus::none ? highlight->GetStyle(status) : nullptr;
    if (marked)
        ChangeColor(marked->color_confirm);
    else
        ReturnColor();
}

void BlockFigure::ChangeColor(engine::Color color) {
    // A tint that is on already stays. Remembering colours a second time would store the tinted
    // ones as the originals, and ReturnColor could no longer restore the block.
    if (!ccs.empty()) return;
    for (engine::MeshRenderer* renderer : parts->trans->GetAllBelow<engine::MeshRenderer>()) {
        const engine::Node* node = renderer->GetNode();
        // Heroes who stand on the ground are below trans as well, so their renderers are found too
        // and have to be left out.
        const bool isOfFigure = std::ranges::any_of(block.Characters(), [&](const CharacterObj* c) {
            const CharacterFigure* figure = PlayerFigure::FigureOf(c);
            return figure && node->IsBelow(figure->GetNode());
        });
        if (isOfFigure || node->name.find("unchange") != std::string::npos) continue;
        ccs.push_back({renderer, renderer->color});
        renderer->color = color;
    }
}

void BlockFigure::ReturnColor() {
    // A renderer may have gone with its top since it was tinted; such entries are skipped.
    for (const Tinted& tinted : std::exchange(ccs, {}))
        if (tinted.renderer) tinted.renderer->color = tinted.before;
}

// A marker holds one node at most, so the earlier one is destroyed first. The marker can be empty
// afterwards, which is why callers test it before they use the node.
void BlockFigure::Put(Marker& marker, const StoreObject& original, engine::Node* parent) {
    Take(marker);
    marker = original.CreatedAt(parent);
}
void BlockFigure::Take(Marker& marker) {
    if (marker) engine::Destroy(marker);
    marker = {};
}

// Zero only removes the warning, a positive time ends it by itself, and a negative one leaves it
// until the next Warn or Mark. An opened block gets none.
void BlockFigure::Warn(float seconds) {
    if (!parts) return;
    Take(warning);
    if (seconds == 0 || block.isOpenedBlock()) return;
    Put(warning, Store::GUI().pWarning, parts->trans.Get());
    if (seconds > 0 && warning) engine::DestroyAfter(warning.Get(), seconds);
}

void BlockFigure::RedAlert(const std::string& sound, float seconds) {
    const SoundData* heard = nullptr;
    // Without a break in the loop, the last of several sounds with the same tag is played. The
    // sound is heard even if the block has no node.
    for (const SoundData& data : Sound::Playlist().sfx_gameActivitys)
        if (!sound.empty() && data.tag == sound) heard = &data;
    if (heard) Sound::Play(*heard);
    if (!parts) return;
    if (seconds == 0) return Take(red);
    Put(red, Store::GUI().pRedAlert, parts->trans.Get());
    if (red) engine::DestroyAfter(red.Get(), seconds);
}

void BlockFigure::Pin(bool isShown) {
    if (!parts) return;
    Take(pin);
    if (!isShown) return;
    Put(pin, Store::GUI().pPIN, parts->trans.Get());
    Sound::Play(Sound::Playlist().sfx_pin);
    // Without a player of its own, the client shows the pin in the colour of team 0.
    const std::int32_t team = PlayingData::player ? PlayingData::player->userTeam() : 0;
    if (pin)
        for (engine::MeshRenderer* renderer : pin->GetAllBelow<engine::MeshRenderer>())
            renderer->seat = ColorPlayer::Of(ColorPlayer::ColorShade::ColorSeats, team);
}

void BlockFigure::NotMove(float seconds) {
    if (!parts) return;
    Store::GUI().pNotmove.CreatedAt(parts->trans.Get(), seconds);
    ChangeColor(closed);
    Service::Timmer::Wait(seconds, parts->GetNode(), [this] { ReturnColor(); });
}

// ---- Shakes

void BlockFigure::Sheck(float force) {
    if (!parts) return;
    engine::ShakePosition(parts->trans.Get(), {0, force, 0}, 1);
    // The random delay spreads the bursts of blocks that shake together. It needn't be the same on
    // every client, so Chance isn't used.
    Service::Timmer::Wait(engine::RandomReal(0, 0.15f), parts->GetNode(),
                          [this] { Store::Effect().Eff_earthquakeGround.PoolEffectAt(StandPoint(), shown); });
}

void BlockFigure::SolfSheck(float seconds) {
    if (parts) parts->Run(ShakeSoftly(seconds));
}
engine::Routine BlockFigure::ShakeSoftly(float seconds) {
    co_await engine::FrameEnd();
    Store::Effect().Eff_shakeonGround.PoolEffectAt(StandPoint(), shown);
    parts->anim->Play("blockreadytoopen_solf");
    co_await engine::Seconds(seconds);
    parts->anim->Stop();
}

// ---- Breaking

void BlockFigure::ReadyToBreak() {
    if (!parts) return;
    // Shaking and breaking share corobrake: whichever starts stops the one before, so two of them
    // never drive the animation at once.
    engine::Stop(corobrake);
    corobrake = parts->Run(ShakeUntilBroken());
}
engine::Routine BlockFigure::ShakeUntilBroken() {
    co_await engine::FrameEnd();
    Sound::Play(Sound::Playlist().sfx_dig);
    // Tested again every half second, so the shaking ends by itself once the block is opened or is
    // no longer marked for the red zone.
    while (!block.isOpenedBlock() && block.BlockStatusData.isReadyToRedZone) {
        parts->anim->Stop();
        parts->anim->Play("blockreadytoopen_solf");
        Store::Effect().Eff_shakeonGround.PoolEffectAt(StandPoint(), shown);
        co_await engine::Seconds(0.5);
    }
}

void BlockFigure::Break(float waiting, bool isWaitTake) {
    if (!parts) return;
    // Switched off at once and not after the waits, because a block that is going to break
    // shouldn't take taps any more.
    parts->sphereCollider->SetEnabled(false);
    engine::Stop(corobrake);
    corobrake = parts->Run(Breaking(waiting, isWaitTake));
}
engine::Routine BlockFigure::Breaking(float waiting, bool isWaitTake) {
    if (waiting > 0) co_await engine::Seconds(waiting);
    if (isWaitTake) {
        Sound::Play(Sound::Playlist().sfx_dig);
        parts->anim->Stop();
        parts->anim->Play("blockreadytoopen");
        if (style) style->eff_Dig.PoolEffectAt(StandPoint(), shown);
        // Three bursts that follow each other faster and faster, 0.35 + 0.25 + 0.2 = 0.8 seconds
        // in all.
        for (const double pause : {0.35, 0.25, 0.2}) {
            Store::Effect().Eff_earthquakeGround.PoolEffectAt(StandPoint(), shown);
            co_await engine::Seconds(pause);
        }
        parts->anim->Stop();
    }
    co_await engine::FrameEnd();
    Sink();
}

void BlockFigure::Sink() {
    const auto& opens = Sound::Playlist().sfx_openBlocks;
    if (const SoundData* sound = SoundData::Find(opens, block.BlockData() ? block.BlockData()->ID : std::string(), 0)) Sound::Play(*sound);

    // Also for a block that never rose: otherwise SetHight would put it at its waiting place, and
    // a late RiseUp would start the tween again.
    isRisen = true;
    engine::TweenPosition& way = *parts->tweenPosition;
    // The same tween now leads one unit down, for example from 0.5 to -0.5. It may have run to its
    // end already and still have the delay of RiseUp, so both are reset before it plays.
    way.from = way.to;
    way.to = way.to - engine::Vec3{0, 1, 0};
    way.delay = 0;
    way.ResetToBeginning();
    way.PlayForward();
    engine::ShakeScale(parts->GetNode(), {0.15f, 0.15f, 0.15f}, 0.5f);
    Store::Effect().Eff_chooseground.PoolEffectAt(StandPoint(), shown);
    Arena::SheckCamera();

    Take(top);
    GrassTop = {};
    // Has to come before the grey below, which the remembered colours would otherwise overwrite.
    ReturnColor();
    ShowHighLight(blockstatus::none);
    parts->render->color = grey;
    SetPicture(0, Store::Arena().imgblock_brokenblock.Get());
    Put(top, Store::Arena().BokenTop, parts->trans.Get());
    if (top) top->SetLocalEuler({0, 60 * std::floor(Chance(4) * 6), 0});
    ShowRock();
    // An opened block frees a side of each neighbour, so their rock is tested again. ShowRock
    // reads isOpenedBlock, so the block must count as opened by now.
    for (const BlockObj* b : BlockAreaSystem::Around(block, 0, 1))
        if (BlockFigure* neighbour = LookOf(*b); neighbour && neighbour->parts) neighbour->ShowRock();
}

// ---- Plants, and heroes inside them

void BlockFigure::CutGrass() {
    Sound::Play(Sound::Playlist().sfx_leaf);
    if (parts && style) style->grassSet.EffLeaveBig.PoolEffectAt(StandPoint(), 5);
}

bool BlockFigure::Hint(bool isHint) {
    // The grass also learns whether the player whose turn it is is this client's own; an empty
    // seat counts as no. Without grass the answer is false.
    const PlayingData* acting = PlayingData::OfSeat(PlayingRoom::PlayerTurn.Int());
    return GrassTop && GrassTop->OnHint(isHint, acting && acting->isSelf());
}

void BlockFigure::GrassHiding(bool isHidden) {
    if (GrassTop) GrassTop->OnGrassHiding(isHidden);
}

void BlockFigure::Snorkel(bool isShown) {
    if (!parts) return;
    Take(snorkel);
    if (!isShown) return;
    Put(snorkel, Store::Arena().Snorkel, parts->trans.Get());
    // It turns the way the diver faces, once the diver has settled.
    if (snorkel) Service::Timmer::Wait(1, snorkel.Get(), [this] {
        // Read when the timer fires, not when the snorkel appears. The last hero on the block
        // counts as the diver; without one the snorkel keeps its rotation.
        const CharacterFigure* diver = block.Characters().empty() ? nullptr : PlayerFigure::FigureOf(block.Characters().back());
        if (diver) snorkel->SetRotation(diver->t_rotate->GetRotation());
    });
}

void BlockFigure::Dig() {
    if (style) style->eff_Dig.PoolEffectAt(StandPoint(), 3);
}
void BlockFigure::Hit(std::int32_t kind, bool isDamage) {
    constexpr float seconds = 2;
    if (engine::GameTime() < hitUntil) PoolManager::Dispose(hit.Get());  // one mark at a time; later the node may be another block's
    engine::Node* mark = parts ? Store::Arena().Hit.PoolEffectAt(StandPoint(), seconds) : nullptr;
    if (!mark) return;
    hit = mark;
    // The same time as PoolEffectAt was given: a mark made at 10 may be disposed of before 12, and
    // after that hit is left alone.
    hitUntil = engine::GameTime() + seconds;
    if (engine::Node* burst = mark->FindChild("damage")) burst->SetActive(isDamage);
    if (engine::Node* wave = mark->FindChild("anim")) wave->SetActive(kind != 0);
}

BlockLook::RuneWays BlockFigure::PutRune(std::int32_t runeType, const ActionData* action) {
    // This only replaces the reference, so a rune that is still here should go through TakeRune
    // first. Without a rune the returned ways are empty.
    if (parts) rune = RuneObj::Create(StoreArena::RuneStyle::RuneType(runeType), action, StandPoint());
    return rune ? rune->keep : RuneWays();
}
void BlockFigure::TakeRune(bool isKept) {
    // The rune itself handles what becomes of it, kept or not; the block just forgets it
    // afterwards.
    if (rune) rune->OnKeep(isKept);
    rune = nullptr;
}
