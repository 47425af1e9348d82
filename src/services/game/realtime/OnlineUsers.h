// The players who show as online. Written by the sockets, read by calls.
#pragma once
#include <mutex>
#include <set>
#include <shared_mutex>
#include <string>

namespace services::game {

class OnlineUsers {
public:
    void Set(const std::string& userId, bool isOnline) {
        const std::unique_lock lock(mutex);
        isOnline ? void(users.insert(userId)) : void(users.erase(userId));
    }
    bool Has(const std::string& userId) const {
        const std::shared_lock lock(mutex);
        return users.contains(userId);
    }

private:
    mutable std::shared_mutex mutex;
    std::set<std::string> users;
};

}  // namespace services::game
