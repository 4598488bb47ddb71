#include "modules/base/view/BaseViewPlatform.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/data/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "world/IModels.h"

#include <random>

namespace Palvo {
namespace {

constexpr int CellsOfBase = 32;
constexpr int Border = 2; // cells around them, where only nature stands

void Append(Mesh& whole, const std::shared_ptr<const Mesh>& part, const QVector3D& place, float scale = 1,
            float turn = 0) {
    if (!part) return;
    const QQuaternion rotation = QQuaternion::fromEulerAngles(0, turn, 0);
    const auto first = uint32_t(whole.Vertices.size());
    for (MeshVertex vertex : part->Vertices) {
        const QVector3D position =
            rotation.rotatedVector({vertex.Position[0], vertex.Position[1], vertex.Position[2]}) * scale +
            place;
        const QVector3D normal =
            rotation.rotatedVector({vertex.Normal[0], vertex.Normal[1], vertex.Normal[2]});
        for (int i = 0; i < 3; ++i) {
            vertex.Position[i] = position[i];
            vertex.Normal[i] = normal[i];
        }
        whole.Vertices.push_back(vertex);
    }
    for (const uint32_t index : part->Indices) whole.Indices.push_back(first + index);
}

QVector3D MiddleOf(int x, int y) {
    const float first = float(1 - CellsOfBase) / 2;
    return QVector3D(first + float(x), 0, first + float(y)) * CellSize;
}

} // namespace

BaseViewPlatform::BaseViewPlatform(IBaseProvider& baseProvider, IModels& models, VisualSet& visuals)
    : _baseProvider(baseProvider), _models(models), _visuals(visuals) {
    baseProvider.OnBaseLoaded.Subscribe(this, [this] { OnBaseLoaded(); });
}

void BaseViewPlatform::OnBaseLoaded() {
    const auto hall = FindBuilding(*_baseProvider.LoadedBase(), ParcelBuildingTypeEnum::CenterTower);
    SetupPlatform(hall ? hall->ParcelBuildingSkin : BuildingSkinEnum::Default)
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "BaseViewPlatform.BaseProvider_OnBaseLoaded Failed!");
        });
}

Promise<> BaseViewPlatform::SetupPlatform(BuildingSkinEnum skin) {
    return _models.Load().Then(this, [this, skin] {
        const std::shared_ptr<const Mesh> mesh = Build(skin);
        if (mesh->Vertices.empty()) throw Error("The content has no BaseViewPlatform");
        if (_platform)
            _platform->SetMesh(mesh);
        else
            _platform = &Object().Add<MeshRenderer>(mesh, _visuals);
    });
}

std::shared_ptr<const Mesh> BaseViewPlatform::Build(BuildingSkinEnum skin) const {
    const auto whole = std::make_shared<Mesh>();
    const auto get = [&](const char* recipe) { return _models.Get(recipe, 1, skin); };
    Append(*whole, get("BaseViewPlatform"), {});

    // Two shades by turns, so that the player can count cells.
    const std::shared_ptr<const Mesh> tiles[] = {get("GroundTileOne"), get("GroundTileTwo")};
    for (int x = 0; x < CellsOfBase; ++x)
        for (int y = 0; y < CellsOfBase; ++y) Append(*whole, tiles[(x + y) % 2], MiddleOf(x, y));

    // The same trees every time.
    std::minstd_rand random(7);
    const auto share = [&random] { return float(random() % 1000) / 1000; };
    const std::shared_ptr<const Mesh> nature[] = {get("Tree"), get("RoundTree"), get("Tree"),
                                                  get("Bush"), get("Rock"),      get("Flowers")};
    for (int x = -Border; x < CellsOfBase + Border; ++x)
        for (int y = -Border; y < CellsOfBase + Border; ++y) {
            const bool isInside = std::min(x, y) >= 0 && std::max(x, y) < CellsOfBase;
            if (isInside || share() > 0.3f) continue;
            const QVector3D place =
                MiddleOf(x, y) + QVector3D(share() - 0.5f, 0, share() - 0.5f) * 0.5f * CellSize;
            Append(*whole, nature[random() % std::size(nature)], place, 0.85f + 0.4f * share(),
                   360 * share());
        }
    return whole;
}

} // namespace Palvo
