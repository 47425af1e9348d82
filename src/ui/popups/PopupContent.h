// What a popup shows, and what happens after its buttons. Whatever stays empty is left out.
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
        engine::OptionalRef<engine::Widget> widget;  // what the bubble frames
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
    std::string OptionText;  // of the third button, which is there when Option is set
    engine::Asset<engine::Texture> ButtonIcon;
    std::function<void()> Confirm, Close;
    bool isConfirmable = true;  // false: he sees what it costs, and can't press it
    bool isLoss = false;  // who says yes loses something: the button warns him
    std::function<void(const std::string&)> Option;
    float timetoClose = 2.5f;  // of a notification; a bubble stays when it is 0
    engine::Ref<engine::Node> targetTransform;  // what a bubble points at
    engine::Side anchorSide = engine::Side::Center;
    bool isIgnoreBG = false;  // a bubble without its background
    std::vector<Reward> rewards;
    std::map<std::string, engine::Color> ParagraphColors;  // words of the message
    WidgetGraphic widgetGraphic;
};
