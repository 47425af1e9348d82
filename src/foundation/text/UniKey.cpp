#include "foundation/text/UniKey.h"

#include "engine/Random.h"
#include "foundation/time/GameDateTime.h"

namespace Service::String {
namespace {

char Between(char first, char last) { return char(engine::RandomWhole(first, last + 1)); }
std::string Letters(std::size_t count, char first, char last) {
    std::string text(count, ' ');
    for (char& c : text) c = Between(first, last);
    return text;
}

}  // namespace

std::string RandomString(TypeWriter type) {
    switch (type) {
        case TypeWriter::up: return Letters(1, 'A', 'Z');
        case TypeWriter::low: return Letters(1, 'a', 'z');
        case TypeWriter::number: return Letters(1, '0', '9');
        default: return Letters(1, 'A', 'z');
    }
}

std::string UniSimple(std::size_t count) {
    std::string key(count, ' ');
    for (char& c : key) c = engine::RandomWhole(0, 100) < 40 ? Between('0', '8') : Between('A', 'Z');
    return key;
}

std::string IUnikey(std::string_view head, std::size_t letters) {
    const std::string number = std::to_string(engine::RandomWhole(0, 99));
    return std::string(head) + "-" + number + "-" + Letters(letters, 'A', 'Z') + "-" + std::to_string(GameDateTime::DateTimeStamp());
}

std::string RandomUniKey(std::size_t characters, bool isHeader) {
    std::string key;
    if (isHeader)
        key = "unikey_r_" + std::to_string(engine::RandomWhole(11111, 99999)) + "d_" + std::to_string(GameDateTime::DateTimeStamp()) + "c_";
    return key + Letters(characters, 'A', 'z');
}

}  // namespace Service::String
