#include "foundation/text/StringDefine.h"

namespace Service::String {

std::optional<double> ReadGroupedNumber(std::string_view text) {
    const std::size_t point = text.find_first_of(".eE");
    const std::size_t comma = text.find(',');
    if (comma == std::string_view::npos) return core::ReadNumber(text);
    if (comma > point) return {};
    std::string plain(text.substr(0, point));
    std::erase(plain, ',');
    if (point != std::string_view::npos) plain += text.substr(point);
    return core::ReadNumber(plain);
}

}  // namespace Service::String
