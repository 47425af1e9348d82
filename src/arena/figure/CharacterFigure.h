// The figure of a player on the board: the avatar, and how it walks, leaps, acts, is hit, hides and falls.
//
//     CharacterFigure* fox = CharacterFigure::Create({.character = "cha_0", .name = "Mochi", .seat = 0}, arena);
//     fox->Stand(block);
//     fox->Run({.target = other, .anim = AnimState::jump, .speed = 3, .height = 1}, [] { ... });
//
// It knows places but no rules: those decide where the hero is and who sees it. Each callback runs exactly once, even if the
// hero is hidden or something else begins.
#pragma once
#include "arena/avatar/AvatarObj.h"
#include "arena/figure/CharacterInterface.h"
#include "arena/figure/ParentBodyObj.h"
#include "arena/follow/RotateLookAt.h"
#include "match/view/CharacterLook.h"

class Projectile;

class CharacterFigure : public AvatarOwner {
public:
    using Done = std::function<void()>;

    struct Player {
        std::string character;  // the hero's ID
        Outfit outfit;
        std::string name;
        std::int32_t seat = 0;
        bool isSelf = false;  // the local player
        bool isTeam = false;  // of the local player's team, which includes the local player
    };
    struct Move {
        engine::Node* target = nullptr;
        AnimState anim = AnimState::jump;
        float speed = 3, height = 1;  // speed 0: arrives at once
        bool isJump = false;          // thrown into the air
    };

    engine::Ref<AvatarObj> avatar;
    engine::Ref<CharacterInterface> Interface;
    engine::Ref<engine::ClipPlayer> animTransBody;  // "jumpup"
    engine::Ref<RotateLookAt> rotateLookAt;

    static CharacterFigure* Create(Player, engine::Node* parent);  // invisible until it is placed on a block

    void Ready(engine::Node* block, engine::Node* middle);  // the board's, which the hero faces
    void Stand(engine::Node* block);
    void FocusDir(const engine::Node*);
    void Run(const Move&, Done);
    void StopRun();  // puts the hero on the target; no callback runs
    bool IsWalking() const { return isRunning; }

    void OnTakeAction(AnimState, const std::string& weapon, engine::Node* target, Done take);
    void OnTakeActionFinish();
    engine::Node* GetMuzzle() const;  // where shots and thrown things start
    void OnHit(bool isDamage);
    void OnDead(const std::string& FinishHimID, Done);
    void OnActive(bool isMyTurn);

    using Sight = CharacterLook::Sight;
    void Show(Sight);
    void OnPushToObject(bool PushIn);

    // Props. A new one replaces those of the same ID unless told otherwise; removing without an ID removes all.
    ParentBodyObj* OnAddGraphicParent(const engine::Node* original, const std::string& ID, bool isIgnoreDesSameID = false);
    void OnDesGraphicParent(std::string_view ID);
    ParentBodyObj* OnGetGraphicParent(std::string_view ID) const;

    const Player& player() const { return m_player; }
    Outfit GetOutfit() const override { return m_player.outfit; }
    engine::Node* GetBlockNode() const override { return block.Get(); }
    void OnHitShown(bool isFlashing) override {
        if (onHitShown) onHitShown(isFlashing);
    }

    // The flash of a hit begins or ends: the rules decide whether the hero is visible meanwhile.
    std::function<void(bool isFlashing)> onHitShown;

    void Step() override;

    FIELDS_AFTER(AvatarOwner, Interface, animTransBody, rotateLookAt);

private:
    void Start(const Move&, std::uint32_t run);
    void Arrive(std::uint32_t run, float wait);
    void MakeRoom();

    Player m_player;
    engine::Ref<engine::Node> block, runTarget;
    engine::Ref<Projectile> flight;
    std::vector<engine::Ref<ParentBodyObj>> ParentBodyObjs;
    Done onArrived;
    std::uint32_t runs = 0;  // number of the current run; callbacks of earlier runs are ignored
    Sight sight = Sight::hidden;
    bool isRunning = false, isMyTurn = false, isDead = false;
};
