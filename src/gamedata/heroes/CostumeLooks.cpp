/*
 * Finds the authored picture for a slot or a rarity by searching the registry's lists; the first
 * match wins, and null means that none is authored.
 */
#include "gamedata/heroes/CostumeLooks.h"

#include "core/Letters.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"

namespace Costume {

// The text key is in small letters: Slot::Head gives "slot_head".
std::string SlotIcon::displayname() const { return LanguageTools::LoadName("slot_" + core::ToLower(core::NameOf(slot))); }

engine::Texture* SlotIcon::GetSlotIcon(Slot slot) {
    for (const SlotIcon& one : Store::Game().slotIcons)
        if (one.slot == slot) return one.texture.Get();
    return nullptr;
}

engine::Texture* Frame::GetFrame(Rarity rarity) {
    for (const Frame& one : Store::Game().Frame)
        if (one.rarity == rarity) return one.img_frame.Get();
    return nullptr;
}

}  // namespace Costume
