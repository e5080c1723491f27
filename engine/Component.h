#pragma once

#include "engine/Fields.h"
#include "engine/Ref.h"

namespace engine {

class Object;

/// What can be authored in a data file: components and data assets. See Fields.h.
class Authored : public Referable {
public:
    virtual const Class& GetClass() const = 0;
    template <class Visitor>
    void VisitFields(Visitor&) {}
    template <class Visitor>
    static void VisitOperations(Visitor&) {}
    template <class Visitor>
    void VisitShown(Visitor&) {}
};

/// A shared record of the catalogue: read once, compared by identity, never changed by what is on the screen.
class Asset : public Authored {
public:
    static const Class& StaticClass();
    const Class& GetClass() const override { return StaticClass(); }
    /// The name under which others refer to it, such as catalogue/tiers#common.
    const std::string& Path() const { return path; }
    std::string Name() const { return path.substr(path.find_last_of("/#") + 1); }

protected:
    /// All its fields are read, and those of every asset it refers to exist.
    virtual void OnLoaded() {}

private:
    std::string path;
    friend class Content;
};

/// A behaviour of an object. Its constructor only sets values; everything else begins in a hook.
class Component : public Authored {
public:
    static const Class& StaticClass();
    const Class& GetClass() const override { return StaticClass(); }

    /// The object it belongs to; never null, never another.
    Object* object = nullptr;

    /// Off: no OnFrame, but its routines go on.
    void SetEnabled(bool on);
    bool IsEnabled() const { return enabled; }
    /// Whether it is enabled on an object that is active with all its parents.
    bool IsActiveAndEnabled() const { return activated; }

protected:
    virtual void OnCreated() {}        ///< once, when its object is active for the first time
    virtual void OnActivated() {}      ///< each time it becomes active and enabled
    virtual void OnStarted() {}        ///< once, later than the call that created it and before its first frame
    virtual void OnFrame() {}          ///< every frame, also at time scale 0
    virtual void OnLateFrame() {}      ///< after every OnFrame, routine, tween and animation
    virtual void OnPhysicsStep() {}    ///< before each step of the physics
    virtual void OnDeactivated() {}    ///< the counterpart of OnActivated, also before OnDisposed
    virtual void OnDisposed() {}       ///< once; references to it still work
    virtual void OnAppPaused(bool) {}  ///< the program goes to the background or comes back
    virtual void OnAppFocused(bool) {}
    virtual void OnAppQuitting() {}

    virtual void OnOverlapBegan(class Collider&) {}  ///< one of the two colliders is a trigger
    virtual void OnOverlapEnded(class Collider&) {}
    virtual void OnCollided(class Collider&) {}
    virtual void OnParticleContact(class Particles&) {}

private:
    bool enabled = true;
    bool created = false, activated = false, started = false, awaitsStart = false, doomed = false;
    uint32_t activationPhase = 0;  // the phase of the frame in which it was last activated
    int routines = 0;              // running ones, so that the others needn't be searched

    friend class Object;
    friend class World;
    friend class TreeBuilder;
    friend class Routine;
    friend class Physics;
    friend class Particles;
    friend class App;
    friend struct Class;
};

}  // namespace engine
