// Actions as in a match: choose an action and a hero, then tap a block. The event and its results are listed beside the
// board. Change a number in the tables, save, and play again.
#pragma once
#include "engine/widgets/Label.h"
#include "match/board/BlockObj.h"

struct ActionData;
class PlayingData;

namespace preview {

class ActionPage : public engine::Behaviour {
public:
    static void Open(const std::string& actionID);  // empty: the last one chosen, or the first; a given one is played at once
    static void Gather();                           // moves everybody to open ground, left of the text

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
    BlockObj* Usual() const;   // the default target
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
