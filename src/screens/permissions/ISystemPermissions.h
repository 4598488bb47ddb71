#pragma once

#include "core/Enumeration.h"
#include "core/Promise.h"

#include <string>

namespace Palvo {

// Stored under these numbers. Denied is for good.
ENUMERATION(AndroidAuthorizationStatus, Denied = -1, Granted = 0, NotDetermined = 1, DeniedButCanReAsk = 2)

// The rights that the device's system keeps, by its own names for them.
class ISystemPermissions {
public:
    virtual ~ISystemPermissions() = default;
    virtual bool IsGranted(const std::string& permission) = 0;
    virtual Promise<AndroidAuthorizationStatus> Ask(const std::string& permission) = 0;
    virtual Promise<bool> HasHighAccuracyEnabled() = 0;
    virtual void RequestHighAccuracyEnabled() = 0;
};

// The player's place, as Qt asks for it. A desktop keeps no such rights from its programs.
class QtPermissions final : public ISystemPermissions {
public:
    bool IsGranted(const std::string&) override;
    Promise<AndroidAuthorizationStatus> Ask(const std::string&) override;
    Promise<bool> HasHighAccuracyEnabled() override { return Promise<bool>::Resolved(true); }
    void RequestHighAccuracyEnabled() override {}
};

} // namespace Palvo
