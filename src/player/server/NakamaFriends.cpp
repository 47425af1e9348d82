// Friends and chat.
#include <algorithm>

#include "engine/Log.h"
#include "player/server/NakamaService.h"


void NakamaService::OnGetFriend(Found<Profiles> done) {
    Calls().Friends({.limit = 50}, [done = std::move(done)](const online::Outcome<wire::game::FriendList>& list) {
        // A failed call gives no value, while a player without friends gives an empty list.
        if (!list) return done({});
        Profiles profiles;
        for (const wire::game::Friend& f : list->friends) profiles.push_back(NakamaUtility::ParseToProfile(f.user));
        done(profiles);
    });
}

void NakamaService::OnAddFriend(const std::string& id, Done done) {
    Calls().AddFriend({id}, [done = std::move(done)](const online::Outcome<online::Nothing>& added) { done(bool(added)); });
}

void NakamaService::JoinChatChannel(const std::string& channelName) {
    lines->socket.JoinChat({channelName}, engine::Bound(this, [this, channelName](const wire::game::Failure* failure) {
        // Listed only once the server has agreed, and only once even after joining twice.
        // WriteChat and LeaveChatChannel go by this list.
        if (!failure && !std::ranges::count(channels, channelName)) channels.push_back(channelName);
    }));
}
void NakamaService::LeaveChatChannel(const std::string& channelName) {
    // Nothing is sent for a channel that isn't listed.
    if (std::erase(channels, channelName)) lines->socket.LeaveChat({channelName}, {});
}
void NakamaService::WriteChat(const std::string& message, const std::string& channelName) {
    // An empty name means the channel joined first among those still listed. If there is none, or
    // the name isn't listed, the message is dropped.
    const auto channel = channelName.empty() ? channels.begin() : std::ranges::find(channels, channelName);
    if (channel == channels.end()) return;
    lines->socket.WriteChat({*channel, {core::ToJson(core::Json::Object().Set("message", message))}}, {});
}
