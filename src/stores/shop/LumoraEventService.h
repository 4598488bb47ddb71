#pragma once

#include "api/records/shop/Lumora.h"
#include "core/Lifecycle.h"
#include "core/Owner.h"
#include "foundation/contracts/IApplicationFocusHandler.h"
#include "stores/shop/ILumoraEventService.h"

namespace Palvo {

class IApplication;
class ILumoraProvider;
class ISystemInfo;
class ITime;
struct ILumoraApiClient;

// Collects events and sends them together, after five quiet seconds or when the player leaves the game.
class LumoraEventService final : public ILumoraEventService,
                                 public IApplicationFocusHandler,
                                 public ITickable,
                                 private Owner {
public:
    LumoraEventService(ILumoraApiClient& api, ILumoraProvider& lumoraProvider, ITime& time,
                       IApplication& application, ISystemInfo& systemInfo);

    Promise<> Log(const LumoraEvent& lumoraEvent) override;
    void Tick() override;
    void OnGainedFocus() override {}
    void OnLostFocus() override;

private:
    void Flush();

    ILumoraApiClient& _api;
    ILumoraProvider& _lumoraProvider;
    ITime& _time;
    const std::string _guid;
    LumoraDevice _lumoraDevice;
    std::vector<LumoraEvent> _lumoraEvents;
    DateTime _eventLastReceived;
};

} // namespace Palvo
