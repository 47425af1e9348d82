/*
 * Carries what the rules ask of a player's look over to a CharacterFigure. The constructor builds
 * the figure from the player's loadout; the methods then turn blocks into arena nodes and numbers
 * into animation states, and pass the call on. The figure may be missing, so each request tests
 * it, and those with a callback run it at once in that case, so that whoever waits for it can go
 * on.
 */
#include "arena/figure/PlayerFigure.h"

#include "arena/Arena.h"
#include "arena/camera/CameraView.h"
#include "engine/Scene.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/store/Store.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"

namespace {

// The hero in play can differ from the one in the loadout. If the loadout holds hero A with a
// costume and the data gives hero B, the figure is B with only the team set in its outfit. Without
// data, the loadout's own hero and clothes are used.
CharacterFigure::Player Describe(const PlayingData& player) {
    const Playing::RawData& loadout = player.playingInfo().playingCompact.Stored();
    const Character::CharacterData* hero = player.playingInfo().playingCompact.CharacterData();
    AvatarOwner::Outfit outfit{.team = player.userTeam()};
    if (!hero || hero->ID == loadout.CharacterID) {  // another hero's clothes wouldn't fit
        outfit.CostumeID = loadout.CostumeID;
        outfit.AccessorieIDs = loadout.AccessorieIDs;
    }
    return {.character = hero ? hero->ID : loadout.CharacterID,
            .outfit = outfit,
            .name = player.userName(),
            .seat = player.userSeat(),
            .isSelf = player.isSelf(),
            .isTeam = player.isTeam()};
}

// Takes the middle of the first row: with an X() of 9 that is index 4. An empty board or a shorter
// row gives null.
engine::Node* MiddleOfBoard() {
    const BlockManager* board = BlockAreaSystem::Board();
    if (!board || board->blocks2D().empty()) return nullptr;
    const Blocks& row = board->blocks2D().front();
    const std::size_t middle = std::size_t(board->X() / 2);
    return middle < row.size() ? Arena::Place(*row[middle]) : nullptr;
}

}  // namespace

PlayerFigure::PlayerFigure(PlayingData& p) : player(&p), figure(CharacterFigure::Create(Describe(p), Arena::Root())) {
    if (!figure) return;
    // Captures a copy of the player reference instead of this object, and tests it at each call,
    // because the callback belongs to the figure and runs later.
    figure->onHitShown = [player = player](bool isFlashing) {
        CharacterObj* character = player ? player->character() : nullptr;
        if (!character || !character->isReady()) return;
        // A flash turns hiding off so that the hit can be seen; the call without an argument
        // afterwards leaves the choice to the character.
        if (isFlashing)
            character->OnHide(false);
        else
            character->OnHide();
    };
}
PlayerFigure::~PlayerFigure() {
    if (figure) engine::Destroy(figure->GetNode());
}

// A character's look may be of another kind than PlayerFigure; the cast then gives null, and so
// does this method.
CharacterFigure* PlayerFigure::FigureOf(const CharacterObj* character) {
    const auto* look = character ? dynamic_cast<const PlayerFigure*>(character->look.get()) : nullptr;
    return look ? look->figure.Get() : nullptr;
}

void PlayerFigure::Stand(BlockObj& block) {
    if (!figure) return;
    // std::exchange returns the old flag, so the first call makes the figure enter through Ready
    // and later ones only stand it on the block. Without a figure the flag stays false.
    if (std::exchange(isOnBoard, true))
        figure->Stand(Arena::Place(block));
    else
        figure->Ready(Arena::Place(block), MiddleOfBoard());
}
void PlayerFigure::FocusDir(BlockObj& to) {
    if (figure) figure->FocusDir(Arena::Place(to));
}

void PlayerFigure::Run(const Move& move, Done onArrived) {
    if (!figure) return onArrived();
    // The move must have a target, as it is dereferenced untested.
    engine::Node* target = Arena::Place(*move.target);
    const bool isSelf = figure->player().isSelf;
    if (move.isWarp) {
        const StoreObject& wings = Store::Effect().Eff_wingOrigin;
        // The effect at the target is only for the local player's own hero; the one at the
        // starting place is for all heroes and must come before the figure runs off.
        if (isSelf) wings.PoolEffectAt(target, 3);
        wings.PoolEffectAt(figure->GetNode(), 3);
    }
    // Runs later, so it holds what it needs itself: the target as a reference and the callback by
    // move. The camera hears of the new place before onArrived lets the rules go on.
    const auto arrive = [isSelf, target = engine::Ref(target), onArrived = std::move(onArrived)] {
        if (CameraView* view = isSelf ? CameraView::instance() : nullptr) view->OnMainCharacterChangePosition(target.Get());
        onArrived();
    };
    figure->Run({.target = target, .anim = AnimState(move.anim), .speed = move.speed, .height = move.height, .isJump = move.isJump},
                arrive);
}
void PlayerFigure::StopRun() {
    if (figure) figure->StopRun();
}

void PlayerFigure::TakeAction(std::int32_t animState, const std::string& weapon, BlockObj& target, Done onTake) {
    if (figure)
        figure->OnTakeAction(AnimState(animState), weapon, Arena::Place(target), std::move(onTake));
    else
        onTake();
}
void PlayerFigure::TakeActionFinish() {
    if (figure) figure->OnTakeActionFinish();
}
void PlayerFigure::Anim(std::int32_t animState) {
    if (figure && figure->avatar && figure->avatar->animation) figure->avatar->animation->OnAnimForce(AnimState(animState));
}
void PlayerFigure::WaitForCue(std::int32_t animState, const std::string& cue, Done then) {
    if (!figure || !figure->avatar || !figure->avatar->animation) return then();
    // The callback compares each reported step with the cue and ignores the others. It doesn't
    // count matches, so a cue that is reported twice runs the continuation twice.
    figure->avatar->animation->AddCGCallback(AnimState(animState), [cue, then = std::move(then)](const std::string& step) {
        if (step == cue) then();
    });
}
void PlayerFigure::Hit(bool isDamage) {
    if (figure) figure->OnHit(isDamage);
}
void PlayerFigure::Show(Sight sight) {
    if (figure) figure->Show(sight);
}
void PlayerFigure::SetTurn(bool isActive) {
    if (figure) figure->OnActive(isActive);
}
void PlayerFigure::Dead(const std::string& finishHimID, Done onFinished) {
    if (figure)
        figure->OnDead(finishHimID, std::move(onFinished));
    else
        onFinished();
}
void PlayerFigure::AddProp(const std::string& model, const std::string& id) {
    // An empty model or a missing figure gives no prop, and the method ends below.
    ParentBodyObj* prop = figure && !model.empty() ? figure->OnAddGraphicParent(Store::Action().Find(model), id) : nullptr;
    if (!prop || !prop->isOfMaker) return;
    const BuffData* buff = BuffData::GetBuffDataData(id);
    const PlayingData* maker = buff ? player->buffs()->Maker(*buff) : nullptr;
    const CharacterFigure* other = maker ? FigureOf(maker->character()) : nullptr;
    // Only the holder and the giver see the prop turn with the giver's hero. If A shields B, it
    // does so on the screens of A and B; on C's screen neither is the local player, so turnsAs
    // stays empty.
    if (other && (player->isSelf() || maker->isSelf())) prop->turnsAs = other->t_rotate.Get();
}
void PlayerFigure::DesProp(const std::string& id) {
    if (figure) figure->OnDesGraphicParent(id);
}
void PlayerFigure::PushToObject(bool isInside) {
    if (figure) figure->OnPushToObject(isInside);
}
