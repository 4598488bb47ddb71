#include "modules/map/view/GroundPatches.h"

#include "engine/render/InstanceRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/ground/FlatShadow.h"
#include "modules/map/ground/MapVisualizerConfiguration.h"
#include "modules/map/tiles/IMapConfigurationProvider.h"

namespace Palvo {

GroundPatches::GroundPatches(float width, float height, IMapConfigurationProvider& look, VisualSet& visuals) {
    look.Configuration()
        .Then(
            this,
            [this, width, height, &visuals](const std::shared_ptr<const MapVisualizerConfiguration>& look) {
                const Vector2 aside = ShadowAside(look->Environment.LightAngles);
                const QVector3D turned = Object().Rotation().inverted().rotatedVector({aside.X, 0, aside.Y});
                Object().Add<InstanceRenderer>(visuals).Instances = {
                    {RoundPatch(), PlaceOfPatch(width, height, {turned.x(), turned.z()}), ShadowTint}};
                if (look->LampLight.A <= 0) return;
                auto& glow = Object().AddChild("Glow").Add<InstanceRenderer>(visuals);
                const Color tint{look->LampLight.R, look->LampLight.G, look->LampLight.B, 0.55f};
                glow.Glows = true;
                glow.Instances = {{RoundGlow(), PlaceOfPatch(1.6f * width + 3, 0, {}), tint}};
            })
        .Catch(this, [](const std::exception&) {}); // without a look there is no ground, either
}

} // namespace Palvo
