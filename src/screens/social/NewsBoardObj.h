// One item of the news: its picture and its subject. It can be tapped if it links to something.
#pragma once
#include <memory>

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

struct NewsData;

class NewsBoardObj : public engine::Behaviour {
public:
    std::int32_t maxWidth = 560;  // of the picture
    engine::Vec2 sceneSize;       // where scenes have more room than pictures
    engine::Ref<engine::Image> ui_imgIcon;
    engine::Ref<engine::Widget> ground;  // behind it
    engine::Asset<engine::Texture> defaultIcon;
    engine::Ref<engine::Label> ui_textHeader;
    engine::Ref<engine::Button> ui_button;
    engine::OptionalRef<engine::Node> t_loading, arrow, gift;

    using OnClick = std::function<void(NewsBoardObj&)>;
    void Init(const NewsData&, OnClick);
    void OnSelectMe();
    const NewsData& newsData() const { return *news; }
    FIELDS_AFTER(engine::Behaviour, maxWidth, sceneSize, ui_imgIcon, ground, defaultIcon, ui_textHeader, ui_button, t_loading, arrow, gift);
    CALLS(OnSelectMe);

private:
    std::unique_ptr<engine::Texture> scene;  // a still of it
    const NewsData* news = nullptr;
    OnClick onClick;
};
