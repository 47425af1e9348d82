// Everyday text tools. See also Crop.h (parts between delimiters), CommaList.h, UniKey.h (random keys), Parse.h
// (texts to values), JsonText.h and function_string.h (short money form).
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "core/Json.h"
#include "foundation/text/StringDefine.h"

namespace Service::String {

// Every part between separators, empty ones too; an empty text is one empty part.
std::vector<std::string_view> Split(std::string_view text, char separator);

void ReplaceAll(std::string& text, std::string_view from, std::string_view to);  // does nothing if `from` is empty

std::string RemoveSpecialCharater(std::string_view);  // line feeds, returns and tabs
std::string RemoveSymbolCharater(std::string_view);   // blanks and ASCII punctuation except | and `
std::string RemoveTheLastCharacter(std::string_view); // throws std::out_of_range on an empty text
inline bool isCheckHaveinString(std::string_view strFind, std::string_view strMessage) {
    return !strMessage.empty() && strMessage.find(strFind) != strMessage.npos;
}

constexpr bool CheckCharIsEnglish(char32_t c) { return (c >= U'A' && c <= U'Z') || (c >= U'a' && c <= U'z'); }
constexpr bool CheckCharIsChinese(char32_t c) { return c >= 0x4E01 && c <= 0x9FA4; }
bool validateEmailInput(std::string_view);  // whether it has only characters allowed in an address
bool isEmailValidate(std::string_view);     // local part, "@", labels with "." between them

// "[1/2.5/3]", with or without the brackets; parts that aren't numbers read as 0.
std::vector<double> PassStringToRange(std::string_view);
std::string PassRangeToString(const std::vector<double>&);

std::string ComputeSha256Hash(std::string_view rawData);  // 64 lower-case digits

// Obfuscates a text against casual reading; the negated key restores it. This isn't encryption. Throws
// std::invalid_argument if a shifted character is invalid.
enum class EncodeStringType { linear, curve };
std::string EncodeString(std::string_view, std::int32_t key, EncodeStringType);

std::vector<std::int32_t> StringToASCII(std::string_view);
std::string ASCIItoString(std::int32_t code);

void Copy(const std::string& messge);  // to the clipboard

template <class T> std::string ClassToString(const T& record) { return core::ToJson(record); }

}  // namespace Service::String
