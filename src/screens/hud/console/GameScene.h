// The music of a match, which grows tenser as the board shrinks and hearts are lost, and never calms down again; and the box
// in which a card lies that was dug up.
#pragma once
#include "foundation/sound/SongTools.h"

class BlockObj;

class GameScene : public engine::Behaviour {
public:
    static inline engine::Ref<GameScene> Instant;  // of the present match
    static void Open();

    engine::Ref<SongTools> songtools;  // its first three parts: calm, tense, final

    engine::Ref<engine::Node> animBoxActionOpen;  // a box that opens by itself
    float boxSeconds = 1.8f, cardSeconds = 1.3f;  // it is there for so long, and shows its card after so long

    void ChangeGameState();  // a turn begins
    float OpenBoxReward(const BlockObj&);  // the seconds until the card can be seen
    void GameOver();
    void EndSence();         // and that of the menu comes back

    // 0 to 2. The board: blocks that still hold, of all; hearts: those left, of all that the players began with.
    static std::int32_t StateOf(float board, float life);

    void Removed() override { EndSence(); }
    FIELDS_AFTER(engine::Behaviour, songtools, animBoxActionOpen, boxSeconds, cardSeconds);

private:
    void Init();  // instead of the music of the menu
    void Change(std::int32_t part);
    std::int32_t gamestate = 0;
    bool isPlaying = false;
};
