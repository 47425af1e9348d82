// Parts of a text between two delimiters. Delimiters are ASCII or whole characters.
//
//     strCropValue("hit (1,2,3)!", "(", ")")          // "1,2,3"
//     strCropValues("a[b]c[d]e", "[", "]")            // "b", "d"
//     strCropRemove("x#<btn#go#btn>#y", "#<btn#", "#btn>#")   // "xy"
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Service::String {

// From the first start to the last end. If either is missing, returns the whole text and logs that; an end before the
// start throws std::out_of_range.
bool isStrCropValue(std::string_view data, std::string_view CH_start, std::string_view CH_end);
std::string strCropValue(std::string_view data, std::string_view CH_start, std::string_view CH_end);
std::string strCropRemove(std::string_view data, std::string_view CH_start, std::string_view CH_end);

// Every part, in order; the delimiters may be the same.
std::vector<std::string> strCropValues(std::string_view data, std::string_view CH_start, std::string_view CH_end);

// The innermost group: the first end, and the last start before it. -1 for what is missing.
struct CropIndexes {
    std::ptrdiff_t start = -1, end = -1;
    bool operator==(const CropIndexes&) const = default;
};
CropIndexes indexOfCrop(std::string_view data, char CH_start, char CH_end);
bool isCanCrop(std::string_view data, char CH_start, char CH_end);
std::string crop(std::string_view data, char CH_start, char CH_end);  // empty when there is no group

// Every group, innermost first: "a(b(c)d)" gives "c", "bd".
std::vector<std::string> strCropValuesFormat(std::string_view data, char CH_start, char CH_end);

}  // namespace Service::String
