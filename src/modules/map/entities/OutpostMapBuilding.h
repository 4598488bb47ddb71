#pragma once

#include "modules/map/entities/MapBuilding.h"

namespace Palvo {

class IOutpostService;

// An outpost, whose model is that of its tier. A tap opens it, whoever has built it.
class OutpostMapBuilding final : public MapBuilding {
public:
    OutpostMapBuilding(const Ref<MapEntity>& entity, MapBuildingServices& services, IOutpostService& outposts)
        : MapBuilding(entity, services), _outposts(outposts) {}

protected:
    Look ModelLook() const override;
    void OnModelSet() override;
    void OnReached() override;
    void OnOutOfReach() override;

private:
    IOutpostService& _outposts;
};

} // namespace Palvo
