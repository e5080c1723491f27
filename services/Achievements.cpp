#include "services/Achievements.h"

#include "services/Cloud.h"

namespace services {

void Achievements::Unlock(const std::string& id) { Cloud::Values().Set("feat/" + id, true); }
bool Achievements::IsUnlocked(const std::string& id) { return Cloud::Values().Get("feat/" + id, false); }

}  // namespace services
