// Makes a button a toy: its piece sinks when pressed and springs back, grows a little under the pointer, gets a ring with
// the keyboard's focus and turns grey when it can't be pressed.
//
//     <Piece name="ok" paint="leaf" size="400 124" side="13">
//       <Button/> <ButtonFeel inked="caption" disabledPaint="slate"/>
//       <Widget name="face"><Label name="caption" text="Yes"/></Widget>
//     </Piece>
//
// `face` covers the face of the piece and moves along. What is inked takes the colours of the paint, now and whenever the
// piece gets another one.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"

namespace engine {

class ButtonFeel : public Behaviour {
public:
    OptionalRef<Piece> piece;          // none: the one of this node
    OptionalRef<Widget> face;
    std::vector<Ref<Widget>> inked;
    std::vector<Ref<Widget>> dimmed;  // pictures that fade while it can't be pressed
    OptionalRef<Node> busy;            // shown instead of the face while the button is busy
    Asset<Paint> disabledPaint;
    float hoverScale = 1.03f;

    void Wake() override;
    void Step() override;
    FIELDS_AFTER(Behaviour, piece, face, inked, dimmed, busy, disabledPaint, hoverScale);

private:
    void Ink();
    void SetGrey(bool);
    void PlaceFace();
    void Grow(bool isOver, float seconds);

    Asset<Paint> paint;        // while it can be pressed
    const Paint* inkedWith = nullptr;
    Color ringColor;
    Vec3 ownScale, shownScale;
    float sink = 0, grown = 0, sheen = 0, ring = 0, ringGap = 0;
    bool isGrey = false, isFocused = false;
};

}  // namespace engine
