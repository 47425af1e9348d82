/*
 * Runs all transfers on one thread with libcurl's multi interface. Start queues a call under the
 * mutex and wakes the thread; Run takes the queue, lets Begin set up a Transfer for each call,
 * drives them all and passes finished, cancelled or silent ones to End, which hands the answer to
 * FinishWeb. The list of transfers and the curl handles in it belong to that thread. Other threads
 * share only the queue and the stop flag, both under the mutex, and the atomic members of a call's
 * state.
 */
#include "engine/WebThread.h"

#include <curl/curl.h>
#include <openssl/ssl.h>
#include <sys/socket.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <map>

#include "core/Digest.h"
#include "core/NumberText.h"
#include "engine/PublicAddress.h"

namespace engine {

using Clock = std::chrono::steady_clock;

// Connections that stay open after a burst of calls: opening one costs the server more than most calls.
constexpr long idleLines = 32;

namespace {

// Connections by the server's fingerprint, so that calls with another fingerprint never reuse them. Only this thread uses them.
std::map<std::string, CURLSH*>& Lines() {
    static auto* byFingerprint = new std::map<std::string, CURLSH*>;  // never destroyed: the thread ends while the program does
    return *byFingerprint;
}
// The returned entry keeps its address when others are added, as a std::map guarantees; SetRequest
// relies on this when it passes the key on by pointer. TLS sessions are separated like the
// connections, because a resumed session doesn't present the certificate again.
const std::pair<const std::string, CURLSH*>& LinesOf(const std::string& fingerprint) {
    auto& entry = *Lines().try_emplace(fingerprint).first;
    if (!entry.second) {
        entry.second = curl_share_init();
        curl_share_setopt(entry.second, CURLSHOPT_SHARE, CURL_LOCK_DATA_CONNECT);
        curl_share_setopt(entry.second, CURLSHOPT_SHARE, CURL_LOCK_DATA_SSL_SESSION);
    }
    return entry;
}

// Replaces the library's own function: only connects to the public internet, wherever a name or a redirect leads.
curl_socket_t OpenPublicSocket(void*, curlsocktype, curl_sockaddr* address) {
    // A bad socket makes curl give up on this address. The check sees the resolved address and
    // runs for each new socket, so a redirect passes through it as well.
    if (!IsPublicAddress(address->addr)) return CURL_SOCKET_BAD;
    return ::socket(address->family, address->socktype | SOCK_CLOEXEC, address->protocol);
}

// Replaces the check by authorities: the server's own certificate must have the expected digest.
int HasFingerprint(X509_STORE_CTX* line, void* wanted) {
    core::Digest digest{};
    const X509* certificate = X509_STORE_CTX_get0_cert(line);
    return certificate && X509_digest(certificate, EVP_sha256(), digest.data(), nullptr) == 1 &&
           core::Hex(digest) == *static_cast<const std::string*>(wanted);
}

}  // namespace

// One running call with all that curl points into while it runs. It is held by a unique_ptr,
// because curl keeps its address for the callbacks and the error buffer.
struct WebThread::Transfer {
    State call;
    CURL* handle = curl_easy_init();
    curl_slist* headers = nullptr;
    curl_mime* form = nullptr;
    WebAnswer answer;
    Clock::time_point lastByte = Clock::now();
    curl_off_t moved = 0;
    char message[CURL_ERROR_SIZE] = "";
    bool isTooLong = false;

    void SetRequest();
    void SetBody();
    void SetAnswer();
    ~Transfer() {
        // The handle goes first, as it still refers to the headers and the form. It must have left
        // the multi handle by then.
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
        curl_mime_free(form);
    }
};

void WebThread::Transfer::SetRequest() {
    const WebRequest& r = call->request;
    curl_easy_setopt(handle, CURLOPT_URL, r.address.c_str());
    const char* protocols = r.isStrangers ? "https" : "http,https";
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, protocols);
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, protocols);
    if (r.isStrangers) curl_easy_setopt(handle, CURLOPT_OPENSOCKETFUNCTION, OpenPublicSocket);
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 10L);
    // Keeps curl from using signals for timeouts, which doesn't work in a program with several
    // threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, message);
    if (!r.fingerprint.empty()) {
        const auto setCheck = +[](CURL*, void* context, void* wanted) {
            SSL_CTX_set_cert_verify_callback(static_cast<SSL_CTX*>(context), HasFingerprint, wanted);
            return CURLE_OK;
        };
        const auto& [fingerprint, lines] = LinesOf(r.fingerprint);
        curl_easy_setopt(handle, CURLOPT_SHARE, lines);
        curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 0L);  // it may be reached under any name
        curl_easy_setopt(handle, CURLOPT_CAINFO, nullptr);  // authorities aren't needed: reading them takes 15 ms for each connection
        curl_easy_setopt(handle, CURLOPT_CAPATH, nullptr);
        curl_easy_setopt(handle, CURLOPT_SSL_CTX_FUNCTION, setCheck);
        curl_easy_setopt(handle, CURLOPT_SSL_CTX_DATA, &fingerprint);  // a connection outlives the call that opened it
    }
    // Comes before the method is chosen, because setting a body makes curl switch to POST. A GET
    // with a body therefore has its method named explicitly below, and HEAD needs NOBODY, or curl
    // would wait for a body that a HEAD answer doesn't have.
    SetBody();
    if (r.method == "HEAD") curl_easy_setopt(handle, CURLOPT_NOBODY, 1L);
    else if (r.method != "GET" || !r.body.empty()) curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, r.method.c_str());
    // A header with a line break in it is left out, since the break would start another header
    // line.
    for (const auto& [name, value] : r.headers)
        if ((name + value).find_first_of("\r\n") == std::string::npos) headers = curl_slist_append(headers, (name + ": " + value).c_str());
    headers = curl_slist_append(headers, "Expect:");  // else a long body waits until the server has asked for it
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers);
}

void WebThread::Transfer::SetBody() {
    const WebRequest& r = call->request;
    if (r.form.empty()) {
        // A POST without a body still goes on, so that curl sends a length of 0.
        if (r.body.empty() && r.method != "POST") return;
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(r.body.size()));
        // Curl doesn't copy these bytes; they live in the request, which the Transfer keeps
        // through its call. The size is given separately because the body may contain zero bytes.
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, r.body.data());
        return;
    }
    form = curl_mime_init(handle);
    for (const WebRequest::Part& p : r.form) {
        curl_mimepart* part = curl_mime_addpart(form);
        curl_mime_name(part, p.name.c_str());
        if (!p.fileName.empty()) curl_mime_filename(part, p.fileName.c_str());
        if (!p.type.empty()) curl_mime_type(part, p.type.c_str());
        curl_mime_data(part, p.bytes.data(), p.bytes.size());
    }
    curl_easy_setopt(handle, CURLOPT_MIMEPOST, form);
}

void WebThread::Transfer::SetAnswer() {
    const auto takeBytes = +[](char* bytes, std::size_t one, std::size_t count, void* user) -> std::size_t {
        auto& t = *static_cast<Transfer*>(user);
        // Checked before the bytes are added: with a limit of 1000 and 900 received, a piece of
        // 200 is refused, while one of 100 still fits. Returning 0 for a piece that isn't empty
        // makes curl end the transfer with a write error.
        t.isTooLong = std::int64_t(t.answer.bytes.size() + one * count) > t.call->request.maxBytes;
        if (t.isTooLong) return 0;
        t.answer.bytes.append(bytes, one * count);
        t.call->received = std::int64_t(t.answer.bytes.size());
        t.lastByte = Clock::now();
        return one * count;
    };
    const auto takeHeader = +[](char* bytes, std::size_t one, std::size_t count, void* user) -> std::size_t {
        auto& t = *static_cast<Transfer*>(user);
        const std::string_view line = core::Trimmed({bytes, one * count});
        const std::size_t colon = line.find(':');
        if (line.starts_with("HTTP/")) t.answer.headers.clear();  // only the headers after the last redirect count
        else if (colon != line.npos) t.answer.headers.emplace_back(line.substr(0, colon), core::Trimmed(line.substr(colon + 1)));
        return one * count;
    };
    const auto takeProgress = +[](void* user, curl_off_t length, curl_off_t down, curl_off_t, curl_off_t up) -> int {
        auto& t = *static_cast<Transfer*>(user);
        t.call->length = length;
        // Sent bytes count as well, so a long upload is not taken for silence.
        if (down + up != t.moved) {
            t.moved = down + up;
            t.lastByte = Clock::now();
        }
        return 0;
    };
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, takeBytes);
    curl_easy_setopt(handle, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, takeHeader);
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, takeProgress);
}

WebThread& WebThread::Get() {
    static WebThread* web = [] {
        auto* made = new WebThread;
        // Registered after the constructor has initialized curl: exit handlers run in reverse
        // order, so Stop comes before those that were registered during that.
        std::atexit([] { Get().Stop(); });  // before the encryption library cleans up
        return made;
    }();
    return *web;
}

WebThread::WebThread() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    curl_multi_setopt(multi, CURLMOPT_MAXCONNECTS, idleLines);
    // Started last, since Run uses the multi handle from its first round.
    thread = std::thread([this] { Run(); });
}

void WebThread::Start(State call) {
    std::lock_guard lock(mutex);
    incoming.push_back(std::move(call));
    curl_multi_wakeup(multi);
}

void WebThread::Stop() {
    {
        std::lock_guard lock(mutex);
        isStopping = true;
        curl_multi_wakeup(multi);
    }
    // Joined without the lock: Run needs the mutex to see isStopping and would otherwise never
    // end.
    thread.join();
}

void WebThread::Run() {
    for (;;) {
        std::vector<State> calls;
        {
            std::lock_guard lock(mutex);
            if (isStopping) break;
            // The swap keeps the lock short; Start never waits for a transfer.
            calls.swap(incoming);
        }
        for (State& call : calls) Begin(std::move(call));

        int running = 0;
        curl_multi_perform(multi, &running);
        int left = 0;
        // End removes the handle, after which curl's message is no longer valid. The error text is
        // made before End starts.
        while (const CURLMsg* message = curl_multi_info_read(multi, &left))
            if (message->msg == CURLMSG_DONE)
                End(message->easy_handle, message->data.result == CURLE_OK ? "" : curl_easy_strerror(message->data.result));
        // Backwards, because Check may erase the transfer it is given: when number 1 of three
        // goes, number 2 moves into its place but has already been checked.
        for (std::size_t i = transfers.size(); i-- > 0;) Check(*transfers[i]);
        // Idle, the thread sleeps for up to a minute, and Start or Stop wakes it. With transfers
        // it looks at least every 50 ms, as cancelling and silence cause no wakeup.
        curl_multi_poll(multi, nullptr, 0, transfers.empty() ? 60000 : 50, nullptr);
    }
    // Calls still running here end without an answer. The handles must be gone before the shares,
    // because curl refuses to free a share that is in use.
    for (const auto& t : transfers) curl_multi_remove_handle(multi, t->handle);
    transfers.clear();
    for (const auto& [fingerprint, lines] : Lines()) curl_share_cleanup(lines);
    Lines().clear();
}

void WebThread::Begin(State call) {
    auto made = std::make_unique<Transfer>();
    made->call = std::move(call);
    made->SetRequest();
    made->SetAnswer();
    CURL* handle = made->handle;
    // Listed before it is added to curl, so that End can find it when adding fails.
    transfers.push_back(std::move(made));
    if (const auto error = curl_multi_add_handle(multi, handle)) End(handle, curl_multi_strerror(error));
}

// End destroys the transfer, so nothing may touch t after it. For a cancelled call this only frees
// the connection: Cancel has already set the answer, and FinishWeb drops the second one.
void WebThread::Check(Transfer& t) {
    const double silent = std::chrono::duration<double>(Clock::now() - t.lastByte).count();
    if (t.call->isCancelled) End(t.handle, "cancelled");
    else if (silent > t.call->request.silence) End(t.handle, "the server has been silent for too long");
}

void WebThread::End(void* handle, std::string error) {
    const auto at = std::ranges::find(transfers, handle, [](const auto& t) { return static_cast<void*>(t->handle); });
    if (at == transfers.end()) return;
    // Taken out of the list but kept alive to the end of the function: the handle must leave the
    // multi handle before the destructor frees it, and the status and message are still read.
    const std::unique_ptr<Transfer> t = std::move(*at);
    transfers.erase(at);
    curl_multi_remove_handle(multi, t->handle);
    long status = 0;
    curl_easy_getinfo(t->handle, CURLINFO_RESPONSE_CODE, &status);
    t->answer.status = int(status);
    // Excess length is asked first, since curl itself would only report a write error. For other
    // failures curl's own message is preferred, as it is more precise than the general text for
    // the code.
    t->answer.error = t->isTooLong ? "the answer is too long" : !error.empty() && *t->message ? t->message : error;
    FinishWeb(t->call, std::move(t->answer));
}

}  // namespace engine
