// Shows an environment on its block: a stone, a trap, the flag.
#pragma once
#include "arena/block/EnvironmentParts.h"
#include "match/view/BlockLook.h"

class AvatarObj;
class EnvironmentObj;

class EnvironmentFigure : public EnvironmentLook {
public:
    explicit EnvironmentFigure(EnvironmentObj&);
    ~EnvironmentFigure() override;

    engine::Node* GetNode() const { return parts ? parts->GetNode() : nullptr; }
    engine::MeshRenderer* Ground() const { return parts ? parts->ground.Get() : nullptr; }
    engine::Node* Muzzle() const;  // where its shots start; none when it has no barrel

    void Turn(float degrees) override;
    void ShowBody(bool isShown) override;
    void ShowDuration(std::int32_t turns, bool isOnlyForMaker) override;
    void ShowPart(std::string_view part, bool isShown) override;
    void CarryFigures(std::string_view part) override;
    void StepIn(PlayingData&, bool isIn) override;
    void Mute() override { isMute = true; }
    void Play(std::string_view clip, std::function<void()> done) override;
    void StopPlay() override;
    void FocusDir(BlockObj&) override;
    void ShowCopy(PlayingData&, bool isGhost, bool isLeaping) override;
    void Act(std::int32_t animState) override;
    void Update() override;
    void Des(bool isSilent, bool isRevealed) override;

private:
    void PlaceDuration();
    engine::Node* Turning() const;  // the part that turns towards targets, else the whole object

    EnvironmentObj& environment;
    engine::Ref<EnvironmentParts> parts;  // none without a template
    engine::Ref<engine::Node> text;
    bool isMute = false, isSprung = false;
    engine::Ref<AvatarObj> copy;
};
