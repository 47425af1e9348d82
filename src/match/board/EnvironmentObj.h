// An environment on this client's board: a trap, a fire, the flag. The block makes it when its entry appears
// in the room, and removes it when the entry goes.
//
//     for (EnvironmentObj* trap : EnvironmentObj::FindEnvironmentOnArena("env_act_2", &player)) ...
//
// Its maker, its duration and the players who have seen it are stored in its entry. Rules that need more of their own keep it in
// `part`.
#pragma once
#include "engine/Ref.h"
#include "foundation/jobs/FunctionCalling.h"
#include "gamedata/match/EnvironmentData.h"
#include "match/view/BlockLook.h"

class BlockObj;
class PlayingData;

class EnvironmentObj : public engine::Object {
public:
    EnvironmentObj(EnvironmentData&, BlockObj&);
    ~EnvironmentObj() override;

    // What a rule keeps with its environment.
    struct Part {
        virtual ~Part() = default;
    };

    EnvironmentData& ev;
    BlockObj& block;
    std::unique_ptr<EnvironmentLook> look;
    std::unique_ptr<Part> part;

    bool IsCheckedIn = false, IsOnceCheckIn = false;  // the first visitor came; it reacts to that one only
    bool isIndestructible = false;                    // outlives its entry, until it is removed by force
    bool isHiding = false, isHidden = false;          // others have to find it; it is hidden on this client now
    bool isDisplayUnhideOnDes = false;                // becomes visible before it is removed
    bool isQuiet = false;                             // nothing is seen or heard of its end
    std::function<void()> OnDes;
    Service::Tools::FunctionCalling onUpdate;         // at each refresh of the block

    void Init();
    void Des(bool isForce);
    void SetRotate(float degrees) { look->Turn(degrees); }
    void ShowBody(bool isShown);  // for environments that hide
    void Unhide();                // from now on everybody sees it

    PlayingData* playerMaker() const;
    bool isOwner() const;                          // made by the local player's team
    bool IsOwner(const PlayingData&) const;
    bool isSight() const;                          // found by everybody
    bool isPlayerCanSee() const { return isOwner() || isSight() || !isHidden; }
    bool IsPlayerCanSee(const PlayingData&) const;
    void TextDuration(bool isOnlyForMaker);

    static std::vector<EnvironmentObj*> FindEnvironmentOnArena(std::string_view id, const PlayingData* maker = nullptr);
    static const std::vector<EnvironmentObj*>& Environments();  // all of the match
};
