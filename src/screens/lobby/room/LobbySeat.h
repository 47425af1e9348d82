// The seats of a waiting room, kept in step with the players in it, and the count-down over them.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "screens/lobby/room/LobbySeatObj.h"
#include "ui/layout/LayoutStyle.h"

class LobbySeat : public engine::Behaviour {
public:
    using Occupant = LobbySeatObj::Occupant;

    engine::Ref<engine::Node> t_Letgo;
    engine::Ref<engine::ClipPlayer> animGo;  // its clip "321" calls CoolDown at its end
    engine::Ref<engine::Label> ui_textGoAnim;
    engine::Ref<LobbySeatObj> pSeatLobby;
    std::vector<engine::Ref<engine::Node>> t_Seats;
    engine::Ref<LayoutStyle> layout;  // "2" and "4"

    void Init(WaitingRoom&);  // as many as the mode has, all empty
    void Show();
    void UpdateSeat();
    void UpdateSeat(const std::string& playingID);  // this player has another hero now
    void LockAndPlay(), UnLockAndPlay();

    // Once everybody has a seat and a team: 3, 2, 1. A party that goes on together doesn't wait.
    void LetGo(std::function<void()> finish);
    void StopLetGo();
    void CoolDown();

    LobbySeatObj* FindSeatByPhotonID(const std::string&) const;
    LobbySeatObj* FindSeatByPlayingID(const std::string&) const;
    LobbySeatObj* FindSeatEmpty() const;
    LobbySeatObj* FindHostSeat() const;
    std::int32_t SeatActiveCount() const;
    std::int32_t CountReady() const;
    bool IsUserSeatAllPlayerReadyToPlay() const;  // no seat is free, and each has its own number

    std::vector<engine::Ref<LobbySeatObj>> lobbySeatObjs;
    std::function<std::vector<Occupant>()> occupants;  // who is here; samples have their own

    FIELDS_AFTER(engine::Behaviour, t_Letgo, animGo, ui_textGoAnim, pSeatLobby, t_Seats, layout);
    CALLS(CoolDown);

private:
    static std::vector<Occupant> FindOccupants();
    engine::Routine WaitForTeams();
    static bool IsTeamSetupReady();
    void VerifyBlackList();
    LobbySeatObj* Find(const std::function<bool(const LobbySeatObj&)>&) const;

    engine::Ref<WaitingRoom> m_waitingroom;
    std::function<void()> finish;
    engine::Running waiting;
    std::int32_t coolDown = 0;
    std::vector<std::string> askedAbout;  // blocked players that the player was already asked about
};
