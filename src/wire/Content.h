// The messages between game, publishing tools and content service: JSON over HTTP, below "/config".
//
//     GET    configurations, configurations/ID     which builds may run, and the packages that they need
//     GET    manuals                               the pictures and films of the manual
//     POST   auth/local                            Login -> AuthData; all below need its token
//     POST   upload                                a form with one file "files" -> its FileData, in a list
//     POST   asset-bundles                         AssetBundle: names an uploaded file as a package
//     PUT    configurations/ID                     FileList: the packages of that configuration from now on
//     GET    upload/files    DELETE upload/files/ID
//     GET    uploads/ID                            the file itself, with its length
#pragma once
#include "core/Json.h"

namespace wire::content {

struct FileData {
    std::int32_t id = 0;
    std::string name;  // of a package: "database-all-2026"; what stands before the first "-" is the package's name
    std::string hash;  // SHA-256 of the file, 64 lower-case hex digits
    double size = 0;
    std::string mime, url;  // url: below "/config", beginning with "/"
    std::string created_at, updated_at;
    FIELDS(id, name, hash, size, mime, url, created_at, updated_at);
};

// Admits builds of one platform, kind and range of versions.
struct ConfigData {
    struct Meta {
        std::string storeUrl;  // where players get a newer version
        FIELDS(storeUrl);
    };
    std::int32_t id = 0;
    std::string configName;
    bool enable = false, serverAvailable = false, maintenance = false;
    std::string platform, buildType;
    std::string gamePlatform;            // several, with commas between them
    std::string minVersion, maxVersion;  // "1.2.0"; an empty maxVersion has no end
    std::string created_at, updated_at;
    std::vector<FileData> files;         // packages, in the order of download
    Meta meta;
    FIELDS(id, configName, enable, serverAvailable, maintenance, platform, buildType, gamePlatform, minVersion, maxVersion, created_at,
           updated_at, files, meta);
};

struct Manual {
    std::vector<FileData> files;
    FIELDS(files);
};

struct Login {
    std::string identifier, password;
    FIELDS(identifier, password);
};
struct AuthData {
    std::string jwt;  // sent as "Authorization: Bearer ..."
    core::JsonText user;
    FIELDS(jwt, user);
};
struct AssetBundle {
    bool enable = true;
    std::string bundleName;
    std::int32_t file = 0;
    std::string hash, platform, unix;  // unix: seconds since 1970
    FIELDS(enable, bundleName, file, hash, platform, unix);
};
struct FileList {
    std::vector<std::int32_t> files;
    FIELDS(files);
};

}  // namespace wire::content
