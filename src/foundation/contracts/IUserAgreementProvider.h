#pragma once

namespace Palvo {

// Whether the player has accepted the user agreement, and its pages.
class IUserAgreementProvider {
public:
    virtual ~IUserAgreementProvider() = default;
    virtual bool HasAgreed() = 0;
    virtual void SetHasAgreed(bool hasAgreed) = 0;
    virtual void OpenTermsOfService() = 0;
    virtual void OpenPrivacyPolicy() = 0;
};

} // namespace Palvo
