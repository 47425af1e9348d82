// Flip books for what stands in the world, for sprites of an atlas and for pictures of the interface.
#pragma once
#include "arena/visual/FrameAnimation.h"

class SpriteAnimation_ : public FrameAnimation<engine::FlatSprite> {
public:
    std::vector<engine::Asset<engine::Texture>> spr;
    FIELDS_AFTER(FrameAnimation<engine::FlatSprite>, spr);

protected:
    std::size_t Count() const override { return spr.size(); }
    void Show(engine::FlatSprite& shown, std::size_t i) override { shown.texture = spr[i]; }
};

class SpriteNgui2DAnimation_ : public FrameAnimation<engine::Image> {
public:
    std::vector<engine::Asset<engine::Sprite>> spr;
    bool NotMakePixelPerfect = false;  // else it takes the size of each picture
    FIELDS_AFTER(FrameAnimation<engine::Image>, spr, NotMakePixelPerfect);

protected:
    std::size_t Count() const override { return spr.size(); }
    void Show(engine::Image& shown, std::size_t i) override {
        shown.sprite = spr[i];
        if (!NotMakePixelPerfect) shown.UseNativeSize();
    }
};

class UITextureAnimation_ : public FrameAnimation<engine::Image> {
public:
    std::vector<engine::Asset<engine::Texture>> textures;
    FIELDS_AFTER(FrameAnimation<engine::Image>, textures);

protected:
    std::size_t Count() const override { return textures.size(); }
    void Show(engine::Image& shown, std::size_t i) override { shown.texture = textures[i]; }
};
