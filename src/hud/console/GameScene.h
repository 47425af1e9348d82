// The music of a match. It grows tenser as the board shrinks and hearts are lost, and never calms down again.
#pragma once
#include "foundation/sound/SongTools.h"

class GameScene : public engine::Behaviour {
public:
    static inline engine::Ref<GameScene> Instant;  // of the present match
    static void Open();

    engine::Ref<SongTools> songtools;  // its first three parts: calm, tense, final

    void ChangeGameState();  // a turn begins
    void GameOver();
    void EndSence();         // and that of the menu comes back

    // 0 to 2. The board: blocks that still hold, of all; hearts: those left, of all that the players began with.
    static std::int32_t StateOf(float board, float life);

    void Removed() override { EndSence(); }
    FIELDS_AFTER(engine::Behaviour, songtools);

private:
    void Init();  // instead of the music of the menu
    void Change(std::int32_t part);
    std::int32_t gamestate = 0;
    bool isPlaying = false;
};
