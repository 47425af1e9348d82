// The console of the player who sits here, as the match sees it: it offers what he can do and brings back what he chose.
//
// As it stands nobody is there to choose: a use is paid at once, notices go unread, and a turn ends by its clock. Tests
// put a pilot in its place, who takes the seat and answers as a person would.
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
    virtual void Leave() {}  // its arena goes

    // The turn of the player who sits here.
    virtual void StartTurn() {}
    virtual void EndTurn() {}
    virtual void ActionBase(TurnState) {}                       // the step that is open now
    virtual void FinishState(TurnState, ActionData* = nullptr) {}  // he has chosen
    virtual void TimedOut() {}
    virtual bool IsChoosing() const { return false; }              // he aims already: the turn waits until he has done

    // Pays for an action from energy or bag, then calls back. Never, when it can't be paid any more.
    virtual void UseAction(PlayingData&, ActionData&, Done paid) { paid(); }

    // Questions at a block. The answer goes to BlockManager.
    virtual void AskWalk(BlockObj&) {}
    virtual void AskTakeAction(BlockObj&, bool isOnlyOne) {}
    virtual void AskPing(BlockObj&) {}  // what he wants with a block that he tapped twice: show it to the others, pin it, read about it
    virtual void ShowGuide(BlockObj&, float seconds) {}
    virtual void CloseQuestions(bool isKeepPings) {}
    virtual void IgnoreTaps(float seconds) {}

    // What flies home to him: hearts, energy, cards, flags. Lands once, at the latest when the console goes.
    virtual void Keep(std::string_view kind, std::int32_t amount, BlockObj* from, Done landed) { landed(); }

    virtual void KeepItem(const ItemDrop::ItemData&, BlockObj* from) {}

    // A pocket item that he has used in this turn: its bag appears beside him. Given once.
    virtual ItemBag::ItemBagData* TakePocketItem() { return nullptr; }

    // What is taken from him: as much as he has.
    virtual void LoseEnergy(std::int32_t amount) {}
    virtual void LoseItem(ActionData&) {}
    virtual void ShowRampage(const RampageData&, PlayingData&, BlockObj* at) {}

    virtual void OpenNotice(const Notice&) {}
    virtual void CloseNotice(NotifType) {}
    // Close-ups and the opening have the screen for themselves; a close-up brings a banner and marks at the cards of all players.
    virtual void EnableUIConsole(bool isShown) {}
    virtual void ShowCombat(bool isShown) {}

    virtual void Refresh() {}                 // cards, energy and the block he stands on
    virtual void ShowTurnOf(PlayingData&) {}
    virtual void ShowActivity(const GameActivityData&) {}  // it comes over the island now
    virtual void PlayerDie(bool isDead) {}    // the one who sits here is out, or was so only here
    virtual void FirstTurn() {}
    virtual void Close() {}                   // the match is over
    virtual void OpenGameOver(std::int32_t winner) {}
    virtual void Said(std::string_view event, const Service::Formula&) {}  // lines of the match in the chat
};
