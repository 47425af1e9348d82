/*
 * Keeps contact details and lesson marks as texts by key, where a key that is not there reads as
 * an empty text. A lesson has one mark at a time: "current#" with the step while it runs, then
 * "finish", which overwrites the step.
 */
#include "player/tools/UtilsRecord.h"

#include "foundation/text/String.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"

void UtilsRecord::AddContacts(Text key, Text data) {
    modify();
    m_userProperty().GameData.Record.Contacts[key] = data;
}
std::string UtilsRecord::GetContacts(Text key) const {
    const std::string* data = m_userProperty().GameData.Record.Contacts.Find(key);
    return data ? *data : std::string();
}

void UtilsRecord::SetTutorialRecord(Text key, Text data) {
    modify();
    m_userProperty().GameData.Record.TutorialLessons[key] = data;
}
void UtilsRecord::ClearTutorial(Text key) {
    modify();
    m_userProperty().GameData.Record.TutorialLessons.Remove(key);
}
void UtilsRecord::ClearAllTutorial() {
    modify();
    m_userProperty().GameData.Record.TutorialLessons.clear();
}
std::string UtilsRecord::GetTutorialLesson(Text key) const {
    const std::string* mark = m_userProperty().GameData.Record.TutorialLessons.Find(key);
    return mark ? *mark : std::string();
}
std::pair<std::string, std::string> UtilsRecord::GetCurentTutorialLesson() const {
    // The first running lesson in the dictionary's order wins. "current#step_2" is split at '#'
    // and gives "step_2", so a step's ID must not contain that sign itself.
    for (const auto& [lesson, mark] : m_userProperty().GameData.Record.TutorialLessons)
        if (mark.find("current#") != std::string::npos) return {lesson, std::string(Service::String::Split(mark, '#')[1])};
    return {};
}
