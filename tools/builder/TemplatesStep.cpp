/*
 * Plans one job for each .xml file below templates/; the job checks that the text can be parsed
 * and returns it unchanged as a .prefab. The text is both the source of the job and its result, so
 * it is read while planning.
 */
#include "builder/TemplatesStep.h"

#include <algorithm>
#include <pugixml.hpp>

#include "builder/Fault.h"

namespace builder {
namespace {

constexpr std::string_view folder = "templates/", ending = ".xml";

void CheckForm(const std::string& file, const std::string& text) {
    pugi::xml_document document;
    const auto result = document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    // The parser gives a byte offset; counting the line breaks before it and adding one gives the
    // line.
    if (!result) throw Faults({{file, 1 + int(std::count(text.begin(), text.begin() + result.offset, '\n')), result.description()}});
}

}  // namespace

std::vector<Job> TemplatesStep::Plan(const Folder& content, const Folder&, const std::vector<BuiltAsset>&) {
    std::vector<Job> jobs;
    for (const std::string& file : content.Names(folder, ending)) {
        // For "templates/a/b.xml" this takes 17 - 10 - 4 = 3 characters from the tenth on: "a/b".
        const std::string name = file.substr(folder.size(), file.size() - folder.size() - ending.size());
        const std::string text = content.Read(file);
        jobs.push_back({name, text, [file, name, text] {
                            CheckForm(file, text);
                            return std::vector<engine::PackedAsset>{{name + ".prefab", text}};
                        }});
    }
    return jobs;
}

}  // namespace builder
