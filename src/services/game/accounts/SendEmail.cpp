/*
 * Loads the mail's page and its words in the player's language, and puts them together as HTML.
 * ReplaceMessages has to fill in values such as the code before html is called, which works on
 * copies and changes nothing.
 */
#include "services/game/accounts/SendEmail.h"

#include "core/Files.h"
#include "core/Json.h"
#include "services/game/Desk.h"

namespace services::game {

namespace {

struct File {
    std::vector<std::string> temp;  // the page, line by line
    core::Dict<SendEmail::Words> words;  // by language
    FIELDS(temp, words);
};

void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
    // The search goes on behind the inserted text, so a replacement that contains the searched
    // text doesn't loop for ever. The searched text must not be empty.
    for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
}

}  // namespace

SendEmail::SendEmail(const std::filesystem::path& content, const std::string& language) {
    const auto text = core::ReadFile(content / "service/mail.json");
    Require(text.has_value(), Reason::failed, "this server has no mail to send");
    File file;
    core::FromJson(*text, file, {.file = "service/mail.json"});
    const Words* own = file.words.Find(language);
    // A language without words of its own falls back to "EN"; only if that is absent too does this
    // fail.
    if (!own) own = file.words.Find("EN");
    Require(own, Reason::failed, "the mail has no words");
    // A copy is needed, since the pointer leads into a local that ends with the constructor.
    words = *own;
    for (const std::string& line : file.temp) temp += line + "\r\n";
}

void SendEmail::ReplaceMessages(std::string_view key, std::string_view text) {
    // Only the messages are searched; a key in the header or foot stays as it is.
    for (std::string& line : words.messages) ReplaceAll(line, key, text);
}

std::string SendEmail::html() const {
    std::string message, page = temp;
    for (const std::string& line : words.messages) message += line + " <br>\r\n";
    ReplaceAll(page, "#@header#", words.header);
    ReplaceAll(page, "#@message#", message);
    // The closing # keeps this from matching the start of "#@footmessage#".
    ReplaceAll(page, "#@foot#", words.foot);
    ReplaceAll(page, "#@footmessage#", words.footmessage);
    return page;
}

}  // namespace services::game
