/*
 * Fills tutorial steps from table rows and reads their optional settings. Plain columns and the
 * anchor are stored at loading, while the other options are taken from the row's formula at each
 * call, with a fallback where one is missing.
 */
#include "gamedata/progress/TutorialData.h"

#include <cstdio>

#include "foundation/text/String.h"

namespace {

// "(1,2.5,1)"; anything else changes nothing.
engine::Vec3 SizeOf(const std::string& text, engine::Vec3 otherwise) {
    engine::Vec3 size;
    // sscanf counts the numbers it has read, so "(1,2)" gives 2 and the fallback is returned.
    return std::sscanf(text.c_str(), "(%f,%f,%f)", &size.x, &size.y, &size.z) == 3 ? size : otherwise;
}

}  // namespace

bool TutorialData::PushData(const GameData& row) {
    initData(row, "LanguageKey");
    if (!isEnable) return false;
    ReadColumns(row);
    if (!row.isHave("DialogAnchor")) return true;
    const std::string& anchor = row.GetValue("DialogAnchor");
    const std::size_t place = anchor.find('#');
    Anchor = place == anchor.npos ? core::ValueOf<DialogAnchor>(anchor).value_or(DialogAnchor::none) : DialogAnchor::custom;
    // In "custom#(0,120,0)" the mark is at 6, so the vector's text starts at 7; an unreadable one
    // gives the default vector.
    if (place != anchor.npos) CustomPosition = SizeOf(anchor.substr(place + 1), {});
    return true;
}

engine::Vec3 TutorialData::vignetteSize() const { return SizeOf(Formula()["vignette"].Text, {1, 1, 1}); }
std::string TutorialData::multipleFocusId() const {
    return Formula()["mutipleId"].isHave ? Formula()["mutipleId"].Text : FocusTargetID;
}

std::vector<std::string> TutorialData::Objectives() const {
    std::vector<std::string> keys;
    for (const std::string_view key : Service::String::Split(Formula()["objective"].Text, ','))
        if (!key.empty()) keys.emplace_back(key);
    return keys;
}

std::vector<const TutorialData*> TutorialData::GetTutorialDatas(TutorialLesson lesson) {
    std::vector<const TutorialData*> steps;
    for (const TutorialData* row : TutorialDatas.All())
        if (row->LessonType == lesson) steps.push_back(row);
    return steps;
}
