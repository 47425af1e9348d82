/*
 * Saves and loads records in coroutines that leave the slow file work to jobs and wait for them
 * frame by frame. SaveSync queues a save, and a single WriteAll works the queue off: first the
 * hashes among the saved values, then the file, then its copy. ReadOne waits for the saves asked
 * for before it, tries the file and its copy, and ends with a fresh record if neither will do.
 * Both hold the folder lock over all their steps on the files, so that a hash and its file are
 * seen together.
 */
#include "player/save/LocalMachine.h"

#include <array>

#include "core/CheckedFile.h"
#include "core/Files.h"
#include "core/FolderLock.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Guarded.h"
#include "engine/Job.h"
#include "engine/Log.h"
#include "engine/SavedValues.h"
#include "engine/Scene.h"
#include "foundation/settings/GameSetting.h"

namespace LocalMachine {

namespace {

std::string HashKey(const std::string& userID) { return "sh_" + userID; }
std::string HashBeforeKey(const std::string& userID) { return "sh_" + userID + "_before"; }

// A job's result, shared with the job.
template <class T> using Shared = std::shared_ptr<std::optional<T>>;
using Lock = std::shared_ptr<std::unique_ptr<core::FolderLock>>;

// Why this file is not the one written for this player; empty if it is.
std::string FindFault(const RecordFile::Reading& reading, const std::string& userID) {
    // The fault is empty here too if there is no file; callers tell that case by the missing
    // record.
    if (!reading.record) return reading.fault;
    if (reading.record->UserID != userID) return "it belongs to another player";
    if (!GameSetting::setting().IsHashLocalProtection) return {};
    engine::SavedValues& saved = engine::GetSaved();
    // Another game on this device may have saved since these values were last read.
    saved.ReadAgain();
    const std::string hash = saved.GetText(HashKey(userID));
    // Without a stored hash there is nothing to compare, so the file passes. If a save got no
    // further than its hash, the key holds the new hash B while the file still has A, which is
    // then found under the "before" key.
    const bool isKnown = hash.empty() || reading.hash == hash || reading.hash == saved.GetText(HashBeforeKey(userID));
    return isKnown ? "" : "it was changed outside the game";
}

}  // namespace

void Client::Init() {
    if (instance) return;
    engine::Node* node = engine::CreateNode("LocalMachine");
    engine::Keep(node);
    instance = node->Add<Client>();
}

// Gives a pointer to a pointer: callers own the outer one, and the engine's hold is the inner one.
// So LetGo can empty the inner one while callers still keep theirs.
std::shared_ptr<void> Client::HoldQuit() {
    std::erase_if(holds, [](const auto& hold) { return hold.expired(); });
    const auto hold = std::make_shared<Hold>(engine::HoldQuit());
    holds.push_back(hold);
    return hold;
}

engine::Routine Client::LetGo() {
    co_await engine::RealSeconds(5);
    for (const auto& open : holds)
        if (const auto hold = open.lock()) hold->reset();
}

void Client::SaveSync(const std::string& userID, std::string json, std::function<void(bool)> done) {
    saves.push_back({userID, std::move(json), std::move(done)});
    ++asked;
    // A size of 1 means that the queue was empty and no WriteAll is running. Otherwise the running
    // one gets to this save by itself.
    if (saves.size() == 1) Run(WriteAll());
}

engine::Routine Client::WriteAll() {
    while (!saves.empty()) {
        // The reference outlives the waits below: push_back on a deque leaves references to its
        // elements valid, and the front is removed only at the end of the loop.
        const Save& save = saves.front();
        const Shared<RecordFile::Text> file = std::make_shared<std::optional<RecordFile::Text>>();
        engine::Job job("record's text", [file, json = save.json] { file->emplace(json); });
        while (job.IsRunning()) co_await engine::NextFrame();

        bool isWritten = false;
        // Still empty if the job failed, for example on text that is not JSON; the save then
        // counts as not written.
        if (*file) {
            const std::filesystem::path path = RecordFile::getFilePath(save.userID);
            // Hash and file change together, however slowly: another game on this device reads and writes them before or after.
            const Lock lock = std::make_shared<std::unique_ptr<core::FolderLock>>();
            const auto existing = std::make_shared<std::string>();
            job = engine::Job("record's lock", [lock, existing, path] {
                *lock = std::make_unique<core::FolderLock>(path.parent_path());
                *existing = RecordFile::Read(path).hash;
            });
            while (job.IsRunning()) co_await engine::NextFrame();

            engine::SavedValues& saved = engine::GetSaved();
            const std::string key = HashKey(save.userID), before = HashBeforeKey(save.userID);
            saved.ReadAgain();
            // Say the file has hash A and a save wrote only its hash B: the key holds B, "before"
            // holds A. The next save must leave A there, since moving B over it would make the
            // file on disk unknown.
            const bool wasUnfinished = !existing->empty() && *existing == saved.GetText(before);  // the last save wrote only the hash
            if (!wasUnfinished) saved.SetText(before, saved.GetText(key));
            saved.SetText(key, (*file)->hash);
            saved.WriteAside();
            while (!(saved.IsWritten(key) && saved.IsWritten(before)) && !saved.HasFailed()) {
                co_await engine::NextFrame();
                saved.WriteAside();  // another write may have been on its way
            }
            // Without its hash on disk the new file would look changed from outside, so it is not
            // written at all.
            if (saved.IsWritten(key)) {
                job = engine::Job("record's file", [file, path] {
                    core::WriteFile(path, (*file)->text, core::ReadableBy::owner);
                    try {
                        // A failure here is only logged, because the callback reports on the file
                        // itself.
                        core::WriteFile(core::CopyOf(path), (*file)->text, core::ReadableBy::owner);
                    } catch (const std::exception& e) {  // the file itself is written
                        engine::LogError(e.what());
                    }
                });
                while (job.IsRunning()) co_await engine::NextFrame();
                isWritten = !job.HasFailed();
            }
        }
        // The save stays in front until its callback has run, so that another save asked for there waits its turn.
        if (const auto done = std::move(saves.front().done)) engine::Guarded(GetNode(), [&] { done(isWritten); });
        saves.pop_front();
        // Counts failed saves too, or a ReadOne that waits for them would never go on.
        ++over;
    }
}

void Client::LoadUserData(const std::string& userID, std::function<void(User::UserProperty)> done) {
    Run(ReadOne(userID, std::move(done)));
}

engine::Routine Client::ReadOne(std::string userID, std::function<void(User::UserProperty)> done) {
    const std::filesystem::path path = RecordFile::getFilePath(userID);
    const std::array<std::filesystem::path, 2> copies{path, core::CopyOf(path)};
    // With asked at 5 and over at 3, this waits for two more saves. Saves asked for meanwhile
    // raise asked, but not the number kept here.
    for (const std::uint64_t before = asked; over < before;) co_await engine::NextFrame();
    const Lock lock = std::make_shared<std::unique_ptr<core::FolderLock>>();
    bool isDamaged = false;
    for (const std::filesystem::path& file : copies) {
        const Shared<RecordFile::Reading> reading = std::make_shared<std::optional<RecordFile::Reading>>();
        const engine::Job job("record's file", [lock, reading, file] {
            if (!*lock) *lock = std::make_unique<core::FolderLock>(file.parent_path());
            *reading = RecordFile::Read(file);
        });
        while (job.IsRunning()) co_await engine::NextFrame();
        if (!*reading) reading->emplace();
        const std::string fault = FindFault(**reading, userID);
        if ((*reading)->record && fault.empty()) {
            // The folder is free again before the callback runs.
            lock->reset();
            done(std::move(*(*reading)->record));
            co_return;
        }
        if (fault.empty()) continue;  // there is none
        isDamaged = true;
        // Moved away so that the next save doesn't overwrite what may still be of use.
        const auto kept = engine::SetAside(file);
        engine::LogError(file.string() + " is not used: " + fault + (kept ? "; kept as " + kept->filename().string() : ""));
    }
    // Set before the callback, which can then ask HasLost. An earlier loss that nobody has asked
    // about stays noted.
    hasLost |= isDamaged;
    lock->reset();
    done(User::UserProperty::Fresh(userID));
}

}  // namespace LocalMachine
