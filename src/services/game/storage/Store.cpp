/*
 * Queues work from other threads and runs it on one worker thread, the only one to use db once
 * work has begun. Do() adds a piece; Run() takes all that wait, sorts them by how busy their
 * askers kept the worker, and tries them in one transaction, or each in its own if that fails.
 * Only then are the results posted. A second thread with its own connection moves the log into the
 * file. The mutex guards the queue and the flags, not db or busy.
 */
#include "services/game/storage/Store.h"

#include <algorithm>
#include <optional>

namespace services::game {

namespace {

constexpr std::chrono::milliseconds longestBatch{50}, forgetEvery{100};

}  // namespace

Store::Store(const std::filesystem::path& file, Post post) : file(file), db(file), post(std::move(post)) {
    // Runs inside the commit, on the thread that commits. It takes the mutex, so nobody may hold
    // that while committing.
    db.onLog = [this](int pages) {
        if (pages < sweptPages) return;
        if (pages > mostPages) db.Sweep();  // the sweeper never caught up
        const std::lock_guard lock(mutex);
        isSweepDue = true;
        if (!sweeping.joinable()) sweeping = std::thread([this] { Sweep(); });
        sweep.notify_one();
    };
}

// On a thread of its own, since moving these pages takes as long as several commits.
void Store::Sweep() {
    std::optional<Database> sweeper;
    for (;;) {
        {
            std::unique_lock lock(mutex);
            sweep.wait(lock, [&] { return isSweepDue || isStopping; });
            if (isStopping) return;
            // Cleared before the sweep, so a log that grows meanwhile asks for another one.
            // Several requests during one sweep become a single one.
            isSweepDue = false;
        }
        try {
            if (!sweeper) sweeper.emplace(file);
            sweeper->Sweep();
        } catch (const DatabaseError&) {  // no file handle was left, or no room: tried again with the next log
        }
    }
}

void Store::Stop() {
    {
        const std::lock_guard lock(mutex);
        isStopping = true;
    }
    wake.notify_one();
    sweep.notify_one();
    // The worker goes first, because its last commits may still start the sweeping thread. It
    // empties the queue before it ends.
    if (thread.joinable()) thread.join();
    if (sweeping.joinable()) sweeping.join();
}

std::size_t Store::Waiting() const {
    const std::lock_guard lock(mutex);
    return waiting.size();
}

void Store::Do(Work work, Done done, Asker asker) {
    const std::lock_guard lock(mutex);
    if (isStopping) return post([done = std::move(done)] { done(std::make_exception_ptr(DatabaseError("the server is stopping"))); });
    if (!thread.joinable()) thread = std::thread([this] { Run(); });
    waiting.push_back({std::move(work), std::move(done), std::move(asker)});
    wake.notify_one();
}

void Store::Run() {
    for (;;) {
        std::vector<Piece> batch, later;
        {
            std::unique_lock lock(mutex);
            wake.wait(lock, [&] { return !waiting.empty() || isStopping; });
            // Stopping alone doesn't end the loop: what still waits is done first.
            if (waiting.empty()) return;
            batch.swap(waiting);
        }
        SortByBusy(batch);
        if (!RunTogether(batch, later))
            for (Piece& piece : batch) RunAlone(piece);
        post([batch = std::make_shared<std::vector<Piece>>(std::move(batch))] {
            for (Piece& piece : *batch) piece.done(piece.error);
        });
        const std::lock_guard lock(mutex);
        // What was put off goes before what came in meanwhile, so that the stable sort keeps the
        // pieces of one asker in order.
        waiting.insert(waiting.begin(), std::make_move_iterator(later.begin()), std::make_move_iterator(later.end()));
    }
}

void Store::SortByBusy(std::vector<Piece>& batch) {
    if (const auto now = Time::now(); now - forgotten > forgetEvery) {
        // After 200 ms everyone is forgiven 20 ms, so an entry of 15 ms disappears.
        for (auto& [who, time] : busy) time -= (now - forgotten) / 10;  // busy time is forgiven at a tenth of real time
        std::erase_if(busy, [](const auto& b) { return b.second <= Time::duration(); });
        forgotten = now;
    }
    const auto busyOf = [&](const std::string& who) {
        const auto found = busy.find(who);
        return found == busy.end() ? Time::duration() : found->second;
    };
    // An empty id or address is never entered in busy and counts as zero, so work for nobody in
    // particular goes first.
    for (Piece& piece : batch) piece.busy = busyOf(piece.asker.userId) + busyOf(piece.asker.address);
    std::ranges::stable_sort(batch, {}, &Piece::busy);
}

void Store::Run(Piece& piece) {
    // A piece may run a second time, alone, and must not keep the error of the first.
    piece.error = {};
    const auto start = Time::now();
    try {
        piece.work(db);
    } catch (...) {
        piece.error = std::current_exception();
    }
    for (const std::string* who : {&piece.asker.userId, &piece.asker.address})
        if (!who->empty()) busy[*who] += Time::now() - start;
}

// False when the whole transaction failed. What takes too long is left for later.
bool Store::RunTogether(std::vector<Piece>& batch, std::vector<Piece>& later) {
    const auto latest = Time::now() + longestBatch;
    try {
        db.Execute("BEGIN");
        for (std::size_t i = 0; i < batch.size(); ++i) {
            // The first piece runs whatever the time, so each batch gets something done. The clock
            // is read between pieces only: a long one is not cut short.
            if (i && Time::now() > latest) {
                later.assign(std::make_move_iterator(batch.begin() + std::ptrdiff_t(i)), std::make_move_iterator(batch.end()));
                batch.resize(i);
                break;
            }
            db.Execute("SAVEPOINT piece");
            Run(batch[i]);
            if (batch[i].error) {
                // Some errors, such as a full disk, make SQLite undo the whole transaction. The
                // pieces before this one are then lost too, and all must run again.
                if (!db.IsInTransaction()) return false;
                // Undoes this piece only. The savepoint itself stays open after that, so the
                // release below is needed either way.
                db.Execute("ROLLBACK TO piece");
            }
            db.Execute("RELEASE piece");
        }
        db.Execute("COMMIT");
        return true;
    } catch (const DatabaseError&) {
        if (db.IsInTransaction()) db.Execute("ROLLBACK");
        return false;
    }
}

void Store::RunAlone(Piece& piece) {
    try {
        db.Execute("BEGIN");
        Run(piece);
        // Sends a failure of the work down the same path as a failed commit: rolled back, with the
        // error kept for Done.
        if (piece.error) std::rethrow_exception(piece.error);
        db.Execute("COMMIT");
    } catch (...) {
        piece.error = std::current_exception();
        if (db.IsInTransaction()) db.Execute("ROLLBACK");
    }
}

}  // namespace services::game
