// Reads the one file of a form ("multipart/form-data"), as browsers and publishing tools send it.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace services::content {

struct FormFile {
    std::string name, type;
    std::string_view bytes;  // within the body
};

// None when the body is no such form or has no file under that field.
std::optional<FormFile> ReadFormFile(std::string_view contentType, std::string_view body, std::string_view field);

}  // namespace services::content
