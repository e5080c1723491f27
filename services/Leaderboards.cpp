#include "services/Leaderboards.h"

#include "services/Cloud.h"

namespace services {

Leaderboards::Score Leaderboards::Own(const std::string& board) {
    const KeyValueStore& account = Cloud::Values();
    std::string value = account.Get("board/" + board, std::string("0"));
    return {std::atoll(value.c_str()), account.Get("board/" + board + "/tag", std::string())};
}

void Leaderboards::Report(const std::string& board, int64_t value, const std::string& tag) {
    if (value <= Own(board).value) return;
    Cloud::Values().Set("board/" + board, std::to_string(value));
    Cloud::Values().Set("board/" + board + "/tag", tag);
}

}  // namespace services
