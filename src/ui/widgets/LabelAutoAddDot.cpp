/*
 * Compares the letters that fit with those of the whole text, and cuts only if some are missing.
 */
#include "ui/widgets/LabelAutoAddDot.h"

#include "engine/Log.h"
#include "engine/text/Markup.h"

bool LabelAutoAddDot::LetsAddDot(engine::Label* label, bool isdropdown) {
    if (!label) {
        engine::LogInfo("LetsAddDot: the label is missing");
        return false;
    }
    // Clamping comes first, so that GetShownText returns just what fits.
    label->overflow = engine::Label::Overflow::clamp;
    label->UpdateAnchors();  // its anchors may have changed in this frame
    const std::string shown = label->GetShownText();
    const auto letters = engine::ReadMarkup(shown, label->hasMarks);
    if (letters.size() >= engine::ReadMarkup(label->text, label->hasMarks).size()) return false;

    const std::size_t dropped = isdropdown ? 4 : 3;  // letters to drop, about as wide as the ending
    // With 10 letters shown and 3 dropped, 7 stay, cut where the eighth begins. With 3 or fewer,
    // none stay before the ending.
    const std::size_t kept = letters.size() > dropped ? letters.size() - dropped : 0;
    label->text = shown.substr(0, kept < letters.size() ? std::size_t(letters[kept].at) : shown.size()) + (isdropdown ? "..▼" : "...");
    return true;
}
