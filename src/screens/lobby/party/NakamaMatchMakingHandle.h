// A party on its way into a match: friends gather in a room with half of the seats, the game server finds others for them, or bots
// come after a while, and all move on into one room, behind the curtain.
//
//     NakamaMatchMakingHandle::Get().OnEnterLobby(room);      // in every room; does nothing if the room isn't a party's
//
// The room calls it back through WaitingRoom::Event. Which room they meet in follows from who was matched, so that everybody finds
// the same one.
#pragma once
#include "engine/Routine.h"
#include "foundation/formula/Formula.h"

class NakamaService;
class WaitingRoom;

class NakamaMatchMakingHandle {
public:
    static NakamaMatchMakingHandle& Get();

    void OnEnterLobby(WaitingRoom&);
    bool IsReady() const;  // everybody in the room is in the party
    void OnMatchmaking();  // its host has started the search
    bool IsSearching() const { return isMatchFinding; }
    void StopMatchmaking();
    void OnExit();  // leaves the party

private:
    engine::Routine Enter();
    engine::Routine Search();
    engine::Routine Continue();
    void CreateParty(), JoinParty();
    void OnMatchedCallback(bool ismatch);
    void OnContinue(const Service::Formula&);
    Service::Formula DescribeResult(bool ismatch) const;
    static NakamaService* service();

    engine::Ref<WaitingRoom> m_waittingRoom;
    engine::Running corotine;
    bool isMatchFinding = false, isContinuing = false;
};
