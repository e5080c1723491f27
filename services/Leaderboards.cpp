#include "services/Leaderboards.h"

#include <algorithm>

#include "services/Answers.h"
#include "services/Dialog.h"
#include "services/Preferences.h"

namespace services {
namespace {

constexpr size_t kKept = 10;

/// "48210 red;31000 blue", the best first.
std::vector<Leaderboards::Score> Read(const std::string& board) {
    std::vector<Leaderboards::Score> scores;
    std::string text = Preferences::Get("board/" + board);
    for (size_t start = 0; start < text.size();) {
        size_t end = std::min(text.find(';', start), text.size()), space = std::min(text.find(' ', start), end);
        std::string tag = space < end ? text.substr(space + 1, end - space - 1) : "";
        scores.push_back(
            {static_cast<int64_t>(scores.size()) + 1, "", std::atoll(text.substr(start, space - start).c_str()), tag});
        start = end + 1;
    }
    return scores;
}

}  // namespace

Leaderboards::Score Leaderboards::Own(const std::string& board) {
    std::vector<Score> scores = Read(board);
    return scores.empty() ? Score{} : scores.front();
}

void Leaderboards::Report(const std::string& board, int64_t value, const std::string& tag) {
    std::vector<Score> scores = Read(board);
    if (value <= (scores.empty() ? 0 : scores.front().value)) return;
    scores.insert(scores.begin(), {1, "", value, tag});
    scores.resize(std::min(scores.size(), kKept));
    std::string text;
    for (const Score& each : scores) text += (text.empty() ? "" : ";") + std::to_string(each.value) + " " + each.tag;
    Preferences::Set("board/" + board, text);
}

void Leaderboards::ShowScreen(const std::string& board, const std::string& title) {
    std::string places;
    for (const Score& each : Read(board))
        places += std::to_string(each.rank) + ".  " + std::to_string(each.value) + "\n";
    Dialog::Ask("scores", {{"title", title}, {"text", places.empty() ? "-" : places}},
                engine::Always([](const std::string&) {}));
}

void Leaderboards::ShowAll(const std::vector<Board>& boards) {
    std::string bests;
    for (const Board& each : boards) bests += each.title + "  " + std::to_string(Own(each.id).value) + "\n";
    Dialog::Ask("scores", {{"text", bests}}, engine::Always([](const std::string&) {}));
}

void Leaderboards::LoadTop(const std::string& board, int count, engine::Callback<const std::vector<Score>&> loaded,
                           engine::Callback<const std::string&> failed) {
    Answers::Tell("scores", "ok", [board, count, loaded, failed](const std::string& answer) {
        if (answer != "ok") return failed(answer);
        std::vector<Score> scores = Read(board);
        scores.resize(std::min(scores.size(), static_cast<size_t>(std::max(0, count))));
        loaded(scores);
    });
}

}  // namespace services
