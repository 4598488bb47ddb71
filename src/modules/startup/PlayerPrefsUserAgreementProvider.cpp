#include "modules/startup/PlayerPrefsUserAgreementProvider.h"

#include "engine/contracts/IApplication.h"
#include "engine/contracts/IPreferences.h"
#include "foundation/Configuration.h"

namespace Palvo {
namespace {
const std::string agreementKey = "UserAgreement.HasAgreed";
}

bool PlayerPrefsUserAgreementProvider::HasAgreed() {
    if (!_hasAgreed) _hasAgreed = _preferences.GetInt(agreementKey, 0) == 1;
    return *_hasAgreed;
}

void PlayerPrefsUserAgreementProvider::SetHasAgreed(bool hasAgreed) {
    _hasAgreed = hasAgreed;
    _preferences.SetInt(agreementKey, hasAgreed ? 1 : 0);
}

void PlayerPrefsUserAgreementProvider::OpenPage(const std::string& page) {
    _application.OpenURL(Configuration::CurContentHostUrl() + "/content/" + page);
}

} // namespace Palvo
