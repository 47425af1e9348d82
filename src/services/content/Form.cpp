/*
 * Finds one file in a multipart body without copying its bytes. ReadFormFile takes the boundary
 * from the content type, steps from border to border and reads each part's headers with Line and
 * Parameter until the field matches. The result points into the caller's body, which has to
 * outlive it.
 */
#include "services/content/Form.h"

#include "core/Letters.h"

namespace services::content {

namespace {

// The value of `name="value"` or `name=value` in a header.
std::string Parameter(std::string_view header, std::string_view name) {
    for (std::size_t at = header.find(';'); at != header.npos; at = header.find(';', at)) {
        at = header.find_first_not_of("; ", at);
        if (at == header.npos) break;
        const std::string_view rest = header.substr(at);
        if (!rest.starts_with(name) || rest.substr(name.size(), 1) != "=") continue;
        const std::string_view value = rest.substr(name.size() + 1);
        // A quoted value ends at the next quote, or at the header's end when that quote is
        // missing; a bare one ends at the semicolon.
        return std::string(value.starts_with('"') ? value.substr(1, value.find('"', 1) - 1) : value.substr(0, value.find(';')));
    }
    return {};
}

std::string_view Line(std::string_view& rest) {
    const std::string_view line = rest.substr(0, rest.find("\r\n"));
    // The last line may lack its line break; the minimum then keeps the cut within the text.
    rest.remove_prefix(std::min(rest.size(), line.size() + 2));
    return line;
}

}  // namespace

std::optional<FormFile> ReadFormFile(std::string_view contentType, std::string_view body, std::string_view field) {
    const std::string boundary = Parameter(contentType, "boundary");
    if (boundary.empty()) return {};
    const std::string border = "--" + boundary;
    std::size_t at = body.find(border);
    while (at != body.npos) {
        std::string_view part = body.substr(at + border.size());
        if (part.starts_with("--")) return {};
        // The line break before a border belongs to the border, not to the file's bytes; the 2
        // added below puts `at` on the next border.
        const std::size_t end = part.find("\r\n" + border);
        if (end == part.npos) return {};  // cut short
        at += border.size() + end + 2;
        part = part.substr(0, end);
        Line(part);
        FormFile file;
        bool isWanted = false;
        for (std::string_view line = Line(part); !line.empty(); line = Line(part)) {
            const std::string name = core::ToLower(line.substr(0, line.find(':')));
            if (name == "content-type") file.type = line.substr(std::min(line.size(), line.find_first_not_of(": ", name.size())));
            if (name != "content-disposition") continue;
            isWanted = Parameter(line, "name") == field;
            file.name = Parameter(line, "filename");
        }
        file.bytes = part;
        if (isWanted) return file;
    }
    return {};
}

}  // namespace services::content
