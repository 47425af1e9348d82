// The room between the menu and a match: other players come in with their heroes, bots take free seats, and the match begins.
//
//     WaitingRoom::Open(ticket);               // once the relay's room is joined
//     WaitingRoom::Instant->OnExit(false);     // back to where the player came from
//
// LobbySeat shows who is here, RoomStart leads from here into the arena, RoomBots sends bots in. They reach each other through this
// page. RoomCall.h holds the messages between the clients of a room.
#pragma once
#include <set>

#include "match/player/PlayingCompact.h"
#include "screens/chat/MessageChatBar.h"
#include "screens/lobby/custom/CustomPage.h"
#include "screens/lobby/room/LobbySeat.h"
#include "screens/lobby/room/ReadyZone.h"
#include "screens/lobby/room/RoomBots.h"
#include "screens/lobby/room/RoomStart.h"
#include "ui/Screen.h"

class WaitingRoom : public Screen<WaitingRoom> {
public:
    static constexpr std::string_view source = "pages/WaitingRoom";
    using Ticket = std::shared_ptr<PlayingCompact::PreparingData>;

    // Hooks for a party. Empty ones are skipped.
    struct Event {
        std::function<void()> OnMatchMaking, OnStopMatchMaking;  // the host has started the search; somebody has cancelled it
        std::function<bool()> IsReadyToFinding;                  // in place of the room's own rule
        std::function<void()> OnCloseLobby;  // this player leaves
    };
    struct HeaderBar {
        engine::Ref<engine::Label> ui_textRoomname, ui_textCode;
        engine::Ref<engine::Node> t_roomData;  // the code
        engine::Ref<engine::Node> settings;
        FIELDS(ui_textRoomname, ui_textCode, t_roomData, settings);
    };

    engine::Ref<engine::ClipPlayer> anim;  // "open-waitingroom" and "close-waitingroom": all but the heroes
    engine::Ref<engine::Panel> panel;
    engine::Ref<LobbySeat> lobbySeat;
    engine::Ref<MessageChatBar> chatBar;
    engine::Ref<ReadyZone> readyZone;
    engine::Ref<CustomPage> custom;
    HeaderBar headerBar;

    static WaitingRoom* Open(const Ticket&);

    Ticket preparingdata;
    Event roomEvent;
    RoomStart start{*this};
    RoomBots bots{*this};

    bool IsReady() const { return isReady; }  // the player has a seat, and the room is shown
    bool IsHere() const { return !isLeaving && GetNode()->IsActive(); }
    static bool IsHost();
    static bool IsInRoom(const std::string& userID);  // whether that user is in the same room as this client's player
    static bool IsNetworkAvalible();
    const LaunchMode::LaunchModeData& launchData() const;
    bool IsParty() const;
    bool IsTeamModeHandle() const;  // players choose their teams
    bool IsRush() const;            // a party on its way into a match, behind the curtain

    void OnRegisterToLobbyCallback(const std::string& playingID);
    void Kick(const std::string& id);
    void LetIn(const std::string& userID);  // lets a removed player come again, after an invitation
    static void Remove(const std::string& userID);  // the relay enforces it
    void ReContinueRoom();  // into the room that the ticket names now
    void OnExit(bool isForce);
    void RefreshHeaderBar();
    void OnHideInterface(bool isHide);

    void OnInit() override;
    engine::Routine OnLoad() override;
    void OnClose() override;
    void Step() override;
    std::vector<Sample> GetSamples() override;

    void OnCopyCode();
    void OnSetting();
    void OnExitWaittingRoom();
    void OnMatchingCancel();
    void OnLetGo() { start.OnLetGo(); }
    FIELDS_AFTER(Page, anim, panel, lobbySeat, chatBar, readyZone, custom, headerBar);
    CALLS_AFTER(Page, OnCopyCode, OnSetting, OnExitWaittingRoom, OnMatchingCancel, OnLetGo);

private:
    void OnOwnerConnect();
    void OnRemoved();
    void TakeSeat();
    void InitChat();
    void OpenForAll();
    void Leave();

    bool isReady = false, isLeaving = false, isWorldThere = false;
    float update_runtime = 0, sinceEntering = 0;  // seconds
    std::string_view stateinterface;              // the clip that was played last
    std::set<std::string> registered;             // since this client's player came
};
