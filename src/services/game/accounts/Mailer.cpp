/*
 * Builds each mail as a complete message, queues it and delivers it on a single worker thread, by
 * SMTP or as a file in a folder. Send only fills the queue and starts the thread with the first
 * letter; Run takes letters in order, calls Deliver and logs the outcome. The mutex guards the
 * queue and the stop flag, but isn't held during delivery. A letter that fails is not tried again.
 */
#include "services/game/accounts/Mailer.h"

#include <curl/curl.h>
#include <openssl/evp.h>

#include <algorithm>
#include <cstring>

#include "core/Files.h"
#include "services/Log.h"

namespace services::game {

namespace {

// Encodes header text that is not ASCII as base64, in pieces of at most 75 characters that split no letter.
std::string HeadText(std::string_view text) {
    // Line breaks fall outside this range too, so such text is encoded and can't start a header
    // line of its own.
    if (std::ranges::all_of(text, [](char c) { return c >= ' ' && c <= '~' && c != '<' && c != '"'; })) return std::string(text);
    std::string out;
    while (!text.empty()) {
        // 42 bytes make 56 base64 characters, and with the 12 around them 68. The next line steps
        // back while the cut would fall on a continuation byte (10xxxxxx), that is, inside a
        // letter.
        std::size_t size = std::min<std::size_t>(text.size(), 42);
        while (size < text.size() && (text[size] & 0xC0) == 0x80) --size;
        // EVP_EncodeBlock writes four characters for every three bytes begun, and a zero at the
        // end: 57 for 42 bytes, where 88 are reserved. The returned length leaves out the zero, so
        // the resize cuts it off.
        std::string code(size * 2 + 4, '\0');
        code.resize(std::size_t(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(code.data()),
                                                reinterpret_cast<const unsigned char*>(text.data()), int(size))));
        // A line break followed by a blank continues the header. Mail readers drop that gap
        // between two encoded pieces, so the text joins up again.
        out += (out.empty() ? "" : "\r\n ") + ("=?utf-8?B?" + code + "?=");
        text.remove_prefix(size);
    }
    return out;
}

}  // namespace

void Mailer::Send(const std::string& to, SendEmail mail, std::string_view code) {
    mail.ReplaceMessages("@code", code);
    const std::lock_guard lock(mutex);
    // The letter is dropped and only the log tells of it; the caller gets no error.
    if (isStopping || letters.size() >= 1000) return log.Write("mail", {}, "send", "full");
    // The address goes into the header as it is, so it must hold no line breaks or angle brackets.
    // IsEmail refuses both.
    letters.push_back({to, "From: " + HeadText(mail.words.DisplayName) + " <" + settings.mailFrom + ">\r\nTo: <" + to + ">\r\nSubject: " +
                               HeadText(mail.words.Subject) + "\r\nMIME-Version: 1.0\r\nContent-Type: text/html; charset=utf-8\r\n" +
                               "Content-Transfer-Encoding: 8bit\r\n\r\n" + mail.html() + "\r\n"});
    if (!thread.joinable()) thread = std::thread([this] { Run(); });
    wake.notify_one();
}

void Mailer::Run() {
    for (;;) {
        Letter letter;
        {
            std::unique_lock lock(mutex);
            wake.wait(lock, [&] { return !letters.empty() || isStopping; });
            // Stopping wins over waiting letters: whatever is still queued is not sent.
            if (isStopping) return;
            letter = std::move(letters.front());
            letters.pop_front();
        }
        // The lock is released by now, so Send never waits for a slow mail server.
        const std::string problem = Deliver(letter);
        log.Write("mail", {}, "send", problem.empty() ? "done" : problem);
    }
}

// The try covers the whole function: an exception becomes the problem text instead of leaving the
// thread and ending the program.
std::string Mailer::PutInto(const std::filesystem::path& folder, const Letter& letter) const try {
    std::filesystem::create_directories(folder);
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
    const auto now = std::chrono::system_clock::now().time_since_epoch();  // so that the files sort by time
    core::WriteFile(folder / (std::to_string(std::chrono::duration_cast<std::chrono::microseconds>(now).count()) + ".eml"), letter.text,
                    core::ReadableBy::owner);
    return {};
} catch (const std::exception& e) {
    return e.what();
}

std::string Mailer::Deliver(const Letter& letter) const {
    // A setting without "://" is no URL but the path of a folder.
    if (settings.mailServer.find("://") == std::string::npos) return PutInto(settings.mailServer, letter);
    CURL* curl = curl_easy_init();
    curl_slist* to = curl_slist_append(nullptr, ("<" + letter.to + ">").c_str());
    std::string_view rest = letter.text;
    // curl calls this until it returns 0, which happens once the rest is empty. The plus turns the
    // lambda into a plain function pointer, which curl_easy_setopt needs because it takes its
    // value as a variadic argument.
    const auto read = +[](char* out, std::size_t size, std::size_t count, void* from) {
        auto& text = *static_cast<std::string_view*>(from);
        const std::size_t n = std::min(text.size(), size * count);
        std::memcpy(out, text.data(), n);
        text.remove_prefix(n);
        return n;
    };
    curl_easy_setopt(curl, CURLOPT_URL, settings.mailServer.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "smtp,smtps");
    // A password never travels in the clear.
    curl_easy_setopt(curl, CURLOPT_USE_SSL, settings.mailUser.empty() ? CURLUSESSL_TRY : CURLUSESSL_ALL);
    if (!settings.mailUser.empty()) {
        curl_easy_setopt(curl, CURLOPT_USERNAME, settings.mailUser.c_str());
        curl_easy_setopt(curl, CURLOPT_PASSWORD, settings.mailPassword.c_str());
    }
    curl_easy_setopt(curl, CURLOPT_MAIL_FROM, ("<" + settings.mailFrom + ">").c_str());
    curl_easy_setopt(curl, CURLOPT_MAIL_RCPT, to);
    curl_easy_setopt(curl, CURLOPT_UPLOAD, 1L);
    curl_easy_setopt(curl, CURLOPT_READFUNCTION, read);
    curl_easy_setopt(curl, CURLOPT_READDATA, &rest);
    // This limits the whole transfer, and with it how long Stop may wait for a letter under way.
    curl_easy_setopt(curl, CURLOPT_TIMEOUT, 30L);
    // Without this, curl may use signals for its timeouts, which is unsound in a program with
    // several threads.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    const CURLcode result = curl_easy_perform(curl);
    curl_slist_free_all(to);
    curl_easy_cleanup(curl);
    return result == CURLE_OK ? std::string() : curl_easy_strerror(result);
}

void Mailer::Stop() {
    {
        // Setting the flag under the lock keeps the worker from missing it between testing its
        // condition and falling asleep.
        const std::lock_guard lock(mutex);
        isStopping = true;
    }
    wake.notify_one();
    // Stop may be called before the destructor calls it again: the thread is no longer joinable
    // then.
    if (thread.joinable()) thread.join();
}

}  // namespace services::game
