// The local player's console, as the match sees it: it offers what the player can do, and brings back what they chose.
//
// By default nobody is there to choose: a use is paid at once, notices go unread, and a turn ends by its clock. Tests
// put a pilot in its place, which answers as a person would.
#pragma once
#include <functional>
#include <string>

#include "core/Fields.h"
#include "foundation/formula/Formula.h"
#include "match/turn/TurnState.h"

struct ActionData;
struct GameActivityData;
struct RampageData;
namespace ItemBag {
struct ItemBagData;
}
namespace ItemDrop {
struct ItemData;
}
class BlockObj;
class PlayingData;

// Why something can't be done, or what just happened.
ENUM(NotifType, None, Kill, Dead, AutoWing, OneWay, AutoWalk, BlockSelfAction, BlockAction, NotHaveAreaAction, CantDigGround,
     NotEnoughEnergy, Grant, NotFlagBorn, UnactionMovement, KeepBag, Vote, Gift, OutOfBlock, Silenced)

struct BattleConsole {
    using Done = std::function<void()>;

    struct Notice {
        NotifType type = NotifType::None;
        float seconds = 0;  // 0: until it is closed
        PlayingData *player = nullptr, *other = nullptr;
        ActionData* action = nullptr;
        BlockObj* block = nullptr;
        Service::Formula values;  // for the words of the notice; "reward" is one as JSON
    };

    virtual ~BattleConsole() = default;

    virtual void Open() {}   // a match begins; its players and its board come later
    virtual void Leave() {}  // its arena is removed

    // The turn of the local player.
    virtual void StartTurn() {}
    virtual void EndTurn() {}
    virtual void ActionBase(TurnState) {}                       // the step that is open now
    virtual void FinishState(TurnState, ActionData* = nullptr) {}  // the player has chosen
    virtual void TimedOut() {}
    virtual bool IsChoosing() const { return false; }              // the player is aiming already: the turn waits until that is done

    // Pays for an action from energy or bag, then calls back. If it can't be paid any more, the callback never comes.
    virtual void UseAction(PlayingData&, ActionData&, Done paid) { paid(); }

    // Questions at a block. The answer goes to BlockManager.
    virtual void AskWalk(BlockObj&) {}
    virtual void AskTakeAction(BlockObj&, bool isOnlyOne) {}
    virtual void AskPing(BlockObj&) {}  // what to do with a block that was tapped twice: show it to the others, pin it, read about it
    virtual void ShowGuide(BlockObj&, float seconds) {}
    virtual void CloseQuestions(bool isKeepPings) {}
    virtual void IgnoreTaps(float seconds) {}

    // What flies to the player: hearts, energy, cards, flags. Lands once, at the latest when the console is removed.
    virtual void Keep(std::string_view kind, std::int32_t amount, BlockObj* from, Done landed) { landed(); }

    virtual void KeepItem(const ItemDrop::ItemData&, BlockObj* from) {}

    // The pocket item that was used in this turn: its bag appears beside the player. Returned once.
    virtual ItemBag::ItemBagData* TakePocketItem() { return nullptr; }

    // What is taken from the player: at most as much as there is.
    virtual void LoseEnergy(std::int32_t amount) {}
    virtual void LoseItem(ActionData&) {}
    virtual void ShowRampage(const RampageData&, PlayingData&, BlockObj* at) {}

    virtual void OpenNotice(const Notice&) {}
    virtual void CloseNotice(NotifType) {}
    // Close-ups and the intro hide the console; a close-up brings a banner and marks at the cards of all players.
    virtual void EnableUIConsole(bool isShown) {}
    virtual void ShowCombat(bool isShown) {}

    virtual void Refresh() {}                 // cards, energy and the block under the player
    virtual void ShowTurnOf(PlayingData&) {}
    virtual void ShowActivity(const GameActivityData&) {}  // it happens to the island now
    virtual void PlayerDie(bool isDead) {}    // the local player is dead, or was so on this client only
    virtual void FirstTurn() {}
    virtual void Close() {}                   // the match is over
    virtual void OpenGameOver(std::int32_t winner) {}
    virtual void Said(std::string_view event, const Service::Formula&) {}  // lines of the match in the chat
};
