/*
 * Runs web requests over libcurl's multi interface, so that no call waits for the network. Send
 * turns a request into a Transfer, which sets up one curl handle and shares the HttpCall with the
 * caller. GoOn and Pump move the bytes, and curl hands them to TakeHeader and TakeBody, which fill
 * the answer inside the call. Pump also finds the transfers that have ended, stalled or been
 * aborted, settles their answers and calls the listeners last. The free functions at the end check
 * headers and addresses and convert text for URLs.
 */
#include "engine/platform/Http.h"

#include <curl/curl.h>

#include <charconv>
#include <chrono>

#include "engine/core/Text.h"
#include "engine/platform/Console.h"

namespace Engine {

// Of several headers with the same name, the first one counts. The view points into this answer
// and holds only until Headers changes.
std::optional<std::string_view> HttpAnswer::Header(std::string_view name) const {
    for (const HttpPair& header : Headers) {
        if (EqualsIgnoringCase(header.Name, name)) return header.Value;
    }
    return std::nullopt;
}

// 512 bytes of 2048 give 0.25. While the size is unknown the result stays 0, then jumps to 1 when
// the call is done, even if it failed.
float HttpCall::Progress() const {
    if (IsDone) return 1;
    return BytesExpected ? std::min(float(double(BytesReceived) / double(BytesExpected)), 1.f) : 0;
}

void HttpClient::Finish(HttpCall& call) {
    call.IsDone = true;
    // Takes the listener out of the call, as a listener that holds the call would keep both in memory.
    Callback<const HttpAnswer&> onAnswer = std::exchange(call.OnAnswer, {});
    // A listener that throws must not keep the calls behind it in Pump's loop from their answers.
    try {
        onAnswer(call.Answer);
    } catch (const std::exception& e) {
        LogListenerFailure(e);
    }
}

namespace {

using SteadyClock = std::chrono::steady_clock;

// Any result other than the number of bytes given makes curl stop with CURLE_WRITE_ERROR, which
// Complete turns into the message about the length. The block that would pass the limit is not
// appended.
size_t TakeBody(char* bytes, size_t one, size_t count, void* receiver) {
    auto* call = static_cast<HttpCall*>(receiver);
    if (call->Answer.Body.size() + one * count > call->Request.LargestAnswer) return 0;  // ends the transfer
    call->Answer.Body.append(bytes, one * count);
    return one * count;
}

size_t TakeHeader(char* bytes, size_t one, size_t count, void* call) {
    HttpAnswer& answer = static_cast<HttpCall*>(call)->Answer;
    std::string_view line = Trim({bytes, one * count});
    if (line.starts_with("HTTP/")) {  // an answer begins; after a redirect there are several
        answer.Headers.clear();
        // Keeps the rest of the status line: "HTTP/1.1 404 Not Found" leaves " 404 Not Found",
        // which Complete trims. A line without a blank leaves an empty text.
        answer.Error = line.substr(std::min(line.find(' '), line.size()));
    } else if (size_t colon = line.find(':'); colon != line.npos) {
        answer.Headers.push_back(
            {std::string(line.substr(0, colon)), std::string(Trim(line.substr(colon + 1)))});
    }
    return one * count;
}

struct FreeHandle {
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
};

}  // namespace

// Members are destroyed in reverse order, so the handle is cleaned up before the header list and
// the call it points to. curl also keeps the address of Error, so a Transfer must not move in
// memory; _transfers therefore holds pointers.
struct CurlHttpClient::Transfer {
    std::shared_ptr<HttpCall> Call;
    std::unique_ptr<curl_slist, FreeHandle> Headers;
    std::unique_ptr<CURL, FreeHandle> Handle{curl_easy_init()};
    char Error[CURL_ERROR_SIZE] = "";
    SteadyClock::time_point LastMove = SteadyClock::now();
    curl_off_t Moved = 0;

    explicit Transfer(std::shared_ptr<HttpCall> call) : Call(std::move(call)) {
        const HttpRequest& request = Call->Request;
        Set(CURLOPT_URL, request.Url.c_str());
        // An address or a redirect with another scheme, such as ftp, fails.
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 10L);
        // Keeps curl from using signals for its time-outs, as they would reach the whole process.
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_CONNECTTIMEOUT, 30L);
        // 1.5 seconds become 1500; curl, too, takes 0 as no limit.
        Set(CURLOPT_TIMEOUT_MS, long(request.Timeout * 1000));
        Set(CURLOPT_ERRORBUFFER, Error);
        Set(CURLOPT_WRITEFUNCTION, TakeBody);
        Set(CURLOPT_WRITEDATA, Call.get());
        Set(CURLOPT_HEADERFUNCTION, TakeHeader);
        Set(CURLOPT_HEADERDATA, Call.get());

        // curl does not copy the body, so Request.Body must stay unchanged until the transfer
        // ends. The explicit size lets a body contain zero bytes.
        if (request.Method != HttpMethod::Get || !request.Body.empty()) {
            Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.Body.size()));
            Set(CURLOPT_POSTFIELDS, request.Body.c_str());
        }
        // POSTFIELDS makes curl send a POST, so a Put, and a Get with a body, must name their
        // method themselves. A plain Get needs neither block.
        if (request.Method != HttpMethod::Post &&
            (request.Method == HttpMethod::Put || !request.Body.empty())) {
            Set(CURLOPT_CUSTOMREQUEST, request.Method == HttpMethod::Put ? "PUT" : "GET");
            Set(CURLOPT_POSTREDIR, long(CURL_REDIR_POST_ALL));  // a redirect must not lose the body
        }
        AddHeaders();
    }

    template <class T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(Handle.get(), option, value);
    }

    void AddHeaders() {
        bool typed = false;
        for (const auto& [name, value] : Call->Request.Headers) {
            if (!IsHeaderAllowed(name, value)) {
                Console::Error("The header \"" + ToValidUtf8(name) + "\" is refused: " + Call->Request.Url);
                continue;
            }
            typed |= EqualsIgnoringCase(name, "Content-Type");
            // curl reads "Name;" as a header with an empty value, whereas "Name:" would take the
            // header out.
            AddHeader(value.empty() ? name + ";" : name + ": " + value);
        }
        AddHeader("Expect:");  // otherwise curl asks the server before it sends a large body
        // For a body without a type, curl would claim that it is a web form. "Content-Type:" with
        // nothing behind it suppresses the header.
        if (!typed)
            AddHeader(Call->Request.Body.empty() ? "Content-Type:"
                                                 : "Content-Type: application/octet-stream");
        Set(CURLOPT_HTTPHEADER, Headers.get());
    }

    // Appending to a list that is not empty returns the same head again. Without the release,
    // reset would free the very list it has just stored.
    void AddHeader(const std::string& line) {
        curl_slist* longer = curl_slist_append(Headers.get(), line.c_str());
        Headers.release();
        Headers.reset(longer);
    }

    // Updates the progress. False when nothing has moved for StallLimit seconds.
    bool Measure() {
        curl_off_t received = 0, sent = 0, expected = 0;
        curl_easy_getinfo(Handle.get(), CURLINFO_SIZE_DOWNLOAD_T, &received);
        curl_easy_getinfo(Handle.get(), CURLINFO_SIZE_UPLOAD_T, &sent);
        curl_easy_getinfo(Handle.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
        Call->BytesReceived = uint64_t(received);
        Call->BytesExpected = uint64_t(std::max<curl_off_t>(expected, 0));

        SteadyClock::time_point now = SteadyClock::now();
        // Any change of the total counts as movement and restarts the stall clock, even a smaller
        // total.
        if (std::exchange(Moved, received + sent) != received + sent) LastMove = now;
        float limit = Call->Request.StallLimit;
        return limit <= 0 || std::chrono::duration<float>(now - LastMove).count() < limit;
    }

    // The code tells only how the transfer went. A 404 arrives here as CURLE_OK, so it keeps its
    // body and sets HttpError, not ConnectionError.
    void Complete(CURLcode code) {
        Measure();
        HttpAnswer& answer = Call->Answer;
        char* url = nullptr;
        curl_easy_getinfo(Handle.get(), CURLINFO_EFFECTIVE_URL, &url);
        answer.Url = url && *url ? url : Call->Request.Url;
        if (code == CURLE_WRITE_ERROR)
            return Fail("the answer is longer than " + ToText(Call->Request.LargestAnswer) + " bytes");
        if (code != CURLE_OK) return Fail(*Error ? Error : curl_easy_strerror(code));

        long status = 0;
        curl_easy_getinfo(Handle.get(), CURLINFO_RESPONSE_CODE, &status);
        answer.Status = int(status);
        answer.HttpError = status >= 400;
        answer.Error = answer.HttpError ? std::string(Trim(answer.Error)) : "";
    }

    // Drops what has arrived, as half an answer must not pass for the whole.
    void Fail(std::string why) {
        HttpAnswer& answer = Call->Answer;
        // Complete has already set the address that was reached; an aborted or stalled transfer
        // comes here without one.
        if (answer.Url.empty()) answer.Url = Call->Request.Url;
        answer.Status = -1;
        answer.Body.clear();
        answer.Headers.clear();
        answer.ConnectionError = true;
        answer.Error = std::move(why);
    }
};

CurlHttpClient::CurlHttpClient() {
    // Being static, this starts curl once per process, however many clients are made.
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (started != CURLE_OK) throw Error("The network library does not start");
    _multi = curl_multi_init();
}

CurlHttpClient::~CurlHttpClient() {
    // A handle has to leave the multi handle before it is cleaned up. Calls still open get no
    // answer: their listeners are not called and IsDone stays false.
    for (auto& transfer : _transfers) curl_multi_remove_handle(_multi, transfer->Handle.get());
    _transfers.clear();
    curl_multi_cleanup(_multi);
}

std::shared_ptr<HttpCall> CurlHttpClient::Send(HttpRequest request, Callback<const HttpAnswer&> onAnswer) {
    auto call = std::make_shared<HttpCall>();
    call->Request = std::move(request);
    call->OnAnswer = std::move(onAnswer);
    // Nothing is sent before the next GoOn or Pump, so a listener never runs inside Send.
    _transfers.push_back(std::make_unique<Transfer>(call));
    curl_multi_add_handle(_multi, _transfers.back()->Handle.get());
    return call;
}

void CurlHttpClient::GoOn() {
    int running = 0;
    curl_multi_perform(_multi, &running);
}

void CurlHttpClient::Pump() {
    if (_transfers.empty()) return;
    GoOn();

    // The results are copied first, because a message is no longer valid once its handle is
    // removed.
    std::unordered_map<CURL*, CURLcode> ended;
    int left = 0;
    while (CURLMsg* message = curl_multi_info_read(_multi, &left)) {
        if (message->msg == CURLMSG_DONE) ended[message->easy_handle] = message->data.result;
    }

    std::vector<std::shared_ptr<HttpCall>> finished;
    for (auto& transfer : _transfers) {
        auto end = ended.find(transfer->Handle.get());
        // An abort wins over a result that came in the same frame.
        if (transfer->Call->IsAborted) {
            transfer->Fail("aborted");
        } else if (end != ended.end()) {
            transfer->Complete(end->second);
        } else if (!transfer->Measure()) {
            transfer->Fail("nothing moved for " + ToText(transfer->Call->Request.StallLimit) + " s");
        } else {
            continue;
        }
        finished.push_back(transfer->Call);
        curl_multi_remove_handle(_multi, transfer->Handle.get());
        // Leaves a null in place, so that the vector does not change under the loop; the nulls are
        // erased afterwards.
        transfer.reset();
    }
    std::erase(_transfers, nullptr);

    for (auto& call : finished) Finish(*call);  // last, because listeners may send the next request
}

bool CurlHttpClient::Busy() const {
    return !_transfers.empty();
}

// A name may hold only the characters that HTTP allows in a token. A value may hold tabs and bytes
// beyond ASCII, but no other control characters, as a line break would begin another header.
bool IsHeaderAllowed(std::string_view name, std::string_view value) {
    constexpr std::string_view Signs = "!#$%&'*+-.^_`|~";
    for (char c : name) {
        bool letter = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
        if (!letter && Signs.find(c) == Signs.npos) return false;
    }
    for (char c : value) {
        if ((static_cast<unsigned char>(c) < ' ' && c != '\t') || c == 0x7F) return false;
    }
    for (const char* own : {"Content-Length", "Transfer-Encoding", "Expect", "Host"}) {
        if (EqualsIgnoringCase(name, own)) return false;
    }
    return !name.empty();
}

bool IsWebAddress(std::string_view address) {
    const std::string lower = ToLower(address.substr(0, 8));
    return lower.starts_with("http://") || lower.starts_with("https://");
}

// Works byte by byte, so a letter beyond ASCII gives several escapes: the two UTF-8 bytes of "é"
// become "%C3%A9".
std::string UrlEncode(std::string_view text) {
    std::string out;
    for (char c : text) {
        bool plain = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' ||
                     c == '.' || c == '_' || c == '~';
        out += plain ? std::string(1, c) : Format("%{0:X2}", static_cast<unsigned char>(c));
    }
    return out;
}

// A percent sign without two hexadecimal digits behind it stays as it is, so "100%" comes back
// unchanged. A plus sign also stays: this does not undo EncodeForm's blanks.
std::string UrlDecode(std::string_view text) {
    std::string out;
    for (size_t i = 0; i < text.size(); i++) {
        unsigned char byte = 0;
        const char* digits = text.data() + i + 1;
        if (text[i] == '%' && i + 2 < text.size() &&
            std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
            out += char(byte);
            i += 2;
        } else {
            out += text[i];
        }
    }
    return out;
}

// Only a blank can produce "%20" here, since UrlEncode has turned a percent sign into "%25" and a
// plus into "%2B". The replacement therefore cannot touch other text.
std::string EncodeForm(std::span<const HttpPair> fields) {
    std::string out;
    for (const auto& [name, value] : fields) {
        if (!out.empty()) out += '&';
        out += Replace(UrlEncode(name), "%20", "+") + "=" + Replace(UrlEncode(value), "%20", "+");
    }
    return out;
}

}  // namespace Engine
