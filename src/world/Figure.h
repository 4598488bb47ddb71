#pragma once

#include "engine/models/ClipPlayer.h"
#include "engine/render/InstanceRenderer.h"
#include "protocol/enumerations/Buildings.h"

#include <string>
#include <vector>

namespace Palvo {

class IModels;

// A model of which there may be hundreds, all moving, such as a troop: its nodes are instances of meshes and
// no objects. It plays the clips of its recipe.
class Figure final : public Component {
public:
    // A recipe that the content lacks leaves it without a look.
    Figure(const std::string& recipe, IModels& models, VisualSet& visuals, int level = 1,
           BuildingSkinEnum skin = {});

    bool IsEmpty() const { return _limbs.empty(); }
    void SetTrigger(const std::string& clip) { _clips.SetTrigger(clip); }
    void SetSpeed(float speed) { _speed = speed; }
    void SetTint(const Color& tint) { _renderer.Tint = tint; }

    // Where a node is at rest, within the figure's object; its own place if there is none.
    QVector3D PlaceOf(const std::string& node) const;
    float GetFloat(const std::string& parameter, float otherwise) const;
    float Height() const { return _height; } // of its top, at rest
    float Width() const { return _width; }   // of its body
    MeshBounds Outline() const;              // of all of it, at rest

protected:
    void Awake() override;
    void Update() override;

private:
    struct Limb {
        std::string Name;
        const ModelNode* Node; // none for the body
        QVector3D Rest;
    };
    void Pose();

    const ModelRecipe& _recipe;
    InstanceRenderer& _renderer; // its instances are the limbs, in this order
    ClipPlayer _clips;
    std::vector<Limb> _limbs;
    const ModelClip* _shownClip = nullptr;
    std::vector<const ModelClip::Movement*> _movements; // of the limbs in that clip, then that of the whole
    float _scale = 1;
    float _height = 0;
    float _width = 0;
    float _speed = 1;
    float _time = 0;
};

} // namespace Palvo
