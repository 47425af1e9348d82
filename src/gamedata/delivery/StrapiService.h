// The client of the content service: which configuration allows this build, the manual, and the calls by which tools
// publish new packages. Callbacks run in a later frame, and never after this behaviour is destroyed.
//
//     StrapiService::strapi()->on_getgameconfig([](bool isReached, const std::optional<AppVersion>& version) { ... });
//
//     (false, none)       the service was not reached or its answer was invalid
//     (true, none)        no configuration allows this build; see storeUrl
#pragma once
#include <functional>
#include <optional>

#include "engine/Behaviour.h"
#include "engine/Web.h"
#include "gamedata/delivery/AppVersion.h"
#include "wire/Content.h"

class StrapiService : public engine::Behaviour {
public:
    using ConfigData = wire::content::ConfigData;
    using FileData = wire::content::FileData;
    using Manual = wire::content::Manual;
    using AuthData = wire::content::AuthData;
    struct UploadData {
        bool selete = false;  // marked in a publishing tool
        std::int32_t id = 0;
        std::string name, hash, updated_at, created_at, mime;
        double size = 0;
        FIELDS(selete, id, name, hash, updated_at, created_at, mime, size);
    };
    template <class... T> using Callback = std::function<void(T...)>;

    static StrapiService* strapi();  // the current scene's, created if missing
    static std::string domainname();

    // Requests of the game.
    void on_getgameconfig(Callback<bool, const std::optional<AppVersion>&>);
    void on_getmanual(Callback<const std::optional<Manual>&>);  // requested only once per run
    void on_getconfigurations(Callback<const std::optional<std::vector<ConfigData>>&>);
    void on_getconfiguration(std::int32_t id, Callback<const ConfigData&>);

    // For publishing tools. Sign in first.
    bool isAuth() const { return !currentAuthData.jwt.empty(); }
    void on_auth(const std::string& identifier, const std::string& password, Callback<const std::optional<AuthData>&>);
    void on_upload(const std::string& fileName, std::string bytes, Callback<const std::optional<UploadData>&>);
    void on_assign(const std::string& packageName, std::int32_t fileId, const std::string& hash, const std::string& platform, Callback<>);
    void on_update(std::int32_t configurationId, const std::vector<std::int32_t>& fileIds, Callback<>);
    void on_getallmedia(Callback<const std::vector<UploadData>&>);
    void on_delete(std::int32_t fileId, Callback<>);
    void on_downloadforCheck(std::int32_t fileId);
    void Hash(std::string bytes, Callback<const std::string&>);       // MD5, 32 lower-case digits
    void runtime(std::function<void()> job, std::function<void()> done);  // runs the job on a thread of its own

    // Versions are "1.2.0"; missing or non-numeric parts count as 0.
    static bool IsVersionAvalible(std::string_view version, std::string_view bound);
    // Whether an address is below that of the content service.
    static bool verifypath(std::string_view address);
    // Stored packages are called "database-android-121920261230".
    static std::string CreatedBundleName(std::string_view fileName, std::string_view platform);
    static std::string GetBundleName(std::string_view name);
    static std::string GetPlatform(std::string_view name);

    static const ConfigData* FindAvalible(const std::vector<ConfigData>&);
    static AppVersion Convert(const ConfigData&);

    AuthData currentAuthData;
    std::optional<Manual> manual;
    std::string storeUrl;  // where players get another version; also set when this one is not allowed

private:
    template <class T> void Ask(engine::WebRequest, Callback<const std::optional<T>&>);
    engine::WebRequest Signed(engine::WebRequest) const;
};
