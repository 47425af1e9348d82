/*
 * Keeps the owner's record in step between a file on the device and a copy on the game server.
 * Load reads the server's copy, then the file, picks one by upload name and writes both anew. Save
 * only queues a request; Begin answers the queued ones together with a single Write, which takes a
 * snapshot, saves the file, then uploads and publishes a changed profile. The state shared by
 * these steps is isWritingFile, loading and uploads, which decide when a batch may begin and
 * whether it uploads, and isElsewhere, which stops uploads and publishing until the next Load.
 */
#include "player/api/RecordSync.h"

#include <algorithm>

#include "engine/Guarded.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "player/record/InstanceID.h"
#include "player/save/LocalMachine.h"
#include "player/server/NakamaService.h"

namespace {

constexpr std::chrono::minutes betweenUploads{5};
constexpr std::size_t keptUploads = 100, mostUploads = 300;  // names in a file

Service::DateTime Now() {
    return {.reading = Service::DateTime::Reading(std::chrono::milliseconds(engine::WallClock())), .kind = Service::DateTime::Kind::utc};
}

// Erases from the middle: the last upload known to have arrived is among the first. Of the unanswered ones after it, the first may
// have arrived before the connection broke, and the last after it came back.
void AddUpload(std::vector<std::string>& uploads, const std::string& upload) {
    // With 300 names, index 200 goes: the first 200 and the latest 99 stay, and the new name makes
    // 300 again.
    if (uploads.size() >= mostUploads) uploads.erase(uploads.begin() + (keptUploads + mostUploads) / 2);
    uploads.push_back(upload);
}
void KeepFrom(std::vector<std::string>& uploads, const std::string& upload) {
    const auto at = std::ranges::find(uploads, upload);
    const std::size_t before = std::size_t(at - uploads.begin());
    // If the confirmed upload is at index 150, the first 51 names go and it moves to index 99,
    // with 99 older ones before it. A name below index 100, or one not found, erases nothing.
    if (at != uploads.end() && before >= keptUploads) uploads.erase(uploads.begin(), at - (keptUploads - 1));
}

}  // namespace

// ---- Loading

void RecordSync::Load(std::function<void(const Loaded&, GameApi::ErrorCode)> done) {
    // Must be cleared before Read, because Write refuses to upload while it is set.
    isElsewhere = false;
    ++loading;
    Read([this, done = std::move(done)](const Loaded& loaded, GameApi::ErrorCode error) {
        // Lowered before the answer, so that a Save made inside done can begin at once instead of
        // waiting for the Begin below.
        --loading;
        done(loaded, error);
        if (!isWritingFile) Begin();  // for those who asked meanwhile
    });
}

void RecordSync::Read(std::function<void(const Loaded&, GameApi::ErrorCode)> done) {
    // The turn is noted now and compared after each wait. If it has changed, the result belongs to
    // an earlier session and is answered with InvalidSession instead of a record.
    const auto isHere = [turn = NakamaService::Instance()->Turn()] { return turn == NakamaService::Instance()->Turn(); };
    NakamaService::Instance()->OnReadOwnerUserData([=, this, done = std::move(done)](std::optional<NakamaUtility::Saved> found,
                                                                                     GameApi::ErrorCode error) {
        if (!found) return done({}, error);
        const auto cloud = std::make_shared<NakamaUtility::Saved>(std::move(*found));
        LocalMachine::Client::Instance()->LoadUserData(cloud->record.UserID, [=, this](User::UserProperty local) {
            if (!isHere()) return done({}, GameApi::ErrorCode::InvalidSession);
            const Record record = std::make_shared<User::UserProperty>(std::move(local));
            // A server that has no save of this player, with a new database say, doesn't overrule the file.
            const bool isOwn = cloud->upload == NakamaUtility::neverUploaded || std::ranges::count(record->Uploads, cloud->upload) > 0;
            engine::LogInfo(isOwn ? "UploadToken : <color=green>Continue</color>"
                                  : "UploadToken : <color=yellow>Replace From Cloud</color>");
            wasFileNewer = isOwn;
            // If the file names uploads a, b and c and the server holds b, the file's game data
            // stays. If the server holds d, its data replaces the file's and d becomes the only
            // known name, so that the next upload contains the one it replaces.
            if (!isOwn) {
                record->GameData = std::move(cloud->record.GameData);
                record->Uploads = {cloud->upload};
            }
            record->Token = cloud->record.Token;
            record->MailsBox = std::move(cloud->record.MailsBox);
            // Taken before the profile is moved out below. Write compares the record's profile
            // with this text to see whether it needs publishing.
            published = core::ToJson(cloud->record.Profile);
            if (isOwn) NakamaService::Instance()->TakeFromAccount(record->Profile);
            else record->Profile = std::move(cloud->record.Profile);
            // If the server turns out to hold a newer upload, everything is read again. Until the
            // final answer loading stays raised, so queued saves keep waiting.
            Write(record, true, {}, [=, this](const Written& written) {
                if (!isHere()) return done({}, GameApi::ErrorCode::InvalidSession);
                written.isOld ? Read(done) : done({record, written}, GameApi::ErrorCode::None);  // another device was quicker
            });
        });
    });
}

// ---- Saving

// By the device's clock; setting it back does not stop uploads.
bool RecordSync::IsUploadDue() const {
    // After an upload at 12:00, 12:05 sharp is not yet due, but 11:50 is.
    const Service::DateTime now = Now();
    return now < m_LastUploadTime || now.reading - m_LastUploadTime.reading > betweenUploads;
}

void RecordSync::Save(bool isForce, Done done) {
    requests.push_back({isForce, std::move(done)});
    if (!isWritingFile) Begin();
}

void RecordSync::Begin() {
    if (requests.empty() || loading > 0) return;  // two records of one player, written side by side, would look like two devices
    // One forced request makes the whole batch forced.
    const bool isForce = std::ranges::any_of(requests, &Request::isForce);
    // The queue is emptied before anything is answered, so a request made from within an answer
    // goes into the next batch.
    const auto answer = [batch = std::exchange(requests, {})](bool isSaved) {
        for (const Request& request : batch)
            if (request.done) engine::Guarded(nullptr, [&] { request.done(isSaved); });
    };
    const std::shared_ptr<User::UserData> owner = Owner::User;
    if (!owner || owner->m_userproperty->UserID != NakamaService::Instance()->UserID()) return answer(false);
    const Changes& changes = owner->Tools->changes;
    // Unforced, an upload needs changes that the server lacks, no other upload under way and the
    // interval to be over. If the file lacks nothing either, the next line answers true without
    // writing.
    const bool isUploading = !isElsewhere && (isForce || (changes.Lacks(Changes::cloud) && uploads == 0 && IsUploadDue()));
    if (!isUploading && !changes.Lacks(Changes::file)) return answer(true);

    // Marks which changes this save covers. Those made while it is under way are not committed
    // with it and remain for a later save.
    const std::uint64_t upTo = changes.Made();
    owner->RawData(true);
    isWritingFile = true;
    const auto onFile = [this, owner, upTo](bool isWritten) {
        if (isWritten) owner->Tools->changes.Commit(Changes::file, upTo);
        // Cleared once the file is done, not the upload, so the next batch can write the file
        // while the upload is still travelling.
        isWritingFile = false;
        Begin();  // for those who asked meanwhile
    };
    Write(owner->m_userproperty, isUploading, onFile, [this, owner, upTo, answer](const Written& written) {
        if (written.cloud) owner->Tools->changes.Commit(Changes::cloud, upTo);
        // A late answer about a previous owner must not send the present one elsewhere.
        if (written.isOld && owner == Owner::User) GoElsewhere();
        answer(written.file || written.cloud);
    });
}

void RecordSync::GoElsewhere() {
    if (std::exchange(isElsewhere, true)) return;
    // Notes a change, so that the unforced save below has something to write even if the file was
    // up to date.
    if (Owner::Tools()) Owner::Tools()->changes.Note();
    Save(false, {});
    onElsewhere();
}

void RecordSync::CheckDevice() {
    const std::shared_ptr<User::UserData> owner = Owner::User;
    if (!owner || owner->m_userproperty->UserID != NakamaService::Instance()->UserID()) return;
    NakamaService::Instance()->OnReadObject(NakamaUtility::KeyData::uploadtoken, {}, [=, this](const std::optional<std::string>& token) {
        // A failed read, another owner or a load under way says nothing about this record's
        // uploads.
        if (!token || owner != Owner::User || loading > 0) return;
        const std::string upload = core::Json::Parse(*token)["upload"].Text();
        if (std::ranges::count(owner->m_userproperty->Uploads, upload) == 0) GoElsewhere();
    });
}

RecordSync::Snapshot RecordSync::Take(const Record& record, const std::string& upload, const std::string& token) {
    record->Enable = true;
    User::UserData::Make(record, false)->RawData(true);  // drops what has ended by now
    // The name goes in before the record is turned into text, so the file knows the upload even if
    // its answer never arrives.
    if (!upload.empty()) AddUpload(record->Uploads, upload);
    return {record->Serialize(), upload.empty() ? NakamaUtility::Objects()
                                                : NakamaUtility::PackSave(record->GameData, {token, upload}, record->Uploads)};
}

void RecordSync::Publish(const User::Model::Profile& profile, Done done) {
    if (isElsewhere) return done ? done(false) : void();
    published = core::ToJson(profile);
    NakamaService::Instance()->UpdateAccountMetadata(profile, [this, sent = published, done = std::move(done)](bool isPublished) {
        // A failure clears the text, so that the next upload publishes again, but only if no
        // different profile has been sent meanwhile.
        if (!isPublished && published == sent) published.clear();
        if (done) done(isPublished);
    });
}

void RecordSync::Write(const Record& record, bool isUploading, Done onFile, std::function<void(const Written&)> done) {
    isUploading &= !isElsewhere;
    const std::string upload = isUploading ? User::UniqueID() : std::string();
    Snapshot snapshot = Take(record, upload, NakamaService::Instance()->GenarateUploadToken());
    // Every way out of an upload must lower this again, or unforced saves would stop uploading and
    // IsSaving would stay true.
    if (isUploading) ++uploads;
    LocalMachine::Client* machine = LocalMachine::Client::Instance();
    // The text is taken already, so later changes to the record don't reach this save. The hold on
    // quitting is passed from callback to callback until the upload and the profile are answered.
    machine->SaveSync(record->UserID + (isElsewhere ? "-elsewhere" : ""), std::move(snapshot.file),
                      [=, this, hold = machine->HoldQuit(), save = std::move(snapshot.cloud), onFile = std::move(onFile),
                       done = std::move(done)](bool isFile) {
                          if (onFile) engine::Guarded(nullptr, [&] { onFile(isFile); });
                          const auto finish = [=, this](bool isCloud, bool isOld = false) {
                              m_LastSyncTime = Now();
                              done({isFile, isCloud, isOld});
                          };
                          if (upload.empty()) return finish(false);
                          // The player may have changed device or account while the file was being
                          // written. The file then stands alone and the upload is dropped.
                          const bool hasLeft = isElsewhere || NakamaService::Instance()->UserID() != record->UserID;
                          if (hasLeft) {
                              --uploads;
                              return finish(false);
                          }
                          NakamaService::Instance()->OnSaveSync(save, [=, this, hold = hold](bool isCloud, GameApi::ErrorCode why) {
                              --uploads;
                              engine::LogInfo(isCloud ? "CloudSave <color=green>Done</color>" : "CloudSave <color=red>FAIL</color>");
                              if (isCloud) {
                                  m_LastUploadTime = Now();
                                  record->Token = NakamaService::Instance()->GenarateUploadToken();
                                  KeepFrom(record->Uploads, upload);
                              }
                              if (!isCloud || core::ToJson(record->Profile) == published)
                                  return finish(isCloud, why == GameApi::ErrorCode::ChangedDevice);
                              // Whether the profile got through doesn't matter to the answer: the
                              // record itself has arrived.
                              Publish(record->Profile, [finish, hold](bool) { finish(true); });
                          });
                      });
}
