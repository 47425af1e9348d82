// What a chest costs, and how often it can be opened now. The wooden one fills by itself, a chest each period, also while the game is
// closed; the others need their key.
//
//     ChestService chest(*Gacha::GachaData::GetGachaData("chest_wood"));
//     if (chest.isEnough()) GachaPage::OpenPage(chest.GachaData());
//
// The clock of the wooden chest is stored on this device, for each player. Whatever the device's clock did meanwhile, the next chest
// is at most one period away.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "foundation/time/DateTime.h"
#include "gamedata/shop/GachaData.h"

class ChestService {
public:
    ENUM_IN_CLASS(ArmyBoxStatus, locked, require, available)
    struct Request {  // what it costs: keys, or time
        std::string Name;
        engine::Texture* Icon = nullptr;
        std::int32_t Has = 0, Needs = 1;
    };

    explicit ChestService(const Gacha::GachaData& chest) : m_GachaData(&chest) {}

    const Gacha::GachaData& GachaData() const { return *m_GachaData; }
    ArmyBoxStatus Status() const;
    std::int32_t LvUnlock() const { return Chest().lvunlock; }
    std::int32_t Stack() const;  // how many can be opened
    bool isEnough() const { return Stack() > 0; }
    Request GetRequest() const;

    // Only of a chest that fills by itself.
    bool isTime() const { return Chest().chestType == Gacha::ChestType::Time; }
    bool isFullStack() const { return Stack() >= Chest().stackable; }
    Service::DateTime timeNext() const;  // of the next one, while it isn't full
    void ClaimTimeChest();               // one was opened

private:
    struct Clock {
        std::int32_t stack = 0;
        std::int64_t next = 0;
    };
    const Gacha::GachaData::ChestData& Chest() const;
    std::int64_t Period() const;  // seconds
    Clock Read() const;           // with all that came since
    static void Write(const Clock&);

    const Gacha::GachaData* m_GachaData;
};
