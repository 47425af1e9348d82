/*
 * Ties a piece to its costume and plays the piece's own clips on request.
 */
#include "arena/avatar/AvatarCostumeObj.h"

#include "arena/avatar/AvatarCostume.h"
#include "engine/motion/ClipPlayer.h"

void AvatarCostumeObj::Init(AvatarCostume* owner) { m_avatarCostume = owner; }

AvatarCostume* AvatarCostumeObj::avatarCostume() const {
    // Looks only at the direct parent, and remembers what it finds.
    if (!m_avatarCostume && GetNode()->GetParent()) m_avatarCostume = GetNode()->GetParent()->Get<AvatarCostume>();
    return m_avatarCostume.Get();
}

engine::ClipPlayer* AvatarCostumeObj::animation() const { return GetNode()->Get<engine::ClipPlayer>(); }

void AvatarCostumeObj::CallbackToCostume(std::string_view InCase, std::string_view Data) {
    engine::ClipPlayer* player = InCase == "animation" ? animation() : nullptr;
    if (!player) return;
    // Stops first, so an unknown clip name leaves the piece without a running clip.
    player->Stop();
    if (player->Find(Data)) player->Play(Data);
}
