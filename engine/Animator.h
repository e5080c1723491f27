#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Event.h"

namespace engine {

/// Authored clips by their names; one file of animations/ or a record of one.
class Clips : public Asset {
    EDITOR_FIELDS(Clips, Asset)
};

/// Moves an object and what is below it by authored clips. A clip that is called like a trigger plays once, one that is
/// called like a bool while it is true. Clips call operations of the components above, each exactly once.
class Animator : public Component {
public:
    void SetTrigger(const std::string& name);    ///< counts also in the frame of activation; unknown ones are ignored
    void ResetTrigger(const std::string& name);
    void SetBool(const std::string& name, bool on);
    void Play(const std::string& clip);          ///< from its beginning
    float Length(const std::string& clip) const; ///< in seconds at speed 1, 0 if there is none
    bool IsPlaying(const std::string& clip) const;

    float speed = 1;
    void SetRealTime(bool real);
    Ref<Clips> GetClips() const { return clips; }
    void SetClips(Ref<Clips> other);

protected:
    void OnActivated() override;

private:
    Ref<Clips> clips;
    EDITOR_FIELDS(Animator, Component, clips)
};

}  // namespace engine
