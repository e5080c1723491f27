#include "services/Achievements.h"

#include "services/Preferences.h"

namespace services {

void Achievements::Unlock(const std::string& id) { Preferences::Set("feat/" + id, "yes"); }
bool Achievements::IsUnlocked(const std::string& id) { return !Preferences::Get("feat/" + id).empty(); }

}  // namespace services
