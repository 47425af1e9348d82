// The player's saved record on the game server.
#include "core/Digest.h"
#include "engine/Log.h"
#include "player/server/NakamaService.h"


std::string NakamaService::GenarateUploadToken() const { return core::Hex(core::Sha256(masterCurrentIdentity() + "x" + UserID())); }

void NakamaService::OnSaveSync(const NakamaUtility::Objects& save, SignedIn done) {
    Calls().Write(save, [done = std::move(done)](const online::Outcome<online::Nothing>& written) {
        if (written) return done(true, ErrorCode::None);
        engine::LogWarning("the record was not uploaded: " + written.failure.text);
        const bool isOld = written.failure.reason == wire::game::Reason::taken;
        done(false, isOld ? ErrorCode::ChangedDevice : NakamaUtility::ErrorOf(written.failure.reason));
    });
}

void NakamaService::OnReadObjects(const std::string& userID, Found<NakamaUtility::Objects> done) {
    Calls().List({.collection = std::string(NakamaUtility::Collection::saves), .owner = userID},
                 [done = std::move(done)](const online::Outcome<wire::game::ObjectList>& list) {
                     done(list ? std::optional(list->objects) : std::nullopt);
                 });
}

void NakamaService::OnReadObject(std::string_view key, const std::string& userID, Found<std::string> done) {
    Calls().Read({std::string(NakamaUtility::Collection::saves), std::string(key), userID},
                 [done = std::move(done)](const online::Outcome<wire::game::ObjectList>& list) {
                     done(list && !list->objects.empty() ? std::optional(list->objects.back().value.text) : std::nullopt);
                 });
}

namespace {

std::optional<NakamaUtility::Saved> ReadSaved(const std::string& userID, User::Model::Profile profile,
                                              const std::optional<NakamaUtility::Objects>& objects) try {
    if (!objects) return {};
    return NakamaUtility::ParseToUserData(userID, std::move(profile), *objects);
} catch (const std::runtime_error& e) {
    engine::LogError(std::string("the record on the game server cannot be read: ") + e.what());
    return {};
}

}  // namespace

void NakamaService::OnReadOwnerUserData(std::function<void(std::optional<NakamaUtility::Saved>, ErrorCode)> done) {
    OnReadObjects(
        {}, engine::Bound(this, [this, asked = turn, done = std::move(done)](const std::optional<NakamaUtility::Objects>& objects) {
            auto saved = Account && asked == turn ? ReadSaved(UserID(), NakamaUtility::ParseToProfile(*Account), objects) : std::nullopt;
            const ErrorCode error = saved ? ErrorCode::None : ErrorCode::AccountNotFound;
            done(std::move(saved), error);
        }));
}

void NakamaService::OnGetOtherUserProperty(const std::string& userID, Found<User::UserProperty> done) {
    Calls().Users({{userID}},
                  engine::Bound(this, [this, userID, done = std::move(done)](const online::Outcome<wire::game::UserList>& found) {
                      if (!found || found->users.empty()) return done({});
                      OnReadObjects(userID, [userID, done, profile = NakamaUtility::ParseToProfile(found->users.front())](
                                                const std::optional<NakamaUtility::Objects>& objects) {
                          auto saved = ReadSaved(userID, profile, objects);
                          done(saved ? std::optional(std::move(saved->record)) : std::nullopt);
                      });
                  }));
}
