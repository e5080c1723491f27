#include "services/SingleInstance.h"

#include <sys/socket.h>
#include <sys/un.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <optional>

#include "engine/Window.h"
#include "services/FolderLock.h"

namespace services {
namespace {

constexpr size_t kLongest = 1 << 16;

int mailbox = -1;  // closed when the program ends, however that happens

/// It lies in the save folder, where only the player himself may write. Empty if its path is too long for one.
std::optional<sockaddr_un> MailboxIn(const std::string& folder) {
    if (folder.empty()) return {};
    std::string path = std::filesystem::path(folder) / "link";
    sockaddr_un address{AF_UNIX, {}};
    if (path.size() >= sizeof(address.sun_path)) return {};
    path.copy(address.sun_path, path.size());
    return address;
}

/// Whether somebody listens there. One that has no time to read has a full mailbox, but is there.
bool Send(const std::string& letter, const std::string& saveFolder) {
    std::optional<sockaddr_un> address = MailboxIn(saveFolder);
    int sender = address ? socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0) : -1;
    if (sender < 0) return false;
    bool isThere = sendto(sender, letter.data(), letter.size(), MSG_DONTWAIT,
                          reinterpret_cast<const sockaddr*>(&*address), sizeof(*address)) >= 0 ||
                   errno == EAGAIN;
    close(sender);
    return isThere;
}

/// The length of the next letter, below 0 if there is none.
ssize_t Receive(char* letter, size_t size, int flags) { return mailbox < 0 ? -1 : recv(mailbox, letter, size, flags); }

}  // namespace

bool SingleInstance::HandOver(const std::string& link, const std::string& saveFolder) {
    std::error_code error;
    std::filesystem::create_directories(saveFolder, error);
    FolderLock lock(saveFolder);  // of two that start at once, the later one finds the other
    if (Send(link, saveFolder)) return true;
    Listen(saveFolder);
    return false;
}

void SingleInstance::Listen(const std::string& saveFolder) {
    std::optional<sockaddr_un> address = MailboxIn(saveFolder);
    if (!address) return;
    unlink(address->sun_path);
    mailbox = socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    bind(mailbox, reinterpret_cast<const sockaddr*>(&*address), sizeof(*address));
}

std::string SingleInstance::TakeLink() {
    char letter[kLongest];
    ssize_t length = Receive(letter, sizeof(letter), 0);
    if (length < 0) return "";
    engine::Window::Raise();
    return {letter, static_cast<size_t>(length)};
}

void SingleInstance::ComeIfCalled() {
    char letter = 0;
    if (Receive(&letter, 1, MSG_PEEK) >= 0) engine::Window::Raise();
}

}  // namespace services
