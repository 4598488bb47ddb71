#pragma once

#include "core/Color.h"
#include "engine/models/Mesh.h"
#include "protocol/enumerations/Buildings.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace Palvo {

class IModels;

// Puts many models together in one mesh. Places are in cells from the middle of a base.
class LandBuilder {
public:
    using Point = std::array<float, 2>;

    LandBuilder(IModels& models, BuildingSkinEnum skin) : _models(models), _skin(skin) {}

    void Add(const std::string& model, float x, float z, float size = 1, float turn = 0);
    // A flat piece at a height; its corners run clockwise, as seen from above.
    void AddPatch(const std::vector<Point>& corners, float height, const std::string& tint);
    // But for what nobody sees from above.
    std::shared_ptr<const Mesh> Whole() const {
        _mesh->RemoveUnderside();
        return _mesh;
    }

private:
    IModels& _models;
    const BuildingSkinEnum _skin;
    const std::shared_ptr<Mesh> _mesh = std::make_shared<Mesh>();
};

} // namespace Palvo
