/*
 * Asks the content service for configurations and the manual, and sends it new packages. Nearly
 * every request goes through Ask, which turns an answer into a record or, on failure, into none.
 * For the game, on_getgameconfig fetches the list, FindAvalible picks the first configuration that
 * Refusal has nothing against, and Convert turns it into an AppVersion. For the tools, on_auth
 * stores the token that Signed adds to later requests, so it has to succeed before they are made.
 */
#include "gamedata/delivery/StrapiService.h"

#include <algorithm>
#include <array>

#include "core/Digest.h"
#include "core/Letters.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "foundation/jobs/Task.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/text/Parse.h"
#include "foundation/text/String.h"
#include "foundation/time/GameDateTime.h"

namespace {

const engine::WebHeaders json{{"Content-Type", "application/json"}};

// The path must bring its own leading slash, since none is added. The addresses of files in
// configurations and manuals are completed here too.
std::string Address(std::string_view path) { return StrapiService::domainname() + "/config" + std::string(path); }

std::array<std::int32_t, 3> ReadVersion(std::string_view text) {
    std::array<std::int32_t, 3> parts{};
    const auto list = Service::String::Split(text, '.');
    for (std::size_t i = 0; i < std::min(parts.size(), list.size()); ++i) parts[i] = Service::String::Parse(list[i], 0);
    return parts;
}

bool IsGamePlatform(const StrapiService::ConfigData& config) {
    const std::string_view own = core::NameOf(ZarnikSetting::Instance().Platform);
    return std::ranges::any_of(Service::String::Split(config.gamePlatform, ','),
                               [&](std::string_view one) { return core::SameButCase(one, own); });
}
// Tells only whom a configuration is meant for. Whether it is enabled and fits the version is left
// to Refusal, so an outdated build still finds its store address and its refusal is logged as an
// error.
bool IsForThisBuild(const StrapiService::ConfigData& config) {
    return core::SameButCase(config.platform, AppVersion::Platform::GetPlatform()) &&
           core::SameButCase(config.buildType, core::NameOf(ZarnikSetting::Instance().BuildType)) && IsGamePlatform(config);
}

// Why a configuration does not allow this build; empty when it does.
std::string Refusal(const StrapiService::ConfigData& config) {
    const ZarnikSetting& build = ZarnikSetting::Instance();
    const auto differs = [](std::string_view what, std::string_view own, const std::string& theirs) {
        return std::string(what) + " '" + std::string(own) + "' != '" + theirs + "'";
    };
    // The first reason found is the one reported. Versions come last, so "min" or "max" means that
    // everything else fits.
    if (!config.enable) return "enable";
    if (!core::SameButCase(config.platform, AppVersion::Platform::GetPlatform()))
        return differs("platform", AppVersion::Platform::GetPlatform(), config.platform);
    if (!core::SameButCase(config.buildType, core::NameOf(build.BuildType)))
        return differs("buildType", core::NameOf(build.BuildType), config.buildType);
    if (!IsGamePlatform(config)) return differs("IsGamePlatform", core::NameOf(build.Platform), config.gamePlatform);
    if (!StrapiService::IsVersionAvalible(build.Version, config.minVersion)) return "min";
    // Both bounds are inclusive, and for the upper one the arguments trade places. With maxVersion
    // "1.4", build 1.4.0 passes and 1.4.1 is refused. An empty maxVersion would read as 0.0.0 and
    // shut out later builds, so it has to be tested first; an empty minVersion needs no such test.
    if (!config.maxVersion.empty() && !StrapiService::IsVersionAvalible(config.maxVersion, build.Version)) return "max";
    return {};
}

}  // namespace

std::string_view AppVersion::Platform::GetPlatform() {
    switch (ZarnikSetting::Instance().DeviceType) {
        case DeviceType::Mobile: return Android;  // phones of every make
        case DeviceType::WEB: return WebGL;
        default: return StandaloneWindows;
    }
}

StrapiService* StrapiService::strapi() {
    // Searched for at each call instead of kept in a static pointer, which could outlive the
    // behaviour.
    StrapiService* there = engine::FindFirst<StrapiService>();
    return there ? there : engine::CreateNode("StrapiService")->Add<StrapiService>();
}
std::string StrapiService::domainname() { return ZarnikSetting::Instance().BuildData().StrapiDomian; }

// Sends a request and parses the answer; an unreadable answer counts as a failure.
template <class T> void StrapiService::Ask(engine::WebRequest request, Callback<const std::optional<T>&> done) {
    // Copied before the request is moved away, because the error messages need it.
    const std::string address = request.address;
    engine::SendWeb(std::move(request), engine::Bound(this, [address, done = std::move(done)](const engine::WebAnswer& answer) {
        std::optional<T> record;
        try {
            // A failed request is thrown so that it takes the same path as unreadable JSON: one
            // log line, then none for the caller.
            if (!answer.IsOk()) throw std::runtime_error(address + ": " + answer.error);
            core::FromJson(answer.bytes, record.emplace(), {.file = address});
        } catch (const std::exception& e) {
            engine::LogError(e.what());
            // emplace has already created the record when parsing fails, so without this the
            // caller would get a half-filled one.
            record.reset();
        }
        if (done) done(record);
    }));
}

// Uses the token held at the moment of the call. on_upload signs after hashing, so it sends the
// token of that time.
engine::WebRequest StrapiService::Signed(engine::WebRequest request) const {
    request.headers.emplace_back("Authorization", "Bearer " + currentAuthData.jwt);
    return request;
}

// ---- Requests of the game ----

void StrapiService::on_getgameconfig(Callback<bool, const std::optional<AppVersion>&> done) {
    const GameSetting& settings = GameSetting::setting();
    // The configuration from the settings is taken without asking FindAvalible, so neither
    // platform nor version can refuse it. Here done runs before this method returns.
    if (settings.IsIgnoreServerConfig) {
        ConfigData config;
        core::FromJson(settings.DummyServerConfig, config, {.file = "DummyServerConfig"});
        storeUrl = config.meta.storeUrl;
        return done(true, Convert(config));
    }
    on_getconfigurations([this, done = std::move(done)](const std::optional<std::vector<ConfigData>>& list) {
        // Only a missing list means that the service was not reached. An empty one goes on and
        // ends as (true, none).
        if (!list) return done(false, {});
        // Set even when no configuration allows this build: an outdated one needs the store's address most.
        for (const ConfigData& config : *list)
            if (IsForThisBuild(config) && !config.meta.storeUrl.empty()) {
                storeUrl = config.meta.storeUrl;
                break;
            }
        // Points into the list, which is only there during this callback, so Convert copies what
        // is needed right away.
        const ConfigData* found = FindAvalible(*list);
        done(true, found ? std::optional(Convert(*found)) : std::nullopt);
    });
}

void StrapiService::on_getmanual(Callback<const std::optional<Manual>&> done) {
    // A manual already held is handed over before this method returns.
    if (manual) return done(manual);
    Ask<std::vector<Manual>>({.address = Address("/manuals"), .headers = json}, [this, done = std::move(done)](const auto& list) {
        // When several requests are under way, the first usable answer is kept and the later
        // callers get that one. A failed or empty answer stores nothing, so the next call asks
        // again.
        if (!manual && list && !list->empty()) {
            manual = list->front();
            for (FileData& file : manual->files) file.url = Address(file.url);
        }
        done(manual);
    });
}

void StrapiService::on_getconfigurations(Callback<const std::optional<std::vector<ConfigData>>&> done) {
    Ask<std::vector<ConfigData>>({.address = Address("/configurations"), .headers = json}, std::move(done));
}

void StrapiService::on_getconfiguration(std::int32_t id, Callback<const ConfigData&> done) {
    // A failure arrives as a default ConfigData, which the caller can't tell from an answer; only
    // the log shows the difference.
    Ask<ConfigData>({.address = Address("/configurations/" + std::to_string(id)), .headers = json},
                    [done = std::move(done)](const auto& config) { done(config.value_or(ConfigData())); });
}

// The first match wins, so the order in which the service lists configurations matters. The result
// points into the given list and must not outlive it.
const StrapiService::ConfigData* StrapiService::FindAvalible(const std::vector<ConfigData>& list) {
    for (const ConfigData& config : list) {
        const std::string refusal = Refusal(config);
        if (refusal.empty()) return &config;
        const std::string line = config.configName + " : break version verify : " + refusal;
        IsForThisBuild(config) ? engine::LogError(line) : engine::LogInfo(line);  // others are for other platforms
    }
    return nullptr;
}

// Checks nothing itself; on_getgameconfig passes only configurations that were allowed or come
// from the settings. Files are stored under names such as "database-android-121920261230", of
// which only "database" is the package.
AppVersion StrapiService::Convert(const ConfigData& config) {
    engine::LogInfo("configuration: " + config.configName);
    AppVersion version{.ServerStatus = config.serverAvailable,
                       .MaintenanceStatus = config.maintenance,
                       .VersionStatus = config.enable,
                       .StoreUrl = config.meta.storeUrl};
    for (const FileData& file : config.files)
        version.AssetsBundles.push_back(
            {.BandleName = GetBundleName(file.name), .Url = Address(file.url), .Update = file.updated_at, .Hash = file.hash});
    return version;
}

bool StrapiService::IsVersionAvalible(std::string_view version, std::string_view bound) {
    // Compares number by number from the left, not as text, so "1.10.0" is above "1.9.5". Equal
    // versions pass.
    return ReadVersion(version) >= ReadVersion(bound);
}

bool StrapiService::verifypath(std::string_view address) {
    const std::string base = domainname();
    // Every text starts with an empty one, so without the first test a missing domain name would
    // let all addresses through.
    if (base.empty() || !address.starts_with(base)) return false;
    // The match must end where a part of the address ends. For the base "host", both "host" and
    // "host/a" pass but "hostile/a" does not.
    return base.ends_with('/') || address.size() == base.size() || address[base.size()] == '/';
}

// ---- Publishing tools ----

void StrapiService::on_auth(const std::string& identifier, const std::string& password, Callback<const std::optional<AuthData>&> done) {
    const wire::content::Login login{identifier, password};
    Ask<AuthData>({.address = Address("/auth/local"), .method = "POST", .headers = json, .body = core::ToJson(login)},
                  [this, done = std::move(done)](const auto& answer) {
                      // A failed sign-in leaves the earlier token in place.
                      if (answer) currentAuthData = *answer;
                      done(answer);
                  });
}

void StrapiService::on_upload(const std::string& fileName, std::string bytes, Callback<const std::optional<UploadData>&> done) {
    // Shared because the bytes must last until the hash is ready, and a std::function has to be
    // copyable. Hash works on a copy of its own, so the callback can then move these bytes into
    // the form.
    const auto file = std::make_shared<std::string>(std::move(bytes));
    Hash(*file, [this, fileName, file, done = std::move(done)](const std::string& hash) {
        engine::WebRequest request{.address = Address("/upload"), .method = "POST"};
        request.form.push_back({"files", fileName, hash, std::move(*file)});
        Ask<std::vector<UploadData>>(Signed(std::move(request)), [done](const auto& list) {
            // The service answers with a list even though one file was sent, so the first entry is
            // ours. An empty list counts as a failure.
            done(list && !list->empty() ? std::optional(list->front()) : std::nullopt);
        });
    });
}

void StrapiService::on_assign(const std::string& packageName, std::int32_t fileId, const std::string& hash, const std::string& platform,
                              Callback<> done) {
    const wire::content::AssetBundle bundle{true, packageName, fileId, hash, platform, std::to_string(GameDateTime::DateTimeStamp())};
    Ask<core::Json>(Signed({.address = Address("/asset-bundles"), .method = "POST", .headers = json, .body = core::ToJson(bundle)}),
                    [done = std::move(done)](const auto&) { done(); });
}

void StrapiService::on_update(std::int32_t configurationId, const std::vector<std::int32_t>& fileIds, Callback<> done) {
    const wire::content::FileList list{fileIds};
    Ask<core::Json>(Signed({.address = Address("/configurations/" + std::to_string(configurationId)),
                            .method = "PUT",
                            .headers = json,
                            .body = core::ToJson(list)}),
                    [done = std::move(done)](const auto&) { done(); });
}

void StrapiService::on_getallmedia(Callback<const std::vector<UploadData>&> done) {
    // A failure gives an empty list, just as when nothing is stored.
    Ask<std::vector<UploadData>>(Signed({.address = Address("/upload/files")}),
                                 [done = std::move(done)](const auto& list) { done(list.value_or(std::vector<UploadData>())); });
}

void StrapiService::on_delete(std::int32_t fileId, Callback<> done) {
    Ask<core::Json>(Signed({.address = Address("/upload/files/" + std::to_string(fileId)), .method = "DELETE"}),
                    [done = std::move(done)](const auto&) { done(); });
}

void StrapiService::on_downloadforCheck(std::int32_t fileId) {
    const std::string address = Address("/uploads/" + std::to_string(fileId));
    engine::LogInfo("start download " + address);
    // Not bound to this behaviour: the callback uses only its copy of the address, so it still
    // logs when the behaviour is gone. The downloaded bytes are dropped.
    engine::SendWeb({.address = address}, [address](const engine::WebAnswer& answer) {
        answer.IsOk() ? engine::LogInfo("done " + address) : engine::LogError(answer.error);
    });
}

void StrapiService::Hash(std::string bytes, Callback<const std::string&> done) {
    engine::LogInfo("Start Hash");
    // Shared by the job, which writes it on its own thread, and the callback, which reads it only
    // after the job has ended.
    const auto digest = std::make_shared<std::string>();
    runtime([digest, bytes = std::move(bytes)] { *digest = core::Md5(bytes); },
            [digest, done = std::move(done)] {
                engine::LogInfo("End Hash : " + *digest);
                done(*digest);
            });
}

void StrapiService::runtime(std::function<void()> job, std::function<void()> done) {
    // The flag from RunJob is ignored, so done runs whatever it says. If this behaviour is
    // destroyed meanwhile, the job may still finish, but done is not called.
    Service::Task::RunJob(std::move(job), engine::Bound(this, [done = std::move(done)](bool) { done(); }));
}

std::string StrapiService::CreatedBundleName(std::string_view fileName, std::string_view platform) {
    const Service::DateTime now = GameDateTime::DateTime();
    char time[32];
    // Month, day, year, hour and minute: 19 December 2026 at 12:30 gives "121920261230". Two
    // packages of the same name and platform made within one minute get the same stored name.
    std::snprintf(time, sizeof time, "%02d%02d%04d%02d%02d", now.Month(), now.Day(), now.Year(), int(now.TimeOfDay().hours().count()),
                  int(now.TimeOfDay().minutes().count()));
    // GetBundleName and GetPlatform split at "-", so neither the file name nor the platform may
    // contain one.
    return core::ToLower(std::string(fileName) + '-' + std::string(platform) + '-' + time);
}

// A name without "-" comes back whole, since substr then runs to its end.
std::string StrapiService::GetBundleName(std::string_view name) { return std::string(name.substr(0, name.find('-'))); }
std::string StrapiService::GetPlatform(std::string_view name) {
    const auto parts = Service::String::Split(name, '-');
    // The second part is the platform, "android" in "database-android-121920261230"; a name
    // without "-" has none.
    return std::string(parts.size() > 1 ? parts[1] : "");
}
