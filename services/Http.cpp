#include "services/Http.h"

#include <curl/curl.h>

#include <mutex>

#include "engine/DateTime.h"
#include "engine/MainThread.h"
#include "services/Answers.h"

namespace services {
namespace {

constexpr size_t kLargest = 4 << 20;

size_t Keep(char* data, size_t size, size_t count, void* target) {
    std::string& body = *static_cast<std::string*>(target);
    if (body.size() + size * count > kLargest) return 0;
    body.append(data, size * count);
    return size * count;
}

Http::Answer AnswerHere(const std::string& address) {
    if (address.ends_with("/generate_204")) return {204, "", ""};
    if (address.ends_with("/now")) return {200, "{\"utc_datetime\":\"" + engine::DateTime::UtcNow().Format("yyyy-MM-ddTHH:mm:ss") + "Z\"}", ""};
    return {404, "", ""};
}

Http::Answer Ask(const std::string& address, int timeoutSeconds) {
    static std::once_flag once;
    std::call_once(once, [] { curl_global_init(CURL_GLOBAL_DEFAULT); });
    Http::Answer answer;
    CURL* request = curl_easy_init();
    curl_easy_setopt(request, CURLOPT_URL, address.c_str());
    curl_easy_setopt(request, CURLOPT_PROTOCOLS_STR, "http,https");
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

bool Http::IsReachable() { return Answers::Get("network", "on") != "none"; }

void Http::Get(const std::string& address, int timeoutSeconds, engine::Callback<const Answer&> answered) {
    std::string network = Answers::Get("network", "on");
    if (network != "on") {
        engine::MainThread::Post([answered] { answered({0, "", "no connection"}); });
    } else if (address.starts_with("local:")) {
        engine::MainThread::Post([answered, answer = AnswerHere(address)] { answered(answer); });
    } else {
        engine::MainThread::Work([address, timeoutSeconds, answered]() -> engine::MainThread::Answer {
            return [answered, answer = Ask(address, timeoutSeconds)] { answered(answer); };
        });
    }
}

}  // namespace services
