// Scrolling textures, for images of the interface and for materials.
#pragma once
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Image.h"

class runMovingTexture : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Image> _texture;  // none: that of its node
    float Xins = 0, Yins = 0;                     // speed, in pictures a second

    void Step() override {
        engine::Image* image = _texture ? _texture.Get() : GetNode()->Get<engine::Image>();
        if (!image) return;
        const auto on = [](float& sum, float by) {
            sum += by * engine::GameStep();
            if (sum > 1) sum -= 1;
            return sum;
        };
        image->uv.x = on(xsum, Xins);
        image->uv.y = on(ysum, Yins);
    }

    FIELDS_AFTER(engine::Behaviour, _texture, Xins, Yins);

private:
    float xsum = 0.5f, ysum = 0.5f;
};

class MatreralMoveSet_ : public engine::Behaviour {
public:
    ENUM_IN_CLASS(MoveMatType, x, y)

    MoveMatType MoveMatType_{};
    float speed = 2;
    bool move = true, isRandom = false, isRandomOffset = false, isOnce = false;
    std::vector<float> speeds;  // random speeds are between minus the first and the second
    engine::Vec2 offsetcustom;
    std::string OffsetKey;      // of the material; empty: its main picture

    void Set(float x, float y) {
        if (auto* renderer = GetNode()->Get<engine::MeshRenderer>())
            renderer->GetOwnMaterial()->SetOffset(OffsetKey.empty() ? "_MainTex" : OffsetKey, {x, y});
    }
    void Start() override {
        if (isRandom) speed = speeds.size() == 2 ? engine::RandomReal(-speeds[0], speeds[1]) : engine::RandomReal(-speed, speed);
        if (isRandomOffset) offsetcustom = {engine::RandomReal(0, 1), engine::RandomReal(0, 1)};
    }
    void Step() override {
        if (!move) return;
        offset += engine::GameStep() * speed;
        if (offset >= 1) offset -= 1;
        const bool isAcross = MoveMatType_ == MoveMatType::x;
        Set(offsetcustom.x + (isAcross ? offset : 0), offsetcustom.y + (isAcross ? 0 : offset));
        move = !isOnce;
    }

    FIELDS_AFTER(engine::Behaviour, MoveMatType_, speed, move, isRandom, isRandomOffset, isOnce, speeds, offsetcustom, OffsetKey);

private:
    float offset = 0;
};

// Sets how far a material has dissolved; clips may animate it.
class MatreralMoveSet_Dissolve : public engine::Behaviour {
public:
    engine::Asset<engine::Material> mat;  // none: that of its own node only
    float test = 0;
    void Step() override {
        auto* renderer = GetNode()->Get<engine::MeshRenderer>();
        engine::Material* shown = mat ? mat.Get() : renderer ? renderer->GetOwnMaterial() : nullptr;
        if (shown) shown->SetFloat("_DissolveAmount", test);
    }
    FIELDS_AFTER(engine::Behaviour, mat, test);
};
