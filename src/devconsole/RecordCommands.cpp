// Commands on the signed-in player's record. Commands that list things grant the one whose row is clicked.
#include <algorithm>
#include <stdexcept>

#include "core/Json.h"
#include "devconsole/DebugContentGUI.h"
#include "devconsole/DebugContentQuery.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/time/Time.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/progress/BattlePassData.h"
#include "gamedata/progress/FestivalData.h"
#include "gamedata/progress/ProgressData.h"
#include "gamedata/shop/ItemBagData.h"
#include "player/UserData.h"
#include "player/api/BucketUserData.h"
#include "player/tools/UtilMission.h"
#include "player/tools/UtilsBattlePass.h"
#include "player/tools/UtilsCharacter.h"
#include "player/tools/UtilsDailyLogin.h"
#include "player/tools/UtilsMail.h"
#include "player/tools/UtilsProgression.h"
#include "player/tools/UtilsRecord.h"
#include "screens/flow/GameUtility.h"
#include "screens/shared/bar/ResourcePage.h"
#include "tutorial/TutorialManager.h"

namespace {

using Data = DebugContentData;
using GameReward::GetMethod;

// Rows call this anew at each click instead of keeping the pointer, so a click after signing out
// throws rather than using tools that are gone.
OwnerTools& Tools() {
    if (OwnerTools* tools = Owner::Tools()) return *tools;
    throw std::runtime_error("nobody is signed in");
}

// Throws for a null pointer: that ends the command, while using the pointer would crash the game.
template <class T> T& There(T* row, const char* missing) {
    if (row) return *row;
    throw std::runtime_error(missing);
}

Festival::FestivalData& FirstFestival() {
    // The test for an empty table comes first, because front() of an empty list is undefined.
    const auto& all = Festival::FestivalData::FestivalDatas.All();
    return There(all.empty() ? nullptr : all.front(), "there is no festival");
}

void SaveAndRefresh() {
    // The refresh waits for the callback of the save, and runs whatever result the callback is
    // told.
    Bucket::UserData::Save(true, [](bool) { GameUtility::SolfRefresh(); });
}

// The row keeps both the click and the bare pointer to the command, so pass a literal or other
// text that outlives the row.
void Propose(const char* head, const char* command) {
    Data::Add(head).OnClick = [command] { DebugContentGUI::Propose(command); };
}

// Adds one row for each item of the type. Nothing is given until a click, and each click gives one
// piece.
void AddItems(ItemBag::ItemBagType type) {
    for (const ItemBag::ItemBagData* item : ItemBag::ItemBagData::GetItemBagData(type)) {
        Data& row = Data::Add(item->Name() + " [ " + item->Name() + " ]", item->Description());
        row.Icon = item->Icon();
        row.OnClick = [item] { SignedInPlayer::Get().AddItemBag(*item, 1, GetMethod::Unknown); };
    }
}

// Picks anew at each call. The empty list is refused first, since there would be nothing to pick
// from.
const ItemBag::ItemBagData& AnyPresent() {
    const auto items = ItemBag::ItemBagData::GetItemBagDataShoppingDefine({"consumable", "available"});
    if (items.empty()) throw std::runtime_error("no item can be given");
    return *engine::AnyOf(items);
}

std::string TextOf(const Service::DateTime& date) {
    // Pads to two digits, so 9 hours and 5 minutes become "09:05".
    const auto two = [](auto number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    const auto time = date.TimeOfDay();
    return std::to_string(date.Year()) + '-' + two(date.Month()) + '-' + two(date.Day()) + ' ' + two(time.hours().count()) + ':' +
           two(time.minutes().count());
}

// Files a mail in the local mailbox. With a null present the reward text stays as the mail was
// created; otherwise it holds one piece of the item as JSON.
void File(std::string header, std::string message, std::int64_t expire, const ItemBag::ItemBagData* present) {
    User::Model::MailBox mail{.Header = std::move(header), .Message = std::move(message), .From = "command", .Expire = expire};
    if (present) mail.Reward.text = core::ToJson(GameReward::RewardData(*present, 1).ToRaw());
    Tools().Mail->AddLocal(mail);
}

}  // namespace

// ---- lessons

void RecordCommands::ClearTutorial(const Line&) {
    Tools().Record->ClearAllTutorial();
    Bucket::UserData::Save(true);
}
void RecordCommands::StartTutorial(const Line&) {
    // The rows come from the enumeration itself, so a new lesson appears here without a change to
    // this command.
    for (const core::Enumerator& each : core::Typed<TutorialLesson>::value.enumerators) {
        const auto lesson = TutorialLesson(each.value);
        if (lesson == TutorialLesson::none) continue;
        // A copy, because the click handler runs long after the loop has ended. The record is
        // cleared by this name, while the page opens by the value.
        const std::string name(each.name);
        Data::Add("Tutorial: " + name).OnClick = [name, lesson] {
            Tools().Record->ClearTutorial(name);
            TutorialManager::OpenPage(lesson);
        };
    }
}
void RecordCommands::SkipTutorial(const Line&) {
    // The manager exists only at times, so its pointer goes through There: without a lesson the
    // command ends with a message.
    There(TutorialManager::Instant.Get(), "no lesson is open").SkipTutorial();
}

// ---- possessions

void RecordCommands::AddWeaponSkin(const Line&) {}

void RecordCommands::AddCostume(const Line& line) {
    if (line.words.size() > 2) line.Whole(2);
    for (const Costume::CostumeData* costume : Costume::CostumeData::CostumeDatas.All()) {
        Data& row = Data::Add(costume->Name() + " -  [ " + costume->CharacterID + " ]");
        row.Icon = costume->CostumeIcon();
        row.OnClick = [costume] { SignedInPlayer::Get().AddCostume(*costume, GetMethod::Cheating_Menu); };
    }
}
void RecordCommands::AddCharacter(const Line&) {
    for (const Character::CharacterData* hero : Character::CharacterData::CharacterDatas.All()) {
        Data& row = Data::Add(hero->Name() + " [ " + hero->CharacterID() + " ]", hero->Description());
        row.Icon = hero->CharacterAvatar();
        row.OnClick = [hero] { SignedInPlayer::Get().AddNewCharacter(*hero, GetMethod::Cheating_Menu); };
    }
}
// Lists further commands instead of items. Six of the seven are the words that AddItemsOfKind
// looks for, so a new kind needs a row here and a pair there.
void RecordCommands::AddItem(const Line&) {
    Propose("Currency", "!addmoney");
    Propose("Gacha", "!addgacha");
    Propose("Material", "!addmaterial");
    Propose("Recipe", "!addrecipe");
    Propose("Pocket", "!addpocket");
    Propose("Rent", "!addrent");
    Propose("Booster", "!addbooster");
}
// One method serves six commands and tells them apart by asking the line for each command word. A
// line with none of them adds no rows.
void RecordCommands::AddItemsOfKind(const Line& line) {
    using Type = ItemBag::ItemBagType;
    const std::pair<const char*, Type> kinds[] = {{"!addgacha", Type::Gacha},     {"!addmaterial", Type::Material},
                                                  {"!addbooster", Type::Booster}, {"!addpocket", Type::Pocket},
                                                  {"!addrecipe", Type::Recipe},   {"!addrent", Type::Rent}};
    for (const auto& [command, type] : kinds)
        if (line.Has(command)) {
            DebugContentQuery::isFinish = true;
            AddItems(type);
        }
}

void RecordCommands::AddMoney(const Line& line) {
    using enum GameResource::ResourceType;
    // Read once, when the command runs, and copied into each row: an amount of 500 gives rows such
    // as "Coin +500", and every click on one adds 500 again.
    const std::int32_t amount = line.Whole(1, 1000);
    for (const auto currency : {Coin, Gem, Jigsaw, LeafPoint}) {
        Data& row = Data::Add(std::string(core::NameOf(currency)) + " +" + std::to_string(amount));
        row.Icon = GameResource::GetIconCurrency(currency);
        row.OnClick = [currency, amount] {
            SignedInPlayer::Get().AddResource(currency, amount, GetMethod::Unknown);
            ResourcePage::UpdateResourcePage();
        };
    }
}

// ---- progress

void RecordCommands::PlayerLevel(const Line& line) {
    // The upper end is cut, so 80 becomes 50, but the lower end is not: a level without a row ends
    // the command here, before anything is changed.
    const auto& row = There(PlayerProgressData::GetByLv(std::min(line.Whole(1, 10), 50)), "there is no such level");
    // The level is set through experience: the player gets the amount that the table's row for
    // this level holds.
    Tools().Progression->SetUserExp(row.Exp);
    SaveAndRefresh();
}
void RecordCommands::CharacterLevel(const Line& line) {
    // Works as PlayerLevel does, but is cut at 10 and applies to the default hero alone.
    const auto& row = There(CharacterProgressData::GetByLv(std::min(line.Whole(1, 10), 10)), "there is no such level");
    const auto hero = Tools().Character->CharacterDefault();
    // An empty id stands for having no hero. It is tested before SetExp, so nothing is written or
    // saved in that case.
    if (hero.InstantID().empty()) throw std::runtime_error("this player has no hero");
    Tools().Character->SetExp(hero, row.Exp);
    SaveAndRefresh();
}
void RecordCommands::BattlePassLevel(const Line& line) {
    // Cut at 30, so 45 becomes 30. The running season may still have fewer levels, which the
    // search below finds out.
    const std::int32_t level = std::min(line.Whole(1, 30), 30);
    const auto& season = There(BattlePassSeasonInfo::GetAvalibleBattlePassInfo(), "no battle pass is running");
    const auto levels = season.BP_FreemiumDatas();
    // Searches by the level's number rather than using it as an index, so neither the order of the
    // rows nor gaps between them matter.
    const auto row = std::ranges::find(levels, level, &BattlePassData::BPLevel);
    if (row == levels.end()) throw std::runtime_error("the pass has no such level");
    Tools().BattlePass->SetBattlePassPoint(season, (*row)->BPPoint);
    Bucket::UserData::Save(false);
    // Does not wait for the save, unlike SaveAndRefresh, which refreshes from the callback.
    GameUtility::SolfRefresh();
}

// ---- mails

void RecordCommands::AddMail(const Line& line) {
    // With words after the command, the mail is filed at once with header, message and an expiry
    // of 0, and the flag decides about a random present. Without them, two rows are offered below.
    if (line.words.size() > 1) return File(line.Word(1), line.Word(2), 0, line.Flag(3) ? &AnyPresent() : nullptr);
    // Drawn in whole hours from the server's time: 12 gives 43200 seconds. Both rows share this
    // one moment, fixed when the command runs and not at the click.
    const Service::DateTime end = Service::Time::TimeServer::master.Time().AddSeconds(3600 * engine::RandomWhole(0, 48));
    engine::LogInfo("[addmail] expire => " + TextOf(end));
    const std::int64_t expire = end.UnixTime();
    Data::Add("Message only").OnClick = [expire] {
        File("Message local",
             "This is message mail only. Just read it! don't look for the reward, OK? Please calm down and wait for the next mail.", expire,
             nullptr);
    };
    Data::Add("Message with reward").OnClick = [expire] {
        // Picked at the click, so repeated clicks can bring different items. The text and the
        // reward use the same pick and so agree.
        const ItemBag::ItemBagData& item = AnyPresent();
        File("Reward local", "Congratulation! You got " + item.Name() + ", it's randomized for you! Are you lucky today?", expire, &item);
    };
}

// ---- days

void RecordCommands::DailyBonus(const Line&) {
    Data::Add("add 1 day login").OnClick = [] { Tools().DailyLogin->AddDayLogin(1); };
    Data::Add("reset day login").OnClick = [] {
        // All days go first and one is added after; the other way round, the added day would be
        // removed too.
        Tools().DailyLogin->RemoveAllDaysLoggedin();
        Tools().DailyLogin->AddDayLogin(1);
    };
    Propose("add days", "!adddaily 3");
}
void RecordCommands::AddDaily(const Line& line) {
    constexpr std::int32_t most = 10000;
    const std::int32_t days = line.Whole(1, 1);
    // Both ends are allowed: 10000 passes and 10001 throws. Negative numbers down to -10000 are
    // passed on as they are.
    if (days < -most || days > most) throw std::out_of_range("that is too many days");
    Tools().DailyLogin->AddDayLogin(days);
}

void RecordCommands::RefreshMission(const Line&) {
    // Asks for as many missions as the player has now, so an empty list asks for 0.
    Tools().Mission->GenerateMissions(std::int32_t(Tools().Mission->MissionDatas().size()), true);
}

// Starts the first festival of the table in 5 seconds. Meanwhile the exchange shows all offers.
void RecordCommands::StartFestival(const Line&) {
    FirstFestival().FixEventStartIn(5);
    GameSetting::setting().isIgnoreTimeExchange = true;
}
void RecordCommands::EndFestival(const Line&) {
    // If there is no festival this throws, and the setting below stays as it was. Otherwise the
    // setting is dropped at once, not when the 5 seconds are over.
    FirstFestival().FixEventEndIn(5);
    GameSetting::setting().isIgnoreTimeExchange = false;
}

void RecordCommands::Save(const Line&) {
    // With nobody signed in this does nothing, whereas commands that go through Tools end with an
    // error.
    if (Owner::User) Bucket::UserData::Save(false);
}
