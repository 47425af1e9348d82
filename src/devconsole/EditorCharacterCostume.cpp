/*
 * Tries costumes and accessories on an avatar, with arrow keys or buttons. Open() replaces an
 * earlier window and Init() fills both lists; after that the Change methods dress the avatar from
 * the places in index and indexAcc. The accessory on trial is worn together with the kept ones in
 * accIDs, which last as long as the window. Favourites are stored apart from them in
 * PlayerConfigs: a click on a worn accessory saves it there, and a click on a favourite puts it
 * on.
 */
#include "devconsole/EditorCharacterCostume.h"

#include <algorithm>

#include "devconsole/DebugInput.h"
#include "engine/input/Input.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/TextEntry.h"
#include "foundation/settings/PlayerConfigs.h"
#include "foundation/text/CommaList.h"
#include "gamedata/store/StoreCharacter.h"
#include "ui/lists/FillList.h"
#include "ui/motion/AwakeREUItween.h"

namespace {

// The key in PlayerConfigs; with another one, favourites saved earlier would no longer be found.
constexpr const char* favourites = "EditorCharacterCostume";

engine::Texture* Picture(const std::string& id) { return LoadAssetsCenter::LoadItemBagImage(ItemBag::ItemBagType::Costume, id); }

// Beyond either end of the list, starts again with the first one.
const std::string* At(const LoadAssetsCenter::Templates& list, std::int32_t& place) {
    // The corrected place goes back to the caller through the reference. With 5 entries both 5 and
    // -1 become 0, so stepping left from the first doesn't lead to the last.
    if (place < 0 || place >= std::int32_t(list.size())) place = 0;
    return list.empty() ? nullptr : &list[std::size_t(place)]->GetRoot()->name;
}

}  // namespace

void EditorCharacterCostume::Open(AvatarObj& avatar) {
    // Comes before the checks, so an open window is closed even if no new one may follow.
    Close();
    if (!DebugInput::IsAllowed() || !engine::Root::Get()) return;
    engine::Node* node = engine::Instantiate(engine::Load<engine::Template>("Prefabs/System/Setting/EditorCharacterCostume"));
    node->SetParent(engine::Root::Get()->GetNode(), false);
    m_instand = node->Get<EditorCharacterCostume>();
    m_instand->Init(avatar);
}
void EditorCharacterCostume::Close() {
    if (m_instand) engine::Destroy(m_instand->GetNode());
}

// Costumes depend on the hero's ID, accessories don't. Nothing is put on yet, hence the dots
// instead of a name.
void EditorCharacterCostume::Init(AvatarObj& avatar) {
    m_avatar = &avatar;
    Costumes = StoreCharacter::FindCostumes(avatar.ID);
    Accessories = StoreCharacter::FindAccessories();
    costume_name->text = "...";
    ShowFabAccessories();
}

void EditorCharacterCostume::ChangeCostume() {
    const std::string* name = At(Costumes, index);
    if (!name || !m_avatar) return;
    m_avatar->body->OnEquipCostume(*name);
    costume_name->text = *name;
    img_icon->texture = Picture(*name);
}
// Wears first and moves afterwards, so the first press shows entry 0. With index 2 it wears entry
// 2 and leaves 3 for the next press.
void EditorCharacterCostume::ChangeCostumeR() {
    ChangeCostume();
    ++index;
}
// From index 0 this wears entry 0 and leaves -1, which At() turns back into 0 at the next press.
void EditorCharacterCostume::ChangeCostumeL() {
    ChangeCostume();
    --index;
}

// A given id, as from a favourite, leaves indexAcc as it is, so browsing goes on from the same
// place.
void EditorCharacterCostume::ChangeAccessories(std::string id) {
    if (const std::string* name = id.empty() ? At(Accessories, indexAcc) : nullptr) id = *name;
    if (id.empty() || !m_avatar) return;
    accID = acc_name->text = id;
    AwakeREUItween::ReAllTween(*acc_name->GetNode(), true);
    // The new one comes first, then the kept ones without a duplicate: kept a and b with new b
    // give b, a.
    std::vector<std::string> worn{id};
    for (const std::string& kept : accIDs)
        if (kept != id) worn.push_back(kept);
    // Everything comes off first; otherwise the accessory tried before would stay on without being
    // kept.
    m_avatar->body->OnUnEquipAccessories();
    m_avatar->body->OnEquipAccessories(worn);
    FillList(*grid, pIconAcc, worn, [this](CostumeIcon& each, const std::string& wornID) {
        each.icon->texture = Picture(wornID);
        each.press = [this, wornID] { SaveFabAccessories(wornID); };
    });
}
void EditorCharacterCostume::ChangeAccessoriesR() {
    ChangeAccessories({});
    ++indexAcc;
}
void EditorCharacterCostume::ChangeAccessoriesL() {
    ChangeAccessories({});
    --indexAcc;
}

// Keeps the accessory last put on, once only, then wears the one at the current place beside it.
// Before any has been tried, accID is empty and nothing happens.
void EditorCharacterCostume::KeepAccessories() {
    if (accID.empty()) return;
    if (std::ranges::count(accIDs, accID) == 0) accIDs.push_back(accID);
    ChangeAccessories({});
}

void EditorCharacterCostume::SaveFabAccessories(const std::string& id) {
    PlayerConfigs::SetValue(favourites, Service::String::AddCommarString(id, PlayerConfigs::GetString(favourites), true));
    ShowFabAccessories();
}
void EditorCharacterCostume::ShowFabAccessories() {
    std::vector<std::string> ids = Service::String::CommarStringToList(PlayerConfigs::GetString(favourites));
    // An empty entry would become an icon without an accessory, and a click on it would count as a
    // request for the current place in the list.
    std::erase(ids, "");
    FillList(*gridFav, pFavAcc, ids, [this](CostumeIcon& each, const std::string& id) {
        each.icon->texture = Picture(id);
        each.press = [this, id] { ChangeAccessories(id); };
    });
}
// Clears only the saved favourites; what the avatar wears and accIDs stay.
void EditorCharacterCostume::ClearFab() {
    PlayerConfigs::ClearValue(favourites);
    ShowFabAccessories();
}

void EditorCharacterCostume::Step() {
    // Arrows, enter and remove belong to the text entry while one is selected.
    if (engine::TextEntry::Selected()) return;
    using engine::Key;
    const std::pair<Key, void (EditorCharacterCostume::*)()> keys[] = {
        {Key::right, &EditorCharacterCostume::ChangeCostumeR},    {Key::left, &EditorCharacterCostume::ChangeCostumeL},
        {Key::down, &EditorCharacterCostume::ChangeAccessoriesR}, {Key::up, &EditorCharacterCostume::ChangeAccessoriesL},
        {Key::enter, &EditorCharacterCostume::KeepAccessories},   {Key::remove, &EditorCharacterCostume::ClearFab}};
    for (const auto& [key, act] : keys)
        if (engine::IsKeyPressed(key)) (this->*act)();
}
