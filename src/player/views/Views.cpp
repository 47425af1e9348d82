// The small views that ask the tools.
#include "engine/Log.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/ProgressData.h"
#include "player/record/UserProperty.h"
#include "player/tools/UtilsBlackList.h"
#include "player/tools/UtilsCharacter.h"
#include "player/tools/UtilsCostume.h"
#include "player/tools/UtilsFriend.h"
#include "player/tools/UtilsItemBag.h"
#include "player/tools/UtilsMail.h"
#include "player/tools/UtilsPlayerEntity.h"
#include "player/tools/UtilsRent.h"
#include "player/tools/UtilsResource.h"
#include "player/tools/UtilsStamina.h"
#include "player/tools/UtilsStat.h"
#include "player/views/Account.h"
#include "player/views/Inventory.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Resource.h"
#include "player/views/Stat.h"

namespace User::Inspector {

// ---- Areas

std::int32_t Resource::Coin() const { return Raw().GameData.Currency.Coin; }
std::int32_t Resource::Gem() const { return Raw().GameData.Currency.Gem; }
std::int32_t Resource::Jigsaw() const { return Raw().GameData.Currency.Jigsaw; }
std::int32_t Resource::LeafPoint() const { return Raw().GameData.Currency.LeafPoint; }
std::int32_t Resource::GetResource(GameResource::ResourceType type) const { return m_tools()->Resources->GetResources(type); }
std::int64_t Stat::GetStat(std::string_view key) const { return m_tools()->Stat->GetStat(key); }

bool Account::IsFirstTime() const {
    // All three must hold: a player who has spent his last coin but owns a hero is not new, and
    // neither is another player's record that happens to be empty.
    return m_userData.isOwner() && m_userData.Inventory->Characters.empty() && Raw().GameData.Currency.Coin == 0;
}

// The profile pointer shares ownership of the whole user property but points at its Profile part,
// so that part lives as long as this view. The user property must exist already, since it is
// dereferenced here. The user itself is passed by address only.
Profile::Profile(UserData& user) : m_userData(&user), m_Profile(user.m_userproperty, &user.m_userproperty->Profile) {}
// For the owner the number comes from his own game data; for others the copy in their profile is
// used. Rank() follows the same split.
std::int32_t Profile::Exp() const { return isOwner() ? m_userData->m_userproperty->GameData.Progression.Exp : Raw().Exp; }
std::int32_t Profile::Rank() const { return isOwner() ? std::int32_t(m_userData->Stat->RankExp()) : Raw().Rank; }
Service::DateTime Profile::LastUpdate() const { return Service::Time::UnixTimeStampToDateTime(Raw().LastUpdate); }
Service::DateTime Profile::CreateAt() const { return Service::Time::UnixTimeStampToDateTime(Raw().CreateAt); }

Service::UNodeBooking PlayerEntity::Rent() const { return Service::UNodeBooking(Raw().GameData.PlayerEntity.Rent); }
std::string PlayerEntity::CharacterDefaultID() const { return m_tools()->PlayerEntity->GetCharacterDefaultID(); }
std::string PlayerEntity::PocketItemDefaultID() const { return m_tools()->PlayerEntity->GetUserPocketItemDefaultID(); }
std::string PlayerEntity::ShovelDefaultID() const { return m_tools()->PlayerEntity->GetShovelDefaultID(); }
std::string PlayerEntity::ParachuteDefaultID() const { return m_tools()->PlayerEntity->GetParachuteDefaultID(); }
std::string PlayerEntity::FinishHimDefaultID() const { return m_tools()->PlayerEntity->GetFinishHimDefaultID(); }
UserCharacter PlayerEntity::CharacterDefault() const { return m_tools()->Character->CharacterDefault(); }
UserItemBag PlayerEntity::PocketItemDefault() const { return m_tools()->PlayerEntity->GetUserPocketItemDefault(); }

// ---- Things

bool UserItemBag::UseItemBag(std::int32_t count) const { return m_tools().ItemBag->UseItemBag(*this, count); }
bool UserItemBag::RemoveItemBag() const { return m_tools().ItemBag->RemoveItemBag(*this); }

UserCharacter UserCostume::CharacterEquip() const { return m_tools().Character->CharacterEquip(*this); }
// Relies on the view's conversion to bool: an empty view from CharacterEquip() means that no hero
// wears the costume.
bool UserCostume::isEquip() const { return bool(CharacterEquip()); }

std::string UserCharacter::CostumeID() const {
    // The worn costume wins, then the hero's default one. A hero without a data row, or whose row
    // has no default costume, gives an empty string, which UserCostume() then passes to Find.
    if (!entry->CostumeID.empty()) return entry->CostumeID;
    const Costume::CostumeData* first = CharacterData() ? CharacterData()->DefaultCostume() : nullptr;
    return first ? first->ID : std::string();
}
Inspector::UserCostume UserCharacter::UserCostume() const { return m_tools().Costume->Find(CostumeID()); }
Inspector::UserCostume UserCharacter::UserDefaultCostume() const {
    // The row is dereferenced for the tool, so a hero without one is answered here with an empty
    // view.
    return CharacterData() ? m_tools().Costume->GetDefaultUserCostumeByCharacter(*CharacterData()) : Inspector::UserCostume();
}
std::vector<Inspector::UserCostume> UserCharacter::EquipmentSuits() const { return m_tools().Costume->EquipmentSuits(*this); }

std::int32_t UserCharacter::Energy() const { return GameConfigData::player.max_energy; }
UserCharacter::AbilityList UserCharacter::AbilityUsing() const { return m_tools().Character->GetUsingActionAbility(*this); }
UserCharacter::AbilityList UserCharacter::AbilityEquiped() const { return m_tools().Character->GetEquipAbility(*this); }
UserCharacter::AbilityList UserCharacter::AbilityDatas() const { return AbilityData::GetAbilityDatas(entry->Abilities); }
bool UserCharacter::IsHaveAbility(std::string_view id) const { return std::ranges::count(entry->Abilities, id) > 0; }
// Compares addresses, not IDs. The argument has to be the very object that the list points to; a
// copy with the same ID would not be found.
bool UserCharacter::IsAbilityUsing(const AbilityData& ability) const { return std::ranges::count(AbilityUsing(), &ability) > 0; }

bool UserCharacter::isDefault() const { return m_tools().Character->isDefaultCharacter(*this); }
ProgressSystem::LevelData UserCharacter::ProgressCharacter() const {
    return ProgressSystem::LevelData::GetLvData(CharacterExp(), ProgressSystem::ProgressType::character);
}
// One row stands for one level: with 30 rows a hero is maxed from level 30 on, as
// IsMaxedLevelProgress() compares with >=.
std::int32_t UserCharacter::MaxLevel() const { return std::int32_t(CharacterProgressData::Rows.All().size()); }
StaminaUsing UserCharacter::Stamina() const { return StaminaUsing(*this); }
RentUsing UserCharacter::Rent() const { return RentUsing(*this); }

// The changes from here on are const because that concerns the view only; each hands the hero to a
// tool that does the work.
void UserCharacter::UpdateCostume(const Inspector::UserCostume& costume) const { m_tools().Character->UpdateCostume(*this, costume); }
void UserCharacter::UpdateAccessorieUsing(std::vector<std::string> ids) const {
    m_tools().Character->UpdateAccessorieUsing(*this, std::move(ids));
}
void UserCharacter::UpdateAbilityUsing(std::vector<std::string> ids) const {
    m_tools().Character->UpdateAbilityUsing(*this, std::move(ids));
}
void UserCharacter::UpdateExp(std::int32_t exp) const { m_tools().Character->UpdateExp(*this, exp); }
void UserCharacter::SetExp(std::int32_t exp) const { m_tools().Character->SetExp(*this, exp); }
void UserCharacter::UpdateUseCount() const { m_tools().Character->UpdateUseCount(*this); }
void UserCharacter::SetDefaultCharacter() const { m_tools().Character->SetDefaultCharacter(*this); }
void UserCharacter::EquipSkin(const Inspector::UserCostume& costume) const { m_tools().Costume->EquipSkin(*this, costume); }
void UserCharacter::EquipAccessorie(const Inspector::UserCostume& costume) const { m_tools().Costume->EquipAccessorie(*this, costume); }
void UserCharacter::UnEquipAccessorie(const Inspector::UserCostume& costume) const {
    // An empty costume is dropped here, since CostumeID() would read through its missing entry.
    // The tool gets the bare ID rather than the view.
    if (costume) m_tools().Costume->UnEquipAccessorie(*this, costume.CostumeID());
}
void UserCharacter::UsingStamina(std::int32_t points) const { m_tools().Stamina->UsingStamina(CharacterID(), points); }

Service::DateTime RentUsing::Timeout() const {
    // With nobody signed in the time is 0, the start of 1970.
    return Service::Time::UnixTimeStampToDateTime(Owner::Tools() ? Owner::Tools()->Rent->DurationOfRent(uCharacter.CharacterID()) : 0);
}
bool RentUsing::isTimeout() const { return Service::Time::TimeServer::master.isTimeOut(Timeout()); }
// Both tests are needed: a rent may still run for a hero who has become owned in the meantime, and
// his InstantID then decides.
bool RentUsing::isRent() const { return !isTimeout() && uCharacter.InstantID().empty(); }

std::int32_t StaminaUsing::Point() const {
    return Owner::Tools() ? Owner::Tools()->Stamina->GetCharacterStamina(uCharacter.CharacterID()) : 0;
}
// Does not ask about rent, while Remaining() answers 0 for a rented hero; so this can be true with
// Remaining() at 0.
bool StaminaUsing::isHave() const { return Owner::Tools() && Owner::Tools()->Stamina->isHave(uCharacter.CharacterID()); }
std::int32_t StaminaUsing::Remaining() const {
    return !Owner::Tools() || uCharacter.Rent().isRent() ? 0 : Owner::Tools()->Stamina->GetRemaining(uCharacter.CharacterID());
}
// The max keeps a configured 0 from dividing by zero. The result is a fraction, not a number up to
// 100: 3 left of 12 a day give 0.25. It is not clamped, so 15 left of 12 would give 1.25.
float StaminaUsing::RemainingPercent() const { return float(Remaining()) / float(std::max(GameConfigData::player.max_stamina_perDay, 1)); }

// ---- Mails and friends

namespace {

// A text of the mail's own key replaces what was written.
std::string TextOf(const Model::MailBox& mail, const std::string& written, std::string (*load)(std::string_view)) {
    const std::string text = mail.LanguageKey.empty() ? std::string() : load(mail.LanguageKey);
    // Getting the key itself back counts as no translation: for a key mail_gift that loads as
    // mail_gift, the written text is kept.
    return text.empty() || text == mail.LanguageKey ? written : text;
}

}  // namespace

std::string UserMailBox::Header() const {
    // Header and message share one key: its name gives the header, its description the message.
    // The lambda captures nothing, as TextOf takes a plain function pointer.
    return TextOf(*entry, entry->Header, [](std::string_view key) { return LanguageTools::LoadName(key); });
}
std::string UserMailBox::Message() const {
    return TextOf(*entry, entry->Message, [](std::string_view key) { return LanguageTools::LoadDescription(key); });
}
std::optional<GameReward::RewardData> UserMailBox::Reward() const {
    // A mail whose reward is no JSON object gives an empty optional without a log line.
    if (!entry->Reward.IsObject()) return {};
    try {
        return GameReward::RewardData(entry->Reward.text);
    } catch (const std::runtime_error& e) {
        // A gift that cannot be read looks to the caller like no gift; only this log line tells
        // the two apart. Exceptions outside std::runtime_error are not caught and reach the
        // caller.
        engine::LogError("the gift of the mail " + entry->InstantID + ": " + e.what());
        return {};
    }
}
bool UserMailBox::isLocal() const { return UtilsMail::IsLocal(*entry); }
bool UserMailBox::isExpireSoon() const { return UtilsMail::isExpireSoon(*this); }
bool UserMailBox::isExpired() const { return UtilsMail::isExpired(*this); }
std::chrono::seconds UserMailBox::TimeLeft() const { return UtilsMail::TimeLeft(*this); }

bool UserFriend::IsOnline() const { return UtilsFriend::IsOnline(*this); }

}  // namespace User::Inspector
