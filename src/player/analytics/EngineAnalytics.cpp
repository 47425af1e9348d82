/*
 * Turns moments of the game into named events and player properties, and hands them to the
 * callbacks in Sink. A handler builds a JSON object and passes it to LogEvent, LogSet or
 * LogSetOnce, which drop it if their callback is unset and otherwise refresh the common properties
 * first. Durations are differences between readings of engine::RealTime(), some of them kept in
 * variables that the handlers share, so the handler for a start must run before the one for its
 * end. The OnUpdate handlers of UserData read Owner::User and do nothing without it.
 */
#include "player/analytics/EngineAnalytics.h"

#include <algorithm>

#include "core/Letters.h"
#include "engine/Device.h"
#include "engine/Time.h"
#include "foundation/settings/ZarnikSetting.h"
#include "foundation/time/GameDateTime.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/reward/EndgameRewardData.h"
#include "player/analytics/Standing.h"
#include "player/api/BucketGame.h"
#include "player/record/UserProperty.h"
#include "player/views/Inventory.h"
#include "player/views/Profile.h"
#include "player/views/Record.h"
#include "player/views/Resource.h"
#include "player/views/Stat.h"

namespace EngineAnalytics {

namespace {

using core::Json;

Json Object() { return Json::Object(); }
// Enums that pass through here go out as names, so renaming an enumerator changes what the service
// receives.
template <class E> Json Name(E value) { return core::NameOf(value); }
// Goes out as text, and comes from TimeServer::master rather than from engine::RealTime(), which
// counts from the start of this run.
std::string ServerTime() { return std::to_string(Service::Time::TimeServer::master.UnixTime()); }

// Each is written by one handler and read by a later one: OnLogin must come before OnLogout,
// OnDisconnect before OnReconnectTimeout, and both OnDisconnect and OnReconnect before
// OnReconnectSucceed.
double loginAt = 0, disconnectedAt = 0, reconnectingAt = 0;  // seconds of this run

}  // namespace

// The common properties go first, so that the event is sent with the present level and balances
// and not with those of the event before.
void LogEvent(Text name, const Json& properties) {
    if (!Sink::event) return;
    UpdatePublicProperties();
    Sink::event(name, properties);
}
void LogSet(const Json& properties) {
    if (!Sink::user) return;
    UpdatePublicProperties();
    Sink::user(properties);
}
void LogSetOnce(const Json& properties) {
    if (!Sink::userOnce) return;
    UpdatePublicProperties();
    Sink::userOnce(properties);
}

// Calls Sink::common directly and not through LogEvent, which would call back into here without
// end. Before a player and the tools exist it sends nothing, so early events such as a login can
// go out without these properties.
void UpdatePublicProperties() {
    if (!Sink::common || !Owner::User || !Owner::Tools()) return;
    const User::UserData& player = *Owner::User;
    const Standing standing(player);
    Sink::common(Object()
                     .Set("channel", "Unknown Channel")
                     .Set("server_id", "Unknown Server")
                     .Set("uid", player.m_userproperty->UserID)
                     .Set("role_level", player.Profile->Lv().Level)
                     .Set("battlepass_level", standing.passLevel)
                     .Set("season_level", standing.rank)
                     .Set("season_id", standing.seasonID.empty() ? "None" : standing.seasonID)
                     .Set("current_gold", player.Resource->Coin())
                     .Set("current_diamond", player.Resource->Gem())
                     .Set("current_jigsaw", player.Resource->Jigsaw())
                     .Set("current_leafpoint", player.Resource->LeafPoint()));
}

// ---- The account

void Account::OnLogin(Text userID) {
    // The start for online_time: a login at second 100 and a logout at second 700 give 600.
    loginAt = engine::RealTime();
    // The service learns the user before the event, so that account_login can be counted for that
    // user.
    Sink::login(userID);
    LogEvent("account_login");
}
void Account::OnSuccessfulLogin(double startedAt) {
    // startedAt must be a reading of the same clock: started at 12.0 and now at 15.5 gives 3.5
    // seconds.
    LogEvent("login_load_time", Object().Set("login_load_time", engine::RealTime() - startedAt));
    if (!Sink::user) return;
    // Sent on every successful login; that the first address stays is up to the userOnce callback,
    // where the first value counts. The last_login values below go to the user callback and are
    // replaced each time.
    LogSetOnce(Object().Set("first_login_ip", engine::GetDevice().ownAddress()));
    LogSet(Object().Set("last_login_time", ServerTime()).Set("last_login_ip", engine::GetDevice().ownAddress()));
}
void Account::OnFirstLogin(Text userID) {
    // Without a userOnce callback there is nowhere to put the properties, but the registration
    // itself is still reported.
    if (!Sink::userOnce) return LogEvent("account_register");
    LogSetOnce(Object()
                   .Set("first_login_time", ServerTime())
                   .Set("platform", Name(ZarnikSetting::Instance().Platform))
                   .Set("UID", userID)
                   .Set("register_time", ServerTime()));
    // Comes after the properties, so that the user already has them when the registration arrives.
    LogEvent("account_register");
}
void Account::OnLogout() {
    // Must come before Sink::logout(), while the service still counts events for this user.
    LogEvent("logout", Object().Set("online_time", engine::RealTime() - loginAt));
    Sink::logout();
}
void Account::OnGetHero(const Character::CharacterData& hero, GetMethod reason) {
    // LogEvent makes the same test, but only after its arguments are built; testing here spares
    // that work when no one listens.
    if (Sink::event)
        LogEvent("get_hero",
                 Object().Set("hero_id", hero.ID).Set("hero_profession", hero.ProfessionName()).Set("get_reason", Name(reason)));
}
void Account::OnGetCostume(const Costume::CostumeData& costume, GetMethod reason) {
    // Accessories are costumes too, but have an event of their own, without a rarity. The return
    // keeps them from being reported as a skin as well.
    if (costume.CostumeType == Costume::CostumeType::Accessorie)
        return LogEvent("get_accessory", Object().Set("accessory_id", costume.ID).Set("get_reason", Name(reason)));
    LogEvent("get_skin", Object().Set("skin_id", costume.ID).Set("skin_type", Name(costume.Rarity)).Set("get_reason", Name(reason)));
}
void Account::OnAccountLevelUp(std::int32_t from, std::int32_t to) {
    LogEvent("role_level_up", Object().Set("old_level", from).Set("new_level", to));
}

// ---- Progress and things

void BattlepassAnalytic::OnBattlePassLevelUp(Text, bool isPremium, std::int32_t from, std::int32_t to) {
    LogEvent("battlepass", Object().Set("battlepass_premuim", isPremium).Set("old_level", from).Set("new_level", to));
}
void Champion::OnChampionLevelUp(Text characterID, std::int32_t before, std::int32_t after) {
    LogEvent("hero_level_up", Object().Set("hero_id", characterID).Set("level_before", before).Set("level_after", after));
}
void Champion::OnUnlockSkill(Text characterID, Text abilityID) {
    LogEvent("hero_level_break", Object().Set("hero_id", characterID).Set("skill_id", abilityID));
}

void FriendList::OnFriendListChange(const User::Inspector::Profile& profile, bool isBlocked, FriendListChangeType change) {
    // Leaves before the profile is read and turned into text, which would be wasted without a
    // listener.
    if (!Sink::event) return;
    // Packed into one text by core::ToJson below, so the service gets friend_info as a string and
    // not as a nested object.
    const Json about = Object().Set("FriendName", profile.DisplayName()).Set("Level", profile.Lv().Level).Set("Rank", profile.Rank());
    LogEvent("friend_update", Object()
                                  .Set("friend_id", profile.PlayerID())
                                  .Set("friend_blacklist", isBlocked)
                                  .Set("friend_info", core::ToJson(about))
                                  .Set("friend_change_type", Name(change)));
}
void FriendList::OnFriendListChange(Text playerID, bool isBlocked, FriendListChangeType change) {
    LogEvent("friend_update",
             Object().Set("friend_id", playerID).Set("friend_blacklist", isBlocked).Set("friend_info", "").Set("type", Name(change)));
}

// The type, change and reason are texts of the caller's choice and are passed on as they are,
// unlike the enums of the other handlers.
void Gacha::OnOpenGacha(Text gachaID, std::string_view type, std::string_view change, std::int32_t amount, std::int32_t after,
                        Text reason) {
    LogEvent("gacha_change", Object()
                                 .Set("gacha_id", gachaID)
                                 .Set("gacha_type", type)
                                 .Set("change_type", change)
                                 .Set("change_num", amount)
                                 .Set("change_after", after)
                                 .Set("change_reason", reason));
}
void ItemBagChange::OnItemChange(Text itemID, ItemBag::ItemBagType type, ItemChangeType change, std::int32_t amount, std::int32_t after,
                                 GetMethod reason) {
    if (!Sink::event) return;
    LogEvent("item_flow", Object()
                              .Set("item_id", itemID)
                              .Set("item_type", Name(type))
                              .Set("change_type", Name(change))
                              .Set("change_num", amount)
                              .Set("change_after", after)
                              .Set("change_reason", Name(reason)));
}
void Mail::OnUpdateMail(Text mailID, Text type, MailChangeType change) {
    // The change goes out as a number here, not as a name, so the order of MailChangeType is part
    // of what the service receives.
    LogEvent("mail_update", Object().Set("mail_id", mailID).Set("mail_type", type).Set("mail_change_type", std::int32_t(change)));
}
void Mission::OnClaimGrowthMission(std::int32_t level) {
    // The level is the one just claimed, and levels are claimed one by one: claiming 5 reports 4
    // to 5.
    LogEvent("growth_mission", Object().Set("old_level", level - 1).Set("new_level", level));
}

void Resource::OnResourceChange(GameResource::ResourceType type, std::int32_t change, std::int32_t after, GetMethod reason) {
    using Type = GameResource::ResourceType;
    // Two callbacks can be served here, so it leaves early only if both are unset.
    if (!Sink::event && !Sink::user) return;
    const std::string name(core::NameOf(type));
    // Of the currencies, these three are also kept as player properties. The key comes from the
    // enum's name in lower case, so Coin gives "current_coin". The value is read from the player's
    // resources and not from the parameter after, so the change must already be booked there when
    // this is called.
    if ((type == Type::Coin || type == Type::Gem || type == Type::Jigsaw) && Owner::User)
        LogSet(Object().Set("current_" + core::ToLower(name), Owner::User->Resource->GetResource(type)));
    // The sign of the change picks the type: -50 is a Consumption with money_num -50, while 50 and
    // also 0 are an Acquisition.
    LogEvent("resource_change", Object()
                                    .Set("change_type", change < 0 ? "Consumption" : "Acquisition")
                                    .Set("money_type", name)
                                    .Set("money_num", change)
                                    .Set("money_after", after)
                                    .Set("change_reason", Name(reason)));
}
void SeasonRankAnalytic::OnSeasonRankUp(std::int32_t from, std::int32_t to) {
    LogEvent("season_rank", Object().Set("old_level", from).Set("new_level", to));
}
void ShoppingStore::OnSuccessfulBuyingShopItem(Text itemID, std::string_view currency, std::int64_t cost, StoreType store) {
    // One call stands for one item, so goods_num is fixed; several bought items need several
    // calls.
    LogEvent("buy_item", Object()
                             .Set("store_type", Name(store))
                             .Set("goods_id", itemID)
                             .Set("goods_num", 1)
                             .Set("cost_type", currency)
                             .Set("cost_num", cost));
}

// ---- How long things take

void TimeStatistics::OnCloseSplashscreen(double seconds) { LogEvent("splash_display_time", Object().Set("splash_display_time", seconds)); }
// Only notes the time; nothing is reported until the connection is back or given up. A second call
// before that restarts the measurement.
void TimeStatistics::OnDisconnect() { disconnectedAt = engine::RealTime(); }
void TimeStatistics::OnReconnect() { reconnectingAt = engine::RealTime(); }
// Reports two spans. Disconnected at 100, reconnecting from 130 and back at 135 gives a
// disconnect_time of 35 and a reconnect_time of 5.
void TimeStatistics::OnReconnectSucceed() {
    OnReconnectTimeout();
    LogEvent("reconnect_time", Object().Set("reconnect_time", engine::RealTime() - reconnectingAt));
}
// Also the first half of a successful reconnect, so disconnect_time is reported however the break
// ends, and reconnect_time only after a success.
void TimeStatistics::OnReconnectTimeout() {
    LogEvent("disconnect_time", Object().Set("disconnect_time", engine::RealTime() - disconnectedAt));
}

void TutorialAnalytic::OnCompletedTutorial(Text tutorialID, Text step, bool isSkip) {
    if (!step.empty())
        LogEvent("guide_complete", Object().Set("tutoria_id", tutorialID).Set("guide_step", step).Set("is_skip_tutorial", isSkip));
}

// ---- The player as a whole

void UserData::OnGetUserInfo(const User::UserData& player) {
    // Also spares the request for the votes below, which has no other use here.
    if (!Sink::user) return;
    const Standing standing(player);
    const std::int32_t level = player.Profile->Lv().Level;
    LogSet(Object()
               .Set("player_level", level)
               .Set("lv_mission_progress", level)
               .Set("season_level", standing.rank)
               .Set("battlepass_level", standing.passLevel)
               .Set("continual_login_progress", player.Record->DailyLogin().Value()));
    // The callback captures nothing, so it does not matter if the answer comes after the player
    // object is gone.
    Bucket::Game::GetVote(player.Profile->PlayerID(), [](std::int32_t votes) {
        // A negative number is not a count of votes and is not sent, which leaves the earlier
        // sum_likes in place.
        if (votes >= 0) LogSet(Object().Set("sum_likes", votes));
    });
    // These three read Owner::User and not the player parameter, so the owner must be set by now
    // for them to report anything.
    OnUpdateCharacterInfo();
    OnUpdateOftenUsedCharacter();
    OnUpdatePlaystyle();
}
void UserData::OnUpdateCharacterInfo() {
    if (!Sink::user || !Owner::User) return;
    Json heroes = Json::List();
    for (const auto& hero : Owner::User->Inventory->Characters) {
        Json skills = Json::List();
        for (const std::string& id : hero.Abilities()) skills.Add(id);
        heroes.Add(Object()
                       .Set("ChampionID", hero.CharacterID())
                       .Set("Level", hero.Level())
                       .Set("SkinID", hero.CostumeID())
                       .Set("UnlockedSkills", skills));
    }
    // The whole list is sent again each time, as one text, because the latest value replaces the
    // one before.
    LogSet(Object().Set("info_hero", core::ToJson(heroes)));
}
void UserData::OnUpdateOftenUsedCharacter() {
    if (!Sink::user || !Owner::User) return;
    // A copy on purpose: sorting a reference would reorder the player's own inventory.
    auto heroes = Owner::User->Inventory->Characters;
    // Most used first; the stable sort keeps heroes with equal counts in inventory order. Counts
    // of 5, 9, 5 and 2 put the second hero first, then the first and the third.
    std::ranges::stable_sort(heroes, std::greater{}, [](const auto& hero) { return hero.UseCount(); });
    Json often = Json::List();
    // The limit is the smaller of the two, so a player with one or two heroes gets a shorter list
    // and no read past the end.
    for (std::size_t i = 0; i < std::min<std::size_t>(heroes.size(), 3); ++i) often.Add(heroes[i].CharacterID());
    LogSet(Object().Set("oftenuse_hero", often));
}
void UserData::OnUpdatePlaystyle() {
    if (!Sink::user || !Owner::User) return;
    const auto& titles = Owner::User->m_userproperty->GameData.Progression.Mvp;
    // Among equal values the first entry wins. An empty list gives end(), which must not be read,
    // so the test below sends nothing then.
    const auto most = std::ranges::max_element(titles, {}, &Service::Node::Value);
    if (most != titles.end()) LogSet(Object().Set("roleplay_style", LanguageTools::LoadName(most->Key) + "(" + most->Key + ")"));
}
void UserData::OnUpdateInfoMatch() {
    if (!Sink::user || !Owner::User) return;
    const auto& stat = *Owner::User->Stat;
    const Json info = Object()
                          .Set("Rank", Standing(*Owner::User).rank)
                          .Set("Throphies", 0)
                          .Set("NumberOfMatches", stat.PlayCount())
                          .Set("Wins", stat.WinCount())
                          .Set("HighestScore", stat.BestRampage())
                          .Set("NoInjuries", 0)
                          .Set("PerfectWin", stat.PerfectWin())
                          .Set("HighestWinningStreak", stat.WinStreakMaximum());
    // Sent as one text and replaced as a whole, so a field left out above would vanish from the
    // service's latest value.
    LogSet(Object().Set("info_match", core::ToJson(info)));
}

void GameMatch::OnGameOver(const GameReward::Endgame::EndgameRewardData& endgame) {
    // Everything below ends in events, the hero's level-up included, so without a listener none of
    // it is needed.
    if (!Sink::event) return;
    const MatchResult& match = endgame.Match;
    Json rewards = Object(), feats = Object(), hero = Object().Set("character_id", match.characterID);
    // Packs a map of counts into JSON text. Unlike the feats below, entries with a count of zero
    // are kept.
    const auto counted = [](const auto& counts) {
        Json all = Object();
        for (const auto& [id, count] : counts) all.Set(id, count);
        return core::ToJson(all);
    };
    for (const auto& reward : endgame.GetSummaryRewards()) rewards.Set(reward.Information().ID(), reward.Amount);
    for (const auto& [feat, count] : match.feats)
        if (count > 0) feats.Set(core::NameOf(feat), count);
    // Without a signed-in player an empty UserCharacter stands in. If the hero is not found,
    // character_properties holds just the character_id.
    if (const auto own = Owner::User ? Owner::User->Inventory->FindCharacter(match.characterID) : User::Inspector::UserCharacter()) {
        Json accessories = Json::List(), abilities = Json::List();
        for (const std::string& id : own.AccessorieUsing()) accessories.Add(id);
        for (const AbilityData* ability : own.AbilityUsing()) abilities.Add(ability->ID);
        hero.Set("character_lv", own.Level())
            .Set("character_skin", own.CostumeID())
            .Set("character_accessories", accessories)
            .Set("character_abilities", abilities);
    }
    // A match without a launchMode has the format "NONE"; it is wrapped in Json because both
    // branches of the choice need one type. Whatever isWin() does not accept is reported as
    // "lose".
    LogEvent("game_match", Object()
                               .Set("match_id", match.matchID)
                               .Set("match_format", match.launchMode ? Name(match.launchMode->launchType) : Json("NONE"))
                               .Set("match_mode", match.modeID)
                               .Set("match_time_start", match.startedAt)
                               .Set("match_time_end", engine::WallClock() / 1000)
                               .Set("match_result", match.isWin() ? "win" : "lose")
                               .Set("roleplay_style", match.mvpID)
                               .Set("match_reward", core::ToJson(rewards))
                               .Set("character_properties", core::ToJson(hero))
                               .Set("action_properties", core::ToJson(feats))
                               .Set("event_properties", counted(match.activities))
                               .Set("element_properties", counted(match.environments))
                               .Set("match_load_time", match.secondsOfLoading));
    const auto& level = endgame.ProgressReward.LvCharacter;
    // The reward holds only the new level, so the old one is worked out from the experience before
    // the match.
    const std::int32_t before =
        ProgressSystem::LevelData::GetLvData(endgame.Previous.CharacterExp, ProgressSystem::ProgressType::character).Level;
    // Several levels in one match make one event: from 4 to 6 is reported once, with both numbers.
    // An unchanged level reports nothing.
    if (level.Level > before) Champion::OnChampionLevelUp(match.characterID, before, level.Level);
}

}  // namespace EngineAnalytics
