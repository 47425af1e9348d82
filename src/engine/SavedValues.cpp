/*
 * Keeps named values in memory as one JSON object and remembers which keys changed, so that a
 * write merges just those into what the disk holds. Getters read memory; setting or deleting marks
 * the key in changed. Write() saves on the calling thread, while WriteAside() moves the marks to
 * sent and gives a job its own snapshot. If that job fails, TakeBackFailed() returns the marks.
 * The functions at the end hold the game's one instance and pace its background writes.
 */
#include "engine/SavedValues.h"

#include <cmath>
#include <memory>
#include <thread>

#include "core/CheckedFile.h"
#include "core/Digest.h"
#include "core/FolderLock.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/World.h"

namespace engine {
namespace fs = std::filesystem;

namespace {

// Keys and items are parallel lists, so both lose the entry at the same index. A key that isn't
// there changes nothing.
void Remove(core::Json& values, std::string_view key) {
    for (std::size_t i = 0; i < values.keys.size(); ++i) {
        if (values.keys[i] != key) continue;
        values.keys.erase(values.keys.begin() + std::ptrdiff_t(i));
        values.items.erase(values.items.begin() + std::ptrdiff_t(i));
        return;
    }
}

// Reveals damage; files written by hand have no check.
constexpr std::string_view checkKey = "check of this file";
// Covers the compact text of the values, not the bytes of the file, so indentation doesn't matter.
// It must be taken while checkKey is not among the values.
std::string CheckOf(const core::Json& values) { return core::Hex(core::Sha256(core::ToJson(values))).substr(0, 16); }

core::Json ReadSound(const fs::path& file) {
    const auto text = core::ReadFile(file);
    if (!text) throw std::runtime_error(file.string() + " cannot be read");
    core::Json values = core::Json::Parse(*text, file.string());
    if (!values.IsObject()) throw std::runtime_error(file.string() + " holds no values");
    if (!values.Find(checkKey)) return values;
    const std::string check = values[checkKey].Text();
    // Taken out before comparing, because the check was computed without it. This also keeps it
    // from showing up among the game's values.
    Remove(values, checkKey);
    if (check != CheckOf(values)) throw std::runtime_error(file.string() + " is damaged");
    return values;
}
core::Json ReadEither(const fs::path& file) {
    try {
        return ReadSound(file);
    } catch (const std::exception&) {
        // Without a readable copy, the main file's fault is passed on; otherwise the copy decides,
        // and a fault in it is the one reported.
        if (!core::ReadFile(core::CopyOf(file))) throw;
        return ReadSound(core::CopyOf(file));
    }
}

// Another running copy of the game may have written to the file since: this only updates the values that changed here.
void WriteChanges(const fs::path& file, const core::Json& values, const std::set<std::string, std::less<>>& changed) {
    // Held from reading to writing, so that no other holder of the lock can write in between and
    // have its values overwritten.
    const core::FolderLock lock(file.parent_path());
    core::Json all = values;
    try {
        all = ReadEither(file);
    } catch (const std::exception&) {  // missing, or damaged since the start: the values in memory replace it
    }
    // A changed key without a value was deleted here, so it leaves the file too.
    for (const std::string& key : changed)
        if (const core::Json* value = values.Find(key)) all.Member(key) = *value;
        else Remove(all, key);
    // The right side is evaluated first, so the check is computed before its own key joins the
    // object.
    all.Member(checkKey) = CheckOf(all);
    const std::string text = core::ToJson(all, {.indent = true});
    for (const fs::path& place : {file, core::CopyOf(file)}) core::WriteFile(place, text, core::ReadableBy::owner);
}

}  // namespace

SavedValues::SavedValues(fs::path f) : file(std::move(f)) { Read(); }

void SavedValues::Read() {
    std::error_code error;
    // With neither file there, as at a first start, the defaults stay and nothing is logged.
    if (!fs::exists(file, error) && !error && !fs::exists(core::CopyOf(file), error)) return;
    std::string what;
    try {
        values = ReadSound(file);
        return;
    } catch (const std::exception& e) {
        what = e.what();
    }
    const auto kept = SetAside(file);
    try {
        values = ReadSound(core::CopyOf(file));
        LogError(what + "; it was restored from the other copy");
        return Guarded(nullptr, [&] { core::WriteFile(file, core::ReadFile(core::CopyOf(file)).value_or(""), core::ReadableBy::owner); });
    } catch (const std::exception&) {
        SetAside(core::CopyOf(file));
    }
    isWritable = kept.has_value();  // never overwrites a damaged file that couldn't be set aside
    LogError(what + "; starting with defaults" +
             (kept ? ", the old file is kept as " + kept->filename().string() : ", nothing will be saved"));
}

std::string SavedValues::GetText(std::string_view key) const { return values[key].Text(); }
std::int32_t SavedValues::GetWhole(std::string_view key) const {
    return values[key].is == core::Json::Is::whole ? std::int32_t(values[key].whole) : 0;
}
float SavedValues::GetReal(std::string_view key) const { return values[key].is == core::Json::Is::number ? float(values[key].number) : 0; }

void SavedValues::Set(std::string_view key, core::Json value) {
    core::Json& member = values.Member(key);
    // An equal value marks nothing, so setting the same volume every frame causes no writes.
    if (member == value) return;
    member = std::move(value);
    changed.emplace(key);
}
void SavedValues::SetText(std::string_view key, std::string_view text) { Set(key, text); }
void SavedValues::SetWhole(std::string_view key, std::int32_t value) { Set(key, value); }
void SavedValues::SetReal(std::string_view key, float value) { Set(key, double(value)); }

void SavedValues::Delete(std::string_view key) {
    if (!Has(key)) return;
    Remove(values, key);
    changed.emplace(key);
}
void SavedValues::DeleteAll() {
    // Has to come before the values are emptied. Keys that another running copy added to the file
    // since are unknown here and stay in it.
    changed.insert(values.keys.begin(), values.keys.end());
    values = core::Json::Object();
}

void SavedValues::TakeBackFailed() {
    // Needs the job to be over, as sent describes its work. Keys are enough to take back: the next
    // write picks up their latest values.
    if (writing.HasFailed()) changed.merge(sent);
    sent.clear();
}

void SavedValues::Write() {
    while (writing.IsRunning()) std::this_thread::yield();
    TakeBackFailed();
    if (changed.empty() || !isWritable) return;
    Guarded(nullptr, [&] {
        WriteChanges(file, values, changed);
        // Comes after the write, so that the keys stay marked if it throws.
        changed.clear();
    });
    // Back to having no job, so an earlier failure no longer counts in HasFailed().
    writing = {};
}

void SavedValues::WriteAside() {
    if (writing.IsRunning()) return;
    TakeBackFailed();
    if (changed.empty() || !isWritable) return;
    // The job gets copies and touches no member, so the game may go on changing values. A key sent
    // with 1 and then set to 2 is in both sets, and the next write brings 2.
    sent = std::exchange(changed, {});
    writing = Job("saved values", [file = file, values = values, sent = sent] { WriteChanges(file, values, sent); });
}

bool SavedValues::IsWritten(std::string_view key) {
    if (!isWritable) return true;  // nothing will ever be written
    if (!writing.IsRunning()) TakeBackFailed();
    return !changed.contains(key) && !sent.contains(key);
}

void SavedValues::ReadAgain() {
    core::Json others;
    try {
        others = ReadEither(file);
    } catch (const std::exception&) {  // missing, or damaged since the start: the values in memory remain
        return;
    }
    if (!writing.IsRunning()) TakeBackFailed();
    // What was set or deleted here and is still pending wins over the file: with 0.5 there and an
    // unwritten 0.3 here, 0.3 stays. The marks remain, so it still gets written.
    for (const auto* own : {&changed, &sent})
        for (const std::string& key : *own)
            if (const core::Json* value = values.Find(key)) others.Member(key) = *value;
            else Remove(others, key);
    values = std::move(others);
}

namespace {

std::unique_ptr<SavedValues> saved;

constexpr double writeEvery = 1.5, tryAgainAfter = 30;  // seconds
double lastWrite = 0;

}  // namespace

void WriteSavedNowAndThen() {
    // The absolute difference also lets a write through if the clock has jumped far back.
    if (!saved || std::abs(RealTime() - lastWrite) < (saved->HasFailed() ? tryAgainAfter : writeEvery)) return;
    lastWrite = RealTime();
    saved->WriteAside();
}

SavedValues& GetSaved() {
    if (!saved) saved = std::make_unique<SavedValues>(GetDataFolder() / "values.json");
    return *saved;
}
void ForgetSaved() {
    if (saved) saved->Write();
    saved.reset();
}

}  // namespace engine
