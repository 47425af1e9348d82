// The stage of a match: its camera, the view around the island, the pool of effects, and what actions look like.
#pragma once
#include "arena/action/RainObj.h"
#include "match/view/Stage.h"

// Gives a match its visible side behind the Stage interface, so that match code can ask for an
// intro, a combat, a shot or rain without naming the classes that draw them. StartArena makes one
// and hands it to MatchView, which holds it as its stage. Work that takes time takes a callback,
// such as Done, through which the caller learns that it may go on. The one field declared here is
// the current rain.
class ArenaStage : public Stage {
public:
    void Open() override;
    void PlayIntro(const std::string& introID, Done finished) override;
    void FirstTurn() override;
    void Stop() override;
    void Close() override;

    void CalCombat(PlayingData&, ActionData&, BlockObj& target, const Service::Formula& event) override;
    void PlayCombat(PlayingData&, const Service::Formula& event, Done goOn) override;
    void FinishCombat(Done goOn) override;
    void StopCombat() override;
    bool IsCombat() const override;
    void ShowDeath(BlockObj* at) override;

    void ShowAction(const ActionShow&, Done finished) override;
    float WaitingTime(const std::string& model) const override;
    void DrawEffect(std::string_view effect, BlockObj&, float seconds) override;
    void DrawEffectOn(std::string_view effect, PlayingData&, float seconds) override;
    void Shoot(std::string_view effect, BlockObj& from, BlockObj& to, Done landed, bool isMute) override;
    void Carry(std::string_view effect, engine::Texture* picture, BlockObj& from, BlockObj& to) override;
    void Hop(std::string_view effect, const PlayingData& maker, BlockObj& from, BlockObj& to, Done landed) override;
    void StartRain(const std::string& model) override;
    void StopRain() override;
    // `landed` is handed a block, so one function can serve the whole list of targets, while
    // `finished` stands for the barrage as a whole.
    void Barrage(const std::string& model, const std::vector<BlockObj*>& targets, std::function<void(BlockObj&)> landed,
                 Done finished) override;
    void SheckCamera() override;
    void PlaySound(std::string_view sound) override;

private:
    engine::Ref<RainObj> rain;  // set while it rains
};
