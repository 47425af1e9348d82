/*
 * Builds a match below one node, leads it through its stages and brings it back in step with the
 * room after a lost connection. OpenArena() removes the previous match, and OnInit() finds the map
 * and starts the board; OnGameReady(), GameFirstTurn() and Stop() mark the stages after that.
 * OnLineBroken() pauses and ends what plays, then OnReturn() either builds an unfinished board
 * again or takes over the room's values. Instant and isReady are static, so other code can ask
 * whether a match exists and is being played.
 */
#include "match/ArenaManager.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "foundation/scene/Manager.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/text/UniKey.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/MatchReset.h"
#include "match/activity/GameActivityTurns.h"
#include "match/board/BlockManager.h"
#include "match/board/MapBuildingStatus.h"
#include "match/counted/RampageManager.h"
#include "match/counted/RuneManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/event/EventOrder.h"
#include "match/event/PlayerEventManager.h"
#include "match/event/TakeAction.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingCompact.h"
#include "match/player/PlayingData.h"
#include "match/relay/Reconnect.h"
#include "match/relay/RoomConnect.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchDoors.h"
#include "match/view/MatchView.h"

namespace {

// The ticket's own map, the room's map, or an empty one of the room's size.
BlockManager::Map FindMap(const MapDisplayData* display) {
    if (display)
        if (BlockManager::Map map = display->MapData()) return map;
    // If the room's map has a size, the host has drawn it: a local map of the same name is a different one.
    const bool isOfHost = PlayingRoom::RoomMap::X() > 0 && !PlayingSetting::IsHost();
    if (BlockManager::Map map = isOfHost ? nullptr : Map::MapData::LoadMap(PlayingRoom::RoomMap::Name())) return map;
    auto bare = std::make_shared<Map::MapData>();
    bare->information = {PlayingRoom::RoomMap::Name(), PlayingRoom::RoomMap::X(), PlayingRoom::RoomMap::Y()};
    // Null makes OnInit() give up with a room error, so an empty map counts only if it has a size
    // and at least one block.
    return bare->IsSized() && bare->BlockCount() > 0 ? bare : nullptr;
}

// Players who left without this client being told: as the match began, or while it was disconnected.
void SeeWhoIsGone() {
    // Compares by the number in the room. Players without a room player are passed over, and
    // without a room connection nobody is reported.
    if (!RoomKey::line) return;
    const std::vector<online::RelayPlayerPtr> people = RoomKey::line->Players();
    for (const PlayingData* player : PlayingData::Ready())
        if (player->m_photonplayer &&
            std::ranges::find(people, player->m_photonplayer->number, &online::RelayPlayer::number) == people.end())
            ArenaManager::Instant->Disconnect(player->userSeat());
}

}  // namespace

ArenaManager* ArenaManager::OpenArena(const std::shared_ptr<PlayingCompact::PreparingData>& preparing) {
    CloseArena();
    MatchReset::Run();
    PlayModeData::SetupCurrentPlayModeData(preparing->modeData);
    engine::Node* root = engine::CreateNode("Arena", Manager::mg ? Manager::mg->GetNode() : nullptr);
    // Set before OnInit(), since SeeWhoIsGone() already reaches the arena through Instant there.
    Instant = root->Add<ArenaManager>();
    Instant->OnInit(preparing->mapDisplay());
    return Instant.Get();
}

// May be called with no match open: then only isReady and Reconnect are reset. Otherwise the node
// goes last, and the board and the turns with it.
void ArenaManager::CloseArena() {
    isReady = false;
    Reconnect::CloseArena();
    if (!Instant) return;
    MatchView::Get().stage->Close();
    MatchView::Get().console->Leave();
    CharacterManager::Clear();
    engine::Destroy(Instant->GetNode());
    Instant = nullptr;
}

void ArenaManager::OnInit(MapDisplayData* display) {
    MatchDoors::Get().startLoadingLimit(GameConfigData::timimg.timeout_arena_loading);
    openTime = engine::GameTime();
    PlayingRoom::SetRoomState(RoomPlayingState::GamePlaying);
    if (GameSetting::setting().IsOffline())
        PlayingRoom::Info::RandomMatchID.Set(Service::String::RandomUniKey(5, true));  // a room has one already
    const BlockManager::Map map = FindMap(display);
    if (!map) {
        engine::LogError("no map for this match: " + PlayingRoom::RoomMap::Name());
        return MatchDoors::Get().roomError("NotFoundGameMode", "arena-map");
    }
    m_turnbase = GetNode()->Add<TurnBaseManager>();
    m_board = engine::CreateNode("Board", GetNode())->Add<BlockManager>();
    MatchView::Get().stage->Open();
    MatchView::Get().console->Open();
    PlayerDisplayObj::Init();
    m_board->Init(map, {});
    RampageManager::Init();
    CharacterManager::Init();
    ActionDataManager::Init();
    GameActivityTurns::Init();
    RoomConnect::Clean();
    // Finds the seat by the player's number in the room. The departure is noted at once, but the
    // change of the card is queued in EventOrder behind what still has to play. Instant is tested
    // because the handler can outlive the arena.
    RoomConnect::OnPlayerDisconnected = [](const online::RelayPlayerPtr& gone) {
        for (const PlayingData* player : PlayingData::Ready())
            if (Instant && player->m_photonplayer && player->m_photonplayer->number == gone->number) {
                EventOrder::Left(player->userSeat());
                if (!Reconnect::IsAway()) PlayerEventManager::OnLeft(player->userSeat());
                return EventOrder::Add({.play = [seat = player->userSeat()] { Instant->Disconnect(seat); }});
            }
    };
    Reconnect::InitArena();
    SeeWhoIsGone();  // or all wait for the board of a player who has left
}

void ArenaManager::OnGameReady(Done introOver) {
    isReady = true;
    startTime = engine::GameTime();
    Manager::gameState = Manager::GameState::playing;
    MatchDoors::Get().onArenaReady();
    // A client that joins a running match does not keep its own values yet: it first has to take
    // over the room's, and TakeRoomsMatch() ends with KeepMatch().
    if (!introOver) return;
    KeepMatch();  // other clients may end the intro earlier, and their players walk while it still plays here
    MatchView::Get().stage->PlayIntro(PlayModeData::CurrentPlayModeData()->ArenaIntroID, std::move(introOver));
}

void ArenaManager::GameFirstTurn() {
    MatchView::Get().stage->FirstTurn();
    MatchView::Get().console->FirstTurn();
    CharacterManager::OnAllCharacterReady();
    m_board->OnArenaFirstTurn();
    RuneManager::Init();
    // Repeated after the intro, now that characters and runes are set up.
    KeepMatch();
    SeeWhoIsGone();
}

// Only play ends here. The node and Instant stay until CloseArena(), so the board and the turns
// can still be asked.
void ArenaManager::Stop() {
    isReady = false;
    MatchView::Get().stage->StopCombat();
    MatchView::Get().stage->Stop();
}

void ArenaManager::KeepMatch() {
    PlayingRoom::Keep();
    for (const BlockObj* block : m_board->blocks()) block->RoomBlockData.Keep();
    for (const PlayingData* player : PlayingData::Ready()) player->stateData->Keep();
}

// Whatever plays ends now: its results are read from the room after the reconnect.
void ArenaManager::OnLineBroken() {
    // OnReturn() lifts the pause with the same reason, NetworkError.
    m_turnbase->SetSystemPauseTiming(true, GamePauseType::NetworkError);
    m_turnbase->OnLineBroken();
    EventOrder::Break();
    EndPlayback();
}
void ArenaManager::EndPlayback() {
    EventRenderManager::TakeAction::Finish();
    // A ready player may have no character, for instance while the board is still being built.
    for (PlayingData* player : PlayingData::Ready())
        if (player->character()) player->character()->EndMove();
}

// A board that was still being built is built again from the start.
void ArenaManager::OnReturn() {
    m_turnbase->SetSystemPauseTiming(false, GamePauseType::NetworkError);
    // isReady is false before the start and again after Stop(), so the turns are asked as well: a
    // match that is over must not be built again.
    if (!isReady && !m_turnbase->IsReady() && !m_turnbase->IsGameOver()) {
        SeeWhoIsGone();
        // Building starts over, so the time limit does too.
        MatchDoors::Get().startLoadingLimit(GameConfigData::timimg.timeout_arena_loading);
        return m_board->Reinit();
    }
    m_board->OnCreatedMapDone();  // the report may have been lost with the connection
    m_turnbase->TellRoomsEnd();   // and so may this
    // After Stop() the two reports above still go out, but there is no play to resume.
    if (!isReady) return;
    // Comes before the turns resume, or they would go on from what this client knew when the
    // connection broke.
    TakeRoomsMatch();
    SeeWhoIsGone();
    m_turnbase->OnReturn();
}

void ArenaManager::TakeRoomsMatch() {
    for (BlockObj* block : m_board->blocks()) block->OnReturn();
    CharacterManager::OnReturn();
    for (PlayingData* player : PlayingData::Ready()) player->display()->OnReconnect();
    // Gets the number before the room's: with 8 in the room, OnTurn() is given 7.
    GameActivityTurns::OnTurn(PlayingRoom::TurnRunningNumber.Int() - 1);
    // Has to be last: the steps above read the room's values, and from here on this client's own
    // count again.
    KeepMatch();
}

// Changes only the player's card and does nothing for a seat without one. SeeWhoIsGone() can call
// it repeatedly for the same seat.
void ArenaManager::Disconnect(std::int32_t seat) {
    if (PlayerDisplayObj* card = PlayerDisplayObj::OfSeat(seat)) card->OnDisconnect();
}

void ArenaManager::OnExit(Done closed) {
    // Listeners are called while the board and the turns still exist.
    TurnBaseManager::customEvent.ExitGame.CallAll();
    m_turnbase->OnStopTurn();
    // Destroys the node of this very object, so the lines below use no members; `closed` is a
    // parameter and still valid.
    CloseArena();
    if (closed) closed();
    MatchDoors::Get().onExit();
}

BlockManager* ArenaManager::board() const { return m_board.Get(); }
TurnBaseManager* ArenaManager::turnbase() const { return m_turnbase.Get(); }
// Both times depend on startTime and mean something only after OnGameReady(). Opened at 100 and
// ready at 112, the loading took 12 seconds; the intro already counts as part of the match.
double ArenaManager::SecondsOfMatch() const { return engine::GameTime() - startTime; }
double ArenaManager::SecondsOfLoading() const { return startTime - openTime; }
