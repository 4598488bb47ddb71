#pragma once

#include "foundation/contracts/IUserAgreementProvider.h"

#include <optional>

namespace Palvo {

class IApplication;
class IPreferences;

// Keeps the player's acceptance in the preferences.
class PlayerPrefsUserAgreementProvider final : public IUserAgreementProvider {
public:
    PlayerPrefsUserAgreementProvider(IPreferences& preferences, IApplication& application)
        : _preferences(preferences), _application(application) {}

    bool HasAgreed() override;
    void SetHasAgreed(bool hasAgreed) override;
    void OpenTermsOfService() override { OpenPage("terms-of-service.html"); }
    void OpenPrivacyPolicy() override { OpenPage("privacy-policy.html"); }

private:
    void OpenPage(const std::string& page);

    IPreferences& _preferences;
    IApplication& _application;
    std::optional<bool> _hasAgreed;
};

} // namespace Palvo
