/*
 * Plays the music of a match and shows the box a card comes out of. Open builds the scene and Init
 * stops the menu music and starts the match's own. ChangeGameState rates the match with StateOf
 * and passes a worse rating on to Change, and EndSence brings the menu music back.
 */
#include "screens/hud/console/GameScene.h"

#include <utility>

#include "arena/Arena.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"
#include "foundation/time/Timmer.h"
#include "match/board/BlockAreaSystem.h"
#include "match/player/PlayingData.h"

void GameScene::Open() {
    engine::Node* made = engine::Instantiate(engine::Load<engine::Template>("Prefabs/Arena/GameScene"));
    if (!made) return;
    made->SetParent(Arena::Root());
    Instant = made->Get<GameScene>();
    Instant->Init();
}

void GameScene::Init() {
    isPlaying = true;
    Sound::Bgm().Stop();
    songtools->Play();
}

// Averages both shares. 0.8 and 0.6 give 0.7 and state 0, 0.5 and 0.5 give state 1, and 0.3 and
// 0.2 give 0.25 and state 2.
std::int32_t GameScene::StateOf(float board, float life) {
    const float x = (board + life) / 2;
    return x > 0.65f ? 0 : x > 0.3f ? 1 : 2;
}

void GameScene::ChangeGameState() {
    std::int32_t hearts = 0, players = 0;
    for (const PlayingData* player : PlayingData::Ready()) {
        hearts += player->stateData->Hp.RemainPoint();
        ++players;
    }
    const auto blocks = float(BlockAreaSystem::All().size()), allHearts = float(players * PlayingSetting::maxHp());
    // Avoids dividing by zero when there are no blocks or no ready players.
    if (blocks <= 0 || allHearts <= 0) return;
    const std::int32_t now = StateOf(float(BlockAreaSystem::GetBlockAvalible().size()) / blocks, float(hearts) / allHearts);
    // The state can only rise: after 2, an average back at 0.5 changes nothing.
    if (now <= gamestate) return;
    gamestate = now;
    Change(now);
}

float GameScene::OpenBoxReward(const BlockObj& block) {
    const std::string name = "box " + std::to_string(block.ID);
    if (GetNode()->FindChild(name)) return cardSeconds;  // several cards share a box
    engine::Node* box = Service::GameObj::Created(animBoxActionOpen.Get(), GetNode());
    box->name = name;
    box->SetLocalPosition({block.place.x, 0, block.place.y});  // where the block was
    box->SetActive(true);
    engine::DestroyAfter(box, boxSeconds);
    Service::Timmer::Wait(cardSeconds, box, [] { Sound::Play(Sound::Playlist().sfx_openBlockGetReward); });
    return cardSeconds;
}

// Bypasses gamestate, so part 0 can return here although the state never falls.
void GameScene::GameOver() { Change(0); }

void GameScene::EndSence() {
    // Removed may follow a direct call; only the first one restarts the menu music.
    if (!std::exchange(isPlaying, false)) return;
    if (songtools) songtools->Stop();
    Sound::Bgm().Play();
}

void GameScene::Change(std::int32_t part) {
    const auto parts = songtools->Parts();
    // A part that is missing or already playing is ignored, so the current one is not started
    // over.
    if (std::size_t(part) < parts.size() && songtools->currentSongPart.Get() != parts[std::size_t(part)])
        songtools->ChangeAlbum(parts[std::size_t(part)]);
}
