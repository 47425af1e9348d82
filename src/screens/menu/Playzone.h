// The ways from the menu into a match: PLAY, a team, the modes. All of them go through OnGotoWaittingRoom: the menu hides, a room is
// searched for, and either the room opens or the menu comes back.
//
//     Playzone::OnGotoWaittingRoom({.modeID = "mode_duel", .joinType = JoinType::offline});
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "foundation/time/Timmer.h"
#include "gamedata/match/JoinType.h"
#include "gamedata/match/LaunchMode.h"

class MainMenuPage;
namespace online {
struct OperationResponse;
}
namespace PlayingCompact {
struct PreparingData;
struct UserCharacter;
}

class Playzone : public engine::Behaviour {
public:
    // locktoPlay: a room is being entered, nothing can be pressed. cancelFinding: searching for other players, which can be cancelled.
    ENUM_IN_CLASS(PlayingMode, none, normal, locktoPlay, cancelFinding)

    struct Entry {  // a way into a match
        std::string roomname, modeID;
        JoinType joinType{};
        RoomPermission permission{};
        LaunchMode::LaunchType launchType{};
        std::function<void(const std::string&)> state;                  // "start", "preparing", "findingroom", "finish-..", "fail-.."
        std::function<void(const online::OperationResponse&)> failure;  // the relay refused
    };
    using Ticket = std::shared_ptr<PlayingCompact::PreparingData>;

    // Returns the ticket at once. The search begins a moment later: until then the caller may complete the ticket. None without a menu.
    static Ticket OnGotoWaittingRoom(const Entry&);
    static void OnTryHero(const PlayingCompact::UserCharacter&);

    engine::Ref<engine::Node> t_locktoPlay;  // shown while searching for a room
    engine::Ref<engine::Button> ui_btnCancelFinding;
    engine::Ref<engine::Label> note;        // which kind of match PLAY is
    engine::Ref<engine::Node> seasonBadge;  // on PLAY, while rewards of an old season are unclaimed

    void InitPlayzone();
    void OnPlayBtnState(PlayingMode);
    PlayingMode m_PlayingMode() const { return playingMode; }

    bool IsOnTheWay() const { return isOnTheWay; }  // a room is being entered, and the outcome isn't known yet

    void OnCOMPETE_SOLO();
    void OnCOMPETE_TEAM();
    void OnSelectMode();
    void OnCloseFinding();

    FIELDS_AFTER(engine::Behaviour, t_locktoPlay, ui_btnCancelFinding, note, seasonBadge);
    CALLS(OnCOMPETE_SOLO, OnCOMPETE_TEAM, OnSelectMode, OnCloseFinding);

private:
    void OnCOMPETE(const std::string& modeID, JoinType, LaunchMode::LaunchType);
    Ticket GoTo(const Entry&);
    void Search(const Entry&, const Ticket&);
    void Arrive(const Entry&, const Ticket&);
    void ComeBack(const Entry&);
    MainMenuPage& menu() const;

    PlayingMode playingMode = PlayingMode::none;
    bool isOnTheWay = false;
    Service::Timmer::Timer patience;
};
