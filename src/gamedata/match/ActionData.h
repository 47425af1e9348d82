// Everything players can do in a match besides walking, a row each: blows, shots, items, digging, the actions of abilities.
//
//     if (ActionData* dig = ActionData::GetActionData("act_dig")) ...
//     action->ActionLenght        where it may be aimed
//     action->TargetArea          what it hits there
#pragma once
#include "core/Above.h"
#include "gamedata/heroes/AnimState.h"
#include "gamedata/match/AreaData.h"
#include "gamedata/match/RuleData.h"

namespace engine {
class Texture;
}

ENUM(ActionEffect, none, Missile, Grenade, RKG, Baseball, Airstrike, Thunder, Sword, MolotovCocktail, Boomerang, Dig, Scanner, Hunt,
     Supplies, TurboSpeed, Heal, Armor, Beer, EMP, EnergyBooster, CallBuff, Wing, TossBuff, Sanctuary, EatEv, Summon, Scarecrow, Trap,
     TossEv, ManyShot, RandomShot, LeafArmor, AutobotFinding, AutobotSplit, Strike, SonicStrike, BoomerangStrike, LifeSteal, BuffSteal,
     RocketTurbo, Kamikaze, Stomp, Impact, VoodooDoll, BeetlePunch, BeetleForce, BeetleSlam, CoinFlipping, Thieve, Sunshine, FartBomb,
     GrandCannon, CausticBullet, Fly, BambooStrike, PlaceSudden, Arrow, HookShot, BeetleShockwave, HornUppercut, QuickDash, EarthSplitter,
     ElectricShot, PowerShot)
ENUM(ActionType, none, Atk, Buff, Ward)
ENUM(ActionTargetType, none, All, Onlyme, Enemy)  // Onlyme: the actor's own team
ENUM(ActionLengthType, none, Melee, Range, Remote, Self)
ENUM(DefineType, ability, movement, shottarget, fire, weaken)
ENUM(Dropby, none, block, airdrop, merge, ability)

struct ActionData : RuleData {
    std::string Model, Weapon, CombatStyle;
    ::ActionEffect ActionEffect{};
    ::ActionType ActionType{};
    std::vector<std::string> Define;
    ::ActionTargetType ActionTargetType{};
    AreaData ActionLenght, TargetArea;
    std::int32_t Value = 0, RecyclePoint = 0;
    Service::Formula Formula;  // parameters for its handler
    double Percent = 0;
    std::vector<Dropby> Dropbys;
    AnimState Anim = AnimState::none;
    bool isShow = false;  // using it reveals a hidden player

    const std::string& ActionID() const { return ID; }
    bool isIdle() const;  // always available in the current mode
    ::ActionLengthType ActionLengthType() const;
    bool IsActionDamageAtkType() const { return ActionType == ::ActionType::Atk && Value > 0; }
    bool isDefine(DefineType) const;
    bool isDropby(Dropby) const;
    engine::Texture* ActionIcon() const;

    static inline Records<ActionData> ActionDatas{"ActionID"};
    static void InitDataTable(const GameDataTable& table) { ActionDatas.Load(table); }
    static ActionData* GetActionData(std::string_view id) { return ActionDatas.Find(id); }
    static std::vector<ActionData*> Finds(Dropby);
    static ActionData* GetActionIdle() { return GetActionData("act_idle"); }
    static ActionData* GetCanddy() { return GetActionData("act_24"); }  // the candy that dug-up blocks give besides cards
    static void CleaningDebug();

    COLUMNS(Model, Weapon, CombatStyle, ActionEffect, ActionType, Define, ActionTargetType, ActionLenght, TargetArea, Value, RecyclePoint,
            Formula, Percent, Dropbys, Anim, isShow);
    static inline core::Above<void(ActionData&)> InitLauncher;  // binds the hooks of a row
    bool PushData(const GameData&);

private:
    void CopyFrom(const ActionData&);
};
