#include "services/Achievements.h"

#include "services/Preferences.h"

namespace services {

void Achievements::Unlock(const std::string& id) { Preferences::Set("feat/" + id, "yes"); }

}  // namespace services
