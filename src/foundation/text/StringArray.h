// Builds a list in brackets: SquareBrackets around Message members gives ["a","b"].
// The game doesn't use it yet; it is kept for future use.
#pragma once
#include <string>
#include <vector>

namespace Service::String {

class StringArray {
public:
    enum class Brackets { None, Message, Brackets, CurlyBrackets, SquareBrackets, AngleBrackets };

    StringArray(Brackets master, Brackets content);
    StringArray(std::string header, std::string footer, std::string contentHeader, std::string contentFooter);

    void AddMemeber(const std::string& ID, int Count = 1);
    std::string GetString() const;

private:
    struct BracketsData {
        std::string header, footer;
    };
    static BracketsData DataOf(Brackets);

    BracketsData m_master, m_content;
    std::vector<std::string> m_memeber;
};

}  // namespace Service::String
