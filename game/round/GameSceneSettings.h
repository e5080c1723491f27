#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

class ParticleEffect;

/// Decides whether the wide or the tablet layout is used, also while the window changes its shape.
class ScalingManager : public Component {
public:
    enum class Mode { Normal, iPad };
    static inline PerRun<Mode> SelectedMode = Mode::Normal;
    /// How much of the layout's width the window shows: all of it, unless it is narrower than 16:9, or than 4:3.
    static inline PerRun<float> ShownWidth = 1.0f;

protected:
    void OnCreated() override { Measure(); }
    void OnFrame() override;

private:
    static void Measure();
    EDITOR_FIELDS(ScalingManager, Component)
};

/// Where everything of a round stands. Each value exists for wide screens and for tablets; the accessors choose.
class GameSceneSettings : public Asset {
public:
    struct WeaponOriginPosition {
        Vec2 normalWeaponOriginPoint, iPadWeaponOriginPoint;
        /// Never beyond the edge of a narrow window.
        Vec2 Point() const {
            return Choose(normalWeaponOriginPoint, iPadWeaponOriginPoint) * Vec2{ScalingManager::ShownWidth, 1};
        }
        RECORD_FIELDS(WeaponOriginPosition, normalWeaponOriginPoint, iPadWeaponOriginPoint)
    };
    struct BoxSpawnerSettings {
        Vec2 normalBoxSpawnerPosition, iPadBoxSpawnerPosition;
        Vec2 Position() const { return Choose(normalBoxSpawnerPosition, iPadBoxSpawnerPosition); }
        RECORD_FIELDS(BoxSpawnerSettings, normalBoxSpawnerPosition, iPadBoxSpawnerPosition)
    };

    float CameraProjectionSize() const { return Choose(normalCameraProjectionSize, iPadCameraProjectionSize); }
    Vec2 OneWeaponOrigin() const { return oneWeaponOriginPositions.Point(); }
    const std::vector<WeaponOriginPosition>& TwoWeaponOriginPositions() const { return twoWeaponOriginPositions; }
    const std::vector<WeaponOriginPosition>& ThreeWeaponOriginPositions() const { return threeWeaponOriginPositions; }
    const std::vector<WeaponOriginPosition>& FourWeaponOriginPositions() const { return fourWeaponOriginPositions; }
    Vec2 BoxSpawnManagerPosition() const { return Choose(normalBoxSpawnManagerPosition, iPadBoxSpawnManagerPosition); }
    const std::vector<BoxSpawnerSettings>& BoxSpawnerPositions() const { return boxSpawnerPositions; }
    MinMaxFloat TargetPosY() const { return targetPosY; }  ///< how high boxes aim
    float RemoveBoxPosY() const { return Choose(normalRemoveBoxPosY, iPadRemoveBoxPosY); }
    float PopupLowerBoundary() const { return Choose(normalPopupLowerBoundary, iPadPopupLowerBoundary); }
    Ref<ParticleEffect> ProtectionEffectTemplate() const {
        return Choose(normalProtectionEffectTemplate, iPadProtectionEffectTemplate);
    }
    float PowerupStartedZoom() const { return Choose(normalPowerupStartedZoom, iPadPowerupStartedZoom); }
    float FlameLength() const { return flameLength; }

private:
    template <class T>
    static T Choose(T normal, T iPad) {
        return ScalingManager::SelectedMode == ScalingManager::Mode::iPad ? iPad : normal;
    }

    float normalCameraProjectionSize = 5, iPadCameraProjectionSize = 5;
    WeaponOriginPosition oneWeaponOriginPositions;
    std::vector<WeaponOriginPosition> twoWeaponOriginPositions, threeWeaponOriginPositions, fourWeaponOriginPositions;
    Vec2 normalBoxSpawnManagerPosition, iPadBoxSpawnManagerPosition;
    std::vector<BoxSpawnerSettings> boxSpawnerPositions;
    MinMaxFloat targetPosY{2, 5};
    float normalRemoveBoxPosY = -6, iPadRemoveBoxPosY = -6;
    float normalPopupLowerBoundary = 0, iPadPopupLowerBoundary = 0;
    Ref<ParticleEffect> normalProtectionEffectTemplate, iPadProtectionEffectTemplate;
    float normalPowerupStartedZoom = 0, iPadPowerupStartedZoom = 0;
    float flameLength = 0;
    EDITOR_FIELDS(GameSceneSettings, Asset, normalCameraProjectionSize, iPadCameraProjectionSize,
                  oneWeaponOriginPositions, twoWeaponOriginPositions, threeWeaponOriginPositions,
                  fourWeaponOriginPositions, normalBoxSpawnManagerPosition, iPadBoxSpawnManagerPosition,
                  boxSpawnerPositions, targetPosY, normalRemoveBoxPosY, iPadRemoveBoxPosY, normalPopupLowerBoundary,
                  iPadPopupLowerBoundary, normalProtectionEffectTemplate, iPadProtectionEffectTemplate,
                  normalPowerupStartedZoom, iPadPowerupStartedZoom, flameLength)
};

}  // namespace Zandrel
