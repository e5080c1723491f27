#pragma once

#include "engine/Animator.h"
#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/MainThread.h"
#include "engine/Physics.h"
#include "engine/Routine.h"
#include "engine/Scenes.h"
#include "engine/SoundDevice.h"
#include "engine/Tween.h"
#include "engine/World.h"

/// A world without a window that a test steps by hand, and that is empty again afterwards.
class Host {
public:
    Host() {
        engine::Clock::DriveByHand();
        engine::Clock::Reset();
    }
    ~Host() {
        engine::World::Clear();
        engine::Scenes::Clear();
        engine::Content::Clear();
        engine::Physics::Clear();
        engine::SoundDevice::Clear();
        engine::Routine::Clear();
        engine::Repeater::Clear();
        engine::Tween::Clear();
        engine::MainThread::Clear();
        engine::PerRunBase::ResetAll();
    }

    /// One frame, in the order of the real frame loop.
    void Frame(double seconds = 1 / 120.0) {
        engine::Clock::BeginFrame(seconds);
        engine::Scenes::RunLoads();
        engine::World::StartNew();
        engine::MainThread::RunAnswers();
        engine::World::StartNew();
        engine::Physics::RunSteps();
        engine::World::RunFrameHooks();
        engine::World::StartNew();
        engine::Routine::RunAll();
        engine::Repeater::RunAll();
        engine::World::StartNew();
        engine::Tween::RunAll();
        engine::Animator::RunAll();
        engine::World::StartNew();
        engine::World::RunLateFrameHooks();
        engine::World::StartNew();
        engine::World::DisposeDestroyed();
        engine::SoundDevice::RunFrame(seconds);
    }
    void Run(double seconds) {
        for (int i = 0; i < seconds * 120; i++) Frame();
    }
};
