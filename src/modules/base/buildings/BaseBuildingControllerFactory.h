#pragma once

#include "core/Container.h"
#include "modules/base/contracts/IBaseBuildingControllerFactory.h"

namespace Palvo {

class IBaseViewer;
class Scene;

class BaseBuildingControllerFactory final : public IBaseBuildingControllerFactory {
public:
    BaseBuildingControllerFactory(Container& container, IBaseViewer& baseViewer, Scene& scene)
        : _container(container), _baseViewer(baseViewer), _scene(scene) {}
    IBaseBuildingController& Create(const Ref<Poco::ParcelBuilding>& parcelBuilding) override;

private:
    Container& _container;
    IBaseViewer& _baseViewer;
    Scene& _scene;
};

} // namespace Palvo
