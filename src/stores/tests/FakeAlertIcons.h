#pragma once

#include "core/Promise.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/inbox/IAlertIconService.h"

#include <set>

namespace Palvo {

// Has one badge of each kind that a test activates.
struct FakeAlertIcons : IAlertIconService {
    std::set<AlertTypeEnum> Active;

    Promise<> Setup() override { return {}; }
    void Setup(const std::vector<Ref<AlertIcon>>&) override {}
    void UpdateAlertIcons(const std::vector<Ref<AlertIcon>>&) override {}
    Promise<> DismissAlertIcons(const std::vector<AlertTypeEnum>& types) override {
        for (const AlertTypeEnum type : types) Active.erase(type);
        return Promise<>::Resolved();
    }
    Promise<int32_t> CheckActiveAlertIcons(const std::vector<AlertTypeEnum>& types) override {
        int32_t count = 0;
        for (const AlertTypeEnum type : types) count += int32_t(Active.count(type));
        return Promise<int32_t>::Resolved(count);
    }
    void AddToDismissOnActivation(const std::vector<AlertTypeEnum>&) override {}
    void RemoveFromDismissOnActivation(const std::vector<AlertTypeEnum>&) override {}
};

} // namespace Palvo
