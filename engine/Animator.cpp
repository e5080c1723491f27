#include "engine/Animator.h"

#include "engine/Clock.h"
#include "engine/Image.h"
#include "engine/Sprites.h"

namespace engine {

COMPONENT(Animator);

// --- what is called

void Animator::OnActivated() {
    active.push_back(this);
    if (!clips) return;
    Play(clips->Find("start") ? "start" : "idle");
}

void Animator::OnDeactivated() {
    std::erase(active, this);
    current = nullptr;
    held.clear();
    triggers.clear();
}

void Animator::SetClips(Ref<Clips> other) {
    clips = other;
    current = nullptr;
    if (IsActiveAndEnabled() && clips) Play(clips->Find("start") ? "start" : "idle");
}

float Animator::Length(const std::string& clip) const {
    const Clip* found = clips ? clips->Find(clip) : nullptr;
    return found ? found->length : 0;
}

void Animator::SetTrigger(const std::string& name) {
    if (clips && clips->Find(name)) triggers.push_back(name);
}
void Animator::ResetTrigger(const std::string& name) { std::erase(triggers, name); }

void Animator::SetBool(const std::string& name, bool on) {
    if (on == (held == name) || !clips || !clips->Find(name)) return;
    held = on ? name : "";
    Play(on ? name : "idle");
}

void Animator::Play(const std::string& clip) {
    const Clip* found = clips ? clips->Find(clip) : nullptr;
    if (!found) return;
    current = found;
    playing = clip;
    time = 0;
    Show(0);
}

// --- each frame

void Animator::RunAll() {
    static std::vector<Ref<Animator>> all;  // keeps its memory
    all.assign(active.begin(), active.end());
    for (Ref<Animator> each : all) {
        if (each && each->IsActiveAndEnabled()) each->Run();
    }
}

void Animator::Run() {
    for (const std::string& trigger : std::exchange(triggers, {})) Play(trigger);
    if (!current) return;
    float step = speed * (realTime.value_or(clips->RealTime()) ? Clock::RealDelta() : Clock::Delta());
    if (step > 0) Advance(time, time + step);
}

/// Events may change or end everything, also this animator.
void Animator::Advance(float from, float to) {
    const Clip* clip = current;
    time = to;
    Show(std::min(to, clip->length));
    Ref<Animator> self = this;
    for (auto& [at, event] : clip->events.keys) {
        if (!clip->IsDue(at, from, to)) continue;
        event.calls.Run(*object);
        if (!self || !IsActiveAndEnabled() || current != clip || time != to) return;
    }
    if (to < clip->length) return;
    if (clip->loop && clip->length > 0) return Advance(0, std::fmod(to, clip->length));
    End();
}

void Animator::End() {
    std::string next = current->then;
    if (playing == held) return (void)(current = nullptr);  // it stays as it is until it isn't true any more
    if (next.empty()) next = held.empty() ? "idle" : held;
    current = nullptr;
    if (next != playing) Play(next);
}

// --- what is seen

void Animator::Show(float at) {
    for (auto& [name, target] : current->keys) Show(name, target, at);
}

void Animator::Show(const std::string& name, const Clip::Target& target, float now) {
    Ref<Object> other = name == "." ? Ref<Object>(object) : FindBelow(name);
    if (!other) {
        Ref<Sprite> sprite = object->Find<Sprite>();
        if (sprite) sprite->poses[name] = target.At(now, current->step, sprite->poses[name]);  // a part of its picture
        return;
    }
    Pose pose = target.At(now, current->step, other->GetPose(PosedBy::Clip));
    if (!target.at.IsEmpty() && other->HasRectangle()) pose.place.y *= -1;
    pose.visible = true;
    other->SetPose(PosedBy::Clip, pose);
    if (!target.picture.IsEmpty()) ShowPicture(*other, target.picture.At(now));
    if (!target.active.IsEmpty()) other->SetActive(target.active.At(now));
}

void Animator::ShowPicture(Object& on, Ref<Picture> picture) {
    if (Ref<Sprite> sprite = on.Find<Sprite>()) sprite->picture = picture;
    if (Ref<Image> image = on.Find<Image>()) image->picture = picture;
}

Ref<Object> Animator::FindBelow(const std::string& name) const {
    Ref<Object> found;
    ForTree(*object, [&](Object& below) {
        if (!found && &below != object && below.Name() == name) found = &below;
        return !found;
    });
    return found;
}

}  // namespace engine
