/*
 * Cuts out the parts of a text that stand between delimiters. The functions with text delimiters
 * search from the first start, and strCropValue reaches to the last end. Those with single
 * characters build on indexOfCrop, which finds the innermost group. The two that return lists work
 * on a copy: they take one part, delete it with its delimiters, and search again until no pair is
 * left.
 */
#include "foundation/text/Crop.h"

#include <stdexcept>

#include "engine/Log.h"
#include "foundation/text/String.h"

namespace Service::String {
namespace {

constexpr std::size_t none = std::string_view::npos;

}  // namespace

bool isStrCropValue(std::string_view data, std::string_view CH_start, std::string_view CH_end) {
    // Tests only that both are present, not their order; strCropValue checks that itself.
    return data.find(CH_start) != none && data.find(CH_end) != none;
}

std::string strCropValue(std::string_view data, std::string_view CH_start, std::string_view CH_end) {
    if (!isStrCropValue(data, CH_start, CH_end)) {
        engine::LogError("Not Can Crop data Value");
        return std::string(data);
    }
    // Searching for the end from the back keeps inner delimiters: "a(b)c(d)e" gives "b)c(d".
    const std::size_t from = data.find(CH_start) + CH_start.size(), to = data.rfind(CH_end);
    // Without this check the unsigned length below would wrap around: for ")(" from is 2 and to is
    // 0.
    if (to < from) throw std::out_of_range("the end comes before the start");
    return std::string(data.substr(from, to - from));
}

std::string strCropRemove(std::string_view data, std::string_view CH_start, std::string_view CH_end) {
    std::string rest(data);
    // Checking first means that a text without delimiters comes back unchanged and nothing is
    // logged. Every copy of the found span is removed, not just the first.
    if (isStrCropValue(data, CH_start, CH_end))
        ReplaceAll(rest, std::string(CH_start) + strCropValue(data, CH_start, CH_end) + std::string(CH_end), {});
    return rest;
}

std::vector<std::string> strCropValues(std::string_view data, std::string_view CH_start, std::string_view CH_end) {
    std::vector<std::string> values;
    std::string text(data);
    // An empty delimiter is found in every text, so the loop would never end with one.
    while (!CH_start.empty() && !CH_end.empty() && isStrCropValue(text, CH_start, CH_end)) {
        const std::size_t start = text.find(CH_start), from = start + CH_start.size();
        std::size_t end = text.find(CH_end);
        // With equal delimiters, as in "|a|", both searches find position 0; the second search
        // moves the end to 2 and gives "a".
        if (end <= start && start < end + CH_end.size()) end = text.find(CH_end, start + 1);  // the start itself does not count
        if (end == none || end < from) throw std::out_of_range("the end comes before the start");
        values.push_back(text.substr(from, end - from));
        // Emptying the pair first leaves the two delimiters side by side, so ReplaceAll can remove
        // them and the next search starts at the next part.
        text.erase(from, end - from);
        ReplaceAll(text, std::string(CH_start) + std::string(CH_end), {});
    }
    return values;
}

CropIndexes indexOfCrop(std::string_view data, char CH_start, char CH_end) {
    const std::size_t end = data.find(CH_end);
    // If there is no end, this searches the whole text, so start can be set while end is -1. Equal
    // delimiters never form a group, since no start can stand before the first end.
    const std::size_t start = data.substr(0, end).rfind(CH_start);
    return {start == none ? -1 : std::ptrdiff_t(start), end == none ? -1 : std::ptrdiff_t(end)};
}
bool isCanCrop(std::string_view data, char CH_start, char CH_end) {
    const CropIndexes at = indexOfCrop(data, CH_start, CH_end);
    return at.start >= 0 && at.end > at.start;
}
std::string crop(std::string_view data, char CH_start, char CH_end) {
    const CropIndexes at = indexOfCrop(data, CH_start, CH_end);
    return at.start >= 0 && at.end > at.start ? std::string(data.substr(std::size_t(at.start) + 1, std::size_t(at.end - at.start - 1)))
                                              : "";
}

std::vector<std::string> strCropValuesFormat(std::string_view data, char CH_start, char CH_end) {
    std::vector<std::string> values;
    std::string text(data);
    while (isCanCrop(text, CH_start, CH_end)) {
        const CropIndexes at = indexOfCrop(text, CH_start, CH_end);
        values.push_back(crop(text, CH_start, CH_end));
        text.erase(std::size_t(at.start) + 1, values.back().size());
        // Braces make a text of the two characters; parentheses would mean a repeat count.
        // "a(b(c)d)" becomes "a(bd)" here, so the outer group is the innermost one in the next
        // round.
        ReplaceAll(text, std::string{CH_start, CH_end}, {});
    }
    return values;
}

}  // namespace Service::String
