// Makes a button a toy: its piece sinks when pressed and springs back, grows a little under the pointer, gets a ring with
// the keyboard's focus and turns grey when it can't be pressed. What lies in `face` moves along.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"

namespace engine {

class ButtonFeel : public Behaviour {
public:
    Ref<Piece> piece;          // none: the one of this node
    Ref<Node> face;            // moves with the face of the piece
    Ref<Node> busy;            // shown instead of `face` while isBusy
    bool isBusy = false;       // waiting for an answer: takes no press
    Asset<Paint> disabledPaint;
    float hoverScale = 1.03f;
    float leftOver = 4;        // of the side, when fully pressed

    void Start() override;
    void Step() override;
    FIELDS_AFTER(Behaviour, piece, face, busy, isBusy, disabledPaint, hoverScale, leftOver);

private:
    void ApplyPaint(bool isGrey);
    Asset<Paint> paint;
    Vec3 facePlace;
    float sink = 0, grown = 0, sheen = 0, ring = 0;
    bool isGrey = false, isFocused = false;
};

}  // namespace engine
