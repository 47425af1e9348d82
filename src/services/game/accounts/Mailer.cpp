#include "services/game/accounts/Mailer.h"

#include <curl/curl.h>

#include <algorithm>
#include <cstring>

#include "services/Log.h"

namespace services::game {

void Mailer::Send(std::string to, std::string subject, std::string text) {
    const std::lock_guard lock(mutex);
    if (isStopping || letters.size() >= 1000) return log.Write("mail", {}, "send", "full");
    std::string whole = "From: TheZarnik <" + settings.mailFrom + ">\r\nTo: <" + to + ">\r\nSubject: " + subject +
                        "\r\nContent-Type: text/plain; charset=utf-8\r\n\r\n" + text + "\r\n";
    letters.push_back({std::move(to), std::move(whole)});
    if (!thread.joinable()) thread = std::thread([this] { Run(); });
    wake.notify_one();
}

void Mailer::Run() {
    for (;;) {
        Letter letter;
        {
            std::unique_lock lock(mutex);
            wake.wait(lock, [&] { return !letters.empty() || isStopping; });
            if (isStopping) return;
            letter = std::move(letters.front());
            letters.pop_front();
        }
        const std::string problem = Deliver(letter);
        log.Write("mail", {}, "send", problem.empty() ? "done" : problem);
    }
}

std::string Mailer::Deliver(const Letter& letter) const {
    CURL* curl = curl_easy_init();
    curl_slist* to = curl_slist_append(nullptr, ("<" + letter.to + ">").c_str());
    std::string_view rest = letter.text;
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
    curl_easy_setopt(curl, CURLOPT_TIMEOUT, 30L);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    const CURLcode result = curl_easy_perform(curl);
    curl_slist_free_all(to);
    curl_easy_cleanup(curl);
    return result == CURLE_OK ? std::string() : curl_easy_strerror(result);
}

void Mailer::Stop() {
    {
        const std::lock_guard lock(mutex);
        isStopping = true;
    }
    wake.notify_one();
    if (thread.joinable()) thread.join();
}

}  // namespace services::game
