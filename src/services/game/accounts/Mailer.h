// Sends codes through the operator's mail server, on a thread of its own. If the server is a folder on this machine, each mail
// becomes a file there that only its owner can read.
#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>
#include <thread>

#include "services/Settings.h"
#include "services/game/accounts/SendEmail.h"

namespace services {
class Log;
}

namespace services::game {

class Mailer {
public:
    Mailer(const Settings& settings, Log& log) : settings(settings), log(log) {}
    ~Mailer() { Stop(); }
    void Stop();

    bool CanSend() const { return !settings.mailServer.empty(); }
    // Nobody waits for the outcome; a failure is in the log.
    void Send(const std::string& to, SendEmail, std::string_view code);

private:
    struct Letter {
        std::string to, text;
    };
    void Run();
    // What went wrong, or nothing.
    std::string Deliver(const Letter&) const;
    std::string PutInto(const std::filesystem::path& folder, const Letter&) const;

    const Settings& settings;
    Log& log;
    std::mutex mutex;
    std::condition_variable wake;
    std::deque<Letter> letters;
    bool isStopping = false;
    std::thread thread;
};

}  // namespace services::game
