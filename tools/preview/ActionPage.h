// Actions as a match plays them: choose one, who uses it, and tap a block. Beside the board stands what was decided, and
// what came of it. Change a number in the tables, save, and play again.
#pragma once
#include "engine/widgets/Label.h"
#include "match/board/BlockObj.h"

struct ActionData;
class PlayingData;

namespace preview {

class ActionPage : public engine::Behaviour {
public:
    static void Open(const std::string& actionID);  // the first of all when it is empty; a given one plays by itself
    static void Gather();                           // everybody on open ground, left of what is written

    void Start() override;
    void Step() override;
    void Removed() override;
    FIELDS_AFTER(engine::Behaviour);

private:
    void AddButton(float x, float width, const std::string& caption, std::function<void()> click);
    void Choose(std::int32_t step);
    void ChooseActor(std::int32_t step);
    void Play();
    void Tell();
    void Approach();
    BlockObj* Usual() const;   // somebody to aim at
    BlockObj* Tapped() const;

    std::string wish;
    std::int32_t action = 0, actor = 0;
    engine::Ref<BlockObj> target;
    engine::Ref<engine::Label> title, text;
    std::string calculated;
    Service::Formula event;
    bool isReady = false;
};

}  // namespace preview
