// The content of a popup, and the callbacks of its buttons. Empty parts are left out.
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/Asset.h"
#include "engine/draw/Texture.h"
#include "engine/widgets/Widget.h"
#include "gamedata/reward/GameReward.h"

ENUM(PopupType, Message, Reward, Confirm, Notification, LargeImage, Information, Debuging, RewardGacha, PurchaseChampion, RentChampion)

struct PopupContent {
    // One card of a reward popup.
    struct Reward {
        std::string Name;
        std::string Amount;  // as written: "x20"; empty for heroes and costumes
        engine::Asset<engine::Texture> Icon;
        std::int32_t Rarity = 0;  // 0 Common to 3 Epic

        static Reward Of(const GameReward::RewardData&);
    };
    // Shown inside an information bubble instead of a text.
    struct WidgetGraphic {
        engine::OptionalRef<engine::Widget> widget;  // the content of the bubble
        engine::OptionalRef<engine::Node> t_rootwidget;
        FIELDS(widget, t_rootwidget);
    };

    PopupType Type = PopupType::Message;
    std::string ID;
    std::string Header;
    std::string Message;
    std::optional<std::int32_t> Count;
    engine::Asset<engine::Texture> Icon;
    std::string ButtonText;  // empty: "ok" in the player's language
    std::string OptionText;  // of the third button, which exists if Option is set
    engine::Asset<engine::Texture> ButtonIcon;
    std::function<void()> Confirm, Close;
    bool isConfirmable = true;  // false: the button shows the price, but can't be pressed
    bool isLoss = false;  // confirming loses something: the button's look is a warning
    std::function<void(const std::string&)> Option;
    float timetoClose = 2.5f;  // for notifications; 0: a bubble stays open
    engine::Ref<engine::Node> targetTransform;  // what a bubble points at
    engine::Side anchorSide = engine::Side::Center;
    bool isIgnoreBG = false;  // a bubble without its background
    std::vector<Reward> rewards;
    std::map<std::string, engine::Color> ParagraphColors;  // colours of words in the message
    WidgetGraphic widgetGraphic;
};
