// Finds assets in the downloaded packages by package, path and kind of file. Missing assets give none.
//
//     ResourcesHandle::Load("database", "ActionData", ResourcesHandle::FileType::txt)      the bytes
//     ResourcesHandle::LoadTexture("texture", "ActionIcon/act_dig")                         png, else jpg
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Above.h"
#include "core/Fields.h"

namespace engine {
class Template;
class Texture;
}  // namespace engine

struct ResourcesHandle {
    ENUM_IN_CLASS(FileType, img, png, jpg, prefab, txt, json, mp3, mp4)

    // Prepares the packages and downloads new ones. Called at start-up, once the configuration has arrived. When a download fails,
    // the player is warned and can try again.
    static void Init(std::function<void(bool isOk)> done);
    static inline core::Above<void()> showDownload;  // the start-up page with its progress; src/app fills it in

    // No extension is added to a path that contains a ".".
    static std::optional<std::string> Load(std::string_view package, std::string_view path, FileType);
    static engine::Texture* LoadTexture(std::string_view package, std::string_view path, FileType = FileType::img);
    static engine::Template* LoadTemplate(std::string_view package, std::string_view path);

    // Full names of all assets whose path contains this text, ignoring case, in the package's order.
    static std::vector<std::string> LoadAll(std::string_view package, std::string_view path);
};
