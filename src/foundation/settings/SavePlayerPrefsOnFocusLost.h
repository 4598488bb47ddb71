#pragma once

#include "engine/contracts/IPreferences.h"
#include "foundation/contracts/IApplicationFocusHandler.h"

namespace Palvo {

// A phone may end an application that the player has left.
class SavePlayerPrefsOnFocusLost final : public IApplicationFocusHandler {
public:
    explicit SavePlayerPrefsOnFocusLost(IPreferences& preferences) : _preferences(preferences) {}

    void OnGainedFocus() override {}
    void OnLostFocus() override { _preferences.Save(); }

private:
    IPreferences& _preferences;
};

} // namespace Palvo
