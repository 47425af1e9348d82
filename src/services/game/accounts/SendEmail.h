// The mail that carries a code, in the reader's language. Its page and its words are in content/service/mail.json.
//
//     SendEmail mail(settings.content, "CN");       // English where a language has none
//     mail.ReplaceMessages("@code", code);
//     mail.html()
#pragma once
#include <filesystem>

#include "core/Fields.h"

namespace services::game {

class SendEmail {
public:
    struct Words {
        std::string DisplayName, Subject, header;
        std::vector<std::string> messages;  // a line each
        std::string foot, footmessage;
        FIELDS(DisplayName, Subject, header, messages, foot, footmessage);
    };

    SendEmail(const std::filesystem::path& content, const std::string& language);  // throws a Refusal when there is no mail
    void ReplaceMessages(std::string_view key, std::string_view text);
    std::string html() const;

    Words words;

private:
    std::string temp;  // with "#@header#" and its like where the words go
};

}  // namespace services::game
