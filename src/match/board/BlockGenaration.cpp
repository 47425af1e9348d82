#include "match/board/BlockGenaration.h"

#include <algorithm>

#include "engine/Time.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/GameConfigData.h"
#include "match/board/BlockManager.h"
#include "match/board/HostSetup.h"
#include "match/event/RoomSetup.h"
#include "match/event/TakeAction.h"
#include "match/player/PlayingData.h"
#include "match/relay/Reconnect.h"
#include "wire/RoomValues.h"

namespace {

// How far the board is, for clients that come later. Players report their own progress, but only the host may write these.
const RoomKey isContentSet("boardIsSet", RoomKey::Sender::host), isBegun(std::string(wire::relay::matchBegan), RoomKey::Sender::host);
bool IsTold(const RoomKey& step) { return !GameSetting::setting().IsOffline() && !Reconnect::IsAway() && step.Flag(); }

// Shorter than the match's own loading limit, and shorter still if only disconnected players are missing: they join when they are back.
double LongestWait(MapBuildingStatus status) {
    const bool isAnybodyBuilding = std::ranges::any_of(PlayingData::Ready(), [&](const PlayingData* player) {
        return player->m_photonplayer && !player->m_photonplayer->isAway && player->playingInfo().MapStatus() < std::int32_t(status);
    });
    return GameConfigData::timimg.timeout_arena_loading * (isAnybodyBuilding ? 0.6 : 0.3);
}

}  // namespace

void BlockGenaration::MapInit(BlockManager& board) {
    m_blockmg = &board;
    engine::Stop(loopgen);
    StopRoutines();
    loopgen = Run(Generate());
}

void BlockGenaration::Clear() {
    EventRenderManager::TakeAction::Finish();  // the others may have begun, and the action that plays refers to blocks
    m_blocks2D.clear();
    m_blocks.clear();
    owned.clear();
}

BlockObj* BlockGenaration::Gen(float x, float z) {
    owned.push_back(std::make_unique<BlockObj>(*m_blockmg, std::int32_t(m_blocks.size()), engine::Vec2{x, z}));
    m_blocks.push_back(owned.back().get());
    return m_blocks.back();
}

engine::Routine BlockGenaration::Generate() {
    const bool isMatch = !m_blockmg->isEditor;
    // Content that a host wrote before this build began is only read, also by a client that builds its board again.
    const bool isWritten = IsTold(isContentSet);
    waitsSince = engine::GameTime();
    UpdateMapstatus(MapBuildingStatus::block_generate);
    co_await engine::Seconds(0.25);
    co_await LayBlocks();
    co_await engine::Seconds(1);
    UpdateMapstatus(MapBuildingStatus::block_finish);
    while (IsWaitingFor(MapBuildingStatus::block_finish)) co_await engine::FrameEnd();
    if (isMatch) co_await WaitForContent(isWritten);
    co_await WaittingInitBlocksGrahpic();
    while (IsWaitingFor(MapBuildingStatus::env_finish)) co_await engine::FrameEnd();
    if (isMatch) co_await WaitForSetup();
    co_await engine::FrameEnd();
    if (m_onFinish) std::exchange(m_onFinish, {})();
}

// Rows from the middle to both sides, one position per frame.
engine::Routine BlockGenaration::LayBlocks() {
    Clear();
    const engine::Vec2 size = BlockManager::blockSize();
    const std::int32_t X = m_blockmg->X(), Y = m_blockmg->Y();
    for (std::int32_t h = 0; h < Y; ++h) {
        const float padLeft = -float(X) + size.x * float(1 + h) / 2;
        Blocks upper, lower;
        for (std::int32_t w = 0; w < X - h; ++w) {
            co_await engine::FrameEnd();
            const float x = padLeft + size.x * float(w), z = size.y * float(h);
            upper.push_back(Gen(x, z));
            if (h > 0) lower.push_back(Gen(x, -z));
        }
        if (!upper.empty()) m_blocks2D.push_back(std::move(upper));
        if (!lower.empty()) m_blocks2D.push_back(std::move(lower));
    }
}

// The current host decides what the blocks are and what lies on them, unless a previous host did.
engine::Routine BlockGenaration::WaitForContent(bool isWritten) {
    while (!IsAllPlayerStatus(MapBuildingStatus::setStyle, true)) {
        if (PlayingSetting::IsHost() && !Reconnect::IsAway()) {
            if (!isWritten) HostSetup(*m_blockmg).SetupStyle();
            isContentSet.Set(true);
            UpdateMapstatus(MapBuildingStatus::setStyle);
        } else {
            co_await engine::FrameEnd();
        }
    }
}

// The host sends the event that starts the turns.
engine::Routine BlockGenaration::WaitForSetup() {
    while (IsWaitingFor(MapBuildingStatus::finish)) {
        const PlayingData::Ptr me = PlayingData::player;
        const bool isWaiting = me && !Reconnect::IsAway() && me->playingInfo().MapStatus() < std::int32_t(MapBuildingStatus::finish),
                   isMissed = isWaiting && IsTold(isBegun),  // the others received it while this client was away
                   isMine = isWaiting && !isMissed && PlayingSetting::IsHost();
        if (isMine) EventRenderManager::RoomSetup::Call(*me);
        if (isMissed) EventRenderManager::RoomSetup::OnMissed();
        co_await engine::Seconds(isMine ? 0.2 : 0);  // the event is sent with the next flush
    }
}

engine::Routine BlockGenaration::WaittingInitBlocksGrahpic() {
    UpdateMapstatus(MapBuildingStatus::env_generate);
    co_await engine::Seconds(0.25);
    for (std::size_t i = 0; i < m_blocks.size(); ++i) {
        co_await engine::FrameEnd();
        m_blocks[i]->OnUpdate();
    }
    co_await engine::Seconds(0.1);
    UpdateMapstatus(MapBuildingStatus::env_finish);
}

void BlockGenaration::UpdateMapstatus(MapBuildingStatus status) {
    if (m_blockmg->isEditor) return;
    if (status == MapBuildingStatus::finish) isBegun.Set(true);
    for (const PlayingData::Ptr& player : PlayingData::players)
        if (player && player->isDominate()) player->playingInfo().Update({.mapStatus = std::int32_t(status)});
}

// A client outside the room doesn't know how far the others are.
bool BlockGenaration::IsAllPlayerStatus(MapBuildingStatus status, bool onlyhost) {
    return !Reconnect::IsAway() && std::ranges::none_of(PlayingData::Ready(), [&](const PlayingData* player) {
        return (!onlyhost || player->isHost()) && player->playingInfo().MapStatus() < std::int32_t(status);
    });
}
// Waits until all are that far, but not for ever: no player can keep the others from playing.
bool BlockGenaration::IsWaitingFor(MapBuildingStatus status) {
    if (Reconnect::IsAway()) waitsSince = engine::GameTime();
    if (IsAllPlayerStatus(status, false)) return false;
    const PlayingData* me = PlayingData::player.get();
    return !me || me->playingInfo().MapStatus() < std::int32_t(status) || engine::GameTime() - waitsSince < LongestWait(status);
}
