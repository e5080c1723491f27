#include "services/Settings.h"

#include "engine/ContentFile.h"

namespace services {

static engine::ContentFile<Settings> settings("settings");

const Settings& Settings::Get() { return *settings; }

}  // namespace services
