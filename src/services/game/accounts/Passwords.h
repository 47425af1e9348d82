// Checks passwords on workers of their own, two at a time: each costs a third of a second and 32 MB by design. Addresses
// take turns, so that many requests from one don't hold up the others.
#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace services::game {

class Passwords {
public:
    using Post = std::function<void(std::function<void()>)>;
    Passwords(std::size_t maxWaiting, Post post) : maxWaiting(maxWaiting), post(std::move(post)) {}
    ~Passwords() { Stop(); }
    void Stop();

    // False when too many wait already, in all or from this address.
    bool Hash(std::string password, std::string salt, const std::string& address, std::function<void(std::string)> done);

private:
    struct Job {
        std::string password, salt;
        std::function<void(std::string)> done;
    };
    void Run();
    Job TakeNext();

    const std::size_t maxWaiting;
    Post post;
    std::mutex mutex;
    std::condition_variable wake;
    std::map<std::string, std::deque<Job>> jobs;  // by address
    std::deque<std::string> turns;                // the addresses that have jobs
    std::size_t waiting = 0;
    bool isStopping = false;
    std::vector<std::thread> workers;
};

}  // namespace services::game
