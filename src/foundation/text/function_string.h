// Short texts for screens, such as "12.3 K" for 12,345, and values from "key:value" lists.
#pragma once
#include <string>
#include <string_view>

struct function_string {
    // The short form with up to three decimals; below the maximum the full number with groups.
    static std::string NumberConvertToCashString(std::uint64_t number, int decimals = 0);
    static std::string NumberConvertToCashString(std::uint64_t number, int decimals, std::uint64_t maximum);
    static std::string WithGroups(std::int64_t amount);  // "12,345"; negative amounts are shown as 0
    static std::string Times(std::int64_t amount);       // "x12,345", for a label beside a picture; empty for a single one

    // Throw std::invalid_argument for anything but a number; an empty text is 0.
    static std::int32_t PassInt(std::string_view);
    static float PassFloat(std::string_view);

    // The value of a key in "a:1,b:2"; empty if the key is missing. An item without ":" throws std::out_of_range.
    static std::string getValueKey(std::string_view data, std::string_view itemkey);
    // The text from the first start (or the beginning) to the last end.
    static std::string strCropValue(std::string_view data, char CH_start, char CH_end);
    static std::string desLastIndexStr(std::string_view);
    static std::string EncodeString(std::string_view, std::int32_t key);
};
