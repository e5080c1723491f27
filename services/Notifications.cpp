#include "services/Notifications.h"

#include <fmt/format.h>

#include <sstream>

#include "engine/DateTime.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "services/Answers.h"
#include "services/Dialog.h"
#include "services/Preferences.h"
#include "services/Programs.h"

namespace services {

using engine::DateTime;

namespace {

constexpr const char *kPermission = "notifications", *kAll = "reminders";
const std::string kUnits = "zandrel-";  // what the desktop's timers are called, before the id
// The desktop takes each back by the number that it gave it; like this folder, the numbers end with its session.
const std::string kDelivered = "\"$XDG_RUNTIME_DIR\"/zandrel-reminders";
constexpr int kWeek = 7 * 86'400;
// A machine that has slept makes up for all at once when it wakes. By then an offer has gone, and a day is over.
constexpr int kOutdated = 8 * 3600;

/// One line each: when, whether weekly, id, title, text, with tabs between them.
struct Entry {
    double due = 0;
    bool weekly = false;
    std::string id, title, text;
};

std::vector<Entry> Load() {
    std::vector<Entry> all;
    std::istringstream lines(Preferences::Get(kAll));
    for (std::string line; std::getline(lines, line);) {
        std::istringstream parts(line);
        std::string due, weekly;
        Entry entry;
        std::getline(parts, due, '\t'), std::getline(parts, weekly, '\t'), std::getline(parts, entry.id, '\t');
        std::getline(parts, entry.title, '\t'), std::getline(parts, entry.text, '\t');
        entry.due = std::atof(due.c_str());
        entry.weekly = weekly == "1";
        if (!entry.id.empty()) all.push_back(entry);
    }
    return all;
}

std::string OneLine(std::string text) {
    std::replace_if(text.begin(), text.end(), [](char c) { return c == '\t' || c == '\n'; }, ' ');
    return text;
}

void Save(const std::vector<Entry>& all) {
    std::string text;
    for (const Entry& each : all) {
        text += std::to_string(each.due) + '\t' + (each.weekly ? "1\t" : "0\t") + each.id + '\t' + each.title + '\t' +
                each.text + '\n';
    }
    Preferences::Set(kAll, text);
}

/// Those whose time has come. Weekly ones come again.
std::vector<Entry> TakeDue() {
    std::vector<Entry> all = Load(), due;
    double now = DateTime::UtcNow().ToUnix();
    for (Entry& each : all) {
        if (each.due > now) continue;
        due.push_back(each);
        while (each.weekly && each.due <= now) each.due += kWeek;
    }
    std::erase_if(all, [now](const Entry& each) { return each.due <= now; });
    if (!due.empty()) Save(all);
    return due;
}

std::vector<std::string> ToCommand(const Entry& entry) {
    std::string show = "n=$(notify-send --print-id --app-name=Zandrel -- \"$@\") && echo $n >>" + kDelivered;
    return {"sh", "-c", show + " || echo \"reminder: $*\"", "remind", entry.title, entry.text};
}

bool IsAllowed() { return Preferences::Get(kPermission) == "yes"; }

double NextTime(const Notifications::Weekly& weekly) {
    DateTime now = DateTime::Now(), day = now.Date().AddDays((weekly.weekday - now.DayOfWeek() + 7) % 7);
    DateTime time = day.AddDays(weekly.hour / 24.0);
    return (time <= now ? time.AddDays(7) : time).ToUnix();
}

}  // namespace

void Notifications::ReadPermission(engine::Callback<Permission> read) {
    std::string stored = Preferences::Get(kPermission);
    Permission permission = stored.empty()    ? Permission::NotDetermined
                            : stored == "yes" ? Permission::Authorized
                                              : Permission::Denied;
    engine::MainThread::Post([read, permission] { read(permission); });
}

void Notifications::RequestPermission(engine::Callback<Permission> answered) {
    auto keep = [answered](const std::string& choice) {
        Preferences::Set(kPermission, choice == "yes" ? "yes" : "no");
        answered(choice == "yes" ? Permission::Authorized : Permission::Denied);
    };
    Answers::Tell("notifications", "ask", [keep](const std::string& answer) {
        answer == "ask" ? Dialog::Ask("notifications", {}, engine::Always(keep)) : keep(answer);
    });
}

void Notifications::OpenSettings() {
    RequestPermission(engine::Always([](Permission) {}));
}

void Notifications::Schedule(const Notification& notification) {
    std::vector<Entry> all = Load();
    std::erase_if(all, [&](const Entry& each) { return each.id == notification.id; });
    double due =
        notification.weekly ? NextTime(*notification.weekly) : DateTime::UtcNow().ToUnix() + notification.seconds;
    all.push_back({due, notification.weekly.has_value(), notification.id, OneLine(notification.title),
                   OneLine(notification.text)});
    Save(all);
}

void Notifications::Cancel(const std::string& id) {
    std::vector<Entry> all = Load();
    if (std::erase_if(all, [&](const Entry& each) { return each.id == id; })) Save(all);
}
void Notifications::CancelAll() { Save({}); }

void Notifications::ClearDelivered() {
    StartProgram({"sh", "-c",
                  "list=" + kDelivered +
                      "; [ -f \"$list\" ] && mv \"$list\" \"$list.old\" && exec xargs -n 1 busctl --user call "
                      "org.freedesktop.Notifications /org/freedesktop/Notifications org.freedesktop.Notifications "
                      "CloseNotification u <\"$list.old\""});
}

std::vector<std::string> Notifications::Scheduled() {
    std::vector<std::string> ids;
    for (const Entry& each : Load()) ids.push_back(each.id);
    return ids;
}

void Notifications::ShowDue() {
    std::vector<Entry> due = TakeDue();
    double now = DateTime::UtcNow().ToUnix();
    std::erase_if(due, [now](const Entry& each) { return now - each.due > kOutdated; });
    if (due.empty() || !IsAllowed()) return;
    onReceived.Raise();
    for (const Entry& each : due) StartProgram(ToCommand(each));
}

void Notifications::HandOver() {
    if (!IsAllowed()) return;
    constexpr const char* kDays[] = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"};
    for (const Entry& each : Load()) {
        DateTime due = DateTime::FromUnix(each.due);
        std::string time = (each.weekly ? kDays[due.DayOfWeek()] + std::string(" *-*-*") : due.DayText()) + " " +
                           due.TimeText() + " UTC";
        std::vector<std::string> command{
            "systemd-run", "--user", "--quiet", "--collect", "--unit=" + kUnits + each.id, "--on-calendar=" + time};
        std::string unlessOutdated = fmt::format("[ $((($(date +%s) - {:.0f}) % {})) -gt {} ] || exec \"$@\"", each.due,
                                                 each.weekly ? kWeek : std::numeric_limits<int>::max(), kOutdated);
        command.insert(command.end(), {"sh", "-c", unlessOutdated, "remind"});
        for (const std::string& word : ToCommand(each)) command.push_back(word);
        if (!StartProgram(command)) return;
    }
}

void Notifications::TakeBack() {
    if (Load().empty()) return;
    StartProgram({"systemctl", "--user", "--quiet", "stop", kUnits + "*.timer"});
    TakeDue();
}

}  // namespace services
