#include <gtest/gtest.h>

#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "engine/Pointer.h"
#include "game/collection/Database.h"
#include "game/round/weapons/Trajectory.h"
#include "game/round/weapons/WeaponDefault.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

using Mode = WeaponInputHandler::WeaponControlMode;
using Side = GameManager::Orientation;

/// One way to hold the weapon.
struct Hold {
    bool mouse;
    Mode mode;
    Side side;
};

struct Aims : Round, testing::WithParamInterface<Hold> {
    int shots = 0;

    Aims() {
        WeaponManager::onShotFired.Add(Always([this] { shots++; }));
        TurnTo(GetParam().side);
        Gun()->InputHandler()->SetControlSystem(GetParam().mode);
        Input::SetMouse(GetParam().mouse);
    }
    ~Aims() override { Input::Clear(); }

    void Press(Vec2 pixel) {
        if (!GetParam().mouse) return Input::FingerDown(1, pixel);
        Input::MouseMoved(pixel);
        Input::MouseButton(true);
    }
    void Release() { GetParam().mouse ? Input::MouseButton(false) : Input::FingerUp(1); }
    /// The other finger, or a key.
    void Trigger(bool down, Vec2 pixel) {
        if (GetParam().mouse) return Input::KeyChanged(Key::Space, down);
        down ? Input::FingerDown(2, pixel) : Input::FingerUp(2);
    }
    static Vec2 Middle() { return Camera::Main()->WorldToScreen({}); }
};

/// The weapon turns by 16 degrees for each unit of height, and holding it there never fires by itself.
TEST_P(Aims, TurnsToTheHandAndFiresOnceForEachWish) {
    for (int wanted = 1; wanted <= 2; wanted++) {
        Press(Camera::Main()->WorldToScreen({0, 1.5f}));
        host.Run(0.8);
        EXPECT_NEAR(Gun()->InputHandler()->Angle(), GetParam().side == Side::Left ? -24 : 204, 0.1);
        Vec2 barrel = Gun()->RotateOnAim()->Right();
        EXPECT_NEAR(barrel.x, std::cos(24 * kRadians) * (GetParam().side == Side::Left ? 1 : -1), 0.001);
        EXPECT_NEAR(barrel.y, -std::sin(24 * kRadians), 0.001);
        EXPECT_EQ(shots, wanted - 1);

        Trigger(true, Middle());
        host.Run(1);
        Trigger(false, Middle());
        host.Run(0.1);
        EXPECT_EQ(shots, GetParam().mode == Mode::AimAndClick ? wanted : wanted - 1);
        Release();
        host.Run(0.5);
        EXPECT_EQ(shots, wanted);
    }
}

/// Neither alone nor as the second finger; and when the game goes on, so does the weapon.
TEST_P(Aims, AButtonNeverFires) {
    Ref<Object> pause;
    for (Ref<Button> button : World::FindAll<Button>()) {
        if (button->object->Name() == "pause") pause = button->object;
    }
    ASSERT_TRUE(pause);
    Vec2 place = Canvas::Of(*pause)->LocalToPixel({}, *pause);
    auto goOn = [this] {
        host.Run(0.1);
        EXPECT_TRUE(GameManager::IsPaused);
        host.Run(0.5);
        GameManager::Instance()->GameResume();
        host.Run(1);
        EXPECT_EQ(shots, 0);
    };
    Press(place);
    host.Run(0.2);
    Release();
    goOn();

    if (!GetParam().mouse) {
        Press(Middle());
        host.Run(0.5);
        Trigger(true, place);
        host.Run(0.1);
        Trigger(false, place);
        goOn();
        Release();
        host.Run(0.2);
        shots = 0;
    }

    Press(Middle());
    host.Run(0.2);
    Trigger(true, Middle());
    host.Run(0.1);
    Trigger(false, Middle());
    Release();
    host.Run(0.1);
    EXPECT_EQ(shots, 1);
}

std::string NameOfHold(const testing::TestParamInfo<Hold>& hold) {
    return std::string(hold.param.mouse ? "Mouse" : "Finger") + std::string(NameOf(hold.param.mode)) +
           std::string(NameOf(hold.param.side));
}
INSTANTIATE_TEST_SUITE_P(
    Each, Aims,
    testing::Values(Hold{false, Mode::AimAndClick, Side::Left}, Hold{false, Mode::AimAndClick, Side::Right},
                    Hold{false, Mode::AimAndRelease, Side::Left}, Hold{false, Mode::AimAndRelease, Side::Right},
                    Hold{true, Mode::AimAndClick, Side::Left}, Hold{true, Mode::AimAndClick, Side::Right},
                    Hold{true, Mode::AimAndRelease, Side::Left}, Hold{true, Mode::AimAndRelease, Side::Right}),
    NameOfHold);

/// Barrel, aim line and shot are one line, for every plain gun, wherever the player aims.
TEST_F(Round, ShotsFlyAlongTheirAimLine) {
    for (Side side : {Side::Left, Side::Right}) {
        TurnTo(side);
        for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
            std::string name = weapon->Path().substr(weapon->Path().find('#') + 1);
            Ref<Weapon> original = Content::Template("weapons/" + name + "/plain")->Find<Weapon>();
            if (&original->GetClass() != &WeaponDefault::StaticClass()) continue;
            SCOPED_TRACE(name + " on the " + std::string(NameOf(side)));
            Ref<WeaponDefault> gun = Take(name).As<WeaponDefault>();
            Ref<Bullet> shot;
            gun->onBulletCreated.Add(Always([&](Ref<Bullet> created) { shot = created; }));
            for (float height : {-1.5f, 2.0f}) {
                Input::FingerDown(1, Camera::Main()->WorldToScreen({0, height}));
                host.Run(0.3);
                Vec2 pivot = gun->RotateOnAim()->Position(), barrel = gun->RotateOnAim()->Right();
                auto besideBarrel = [&](Ref<Object> point) {
                    Vec2 way = point->Position() - pivot;
                    return std::abs(way.x * barrel.y - way.y * barrel.x);
                };
                EXPECT_LT(besideBarrel(gun->ShotPoint()), 0.001);
                std::vector<Ref<TrajectoryDot>> line = gun->object->FindAllInChildren<TrajectoryDot>();
                EXPECT_GT(line.size(), 5);
                for (Ref<TrajectoryDot> dot : line) EXPECT_LT(besideBarrel(dot->object), 0.001);

                gun->ForceFireShot();
                host.Run(0.1);
                EXPECT_TRUE(shot->object->IsActive());
                EXPECT_LT(besideBarrel(shot->object), 0.001);
                Input::FingerUp(1);
                host.Run(0.1);
            }
        }
    }
}

}  // namespace
}  // namespace Zandrel
