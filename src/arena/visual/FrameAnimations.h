// Flip books for sprites in the world, for sprites of an atlas and for pictures of the interface.
#pragma once
#include "arena/visual/FrameAnimation.h"

// Supplies the pictures for the flip books, while FrameAnimation keeps the time and the index. Its
// Step asks Count first and does nothing at 0, then takes Target, or the component on its own node
// if that is null, and passes it to Show. The index given to Show is below Count, so the lists are
// read without a check of their own.
class SpriteAnimation_ : public FrameAnimation<engine::FlatSprite> {
public:
    engine::OptionalRef<engine::FlatSprite> SpriteRenderer_;
    std::vector<engine::Asset<engine::Texture>> spr;
    FIELDS_AFTER(FrameAnimation<engine::FlatSprite>, SpriteRenderer_, spr);

protected:
    engine::Ref<engine::FlatSprite> Target() const override { return SpriteRenderer_; }
    std::size_t Count() const override { return spr.size(); }
    void Show(engine::FlatSprite& shown, std::size_t i) override { shown.texture = spr[i]; }
};

// Shows sprites on an interface image. The size is taken after the sprite is set, since it depends
// on the new picture.
class SpriteNgui2DAnimation_ : public FrameAnimation<engine::Image> {
public:
    engine::OptionalRef<engine::Image> SpriteRenderer_;
    std::vector<engine::Asset<engine::Sprite>> spr;
    bool NotMakePixelPerfect = false;  // else it takes the size of each picture
    FIELDS_AFTER(FrameAnimation<engine::Image>, SpriteRenderer_, spr, NotMakePixelPerfect);

protected:
    engine::Ref<engine::Image> Target() const override { return SpriteRenderer_; }
    std::size_t Count() const override { return spr.size(); }
    void Show(engine::Image& shown, std::size_t i) override {
        shown.sprite = spr[i];
        if (!NotMakePixelPerfect) shown.UseNativeSize();
    }
};

// Sets whole textures instead of sprites and leaves the size of the image as it is.
class UITextureAnimation_ : public FrameAnimation<engine::Image> {
public:
    engine::OptionalRef<engine::Image> uitexture;
    std::vector<engine::Asset<engine::Texture>> textures;
    FIELDS_AFTER(FrameAnimation<engine::Image>, uitexture, textures);

protected:
    engine::Ref<engine::Image> Target() const override { return uitexture; }
    std::size_t Count() const override { return textures.size(); }
    void Show(engine::Image& shown, std::size_t i) override { shown.texture = textures[i]; }
};
