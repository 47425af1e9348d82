// The doors between pages that are built side by side. The folder that a page lives in fills its door when it starts; a button
// whose door is empty is hidden. Once both ends stand, a plain call of the page's class takes the door's place.
//
//     GamePages::OpenMail = [] { return MailboxPage::OpenPage(); };      // StartSocial
//     if (GamePages::OpenMail) GamePages::LeaveMenu([] { return GamePages::OpenMail(); });
#pragma once
#include <functional>
#include <memory>
#include <string>

#include "core/Above.h"
#include "gamedata/match/JoinType.h"
#include "gamedata/match/LaunchMode.h"
#include "online/RelayListener.h"
#include "screens/shared/navigation/MenuType.h"

class Page;
namespace engine {
class Node;
}
namespace Character {
struct CharacterData;
}
namespace ItemBag {
struct ItemBagData;
}
namespace Playing {
class PlayingInfo;
}
namespace PlayingCompact {
struct PreparingData;
struct UserCharacter;
}
namespace User {
class UserData;
}
namespace User::Inspector {
class UserCharacter;
class UserCostume;
}

struct GamePages {
    using Action = std::function<void()>;
    using Opening = std::function<Page*()>;  // whoever calls knows page and direction
    using Ticket = std::shared_ptr<PlayingCompact::PreparingData>;
    template <class Signature> using Door = core::Above<Signature>;

    // ---- Pages that anybody may open.
    static inline Door<Page*()> OpenProfile, OpenLevelReward, OpenShop, OpenExchange, OpenBag, OpenRoster, OpenMissions, OpenRank,
        OpenBattlePass, OpenFriends, OpenMail, OpenNews, OpenManual, OpenModes;
    static inline Door<void()> OpenGemShop, OpenBoosters;
    static inline Door<Page*(const Character::CharacterData*)> OpenHero;  // none: his own
    static inline Door<Page*(const Character::CharacterData&, const User::Inspector::UserCostume&)> OpenCostume;
    static inline Door<Page*(const User::Inspector::UserCostume&)> OpenEnhancement;
    static inline Door<Page*()> SummonInRoster;  // a hero who has just been drawn
    // A level reached. Empty: closed() at once.
    static inline Door<void(std::int32_t level, engine::Node* parent, Action closed)> OpenLevelUp = [](auto, auto, auto closed) {
        if (closed) closed();
    };
    // Parts of the profile: below this node, and what to do when he has chosen another.
    static inline Door<Page*(engine::Node* root, Action changed)> OpenAvatars, OpenFinishingMoves;

    // ---- The menu fills these.
    // Hides the menu until the last page that was opened so has closed; elsewhere it only opens the page.
    static inline Door<void(Opening)> LeaveMenu = [](const Opening& open) { open(); };
    static inline Door<void(MenuType, Opening)> OnOpen = [](auto, const Opening& open) { open(); };  // the same by the bar below
    static inline Door<void(MenuType, std::int32_t count)> UpdateNotifOnMenu;
    static inline Door<void(const std::string& name)> OpenSubmenu;  // friend, mail, rank, news, manual, shop
    static inline Door<void()> RestoreHeader;                       // of the open container of pages, in the bar above
    static inline Door<void(Action finish, bool isHideHero)> HideInterface = [](const Action& finish, bool) {
        if (finish) finish();
    };
    static inline Door<void(bool isDisplay, bool isIgnoreResource)> DisplayPanelAndResource;
    static inline Door<void()> RefreshInterface, OnBackfromWaittingRoom, InitNewsButton, OnForceSelectUpdateHero;
    static inline Door<void(const User::Inspector::UserCharacter*)> UpdateCharacterCenter;  // none: his own hero
    static inline Door<void(const PlayingCompact::UserCharacter&)> OnTryHero;
    // It asks for these whenever it shows: what is new among the heroes, which missions are done. They answer with UpdateNotifOnMenu.
    static inline Door<void()> UpdateNotifOnMainMenu, CheckAndUpdateProgress;
    struct Entry {  // a way into a match
        std::string roomname, modeID;
        JoinType joinType{};
        RoomPermission permission{};
        LaunchMode::LaunchType launchType{};
        std::function<void(const std::string&)> state;                  // "start", "preparing", "findingroom", "finish-..", "fail-.."
        std::function<void(const online::OperationResponse&)> failure;  // the relay refused
    };
    static inline Door<Ticket(const Entry&)> OnGotoWaittingRoom;
    static inline Door<void(const std::string& name, const std::string& key, const std::string& id, std::int64_t sentAt, Ticket)> NewInvite;

    // ---- The lobby fills these.
    static inline Door<Page*(Ticket)> OpenWaitingRoom;
    static inline Door<Page*(std::function<void(const std::string& code)>)> OpenJoinRoom;  // without an action it joins that room
    static inline Door<bool()> AskToLeaveRoom;  // false: there is no room
    static inline Door<bool(const std::string& userID)> IsInRoom;

    // ---- What the waiting room and a match ask of heroes, bag and friends.
    static inline Door<Page*(std::function<void(const PlayingCompact::UserCharacter*)>)> ChooseHero;  // none: closed
    static inline Door<Page*(std::function<void(ItemBag::ItemBagData*)>)> ChoosePocket;
    static inline Door<Page*(Playing::PlayingInfo&)> OpenProfileInGame;  // may answer none: it opens later
    static inline Door<void(const std::string& userID)> AddFriend;

    // ---- The lessons fill these.
    static inline Door<void()> OnMainMenu, OnCharacterPalette, OnPreparing;
};
