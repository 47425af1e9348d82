// Keeps the two copies of the owner's record, on his device and on the game server, and finds out which of them counts.
//
// Each upload has a name. The file names those that it contains, before they leave: so at the next start it counts if the game
// server's copy is one of them, whatever was interrupted, and whatever another device has uploaded since wins otherwise. The game
// server, too, takes an upload only in the place of those that it contains.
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

    // The owner's record, from whichever copy counts; both are then written anew. None, with the reason, when the game server
    // does not tell what it has: nothing is overwritten then.
    struct Loaded {
        Record record;
        Written written;
    };
    void Load(std::function<void(const Loaded&, GameApi::ErrorCode)>);

    // Writes what has changed, each copy for itself; forced, both in any case. Unforced the game server gets its copy every five
    // minutes. Answers when this save is over: true if all that had changed by now lies in one of them.
    void Save(bool isForce, Done);
    bool IsSaving() const { return isWritingFile || uploads > 0; }

    // Both copies as texts, in one pass: this is what a save costs the frame. Without an upload's name only the file.
    struct Snapshot {
        std::string file;
        NakamaUtility::Objects cloud;
    };
    static Snapshot Take(const Record&, const std::string& upload, const std::string& token);

    // Both copies as of this moment: the file, and then, if wanted, the game server's.
    void Write(const Record&, bool isUploading, Done onFile, std::function<void(const Written&)>);
    bool IsUploadDue() const;

    // The part of the record that others see. Each upload does it by itself when the profile has changed.
    void Publish(const User::Model::Profile&, Done);

    // He plays on another device now. What this one still saves goes into a file beside his own, and nowhere else.
    void GoElsewhere();
    bool IsElsewhere() const { return isElsewhere; }
    std::function<void()> onElsewhere;
    void CheckDevice();  // whoever had no line may not have heard of it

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
