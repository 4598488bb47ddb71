#pragma once

#include "core/Container.h"
#include "core/GridPosition.h"
#include "engine/scene/Component.h"
#include "modules/base/contracts/ISkinPreviewService.h"

#include <vector>

namespace Palvo {

class IBaseProvider;
class IBaseViewer;
class IModels;
class MeshRenderer;
class VisualSet;

// The land that a base stands on: the platform, its pattern of cells, and what grows around them. It wears
// the skin of the great hall.
class BaseViewPlatform final : public Component, public IBaseViewPlatform {
public:
    BaseViewPlatform(IBaseProvider& baseProvider, IModels& models, VisualSet& visuals,
                     Lazy<IBaseViewer> baseViewer);
    Promise<> SetupPlatform(BuildingSkinEnum skin) override;

protected:
    void Update() override { ShowWilderness(); }

private:
    void OnBaseLoaded();
    void ShowWilderness(); // where a young base has left room for it

    IBaseProvider& _baseProvider;
    IModels& _models;
    VisualSet& _visuals;
    MeshRenderer* _ground = nullptr;
    MeshRenderer* _nature = nullptr;
    MeshRenderer* _wilderness = nullptr;
    std::vector<GridPosition> _built; // around which it grows
    Lazy<IBaseViewer> _baseViewer;
    BuildingSkinEnum _skin{};
};

} // namespace Palvo
