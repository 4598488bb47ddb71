#pragma once

#include "core/DateTime.h"
#include "core/Lifecycle.h"
#include "core/OrderedMap.h"
#include "stores/Store.h"
#include "stores/inbox/IAlertIconService.h"

#include <map>
#include <set>

namespace Palvo {

struct IApiClientPlayer;

class AlertIconService final : public IAlertIconService, public ITickable, private Store {
public:
    AlertIconService(IApiClientPlayer& api, PromiseTimerRunner& timers, LogoutSignal& logoutSignal);

    Promise<> Setup() override;
    void Setup(const std::vector<Ref<AlertIcon>>& alertIcons) override;
    void UpdateAlertIcons(const std::vector<Ref<AlertIcon>>& alertIconsToUpdate) override;
    Promise<> DismissAlertIcons(const std::vector<AlertTypeEnum>& alertTypesToDismiss) override;
    Promise<int32_t> CheckActiveAlertIcons(const std::vector<AlertTypeEnum>& alertTypes) override;
    void AddToDismissOnActivation(const std::vector<AlertTypeEnum>& alertTypes) override;
    void RemoveFromDismissOnActivation(const std::vector<AlertTypeEnum>& alertTypes) override;

    // Lights the badges whose time has come.
    void Tick() override;

private:
    // The badges of one kind that are due: each by its time, or a number of them at once.
    struct DueBadges {
        std::vector<DateTime> Times;
        uint32_t Count = 0;

        uint32_t Total() const { return Count ? Count : uint32_t(Times.size()); }
    };
    void Update(const AlertIcon& icon);
    void Activate(AlertTypeEnum type, std::vector<DateTime>& pending);

    IApiClientPlayer& _api;
    OrderedMap<AlertTypeEnum, DueBadges> _active;
    OrderedMap<AlertTypeEnum, std::vector<DateTime>> _pending; // badges of the future
    std::set<AlertTypeEnum> _dismissOnActivation;
    std::multiset<AlertTypeEnum> _underDismissal;
    std::map<AlertTypeEnum, DateTime> _dismissedAt;
};

} // namespace Palvo
