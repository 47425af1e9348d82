/*
 * Builds the lists of what the player owns from the record and finds things in them by ID. The
 * constructor wraps the entries in views and drops those that are not Avalible(), so the searches
 * and IsHave() do not see them either. The lists are filled once, while each view shares its entry
 * with the record: a changed entry shows at once, but an added one needs a view of its own here.
 */
#include "player/views/Inventory.h"

#include "player/record/UserProperty.h"

namespace User::Inspector {

namespace {

template <class View, class List> std::vector<View> ViewsOf(const List& entries, UserData& user) {
    std::vector<View> views;
    views.reserve(entries.size());
    for (const auto& entry : entries)
        if (View view(entry, user); view.Avalible()) views.push_back(std::move(view));
    return views;
}

// The key is a pointer to the member that holds the ID, as its name differs from model to model.
// Without a match the view is empty, which converts to false.
template <class View, class Key> View Find(const std::vector<View>& views, std::string_view id, Key key) {
    for (const View& view : views)
        if ((view.Raw().*key) == id) return view;
    return {};
}

}  // namespace

// The UserData must already be held by a shared_ptr, because the views take a weak_ptr from it.
// Otherwise that pointer stays empty, and the views fall back on the signed-in player's tools.
Inventory::Inventory(UserData& user) : ParentInspector(user) {
    const Model::Inventory& owned = Raw().GameData.Inventory;
    ItemBags = ViewsOf<UserItemBag>(owned.ItemBags, user);
    Durables = ViewsOf<UserDurable>(owned.Durables, user);
    Costumes = ViewsOf<UserCostume>(owned.Costumes, user);
    Characters = ViewsOf<UserCharacter>(owned.Characters, user);
}

UserItemBag Inventory::FindItemBag(std::string_view id) const { return Find(ItemBags, id, &Model::ItemBag::ItemID); }
UserDurable Inventory::FindDurable(std::string_view id) const { return Find(Durables, id, &Model::Durable::ID); }
UserCostume Inventory::FindCostume(std::string_view id) const { return Find(Costumes, id, &Model::Costume::CostumeID); }
UserCharacter Inventory::FindCharacter(std::string_view id) const { return Find(Characters, id, &Model::Character::CharacterID); }

bool Inventory::IsHave(GameReward::RewardType type, std::string_view id) const {
    switch (type) {
        case GameReward::RewardType::ItemBag: return bool(FindItemBag(id));
        case GameReward::RewardType::Durable: return bool(FindDurable(id));
        case GameReward::RewardType::Costume: return bool(FindCostume(id));
        case GameReward::RewardType::Character: return bool(FindCharacter(id));
        // Rewards that are not kept in one of the four lists, such as currencies, count as not
        // owned.
        default: return false;
    }
}

}  // namespace User::Inspector
