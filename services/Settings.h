#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Fields.h"

namespace services {

/// What settings.json says: addresses, ids and switches of this build.
struct Settings {
    static const Settings& Get();

    std::string dateAddress;
    std::vector<std::string> connectivityAddresses;
    std::string deepLinkHost, gameHost, makerHost, communityAddress;
    std::map<std::string, std::string> courseAddresses;  ///< by language
    std::string supportMailbox, remoteSettings, storePrices, consentRegion;
    RECORD_FIELDS(Settings, dateAddress, connectivityAddresses, deepLinkHost, gameHost, makerHost, communityAddress,
                  courseAddresses, supportMailbox, remoteSettings, storePrices, consentRegion)
};

}  // namespace services
