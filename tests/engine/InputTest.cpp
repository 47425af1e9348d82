/*
 * Feeds input events into a queue and checks what the queries answer after each sample. Pushed
 * events stay unseen until SampleInput() takes them in; presses and releases then last for one
 * sample, while held keys persist.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"

namespace {

using namespace engine;
using Kind = InputEvent::Kind;

// Input state is global, so it is cleared on both sides of each test.
struct Hands : testing::Test {
    Hands() { ResetInput(); }
    ~Hands() override { ResetInput(); }
};

TEST_F(Hands, APressAndReleaseWithinOneFrameAreBothSeen) {
    PushInput({.kind = Kind::pointerPressed, .position = {3, 4}, .button = PointerButton::secondary});
    PushInput({.kind = Kind::pointerReleased, .position = {5, 4}, .button = PointerButton::secondary});
    EXPECT_FALSE(IsPointerPressed(PointerButton::secondary)) << "not before the next frame";
    SampleInput();
    EXPECT_TRUE(IsPointerPressed(PointerButton::secondary));
    EXPECT_TRUE(IsPointerReleased(PointerButton::secondary));
    // The release came last, so the button is not held, though both edges are seen.
    EXPECT_FALSE(IsPointerHeld(PointerButton::secondary));
    EXPECT_EQ(GetPointer(), (Vec2{5, 4}));
    SampleInput();
    EXPECT_FALSE(IsPointerPressed(PointerButton::secondary) || IsPointerReleased(PointerButton::secondary));
}

TEST_F(Hands, TheFirstFingerIsThePrimaryButtonAndOthersAreOnlyTouches) {
    PushInput({.kind = Kind::touched, .position = {10, 10}, .finger = 7});
    PushInput({.kind = Kind::touched, .position = {50, 50}, .finger = 8});
    SampleInput();
    EXPECT_TRUE(IsPointerPressed());
    EXPECT_FALSE(IsPointerHovering());
    ASSERT_EQ(GetTouches().size(), 2u);

    PushInput({.kind = Kind::touchMoved, .position = {60, 50}, .finger = 8});
    PushInput({.kind = Kind::touchEnded, .position = {12, 10}, .finger = 7});
    SampleInput();
    EXPECT_TRUE(IsPointerReleased());
    EXPECT_EQ(GetPointer(), (Vec2{12, 10}));
    // Finger 7 has ended but keeps its place for this sample, so finger 8 is still at index 1; it
    // went from 50 to 60.
    EXPECT_EQ(GetTouches()[1].move, (Vec2{10, 0}));

    PushInput({.kind = Kind::touchEnded, .position = {60, 50}, .finger = 8});
    SampleInput();
    EXPECT_FALSE(IsPointerReleased()) << "the second finger was no button";
    // An ended touch is dropped one sample after the one that reports its end.
    SampleInput();
    EXPECT_TRUE(GetTouches().empty());
}

TEST_F(Hands, KeysAreHeldUntilTheyAreReleased) {
    PushInput({.kind = Kind::keyPressed, .key = Key::w});
    SampleInput();
    EXPECT_TRUE(IsKeyPressed(Key::w) && IsKeyHeld(Key::w));
    SampleInput();
    EXPECT_TRUE(!IsKeyPressed(Key::w) && IsKeyHeld(Key::w));
    PushInput({.kind = Kind::keyReleased, .key = Key::w});
    SampleInput();
    EXPECT_FALSE(IsKeyHeld(Key::w));
}

}  // namespace
