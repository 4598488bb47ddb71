#include "modules/map/view/RoundShadow.h"

#include "engine/render/InstanceRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/ground/FlatShadow.h"

namespace Palvo {

void AddRoundShadow(SceneObject& figure, float width, VisualSet& visuals) {
    figure.AddChild("Shadow").Add<InstanceRenderer>(visuals).Instances = {
        {RoundPatch(), PlaceOfPatch(width, 0, {}), ShadowTint}};
}

} // namespace Palvo
