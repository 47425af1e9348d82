/*
 * Runs the bag screen: it collects the entries of a tab, lists them in rows and shows the selected
 * one in one of two detail panels. Control goes from Open to OpenContent, which rebuilds entries,
 * and on to Select, which fills the panel and updates the rows. After a selection, current is an
 * index into entries and chosen is a copy of that entry, by which it is found again after the next
 * rebuild. The panels call OpenContent when a use or an enhancement may have changed the bag.
 */
#include "screens/bag/ItemBagPage.h"

#include <algorithm>

#include "player/save/NewBadges.h"
#include "player/tools/AllTools.h"
#include "player/views/Inventory.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/lists/Choice.h"

using ItemBag::ItemBagType;

namespace {

// Must equal the number of cells in a row. FillRow multiplies by it, so a sixth cell would repeat
// the first entry of the next row, and a missing one would leave an entry out.
constexpr std::int32_t perRow = 5;
// In this order.
const std::vector<ItemBagType> filter_StashItems = {
    ItemBagType::Gacha,        ItemBagType::Recipe,     ItemBagType::Booster, ItemBagType::CharacterShards,
    ItemBagType::LeafShards,   ItemBagType::Ticket,     ItemBagType::Rent,    ItemBagType::BonusPackage,
    ItemBagType::Event,        ItemBagType::Pocket,     ItemBagType::Material};

}  // namespace

void ItemBagPage::OnInit() {
    // Rounded up, so that a partly filled row counts: 11 entries give (11 + 4) / 5 = 3 rows, and
    // no entries give 0.
    rows->OnGetNumberOfRow = [this](auto&) { return (std::int32_t(entries.size()) + perRow - 1) / perRow; };
    rows->OnItemForRowAtIndex = [this](auto&, engine::Node& row, std::int32_t index) { FillRow(row, index); };
    // Reset before the navigation opens, so that the first real tab counts as a change in Open and
    // drops the earlier choice.
    tab = {};
    NavigationContainer::Open(*this, navigationContainerData);
    ResourcePage::OpenPage(layer::ContentPage, {GameResource::ResourceType::Coin, GameResource::ResourceType::Gem});
}

// The list can measure itself only while it is visible.
engine::Routine ItemBagPage::OnLoad() {
    co_await engine::Until([this] { return rows->GetNode()->IsActive(); });
    rows->ReloadData();
    // Integer division turns the selected index into its row: 13 / 5 is row 2, counted from 0.
    rows->MoveToIndex(current / perRow);
}

std::vector<ItemBagPackage> ItemBagPage::GetItemBagsByTab(TabType tab) {
    std::vector<ItemBagPackage> found;
    if (!Owner::User) return found;
    if (tab == TabType::stashItem)
        for (const auto& pile : Owner::Tools()->ItemBag->FindItemBag(filter_StashItems)) found.push_back({pile, {}});
    if (tab != TabType::characterCostume) return found;
    for (const auto& costume : Owner::User->Inventory->Costumes) found.push_back({{}, costume});
    // Costumes of one hero stand together, the highest rarity first. The sort is stable, so equal
    // ones keep their order from the inventory.
    std::ranges::stable_sort(found, [](const ItemBagPackage& a, const ItemBagPackage& b) {
        const auto &one = *a.userCostumeData.CostumeData(), &other = *b.userCostumeData.CostumeData();
        return one.CharacterID != other.CharacterID ? one.CharacterID < other.CharacterID : one.Rarity > other.Rarity;
    });
    return found;
}

void ItemBagPage::Open(TabType wanted) {
    // The exchange stores the new tab and returns the old one, so the choice is dropped only when
    // the tab really changes.
    if (std::exchange(tab, wanted) != wanted) {
        chosen = {};
        current = 0;
    }
    OpenContent();
    rows->MoveToIndex(0);
}

void ItemBagPage::OpenContent() {
    entries = GetItemBagsByTab(tab);
    rows->ReloadData();
    const bool isCostume = tab == TabType::characterCostume;
    nothing->SetActive(entries.empty());
    tray->SetSize(entries.empty() ? 1840 : 1240, tray->GetHeight());  // an empty one has no details beside it
    tray->GetNode()->SetLocalPosition({entries.empty() ? 0.f : -300, -102, 0});
    itemBagStashDetail->GetNode()->SetActive(!entries.empty() && !isCostume);
    itemBagCostumeDetail->GetNode()->SetActive(!entries.empty() && isCostume);
    // The rest needs at least one entry: with none, the upper bound given to std::clamp would be
    // -1, below its lower bound.
    if (entries.empty()) return;
    // The chosen thing is found by its instance, wherever it has moved. If it is gone, the
    // selection stays at the same place as far as the list allows: with current at 7 and 5 entries
    // left, index 4 is taken.
    const auto same = std::ranges::find(entries, chosen);
    Select(same != entries.end() ? std::int32_t(same - entries.begin()) : std::clamp(current, 0, std::int32_t(entries.size()) - 1));
}

void ItemBagPage::Select(std::int32_t index) {
    if (index < 0 || index >= std::int32_t(entries.size())) return;
    current = index;
    chosen = entries[std::size_t(index)];
    using LocalUtility::UserNewestItemLocal;
    if (chosen.userCostumeData) {
        // Selecting a thing removes its mark as new. This comes before the rows are updated at the
        // end, so that the cell is drawn without its badge.
        UserNewestItemLocal::RemoveNewest(*chosen.userCostumeData.CostumeData(), chosen.ID());
        itemBagCostumeDetail->InitContent(chosen.userCostumeData);
    } else {
        UserNewestItemLocal::RemoveNewest(*chosen.uesrItembag.ItemBagData(), chosen.ID());
        itemBagStashDetail->InitContent(chosen.uesrItembag);
    }
    rows->Update(true);
}

void ItemBagPage::FillRow(engine::Node& row, std::int32_t index) {
    std::int32_t place = index * perRow;
    for (engine::Node* node : row.GetChildren()) {
        auto* cell = node->Get<ItemBagObj>();
        // A child that is not a cell is passed over and uses up no place.
        if (!cell) continue;
        const bool isThere = place < std::int32_t(entries.size());
        node->SetActive(isThere);
        if (isThere) cell->Init(entries[std::size_t(place)], place);
        // Hidden cells are left as well, so that a reused one does not keep the highlight of an
        // earlier entry.
        isThere && place == current ? Choice::Choose(*cell) : Choice::Leave(*cell);
        ++place;
    }
}

void ItemBagPage::ShowEnhancement() {
    if (NavigationContainer::IsActiveContainer()) NavigationContainer::Instant->OnOpenMenuID("costume");
    // Default costumes are passed over because they cannot be enhanced. If nothing fits, the
    // selection stays as it is, and the highlight does nothing while the button is disabled.
    const auto fit = std::ranges::find_if(
        entries, [](const ItemBagPackage& each) { return each.userCostumeData && !each.userCostumeData.CostumeData()->isDefault; });
    if (fit != entries.end()) Select(std::int32_t(fit - entries.begin()));
    itemBagCostumeDetail->EnhancementHightLight();
}

std::vector<Page::Sample> ItemBagPage::GetSamples() {
    const auto pick = [this](const char* id) {
        return [this, id] {
            // The callback keeps id as a bare pointer, so pick must be given text that lives on,
            // such as a literal.
            engine::Later(this, [this, id] {
                const auto found = std::ranges::find(entries, std::string_view(id), &ItemBagPackage::ID);
                if (found != entries.end()) Select(std::int32_t(found - entries.begin()));
            });
        };
    };
    const auto booster = [pick] {
        Owner::Tools()->Booster->AddBooster(*ItemBag::ItemBagData::GetItemBagData("booster_exp"));
        pick("booster_exp")();
    };
    const auto rich = [pick] {
        const auto& wood = *ItemBag::ItemBagData::GetItemBagData("material_wood");
        Owner::Tools()->ItemBag->AddItemBag(wood, 7'654'321, GameReward::GetMethod::Unknown);
        pick("material_wood")();
    };
    const auto costumes = [this] {
        engine::Later(this, [this] { ShowEnhancement(); });
    };
    const auto empty = [] { Owner::Tools()->ItemBag->Clear(); };
    return {{"boxes", pick("box_smith")}, {"booster", booster}, {"rich", rich}, {"costumes", costumes}, {"empty", empty}};
}
