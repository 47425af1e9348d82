// Names of fields in records, matches and rewards, as the design fixes them; their letter case is part of them. The records name
// their fields themselves (FIELDS): this is for code that looks one up by name, as UtilsStat does.
#pragma once
#include <string_view>

#include "core/Fields.h"

namespace ConstKey {

// The operations as an enum. keepmax, which User and _Stat have as text, has no value here.
struct Enum {
    ENUM_IN_CLASS(operation, none, add, update, del)
};

// Each nested struct holds the names of one group, and the same constant can have another text in
// another group. CharacterDefaultID is "characterDefaultID" in _CustomUserData and _PlayerEntity,
// but "CharacterDefaultID" in _UserCharacter. Take the constant from the group that is being read,
// or the lookup misses.
struct User {
    static constexpr std::string_view add = "add", update = "update", del = "del", keepmax = "keepmax";
    struct _Operation {
        static constexpr std::string_view add = "add", update = "update", del = "del";
    };
    // Each constant here spells its text exactly. Game::PlayingCompact also has UserID, UniqueID,
    // NickName and AvatarUrl, but there the text begins with a small letter, such as "userID", so
    // the two sets can't be exchanged.
    struct _Profile {
        static constexpr std::string_view Profile = "Profile", UserID = "UserID", UniqueID = "UniqueID", Username = "Username",
            RefID = "RefID", NickName = "NickName", Email = "Email", EmailStatus = "EmailStatus", AvatarUrl = "AvatarUrl",
            LongLastLogin = "LongLastLogin", IsNotZarnikPlayer = "IsNotZarnikPlayer", IsFacebookFriend = "IsFacebookFriend",
            IsSteamFriend = "IsSteamFriend";
    };
    // The text can't be worked out from the constant: EquipWeaponSkin gives "equipWeaponSkin" with
    // its inner capitals, while AcquiredMap gives "acquiredmap" without them. Copy the spelling
    // when adding a field, don't derive it.
    struct _CustomUserData {
        static constexpr std::string_view PlayerEntity = "playerEntity", Mvp = "mvp", Costume = "costume", Durable = "durable",
            Usermatch = "usermatch", Matchhistory = "matchhistory", Mail = "mail", Stamina = "stamina", Rent = "rent",
            CharacterDefaultID = "characterDefaultID", EquipWeaponSkin = "equipWeaponSkin", AcquiredMap = "acquiredmap",
            UserPurchase = "userpurchase", LastDailyLogin = "lastdailylogin", Memo = "memo", SeasonRank = "seasonRank",
            BattlePass = "battlePass";
    };
    struct _MemoData {
        static constexpr std::string_view Memo = "memo", AllTime = "alltime", PerDay = "perday", Mission = "mission",
            Achievement = "achievement", Value = "value", Option = "option", Tier = "tier";
    };
    // "isCliam" is the field's name letter for letter. Respelling it here alone would make lookups
    // miss the values already stored under it.
    struct _SeasonRank {
        static constexpr std::string_view Lastupdate = "lastupdate", Rank = "rank", IsCliam = "isCliam";
    };
    // "lastupdate" is also a field of _SeasonRank, so the text alone doesn't tell which of the two
    // objects it belongs to. "claimIds" keeps its capital, unlike the other three.
    struct _BattlePass {
        static constexpr std::string_view Lastupdate = "lastupdate", BPPoint = "bppoint", UnlockPremium = "unlockpremium",
            ClaimIds = "claimIds";
    };
    struct _PlayerEntity {
        static constexpr std::string_view CharacterDefaultID = "characterDefaultID", FinishHimDefaultID = "finishHimDefaultID",
            PocketItemDefaultID = "pocketItemDefaultID", ShovelDefaultID = "shovelDefaultID", ParachuteDefaultID = "parachuteDefaultID",
            Blacklist = "blacklist";
    };
    // "Resource" begins with a capital, while the resources listed beside it are all in small
    // letters.
    struct _Resource {
        static constexpr std::string_view Resource = "Resource", Exp = "exp", Gem = "gem", Coin = "coin", Jigsaw = "jigsaw",
            LeafPoint = "leafpoint", CharacterExp = "characterexp", RealMoney = "realmoney";
        // The same resources under two-letter codes: Gem is "gem" above and "GE" here. The sets
        // don't match fully. GiftPoint has only a code, CharacterExp and RealMoney only a name, so
        // a conversion between the two must allow for a missing partner.
        struct _VirtualCurrency {
            static constexpr std::string_view Exp = "XP", Gem = "GE", Coin = "CO", Jigsaw = "JS", GiftPoint = "GP", LeafPoint = "LP";
        };
    };
    struct _UserCharacter {
        static constexpr std::string_view Character = "Character", Characters = "Characters", CharacterDefaultID = "CharacterDefaultID",
            InstanceID = "InstanceID", CharacterID = "CharacterID", CharacterExp = "CharacterExp", UseCount = "UseCount",
            CostumeID = "CostumeID", AccessorieUsing = "AccessorieUsing", AbilityUsing = "AbilityUsing", Abilities = "Abilities",
            CharacterLog = "CharacterLog";
        struct _Api {
            static constexpr std::string_view already = "already";
        };
    };
    // ItemCustomData and CustomData are separate fields with similar names. The nested structs
    // name fields for particular kinds of item, and some texts recur: "Date" stands in both
    // _Costume and _WeaponSkin.
    struct _ItemBag {
        static constexpr std::string_view ItemBag = "ItemBag", ItemID = "ItemID", InstanceID = "InstanceID", ItemType = "ItemType",
            Count = "Count", PurchaseDate = "PurchaseDate", ItemCustomData = "ItemCustomData", CustomData = "CustomData";
        struct _Costume {
            static constexpr std::string_view CostumeID = "CostumeID", CostumeType = "CostumeType", Date = "Date", Ability = "Ability",
                AbilityID = "AbilityID", Value = "Value";
        };
        struct _DurableStash {
            static constexpr std::string_view Id = "Id", DurableType = "DurableType";
        };
        struct _WeaponSkin {
            static constexpr std::string_view WeaponSkinID = "WeaponSkinID", Date = "Date";
        };
    };
    struct _Daily {
        static constexpr std::string_view Daily = "Daily", DailyCount = "DailyCount", DailyPoint = "DailyPoint", DailyDate = "DailyDate";
    };
    struct _Date {
        static constexpr std::string_view Date = "Date", FirstTime = "FirstTime", LastOnline = "LastOnline", LastActive = "LastActive",
            LastPlay = "LastPlay";
    };
    // Holds operation words next to the names of the stats they can apply to. KillThemAll is the
    // one constant here that differs from its text, "Killthemall".
    struct _Stat {
        static constexpr std::string_view add = "add", update = "update", keepmax = "keepmax", RankExp = "RankExp",
            PlayCount = "PlayCount", WinCount = "WinCount", BestRampage = "BestRampage", PerfectWin = "PerfectWin",
            KillThemAll = "Killthemall", KillCount = "KillCount", WinStreak = "WinStreak", WinStreakMaximum = "WinStreakMaximum";
    };
    // In small letters here, but "Mvp" in _MatchHistory and Reward::Progress. As letter case
    // counts, these are different names.
    struct _Mvp {
        static constexpr std::string_view Mvp = "mvp";
    };
    struct _UserMatch {
        static constexpr std::string_view date = "date", status = "status", code = "code", mode = "mode";
    };
    // The list itself is "matchhistory", the same text as _CustomUserData::Matchhistory, while the
    // fields within an entry begin with capitals.
    struct _MatchHistory {
        static constexpr std::string_view MatchHistory = "matchhistory", DateTime = "DateTime", Mode = "Mode", Win = "Win",
            PlayerCount = "PlayerCount", CharacterID = "CharacterID", KillCount = "KillCount", FlagCount = "FlagCount",
            Rampage = "Rampage", Mvp = "Mvp";
    };
    struct _Achievement {
        static constexpr std::string_view Achievement = "Achievement", Achievements = "Achievements", AchievementID = "AchievementID",
            Count = "Count", Claim = "Claim";
    };
};

struct Game {
    struct Passive {
        static constexpr std::string_view duration = "duration", percent = "percent", count = "count", value = "value",
            maxvalue = "maxvalue", splitcount = "splitcount";
    };
    // Most texts begin with a small letter, but "Lv" and "FinishHimID" don't. Code that writes
    // these fields and code that reads them should both use the constants, so that such exceptions
    // can't drift apart.
    struct PlayingCompact {
        static constexpr std::string_view isReady = "isReady", NickName = "nickName", UserID = "userID", UniqueID = "uniqueID",
            AvatarUrl = "avatarUrl", RankExp = "rankExp", Lv = "Lv", CostumeID = "costumeID", CharacterID = "characterID",
            MaxEnergy = "maxEnergy", AccessorieIDs = "accessorieIDs", Passive = "passive", Ability = "ability",
            PocketItem = "pocketItem", WeaponSkin = "weaponSkin", isBlessing = "isBlessing", FinishHimID = "FinishHimID";
    };
    struct SummaryBoard {
        static constexpr std::string_view Lv = "lv", Exp = "lv", AddExp = "lv", isWin = "lv";
    };
};

// Apart from "reward", these begin with capitals: Costume is "Costume" here and "costume" in
// _CustomUserData.
struct Reward {
    static constexpr std::string_view reward = "reward", Resource = "Resource", ItemBag = "ItemBag", Costume = "Costume",
        Durable = "Durable", Character = "Character";
    struct Progress {
        static constexpr std::string_view CharacterExp = "CharacterExp", Mvp = "Mvp", RankExp = "RankExp";
    };
    struct Gacha {
        struct GachaError {
            static constexpr std::string_view UnknownError = "UnknownError", NotEnough = "NotEnough", ItemNotFound = "ItemNotFound",
                DataNotFound = "DataNotFound";
        };
    };
};

struct TitleData {
    static constexpr std::string_view Exchange = "Exchange";
};

struct Image {
    // Some texts contain spaces and some don't: "Energy Box" and "Rank Exp", but "GiftPoint" and
    // "LeafPoint". The space is part of the name.
    struct ResourceIcon {
        static constexpr std::string_view Coin = "Coin", Gem = "Gem", GiftPoint = "GiftPoint", IconEnergy = "Icon Energy",
            EnergyBox = "Energy Box", LeafPoint = "LeafPoint", CharacterExp = "Character Exp", PlayerExp = "Player Exp",
            RankExp = "Rank Exp", Jigsaw = "Jigsaw";
    };
    // Attack-style names don't follow one pattern: iconAtk, iconBuff and iconWard have "group" in
    // their text, and iconUnReveal is "icon-reveal-none", so look the text up here instead of
    // building it.
    struct PropertyIcon {
        static constexpr std::string_view iconDisconnect = "icon-disconnect", iconAtk = "icon-group-atk", iconBuff = "icon-group-buff",
            iconWard = "icon-group-ward", iconReveal = "icon-reveal", iconUnReveal = "icon-reveal-none", iconType = "icon-type",
            iconTaunt = "icon-taunt";
    };
};

}  // namespace ConstKey
