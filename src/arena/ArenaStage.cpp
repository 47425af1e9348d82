/*
 * Shows in the arena what the match decides: scenery, intro, close-ups, actions, flying things and
 * weather. Open builds the pool, the background and the cameras under Arena::Root, and the other
 * methods look up the cameras when they need them. Names of effects and models are turned into
 * templates by Original, and the copies are placed through Arena::Place. The match goes on through
 * callbacks, so ShowAction, Shoot, Hop and the close-ups call back at once when there is nothing
 * to show.
 */
#include "arena/ArenaStage.h"

#include <cctype>
#include <memory>
#include <utility>

#include "arena/Arena.h"
#include "arena/action/BulletObj.h"
#include "arena/action/CanonBompObj.h"
#include "arena/avatar/ColorPlayer.h"
#include "arena/block/EnvironmentFigure.h"
#include "arena/camera/BackgroundObj.h"
#include "arena/camera/CameraView.h"
#include "arena/camera/DragMap.h"
#include "arena/figure/PlayerFigure.h"
#include "arena/pool/PoolManager.h"
#include "arena/staging/ArenaIntro2.h"
#include "arena/staging/CombatCamera.h"
#include "engine/Log.h"
#include "engine/Once.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/motion/ClipPlayer.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"

namespace {

constexpr float longestFlight = 8;  // seconds after which a shot that never lands counts as landed
constexpr float noPicture = 0.25f;  // seconds that an action without a template takes

// An effect of the registry by the name of its field.
const StoreObject* FindEffect(std::string_view name) {
    const auto find = [name](const auto& store) -> const StoreObject* {
        const core::Type& type = core::Typed<std::remove_cvref_t<decltype(store)>>::value;
        // Name and type must both match, because the address at the field's offset is then read as
        // a StoreObject. A field of the right name but another type counts as not found.
        for (const core::Field& field : type.fields)
            if (field.name == name && field.type == &core::Typed<StoreObject>::value)
                return reinterpret_cast<const StoreObject*>(reinterpret_cast<const char*>(&store) + field.offset);
        return nullptr;
    };
    // The effects are searched before the arena's store, so a name found in both means the effect.
    const StoreObject* effect = find(Store::Effect());
    if (!effect) effect = find(Store::Arena());
    if (!effect) engine::LogWarning("no effect is called " + std::string(name));
    return effect;
}

// The original of "Eff_wing", of an action's model "stomp", or of its option "magnet/stealhit".
const engine::Node* Original(std::string_view name) {
    if (name.empty()) return nullptr;
    // The first letter chooses the registry: upper case for the field of an effect, anything else
    // for an action model. The cast is needed because isupper is undefined for negative
    // characters.
    if (std::isupper(static_cast<unsigned char>(name.front()))) {
        const StoreObject* effect = FindEffect(name);
        return effect ? effect->gameObject() : nullptr;
    }
    // For "magnet/stealhit" the slash is at 6, which gives the model "magnet" and its option
    // "stealhit". For "stomp" there is no slash, so substr takes the whole name and the model
    // itself is returned.
    const std::size_t slash = name.find('/');
    engine::Node* model = Store::Action().Find(name.substr(0, slash));
    if (!model || slash == name.npos) return model;
    const auto* look = model->Get<ActionObj>();
    return look ? look->Options[name.substr(slash + 1)].Get() : nullptr;
}

CharacterFigure* FigureOf(const PlayingData& player) { return PlayerFigure::FigureOf(player.character()); }

// Where shots start: the weapon in the hand of the acting hero, else the block.
engine::Node* Muzzle(const BlockObj& block) {
    // Takes the first ready player whose hero is acting and has a figure; the block given only
    // matters if there is none.
    for (const PlayingData* player : PlayingData::Ready())
        if (CharacterFigure* figure = FigureOf(*player); figure && player->character()->IsTakeActioning()) return figure->GetMuzzle();
    return Arena::Place(block);
}

// The barrel of a machine on the block, else the block.
engine::Node* Barrel(const BlockObj& block) {
    for (const EnvironmentObj* machine : block.EnvironmentInBlock.EnvironmentObjs())
        if (const auto* look = dynamic_cast<const EnvironmentFigure*>(machine->look.get()); look && look->Muzzle()) return look->Muzzle();
    return Arena::Place(block);
}

const ActionObj* LookOf(const std::string& model) {
    // Reads the ActionObj of the template itself, so its times can be asked without creating a
    // copy.
    const engine::Node* original = model.empty() ? nullptr : Store::Action().Find(model);
    return original ? original->Get<ActionObj>() : nullptr;
}

// Creates the thing that is about to fly; none without a template.
engine::Node* Appear(std::string_view effect, const BlockObj& from) {
    engine::Node* made = Service::GameObj::Created(Original(effect), Arena::Root());
    if (!made) return nullptr;
    made->SetActive(true);
    made->SetPosition(Arena::Place(from)->GetPosition());
    return made;
}
void Fly(engine::Node* flying, const BlockObj& to, std::function<void()> landed) {
    // A BulletObj steers its own flight. Anything else is moved by Projectile and destroyed one
    // second after it lands.
    if (auto* bullet = flying->Get<BulletObj>()) return bullet->Shoot(Arena::Place(to), std::move(landed));
    // The flying node is held as a Ref because it may be gone before the flight ends. The landing
    // is reported even then, since the match may be waiting for it.
    Projectile::AddProjectile(flying, Arena::Place(to), 1.6f, 2, false, [flying = engine::Ref(flying), landed = std::move(landed)] {
        if (flying) engine::DestroyAfter(flying.Get(), 1);
        if (landed) landed();
    });
}

// How far the island reaches in this direction.
float Shore(engine::Vec3 way) {
    float farthest = 0;
    // Dot gives how far a block lies along the direction, which must have length 1. For blocks
    // with x from -3 to 3 and the direction (1, 0, 0) the result is 3. Starting at 0 keeps it from
    // becoming negative.
    for (const BlockObj* block : BlockAreaSystem::All()) farthest = std::max(farthest, Dot({block->place.x, 0, block->place.y}, way));
    return farthest;
}

}  // namespace

void ArenaStage::Open() {
    engine::Node* root = Arena::Root();
    engine::CreateNode("pool", root)->Add<PoolManager>();
    const MapDisplayData* map = PlayingRoom::RoomMap::MapDisplayData();
    // The background is looked for in three steps: the map's own, that of the play mode, and then
    // "greenfield". If even that gives no node, the cameras are still set up, with a black
    // vignette.
    std::string name = map ? map->Background() : std::string();
    if (name.empty()) name = PlayModeData::CurrentPlayModeData()->Background();  // a player's own map names no background
    if (name.empty()) name = "greenfield";
    engine::Node* surroundings = engine::Instantiate(StoreArena::FindBackground(name));
    if (surroundings) surroundings->SetParent(root);
    auto* background = surroundings ? surroundings->Get<BackgroundObj>() : nullptr;
    if (background) background->Init();
    engine::Node* rig = engine::Instantiate(engine::Load<engine::Template>("Prefabs/Arena/CameraRig"));
    // Without the rig there is no CameraView, and the combat camera isn't created either. This is
    // why the methods below test both instances before each use.
    if (!rig) return;
    rig->SetParent(root);
    auto* view = rig->Get<CameraView>();
    view->Init(background ? background->VignettColor : engine::Color{0, 0, 0, 1});
    view->Interface(CameraView::CameraCenter::CenterToArena);
    view->SetView(CameraView::ViewType::main);
    if (engine::Node* combat = engine::Instantiate(engine::Load<engine::Template>("Prefabs/Arena/CombatCamera"))) {
        combat->SetParent(root);
        combat->Get<CombatCamera>()->Init();
    }
}

// The island rises while all heroes are still above the clouds.
void ArenaStage::PlayIntro(const std::string& introID, Done finished) {
    if (CameraView* view = CameraView::instance()) {
        // The view is fitted to the longer side: a board of 7 by 9 is fitted as 9.
        if (const BlockManager* board = BlockAreaSystem::Board()) view->FitBoard(std::max(board->X(), board->Y()));
        view->LookFromOwnSide();
    }
    ArenaIntro2::OnStart(introID, std::move(finished));
    // OnStart comes first, because instant then tells whether there is an intro. If there is none,
    // the blocks stay as they are.
    if (!ArenaIntro2::instant) return;
    for (const BlockObj* block : BlockAreaSystem::All()) block->look->RiseUp(0);
}

// Repeats the fitting and the side from PlayIntro, so the first turn has the same view whatever
// has moved the camera since, or if no intro was played.
void ArenaStage::FirstTurn() {
    CameraView* view = CameraView::instance();
    const BlockManager* board = BlockAreaSystem::Board();
    if (!view || !board) return;
    view->FitBoard(std::max(board->X(), board->Y()));
    view->LookFromOwnSide();
    view->SetView(CameraView::ViewType::main);
    view->OnChangeCenterCamera(nullptr, false);
}

void ArenaStage::Stop() {
    ArenaIntro2::OnStop();
    if (CameraView* view = CameraView::instance()) view->StopIdle();
}
// The speed belongs to the engine and not to the match, so a changed one would carry over into the
// screens that follow.
void ArenaStage::Close() { engine::SetSpeed(1); }

// ---- Close-ups and deaths ----

void ArenaStage::CalCombat(PlayingData& player, ActionData& action, BlockObj&, const Service::Formula& event) {
    if (CombatCamera* combat = CombatCamera::instance()) combat->OnCalulateCombatView(player, action, event);
}
// goOn passes control back to the match. Without a combat camera it runs within this call, so
// callers must be ready to go on before PlayCombat returns. The same holds for FinishCombat.
void ArenaStage::PlayCombat(PlayingData& player, const Service::Formula& event, Done goOn) {
    if (CombatCamera* combat = CombatCamera::instance()) combat->OnRenderCombatView(player, event, std::move(goOn));
    else goOn();
}
void ArenaStage::FinishCombat(Done goOn) {
    if (CombatCamera* combat = CombatCamera::instance()) combat->OnFinishCombatView(std::move(goOn));
    else goOn();
}
void ArenaStage::StopCombat() {
    if (CombatCamera* combat = CombatCamera::instance()) combat->Stop();
}
bool ArenaStage::IsCombat() const {
    const CombatCamera* combat = CombatCamera::instance();
    return combat && combat->isCombating();
}

void ArenaStage::ShowDeath(BlockObj* at) {
    CameraView* view = CameraView::instance();
    if (!view) return;
    // No block means that the look at a death is over, and the camera leaves its idle state.
    if (!at) return view->StopIdle();
    DragMap::ResetPosition();
    view->GotoIdle(Arena::Place(*at));
}

// ---- Actions ----

void ArenaStage::ShowAction(const ActionShow& show, Done finished) {
    engine::Node* root = Arena::Root();
    const ActionObj* look = show.under ? LookOf(show.model) : nullptr;
    ActionObj* visual = look && show.isSeen ? ActionObj::SpawnAction(look->GetNode(), Arena::Place(*show.under)) : nullptr;
    // A time given by the caller wins, and 0 counts as given. A negative one stands for the
    // template's own time: -1 with a template of 1.2 waits 1.2 seconds, and without a template
    // 0.25.
    const float waiting = show.waiting >= 0 ? show.waiting : look ? look->waitingTime : noPicture;
    // Ends the action after the waiting time. The timer needs the root to hang from; if the arena
    // has gone by then, finished is called at once.
    const auto end = engine::Once([waiting, root = engine::Ref(root), finished = std::move(finished)] {
        if (waiting > 0 && root)
            Service::Timmer::Wait(waiting, root.Get(), finished);
        else
            finished();
    });
    // Once is needed because both the shot and the timer for the longest flight may report the
    // landing. landed runs before end, so the effect of a hit is in place before the action counts
    // as finished.
    const auto land = engine::Once([landed = show.landed, end, isLast = show.isWaitAfterLanding] {
        if (landed) landed();
        if (isLast) end();
    });

    engine::Node* target = show.under ? Arena::Place(show.shootTo ? *show.shootTo : *show.under) : nullptr;
    // A visual exists only if show.under does, so the first test also covers the use of the block
    // for the muzzle. If Launch returns false, no shot is under way and the landing follows
    // immediately.
    if (!visual || !visual->Launch(Muzzle(*show.under), target, land))
        land();
    else if (root)
        Service::Timmer::Wait(longestFlight, root, land);
    // Here the waiting time starts with the action, otherwise with the landing. For a shot that
    // lands after 3 seconds and a waiting time of 1, finished comes after 1 second here, and after
    // 4 if isWaitAfterLanding is set.
    if (!show.isWaitAfterLanding) end();
}

// Gives the same time that ShowAction uses when its caller sets none, so the two have to fall back
// alike.
float ArenaStage::WaitingTime(const std::string& model) const {
    const ActionObj* look = LookOf(model);
    return look ? look->waitingTime : noPicture;
}

void ArenaStage::DrawEffect(std::string_view effect, BlockObj& block, float seconds) {
    if (const engine::Node* original = Original(effect)) StoreObject::pool(original, Arena::Place(block), seconds);
}
void ArenaStage::DrawEffectOn(std::string_view effect, PlayingData& player, float seconds) {
    CharacterFigure* figure = FigureOf(player);
    if (!figure || !figure->t_hero->IsActive()) return;  // on a hidden hero the effect would only start once the hero reappears
    if (const engine::Node* original = Original(effect))
        PoolManager::SpawParent(original, figure->t_rotate.Get(), seconds);
}
void ArenaStage::SheckCamera() { Arena::SheckCamera(); }

void ArenaStage::Shoot(std::string_view effect, BlockObj& from, BlockObj& to, Done landed, bool isMute) {
    engine::Node* flying = Appear(effect, from);
    // With no template nothing flies, but the shot counts as landed, so the match goes on. landed
    // may be empty.
    if (!flying) return landed ? landed() : void();
    if (auto* look = flying->Get<ActionObj>()) look->isMute = isMute;
    // Appear has put the shot on the block; it is moved to the barrel before Fly, so that the
    // flight begins there.
    flying->SetPosition(Barrel(from)->GetPosition());
    Fly(flying, to, std::move(landed));
}

void ArenaStage::Carry(std::string_view effect, engine::Texture* picture, BlockObj& from, BlockObj& to) {
    engine::Node* flying = Appear(effect, from);
    if (!flying) return;
    // A template without a sprite flies as it is, and the picture isn't used.
    if (auto* sprite = flying->GetBelow<engine::FlatSprite>()) sprite->texture = picture;
    Fly(flying, to, {});
}

void ArenaStage::Hop(std::string_view effect, const PlayingData& maker, BlockObj& from, BlockObj& to, Done landed) {
    constexpr float resting = 1.5f;  // seconds
    // Each axis is shifted by 0.35 to 0.8 to either side, for example by 0.5 and -0.4, so the
    // machine never stands in the middle of the block.
    const auto aside = [] { return engine::RandomReal(0.35f, 0.8f) * (engine::RandomWhole(0, 2) ? 1.f : -1.f); };
    engine::Node* machine = Appear(effect, from);
    if (!machine) return landed();
    ColorPlayer::Sets(machine, maker.userTeam());
    machine->SetPosition(machine->GetPosition() + engine::Vec3{aside(), 0, aside()});
    machine->LookAt(Arena::Place(to)->GetPosition());
    // The target is held as a Ref and tested after the pause, because the block may disappear
    // during these 1.5 seconds.
    Service::Timmer::Wait(resting, machine, [machine, to = engine::Ref(&to), landed = std::move(landed)] {
        if (auto* moving = machine->GetBelow<engine::ClipPlayer>()) moving->CrossFade("leap", 0.05f);
        if (to) Fly(machine, *to, landed);
    });
}

// ---- Weather and machines ----

void ArenaStage::StartRain(const std::string& model) {
    // There is one rain at a time: the former must end before the member is overwritten, or
    // nothing could stop it later.
    StopRain();
    engine::Node* root = Arena::Root();
    engine::Node* made = Service::GameObj::Created(Original(model), root);
    rain = made ? made->Get<RainObj>() : nullptr;
    if (!rain) return;
    made->SetActive(true);
    rain->RainStart();
}
void ArenaStage::StopRain() {
    // The member is emptied before the rain is told to stop, so a further StopRain finds nothing
    // to do. The Ref is also empty if the node has already gone.
    if (RainObj* falling = std::exchange(rain, nullptr).Get()) falling->RainStop();
}

void ArenaStage::Barrage(const std::string& model, const std::vector<BlockObj*>& targets, std::function<void(BlockObj&)> landed,
                         Done finished) {
    engine::Node* made = Service::GameObj::Created(Original(model), Arena::Root());
    auto* cannon = made ? made->Get<CanonBompObj>() : nullptr;
    // Without a cannon the base class carries out the barrage, so the targets are still dealt
    // with. It gets the callbacks whole, as nothing has been moved out of them yet.
    if (!cannon) return Stage::Barrage(model, targets, landed, finished);
    made->SetActive(true);
    if (const engine::Node* place = made->FindChild("place")) {  // moves the machine just off the shore, whatever the island's size
        constexpr float room = 2.3f;
        // Works out where the machine's root must stand so that its child "place" ends up off the
        // shore. With the place at x 3 and a shore at 5, the place belongs at 5 + 2.3 = 7.3, so
        // the root moves to 4.3. Height is left out of the direction and of the shift.
        const engine::Vec3 at = place->GetPosition(), way = engine::Vec3{at.x, 0, at.z}.Unit();
        made->SetPosition(way * (Shore(way) + room) - engine::Vec3{at.x, 0, at.z});
    }
    std::vector<engine::Node*> places;
    for (const BlockObj* target : targets) places.push_back(Arena::Place(*target));
    // The cannon reports a hit by index, so places must keep the order of targets. The list is
    // captured by value, because hits may arrive after this call has returned.
    cannon->Init(places, [targets, landed](std::size_t i) { landed(*targets[i]); }, std::move(finished));
}

void ArenaStage::PlaySound(std::string_view sound) { Sound::Play(sound); }
