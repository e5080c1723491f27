#include "game/collection/Background.h"

#include "game/collection/Database.h"
#include "game/foundation/AppState.h"
#include "game/foundation/Preloader.h"

namespace Zandrel {

COMPONENT(BackgroundManager);
COMPONENT(Background);
COMPONENT(BackgroundChangerBase);
COMPONENT(BackgroundChanger);

// --- the choice

void BackgroundManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) Preloader::AddLoadable(this);
}

Routine BackgroundManager::Initialize() {
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized.Get(); });
    BackgroundData::OnNewSelected.Add(this, &BackgroundManager::OnNewBackgroundSelected);
    BackgroundCustomization::OnNewSelected.Add(this, &BackgroundManager::OnBackgroundCustomizationSelected);
    RefreshCurrentCustomization();
    taskFinished = true;
}

void BackgroundManager::RefreshCurrentCustomization() {
    CurrentCustomization = Database::GetBackgroundData()->GetSelectedOrDefaultBackgroundCustomization();
    if (CurrentCustomization)
        Log::Message("Scenery: " + Database::GetBackgroundData()->Name() + ", " + CurrentCustomization->Name());
    OnBackgroundCustomizationChanged.Raise(CurrentCustomization);
}

// --- the layers

void Background::FadeColor(Colour colour, float duration, bool keepAlpha) {
    Ref<Image> image = background;
    if (keepAlpha) colour.a = image->colour.a;
    activeTween.Kill();
    activeTween = ChangeValue(image, image->colour, colour, duration, [image](Colour now) { image->colour = now; });
}

void Background::UpdateColorTarget(Ref<BackgroundCustomization> customization) {
    if (customization->ChangeColorOfBaseLayerInsteadOfGridLayer() != isBaseLayerInsteadOfGridLayer) return;
    if (ColorTarget.Get() && ColorTarget->GetHandle() != GetHandle()) ColorTarget.Get()->ResetColor();
    ColorTarget = Ref<Background>(this);
    OnColorTargetChanged.Raise();
}

Colour BackgroundChangerBase::RestingColor(const BackgroundCustomization& customization) const {
    return customization.NoComboColor();
}

void BackgroundChangerBase::ApplyBackground(Ref<BackgroundCustomization> customization) {
    if (!customization) return;
    bool isBase = background->IsBaseLayerInsteadOfGridLayer();
    bool takesColours = customization->ChangeColorOfBaseLayerInsteadOfGridLayer() == isBase;
    background->ChangeBackground(isBase ? customization->BaseLayerSprite() : customization->GridLayerSprite());
    background->ChangeInitialColor(takesColours ? RestingColor(*customization) : Colour{});
}

void BackgroundChanger::OnCreated() {
    BackgroundChangerBase::OnCreated();
    if (BackgroundManager::Instance()) ApplyBackground(BackgroundManager::Instance()->CurrentCustomization);
    BackgroundManager::OnBackgroundCustomizationChanged.Add(this, &BackgroundChanger::ApplyBackground);
}

void BackgroundChanger::ApplyBackground(Ref<BackgroundCustomization> customization) {
    BackgroundChangerBase::ApplyBackground(customization);
    if (customization) background->UpdateColorTarget(customization);
}

}  // namespace Zandrel
