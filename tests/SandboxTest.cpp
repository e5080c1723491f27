#include <gtest/gtest.h>

#include "game/sandbox/SandboxSettingsModel.h"

namespace Zandrel {
namespace {

TEST(SandboxSettings, StoredSettingsReadAsWritten) {
    SandboxLoadoutModel loadout{"Rain", SandboxSettingsModel()};
    SandboxSettingsModel& settings = *loadout.sandboxSettingsModel;
    settings.WeaponCustomizationIDs = {"pistol", std::nullopt, "", "bow"};
    settings.WeaponAbilityEnabled = {false, true, false, true};
    settings.BoxCustomizationIDs = {{"gold", "b"}, {"default", "a"}};
    settings.SelectedBoxTypes = {BoxType::Gold, BoxType::Default};
    std::string text = Records::ToText(loadout);
    SandboxLoadoutModel read = Records::FromText<SandboxLoadoutModel>(text);
    EXPECT_EQ(Records::ToText(read), text);
    EXPECT_EQ(read.sandboxSettingsModel->WeaponCustomizationIDs, settings.WeaponCustomizationIDs);
    EXPECT_EQ(read.sandboxSettingsModel->WeaponAbilityEnabled, settings.WeaponAbilityEnabled);
    EXPECT_NE(text.find("\"SelectedBoxTypes\":[2,0]"), std::string::npos) << text;
}

TEST(SandboxSettings, WhatATextLeavesOutKeepsItsDefault) {
    auto read = Records::FromText<SandboxSettingsModel>(R"({"TeleportBoxCount": 5, "Gravity": -3, "Unknown": []})");
    SandboxSettingsModel expected;
    expected.Gravity = -3;
    EXPECT_EQ(Records::ToText(read), Records::ToText(expected));
    EXPECT_FALSE(Records::FromText<SandboxLoadoutModel>(R"({"loadoutName": "a", "sandboxSettingsModel": null})")
                     .sandboxSettingsModel);
}

}  // namespace
}  // namespace Zandrel
