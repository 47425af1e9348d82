// The turns of a match: whose turn it is, its steps, how it ends, and when all is over. Every client runs the same machine; the
// steps inside a turn run on the client that drives its player.
//
//     turn->customEvent.EndTurn.Add("lesson", "TutorialTurnEvent", [](const Service::Formula& f) { ... });
//
// A turn: awake -> walk and action, in either order -> ending -> the card's clock hands it on. The clock may end it at any
// moment.
//
// Online, a client that for any reason isn't in the room's current turn catches up with it: `Step`.
#pragma once
#include "engine/Node.h"
#include "foundation/jobs/FunctionCalling.h"
#include "match/event/WalkType.h"
#include "match/turn/TurnState.h"

struct ActionData;
class BlockObj;
class PlayingData;

class TurnBaseManager : public engine::Behaviour {
public:
    // Code that follows the turns adds itself here, under a tag with which it can be removed.
    struct CustomEvent {
        Service::Tools::FunctionCalling StartFirstTurn, StartTurn, EndTurn, BeginDig, EndDig, BeginDigGround, EndDigGround, BeginAction,
            EndAction, BeginWalk, EndWalk, GameOver, ExitGame;
        void Clear(std::string_view tag);
    };
    static inline CustomEvent customEvent;  // static: lessons add to it before their match begins

    static TurnBaseManager* Get();  // null outside a match

    bool IsReady() const { return isReady; }
    bool IsGameOver() const { return isGameOver; }
    bool isTrunSelf() const;
    PlayingData* ThisPlayingTurn() const;
    bool HasBegun(std::int32_t turn) const { return turn <= LocalTurnIndex; }  // on this client
    TurnState ThisTurnState() const { return m_state; }
    Service::Formula Note;  // choices that hold for the rest of this turn

    bool IsAutoContinue = true;   // false: a lesson moves on from step to step, and ends the turn
    bool IsAutoOpenBlock = true;  // false: the board doesn't break

    // The turn's clock stands still while something plays, and while the system needs it.
    bool IsPauseTiming() const { return isGamePauseTiming || systemPauses; }
    void SetGamePauseTiming(bool isPaused, GamePauseType, float timeout);
    void SetSystemPauseTiming(bool isPaused, GamePauseType);  // each type by itself

    // The match.
    void OnStartGameTurn();
    void OnStopTurn();
    void OnLineBroken() { engine::Stop(passing); }
    void OnReturn();  // what this client knew of the turn is no longer valid
    void TakeRoomsTurn();
    void Step() override;
    void OnHeld();    // another player's event may have stunned or silenced this one, who then has nothing left to choose

    // Steps of a turn.
    void OnTurn();
    void TurnAwake();
    void BackToFlow();  // to the first step that is not done
    void OnWalk();
    void OnTakeAction();
    void OnEndingTurn();
    void OnFinishOnTakeAction(ActionData&, BlockObj* target);
    void CallbackTakeActionFinish(bool isForced);
    void OnFinishWalk(BlockObj*, WalkType, PlayingData&);
    void CallbackWalking();
    void TurnFinish();

    // From one turn to the next.
    std::int32_t NextSeat() const;  // the same if no other player lives
    void OnEndAndNextGameTurn(PlayingData& ended, std::int32_t turnNumber, Service::Formula);
    void TakeTurnFacts(const Service::Formula&, std::int32_t number);
    void CalculateNextTurn(Service::Formula, std::int32_t number);
    void CallbackNextTurn(const Service::Formula&, std::int32_t number);
    bool IsTimeOfAutoBakeBlock() const;

    // The end.
    bool isGameOverChecker();
    bool OnFixGameOver_byDead(PlayingData&);
    void OnFixGameOver_byFlag(std::int32_t winner);
    void OnFixGameOver_byBlockOut();
    void OnFixGameOver_bySelfExit();
    // Another client reports the end. It counts when the match has come to that end here too: now, or after what is still to come.
    bool OnToldGameOver(std::int32_t winner, const Service::Formula&, bool isCertain);
    void AskForEndAgain();
    void OnEndGame(std::int32_t winner, bool isEnding, const Service::Formula&);
    void TellRoomsEnd();  // for clients that have missed it

private:
    struct End {
        std::int32_t winner = -1;
        Service::Formula formula;
    };
    std::vector<End> toldEnds;  // that have not happened on this client yet
    std::optional<End> saidEnd;  // the last one that this client has sent
    std::optional<Service::Formula> result;

    engine::Routine Opening();
    engine::Routine Awaking();
    engine::Routine Ending();
    engine::Routine Passing(Service::Formula, std::int32_t number);
    engine::Routine BetweenTurns(PlayingData* ended, Service::Formula, std::int32_t number);
    engine::Routine EndOfTurn(PlayingData* ended, Service::Formula);
    engine::Routine PlayActivities(Service::Formula, std::int32_t number);
    engine::Routine BreakBoard(Service::Formula, bool isBotNext);
    engine::Routine EndOfMatch(std::int32_t winner, std::string caseOfWin);
    void StartOfTurn(PlayingData* starting, const Service::Formula&);
    bool IsInRoomsTurn() const;
    bool HasMissedEnd() const;
    void TakeRoomsEnd();
    void SayEnd(std::int32_t winner, const std::string& caseOfWin);
    void TakeRoomsSteps(const PlayingData&) const;
    void SettleResults(std::int32_t winner);
    bool IsEnd(const End&) const;
    bool IsPassageHeld() const;

    bool isReady = false, isGameOver = false;
    bool isGamePauseTiming = false, IsTurnAwake = false;
    std::uint32_t systemPauses = 0;  // a bit for each type
    TurnState m_state{};
    std::int32_t LocalTurnIndex = -1;  // the last turn that has begun on this client
    double inTurnUntil = 0;            // when this client was last in the room's turn, or something played
    engine::Running opening, stepping, passing;
};
