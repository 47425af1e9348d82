/*
 * Creates the scene object of one environment from a template the block's chance selects, and
 * carries out on it what the match asks for: clips, sounds, turning, the label with the turns
 * left, and removal. The constructor fills parts or leaves it empty, and the methods that touch
 * the object check this first, so without a template there is simply nothing to show. Update keeps
 * the label and a trap's height in step with the block. Des empties parts, and from then on the
 * object is no longer reachable from here.
 */
#include "arena/block/EnvironmentFigure.h"

#include <cmath>

#include "arena/Arena.h"
#include "arena/action/Projectile.h"
#include "arena/avatar/ColorPlayer.h"
#include "arena/block/BlockFigure.h"
#include "arena/block/PepsiObj.h"
#include "arena/figure/PlayerFigure.h"
#include "arena/layout/Links.h"
#include "engine/Scene.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/store/Store.h"
#include "match/ArenaManager.h"
#include "match/board/BlockObj.h"
#include "match/board/EnvironmentObj.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"

namespace {

constexpr float shownFor = 4, revealed = 1.5f;  // seconds
constexpr float blades = 0.4f;               // height at which things lie on tall grass
constexpr engine::Vec3 over{0, 1.5f, 0};     // where the label with the turns left is shown
constexpr engine::Vec3 before{0, 0.2f, -0.95f};  // the same on an occupied block, clear of the hero's name

}  // namespace

// All players see the same island, down to its trees.
EnvironmentFigure::EnvironmentFigure(EnvironmentObj& e) : environment(e) {
    const auto* block = dynamic_cast<const BlockFigure*>(e.block.look.get());
    // Template, rotation and size each ask the block's Chance with a number of their own, 11, 12
    // and 13. A plain random number here would give players different islands.
    const engine::Template* original = block && block->Locator() ? Store::Arena().GetEnvironment(e.ev, block->Chance(11)) : nullptr;
    engine::Node* node = original ? Service::GameObj::Created(original->GetRoot(), block->Locator()) : nullptr;
    parts = node ? node->Get<EnvironmentParts>() : nullptr;
    if (!parts) return;
    // With fewer meshes than terrains, the ground keeps the mesh of its template.
    if (parts->ground && Arena::Terrain() < parts->terrains.size()) parts->ground->mesh = parts->terrains[Arena::Terrain()];
    if (parts->isRandomRotate) Turn(360 * block->Chance(12));
    if (const auto& size = parts->vecRandromSize; size.size() == 2) {
        // One factor for all three axes keeps the proportions. With bounds 0.8 and 1.2, a chance
        // of 0.25 gives a factor of 0.9.
        const float factor = std::lerp(size[0], size[1], block->Chance(13));
        node->SetLocalScale({factor, factor, factor});
    }
    // Objects that a player made take the colour of that player's team; those without a maker keep
    // their own.
    if (const PlayingData* maker = e.playerMaker())
        for (engine::MeshRenderer* renderer : node->GetAllBelow<engine::MeshRenderer>(true))
            renderer->seat = ColorPlayer::Of(ColorPlayer::ColorShade::ColorSeats, maker->userTeam());
    // Objects that are created before the arena is ready appear without a sound.
    if (ArenaManager::isReady && !parts->sfxCreate.empty()) Sound::Play(SoundData{.path = parts->sfxCreate});
}

EnvironmentFigure::~EnvironmentFigure() {
    // After Des parts is empty, so an object that is still being revealed is not destroyed early
    // from here.
    if (parts) engine::Destroy(parts->GetNode());
}

void EnvironmentFigure::Turn(float degrees) {
    if (parts) parts->GetNode()->SetLocalEuler({0, degrees, 0});
}

void EnvironmentFigure::ShowBody(bool isShown) {
    if (parts && parts->body) parts->body->SetActive(isShown);
}

void EnvironmentFigure::ShowDuration(std::int32_t turns, bool isOnlyForMaker) {
    if (!parts) return;
    const PlayingData* maker = environment.playerMaker();
    // The label is made at the first call and used again by later ones.
    if (!text) text = Store::GUI().pText3D.CreatedAt(parts->GetNode());
    if (!text) return;
    PlaceDuration();
    // It hides at zero turns, and with isOnlyForMaker also from everyone but the local player who
    // made the object.
    text->SetActive(turns > 0 && (!isOnlyForMaker || (maker && maker->isSelf())));
    if (auto* label = text->GetBelow<engine::Label>(true)) label->text = std::to_string(turns);
}

void EnvironmentFigure::PlaceDuration() {
    if (!parts || !text) return;
    const auto isSeen = [](const CharacterObj* character) { return character->player().isShowEffect(); };
    // A single character whose player shows effects is enough to move the label to the front.
    // Update repeats this, so the label follows when heroes come and go.
    text->SetPosition(parts->GetNode()->GetPosition() + (std::ranges::any_of(environment.block.Characters(), isSeen) ? before : over));
}

void EnvironmentFigure::ShowPart(std::string_view part, bool isShown) {
    if (engine::Node* node = parts ? parts->GetNode()->FindBelow(part) : nullptr) node->SetActive(isShown);
}

void EnvironmentFigure::CarryFigures(std::string_view part) {
    // An empty name, or an object without parts, gives the block a null stand point.
    if (auto* block = dynamic_cast<BlockFigure*>(environment.block.look.get()))
        block->SetStandPoint(parts && !part.empty() ? parts->GetNode()->FindBelow(part) : nullptr);
}

void EnvironmentFigure::StepIn(PlayingData& player, bool isIn) {
    auto* inside = parts ? parts->GetNode()->GetBelow<PepsiObj>() : nullptr;
    if (!inside) return;
    if (isIn) inside->OnIn(player, environment.block);
    else inside->OnOut(player, environment.block);
}

void EnvironmentFigure::StopPlay() {
    if (parts && parts->anim) parts->anim->Stop();
}

// A trap in tall grass lies on top of the blades, so that its owner finds it again. Once triggered, it drops to the ground.
void EnvironmentFigure::Update() {
    // Comes before the return below, because objects without a body or clips can have a label too.
    PlaceDuration();
    if (!parts || !parts->body || !parts->anim) return;
    parts->body->SetLocalPosition({0, environment.block.BlockStatusData.isGrass() && !isSprung ? blades : 0, 0});
}

void EnvironmentFigure::Play(std::string_view clip, std::function<void()> done) {
    if (clip == "trigger") {
        // Nothing here sets this back, so a sprung trap stays on the ground. The extra Update
        // drops it before the clip starts.
        isSprung = true;
        Update();
    }
    engine::ClipPlayer* anim = parts ? parts->anim.Get() : nullptr;
    // The caller may be waiting for done, so it is also called when the clip does not exist, and
    // then at once.
    if (anim && anim->Find(clip)) {
        anim->Stop();
        anim->Play(clip);
        if (done) Service::Timmer::Wait(anim->GetLength(clip), parts->GetNode(), std::move(done));
    } else if (done) {
        done();
    }
}

engine::Node* EnvironmentFigure::Turning() const {
    engine::Node* part = parts ? parts->GetNode()->FindBelow("rotate") : nullptr;
    return part || !parts ? part : parts->GetNode();
}

void EnvironmentFigure::FocusDir(BlockObj& to) {
    engine::Node* turning = Turning();
    // Its own block gives no direction to look in.
    if (!turning || &to == &environment.block) return;
    const engine::Vec3 at = Arena::Place(to)->GetPosition();
    // Aiming at its own height turns it sideways only, so it does not tip towards a higher or
    // lower block.
    turning->LookAt({at.x, turning->GetPosition().y, at.z});
    if (auto* spark = parts->GetNode()->GetBelow<Line_linker>()) spark->target = Arena::Place(to);  // the spark of a coil
}

engine::Node* EnvironmentFigure::Muzzle() const {
    engine::Node* muzzle = parts ? parts->GetNode()->FindBelow("muzzle") : nullptr;
    // A muzzle that is switched off counts as none.
    return muzzle && muzzle->IsActive() ? muzzle : nullptr;
}

void EnvironmentFigure::ShowCopy(PlayingData& player, bool isGhost, bool isLeaping) {
    const CharacterFigure* figure = PlayerFigure::FigureOf(player.character());
    if (!Turning() || !figure) return;
    // There is one copy at most; a new one takes the place of the last.
    if (copy) engine::Destroy(copy->GetNode());
    copy = figure->avatar->Clone(engine::CreateNode("copy", Turning()), isGhost ? Store::Character().GhostSpirite.Get() : nullptr);
    if (!copy) return;
    engine::Node* node = copy->GetNode();
    node->SetLocalRotation({});
    if (!isLeaping) return;
    // A leaping copy starts where the hero stands and flies to the turning part. At the end the
    // local position is cleared so that it sits exactly there. The callback holds a Ref because
    // another call may destroy this copy during the flight.
    node->SetPosition(figure->GetNode()->GetPosition());
    Projectile::AddProjectile(node, Turning(), 1, 1.2f, false, [node = engine::Ref(node)] {
        if (node) node->SetLocalPosition({});
    });
}

void EnvironmentFigure::Act(std::int32_t animState) {
    if (copy) copy->animation->OnAnimForce(AnimState(animState));
}

// A hidden object is revealed for a moment before it disappears.
void EnvironmentFigure::Des(bool isSilent, bool isRevealed) {
    if (!parts) return;
    engine::Node* node = parts->GetNode();
    // Only a removal that is neither silent nor without a body can wait for the reveal.
    const bool waits = !isSilent && isRevealed && parts->body;
    if (!isSilent) {
        parts->DesEffect.PoolEffectAt(node, shownFor);
        if (!parts->sfxDestory.empty() && !isMute) Sound::Play(SoundData{.path = parts->sfxDestory});
    }
    if (waits) {
        Sound::Play(Sound::Playlist().sfx_unhide);
        ShowBody(true);
        // Node and effect are captured by themselves: parts is emptied below, and this figure may
        // be gone before the 1.5 seconds are over.
        Service::Timmer::Wait(revealed, node, [node, effect = parts->DesEffect] {
            effect.PoolEffectAt(node, shownFor);
            engine::Destroy(node);
        });
    } else {
        engine::Destroy(node);
    }
    parts = nullptr;
}
