// The turns of a match: whose it is, its steps, how it ends, and when all is over. Every client runs the same machine; the
// steps inside a turn run where its player is driven.
//
//     turn->customEvent.EndTurn.Add("lesson", "TutorialTurnEvent", [](const Service::Formula& f) { ... });
//
// A turn: awake -> walk and action, in either order -> ending -> the card's clock hands it on. The clock may end it at any
// moment.
//
// Online, a client that doesn't stand in the turn of the room, whatever the cause, takes its place there: `Step`.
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
    // Who follows the turns adds himself here, under a tag to leave by.
    struct CustomEvent {
        Service::Tools::FunctionCalling StartFirstTurn, StartTurn, EndTurn, BeginDig, EndDig, BeginDigGround, EndDigGround, BeginAction,
            EndAction, BeginWalk, EndWalk, GameOver, ExitGame;
        void Clear(std::string_view tag);
    };
    static inline CustomEvent customEvent;  // outlives the match that a lesson prepares

    static TurnBaseManager* Get();  // none outside a match

    bool IsReady() const { return isReady; }
    bool IsGameOver() const { return isGameOver; }
    bool isTrunSelf() const;
    PlayingData* ThisPlayingTurn() const;
    bool HasBegun(std::int32_t turn) const { return turn <= LocalTurnIndex; }  // here
    TurnState ThisTurnState() const { return m_state; }
    Service::Formula Note;  // choices that hold for the rest of this turn

    bool IsAutoContinue = true;   // else a lesson moves on from step to step, and ends the turn
    bool IsAutoOpenBlock = true;  // else the board doesn't break

    // The turn's clock stands still while something plays, and while the system needs it.
    bool IsPauseTiming() const { return isGamePauseTiming || systemPauses; }
    void SetGamePauseTiming(bool isPaused, GamePauseType, float timeout);
    void SetSystemPauseTiming(bool isPaused, GamePauseType);  // each type by itself

    // The match.
    void OnStartGameTurn();
    void OnStopTurn();
    void OnLineBroken() { engine::Stop(passing); }
    void OnReturn();  // what this client believed of the turn holds no more
    void TakeRoomsTurn();
    void Step() override;
    void OnHeld();    // somebody else's event may have stunned or silenced him while he chooses: there is nothing left to choose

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
    std::int32_t NextSeat() const;  // the same when nobody else lives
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
    // Somebody says so. It counts when the match has come to that end here too: now, or after what is still to come.
    bool OnToldGameOver(std::int32_t winner, const Service::Formula&, bool isCertain);
    void AskForEndAgain();
    void OnEndGame(std::int32_t winner, bool isEnding, const Service::Formula&);
    void TellRoomsEnd();  // for who has missed it

private:
    struct End {
        std::int32_t winner = -1;
        Service::Formula formula;
    };
    std::vector<End> toldEnds;  // that have not come to pass here yet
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
    void SettleResults(std::int32_t winner);
    bool IsEnd(const End&) const;
    bool IsPassageHeld() const;

    bool isReady = false, isGameOver = false;
    bool isGamePauseTiming = false, IsTurnAwake = false;
    std::uint32_t systemPauses = 0;  // a bit for each type
    TurnState m_state{};
    std::int32_t LocalTurnIndex = -1;  // the last turn that has begun here
    double inTurnUntil = 0;            // when this client last stood where the room says, or something played
    engine::Running opening, stepping, passing;
};
