#pragma once

#include "core/Promise.h"
#include "core/Signal.h"
#include "stores/base/SetSkinPreviewSignal.h"

namespace Palvo {

// Shows the player's base in a skin that they do not own. SetSkinPreviewSignal asks for it; the base view
// then loads the base and calls PreviewSkin.
class ISkinPreviewService {
public:
    virtual ~ISkinPreviewService() = default;
    Event<BuildingSkinEnum> OnSkinToPreviewChanged;

    virtual bool IsPreviewing() = 0;
    virtual BuildingSkinEnum SkinToPreview() = 0;
    virtual void SetSkinToPreview(BuildingSkinEnum skin) = 0;
    virtual SetSkinPreviewStopPreviewIntent StopPreviewIntent() = 0; // where StopPreviewing leads
    virtual void SetStopPreviewIntent(SetSkinPreviewStopPreviewIntent intent) = 0;
    virtual Promise<> PreviewSkin() = 0;
    virtual Promise<> StopPreviewing() = 0;
};

// The ground under the buildings.
class IBaseViewPlatform {
public:
    virtual ~IBaseViewPlatform() = default;
    virtual Promise<> SetupPlatform(BuildingSkinEnum skin) = 0; // reports its progress
};

// The picture behind the base.
class IBaseViewBackground {
public:
    virtual ~IBaseViewBackground() = default;
    virtual void SetupBackgroundImage() = 0; // the one that goes with the great hall's skin
};

} // namespace Palvo
