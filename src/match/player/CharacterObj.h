// The character of a seat as the rules know it: the block on which it stands, whether it is hidden, and the order of things
// when it walks, acts, is hit or dies. The figure that shows it hangs on `look`.
//
//     character.MoveTo(block, WalkType::normal, true, event, [] { ... });   // leaves, walks, arrives, then calls back
//
// Every client runs the same for every seat. Each callback comes exactly once: a move that begins during another first ends
// that one, at its target.
#pragma once
#include "engine/Ref.h"
#include "foundation/formula/Formula.h"
#include "match/event/WalkType.h"
#include "match/view/CharacterLook.h"

struct ActionData;

class CharacterObj : public engine::Object {
public:
    using callback = std::function<void()>;

    explicit CharacterObj(PlayingData&);
    ~CharacterObj() override;

    PlayingData& player() const { return m_player; }
    BlockObj* block() const { return m_block; }
    bool isReady() const { return m_isReady; }
    bool isActive() const { return m_isActive; }
    bool IsWalking() const { return bool(onmoveDone); }
    bool IsTakeActioning() const { return m_isTakeActioning; }

    void OnReady(BlockObj&);       // stands on the board
    void OnActive(bool isActive);  // the player's turn begins or ends
    void Revive();                 // unless the player is dead in the room, too
    void OnReturn();               // goes to its block in the room at once: the results of its walk are in the room, too

    void MoveTo(BlockObj&, WalkType, bool isCheckIn, const Service::Formula&, callback);
    void FocusDir(BlockObj& to) { look->FocusDir(to); }

    // For calculations that need the character on another block for a moment.
    void PerChangeBlock(BlockObj&);
    void RestorePerChangeBlock();

    // Plays an action; `take` comes when the blow falls or the shot leaves.
    void OnTakeAction(ActionData&, BlockObj& target, const Service::Formula&, callback take);
    void OnTakeActionFinish();
    void OnHit(bool isDamage);
    void OnDead();

    // Visibility. Each client decides it for itself, from block, buffs and what it knows.
    void OnHide(bool hide);
    void OnHide();  // as its block says
    void OnUnHideAlways(bool);
    void AddHideView(std::string_view id);  // a reason why this client sees the character all the same
    void DesHideView(std::string_view id);
    bool IsHideView(std::string_view id = {}) const;
    bool isVisiblePhysicalBody() const { return isShown; }
    void ShowCloseUp(bool isClose);  // a close-up shows a character that is only hidden by grass; for the rules it stays hidden
    void OnPushToObject(bool isInside);  // a pond, or a refuge

    // What it wears for a while.
    void OnAddGraphicParent(const std::string& model, const std::string& id) { look->AddProp(model, id); }
    void OnDesGraphicParent(const std::string& id) { look->DesProp(id); }

    std::unique_ptr<CharacterLook> look;

    void EndMove();  // ends it at its target

private:
    void Leave(BlockObj&, WalkType, const Service::Formula&);
    void MoveToFinish(WalkType, bool isCheckIn, const Service::Formula&, callback);
    CharacterLook::Move HowToMove(BlockObj&, WalkType, const Service::Formula&) const;
    void EndWaitingTake();

    PlayingData& m_player;
    BlockObj *m_block = nullptr, *m_tempOfPerChangeblock = nullptr;
    bool m_isReady = false, m_isActive = false, m_isTakeActioning = false, m_isInside = false, isUnHideAlways = false, isShown = false;
    std::vector<std::string> UnHideID;
    callback onmoveDone, onTake;
};

namespace CharacterManager {
void Init();                            // one for every player who is ready
void OnAllCharacterReady();             // each on its block
void OnViewBodyUnhideAllPlayer(bool);   // a ramp, or a flight, shows everybody
void OnComeDown();                      // unless the local player is still up on one of them
void OnReturn();                        // everything as it is in the room
void Clear();
}  // namespace CharacterManager
