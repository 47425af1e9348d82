// Whatever the player gains appears where it was found and flies to its place on the console. It counts when it lands: once, and at
// the latest when the console is hidden or closed.
//
//     keeper->OnKeepEnergy(3, block);
//     keeper->OnKeep(KeepType::action, icon, block, [this] { ... });
#pragma once
#include "gamedata/match/ActionData.h"
#include "screens/hud/console/ConsoleKeeperObj.h"

class BlockObj;

class ConsoleKeeper : public engine::Behaviour {
public:
    ENUM_IN_CLASS(KeepType, hp, energy, rampage, flag, action)

    struct KeepData {
        KeepType keepType{};
        engine::Ref<engine::Node> tPosition;  // where it belongs
        engine::Asset<engine::Texture> img;   // unless the gain has a picture of its own
        FIELDS(keepType, tPosition, img);
    };
    engine::Ref<ConsoleKeeperObj> pKeep;
    std::vector<KeepData> KeepDatas;
    float wiatingloop = 0.3f;  // seconds between things that come together
    bool isGlobalRush = true;  // a tap anywhere hurries them

    using Done = std::function<void()>;
    void OnKeepEnergy(std::int32_t points, const BlockObj* from);  // from none: the player's own block
    void OnKeepAction(ActionData&, const BlockObj* from, Done kept);
    void OnKeep(KeepType, engine::Texture* picture, const BlockObj* from, engine::Node* to, Done landed,
                float delay = 0);  // to none: where its kind belongs

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, pKeep, KeepDatas, wiatingloop, isGlobalRush);

private:
    engine::Vec3 FindPosition(const BlockObj* from) const;
    void OnRush();

    std::vector<engine::Ref<ConsoleKeeperObj>> ConsoleKeeperObjs;  // in flight
};
