// A flip book: steps through pictures on a sprite or an image, of its own node or of another one.
//
//     <SpriteAnimation_ spr="ui/effects/spark ui/glow" speed="10" loop="false" onEndAnimation="Close"/>
#pragma once
#include "engine/CallList.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/draw/FlatSprite.h"
#include "engine/widgets/Image.h"

template <class Shown> class FrameAnimation : public engine::Behaviour {
public:
    float speed = 1;  // pictures a second
    bool loop = false, onceDestory = false;  // onceDestory: destroys its node after the last picture
    engine::CallList onEndAnimation;

    void PlayStart() {
        play = true;
        index = 0;
        runtime = 0;
    }
    void Step() override {
        if (!play || Count() == 0) return;
        Shown* shown = Target() ? Target().Get() : GetNode()->template Get<Shown>();
        if (!shown) return;
        if (runtime < 1) {
            runtime += speed * engine::GameStep();
            return;
        }
        runtime = 0;
        if (index < Count()) return Show(*shown, index++);
        play = loop;
        index = loop ? 0 : Count() - 1;
        Show(*shown, index++);
        onEndAnimation.Run({.node = GetNode()});
        if (onceDestory) engine::Destroy(GetNode());
    }

    FIELDS_AFTER(engine::Behaviour, speed, loop, onceDestory, onEndAnimation);
    CALLS(PlayStart);

protected:
    virtual engine::Ref<Shown> Target() const = 0;  // none: its own node's
    virtual std::size_t Count() const = 0;
    virtual void Show(Shown&, std::size_t picture) = 0;

private:
    bool play = true;
    std::size_t index = 0;
    float runtime = 0;
};
