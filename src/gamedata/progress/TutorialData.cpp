#include "gamedata/progress/TutorialData.h"

#include "foundation/text/String.h"

bool TutorialData::PushData(const GameData& row) {
    initData(row, "LanguageKey");
    if (!isEnable) return false;
    ReadColumns(row);
    return true;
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
