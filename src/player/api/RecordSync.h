// Maintains the two copies of the owner's record, on this device and on the game server, and decides which of them counts.
//
// Each upload has a name, which the file records before the upload leaves. At the next start the file counts if it names the game
// server's copy, whatever was interrupted; otherwise another device has uploaded since, and the server's copy wins. The server, too,
// lets an upload replace only those that it contains.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "foundation/time/DateTime.h"
#include "player/UserData.h"
#include "player/api/ApiResult.h"
#include "player/server/NakamaUtility.h"

class RecordSync {
public:
    using Done = std::function<void(bool)>;
    using Record = std::shared_ptr<User::UserProperty>;

    struct Written {
        bool file = false, cloud = false;
        bool isOld = false;  // another device has uploaded since
    };

    // Loads the owner's record from the copy that counts, then writes both anew. If the game server doesn't say what it has, there is
    // no record, only the reason, and nothing is overwritten.
    struct Loaded {
        Record record;
        Written written;
    };
    void Load(std::function<void(const Loaded&, GameApi::ErrorCode)>);

    // Writes what has changed to each copy; forced, both in any case. Unforced, the game server gets its copy every five minutes.
    // Answers when this save is over: true if at least one copy has all changes made so far.
    void Save(bool isForce, Done);
    bool IsSaving() const { return isWritingFile || uploads > 0; }

    // Both copies as text, in one pass: the part of a save that runs within the frame. Without an upload's name, only the file.
    struct Snapshot {
        std::string file;
        NakamaUtility::Objects cloud;
    };
    static Snapshot Take(const Record&, const std::string& upload, const std::string& token);

    // Writes the record as it is now: the file first, then, if wanted, the game server's copy.
    void Write(const Record&, bool isUploading, Done onFile, std::function<void(const Written&)>);
    bool IsUploadDue() const;

    // Publishes the part of the record that others see. Each upload does this itself when the profile has changed.
    void Publish(const User::Model::Profile&, Done);

    // The player now uses another device. What this one still saves goes into a separate file, and nowhere else.
    void GoElsewhere();
    bool IsElsewhere() const { return isElsewhere; }
    std::function<void()> onElsewhere;
    void CheckDevice();  // after a lost connection, since the notice may have been missed

    Service::DateTime m_LastSyncTime, m_LastUploadTime;
    bool wasFileNewer = false;  // when it was loaded: the file counted, not the game server's copy

private:
    struct Request {
        bool isForce;
        Done done;
    };
    void Begin();
    void Read(std::function<void(const Loaded&, GameApi::ErrorCode)>);

    std::vector<Request> requests;  // while the file is being written
    std::string published;          // the profile, as the game server has it or is about to
    bool isWritingFile = false, isElsewhere = false;
    int uploads = 0, loading = 0;  // under way
};
