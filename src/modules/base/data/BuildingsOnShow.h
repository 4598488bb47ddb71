#pragma once

#include "core/Container.h"
#include "stores/base/IBuildingsOnShow.h"

namespace Palvo {

class IBaseBuildingController;
class IBaseViewer;

class BuildingsOnShow final : public IBuildingsOnShow {
public:
    explicit BuildingsOnShow(Lazy<IBaseViewer> baseViewer) : _baseViewer(std::move(baseViewer)) {}
    Ref<ParcelBuilding> Find(const ParcelBuilding& building) override;
    void Show(const Ref<ParcelBuilding>& building) override;

private:
    IBaseBuildingController* ControllerOf(const ParcelBuilding& building) const; // or none

    Lazy<IBaseViewer> _baseViewer;
};

} // namespace Palvo
