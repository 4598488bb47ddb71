#pragma once

#include "engine/models/Mesh.h"
#include "protocol/enumerations/Buildings.h"

#include <memory>
#include <string>

namespace Palvo {

class IModels;
class ParticleEffect;
class SceneObject;
class VisualSet;
struct Asset;

// Puts what the content describes into a scene, below an object that is there already.
class WorldObjects {
public:
    WorldObjects(IModels& models, VisualSet& visuals) : _models(models), _visuals(visuals) {}

    // The body of a model, in a collider that holds all of it, and an object for each of its nodes. A
    // ModelAnimator moves them. None if the content has no such model.
    SceneObject* AddModel(SceneObject& parent, const std::string& recipe, int level = 1,
                          BuildingSkinEnum skin = {});
    // A plain cube, a cell wide, for what has no model.
    SceneObject& AddCube(SceneObject& parent);
    // An effect that does not play yet.
    ParticleEffect& AddEffect(SceneObject& parent, const Asset& effectTemplate);

private:
    IModels& _models;
    VisualSet& _visuals;
    std::shared_ptr<const Mesh> _cube;
};

} // namespace Palvo
