/*
 * Computes scrypt hashes on up to two worker threads and hands each result to the post function.
 * Hash queues a job under the caller's address, TakeNext picks addresses in turn, and Run does the
 * work outside the lock. An address is in turns exactly once while it has waiting jobs, and
 * waiting is the sum over all of them.
 */
#include "services/game/accounts/Passwords.h"

#include <openssl/evp.h>

#include "core/Digest.h"

namespace services::game {

namespace {

std::string Scrypt(const std::string& password, const std::string& salt) {
    core::Digest key{};
    // The memory is 128 * 8 * 32768 bytes, 32 MB, below the limit of 64 MB. Other cost numbers
    // give other hashes, so stored ones would no longer match.
    const int done = EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()), salt.size(),
                                    1 << 15, 8, 3, 64 << 20, key.data(), key.size());
    return done == 1 ? core::Hex(key) : std::string();  // out of memory: matches no password
}

}  // namespace

bool Passwords::Hash(std::string password, std::string salt, const std::string& address, std::function<void(std::string)> done) {
    const std::lock_guard lock(mutex);
    const auto own = jobs.find(address);
    const std::size_t ownWaiting = own == jobs.end() ? 0 : own->second.size();
    // With maxWaiting 100, an address is refused once 21 of its jobs wait.
    if (waiting >= maxWaiting || ownWaiting > maxWaiting / 5 || isStopping) return false;
    if (!ownWaiting) turns.push_back(address);
    jobs[address].push_back({std::move(password), std::move(salt), std::move(done)});
    ++waiting;
    if (workers.size() < 2) workers.emplace_back([this] { Run(); });
    wake.notify_one();
    return true;
}

// The caller holds the mutex and knows that a job waits. If A queues two jobs and then B one, the
// order is A, B, A.
Passwords::Job Passwords::TakeNext() {
    const auto own = jobs.find(turns.front());
    turns.pop_front();
    Job job = std::move(own->second.front());
    own->second.pop_front();
    --waiting;
    if (own->second.empty()) jobs.erase(own);
    else turns.push_back(own->first);
    return job;
}

void Passwords::Run() {
    for (;;) {
        Job job;
        {
            std::unique_lock lock(mutex);
            wake.wait(lock, [&] { return waiting || isStopping; });
            // The workers leave only when the queue is empty, so jobs accepted before Stop are
            // still done.
            if (!waiting) return;
            job = TakeNext();
        }
        post([done = std::move(job.done), hash = Scrypt(job.password, job.salt)] { done(hash); });
    }
}

void Passwords::Stop() {
    {
        const std::lock_guard lock(mutex);
        isStopping = true;
    }
    wake.notify_all();
    // No lock is needed: Hash refuses once isStopping is set, so no worker is added meanwhile.
    for (std::thread& worker : workers) worker.join();
    workers.clear();
}

}  // namespace services::game
