/*
 * Runs the panel that lists costumes for the hero of the page above it and lets the player try,
 * wear, buy or enhance them. Init collects the entries, makes the first cells at once and leaves
 * the rest to a routine. Selecting a cell dresses the preview and sets currentState, which decides
 * what the buttons show and what OnClick does. Changes to the record end in RefreshLater or
 * ReInit, so that cells, buttons and preview are read again.
 */
#include "screens/heroes/CustomCostume.h"

#include <span>

#include "core/Letters.h"
#include "foundation/scene/GameObj.h"
#include "foundation/text/function_string.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/shop/ExchangeData.h"
#include "player/tools/AllTools.h"
#include "screens/bag/EnhanceItemPage.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "ui/popups/PopupPage.h"

using Costume::CostumeData;
using Costume::CostumeType;
using Entry = CustomCostumeObj::CostumePreview;

namespace {

// Forty entries give 16 cells at once and the other 24 over four frames.
constexpr std::size_t seenAtFirst = 16, perFrame = 6;

// What this hero wears comes first, then what is free, then what other heroes wear.
int RankOf(const Entry& entry) { return entry.isInuse() ? 0 : entry.isHaveCharacterEquip() ? 2 : 1; }

}  // namespace

CustomCharacterPage& CustomCostume::master() const { return *GetNode()->GetAbove<CustomCharacterPage>(); }

// ---- the list

CustomCostume::Entries CustomCostume::FindEntries() const {
    const bool isSkin = type == CostumeType::Skin;
    const auto& hero = *master().characterData();
    // Skins belong to one hero; accessories are listed for all.
    CostumeData::List rows =
        isSkin ? CostumeData::GetCostumes_byCharacterID(hero.ID, type, true) : CostumeData::GetCostumes(type, true);
    UtilsCostume::List owned = isSkin ? Owner::Tools()->Costume->FindByCharacter(hero) : Owner::Tools()->Costume->FindByCostumeType(type);
    std::erase_if(owned, [this](const auto& costume) { return costume.CostumeData()->CostumeType != type; });
    // For a rented hero this stays empty, as only an owned one can be dressed.
    const auto own = master().isHaveCharacter() ? master().ucharacter() : User::Inspector::UserCharacter();

    Entries mine, others;
    for (const auto& costume : owned) {
        mine.push_back({costume.CostumeData(), costume, own});
        // What the player owns is taken out of the catalogue rows, or it would be listed a second
        // time among the others.
        std::erase(rows, costume.CostumeData());
    }
    for (const CostumeData* row : rows) {
        const auto* offer = Shop::ExchangeData::GetExchangeData(row->ExchangeId);
        if (!offer || offer->IsOffered()) others.push_back({row, {}, own});  // skips what only another season offers
    }
    const auto byRarity = [](Entries& list) {
        std::ranges::stable_sort(list, std::greater(), [](const Entry& each) {
            // Highest rarity first, with StarValue deciding between equals. The sort is stable, so
            // full ties keep the order they came in.
            return std::pair(each.costumeData->Rarity, each.costumeData->StarValue);
        });
    };
    if (isSkin) byRarity(mine);
    else std::ranges::stable_sort(mine, {}, RankOf);
    byRarity(others);
    // Everything owned stands before everything that isn't, whatever its rarity.
    mine.insert(mine.end(), others.begin(), others.end());
    return mine;
}

void CustomCostume::Init(CostumeType tab, const CostumeData* wanted) {
    type = tab;
    Entries entries = FindEntries();
    const auto first = std::ranges::find(entries, wanted, &Entry::costumeData);
    // Moves the wanted entry to the front and keeps the order of the rest: a, b, c, d with c
    // wanted becomes c, a, b, d.
    if (wanted && first != entries.end()) std::rotate(entries.begin(), first, first + 1);
    List& list = tab == CostumeType::Skin ? skins : accessories;
    list.tab->Choose();
    customObjs.clear();
    // The template cell has to survive, since MakeCells copies it.
    for (engine::Node* old : list.grid->GetNode()->GetChildren())
        if (old != list.p_CustomObj->GetNode()) engine::Destroy(old);
    t_empty->SetActive(entries.empty());
    waiting = std::move(entries);
    MakeCells(seenAtFirst);
    // The routine of the former list must not go on beside the new one, as both would take from
    // waiting.
    engine::Stop(making);
    making = Run(MakeRest());
    list.scrollView->ScrollToStart();
    // The wanted costume was moved to the front, so the first cell is the one to select. Without
    // one, or for a hero that isn't owned, the selection is cleared.
    const bool isSelected = wanted && master().isHaveCharacter();
    SelectCostume(isSelected && !customObjs.empty() ? customObjs.front().Get() : nullptr);
}

void CustomCostume::MakeCells(std::size_t count) {
    if (waiting.empty()) return;
    const List& list = type == CostumeType::Skin ? skins : accessories;
    // The last batch may be smaller than asked for.
    count = std::min(count, waiting.size());
    for (const Entry& entry : std::span(waiting).first(count)) {
        CustomCostumeObj* cell = Service::GameObj::Created(list.p_CustomObj.Get(), list.grid->GetNode());
        cell->GetNode()->SetActive(true);
        cell->Init(entry, *this);
        customObjs.emplace_back(cell);
    }
    // Only after the loop, because the span looks into this same vector.
    waiting.erase(waiting.begin(), waiting.begin() + std::ptrdiff_t(count));
    list.grid->LayOut();
}
engine::Routine CustomCostume::MakeRest() {
    while (!waiting.empty()) {
        co_await engine::NextFrame();
        MakeCells(perFrame);
    }
}

// ---- the selected one

void CustomCostume::SelectCostume(CustomCostumeObj* cell) {
    // Compared before costume_selected is overwritten. Selecting the same cell again doesn't dress
    // the preview anew.
    const bool isOther = cell && cell != costume_selected.Get();
    costume_selected = cell;
    for (const auto& each : customObjs) each->SetSelected(each.Get() == cell);
    if (isOther) master().PreviewCostume(*cell->costumePreview.costumeData);
    ShowSelected();
}
CustomCostumeObj* CustomCostume::SelectCostumeByCostumeData(const CostumeData& row) {
    // Rows are compared by address, so the row has to come from the catalogue itself.
    const auto found = std::ranges::find_if(CustomObjs(), [&](const auto& each) { return each->costumePreview.costumeData == &row; });
    if (found == customObjs.end()) return nullptr;
    SelectCostume(found->Get());
    return found->Get();
}

void CustomCostume::ShowSelected() {
    // OnClick acts on this stored value, so it has to be set again whenever the selection or the
    // record changes.
    currentState = costume_selected ? GetState(*costume_selected) : state::disable;
    const CostumeData* row = costume_selected ? costume_selected->costumePreview.costumeData : nullptr;
    lb_name->text = row ? row->Name() : "";
    t_rarity->SetActive(row);
    if (row) {
        const bool isSkin = row->CostumeType == CostumeType::Skin;
        // Skins are labelled by rarity, accessories by slot: a slot named Hat would look up
        // "slot_hat".
        lb_kind->text = isSkin ? row->RarityName() : LanguageTools::LoadName("slot_" + core::ToLower(core::NameOf(row->Slot)));
        img_kind->paint = isSkin ? costume_selected->img_rare->paint : engine::Asset<engine::Paint>("well");
        lb_kind->color = img_kind->paint->text;
    }
    const bool isWearable = currentState == state::equip;
    lb_textOnDescription->text = isWearable ? LanguageTools::LoadName("doubletap_equip") : "";
    ShowButtons();
}

CustomCostume::state CustomCostume::GetState(const CustomCostumeObj& cell) const {
    const Entry& entry = cell.costumePreview;
    // The state names what the button will do, not what is: a costume in use gives unequip. Owned
    // costumes can't be worn while the hero itself isn't owned.
    if (entry.isHave()) return !master().isHaveCharacter() ? state::disable : entry.isInuse() ? state::unequip : state::equip;
    // Accessories that aren't owned give disable; only skins are sold from this panel.
    const bool isSold = entry.costumeData->CostumeType == CostumeType::Skin && entry.costumeData->AvalibleOnShop();
    return isSold ? state::purchase : state::disable;
}

void CustomCostume::ShowButtons() {
    const CostumeData* row = costume_selected ? costume_selected->costumePreview.costumeData : nullptr;
    // Either state means the costume is owned and the hero can wear it. Both also imply a selected
    // cell, so row isn't null where it is used below.
    const bool isWorn = currentState == state::equip || currentState == state::unequip;
    btn_purchase->GetNode()->SetActive(currentState == state::purchase);
    btn_equip->GetNode()->SetActive(isWorn);
    btn_enhance->GetNode()->SetActive(isWorn);
    if (currentState == state::purchase) {
        img_price->texture = GameResource::GetIconCurrency(row->Price().ResourceType);
        lb_price->text = function_string::WithGroups(row->Price().Amount);
    }
    if (!isWorn) return;
    lb_textOnbtn->text = LanguageTools::LoadName(currentState == state::equip ? "costume_wear" : "costume_takeoff");
    // A default costume can be put on but not taken off; another one has to replace it.
    btn_equip->isEnabled = currentState == state::equip || !row->isDefault;
    btn_enhance->isEnabled = !row->isDefault;
}

void CustomCostume::RefreshLater() {
    engine::Later(this, [this] {
        if (!IsAlive()) return;  // the page has closed in this frame
        for (const auto& cell : customObjs) cell->Init();
        ShowSelected();
        // Last, so that the hero is dressed from the record after the change.
        master().RefreshCharacter();
    });
}

// ---- the buttons

void CustomCostume::OnClick() {
    if (currentState == state::equip) Equip();
    else if (currentState == state::unequip) UnEquip();
    else if (currentState == state::purchase) Purchase();
}

void CustomCostume::Equip() {
    if (!costume_selected || !costume_selected->costumePreview.isHave() || !master().isHaveCharacter()) return;
    const auto own = master().ucharacter();
    const auto costume = costume_selected->costumePreview.uCostume;
    const auto wearer = costume.CharacterEquip();
    if (wearer && wearer.CharacterID() == own.CharacterID()) return;
    // A free accessory, or any skin, goes on at once. An accessory on another hero needs the
    // player's consent first.
    if (!wearer || costume.CostumeData()->CostumeType == CostumeType::Skin) return PutOn(own, costume);
    // Holds copies of the hero and the costume, because the selection may change while the
    // question is open.
    const auto take = engine::Bound(this, [this, own, costume] {
        // Taken from its wearer before the new hero gets it.
        Owner::Tools()->Costume->UnEquipAccessorieFromCharacter(costume);
        PutOn(own, costume);
    });
    PopupPage::Open(PopupType::Confirm,
                    {.Header = costume.CostumeData()->Name(),
                     .Message = LanguageTools::LoadDescription("accessory_confirm_inuse", {wearer.CharacterData()->Name()}),
                     .Icon = wearer.CharacterData()->CharacterAvatar(),
                     .Confirm = take});
}
void CustomCostume::PutOn(const User::Inspector::UserCharacter& own, const User::Inspector::UserCostume& costume) {
    costume.CostumeData()->CostumeType == CostumeType::Skin ? own.EquipSkin(costume) : own.EquipAccessorie(costume);
    RefreshLater();
}

void CustomCostume::UnEquip() {
    if (!costume_selected || !costume_selected->costumePreview.isInuse()) return;
    const auto own = master().ucharacter();
    const auto costume = costume_selected->costumePreview.uCostume;
    // A skin is taken off by equipping an empty one; accessories have a call of their own.
    costume.CostumeData()->CostumeType == CostumeType::Skin ? own.EquipSkin({}) : own.UnEquipAccessorie(costume);
    RefreshLater();
}

// By the time it is bought, another hero or another panel may be shown.
void CustomCostume::Purchase() {
    if (!costume_selected) return;
    const CostumeData& row = *costume_selected->costumePreview.costumeData;
    // row refers to the catalogue, not to the cell, so it outlasts the cells that ReInit replaces.
    row.Buy(engine::Bound(this, [this, &row] {
        // The balance has changed even if the player has moved on, so this comes before the check
        // that may return.
        master().UpdateResorce();
        if (!GetNode()->IsActive() || type != row.CostumeType || master().characterData() != row.CharacterData()) return;
        ReInit();
        // ReInit has made new cells, so the costume is found again by its row and is now shown as
        // owned.
        SelectCostumeByCostumeData(row);
    }));
}

void CustomCostume::OnEnhance() {
    if (!costume_selected || !costume_selected->costumePreview.isHave()) return;
    Page* page = EnhanceItemPage::OpenPage(costume_selected->costumePreview.uCostume);
    if (!page) return;
    // Enhancing may change the costume, so everything is read again once that page closes.
    page->AfterClose.Add("refresh", true, engine::Bound(this, [this] { RefreshLater(); }));
}
