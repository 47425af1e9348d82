/*
 * Ties each game-data table name to the function that reads its rows and to the fields that serve
 * as its columns. Of takes all three from the record type, which therefore needs a static
 * InitDataTable and a COLUMNS line. The entries written out by hand carry an empty column list, so
 * code that goes by the columns finds none for them. StartGameData passes each name and function
 * on to GameDataTableManager; the columns are there for other callers of All.
 */
#include "gamedata/GameTables.h"

#include "gamedata/GameConfigData.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/AbilityUnlockData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/heroes/DurableData.h"
#include "gamedata/language/KeywordBanned.h"
#include "gamedata/language/LanguageData.h"
#include "gamedata/manual/ManualData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/BlockData.h"
#include "gamedata/match/BuffData.h"
#include "gamedata/match/EnvironmentData.h"
#include "gamedata/match/GameActivityData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/MergeActionData.h"
#include "gamedata/match/PlayModeData.h"
#include "gamedata/match/RampageData.h"
#include "gamedata/match/WeaponSkinData.h"
#include "gamedata/progress/BattlePassData.h"
#include "gamedata/progress/DailyLoginData.h"
#include "gamedata/progress/FeatureUnlockData.h"
#include "gamedata/progress/FestivalData.h"
#include "gamedata/progress/MissionData.h"
#include "gamedata/progress/ProgressData.h"
#include "gamedata/progress/SeasonRankData.h"
#include "gamedata/progress/TutorialData.h"
#include "gamedata/shop/DealData.h"
#include "gamedata/shop/ExchangeData.h"
#include "gamedata/shop/GachaData.h"
#include "gamedata/shop/ItemBagData.h"

namespace {

// The table has the name of its record.
template <class Row> GameTable Of() { return {core::TypeName<Row>(), Row::InitDataTable, Row::template Columns_<Row>::list}; }

}  // namespace

std::span<const GameTable> GameTable::All() {
    // Built at the first call and kept until the program ends, so the returned span stays valid
    // and later calls see the same array. The column spans inside own nothing: they point to the
    // constexpr arrays that COLUMNS defines, which last as long. Of doesn't compile for a type
    // without Columns_; such a table needs its name, its function and {} written out.
    static const GameTable all[] = {
        {"LanguageData", LanguageData::InitDataTable, {}},
        Of<ActionData>(),
        Of<MergeActionData>(),
        Of<WeaponSkinData>(),
        Of<BlockData>(),
        Of<EnvironmentData>(),
        Of<BuffData>(),
        Of<Costume::CostumeData>(),
        Of<ItemBag::ItemBagData>(),
        Of<Character::CharacterData>(),
        Of<AbilityData>(),
        Of<MapDisplayData>(),
        Of<PlayModeData>(),
        Of<GameActivityData>(),
        Of<PlayerProgressData>(),
        Of<CharacterProgressData>(),
        Of<RampageData>(),
        Of<AbilityUnlockData>(),
        Of<FeatureUnlockData>(),
        Of<TutorialData>(),
        Of<DurableData>(),
        {"ConfigData", GameConfigData::InitDataTable, {}},
        Of<Gacha::GachaData>(),
        Of<Shop::DealData>(),
        Of<Shop::ExchangeData>(),
        Of<Mission::AchievementData>(),
        Of<Mission::MissionData>(),
        Of<DailyLoginData>(),
        Of<ManualData>(),
        Of<Festival::FestivalData>(),
        Of<SeasonRankData>(),
        Of<BattlePassSeasonInfo>(),
        Of<BattlePassData>(),
        {"KeywordBanned", KeywordBanned::InitDataTable, {}},
    };
    return all;
}
