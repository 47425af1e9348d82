/*
 * Makes the records of a match and puts them into PlayingData::players. Online, the local player
 * is announced on entering the room, and when the match begins fresh records are built for
 * everybody from the seats stored there. Offline, one call does it all, with the local player in
 * seat 0 and bots from seat 1. Both ways size the list first, pass each player through Seat, which
 * makes the record ready, and deal teams at the end if the mode has them.
 */
#include "match/player/PlayingModel.h"

#include "engine/Device.h"
#include "engine/Log.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/text/UniKey.h"
#include "gamedata/match/MapData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/shop/ItemBagData.h"
#include "match/bots/BotSetting.h"
#include "match/bots/BotSystem.h"
#include "match/player/OwnLoadout.h"
#include "match/player/TeamDeal.h"

namespace PlayingModel {
namespace {

// A seat outside the list, such as -1 for none yet, is logged, and the player stays unready and
// without stateData.
void Seat(const PlayingData::Ptr& player, std::int32_t seat, const std::shared_ptr<Playing::PlayingInfo>& info) {
    if (seat < 0 || seat >= std::int32_t(PlayingData::players.size()))
        return engine::LogError("player without a seat: " + player->m_playerID);
    PlayingData::players[std::size_t(seat)] = player;
    player->OnReady(info);
}

// With 0 the bots keep the seats stored in the room. A positive number is the first seat to deal:
// 1 with three bots gives 1, 2 and 3.
void SeatBots(std::int32_t from) {
    for (const PlayingData::Ptr& bot : BotSystem::BotsPlayingData()) {
        const auto info = std::make_shared<Playing::PlayingInfo>(bot->m_playerID);
        if (from > 0) info->UpdateSeat(from++);
        Seat(bot, info->userSeat(), info);
    }
}

}  // namespace

// The ticket must be set before. The record returned has no seat and isn't ready yet.
PlayingData::Ptr OnCreatedMyPlayingData() {
    const PlayingCompact::PreparingData& ticket = *PlayingCompact::CurrentPreparingData;
    const auto me = std::make_shared<PlayingData>(ticket.user.NickName + '-' + Service::String::UniSimple(3),
                                                  RoomKey::line ? RoomKey::line->Me() : nullptr);
    // Other clients ask the room for this ID to find the keys of the player's info.
    if (RoomKey::line) RoomKey::line->TellPlayerID(me->m_playerID);
    // Has to come before Update, which in a room ignores a person who isn't the local player.
    PlayingData::player = me;
    me->playingInfo().Update({.username = ticket.user.NickName, .isReady = false});
    PlayingCompact::SetupUserdata(me->playingInfo().playingCompact, ticket);
    return me;
}

void OnCreatedOtherAllPlayingData() {
    const std::vector<online::RelayPlayerPtr> people = RoomKey::line->Players();
    // If a player has left since the seats were dealt, that seat stays free.
    const std::int32_t total = std::max(std::int32_t(people.size()) + PlayingRoom::Bot::Counts(), PlayingRoom::PlayerCount.Int());
    // Three people, one bot and a PlayerCount of 5 give max(4, 5) = 5 seats, unless the mode
    // allows fewer.
    PlayingData::players.assign(std::size_t(std::min(total, PlayingSetting::maxplayer())), nullptr);
    for (const online::RelayPlayerPtr& person : people) {
        const auto info = std::make_shared<Playing::PlayingInfo>(RoomKey::line->PlayerIDOf(person));
        const auto player = std::make_shared<PlayingData>(info->PlayerID(), person);
        Seat(player, info->userSeat(), info);
        // Replaces the record made on entering the room, so that the local player and the entry in
        // the list are one object.
        if (person->isMine) PlayingData::player = player;
    }
    if (PlayingRoom::Bot::isActive.Flag()) {
        BotSystem::InitBotPlayer();
        SeatBots(0);
    }
    // The deal looks only at ready players, so everybody must be seated first.
    if (PlayModeData::CurrentPlayModeData()->TeamActive) TeamTools::SimpleTeamSetup();
}

PlayingData::Ptr CreateBotPlayer(const std::string& botID) {
    const auto bot = std::make_shared<PlayingData>(botID);
    Playing::Compact& compact = bot->playingInfo().playingCompact;
    try {
        // An empty or unreadable text doesn't stop the bot: it is made with what could be read,
        // and goes by its ID if there is no name.
        if (const std::string text = PlayingRoom::Bot::Data(botID).Text(); !text.empty()) core::FromJson(text, compact.Data);
    } catch (const std::exception& e) {
        engine::LogWarning("bot " + botID + ": " + e.what());
    }
    const std::string& name = compact.Data.NickName;
    // Has to come before Save, whose own write passes on the host only once isBot is stored.
    bot->playingInfo().Update({.username = name.empty() ? botID : name, .isBot = true, .isReady = true, .isEnable = true});
    compact.Data.isReady = true;
    compact.Save();
    return bot;
}

void PlayerOffline(std::int32_t total, const PlayingCompact::PreparingData& ticket) {
    BotSystem::Clear();
    // The local player needs a seat even if the total is 0.
    PlayingData::players.assign(std::size_t(std::max(total, 1)), nullptr);
    const auto me =
        std::make_shared<PlayingData>(ticket.user.NickName + '_' + engine::GetDevice().id() + '_' + Service::String::RandomUniKey(0, true));
    PlayingData::player = me;
    // A second object with the same keys as the info inside `me`; Seat hands it over to the
    // record.
    const auto info = std::make_shared<Playing::PlayingInfo>(me->m_playerID);
    info->Update({.username = ticket.user.NickName, .isBot = false, .isReady = true, .isEnable = true});
    // Offline, seat 0 also makes this player the host, which the deal of teams requires.
    info->UpdateSeat(0);
    PlayingCompact::SetupUserdata(info->playingCompact, ticket);
    Seat(me, 0, info);
    BotSystem::InitBotPlayer(total - 1);
    SeatBots(1);
    if (PlayModeData::CurrentPlayModeData()->TeamActive) TeamTools::SimpleTeamSetup();
}

std::shared_ptr<PlayingCompact::PreparingData> PlayerOffline(const PlayingCompact::User& user, const PlayingCompact::UserCharacter& hero,
                                                             PlayModeData* mode, const Map::MapData& map) {
    const GameSetting& setting = GameSetting::setting();
    const auto launch =
        setting.Override.isFixLaunchmode ? LaunchMode::LaunchType(setting.Override.FixLaunchTypeTest) : LaunchMode::LaunchType::PRACTICE;
    // The ticket's mode ID and the number of seats are taken from the current mode, so it is set
    // first. Null keeps the present one.
    if (mode) PlayModeData::SetupCurrentPlayModeData(mode);
    const auto ticket =
        PlayingCompact::Init(user, hero, PlayModeData::CurrentPlayModeData()->ID, JoinType::offline, RoomPermission::Private, "", launch);
    ticket->m_mapDisplay = MapDisplayData::GetMapDisplayData(map.information.Name);
    // What the owner brings along goes in before the settings, so that an item or finish fixed
    // there replaces it.
    if (Owner::User) PlayingCompact::BringAlong(*ticket, *Owner::User);
    if (!setting.PocketItemID.empty()) ticket->pocket = ItemBag::ItemBagData::GetItemBagData(setting.PocketItemID);
    if (!setting.FinishHimID.empty()) ticket->finishHimID = setting.FinishHimID;
    ticket->isBlessing = setting.isBlessing;
    ticket->permission = RoomPermission(setting.permission);
    PlayingRoom::RoomMap::SetupMap(map.information.Name, map.information.X, map.information.Y);
    // A BotCount of 9 in a mode for 4 gives min(9, 3) + 1 = 4 players.
    PlayerOffline(std::min(BotSetting::setting().BotCount, PlayingSetting::maxplayer() - 1) + 1, *ticket);
    // Must follow the seating, which writes isBot as false.
    if (BotSetting::setting().isMindBot) PlayingData::player->playingInfo().Update({.isBot = true});
    return ticket;
}

}  // namespace PlayingModel
