#include "modules/base/screens/great_hall/CollectedCitizen.h"

#include "core/Color.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/screens/great_hall/CitizenCollectionViewModel.h"
#include "world/IModels.h"
#include "world/ModelAnimator.h"
#include "world/WorldObjects.h"

namespace Palvo {

CollectedCitizen::CollectedCitizen(Scene& scene, VisualSet& visuals, WorldObjects& objects,
                                   CitizenCollectionViewModel& collection,
                                   OnCitizenClaimedStart& claimedStart)
    : _scene(scene), _visuals(visuals), _objects(objects) {
    claimedStart.Subscribe(this, [this] { Show(); });
    collection.ClaimCitizenEndEvent.Subscribe(this, [this] { _stage.reset(); });
}

void CollectedCitizen::Show() {
    _stage.emplace(_scene, _visuals, 7.4f, Color{0.56f, 0.83f, 0.92f});
    _objects.AddModel(_stage->Place(), "CitizenGarden");
    if (SceneObject* house = _objects.AddModel(_stage->Place(), "House", 3)) {
        house->SetLocalPosition(QVector3D(0.75f, 0, 1.5f) * CellSize);
        house->SetLocalRotation(QQuaternion::fromEulerAngles(0, 205, 0));
    }
    SceneObject* citizen = _objects.AddModel(_stage->Place(), "Citizen");
    if (!citizen) return; // the screen goes on without
    citizen->SetLocalRotation(QQuaternion::fromEulerAngles(0, 180, 0));
    if (auto* animator = citizen->Find<ModelAnimator>()) animator->SetTrigger("Discovered");
}

} // namespace Palvo
