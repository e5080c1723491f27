#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Fields.h"

namespace services {

/// What settings.json says: addresses, ids and switches of this build.
struct Settings {
    static const Settings& Get();

    struct Product {
        std::string id, type, currency;  ///< the currency by its ISO code
        double price = 0;
        RECORD_FIELDS(Product, id, type, currency, price)
    };
    struct PriceList {
        std::vector<Product> products;
        RECORD_FIELDS(PriceList, products)
    };

    std::string dateAddress;
    std::vector<std::string> connectivityAddresses;
    std::string deepLinkHost, gameHost, makerHost, communityAddress;
    std::map<std::string, std::string> courseAddresses;  ///< by language
    std::string supportMailbox, remoteSettings, consentRegion;
    PriceList storePrices;
    RECORD_FIELDS(Settings, dateAddress, connectivityAddresses, deepLinkHost, gameHost, makerHost, communityAddress,
                  courseAddresses, supportMailbox, remoteSettings, consentRegion, storePrices)
};

}  // namespace services
