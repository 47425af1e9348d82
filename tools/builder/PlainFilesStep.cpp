/*
 * Plans one job for each file that is delivered as it is, and the job returns the bytes unchanged
 * once their form has been checked. Plan reads the bytes at once, since they are also the job's
 * source, but CheckForm runs inside the job. It picks the checks by ending and folder, and turns
 * what the parsers report into Faults with a file and a line.
 */
#include "builder/PlainFilesStep.h"

#include <algorithm>
#include <cstdlib>
#include <pugixml.hpp>

#include "builder/Fault.h"
#include "core/Json.h"

namespace builder {
namespace {

constexpr std::string_view packages = "packages/", maps = "packages/maps/";

core::Json ReadJson(const std::string& file, const std::string& text) {
    try {
        return core::Json::Parse(text, "line");
    } catch (const std::exception& e) {  // "line:3:14: expected a number"
        throw Faults({{file, std::atoi(e.what() + 5), e.what()}});
    }
}

// The game finds a map by its file name, so its own name has to match; an island with fewer than three rows can't shrink.
void CheckMap(const std::string& file, const std::string& text) {
    const core::Json map = ReadJson(file, text), &information = map["information"];
    // Counts the line breaks before "information", so that faults point to that block. When the
    // word is missing, min replaces npos by the length of the text, and the whole text is counted.
    const int line =
        1 + int(std::count(text.begin(), text.begin() + std::ptrdiff_t(std::min(text.find("\"information\""), text.size())), '\n'));
    const auto isSize = [&](std::string_view name, std::int64_t least) {
        return information[name].Whole() >= least && information[name].Whole() <= 25;
    };
    // The lengths are compared too because ends_with alone would accept the Name "sle" in
    // packages/maps/Isle.txt. For "Isle" the sum is 14 + 4 + 4 = 22, the length of the whole path.
    if (maps.size() + information["Name"].Text().size() + 4 != file.size() || !file.ends_with(information["Name"].Text() + ".txt"))
        throw Faults({{file, line, "its Name has to be that of the file"}});
    if (!isSize("X", 1) || !isSize("Y", 3)) throw Faults({{file, line, "X has to be a whole number from 1 to 25, Y one from 3 to 25"}});
}

void CheckForm(const std::string& file, const std::string& text) {
    if (file.ends_with(".json")) ReadJson(file, text);
    // Texts among the maps that don't begin with a brace are copied without this check.
    if (file.starts_with(maps) && text.starts_with('{')) CheckMap(file, text);
    if (!file.ends_with(".prefab")) return;
    pugi::xml_document document;
    const auto result = document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    // The offset is the byte at which the parser stopped, so the line breaks before it give the
    // line.
    if (!result) throw Faults({{file, 1 + int(std::count(text.begin(), text.begin() + result.offset, '\n')), result.description()}});
}

}  // namespace

std::vector<Job> PlainFilesStep::Plan(const Folder& content, const Folder&, const std::vector<BuiltAsset>&) {
    std::vector<Job> jobs;
    for (const char* ending : {".prefab", ".json", ".png", ".jpg", ".txt"}) {
        for (const std::string& file : content.Names("", ending)) {
            if (file.ends_with(".txt") && !file.starts_with(maps)) continue;  // other texts have steps of their own
            const std::string bytes = content.Read(file);
            // packages/maps/Isle.txt thus becomes maps/Isle.txt below the delivered prefix, where
            // PackagesStep finds it; other files keep their path.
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
