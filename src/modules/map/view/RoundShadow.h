#pragma once

namespace Palvo {

class SceneObject;
class VisualSet;

// A shadow that stays below a figure, wherever it goes.
void AddRoundShadow(SceneObject& figure, float width, VisualSet& visuals);

} // namespace Palvo
