// Sends short e-mails through the operator's mail server, on a thread of its own.
#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>
#include <thread>

#include "services/Settings.h"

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
    void Send(std::string to, std::string subject, std::string text);

private:
    struct Letter {
        std::string to, text;
    };
    void Run();
    std::string Deliver(const Letter&) const;  // what went wrong, or nothing

    const Settings& settings;
    Log& log;
    std::mutex mutex;
    std::condition_variable wake;
    std::deque<Letter> letters;
    bool isStopping = false;
    std::thread thread;
};

}  // namespace services::game
