// Contact details, and progress in the lessons.
#pragma once
#include <utility>

#include "player/OwnerTools.h"

class UtilsRecord : public OwnerTools::ObjectUtility {
public:
    using Text = const std::string&;

    void AddContacts(Text key, Text data);
    std::string GetContacts(Text key) const;

    void SetTutorialLesson(Text key, Text tutorialId) { SetTutorialRecord(key, "current#" + tutorialId); }  // the current step
    void SetTutorialRecord(Text key, Text data);
    void EndTutorial(Text key) { SetTutorialRecord(key, "finish"); }
    void ClearTutorial(Text key), ClearAllTutorial();
    std::string GetTutorialLesson(Text key) const;
    bool isPassesTutorial(Text key) const { return GetTutorialLesson(key).find("finish") != std::string::npos; }
    std::pair<std::string, std::string> GetCurentTutorialLesson() const;  // lesson and step, or two empty texts
};
