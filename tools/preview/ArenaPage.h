// Four heroes on a board, without rules: tap a block, and the chosen one walks, leaps or acts there. The camera is that of a
// match.
#pragma once
#include "arena/figure/CharacterFigure.h"
#include "engine/widgets/Label.h"
#include "preview/Board.h"

namespace preview {

class ArenaPage : public Behaviour {
public:
    static void Open();

    void Wake() override;
    void Start() override;
    void Step() override;
    std::vector<Ref<CharacterFigure>> heroes;

    FIELDS_AFTER(Behaviour);

private:
    struct Way {
        const char* name;
        void (ArenaPage::*use)(const Board::Place&);  // at a block
    };
    Label* AddButton(std::size_t index, std::size_t count, const std::string& caption, std::function<void()> click);
    void Choose(std::size_t hero);
    void Go(const Board::Place&, CharacterFigure::Move);
    void Walk(const Board::Place& to) { Go(to, {.speed = 3, .height = 1}); }
    void Leap(const Board::Place& to) { Go(to, {.speed = 1, .height = 5, .isJump = true}); }
    void Warp(const Board::Place& to) { Go(to, {.speed = 0, .height = 0}); }
    void UseAction(const Board::Place&);

    std::unique_ptr<Board> board;
    std::vector<Board::Place> places;
    std::size_t chosen = 0, action = 0;
    Ref<Label> actionName;
    void (ArenaPage::*way)(const Board::Place&) = &ArenaPage::Walk;
};

}  // namespace preview
