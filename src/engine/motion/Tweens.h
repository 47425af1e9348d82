// The kinds of tweens. Places, angles in degrees and scales are relative to the parent.
#pragma once
#include "engine/Node.h"
#include "engine/motion/Tween.h"

namespace engine {

class TweenPosition : public Tween {
public:
    Vec3 from, to;
    FIELDS_AFTER(Tween, from, to);

protected:
    void Show(float share) override;
};

// Each angle by itself, so 360 to 300 turns back by 60.
class TweenRotation : public Tween {
public:
    Vec3 from, to;
    FIELDS_AFTER(Tween, from, to);

protected:
    void Show(float share) override;
};

class TweenScale : public Tween {
public:
    Vec3 from{1, 1, 1}, to{1, 1, 1};
    FIELDS_AFTER(Tween, from, to);

protected:
    void Show(float share) override;
};

class TweenAlpha : public Tween {
public:
    float from = 1, to = 1;
    FIELDS_AFTER(Tween, from, to);

protected:
    void Show(float share) override;
};

class TweenColor : public Tween {
public:
    Color from, to;
    FIELDS_AFTER(Tween, from, to);

protected:
    void Show(float share) override;
};

class TweenSize : public Tween {
public:
    Vec2 from, to;
    FIELDS_AFTER(Tween, from, to);

protected:
    void Show(float share) override;
};

// From the node's place in the world at the beginning of the tween to the place of another node.
class TweenPlace : public Tween {
public:
    OptionalRef<Node> to;
    FIELDS_AFTER(Tween, to);

protected:
    void Begin() override;
    void Show(float share) override;

private:
    Vec3 position, scale;
    Quat rotation;
};

}  // namespace engine
