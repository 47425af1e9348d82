// Asks on the board for confirmation of a walk or an action: marks the chosen block, what the action will hit and the path that it
// flies, and shows a bubble with yes and no.
//
// There is one question at a time: a new one first answers the old one with no. An answer closes the question and then runs its
// callback. A tap beside the bubble makes it hop; a double tap, or the second mouse button, means no.
#pragma once
#include <optional>

#include "foundation/tools/DoubleClick.h"
#include "match/board/BlockObj.h"
#include "match/view/BlockLook.h"
#include "ui/overlays/UI3DInterface.h"

class ConfirmTakeAction : public engine::Behaviour {
public:
    static inline engine::Ref<ConfirmTakeAction> instance;

    static void OnOpenTakeWalkChoice(BlockObj&);
    static void OnOpenTakeActionChoice(BlockObj&, bool isOnlyOne);  // with the action that the console has selected
    static void OnOpenPingBlock(BlockObj&);             // to show it to the others, to pin it, to read about it
    static void OnOpenCustomSelectBlock(BlockObj&, blockstatus, engine::Texture* icon, std::function<void()> yes, std::function<void()> no);
    static void OnGuildOnly(BlockObj&, float seconds);  // shows the path on which somebody is carried, without a question
    static void Clear(const std::vector<blockstatus>& ignored = {});

    engine::Ref<engine::Node> dot;  // one of the dots that show the path
    std::int32_t dots = 12;
    float linehight = 2.2f;

    void OnYes() { Answer("yes"); }
    void OnNo() { Answer("no"); }
    void OnClose();
    bool IsAbout(const BlockObj&) const;  // this block, or one that would be struck
    bool IsPing() const {
        return choice.status == blockstatus::ping || choice.status == blockstatus::deadping;
    }  // stays when the turn ends

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, dot, dots, linehight);

private:
    struct Choice {
        blockstatus status{};
        Blocks marked;
        engine::Texture* icon = nullptr;
        bool isLine = false;
        std::function<void()> yes, no, pin, view;
    };
    static ConfirmTakeAction* Created(BlockObj&);
    static ConfirmTakeAction* Open(BlockObj&);
    void InitChoice(Choice);
    void Answer(std::string_view choice);
    void SetupLine();
    void HopAfterTap(float moved);
    static engine::Vec3 ParametricPos(float t, float height, engine::Vec3 from, engine::Vec3 to);

    engine::Ref<BlockObj> thisblock;
    Choice choice;
    engine::Ref<UI3DInterface> confirm_popup;
    Service::Tools::DoubleClick doubleClick;
    std::optional<engine::Vec2> pressedAt;  // since the question opened
};
