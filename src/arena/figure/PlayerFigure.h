// Shows a player's character on the board: passes the requests of the rules on to its figure.
#pragma once
#include "arena/figure/CharacterFigure.h"
#include "match/view/CharacterLook.h"

class CharacterObj;

class PlayerFigure : public CharacterLook {
public:
    explicit PlayerFigure(PlayingData&);
    ~PlayerFigure() override;  // destroys the figure too

    void Stand(BlockObj&) override;
    void FocusDir(BlockObj&) override;
    void Run(const Move&, Done onArrived) override;
    void StopRun() override;
    void TakeAction(std::int32_t animState, const std::string& weapon, BlockObj& target, Done onTake) override;
    void TakeActionFinish() override;
    void Anim(std::int32_t animState) override;
    void WaitForCue(std::int32_t animState, const std::string& cue, Done then) override;
    void Hit(bool isDamage) override;
    void Show(Sight) override;
    void SetTurn(bool isActive) override;
    void Dead(const std::string& finishHimID, Done onFinished) override;
    void AddProp(const std::string& model, const std::string& id) override;
    void DesProp(const std::string& id) override;
    void PushToObject(bool isInside) override;

    static CharacterFigure* FigureOf(const CharacterObj*);  // none without a character or figure

private:
    engine::Ref<PlayingData> player;
    engine::Ref<CharacterFigure> figure;  // none for a hero without an avatar, and after the scene is gone
    bool isOnBoard = false;
};
