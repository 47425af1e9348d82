// The name of a room as friends tell it to each other: capitals, without blanks around it.
#pragma once
#include <string>

inline std::string RoomCode(std::string text) {
    const std::size_t from = text.find_first_not_of(" \t"), to = text.find_last_not_of(" \t");
    text = from == text.npos ? std::string() : text.substr(from, to - from + 1);
    for (char& c : text)
        if (c >= 'a' && c <= 'z') c = char(c - 'a' + 'A');
    return text;
}
