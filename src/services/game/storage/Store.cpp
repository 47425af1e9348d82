#include "services/game/storage/Store.h"

namespace services::game {

Store::Store(const std::filesystem::path& file, Post post) : file(file), db(file), post(std::move(post)) {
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
    Database sweeper(file);
    for (;;) {
        {
            std::unique_lock lock(mutex);
            sweep.wait(lock, [&] { return isSweepDue || isStopping; });
            if (isStopping) return;
            isSweepDue = false;
        }
        sweeper.Sweep();
    }
}

void Store::Stop() {
    {
        const std::lock_guard lock(mutex);
        isStopping = true;
    }
    wake.notify_one();
    sweep.notify_one();
    if (thread.joinable()) thread.join();
    if (sweeping.joinable()) sweeping.join();
}

std::size_t Store::Waiting() const {
    const std::lock_guard lock(mutex);
    return waiting.size();
}

void Store::Do(Work work, Done done) {
    const std::lock_guard lock(mutex);
    if (isStopping) return post([done = std::move(done)] { done(std::make_exception_ptr(DatabaseError("the server is stopping"))); });
    if (!thread.joinable()) thread = std::thread([this] { Run(); });
    waiting.push_back({std::move(work), std::move(done), {}});
    wake.notify_one();
}

void Store::Run() {
    for (;;) {
        std::vector<Piece> batch;
        {
            std::unique_lock lock(mutex);
            wake.wait(lock, [&] { return !waiting.empty() || isStopping; });
            if (waiting.empty()) return;
            batch.swap(waiting);
        }
        if (!RunTogether(batch))
            for (Piece& piece : batch) RunAlone(piece);
        post([batch = std::make_shared<std::vector<Piece>>(std::move(batch))] {
            for (Piece& piece : *batch) piece.done(piece.error);
        });
    }
}

// False when the whole transaction came to nothing.
bool Store::RunTogether(std::vector<Piece>& batch) {
    try {
        db.Execute("BEGIN");
        for (Piece& piece : batch) {
            db.Execute("SAVEPOINT piece");
            piece.error = {};
            try {
                piece.work(db);
            } catch (...) {
                piece.error = std::current_exception();
                if (!db.IsInTransaction()) return false;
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
    piece.error = {};
    try {
        db.Execute("BEGIN");
        piece.work(db);
        db.Execute("COMMIT");
    } catch (...) {
        piece.error = std::current_exception();
        if (db.IsInTransaction()) db.Execute("ROLLBACK");
    }
}

}  // namespace services::game
