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

Ref<BoxCustomization> SandboxSessionStateManager::GetSelectedSandboxBoxCustomization(Ref<BoxData> box) const {
    auto found = SelectedSandboxBoxCustomizations.find(box->Id());
    return found == SelectedSandboxBoxCustomizations.end() ? Ref<BoxCustomization>() : found->second;
}

}  // namespace Zandrel
