#include "engine/Particles.h"

#include "engine/Canvas.h"
#include "engine/Clock.h"
#include "engine/Physics.h"
#include "engine/Sprites.h"

namespace engine {

COMPONENT(Particles);
COMPONENT(ParticleAttractor);

namespace {
constexpr float kGravity = 9.81f;

/// A value of a list that is spread evenly over a life.
template <class T>
T OverLife(const std::vector<T>& values, float share) {
    if (values.size() < 2) return values.empty() ? T{1} : values.front();
    float place = share * static_cast<float>(values.size() - 1);
    size_t from = std::min(static_cast<size_t>(place), values.size() - 2);
    return Lerp(values[from], values[from + 1], place - static_cast<float>(from));
}
float Draw(RandomSequence& chance, MinMaxFloat range) { return chance.Float(range.min, range.max); }
}  // namespace

void Particles::OnActivated() {
    if (play) Play();
}

void Particles::OnDeactivated() {
    StopEmitting();
    Clear();
}

void Particles::Play() {
    if (emitting) return;
    emitting = true;
    owed = 0;
    chance = RandomSequence(seed ? seed : static_cast<uint64_t>(Random::Int(1, 1 << 30)));
    for (int i = chance.Int(burst.min, burst.max); i > 0; i--) Emit();
    if (rate <= 0) emitting = false;  // that was all
}

void Particles::StopEmitting() { emitting = false; }
void Particles::Clear() { flying.clear(); }
bool Particles::IsPlaying() const { return emitting || !flying.empty(); }

void Particles::Emit() {
    Particle fresh;
    Vec2 extent = frame.size() == 2 ? Vec2{frame[0], frame[1]} : Vec2{};
    fresh.place = {chance.Float(-extent.x / 2, extent.x / 2), chance.Float(-extent.y / 2, extent.y / 2)};
    float direction = angle + chance.Float(-spread / 2, spread / 2);
    fresh.velocity = Vec2::FromAngle(direction) * engine::Draw(chance, speed);
    fresh.life = engine::Draw(chance, lifetime);
    fresh.spin = engine::Draw(chance, spin);
    fresh.size = engine::Draw(chance, size);
    fresh.angle = startAngle;
    fresh.mirrored = mirror && chance.Int(0, 1) == 1;
    if (!pictures.empty())
        fresh.picture = pictures[static_cast<size_t>(chance.Int(0, static_cast<int>(pictures.size()) - 1))];
    if (!colours.empty())
        fresh.colour = colours[static_cast<size_t>(chance.Int(0, static_cast<int>(colours.size()) - 1))];
    if (world) {
        const Affine& space = object->ToWorld();
        fresh.place = space * fresh.place;
        fresh.velocity = space.Direction(fresh.velocity);
        fresh.angle += object->Angle();
    }
    flying.push_back(fresh);
}

void Particles::OnLateFrame() {
    float seconds = Clock::Delta();
    for (Particle& each : flying) {
        each.age += seconds;
        each.velocity.y -= gravity * kGravity * seconds * (object->HasRectangle() ? Canvas::kUnitsOfWorld : 1);
        each.place += each.velocity * seconds;
        each.angle += each.spin * seconds;
    }
    std::erase_if(flying, [](const Particle& each) { return each.age >= each.life; });
    if (emitting) {
        owed += rate * seconds;
        for (; owed >= 1; owed--) Emit();
    }
    if (collides) TellWhoIsTouched();
}

void Particles::TellWhoIsTouched() {
    std::vector<Vec2> places;
    for (const Particle& each : flying) places.push_back(world ? each.place : object->ToWorld() * each.place);
    for (Ref<Collider> touched : Physics::Holding(places)) {
        if (touched)
            World::Tell(*touched->object, [this](Component& component) { component.OnParticleContact(*this); });
    }
}

void Particles::Draw(Painter& painter) {
    if (world) painter.SetSpace({}, painter.SpaceTint());
    Affine space = world ? Affine() : object->ToWorld();
    Colour tint = painter.SpaceTint();
    for (const Particle& each : flying) {
        float share = each.age / each.life;
        float scale = each.size * OverLife(sizeOverLife, share);
        Vec2 factor = Vec2{scale, each.mirrored ? -scale : scale} * sizeFactor;
        Colour colour = each.colour * OverLife(colourOverLife, share);
        colour.a *= OverLife(alphaOverLife, share);
        painter.SetSpace(space * Affine::Place(each.place, each.angle, factor), tint);
        if (each.picture) {
            float pixel = object->HasRectangle() ? Picture::kScreenScale : Sprite::ScaleOf(*each.picture);
            painter.Draw(*each.picture, {}, pixel, colour);
        } else {
            painter.Fill({{-0.5f, -0.5f}, {0.5f, 0.5f}}, colour);
        }
    }
}

/// From the end of their free flight on they go the way that is left in the time that is left.
void ParticleAttractor::OnLateFrame() {
    if (!particles) return;
    Vec2 target = particles->world ? object->Position() : particles->object->ToWorld().Inverse() * object->Position();
    float seconds = Clock::Delta();
    int arrived = 0;
    for (Particles::Particle& each : particles->flying) {
        float free = each.life * delay;
        if (each.age < free) continue;
        float left = std::max(seconds, (each.life - each.age) / std::max(1.0f, maxSpeed / 2));
        each.velocity = {};
        each.place = Lerp(each.place, target, std::min(1.0f, seconds / left));
        if (each.life - each.age > seconds && (each.place - target).Length() > 1) continue;
        each.age = each.life;
        arrived++;
    }
    Ref<ParticleAttractor> self = this;
    for (; arrived > 0 && self; arrived--) onAttracted.Raise();
}

}  // namespace engine
