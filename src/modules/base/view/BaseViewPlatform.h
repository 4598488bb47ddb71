#pragma once

#include "engine/scene/Component.h"
#include "modules/base/contracts/ISkinPreviewService.h"

namespace Palvo {

class IBaseProvider;
class IModels;
class MeshRenderer;
class VisualSet;

// The land that a base stands on: the platform, its pattern of cells, and what grows around them. It wears
// the skin of the great hall.
class BaseViewPlatform final : public Component, public IBaseViewPlatform {
public:
    BaseViewPlatform(IBaseProvider& baseProvider, IModels& models, VisualSet& visuals);
    Promise<> SetupPlatform(BuildingSkinEnum skin) override;

private:
    void OnBaseLoaded();

    IBaseProvider& _baseProvider;
    IModels& _models;
    VisualSet& _visuals;
    MeshRenderer* _ground = nullptr;
    MeshRenderer* _nature = nullptr;
    BuildingSkinEnum _skin{};
};

} // namespace Palvo
