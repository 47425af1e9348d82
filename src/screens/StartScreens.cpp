/*
 * Prepares the screens in one call. It registers behaviour kinds with the engine, points hooks of
 * the match code at chat and blocking, and then calls the start functions of the screen folders.
 * By the rule in GamePages a folder fills its doors when it starts, so a button whose folder has
 * not started yet finds an empty door.
 */
#include "screens/StartScreens.h"

#include "match/bots/BotSystem.h"
#include "match/event/PlayerEventManager.h"
#include "match/player/PlayingData.h"
#include "screens/account/StartAccount.h"
#include "screens/bag/StartBag.h"
#include "screens/boxes/StartBoxes.h"
#include "screens/chat/BlockPlayer.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/chat/MessageChatBar.h"
#include "screens/chat/MessageObj.h"
#include "screens/exchange/StartExchange.h"
#include "screens/flow/InterfaceSystem.h"
#include "screens/frontend/StartFrontend.h"
#include "screens/heroes/StartHeroes.h"
#include "screens/hud/StartHud.h"
#include "screens/lobby/StartLobby.h"
#include "screens/menu/StartMenu.h"
#include "screens/progression/StartProgression.h"
#include "screens/settings/StartSettings.h"
#include "screens/shared/CharacterPreview.h"
#include "screens/shared/StartShared.h"
#include "screens/shared/details/ActionInfoContent.h"
#include "screens/shared/details/ActionItemDetail.h"
#include "screens/shared/world/BlurredIsland.h"
#include "screens/shop/StartShop.h"
#include "screens/social/StartSocial.h"

void StartScreens() {
    engine::AddBehaviourKinds<InterfaceSystem, CharacterPreview, MainWorld, BlurredIsland>();
    engine::AddBehaviourKinds<MessagePage, MessageFace, MessageObj, MessageChatBar, ActionInfoContent, ActionItemDetail, DetailObj>();
    // Assigned before the folders start, so a message that comes in during their start already
    // finds its receiver.
    PlayerEventManager::onMessage = CommunicationSystem::Callback;
    PlayingData::askToBlock = AskToBlock;
    // Wraps the chat's send call, so a bot's line goes out through CommunicationSystem with the
    // bot as its sender.
    BotSystem::onSaid = [](const PlayingData& bot, const std::string& thought) { CommunicationSystem::OnSendMessage(bot, thought); };
    StartShared();
    StartFrontend();
    StartAccount();
    StartSettings();
    StartLobby();
    StartHud();
    StartMenu();
    StartHeroes();
    StartShop();
    StartProgression();
    StartSocial();
    StartBoxes();
    StartBag();
    StartExchange();
}
