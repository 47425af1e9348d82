// The library of a platform for PCs on which players are signed in before they start a game.
#pragma once
#include <functional>
#include <memory>
#include <string>

struct RailService {
    virtual ~RailService() = default;
    // Answers with the player's ID there; empty when nobody is signed in.
    virtual void SignIn(std::function<void(const std::string& id)>) = 0;

    static inline std::unique_ptr<RailService> library;  // none: the game wasn't started by the platform
};
