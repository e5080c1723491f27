#include <gtest/gtest.h>

#include "game/menu/ads/AdErrorPopup.h"
#include "game/menu/ads/UsPrivacyChoice.h"
#include "tests/Host.h"

namespace Zandrel {
namespace {

TEST(UsPrivacyChoice, OneOptOutInASectionInForceIsEnough) {
    const struct {
        const char *text, *sectionsInForce;
        std::optional<bool> optedOut;
    } cases[] = {
        {"DBABrw~BAAQ~BAAA", "7", true},   {"DBABrw~BVVqAAAAAAA.YA~BAAA", "7", false},
        {"DBACLT~BAAq~BAQ", "7_13", true}, {"DBACLT~BAAq~BAg", "7_x_13", false},
        {"DBABrw~BAAQ", "8", {}},          {"", "7", {}},
    };
    for (const auto& each : cases)
        EXPECT_EQ(UsPrivacyChoice::DecodeOptOut(each.text, each.sectionsInForce), each.optedOut) << each.text;
    EXPECT_THROW(UsPrivacyChoice::DecodeOptOut("AAAA~BAAQ", "7"), std::runtime_error);
}

TEST(AdDiagnostics, RepeatsAreCountedAndTheReportStaysShort) {
    Host host;
    for (int i = 0; i < 25; i++) AdDiagnostics::Log("Rewarded", "reason " + std::to_string(i));
    for (int i = 0; i < 3; i++) AdDiagnostics::Log("SDK init", std::string(250, 'x') + " timeout");
    std::string report = AdDiagnostics::GetReport();
    EXPECT_EQ(report.find("reason 5 "), std::string::npos);
    EXPECT_NE(report.find("reason 24"), std::string::npos);
    EXPECT_NE(report.find(std::string(200, 'x') + "... (3x, last at "), std::string::npos);
    EXPECT_EQ(AdDiagnostics::GetPlayerHint(), "");  // the start doesn't point to the connection
    AdDiagnostics::Log("Rewarded", "No Network");
    EXPECT_NE(AdDiagnostics::GetPlayerHint(), "");
}

}  // namespace
}  // namespace Zandrel
