#pragma once

#include "core/Color.h"
#include "engine/models/Mesh.h"
#include "engine/scene/Component.h"

#include <memory>

namespace Palvo {

class VisualSet;

// Shows a mesh at the place of its object. Many renderers share one mesh.
class MeshRenderer final : public Component {
public:
    MeshRenderer(std::shared_ptr<const Mesh> mesh, VisualSet& visuals);

    const std::shared_ptr<const Mesh>& ShownMesh() const { return _mesh; }
    void SetMesh(std::shared_ptr<const Mesh> mesh) { Change(_mesh, std::move(mesh)); }
    // Multiplies the colours of the mesh; its alpha makes the mesh see-through.
    const Color& Tint() const { return _tint; }
    void SetTint(const Color& tint) { Change(_tint, tint); }
    // Less of it lets the player see what stands behind, whatever tints the mesh meanwhile.
    float Opacity() const { return _opacity; }
    void SetOpacity(float opacity) { Change(_opacity, opacity); }
    // Light that it gives off, black for none.
    const Color& Glow() const { return _glow; }
    void SetGlow(const Color& glow) { Change(_glow, glow); }
    bool CastsShadow() const { return _castsShadow; }
    void SetCastsShadow(bool casts) { Change(_castsShadow, casts); }

    // One of many alike, such as walls: as long as nothing tints them, all that share a mesh are drawn in one
    // go.
    bool IsOneOfMany() const { return _isOneOfMany; }
    void SetOneOfMany() { _isOneOfMany = true; }

    // Nobody looks its place up before the view changes, or it says that its object has moved.
    bool StandsStill() const { return _standsStill; }
    void SetStandsStill() { _standsStill = true; }
    void NoteMove() { ++_revision; }

    // Grows with each change, so that whoever draws it knows.
    unsigned Revision() const { return _revision; }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    template <class T, class V> void Change(T& member, V value) {
        if (member == value) return;
        member = std::move(value);
        ++_revision;
    }

    VisualSet& _visuals;
    std::shared_ptr<const Mesh> _mesh;
    Color _tint;
    float _opacity = 1;
    Color _glow = Color::Black();
    bool _castsShadow = true;
    bool _isOneOfMany = false;
    bool _standsStill = false;
    unsigned _revision = 1;
};

} // namespace Palvo
