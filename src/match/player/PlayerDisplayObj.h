// What happens to one player of a match: clock, hits and hearts, flags, hiding, death. The card that shows it hangs on
// `look`.
//
// Every client runs the clock of the current turn. It is shortest on that player's own client, which normally ends the
// turn; the longer ones of the others are the fallback.
#pragma once
#include "engine/Node.h"
#include "match/buffs/PlayerBuff.h"
#include "match/view/CardLook.h"

class CharacterObj;
class PlayingData;

class PlayerDisplayObj : public engine::Behaviour {
public:
    ENUM_IN_CLASS(IsCan, isCanHpDispose, isCanEnergyDispose, isCanMove)

    static void Init();                                // a card for everybody who is ready, with a fresh state
    static PlayerDisplayObj* OfSeat(std::int32_t seat);
    static inline engine::Ref<PlayerDisplayObj> displayActive;  // the player whose turn began last

    PlayingData& playing() const { return *m_playerdata; }
    ::PlayerBuff& PlayerBuff() { return *m_PlayerBuff; }
    bool IsTurn() const { return isTurn; }
    std::int32_t TurnNumber() const { return m_TurnNumber; }
    float TimeLeft() const { return timeRuning; }
    bool isTimeOver() const;  // on the player's own client, which counts no extra time
    bool HeroIsCan(IsCan, std::int32_t value = 0);
    std::unique_ptr<CardLook> look;

    void OnUpdateStatus();  // buffs that ran out end here
    void Refresh() { look->Refresh(); }

    // The turn.
    void ShowAsNext();                      // this player's turn comes next
    void OnStartTurn(std::int32_t turnNumber);
    void OnEndTurn(bool isCall);            // isCall: hands the turn on
    void OnTimeOut(bool isOutofTime);
    void TakeRoomsClock();                  // of a turn that has begun while this client was away
    void AfkEsc();
    void Step() override;

    // What events do to the player. Each record counts once.
    void OnHitDisplay(const Service::Formula::Entry& record);
    void OnKeepFlagWinner(const Service::Formula::Entry& record);
    void OnDead(PlayingData* killer);
    void OnDisconnect();
    void OnReconnect();
    void OnHide(bool isHidden);

    // The local player has struck this one: true if that is another human player. The end of the match pays the gems.
    bool OnGetGemOnHit(std::int32_t gems);

    std::function<void()> customEventOnKeepFlag;  // once, at the next flag

private:
    void Open(PlayingData&);
    void NextTurn();
    float TurnTime() const;
    float FullTime() const;  // on this client
    void NoteClock() const;
    void TakeDamage(const Service::Formula::Entry&);
    void TakeHeal(const Service::Formula::Entry&);

    PlayingData* m_playerdata = nullptr;
    std::unique_ptr<::PlayerBuff> m_PlayerBuff;
    bool isTurn = false, isCheckAfk = false, isClockNoted = false;
    std::int32_t m_TurnNumber = 0;
    float timeRuning = 0, timeAfk = 0;
};
