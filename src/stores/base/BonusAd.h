#pragma once

#include "api/contracts/IApiClientPlayer.h"
#include "protocol/enumerations/Items.h"
#include "protocol/messages/Shop.h"

namespace Palvo {

// Registers the ad that adds to what an exchange has brought.
inline Promise<Ref<AdInstance>> BonusAd(IApiClientPlayer& api, AdTypeEnum adType,
                                        const std::string& transactionId) {
    CreateAdInstanceProtoRequest request;
    request.TransactionId = transactionId;
    return api.Ad.Post(adType, request);
}

} // namespace Palvo
