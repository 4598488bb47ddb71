#pragma once

#include "engine/scene/SceneRef.h"

namespace Palvo {

class Scene;
class SceneObject;
class VisualSet;
struct Color;

// A place far from everything else, with a camera of its own: while it stands, the player sees nothing but
// what is put there.
class CutsceneStage final {
public:
    // So many cells fit into the height of the window.
    CutsceneStage(Scene& scene, VisualSet& visuals, float cellsSeen, const Color& sky);
    ~CutsceneStage();
    CutsceneStage(const CutsceneStage&) = delete;

    SceneObject& Place() const { return *_place; }

private:
    SceneRef<SceneObject> _place;
};

} // namespace Palvo
