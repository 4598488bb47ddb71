#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

namespace Palvo::inline Api::inline Poco {
struct NewFeaturePopup;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The announcement of the latest new feature, which is shown once.
class INewFeaturePopupProvider {
public:
    virtual ~INewFeaturePopupProvider() = default;
    virtual Promise<bool> HasNewFeaturePopup() = 0;
    virtual Promise<Ref<NewFeaturePopup>> GetLatestNewFeaturePopup() = 0; // takes it
    virtual Promise<> Setup() = 0;                                        // asks the server
    virtual void Setup(const Ref<NewFeaturePopup>& newFeaturePopup) = 0;  // may be empty
};

} // namespace Palvo
