// Small values that outlive the game on this device: volumes, switches, the last page.
//
//     engine::GetSaved().SetReal("volume_bgm", 0.3f);
//     if (!engine::GetSaved().Has("firsttime")) ...
//
// Readable at once, written to disk within a second or two and when the game ends. A missing key reads "", 0 and 0, and so
// does a value of another type. There are two copies of the file, each with a check: either repairs the other. If both are
// damaged, they are kept beside the new one.
#pragma once
#include <cstdint>
#include <filesystem>
#include <set>
#include <string>
#include <string_view>

#include "core/Json.h"
#include "engine/Job.h"

namespace engine {

class SavedValues {
public:
    explicit SavedValues(std::filesystem::path);

    std::string GetText(std::string_view key) const;
    std::int32_t GetWhole(std::string_view key) const;
    float GetReal(std::string_view key) const;
    void SetText(std::string_view key, std::string_view);
    void SetWhole(std::string_view key, std::int32_t);
    void SetReal(std::string_view key, float);

    bool Has(std::string_view key) const { return values.Find(key); }
    bool IsEmpty() const { return values.Size() == 0; }
    void Delete(std::string_view key);
    void DeleteAll();

    // Writes changes: now, or on another thread while the game continues. A full or read-only disk is logged, and the next
    // call tries again.
    void Write();
    void WriteAside();
    bool HasFailed() const { return writing.HasFailed(); }
    // Whether the current value is on the disk.
    bool IsWritten(std::string_view key);
    // Loads values that another running copy of the game has written since.
    void ReadAgain();

private:
    void Set(std::string_view key, core::Json);
    void Read();
    void TakeBackFailed();

    std::filesystem::path file;
    core::Json values = core::Json::Object();
    std::set<std::string, std::less<>> changed, sent;  // keys that are to be written, and those on their way
    bool isWritable = true;
    Job writing;
};

// The game's own, in its data folder.
SavedValues& GetSaved();
void WriteSavedNowAndThen();  // every frame calls it
void ForgetSaved();            // writes them; the next use reads the file again

}  // namespace engine
