// A signed-in player, and a small catalogue.
#pragma once
#include <gmock/gmock.h>

#include "engine/Time.h"
#include "gamedata/CatalogueBench.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/Rows.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/progress/ProgressData.h"
#include "player/UserData.h"
#include "player/tools/AllTools.h"
#include "player/views/Inventory.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Record.h"
#include "player/views/Resource.h"
#include "player/views/Stat.h"

// Fills the static game tables with a few rows, then builds a player on a fresh record and makes
// it the owner, so that a test can change the player through its tools and read the outcome
// through its views. Building a player matches its record against the tables, so the tables come
// first and the player second. The destructor clears the owner again, which leaves nobody signed
// in for the next test. Tests move time forward with bench.Run.
class Possessions : public testing::Test, protected CatalogueBench {
protected:
    Possessions() {
        // The three rows marked dailyoffer are just enough for one day's three offers. Wood alone
        // has a LimitPerDay above 0, and badge alone has isStack False, so two badges make two
        // entries where two lots of wood make one pile.
        ItemBag::ItemBagData::InitDataTable(Rows(R"(
            ItemID      | ItemBagType | isStack | ShoppingDefine | Formula                                                                       | Price | Currency | LimitPerDay | AvalibleOnShop
            wood        | Material    | True    | dailyoffer     | Rate:1,                                                                       | 99    | Coin     | 5           | True
            iron        | Material    | True    | dailyoffer     | Rate:2,                                                                       | 250   | Coin     | 0           | True
            badge       | Event       | False   | dailyoffer     |                                                                               | 7     | Gem      | 0           | True
            haste       | Booster     | True    |                | boosterType:'passive',duration:3600,value:1,effect:'abi_dash',                | 10    | Gem      | 0           | True
            rest        | Booster     | True    |                | boosterType:'active',effect:'ResetStamina',                                   | 10    | Gem      | 0           | True
            snack       | Pocket      | True    |                |                                                                               | 10    | Coin     | 0           | True)"));
        AbilityData::InitDataTable(Rows(R"(
            AbilityID | AbilityType
            abi_hit   | Active
            abi_run   | Active
            abi_dash  | Passive
            abi_dig   | Active)"));
        Character::CharacterData::InitDataTable(Rows(R"(
            CharacterID | isAvailable | AbilityIDs                        | PriceJigsaw
            fox         | True        | abi_hit,abi_run,abi_dash,abi_dig  | 30
            owl         | True        | abi_hit,abi_run,abi_dash          | 30
            ghost       | False       | abi_hit,abi_run                   | 30)"));
        // A default skin comes with its hero, so a new fox already owns fox_scarf. Hat and cap
        // share the Head slot, which lets a test show one replacing the other.
        Costume::CostumeData::InitDataTable(Rows(R"(
            CostumeID | CharacterID | CostumeType | Slot | Formula         | isAvailable | PriceJigsaw
            fox_scarf | fox         | Skin        | Skin | isDefault:True, | True        | 5
            fox_king  | fox         | Skin        | Skin |                 | True        | 5
            owl_scarf | owl         | Skin        | Skin | isDefault:True, | True        | 5
            hat       | fox         | Accessorie  | Head |                 | True        | 5
            cap       | fox         | Accessorie  | Head |                 | True        | 5
            belt      | fox         | Accessorie  | Body |                 | True        | 5
            boots     | fox         | Accessorie  | Foot |                 | True        | 5)"));
        DurableData::InitDataTable(Rows("DurableID | DurableType\n shovel_wood | Shovel\n shovel_gold | Shovel"));
        // Exp is the total at which a level begins: 120 lies between 100 and 300 and gives level
        // 2.
        PlayerProgressData::InitDataTable(Rows("Lv | Exp\n 1 | 0\n 2 | 100\n 3 | 300"));
        CharacterProgressData::InitDataTable(Rows("Lv | Exp\n 1 | 0\n 2 | 50\n 3 | 200"));
        fox = User::UserData::Make(std::make_shared<User::UserProperty>(User::UserProperty::Fresh("fox")), true);
    }
    ~Possessions() override { User::UserData::Clear(); }

    OwnerTools& Tools() { return *fox->Tools; }
    // The id has to be one of the rows above, since what Find returns is dereferenced at once.
    static const ItemBag::ItemBagData& Item(const char* id) { return *ItemBag::ItemBagData::ItemBagDatas.Find(id); }
    static const Costume::CostumeData& Suit(const char* id) { return *Costume::CostumeData::GetCostumeData(id); }
    static const Character::CharacterData& Hero(const char* id) { return *Character::CharacterData::GetCharacterData(id); }
    // Saves the record and reads it, as the next start does.
    void Reload() {
        // Brings what the views hold, such as the memo counters, into the record before it is
        // written as text.
        fox->RawData(true);
        // The new player replaces the old one as owner. References taken from Tools() before this
        // belong to the replaced player, so fetch them again.
        fox = User::UserData::Make(std::make_shared<User::UserProperty>(User::UserProperty::Deserialize(fox->m_userproperty->Serialize())),
                                   true);
    }

    std::shared_ptr<User::UserData> fox;
    static constexpr auto why = GameReward::GetMethod::Unknown;
};
