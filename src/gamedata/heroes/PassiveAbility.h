// Passive abilities of heroes. Each is implemented in the rule that it changes.
#pragma once
#include "core/Fields.h"

// Values that the AbilityEffect of an ability can take and by which GetAbilityDataByEffect
// searches. None is 0, so an ability whose row sets no effect keeps it. The others count up from
// there, so a name inserted in the middle shifts the numbers of those after it.
ENUM(PassiveAbility, None, BreakBlockEnergy, RecycleBonus, BreakBlockItem, EnergyRepel, RampageSpark, BreakBlockCandy, RampageBonus,
     CoinBonus, ExpBonus, GiftCoinBonus, DigArea, PowerSupply, ProtectRank, HitEnergy, BreakEnviEnergy, SpeedDashPower, LandmineArea,
     AccidentallyShots, LeafHide, EnergizingLeaf, PullbackEmp, SanctuaryArea, SanctuaryClassify, FireSplit, DoubleBounce, SplashDagger,
     SonicStrikeArea, BoomerangHunter, FurySting, FuriousSpray, EnergyOfDestroyer, SpeedDashLandslide, BeetleBump, HeavyImpact,
     WardIllusion, VoodooDuration, SpiderbotEvolution, SplitSpiderbot, Multicast, ForceBonus, CausticPond, CannonReloaded, Sunshine, Spread,
     FartBombArea, BambooMastery, BrokenFlick, BambooSmash, SupremeEnerygyLeak, SupremeLure, HunterMark, ArrowStrafing, TargetLocked,
     HeavySlam, SenseScatter, ElectricShock, GrandEntrance)
