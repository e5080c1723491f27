#include "game/start/Benchmarks.h"

#include <chrono>
#include <cstdio>

#include "engine/App.h"
#include "engine/Canvas.h"
#include "engine/Label.h"
#include "engine/Particles.h"
#include "engine/Physics.h"
#include "game/foundation/effects/Dropshadow.h"

namespace Zandrel {
namespace {

constexpr size_t kWarmFrames = 60, kFrames = 600;
constexpr Vec2 kView{12.8f, 7.2f};  // 100 pixels are one unit

double Milliseconds() {
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

/// The value below which this share of them lies.
double Quantile(std::vector<double> values, double share) {
    std::sort(values.begin(), values.end());
    return values[static_cast<size_t>(static_cast<double>(values.size()) * share)];
}

class Storm : public Component {
public:
    void AddBox() {
        constexpr float kWanted = 0.6f;
        Ref<Picture> picture = Picture::Named("box/default");
        float drawn = picture->drawn.Size().x * Sprite::ScaleOf(*picture);
        Ref<Object> box = World::Create("box", object);
        box->SetScale(kWanted / drawn);
        box->Add<Sprite>()->picture = picture;
        box->Add<Dropshadow>();
        boxes.push_back(box->Add<Body>());
        box->Add<Collider>()->SetBox({drawn, drawn}, CollisionGroup::Others);
        Toss(boxes.back(), Random::Float(0, kView.y));
    }

protected:
    void OnCreated() override {
        for (int i = 0; i < 10; i++) {
            Ref<Particles> burst = World::Create("burst", object)->Add<Particles>();
            burst->play = false;
            burst->world = true;
            burst->burst = {30, 30};
            burst->lifetime = {0.6f, 0.6f};
            burst->speed = {1, 3};
            burst->spread = 360;
            burst->size = {0.12f, 0.12f};
            burst->alphaOverLife = {1, 0};
            burst->colours = {Colour{1, 0.8f, 0.3f, 1}};
            bursts.push_back(burst);
        }
        Ref<Object> screen = World::Create("screen");
        screen->Add<Canvas>();
        plain.outline = false;
        for (int i = 0; i < 10; i++) {
            Ref<Object> number = World::Create("number", screen);
            number->SetRectangle({{0, 1}, {0, 1}, {0, 1}, {20, -20.0f - 20.0f * static_cast<float>(i)}, {100, 20}});
            numbers.push_back(number->Add<Label>());
            numbers.back()->SetFontSize(14);
            numbers.back()->style = &plain;  // as the others draw them
        }
    }
    void OnPhysicsStep() override { stepStart = Milliseconds(); }
    void OnFrame() override {
        double now = Milliseconds();
        if (frame == 1) std::fprintf(stderr, "first\n");
        if (frame > kWarmFrames) frames.push_back(now - last);
        if (frame >= kWarmFrames) steps.push_back(now - stepStart);
        last = now;
        if (frames.size() == kFrames) return Finish();
        for (Ref<Body> box : boxes) {
            if (box->object->Position().y < -0.8f) Toss(box, -0.7f);
        }
        if (frame % 6 == 0) {
            Ref<Particles> burst = bursts[frame / 6 % bursts.size()];
            burst->Clear();
            burst->object->SetPosition({Random::Float(0, kView.x), Random::Float(0, kView.y)});
            burst->Play();
        }
        for (size_t i = 0; i < numbers.size(); i++) numbers[i]->SetText(std::to_string(10000 * (i + 1) + frame));
        frame++;
    }

private:
    static void Toss(Ref<Body> box, float height) {
        box->object->SetPosition({Random::Float(0, kView.x), height});
        box->object->SetAngle(Random::Float(0, 360));
        box->SetVelocity({Random::Float(-3, 3), Random::Float(9, 13)});
        box->SetSpin(Random::Float(-230, 230));
    }
    void Finish() {
        std::printf("median %.3f p99 %.3f physics %.3f\n", Quantile(frames, 0.5), Quantile(frames, 0.99),
                    Quantile(steps, 0.5));
        App::Quit();
    }

    std::vector<Ref<Body>> boxes;
    std::vector<Ref<Particles>> bursts;
    std::vector<Ref<Label>> numbers;
    TextStyle plain;
    size_t frame = 0;
    double last = 0, stepStart = 0;
    std::vector<double> frames, steps;
    EDITOR_FIELDS(Storm, Component)
};
COMPONENT(Storm);

}  // namespace

void StartStorm(int boxes) {
    App::SetFrameRate(0);
    Physics::SetGravity({0, -9.81f});
    Ref<Camera> camera = World::Create("camera")->Add<Camera>();
    camera->size = kView.y / 2;
    camera->object->SetPosition(kView * 0.5f);
    Ref<Storm> storm = World::Create("storm")->Add<Storm>();
    for (int i = 0; i < boxes; i++) storm->AddBox();
}

}  // namespace Zandrel
