#include "game/round/SandboxSessionStateManager.h"

namespace Zandrel {

COMPONENT(SandboxSessionStateManager);

void SandboxSessionStateManager::SelectSandboxInventoryBox(Ref<BoxData> box) {
    SelectedSandboxInventoryBoxData = box;
    SelectedSandboxInventoryBackgroundData = {};
}
void SandboxSessionStateManager::SelectSandboxInventoryBackground(Ref<BackgroundData> background) {
    SelectedSandboxInventoryBackgroundData = background;
    SelectedSandboxInventoryBoxData = {};
}

}  // namespace Zandrel
