#pragma once

#include "core/Container.h"
#include "engine/scene/Component.h"
#include "modules/base/contracts/ISkinPreviewService.h"
#include "world/Settlement.h"

#include <vector>

namespace Palvo {

class IBaseProvider;
class IBaseViewer;
class IModels;
class MeshRenderer;
class VisualSet;

// The land that a base stands on: the platform, its pattern of cells, the paths and yards between the
// buildings, and what grows around them. It wears the skin of the great hall.
class BaseViewPlatform final : public Component, public IBaseViewPlatform {
public:
    BaseViewPlatform(IBaseProvider& baseProvider, IModels& models, VisualSet& visuals,
                     Lazy<IBaseViewer> baseViewer);
    Promise<> SetupPlatform(BuildingSkinEnum skin) override;

protected:
    void Update() override;

private:
    void OnBaseLoaded();
    void ShowWhatIsBuilt(); // and what grows where a young base has left room for it

    IBaseProvider& _baseProvider;
    IModels& _models;
    VisualSet& _visuals;
    MeshRenderer* _ground = nullptr;
    MeshRenderer* _nature = nullptr;
    MeshRenderer* _wilderness = nullptr;
    MeshRenderer* _settlement = nullptr;
    std::vector<Settlement::Lot> _lots, _seenLots; // as they are shown, and as they were in the last frame
    float _calmSeconds = 0;
    Lazy<IBaseViewer> _baseViewer;
    BuildingSkinEnum _skin{};
    BuildingSkinEnum _builtSkin{}; // of the great hall that stands there
};

} // namespace Palvo
