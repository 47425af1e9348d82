/*
 * Blocks a player once the user has confirmed it. A player who is already on the list only brings
 * up the notice. Otherwise the work waits in the popup's Confirm callback, which stores the block,
 * shows the same notice, tells the caller and reports the change to analytics.
 */
#include "screens/chat/BlockPlayer.h"

#include <algorithm>

#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"
#include "match/player/PlayingData.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/api/BucketSocial.h"
#include "player/views/Record.h"
#include "ui/popups/PopupPage.h"

void AskToBlock(const PlayingData& player, std::function<void()> onSuccess) {
    const std::string id = player.playingInfo().playingCompact.Stored().UserID, name = player.userName();
    const auto tell = [] {
        PopupPage::Open(PopupType::Notification,
                        {.Message = LanguageTools::LoadName("blacklisted"), .Icon = Store::GUI().img.icon_Warning});
    };
    const auto& blocked = Owner::User->Record->BlackList();
    // Returns without running onSuccess, so a caller can't count on it for a player who was
    // blocked before.
    if (std::ranges::any_of(blocked, [&](const auto& each) { return each.UserID == id; })) return tell();
    // Captures copies, because Confirm runs after this function has returned and its locals are
    // gone.
    PopupPage::Open(PopupType::Confirm, {.Message = LanguageTools::LoadName("blacklist_confirm"), .Confirm = [=] {
                                             Bucket::UserPlayerEntity::SetBlackList(id, name);
                                             tell();
                                             if (onSuccess) onSuccess();
                                             using Change = EngineAnalytics::FriendList;
                                             Change::OnFriendListChange(id, true, Change::FriendListChangeType::BlackList);
                                         }});
}
