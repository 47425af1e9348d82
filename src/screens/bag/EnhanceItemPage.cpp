/*
 * Draws a random ability for a costume, pays for it with coins and irons and shows the result,
 * moving through an idle, an enhancing and a done view. The shared state is m_userCostume and
 * uIronChoose: the button, the chances and the draw all depend on this pair. Pressing records the
 * ability first and then starts the clip. When the clip calls OnEnhanceItemFinish, the result is
 * read back from the costume record rather than carried along. OpenPage has to set the costume
 * before OnInit runs.
 */
#include "screens/bag/EnhanceItemPage.h"

#include <algorithm>

#include "core/Letters.h"
#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/heroes/CostumeRandom.h"
#include "gamedata/language/LanguageTools.h"
#include "match/buffs/PassiveManager.h"
#include "player/api/BucketShop.h"
#include "player/tools/AllTools.h"
#include "player/views/Inventory.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/lists/FillList.h"

using GameReward::RewardData;
using ItemBag::ItemBagData;

namespace {

// The check before pressing and the payment both use this and IronsNeeded, so a change of the
// price has to go through these two.
RewardData Coins() { return {GameResource::ResourceType::Coin, GameConfigData::costumeAbilityRate.EnhanceCoinCostRequest}; }
std::int32_t IronsNeeded() { return GameConfigData::costumeAbilityRate.EnhanceIronRequest; }

std::string NameAndGain(const User::Inspector::UserCostume& costume) {
    const AbilityData* ability = AbilityData::GetAbilityData(costume.AbilityID());
    return ability ? ability->Name() + ' ' + PassiveManager::GetPercentValueIncreaseDisplay(*ability, costume.UpgradeValume()) : "";
}

}  // namespace

EnhanceItemPage* EnhanceItemPage::OpenPage(const User::Inspector::UserCostume& costume) {
    EnhanceItemPage* page = OpenAnew();
    if (page) page->m_userCostume = costume;
    return page;
}

void EnhanceItemPage::OnInit() {
    // The costume data is dereferenced below, so a page without a costume closes first.
    if (!m_userCostume) return onClose();
    OnSendToTop();
    if (MainMenuPage::Instant) MainMenuPage::Instant->GoAway(this, false);  // so that it closes together with the other pages over the menu
    Show(*t_idle);
    OpenPopup(popup::none);
    const Costume::CostumeData& costume = *m_userCostume.CostumeData();
    for (const auto& each : ui_imgCostumeIcon) each->texture = costume.CostumeIcon();
    hero->Show(costume);
    plate->paint = engine::Load<engine::Paint>(core::ToLower(core::NameOf(costume.Rarity)));
    for (const auto& each : ground) each->paint = plate->paint;
    ui_lbCostume->text = costume.Name();
    ui_lbCostume->effectColor = plate->paint->outline;
    // The default costume is tested first, so its notice wins even over an ability that it may
    // have. Other costumes show their present ability, or nothing.
    ui_lbnotif->text = costume.isDefault              ? LanguageTools::LoadDescription("enhance_defaultcostume")
                       : m_userCostume.IsHaveAbility() ? LanguageTools::LoadDescription("enhanced", {NameAndGain(m_userCostume)})
                                                       : "";
    const std::string price = function_string::WithGroups(Coins().Amount);
    // A price that the player can't pay is wrapped in a colour tag, which [-] ends.
    ui_lbCoinCost->text = RewardData::IsEnough(Coins()) ? price : "[AB3836]" + price + "[-]";
    // Each start forgets the iron, so the button stays off until ChooseIron runs.
    uIronChoose = nullptr;
    ShowIron();
}

void EnhanceItemPage::Show(const engine::Node& view) {
    // Compares addresses, so view has to be one of these three nodes; with another one all three
    // would be hidden.
    for (const auto& each : {t_idle, t_enhancing, t_done}) each->SetActive(each.Get() == &view);
}

// ---- which iron, and what it can do

void EnhanceItemPage::OpenPopup(popup which) {
    // At most one popup is open: opening one closes the other, and none matches neither and closes
    // both.
    ratePopup.t_popup->SetActive(which == popup::rate);
    ironPopup.t_popup->SetActive(which == popup::iron);
}

// Brings everything that depends on uIronChoose up to date, the button included, so it has to run
// after each change of the choice.
void EnhanceItemPage::ShowIron() {
    ironPlus->SetActive(!uIronChoose);
    for (const auto& each : ui_imgIronIcon) {
        each->texture = uIronChoose ? uIronChoose->Icon() : nullptr;
        each->SetEnabled(uIronChoose);
    }
    ui_lbIron->text = uIronChoose ? uIronChoose->Name() : LanguageTools::LoadName("enhance_choose");
    ui_lbIronCount->text = uIronChoose ? std::to_string(uIronChoose->UserItemBag()) : "";
    ui_BtnEn->isEnabled = IsCanEnhance();
}

bool EnhanceItemPage::IsCanEnhance() const {
    // The order matters: the costume and the iron are tested before they are dereferenced. Having
    // exactly the needed number of irons is enough.
    return m_userCostume && !m_userCostume.CostumeData()->isDefault && uIronChoose && uIronChoose->UserItemBag() >= IronsNeeded() &&
           RewardData::IsEnough(Coins());
}

void EnhanceItemPage::OnOpenChooseIron() {
    FillList(*ironPopup.list, ironPopup.row, ItemBagData::GetItemBagDataShoppingDefine({"enhancement"}),
             [](IronRow& row, const ItemBagData* iron) { row.Init(*iron, IronsNeeded()); });
    OpenPopup(popup::iron);
}
void EnhanceItemPage::ChooseIron(const ItemBagData& iron) {
    // Only the address is kept, so iron must be lasting game data and not a local copy.
    uIronChoose = &iron;
    ShowIron();
    OpenPopup(popup::none);
}

void EnhanceItemPage::OnOpenRate() {
    const auto rates = Costume::Random::GetRandomRate(*m_userCostume.CostumeData(), uIronChoose);
    double sum = 0;
    // The sum covers both lists, so their percentages add up to 100 together, not each on its own.
    // With weights 30 and 70 in one list and 100 in the other, the sum is 200 and the first row
    // gets 15. A sum of 0 gives 0 instead of a division by zero.
    for (const auto& rate : rates) sum += rate.weight;
    const auto list = [&](bool isOption, const auto& into, const auto& sample, const auto& head) {
        std::vector<Costume::Random::Rate> shown;
        std::ranges::copy_if(rates, std::back_inserter(shown), [&](const auto& rate) { return rate.ability->isCostumeOption == isOption; });
        FillList(*into, sample, shown, [&](RateRow& row, const Costume::Random::Rate& rate) {
            row.Init(*rate.ability, sum > 0 ? rate.weight * 100 / sum : 0, uIronChoose);
        });
        // A group without abilities loses its heading as well as its list.
        head->SetActive(!shown.empty());
        into->GetNode()->SetActive(!shown.empty());
    };
    list(false, ratePopup.extra, ratePopup.pExtra, ratePopup.t_headExtra);
    list(true, ratePopup.normal, ratePopup.pBar, ratePopup.t_headNormal);
    ratePopup.ui_ironicon->texture = uIronChoose ? uIronChoose->Icon() : nullptr;
    ratePopup.ui_ironmessage->text = uIronChoose ? uIronChoose->Name() : LanguageTools::LoadName("enhance_choose");
    OpenPopup(popup::rate);
    // Laying out waits until the rows are filled and the popup is active, and scrolling comes
    // last, as the rows may have changed the height.
    ratePopup.table->LayOut();
    ratePopup.view->ScrollToStart();
}

// ---- pressing

void EnhanceItemPage::OnEnhanceItem() {
    // While the iron moves t_idle is hidden, so a second press does nothing. The price is checked
    // again because the button only shows how things stood at the last ShowIron.
    if (!t_idle->IsActive() || !isPageActive() || !IsCanEnhance()) return;
    const auto drawn = Costume::Random::GetRandomCostumeAbilityByIron(*m_userCostume.CostumeData(), *uIronChoose);
    // If nothing was drawn, UpgradeCostume isn't called and nothing is paid. If it refuses, the
    // page closes without showing a result.
    if (!drawn.ability ||
        !Bucket::UserCostume::UpgradeCostume(m_userCostume, *drawn.ability, drawn.volume, {Coins(), {*uIronChoose, IronsNeeded()}}))
        return onClose();
    Show(*t_enhancing);
    // Reset before the clip starts, because Ironing has left it true after an earlier press.
    animloop->IsUnloop = false;
    anim->Stop();
    anim->Play("enhance");
    Run(Ironing());
}

engine::Routine EnhanceItemPage::Ironing() {
    Sound::CreatedAudio(sfx_onEnhance, 2, false, GetNode());
    co_await engine::RealSeconds(0.5f);
    steam = Sound::CreatedAudio(sfx_onEnhancing, 0, true, GetNode());
    // The first wait is part of the total: with 1.6 seconds, the second sound starts at 0.5 and
    // the loop is released 1.1 seconds later, at 1.6. TimeWaitingAfterFinish should therefore not
    // be below 0.5.
    co_await engine::RealSeconds(TimeWaitingAfterFinish - 0.5f);
    animloop->IsUnloop = true;
}

void EnhanceItemPage::OnEnhanceItemFinish() {
    // steam is set half a second after the press, so it may still be empty here, as in the sample
    // that finishes at once.
    engine::Destroy(steam.Get());
    // The price was already paid at the press; the bar is brought up to date here, together with
    // the result.
    ResourcePage::UpdateResourcePage();
    Sound::Play(sfx_onEnhanceDone);
    ShowResult();
}

void EnhanceItemPage::ShowResult() {
    // Looks up what UpgradeCostume has recorded, so the view shows what the player really owns
    // now.
    const AbilityData* ability = AbilityData::GetAbilityData(m_userCostume.AbilityID());
    if (!ability) return onClose();
    ui_imgPassiveIcon->texture = ability->AbilityIcon();
    ui_lbPassiveName->text = ability->Name();
    ui_lbPassivePercent->text = PassiveManager::GetPercentValueIncreaseDisplay(*ability, m_userCostume.UpgradeValume());
    ui_lbPassiveDescription->text = ability->Description();
    Show(*t_done);
}

std::vector<Page::Sample> EnhanceItemPage::GetSamples() {
    const auto with = [this](auto isWanted, std::function<void()> then) {
        return [this, isWanted, then] {
            // The loop doesn't stop at a match, so the last fitting costume is used; if none fits,
            // m_userCostume stays as it was.
            for (const auto& each : Owner::User->Inventory->Costumes)
                if (isWanted(*each.CostumeData())) m_userCostume = each;
            // Put off because OnInit clears the chosen iron and would undo a choice made right
            // now.
            engine::Later(this, then);
        };
    };
    const auto choose = [this] { ChooseIron(*ItemBagData::GetItemBagData("iron_star")); };
    const auto fine = [](const Costume::CostumeData& each) { return !each.isDefault && each.CostumeType == Costume::CostumeType::Skin; };
    const auto frog = [this, choose] {
        // Adds the costume to the player instead of searching the inventory, so this sample
        // doesn't depend on what is owned.
        m_userCostume = Owner::Tools()->Costume->AddCostume(*Costume::CostumeData::GetCostumeData("skin_frog_winter"));
        engine::Later(this, [this, choose] {
            choose();
            OnOpenRate();
        });
    };
    const auto press = [this, choose] {
        choose();
        OnEnhanceItem();
    };
    const auto finish = [this, press] {
        press();
        // Called directly instead of by the clip, so the result appears without the wait.
        OnEnhanceItemFinish();
    };
    return {{"none", with(fine, [] {})},
            {"ready", with(fine, choose)},
            {"irons", with(fine, [this] { OnOpenChooseIron(); })},
            {"chances", frog},
            {"works", with(fine, press)},
            {"done", with(fine, finish)},
            {"default", with([](const auto& each) { return each.isDefault; }, choose)}};
}
