/*
 * Seats the bots and plays their turns on the host. The room's BotsID is the list of seats, and
 * the players here are built from it. A turn is a chain: OnBot marks the step in the room and
 * starts a timer, the timer runs the phase, and the phase acts or calls OnBotFinish, which leads
 * from action to walk and from walk to the end of the turn. One timer serves all bots, so starting
 * a step cancels the one still waiting.
 */
#include "match/bots/BotSystem.h"

#include <algorithm>

#include "core/Json.h"
#include "engine/Random.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/text/String.h"
#include "foundation/time/Timmer.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/language/LanguageTools.h"
#include "match/ArenaManager.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/bots/BotAction.h"
#include "match/bots/BotData.h"
#include "match/bots/BotWalk.h"
#include "match/event/TakeAction.h"
#include "match/player/BotLoadout.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/player/PlayingModel.h"
#include "match/turn/TurnBaseManager.h"

namespace BotSystem {
namespace {

std::vector<PlayingData::Ptr> m_botsPlayingData;
// While this is set, IsForgotten takes the bot as being played.
Service::Timmer::Timer bottiming;

const std::vector<std::string>& Names() {
    static const std::vector<std::string> names = [] {
        std::vector<std::string> list;
        const std::string text = LoadAssetsCenter::LoadDatabase("NamesData").value_or("Pip\nLily\nBram\nKiki\nDot\nMilo\nTofu\nPepper");
        // Splits at line breaks and skips empty lines. For "Pip\nLily" the first end is 3; the
        // second search finds nothing, so end becomes the size, 8, and from becomes 9, which ends
        // the loop.
        for (std::size_t from = 0; from <= text.size();) {
            const std::size_t end = std::min(text.find('\n', from), text.size());
            if (end > from) list.push_back(text.substr(from, end - from));
            from = end + 1;
        }
        return list;
    }();
    return names;
}

void TakeActionPhase(PlayingData& bot) {
    if (PlayingRoom::ActedTurn.Int() == PlayingRoom::TurnRunningNumber.Int()) return;  // the last host's event has come after all
    // The bot may have lost its last heart or its turn while the timer ran, so this is asked again
    // here.
    if (!bot.hasHeartLeft() || !bot.isMyTurn() || !TurnBaseManager::Get() || !TurnBaseManager::Get()->IsReady()) return;
    const BotAction::Choice choice = BotAction::OnTakeAction(*bot.localdata.botData);
    // Without a complete choice the turn must still go on, so the bot moves directly to its walk.
    if (choice.action && choice.block) EventRenderManager::TakeAction::Call(bot, *choice.action, *choice.block);
    else OnBotFinish(TurnState::TakeAction, bot);
}

void WalkPhase(PlayingData& bot) {
    const TurnBaseManager* turn = TurnBaseManager::Get();
    if (!bot.hasHeartLeft() || !bot.isMyTurn() || !turn || turn->IsGameOver() || !turn->IsReady()) return;
    const BotWalk::Choice choice = BotWalk::OnWalk(*bot.localdata.botData);
    // The board has already dealt with this walk when it was started.
    if (choice.isMade) return;
    if (choice.block) BlockAreaSystem::Board()->FinishWalk(choice.block, bot, choice.walk);
    else OnBotFinish(TurnState::Walk, bot);
}

}  // namespace

std::string GetNameRandomNotUse(const std::vector<std::string>& alsoTaken) {
    std::vector<std::string> taken = PlayingRoom::Bot::BotsID.List();
    taken.insert(taken.end(), alsoTaken.begin(), alsoTaken.end());
    // Offline there is no line, and so no people whose names are taken.
    for (const auto& person : RoomKey::line ? RoomKey::line->Players() : std::vector<online::RelayPlayerPtr>())
        taken.push_back(Playing::PlayingInfo(RoomLine::PlayerIDOf(person)).username());
    std::vector<std::string> open;
    std::ranges::copy_if(Names(), std::back_inserter(open), [&](const std::string& n) { return std::ranges::count(taken, n) == 0; });
    if (!open.empty()) return engine::AnyOf(open);
    // When the list is used up, the first name gets a number: "Pip 2", then "Pip 3", until one is
    // free.
    for (std::int32_t number = 2;; ++number)
        if (const std::string name = Names().front() + ' ' + std::to_string(number); std::ranges::count(taken, name) == 0) return name;
}

void Add(std::string id) {
    if (id.empty()) id = GetNameRandomNotUse();
    std::vector<std::string> ids = PlayingRoom::Bot::BotsID.List();
    // Keeps an id from being listed twice; adding it again moves it to the front.
    std::erase(ids, id);
    ids.insert(ids.begin(), id);
    // The loadout is written before the id is listed, so a listed bot already has its data.
    PlayingRoom::Bot::Data(id).Set(core::ToJson(MakeBotLoadout(id)));
    PlayingRoom::Bot::BotsID.SetList(ids);
}
void Remove(const std::string& id) {
    std::vector<std::string> ids = PlayingRoom::Bot::BotsID.List();
    std::erase(ids, id);
    PlayingRoom::Bot::BotsID.SetList(ids);
}
void Clear() {
    m_botsPlayingData.clear();
    PlayingRoom::Bot::BotsID.SetList({});
}
void Forget() { m_botsPlayingData.clear(); }
const std::vector<PlayingData::Ptr>& BotsPlayingData() { return m_botsPlayingData; }

// A count of 3 adds the numbers 4, 3 and 2, and the list then reads 2, 3, 4. With the default of
// -1 nothing is added, and the seats come from the room as it is.
void InitBotPlayer(std::int32_t count) {
    // Added in reverse, since each new bot comes first: so the numbers in their names follow the order of the seats.
    for (std::int32_t i = count; i > 0; --i) Add(LanguageTools::LoadName("botnumber", std::to_string(i + 1)));
    std::vector<std::string> ids = PlayingRoom::Bot::BotsID.List();
    if (!GameSetting::setting().IsOffline() && RoomKey::line) {
        // Bots get only the seats that people leave free: with 8 seats and 6 people, 2 remain. The
        // clamp comes before the cast, since a negative number would turn into a huge size.
        const std::size_t open = std::size_t(std::max(PlayingSetting::maxplayer() - RoomKey::line->PlayerCount(), 0));
        if (ids.size() > open) {
            ids.resize(open);
            // Clients cut their own copy in the same way, but only the host writes to the room.
            if (RoomKey::line->IsHost()) PlayingRoom::Bot::BotsID.SetList(ids);
        }
    }
    // Compares the ids without their order. If they are the same, the existing players are kept
    // along with what their minds remember.
    const bool isSame = ids.size() == m_botsPlayingData.size() &&
                        std::ranges::all_of(m_botsPlayingData, [&](const auto& b) { return std::ranges::count(ids, b->m_playerID) > 0; });
    if (!isSame) {
        m_botsPlayingData.clear();
        for (const std::string& id : ids) m_botsPlayingData.push_back(PlayingModel::CreateBotPlayer(id));
    }
    const bool isWriter = GameSetting::setting().IsOffline() || !RoomKey::line || RoomKey::line->IsHost();
    if (isWriter && !PlayingRoom::Bot::isActive.Flag()) PlayingRoom::Bot::isActive.Set(true);
}

// Begins with the first step that the room doesn't know of: the last host may have left in the middle of the turn.
void OnBotAwake(PlayingData& bot) {
    // These flags are set when a step begins, not when it ends, so a step that was already under
    // way is not begun again.
    if (!bot.stateData->isTakeAction.Flag()) OnBot(TurnState::TakeAction, bot);
    else if (!bot.stateData->isWalk.Flag()) OnBot(TurnState::Walk, bot);
    else if (PlayingSetting::IsHost() && bot.display()) bot.display()->OnTimeOut(false);
}
bool IsForgotten(const PlayingData& bot) {
    // A bot led by a lesson may rightly stand idle, so it doesn't count.
    return bot.isBot() && PlayingSetting::IsHost() && !bottiming && !bot.localdata.botData->focusState;
}

void OnBot(TurnState state, PlayingData& bot) {
    if (!PlayingSetting::IsHost() || !bot.isBot() || !ArenaManager::Instant) return;
    if (const auto& focus = bot.localdata.botData->focusState; focus && *focus != state) return;
    const auto wait = [&](const RoomKey& step, float seconds, void (*phase)(PlayingData&)) {
        // A led bot plays single phases, so the room's record of the turn stays untouched.
        if (!bot.localdata.botData->focusState) step.Set(true);
        bottiming = Service::Timmer::Wait(seconds, ArenaManager::Instant->GetNode(), engine::Bound(&bot, [&bot, phase] { phase(bot); }));
    };
    // Comes after the guards, so a refused call leaves the running timer alone.
    OnGameOverStopBot();
    if (state == TurnState::TakeAction) wait(bot.stateData->isTakeAction, BotSetting::setting().time_of_takeaction, TakeActionPhase);
    if (state == TurnState::Walk) wait(bot.stateData->isWalk, BotSetting::setting().time_of_walk, WalkPhase);
}

void OnBotFinish(TurnState state, PlayingData& bot) {
    // If a lesson limits the bot to its action, OnBot refuses the walk.
    if (state == TurnState::TakeAction) OnBot(TurnState::Walk, bot);
    const bool isLed = bot.localdata.botData->focusState.has_value();  // then the lesson ends the bot's turn
    if (state == TurnState::Walk && !isLed && PlayingSetting::IsHost() && bot.display()) bot.display()->OnTimeOut(false);
    if (state != TurnState::End) return;
    if (bot.isMyTurn()) OnGameOverStopBot();
    // At the end of the turn the lesson's step is dropped, provided it was begun.
    bot.localdata.botData->StepNext();
}
void OnGameOverStopBot() {
    if (bottiming) bottiming->StopAndDelete();
}

void UpdateTag(const PlayingData* of, Seen what, std::int32_t blockID, std::int32_t turn) {
    for (const PlayingData* player : PlayingData::Ready()) {
        // Without a player given, everybody notes it.
        if (of && player->isTeamOf(*of)) continue;
        BotData& mind = *player->localdata.botData;
        (what == Seen::hit ? mind.player_hit_blockID : mind.player_unhide_blockID) = blockID;
        (what == Seen::hit ? mind.player_hit_turn : mind.player_unhide_turn) = turn;
    }
}


void ViewAreaBot(const Blocks& blocks) {
    if (!BotSetting::setting().isViewDamageArea) return;
    // Clears the last view first, so that only the new blocks stay lit.
    for (BlockObj* block : BlockAreaSystem::All()) block->look->RedAlert({}, 0);
    for (BlockObj* block : blocks) block->look->RedAlert({}, 2.5f);
}
void Say(const PlayingData& bot, const std::string& thought) {
    if (BotSetting::setting().isViewMessage) onSaid(bot, thought);
}

}  // namespace BotSystem
