#pragma once

#include "core/Container.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneRef.h"

#include <cstdint>

namespace Palvo {

class IBaseProvider;
class IEmpireCityService;
class IModels;
class VisualSet;

// The banners at the gates of a stronghold, in the colour of the empire that holds it.
class StrongholdBanners final : public Component {
public:
    StrongholdBanners(IBaseProvider& baseProvider, Lazy<IEmpireCityService> empireCityService,
                      IModels& models, VisualSet& visuals);

private:
    void OnBaseLoaded();
    void Raise(uint32_t flagId);

    IBaseProvider& _baseProvider;
    Lazy<IEmpireCityService> _empireCityService;
    IModels& _models;
    VisualSet& _visuals;
    SceneRef<SceneObject> _banners; // none on a plain base
    Scope _loading;
};

} // namespace Palvo
