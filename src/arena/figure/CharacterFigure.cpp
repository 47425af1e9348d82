/*
 * Moves a hero between blocks and keeps avatar, interface and props in step. A move goes from Run
 * through the avatar's animation to Start, then to a projectile that carries the node, and ends in
 * Arrive, which calls back. Run and StopRun raise the run's number, by which late callbacks are
 * recognised. Stand and Run make the figure a child of its block, which is how MakeRoom finds the
 * others there.
 */
#include "arena/figure/CharacterFigure.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "arena/action/Projectile.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "gamedata/store/Store.h"

namespace {

constexpr float highLeap = 5;  // after leaps at least this high the hero needs a moment to land
constexpr float landingSeconds = 0.25f;
constexpr float room = 0.42f;  // distance from the middle of a shared block

}  // namespace

CharacterFigure* CharacterFigure::Create(Player player, engine::Node* parent) {
    engine::Node* made = Service::GameObj::Created(Store::Character().pCharacter.gameObject(), parent);
    auto* figure = made ? made->Get<CharacterFigure>() : nullptr;
    if (!figure) return nullptr;
    // Stored before the avatar is initialised, because GetOutfit answers from it.
    figure->m_player = std::move(player);
    figure->avatar = AvatarObj::Create(figure->m_player.character, figure->t_body.Get());
    // The other methods use the avatar unchecked, so a figure without one is given up.
    if (!figure->avatar) {
        engine::Destroy(made);
        return nullptr;
    }
    figure->avatar->Init(figure);
    if (figure->m_player.isSelf) figure->avatar->animation->OnCharacterVoiceActive(true);
    figure->Interface->Oninit(figure->m_player.name, figure->m_player.seat, figure->m_player.outfit.team, figure->m_player.isSelf);
    figure->OnActive(false);
    figure->t_hero->SetActive(false);
    return figure;
}

void CharacterFigure::Ready(engine::Node* place, engine::Node* middle) {
    isDead = false;
    avatar->Ready();
    Interface->ArenaReady();
    Stand(place);
    if (rotateLookAt) rotateLookAt->Target = middle;
    OnDesGraphicParent({});
    if (!m_player.isSelf) return;
    Store::Effect().Eff_light.DrawEffectAt(GetNode(), 3);
    Interface->CharacterReady(true);
}

void CharacterFigure::Stand(engine::Node* place) {
    // The flight has to end first, or it would go on moving the node after it was placed.
    StopRun();
    block = place;
    GetNode()->SetParent(place);
    GetNode()->ResetPlace();
}

void CharacterFigure::FocusDir(const engine::Node* target) {
    if (!rotateLookAt) return;
    rotateLookAt->Target = nullptr;
    rotateLookAt->LootAtTo(target);
}

void CharacterFigure::Step() {
    avatar->animation->isIdelAnim = !isMyTurn;
    MakeRoom();
}

// Visible heroes on the same block step aside, so that players can tell them apart.
void CharacterFigure::MakeRoom() {
    const engine::Node* place = GetNode()->GetParent();
    // A running hero is left to its flight, which an offset from here would disturb.
    if (isRunning || isDead || !place) return Interface->SetStorey(0);
    int own = 0, count = 0;
    for (const engine::Node* node : place->GetChildren()) {
        const auto* other = node->Get<CharacterFigure>();
        if (!other || other->isRunning || other->isDead || other->sight == Sight::hidden) continue;
        // The rank among the counted heroes, in the order of the block's children. Each figure
        // works this out from the same list, so two counted heroes don't choose the same spot.
        if (other == this) own = count;
        ++count;
    }
    Interface->SetStorey(own);
    const engine::Vec3 at = GetNode()->GetLocalPosition();
    if (count < 2 && at.Length() == 0) return;
    // Spreads the heroes evenly on a circle: two stand at 0 and 180 degrees, four are 90 degrees
    // apart.
    const float angle = 2 * std::numbers::pi_v<float> * float(own) / float(std::max(count, 1));
    // The offset is added in world space and then converted, so the distance doesn't depend on the
    // block's scale.
    const engine::Vec3 aside =
        count < 2 ? engine::Vec3() : place->ToLocal(place->GetPosition() + engine::Vec3{std::cos(angle), 0, std::sin(angle)} * room);
    const engine::Vec3 way = aside - at;
    // Covers a share of the remaining way: a step of 0.02 gives 16 percent. The limit of 1 keeps a
    // long frame from overshooting, and the last 0.01 is jumped so that the hero really arrives.
    GetNode()->SetLocalPosition(way.Length() < 0.01f ? aside : at + way * std::min(1.f, engine::GameStep() * 8));
}

// ---- Moves ----

void CharacterFigure::Run(const Move& move, Done done) {
    if (isRunning) {  // the previous move ends first
        // Taken out first because StopRun clears it. It runs when the hero already stands on the
        // earlier target.
        const Done before = std::exchange(onArrived, {});
        StopRun();
        if (before) before();
    }
    isRunning = true;
    const std::uint32_t run = ++runs;
    onArrived = std::move(done);
    // The block changes at once, so GetBlockNode names the target while the hero is still on its
    // way.
    runTarget = block = move.target;
    GetNode()->SetParent(move.target);  // so that the hero follows if the block rises or shakes
    if (move.isJump && animTransBody) animTransBody->Play("jumpup");
    // The move is captured by value, since the caller's may be gone when the animation calls
    // Start.
    avatar->animation->HeroMove(move.anim, engine::Bound(this, [this, move, run] { Start(move, run); }));
}

void CharacterFigure::Start(const Move& move, std::uint32_t run) {
    if (run != runs || !isRunning) return;
    const float wait = move.height >= highLeap ? landingSeconds : 0;
    // Without speed, or if the target was destroyed meanwhile, there is no flight, but a high leap
    // still waits to land.
    if (move.speed <= 0 || !runTarget) return Arrive(run, wait);
    Sound::Play(Sound::Playlist().sfx_movebody);
    flight = Projectile::AddProjectile(GetNode(), runTarget.Get(), move.speed, move.height, false,
                                       [this, run, wait] { Arrive(run, wait); });
}

void CharacterFigure::Arrive(std::uint32_t run, float wait) {
    if (run != runs || !isRunning) return;
    GetNode()->ResetPlace();  // undoes what a shaking block did to the hero's size and rotation
    // The second call passes 0 and so gets past this line. Until then isRunning stays true, and
    // the hero isn't moved aside.
    if (wait > 0) return void(Service::Timmer::Wait(wait, GetNode(), [this, run] { Arrive(run, 0); }));
    // Cleared before the callback, which may begin the next run; Run would otherwise take this one
    // for unfinished.
    isRunning = false;
    if (const Done done = std::exchange(onArrived, {})) done();
}

void CharacterFigure::StopRun() {
    // Also silences an animation or landing wait that is still pending, which destroying the
    // flight wouldn't reach.
    ++runs;
    if (flight) engine::Destroy(flight.Get());
    onArrived = {};
    // Run already made the target the parent, so resetting the local place puts the hero there.
    if (std::exchange(isRunning, false)) GetNode()->ResetPlace();
}

// ---- Actions, hits and the end ----

void CharacterFigure::OnTakeAction(AnimState state, const std::string& weapon, engine::Node* target, Done take) {
    avatar->body->OnTakeWeapon(weapon);
    avatar->animation->OnTakeAction(state, target, std::move(take));
}
void CharacterFigure::OnTakeActionFinish() { avatar->body->OnClearWeapon(); }

engine::Node* CharacterFigure::GetMuzzle() const {
    const WeaponObj* weapon = avatar->body->weapon();
    // Falls back from the weapon's own point to the avatar's f_weaponright node, and at last to
    // the figure itself.
    if (weapon && weapon->origin_point) return weapon->origin_point.Get();
    engine::Node* hand = avatar->body->FindHierarchy(AvatarBody::avatarbody::f_weaponright);
    return hand ? hand : GetNode();
}

void CharacterFigure::OnHit(bool isDamage) {
    if (isDamage && !isDead) avatar->body->Hit();
}

void CharacterFigure::OnDead(const std::string& FinishHimID, Done done) {
    StopRun();
    // From here on hits play no reaction, and MakeRoom no longer counts this hero.
    isDead = true;
    // Reveals a hidden hero before the effect and the animation, so that its end can be seen.
    Show(Sight::visible);
    Store::Effect().Eff_dead.DrawEffectAt(GetNode(), 3);
    avatar->Dead(FinishHimID, engine::Bound(this, [this, done = std::move(done)] {
                     t_hero->SetActive(false);
                     if (done) done();
                 }));
    ClothCharacter::DisableAllCloth(*avatar->body);
    Interface->OnDead();
}

void CharacterFigure::OnActive(bool isActive) {
    isMyTurn = isActive;
    if (isActive)
        Interface->OnStartTurn();
    else
        Interface->OnEndTurn();
}

// ---- Being seen ----

void CharacterFigure::Show(Sight now) {
    const Sight before = std::exchange(sight, now);
    // Has to be checked before t_hero is switched below: a hero that was fully hidden is still
    // inactive here, so it reappears without the effect.
    if (now != before && !m_player.isTeam && t_hero->IsActive()) Store::Effect().Eff_hideDash.PoolEffectAt(GetNode(), 3);
    const StoreCharacter& store = Store::Character();
    // True for each sight but visible, whereas t_hero is switched off for Sight::hidden alone.
    // Team members keep their material and just change colour.
    const bool isHidden = now != Sight::visible;
    if (!m_player.isTeam) {
        if (isHidden)
            avatar->body->ChangeMaterial(store.MatHide.Get());
        else
            avatar->body->RestoreMaterial();
    }
    avatar->body->ChangeColor(isHidden ? store.ColorHide : engine::Color{});
    t_hero->SetActive(now != Sight::hidden);
    Interface->OnHide(isHidden);
}

void CharacterFigure::OnPushToObject(bool PushIn) {
    if (animTransBody) animTransBody->SetEnabled(!PushIn);
    avatar->body->Scale(PushIn, false);
}

// ---- Props ----

ParentBodyObj* CharacterFigure::OnAddGraphicParent(const engine::Node* original, const std::string& ID, bool isIgnoreDesSameID) {
    if (!original) {
        engine::LogError("[OnAddGraphicParent] ID " + ID + " obj null!!");
        return nullptr;
    }
    if (!isIgnoreDesSameID && !ID.empty()) OnDesGraphicParent(ID);
    engine::Node* made = Service::GameObj::Created(original, GetNode());
    auto* prop = made->Get<ParentBodyObj>();
    if (!prop) {
        engine::Destroy(made);
        return nullptr;
    }
    prop->Init(*this, ID);
    ParentBodyObjs.emplace_back(prop);
    return prop;
}

void CharacterFigure::OnDesGraphicParent(std::string_view ID) {
    // Goes over a copy, so the loop stays valid if Des leads to a change of the list.
    for (const auto& prop : std::vector(ParentBodyObjs))
        if (prop && (ID.empty() || prop->ID == ID)) prop->Des();
    // Drops the entries of props that no longer exist, however they ended.
    std::erase_if(ParentBodyObjs, [](const auto& prop) { return !prop; });
}

ParentBodyObj* CharacterFigure::OnGetGraphicParent(std::string_view ID) const {
    // Props added with isIgnoreDesSameID can share an ID; the earliest that still exists is
    // returned.
    const auto found = std::ranges::find_if(ParentBodyObjs, [&](const auto& prop) { return prop && prop->ID == ID; });
    return found == ParentBodyObjs.end() ? nullptr : found->Get();
}
