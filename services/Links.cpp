#include "services/Links.h"

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <filesystem>
#include <optional>

#include "engine/App.h"
#include "engine/Log.h"
#include "engine/Window.h"
#include "services/Answers.h"
#include "services/FolderLock.h"
#include "services/Programs.h"

namespace services {
namespace {

constexpr size_t kLongest = 1 << 16;

/// Lies in the save folder, where only the player himself may write. Empty if its path is too long for one.
std::optional<sockaddr_un> MailboxIn(const std::string& folder) {
    if (folder.empty()) return {};
    std::string path = std::filesystem::path(folder) / "link";
    sockaddr_un address{AF_UNIX, {}};
    if (path.size() >= sizeof(address.sun_path)) return {};
    path.copy(address.sun_path, path.size());
    return address;
}

int mailbox = -1;  // of this program; closed when it ends

/// The length of the next letter, below 0 if there is none.
ssize_t Receive(char* letter, size_t size, int flags) { return mailbox < 0 ? -1 : recv(mailbox, letter, size, flags); }

/// Whether somebody has got it.
bool Send(const std::string& letter, const std::string& saveFolder) {
    std::optional<sockaddr_un> address = MailboxIn(saveFolder);
    int sender = address ? socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0) : -1;
    if (sender < 0) return false;
    ssize_t sent = sendto(sender, letter.data(), letter.size(), MSG_DONTWAIT,
                          reinterpret_cast<const sockaddr*>(&*address), sizeof(*address));
    close(sender);
    return sent == static_cast<ssize_t>(letter.size());
}

std::string TakeFromMailbox() {
    char letter[kLongest];
    ssize_t length = Receive(letter, sizeof(letter), 0);
    if (length < 0) return "";
    engine::Window::Raise();
    return {letter, static_cast<size_t>(length)};
}

}  // namespace

void Links::Open(const std::string& address) {
    static constexpr std::array<std::string_view, 3> allowed{"https://", "http://", "mailto:"};
    bool fits =
        std::any_of(allowed.begin(), allowed.end(), [&](std::string_view start) { return address.starts_with(start); });
    if (!fits) return engine::Log::Error("this address isn't opened: " + address.substr(0, 60));
    if (!StartProgram({"xdg-open", address})) engine::Log::Warning("can't open " + address.substr(0, 60));
}

std::string Links::TakeOpened() {
    std::string address = Answers::Get("opened-link", "");
    if (address.empty()) return TakeFromMailbox();
    Answers::Set("opened-link", "");
    return address;
}

bool Links::HandOver(const std::string& address, const std::string& saveFolder) {
    std::error_code error;
    std::filesystem::create_directories(saveFolder, error);
    FolderLock lock(saveFolder);  // of two that start at once, the later one finds the other
    if (Send(address, saveFolder)) return true;
    Listen(saveFolder);
    return false;
}

void Links::Listen(const std::string& saveFolder) {
    std::optional<sockaddr_un> address = MailboxIn(saveFolder);
    if (!address) return;
    unlink(address->sun_path);
    mailbox = socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    if (bind(mailbox, reinterpret_cast<const sockaddr*>(&*address), sizeof(*address)) == 0) return;
    close(mailbox);
    mailbox = -1;
}

void Links::ComeIfCalled() {
    char letter = 0;
    if (Receive(&letter, 1, MSG_PEEK) >= 0) engine::Window::Raise();
}

std::string Links::Escape(const std::string& text) {
    std::string escaped;
    for (unsigned char c : text) {
        bool plain = std::isalnum(c) || c == '-' || c == '.' || c == '_' || c == '~';
        char code[4];
        std::snprintf(code, sizeof(code), "%%%02X", c);
        escaped += plain ? std::string(1, static_cast<char>(c)) : code;
    }
    return escaped;
}

}  // namespace services
