/*
 * Plays a chosen action in a real match and shows as text what was decided and how the players
 * stand afterwards. Open starts the match at high speed and adds the page, and Start builds the
 * panel and the buttons. Step waits for the first turn, halts turns and bots, gathers the heroes,
 * and from then on plays the action at tapped blocks. Play leaves its result in `calculated`, from
 * which Tell fills the panel. The chosen action is an index into the table of actions, and the
 * actor is a seat.
 */
#include "preview/ActionPage.h"

#include <algorithm>
#include <cmath>

#include "arena/Arena.h"
#include "arena/camera/CameraView.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "engine/Time.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/text/Markup.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Piece.h"
#include "engine/widgets/Root.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/bots/BotSystem.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/event/TakeAction.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"
#include "preview/MatchPage.h"

namespace preview {
namespace {

// "hit  hitSeat 1  damage 2": an entry in a line.
std::string Write(const Service::Formula& event) {
    std::string lines;
    for (const auto& entry : event.GetFormulaDatas()) {
        // Names and texts are escaped so that brackets in them aren't read as colour marks like
        // the ones added here.
        lines += "[FFC428]" + engine::EscapeMarkup(entry->Name) + "[-]";
        // An entry without arguments shows its own value, written by its type: a number, yes or
        // no, a text, or a nested formula in brackets. An entry with arguments shows just those.
        if (entry->GetArgs().empty()) {
            using enum Service::Formula::datatype;
            const auto kind = entry->GetDataType();
            if (kind == formula) lines += " (" + engine::EscapeMarkup(entry->SubFormula().PassToString()) + ')';
            else
                lines += ' ' + (kind == num   ? core::NumberText(entry->Value)
                                : kind == bol ? (entry->Status ? "yes" : "no")
                                              : engine::EscapeMarkup(entry->Text));
        }
        for (const auto& arg : entry->GetArgs())
            if (arg.argName != "render") lines += "  " + arg.argName + ' ' + engine::EscapeMarkup(arg.argData.value_or(""));
        lines += '\n';
    }
    return lines;
}

std::string chosenLast;  // survives reopening the page, which happens whenever the tables are saved

std::string WriteSeats() {
    std::string lines;
    for (const PlayingData* player : PlayingData::Ready()) {
        // Points below zero are shown as 0.
        lines += std::to_string(player->userSeat()) + ' ' + engine::EscapeMarkup(player->userName()) + ": " +
                 std::to_string(std::max(player->stateData->Hp.RemainPoint(), 0)) + " hearts";
        for (const auto& buff : player->stateData->Buffs.Formula().GetFormulaDatas()) lines += ", " + LanguageTools::LoadName(buff->Name);
        lines += '\n';
    }
    return lines;
}

// What some actions require: buffs on the hero, the hero's statue, a stone, full gauges.
void Equip(PlayingData& player) {
    // Lays the first environment in the table that has this effect. The result of the search is
    // used at once, so the table must have such a row.
    const auto lay = [&](CallEffect effect, BlockObj& block) {
        const auto& all = EnvironmentData::EnvironmentDatas.All();
        block.EnvironmentInBlock.OnPlayingAdd(**std::ranges::find(all, effect, &EnvironmentData::CallEffect), &player, nullptr);
    };
    // At least one free block is needed here. The statue takes the first and the stone the last,
    // so with a single free block both land on it.
    const Blocks free =
        BlockAreaSystem::Filter_NotEnvironment(BlockAreaSystem::Filter_NotCharacter(BlockAreaSystem::Around(*player.block(), 1, 3)));
    lay(CallEffect::cricketstatue, *free.front());
    lay(CallEffect::stone, *free.back());
    // Gauges count as full for whoever asks, not just for this player, and nothing on this page
    // restores the former function.
    PassiveManager::Charge::Console().isChargeReady = [](auto) { return true; };
    for (PlayingData* other : PlayingData::Ready())
        if (other != &player) other->buffs()->AddBuff(*BuffData::GetBuffDataData("bf_2"), nullptr);
    for (const char* buff : {"bf_11", "bf_21", "bf_37"}) player.buffs()->AddBuff(*BuffData::GetBuffDataData(buff), nullptr);
}

}  // namespace

void ActionPage::Open(const std::string& actionID) {
    MatchView::Get().console = std::make_unique<BattleConsole>();  // only the page controls this match
    OpenOwnMatch("green_1", 4, actionID);
    // Start reads `wish`, so it has to run after this assignment, not within Add.
    engine::CreateNode("actions")->Add<ActionPage>()->wish = actionID;
    engine::SetSpeed(6);  // skips through the beginning of the match
}

void ActionPage::Start() {
    engine::Node* screen = engine::CreateNode("screen");
    screen->Add<engine::Root>();
    screen->Add<engine::Panel>();
    auto* plate = engine::CreateNode("plate", screen)->Add<engine::Piece>();
    plate->SetSize(560, 860);
    plate->GetNode()->SetLocalPosition({660, 60, 0});
    plate->color = {0.165f, 0.13f, 0.31f, 0.72f};
    // With the pivot at the top, y is the upper edge of a label and the text runs down from it:
    // the title reaches from 470 to 410, and the text below it from 400 to -340.
    const auto add = [screen](float y, int height, int size) {
        auto* label = engine::CreateNode("text", screen)->Add<engine::Label>();
        label->SetPivot(engine::Side::Top);
        label->SetSize(520, height);
        label->GetNode()->SetLocalPosition({660, y, 0});
        label->fontSize = size;
        label->align = engine::Label::Align::left;
        label->overflow = engine::Label::Overflow::shrink;
        label->smallest = 0.3f;
        return label;
    };
    title = add(470, 60, 34);
    text = add(400, 740, 24);
    // The click functions hold `this`, so the buttons must not be used after the page is gone.
    AddButton(-700, 0.5f, "<", [this] { Choose(-1); });
    AddButton(-540, 0.5f, ">", [this] { Choose(1); });
    AddButton(-340, 0.7f, "next actor", [this] { ChooseActor(1); });
    AddButton(-80, 0.7f, "play", [this] { Play(); });
    const auto& all = ActionData::ActionDatas.All();
    // The action asked for in Open goes first, then the one chosen before the page was reopened.
    // If neither is in the table, `action` keeps its value.
    for (std::size_t i = 0; i < all.size(); ++i)
        if (all[i]->ID == (wish.empty() ? chosenLast : wish)) action = std::int32_t(i);
    // A step of 0 changes nothing but fills the title and remembers the choice.
    Choose(0);
}

// The page may close while the match is still skipping its beginning; without this the high speed
// would remain.
void ActionPage::Removed() { engine::SetSpeed(1); }

void ActionPage::AddButton(float x, float width, const std::string& caption, std::function<void()> click) {
    engine::Node* node = engine::Instantiate(engine::Load<engine::Template>("ui/kit/Button"));
    node->SetParent(engine::Root::Get()->GetNode(), false);
    node->SetLocalPosition({x, -480, 0});
    // Scales the whole button with its caption: a width of 0.5 gives 0.35 across, while the height
    // is 0.6 for every button.
    node->SetLocalScale({width * 0.7f, 0.6f, 1});
    node->Get<engine::Button>()->click.Set(std::move(click));
    node->FindBelow("caption")->Get<engine::Label>()->text = caption;
}

void ActionPage::Choose(std::int32_t step) {
    const auto count = std::int32_t(ActionData::ActionDatas.All().size());
    // Adding the count lets a step back from the first action reach the last: with 10 actions, (0
    // - 1 + 10) % 10 is 9. The table must not be empty. A block tapped earlier remains the target
    // for the new action.
    action = (action + step + count) % count;
    const ActionData& row = *ActionData::ActionDatas.All()[std::size_t(action)];
    chosenLast = row.ID;
    title->text = row.ID + "  " + LanguageTools::LoadName(row.ID);
}
// Meant for steps forward: unlike in Choose no count is added, so -1 from seat 0 would give seat
// -1.
void ActionPage::ChooseActor(std::int32_t step) { actor = (actor + step) % PlayingSetting::playingCount(); }

// Moves an opponent within reach, onto open ground.
void ActionPage::Approach() {
    const PlayingData& player = *PlayingData::OfSeat(actor);
    const ActionData& row = *ActionData::ActionDatas.All()[std::size_t(action)];
    // Looks no further than 3, even for actions with a longer reach, so the opponent ends up close
    // to the actor.
    Blocks near = BlockAreaSystem::Filter_NotEnvironment(
        BlockAreaSystem::Filter_NotCharacter(BlockAreaSystem::Around(*player.block(), 0, std::min(row.ActionLenght.max, 3))));
    // False sorts before true, so hidden blocks come last and are used only if there is nothing
    // else. The stable sort keeps the former order otherwise.
    std::ranges::stable_sort(near, {}, [](const BlockObj* b) { return b->BlockStatusData.isHide(); });
    PlayingData* other = PlayingData::OfSeat((actor + 1) % PlayingSetting::playingCount());
    // The extra 0.1 absorbs rounding of the distance: with a reach of 2, an opponent at 2.0 stays
    // where it is, and one at 3.0 is moved.
    if (near.empty() || BlockAreaSystem::Distance(*player.block(), *other->block()) < float(row.ActionLenght.max) + 0.1f) return;
    other->stateData->BlockPosition.Set(near.front()->ID);
    other->character()->OnReturn();
}

// Picks the block to aim at until one has been tapped. Actions with a single area aim at the
// actor's own block; the others take the first block of their target area that suits them, then
// the first block of the area at all, and the actor's own if the area is empty.
BlockObj* ActionPage::Usual() const {
    PlayingData& player = *PlayingData::OfSeat(actor);
    ActionData& row = *ActionData::ActionDatas.All()[std::size_t(action)];
    if (row.ActionLenght.areaType == AreaType::single) return player.block();
    const Blocks aims =
        BlockAreaSystem::GetBlockTakeActionArea(row, *player.block(), *player.block(), ActionAreaType::ActionAreaTarget, player);
    const bool isLaying = row.ActionType == ActionType::Ward;  // on free ground, where it is visible
    // One comparison serves both cases: a ward needs a block without players, any other action
    // needs one with a player on it. The actor's own block is passed over, and for wards hidden
    // ones too.
    const auto found = std::ranges::find_if(aims, [&](BlockObj* b) {
        return b != player.block() && BlockAreaSystem::PlayersOn({b}).empty() == isLaying && !(isLaying && b->BlockStatusData.isHide());
    });
    if (found != aims.end()) return *found;
    return aims.empty() ? player.block() : aims.front();
}

void ActionPage::Play() {
    PlayingData* player = PlayingData::OfSeat(actor);
    // Buttons work from the start, so a click can come before the match is ready or after the
    // actor has died.
    if (!isReady || !player || !player->isAlive()) return;
    ActionData& row = *ActionData::ActionDatas.All()[std::size_t(action)];
    // A tapped block stays the target for later plays too, also for those started by the button.
    event = EventRenderManager::TakeAction::Calculate(*player, row, target ? *target : *Usual());
    // Written before the event is handed on, so the panel shows the decision as it was calculated.
    calculated = Write(event);
    EventRenderManager::TakeAction::Callback(player, event, -1);
}

// Runs at every step. Until something has been played it lists the players; while an action is
// playing it shows just the decision, and once that is over the players' new state follows below
// it.
void ActionPage::Tell() {
    if (calculated.empty()) {
        text->text = WriteSeats();
        return;
    }
    const bool isApplied = !EventRenderManager::TakeAction::IsPlaying();
    text->text = "[8FF0B8]decided[-]\n" + calculated + (isApplied ? "\n[8FF0B8]applied[-]\n" + WriteSeats() : "");
}

// The match begins like every match, and stops as soon as a player could act.
void ActionPage::Step() {
    TurnBaseManager* turn = TurnBaseManager::Get();
    // `isReady` makes this block run once. It waits for the display of a player whose turn it is,
    // because the turn manager exists earlier than that.
    if (!isReady && turn && PlayerDisplayObj::displayActive && PlayerDisplayObj::displayActive->IsTurn()) {
        isReady = true;
        engine::SetSpeed(1);
        turn->OnStopTurn();
        turn->SetSystemPauseTiming(true, GamePauseType::Tutorial);
        BotSystem::OnGameOverStopBot();
        // The order counts: Gather moves the heroes first, Equip then lays its things around the
        // player's new place, and Approach comes last so that it sees those blocks as occupied.
        Gather();
        if (!wish.empty()) {
            Equip(*PlayingData::player);
            Approach();
            Play();
        }
    }
    // Called at every step, even before the match is ready, because Tapped has to notice the press
    // that comes before a release.
    if (BlockObj* tapped = Tapped()) {
        target = tapped;
        Play();
    }
    Tell();
}

void ActionPage::Gather() {
    const Blocks& row = BlockAreaSystem::Board()->blocks2D().front();
    // Takes the block just before the middle of the first row: of 10 blocks, the one at index 4.
    // The row needs at least 2 blocks.
    const BlockObj& middle = *row[row.size() / 2 - 1];
    Blocks sideways = BlockAreaSystem::Filter_NearestSorting(middle, BlockAreaSystem::All()), taken;
    // Being stable, this sort keeps the nearest first among blocks with the same difference in y.
    // A block 3 away at the same y therefore comes before a neighbour at another y, and the heroes
    // line up sideways.
    std::ranges::stable_sort(sideways, {}, [&](const BlockObj* b) { return std::abs(b->HexPosition.y - middle.HexPosition.y); });
    for (BlockObj* block : sideways) {
        const bool isFree = block->BlockStatusData.isCanMoveMe() && !block->BlockStatusData.isHide() &&
                            !block->BlockStatusData.isHaveBlockEffect(BlockEffect::pond) &&  // a diving hero is invisible
                            block->EnvironmentInBlock.GetEnvironmentData().empty();
        // Keeps more than 1.5 between any two chosen blocks, so the heroes don't crowd together.
        if (isFree && std::ranges::all_of(taken, [&](const BlockObj* other) { return BlockAreaSystem::Distance(*block, *other) > 1.5f; }))
            taken.push_back(block);
    }
    for (PlayingData* player : PlayingData::Ready()) {
        // If the free blocks run out, the remaining players stay where they are.
        if (taken.empty()) return;
        player->stateData->BlockPosition.Set(taken.front()->ID);
        player->character()->OnReturn();
        taken.erase(taken.begin());
    }
}

// A tap is short and doesn't move: everything else moves the camera.
BlockObj* ActionPage::Tapped() const {
    // Static, since press and release arrive in different steps and the place of the press must
    // last between them.
    static engine::Vec2 down;
    const engine::Vec2 pointer = engine::GetPointer();
    if (engine::IsPointerPressed()) down = pointer;
    // Leaves out the strip with the buttons and the side with the panel, so that a click there
    // doesn't also play the action. On a screen of 1920 by 1080, taps count above y 118.8 and left
    // of x 1305.6.
    const bool isOnBoard = pointer.y > float(engine::GetScreenHeight()) * 0.11f && pointer.x < float(engine::GetScreenWidth()) * 0.68f;
    if (!isReady || !engine::IsPointerReleased() || (pointer - down).Length() > 8 || !isOnBoard) return nullptr;
    BlockObj* nearest = nullptr;
    // A block counts as tapped only within 5% of the screen's height, which is 54 pixels of 1080.
    // The limit then shrinks to the distance of the best block so far, so the nearest one wins,
    // and a tap far from all of them gives null.
    float least = float(engine::GetScreenHeight()) * 0.05f;
    for (BlockObj* block : BlockAreaSystem::GetBlockAvalible()) {
        const engine::Vec3 seen = CameraView::instance()->CameraActing()->ToScreen(Arena::Place(*block)->GetPosition());
        const float away = (engine::Vec2{seen.x, seen.y} - pointer).Length();
        if (away < least) {
            least = away;
            nearest = block;
        }
    }
    return nearest;
}

}  // namespace preview
