// Shows an environment on its block: a stone, a trap, the flag.
#pragma once
#include "arena/block/EnvironmentParts.h"
#include "match/view/BlockLook.h"

class EnvironmentObj;

class EnvironmentFigure : public EnvironmentLook {
public:
    explicit EnvironmentFigure(EnvironmentObj&);
    ~EnvironmentFigure() override;

    engine::Node* GetNode() const { return parts ? parts->GetNode() : nullptr; }

    void Turn(float degrees) override;
    void ShowBody(bool isShown) override;
    void ShowDuration(std::int32_t turns, bool isOnlyForMaker) override;
    void Play(std::string_view clip, std::function<void()> done) override;
    void Des(bool isSilent, bool isRevealed) override;

private:
    EnvironmentObj& environment;
    engine::Ref<EnvironmentParts> parts;  // none without a template
    engine::Ref<engine::Node> text;
};
