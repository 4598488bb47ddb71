/*
 * Turns recipes and effect templates into objects below a given parent. Meshes come from _models,
 * and the renderers are tied to _visuals; both are only referenced here, so they must outlive this
 * class. The mesh of the cube is made on first use and then shared.
 */
#include "world/WorldObjects.h"

#include "bundles/Bundle.h"
#include "engine/models/ModelRecipe.h"
#include "engine/render/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "world/IModels.h"
#include "world/ModelAnimator.h"
#include "world/ParticleEffect.h"

namespace Palvo {

SceneObject* WorldObjects::AddModel(SceneObject& parent, const std::string& recipe, int level,
                                    BuildingSkinEnum skin) {
    const ModelRecipe* known = _models.Recipe(recipe);
    const std::shared_ptr<const Mesh> whole = _models.Get(recipe, level, skin);
    // Checked before anything is added, so an unknown recipe leaves the parent as it was.
    if (!known || !whole) return nullptr;
    SceneObject& model = parent.AddChild(recipe);
    model.Add<Collider>(whole->Bounds());
    // With nodes, the whole mesh would show the limbs twice, as they get renderers of their own
    // below.
    if (const auto body = known->Nodes.IsEmpty() ? whole : _models.GetNode(recipe, "", level, skin))
        model.Add<MeshRenderer>(body, _visuals);
    if (known->Nodes.IsEmpty()) return &model;

    const float scale = known->ScaleOf(level) * CellSize;
    for (const auto& [name, node] : known->Nodes) {
        SceneObject& object = model.AddChild(name);
        // Turned half around the vertical axis: a node at (2, 1, 0) with a scale of 2 cells ends
        // at (-4, 2, 0) cells.
        object.SetLocalPosition(QVector3D(-node.At[0], node.At[1], -node.At[2]) * scale);
        // A node without a mesh keeps its object, so the animator can still find it.
        if (const auto mesh = _models.GetNode(recipe, name, level, skin))
            object.Add<MeshRenderer>(mesh, _visuals);
    }
    model.Add<ModelAnimator>(*known, scale);
    return &model;
}

SceneObject& WorldObjects::AddCube(SceneObject& parent) {
    if (!_cube) {
        ModelPart box;
        box.Tint = "#c3ccd6";
        Mesh mesh = ModelRecipe{{box}}.Build(1, {});
        for (MeshVertex& vertex : mesh.Vertices)
            for (float& coordinate : vertex.Position) coordinate *= CellSize;
        _cube = std::make_shared<const Mesh>(std::move(mesh));
    }
    SceneObject& cube = parent.AddChild("Cube");
    cube.Add<Collider>(_cube->Bounds());
    cube.Add<MeshRenderer>(_cube, _visuals);
    return cube;
}

ParticleEffect& WorldObjects::AddEffect(SceneObject& parent, const Asset& effectTemplate) {
    return parent.AddChild(effectTemplate.Name)
        .Add<ParticleEffect>(ParticleTemplate::Read(effectTemplate), _models, _visuals);
}

} // namespace Palvo
