#pragma once

#include "engine/Particles.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Remembers for the whole run where the player came from, and helps screens of all kinds.
class Assistant : public SingletonDDOL<Assistant> {
public:
    /// The build index of the scene that was unloaded last; 0 before the first.
    static inline PerRun<int> LastScene = 0;

    static bool GetRandomBool(float percent);
    /// To tens, halves up; below zero towards zero.
    static int NiceRounding(float value);
    /// Keeps the alpha that the particles have.
    static void SetParticleColor(Ref<Particles> particles, Colour colour);
    static void SetParticleColor(Ref<Particles> particles, Colour from, Colour to);
    /// The same for the light that turns behind something won.
    static void SetGlowColor(Ref<Object> glow, Colour colour);

    /// What the support needs to know of this device and build.
    static std::string GetBugEmailInfo();
    /// Begins a letter to the support in the player's own program.
    static void OpenMail(const std::string& subject, const std::string& body);

protected:
    void OnCreated() override;

private:
    void OnSceneUnloaded(int buildIndex) { LastScene = buildIndex; }
    EDITOR_FIELDS(Assistant, SingletonDDOL<Assistant>)
};

}  // namespace Zandrel
