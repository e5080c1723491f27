#include "services/Http.h"

#include <curl/curl.h>

#include <mutex>

#include "engine/DateTime.h"
#include "engine/MainThread.h"
#include "services/Answers.h"

namespace services {
namespace {

constexpr size_t kLargest = 4 << 20;
constexpr long kMostRedirections = 5;

size_t Keep(char* data, size_t size, size_t count, void* target) {
    std::string& body = *static_cast<std::string*>(target);
    if (body.size() + size * count > kLargest) return 0;
    body.append(data, size * count);
    return size * count;
}

Http::Answer AnswerHere(const std::string& address) {
    if (address.ends_with("/generate_204")) return {204, "", ""};
    if (address.ends_with("/now"))
        return {200, "{\"utc_datetime\":\"" + engine::DateTime::UtcNow().Format("yyyy-MM-ddTHH:mm:ss") + "Z\"}", ""};
    return {404, "", ""};
}

/// Ends a request for which nobody waits any more.
int LookWhetherWanted(void*, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return engine::MainThread::IsWanted() ? 0 : 1;
}

Http::Answer Ask(const std::string& address, int timeoutSeconds) {
    static std::once_flag once;
    std::call_once(once, [] { curl_global_init(CURL_GLOBAL_DEFAULT); });
    Http::Answer answer;
    CURL* request = curl_easy_init();
    curl_easy_setopt(request, CURLOPT_URL, address.c_str());
    curl_easy_setopt(request, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(request, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(request, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(request, CURLOPT_MAXREDIRS, kMostRedirections);
    curl_easy_setopt(request, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(request, CURLOPT_XFERINFOFUNCTION, LookWhetherWanted);
    curl_easy_setopt(request, CURLOPT_TIMEOUT, static_cast<long>(timeoutSeconds));
    curl_easy_setopt(request, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(request, CURLOPT_WRITEFUNCTION, Keep);
    curl_easy_setopt(request, CURLOPT_WRITEDATA, &answer.body);
    CURLcode result = curl_easy_perform(request);
    long status = 0;
    curl_easy_getinfo(request, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_cleanup(request);
    answer.status = static_cast<int>(status);
    if (result != CURLE_OK) answer.error = curl_easy_strerror(result);
    return answer;
}

}  // namespace

bool Http::IsReachable() {
    return Answers::Get("network", "on") != "none";
}

void Http::Get(const std::string& address, int timeoutSeconds, engine::Callback<const Answer&> answered) {
    Answers::Tell("network", "on", [address, timeoutSeconds, answered](const std::string& network) {
        if (network != "on") return answered({0, "", "no connection"});
        if (address.starts_with("local:")) return answered(AnswerHere(address));
        engine::MainThread::Work([address, timeoutSeconds, answered]() -> engine::MainThread::Answer {
            return [answered, answer = Ask(address, timeoutSeconds)] { answered(answer); };
        });
    });
}

}  // namespace services
