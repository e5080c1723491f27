#pragma once

#include <string>
#include <vector>

#include "engine/Clips.h"
#include "engine/Component.h"

namespace engine {

class Sprite;

/// Moves an object and what is below it by authored clips: `start` when it appears, then `idle`. A clip that is called
/// like a trigger plays once, one that is called like a bool while it is true; then `idle` again. Clips call operations
/// of the components above, each exactly once.
class Animator : public Component {
public:
    void SetTrigger(const std::string& name);    ///< unknown ones are ignored
    void ResetTrigger(const std::string& name);  ///< one of this frame
    void SetBool(const std::string& name, bool on);
    void Play(const std::string& clip);           ///< from its beginning
    float Length(const std::string& clip) const;  ///< in seconds at speed 1, 0 if there is none

    float speed = 1;
    void SetRealTime(bool real) { realTime = real; }
    Ref<Clips> GetClips() const { return clips; }
    void SetClips(Ref<Clips> other);

    // --- for the frame loop
    static void RunAll();

protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void Run();
    void Advance(float from, float to);
    void Show(float time);
    void Show(const std::string& name, const Clip::Target& target, float time);
    void End();
    Ref<Object> FindBelow(const std::string& name) const;
    static void ShowPicture(Object& on, Ref<Picture> picture);

    Ref<Clips> clips;
    EDITOR_FIELDS(Animator, Component, clips)

    static inline std::vector<Animator*> active;
    const Clip* current = nullptr;
    std::string playing, held;  // held: the bool that is true
    std::vector<std::string> triggers;
    float time = 0;
    std::optional<bool> realTime;  // else as the clips say
};

}  // namespace engine
