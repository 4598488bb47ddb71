#pragma once

#include "engine/scene/Component.h"
#include "modules/map/IMapClickable.h"
#include "modules/map/claim/LandClaimParcel.h"

#include <QVector3D>

#include <memory>
#include <optional>
#include <vector>

namespace Palvo {

class Collider;
class MapCamera;
class MapPointer;
class Mesh;
class MeshRenderer;
class VisualSet;

// The parcels that are to choose from, drawn on the ground in a few meshes. A tap selects one.
class ParcelMap final : public Component, public IMapClickable {
public:
    static constexpr size_t ParcelsPerFrame = 20; // that appear; more if there are very many

    ParcelMap(MapCamera& mapCamera, MapPointer& pointer, LandClaimParcelSelectedSignal& selectedSignal,
              VisualSet& visuals);

    // Replaces what it shows. What was there stays, the rest appears one after another.
    void Show(std::vector<LandClaimParcel> parcels, float parcelWidth);
    void Clear();
    // So that most of it lies before the player. Tells whether the view has to turn for that.
    bool TurnToFreeLand(const QVector3D& player);
    // So that what stands there is to be seen beside the player.
    void TurnTo(const LandClaimParcel& parcel, const QVector3D& player);
    bool IsComplete() const { return _shownCount == _parcels.size(); }
    const std::optional<LandClaimParcel>& Selected() const { return _selected; }
    bool HasFreeParcels() const;
    std::vector<LandClaimParcel> FreeParcels() const; // the nearest to the middle first

    void Select(const std::optional<LandClaimParcel>& parcel);
    void OnClicked() override;

protected:
    void Update() override;

private:
    static void Prepare(MeshRenderer& renderer);
    static void Draw(MeshRenderer& renderer, const std::shared_ptr<const Mesh>& mesh);
    const LandClaimParcel* At(float x, float z) const;
    void DrawParcels(size_t from); // and all behind it
    std::shared_ptr<const Mesh> DrawPart(size_t from, size_t to) const;
    std::shared_ptr<const Mesh> DrawSelection() const;

    MapCamera& _mapCamera;
    const MapPointer& _pointer;
    LandClaimParcelSelectedSignal& _selectedSignal;
    VisualSet& _visuals;
    std::vector<MeshRenderer*> _ground; // each shows its part of the parcels
    MeshRenderer& _selection;
    Collider& _touchable;

    std::vector<LandClaimParcel> _parcels; // those on show first
    size_t _shownCount = 0;
    bool _isShaded = false; // land that can't be had
    float _width = 1;       // of a parcel
    std::optional<LandClaimParcel> _selected;
};

} // namespace Palvo
