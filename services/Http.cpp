#include "services/Http.h"

#include <curl/curl.h>
#include <dlfcn.h>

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
        return {200, "{\"utc_datetime\":\"" + engine::DateTime::UtcNow().ToText('T') + "Z\"}", ""};
    return {404, "", ""};
}

/// Ends a request for which nobody waits any more.
int LookWhetherWanted(void*, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return engine::MainThread::IsWanted() ? 0 : 1;
}

/// The library that speaks with servers. It brings thirty others along, so that it is loaded with the first request,
/// beside the game, and not before the first picture.
struct Curl {
    void* library = dlopen("libcurl.so.4", RTLD_NOW);
    template <class Function>
    void Find(Function*& function, const char* name) {
        function = library ? reinterpret_cast<Function*>(dlsym(library, name)) : nullptr;
    }
    decltype(curl_easy_init)* init;
    decltype(curl_easy_setopt)* set;
    decltype(curl_easy_perform)* perform;
    decltype(curl_easy_getinfo)* getInfo;
    decltype(curl_easy_strerror)* describe;
    decltype(curl_easy_cleanup)* cleanUp;

    Curl() {
        Find(init, "curl_easy_init");
        Find(set, "curl_easy_setopt");
        Find(perform, "curl_easy_perform");
        Find(getInfo, "curl_easy_getinfo");
        Find(describe, "curl_easy_strerror");
        Find(cleanUp, "curl_easy_cleanup");
        decltype(curl_global_init)* begin;
        Find(begin, "curl_global_init");
        if (begin) begin(CURL_GLOBAL_DEFAULT);
    }
};

Http::Answer Ask(const std::string& address, int timeoutSeconds) {
    static const Curl curl;
    if (!curl.library) return {0, "", "libcurl is missing"};
    Http::Answer answer;
    CURL* request = curl.init();
    curl.set(request, CURLOPT_URL, address.c_str());
    curl.set(request, CURLOPT_PROTOCOLS_STR, "http,https");
    curl.set(request, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl.set(request, CURLOPT_FOLLOWLOCATION, 1L);
    curl.set(request, CURLOPT_MAXREDIRS, kMostRedirections);
    curl.set(request, CURLOPT_NOPROGRESS, 0L);
    curl.set(request, CURLOPT_XFERINFOFUNCTION, LookWhetherWanted);
    curl.set(request, CURLOPT_TIMEOUT, static_cast<long>(timeoutSeconds));
    curl.set(request, CURLOPT_QUICK_EXIT, 1L);  // it doesn't wait for a name server that stays silent
    curl.set(request, CURLOPT_NOSIGNAL, 1L);
    curl.set(request, CURLOPT_WRITEFUNCTION, Keep);
    curl.set(request, CURLOPT_WRITEDATA, &answer.body);
    CURLcode result = curl.perform(request);
    long status = 0;
    curl.getInfo(request, CURLINFO_RESPONSE_CODE, &status);
    curl.cleanUp(request);
    answer.status = static_cast<int>(status);
    if (result != CURLE_OK) answer.error = curl.describe(result);
    return answer;
}

}  // namespace

bool Http::IsReachable() { return Answers::Get("network", "on") != "none"; }

void Http::Get(const std::string& address, int timeoutSeconds, engine::Callback<const Answer&> answered) {
    auto ask = [address, timeoutSeconds, answered](const std::string& network) {
        if (network != "on") return answered({0, "", "no connection"});
        if (address.starts_with("local:")) return answered(AnswerHere(address));
        engine::MainThread::Work([address, timeoutSeconds, answered]() -> engine::MainThread::Answer {
            return [answered, answer = Ask(address, timeoutSeconds)] { answered(answer); };
        });
    };
    Answers::TellOnce("network", "on", timeoutSeconds, ask);
}

}  // namespace services
