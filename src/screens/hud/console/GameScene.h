// The music of a match, which grows tenser as the board shrinks and hearts are lost, and never calms down again; and the box that
// presents a card that was dug up.
#pragma once
#include "foundation/sound/SongTools.h"

class BlockObj;

class GameScene : public engine::Behaviour {
public:
    static inline engine::Ref<GameScene> Instant;  // of the present match
    static void Open();

    engine::Ref<SongTools> songtools;  // its first three parts: calm, tense, final

    engine::Ref<engine::Node> animBoxActionOpen;  // a box that opens by itself
    float boxSeconds = 1.8f, cardSeconds = 1.3f;  // how long the box is shown, and when its card appears

    void ChangeGameState();  // a turn begins
    float OpenBoxReward(const BlockObj&);  // returns the seconds until the card can be seen
    void GameOver();
    void EndSence();         // the music of the menu comes back

    // 0 to 2. `board`: the share of blocks that are still there; `life`: the share of the players' hearts that are left.
    static std::int32_t StateOf(float board, float life);

    void Removed() override { EndSence(); }
    FIELDS_AFTER(engine::Behaviour, songtools, animBoxActionOpen, boxSeconds, cardSeconds);

private:
    void Init();  // instead of the music of the menu
    void Change(std::int32_t part);
    std::int32_t gamestate = 0;
    bool isPlaying = false;
};
