#pragma once

namespace Palvo {

class Camera;
class SceneObject;
class VisualSet;

// Sets up a stage far from the world that the player sees, in festive light, with a camera that looks at its
// front from slightly above and shows so much of its height.
void SetUpStage(SceneObject& stage, Camera& camera, const VisualSet& visuals, float heightSeen, float middle);

} // namespace Palvo
