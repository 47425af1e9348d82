#include "builder/PlainFilesStep.h"

#include <algorithm>
#include <cstdlib>
#include <pugixml.hpp>

#include "builder/Fault.h"
#include "core/Json.h"

namespace builder {
namespace {

void CheckForm(const std::string& file, const std::string& text) {
    if (file.ends_with(".json")) {
        try {
            core::Json::Parse(text, "line");
        } catch (const std::exception& e) {  // "line:3:14: expected a number"
            throw Faults({{file, std::atoi(e.what() + 5), e.what()}});
        }
    }
    if (!file.ends_with(".prefab")) return;
    pugi::xml_document document;
    const auto result = document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) throw Faults({{file, 1 + int(std::count(text.begin(), text.begin() + result.offset, '\n')), result.description()}});
}

constexpr std::string_view packages = "packages/", maps = "packages/maps/";

}  // namespace

std::vector<Job> PlainFilesStep::Plan(const Folder& content, const Folder&, const std::vector<BuiltAsset>&) {
    std::vector<Job> jobs;
    for (const char* ending : {".prefab", ".json", ".png", ".jpg", ".txt"}) {
        for (const std::string& file : content.Names("", ending)) {
            if (file.ends_with(".txt") && !file.starts_with(maps)) continue;  // other texts have steps of their own
            const std::string bytes = content.Read(file);
            const std::string asset = file.starts_with(packages) ? std::string(delivered) + file.substr(packages.size()) : file;
            jobs.push_back({file, bytes, [file, asset, bytes] {
                                CheckForm(file, bytes);
                                return std::vector<engine::PackedAsset>{{asset, bytes}};
                            }});
        }
    }
    return jobs;
}

}  // namespace builder
