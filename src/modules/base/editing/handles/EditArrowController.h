#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <vector>

namespace Palvo {

class WorldObjects;

// The arrows on the ground around the selected building, or around a row of walls: they say that it can be
// dragged. There is one set of them. It follows what it marks and is no part of it, so it never goes with it.
class EditArrowController final : public Component {
public:
    explicit EditArrowController(WorldObjects& objects) : _objects(objects) {}

    void Surround(SceneObject& building, float scale); // 1 for one of two cells
    void SurroundRow(SceneObject& first, SceneObject& last, size_t count, bool isHorizontal);
    void Hide();
    bool AreShowing() const { return _areShowing && _first && _last; }

protected:
    void LateUpdate() override;

private:
    void Show(SceneObject& first, SceneObject& last, float halfWidth, float halfDepth);

    WorldObjects& _objects;
    std::vector<SceneObject*> _arrows; // to the right, forward, to the left, back
    SceneRef<SceneObject> _first, _last;
    bool _areShowing = false;
};

} // namespace Palvo
