// Paths of the counters. They are stored in small letters. "@character" and "@mode" stand for those of the present match.
#pragma once
#include <string_view>

namespace MemoKey {

using Path = std::string_view;

// ValueOf in MemoRequestData.cpp looks for allcharacter with both its slashes and puts the name of
// each hero that has counters between them, so "arena/@allchar/mode_ffa/win" adds up that one
// counter over those heroes.
struct Assign {
    static constexpr Path allcharacter = "/@allchar/", allmode = "/@allmode/";
};
// A goal over many heroes has "/@allchar/" where these paths have "/@character/". Read as it
// stands, a path whose last mark is "@character/" gives 0 in ValueOf.
struct Arena {
    static constexpr Path rampage = "arena/@character/rampage/", rampage_total = "arena/@character/rampage/totalpoints",
                          matchevent = "arena/@character/matchevent/", actionuse = "arena/@character/action/useaction/",
                          abilityuse = "arena/@character/action/useability/", actionhit = "arena/@character/action/hit/",
                          actionkill = "arena/@character/action/kill/", envcollect = "arena/@character/environment/collect/",
                          mode_win = "arena/@character/@mode/win", mode_play = "arena/@character/@mode/play";
};
struct Metagame {
    // rank and mvp are beginnings: MemoRequestData takes the text after the slash as the rank or
    // title that is meant. lv, bestrampage and rankpoint are looked up in the player's data, while
    // complete_mission is a counter that ClaimMission raises.
    struct Progression {
        static constexpr Path complete_mission = "meta/progression/completemission", lv = "meta/progression/playerlv",
                              bestrampage = "meta/progression/bestrampage", rankpoint = "meta/progression/bestrankpoint",
                              rank = "meta/progression/rank/", mvp = "meta/progression/mvp/";
    };
    struct Social {
        static constexpr Path addfriend = "meta/social/addfriend", vote = "meta/social/vote", chat = "meta/social/chat",
                              sticker = "meta/social/sticker", playprivate = "meta/social/playprivate";
    };
    // costumeCount, skinCount, accessoryCount and costumeEquip are worked out from the inventory,
    // but only when they are the whole key; in a list with commas, the counter of that name is
    // read.
    struct Wealth {
        static constexpr Path collect = "meta/wealth/collect/", spend = "meta/wealth/spend/", exchange = "meta/wealth/exchange/",
                              buypocket = "meta/wealth/buypocket/", collectMaterial = "meta/wealth/collect/material",
                              spendMaterial = "meta/wealth/spend/material", openGachaBox = "meta/wealth/gacha/gachabox/",
                              openGachaSachet = "meta/wealth/gacha/gachasachet/", openGachaCharacter = "meta/wealth/gacha/gachacharacter/",
                              costumeCount = "meta/wealth/collect/costume", skinCount = "meta/wealth/collect/skin",
                              accessoryCount = "meta/wealth/collect/accessory", costumeEquip = "meta/wealth/collect/costumeequip";
    };
    // characterLv needs a level after an underscore, as in "meta/character/passedlv/lv_10".
    struct Character {
        static constexpr Path characterCount = "meta/character/charactercount", abilityCount = "meta/character/ability/abilitycount",
                              abilityCount_Passive = "meta/character/ability/passivecount",
                              abilityCount_Active = "meta/character/ability/active", abilityFull = "meta/character/ability/fullupgrade",
                              characterLv = "meta/character/passedlv/", repeatCharacter = "meta/character/repeatcharacter/",
                              rentCharacter = "meta/character/rentcharacter/";
    };
    struct Record {
        static constexpr Path endgameblessing = "meta/record/endgameblessing";
    };
};

}  // namespace MemoKey
