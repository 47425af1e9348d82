// An environment that stands on this client's board: a trap, a fire, the flag. The block makes it when its entry appears
// in the room, and removes it when the entry goes.
//
//     for (EnvironmentObj* trap : EnvironmentObj::FindEnvironmentOnArena("env_act_2", &player)) ...
//
// Whoever made it, how long it lasts and who has seen it stands in its entry. Rules that need more of their own keep it in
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

    bool IsCheckedIn = false, IsOnceCheckIn = false;  // who reacts to the first visitor alone
    bool isIndestructible = false;                    // outlives its entry, until it is removed by force
    bool isHiding = false, isHidden = false;          // others have to find it; it is not seen here now
    bool isDisplayUnhideOnDes = false;                // shows itself before it goes
    bool isQuiet = false;                             // nothing is seen or heard of its end
    std::function<void()> OnDes;
    Service::Tools::FunctionCalling onUpdate;         // at each refresh of the block

    void Init();
    void Des(bool isForce);
    void SetRotate(float degrees) { look->Turn(degrees); }
    void ShowBody(bool isShown);  // of what hides
    void Unhide();                // from now on everybody sees it

    PlayingData* playerMaker() const;
    bool isOwner() const;                          // made by the side of the player who sits here
    bool IsOwner(const PlayingData&) const;
    bool isSight() const;                          // found by everybody
    bool isPlayerCanSee() const { return isOwner() || isSight() || !isHidden; }
    bool IsPlayerCanSee(const PlayingData&) const;
    void TextDuration(bool isOnlyForMaker);

    static std::vector<EnvironmentObj*> FindEnvironmentOnArena(std::string_view id, const PlayingData* maker = nullptr);
    static const std::vector<EnvironmentObj*>& Environments();  // all of the match
};
