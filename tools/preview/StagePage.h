// The staged moments of a match as a player sees them: its entrance, a close-up of an action, a last blow and the end after it.
#pragma once
#include "engine/Node.h"

namespace preview {

void OpenEntrance(const std::string& mode);

class StagePage : public engine::Behaviour {
public:
    static void OpenCloseUp(const std::string& actionID);
    static void OpenLastBlow(const std::string& finishHimID);  // in a duel: it ends the match

    void Step() override;
    void Removed() override;
    FIELDS_AFTER(engine::Behaviour);

private:
    static void Open(const std::string& actionID, const std::string& finishHimID, bool isLast);
    void Strike() const;

    std::string action, finishHim;
    bool isLast = false, isReady = false;
};

}  // namespace preview
