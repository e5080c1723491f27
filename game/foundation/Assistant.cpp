#include "game/foundation/Assistant.h"

#include <fmt/format.h>
#include <sys/utsname.h>

#include "engine/Image.h"
#include "engine/Input.h"
#include "engine/Window.h"
#include "game/foundation/Version.h"
#include "morvique/LocalizationSystem.h"
#include "services/Links.h"
#include "services/Settings.h"

namespace Zandrel {

COMPONENT(Assistant);

void Assistant::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) Scenes::onUnloaded.Add(this, &Assistant::OnSceneUnloaded);
}

bool Assistant::GetRandomBool(float percent) { return percent > 0 && Random::Percent(percent); }

std::string Assistant::GetBugEmailInfo() {
    utsname system{};
    uname(&system);
    // Two devices that the support has to know apart elsewhere; this program doesn't run there.
    return fmt::format(
        "Game Language: {}\nOperating System: {} {}\nDevice Model: {}\n"
        "Is running on PlayGamesEmulator: False\nIs running on Chromebook: False\nIs Mouse Present: {}\n"
        "Device Type: Desktop\nGraphics: {}\nGame Version: {}",
        LocalizationSystem::CurrentLanguage(), system.sysname, system.release, system.machine,
        Input::HasMouse() ? "True" : "False", engine::Window::Describe(), kVersion);
}

void Assistant::OpenMail(const std::string& subject, const std::string& body) {
    using services::Links;
    Links::Open("mailto:" + services::Settings::Get().supportMailbox + "?subject=" + Links::Escape(subject) +
                "&body=" + Links::Escape(body));
}

int Assistant::NiceRounding(float value) {
    int tens = static_cast<int>(value / 10);
    if (std::fmod(value, 10.0f) >= 5) tens++;
    return tens * 10;
}

void Assistant::SetParticleColor(Ref<Particles> particles, Colour colour) {
    particles->colours = {colour.WithAlpha(particles->colours.front().a)};
}

void Assistant::SetParticleColor(Ref<Particles> particles, Colour from, Colour to) {
    float alpha = particles->colours.front().a;
    particles->colours = {from.WithAlpha(alpha), to.WithAlpha(alpha)};
}

void Assistant::SetGlowColor(Ref<Object> glow, Colour colour) {
    for (Ref<Image> rays : glow->FindAllInChildren<Image>()) rays->colour = colour.WithAlpha(rays->colour.a);
}

}  // namespace Zandrel
