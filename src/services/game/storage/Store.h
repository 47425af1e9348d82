// Runs all work on the database, one piece after the other, on a thread of its own. Pieces that wait together share one commit;
// nobody hears of a change before it is safe on the disk, and none is ever half done. The requests of one player are done in order.
#pragma once
#include <chrono>
#include <condition_variable>
#include <exception>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

#include "services/game/storage/Database.h"

namespace services::game {

class Store {
public:
    // May run twice, if another piece makes the shared commit fail. An exception undoes its own changes and no others.
    using Work = std::function<void(Database&)>;
    using Done = std::function<void(std::exception_ptr)>;
    using Post = std::function<void(std::function<void()>)>;

    // Every Done is handed to this function, which runs it on the thread that the caller wants.
    Store(const std::filesystem::path&, Post);
    ~Store() { Stop(); }
    void Stop();  // after all that was asked for

    // Players and addresses that kept it busy lately wait behind the others: this says for whom the work is.
    struct Asker {
        std::string userId, address;
    };
    void Do(Work, Done, Asker = {});
    std::size_t Waiting() const;
    Database& BeforeStart() { return db; }  // only until the first Do()

private:
    using Time = std::chrono::steady_clock;
    struct Piece {
        Work work;
        Done done;
        Asker asker;
        std::exception_ptr error;
        Time::duration busy{};
    };
    void Run();
    void SortByBusy(std::vector<Piece>&);
    void Run(Piece&);
    bool RunTogether(std::vector<Piece>&, std::vector<Piece>& later);
    void RunAlone(Piece&);

    void Sweep();

    static constexpr int sweptPages = 400, mostPages = 50'000;
    const std::filesystem::path file;
    Database db;
    Post post;
    mutable std::mutex mutex;
    std::condition_variable wake;
    std::vector<Piece> waiting;
    std::unordered_map<std::string, Time::duration> busy;  // by user id and by address: how long each took lately
    Time::time_point forgotten;
    bool isStopping = false, isSweepDue = false;
    std::condition_variable sweep;
    std::thread thread, sweeping;
};

}  // namespace services::game
