#include "engine/Skeleton.h"

#include "engine/Clock.h"

namespace engine {

COMPONENT(Skeleton);

void Skeleton::OnActivated() {
    figure = picture;
    if (!first.empty()) Play(0, first, true);
}

Skeleton::Entry* Skeleton::Play(int track, const std::string& clip, bool loop) {
    tracks[track] = {{clip, loop}};
    onStart.Raise(track);
    return &tracks[track].front();
}

Skeleton::Entry* Skeleton::Queue(int track, const std::string& clip, bool loop, float delay) {
    std::deque<Entry>& entries = tracks[track];
    if (!entries.empty()) entries.back().cut = std::max(0.0f, -delay);
    entries.push_back({clip, loop});
    entries.back().time = std::min(0.0f, -delay);
    return &entries.back();
}

void Skeleton::Clear(int track) { tracks.erase(track); }

const Skeleton::Entry* Skeleton::Current(int track) const {
    auto found = tracks.find(track);
    return found == tracks.end() || found->second.empty() ? nullptr : &found->second.front();
}

void Skeleton::Report(int track, const Clip& clip, float from, float to) {
    for (auto& [at, event] : clip.events.keys) {
        if (!clip.IsDue(at, from, to)) continue;
        event.calls.Run(*object);
        onEvent.Raise(track, event.name);
    }
}

/// False once the track has nothing more to play.
bool Skeleton::Advance(int track, float seconds) {
    Entry& entry = tracks[track].front();
    const Clip* clip = clips ? clips->Find(entry.clip) : nullptr;
    if (!clip) return false;
    float from = entry.time, to = entry.time += seconds * entry.speed;
    Report(track, *clip, from, to);
    // What hears of it may begin something else.
    if (!Current(track) || Current(track)->time != to) return Current(track);
    bool isLast = tracks[track].size() == 1;
    if (to < clip->length - (isLast ? 0 : entry.cut)) return true;
    if (entry.loop && isLast) {
        if (clip->length > 0) entry.time = std::fmod(to, clip->length);
        if (clip->length > 0) Report(track, *clip, 0, entry.time);
        return Current(track);
    }
    entry.ended = true;
    onComplete.Raise(track);
    if (!Current(track) || !Current(track)->ended) return Current(track);
    tracks[track].erase(tracks[track].begin());
    if (Current(track)) onStart.Raise(track);
    return Current(track);
}

void Skeleton::OnLateFrame() {
    std::vector<int> numbers;
    for (auto& [track, entries] : tracks) numbers.push_back(track);
    for (int track : numbers) {
        if (Current(track) && !Advance(track, Clock::Delta() * speed)) tracks.erase(track);
    }
    Pose();
}

void Skeleton::Pose() {
    poses.clear();
    picture = figure;
    for (auto& [track, entries] : tracks) {
        if (entries.front().time < 0) continue;
        const Clip* clip = clips ? clips->Find(entries.front().clip) : nullptr;
        if (!clip) continue;
        float now = entries.front().time;
        for (auto& [name, target] : clip->keys) {
            if (!target.picture.IsEmpty()) picture = target.picture.At(now);
            engine::Pose &all = poses[name], pose = target.At(now, clip->step);
            all.place += pose.place;
            all.angle += pose.angle;
            all.scale = all.scale * pose.scale;
            all.colour = all.colour * pose.colour;
            if (!target.active.IsEmpty()) all.visible = pose.visible;
        }
    }
}

}  // namespace engine
