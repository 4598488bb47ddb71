#pragma once

#include "engine/models/ClipPlayer.h"
#include "engine/scene/Component.h"

#include <QVector3D>

#include <set>
#include <string>
#include <vector>

namespace Palvo {

// Moves, shows and hides the nodes of a model as its recipe says, which may depend on flags of the model.
// What stands still costs nothing.
class ModelAnimator final : public Component {
public:
    // The scale is that of the recipe's lengths.
    ModelAnimator(const ModelRecipe& recipe, float scale);

    void SetBool(const std::string& flag, bool isSet);
    bool GetBool(const std::string& flag) const { return _flags.contains(flag); }
    float GetFloat(const std::string& parameter, float otherwise) const;

    // Starts a clip of the recipe, which runs at the speed and ends by itself.
    void SetTrigger(const std::string& clip);
    void SetSpeed(float speed) { _speed = speed; }
    float Speed() const { return _speed; }

    // While it does not play, everything rests in its place.
    bool IsPlaying() const { return _isPlaying; }
    void SetPlaying(bool isPlaying);

protected:
    void Awake() override { Apply(); }
    void Update() override;

private:
    struct Moving {
        SceneObject* Object;
        const ModelNode* Node;           // none if it rests but for the clip
        const ModelClip::Movement* Clip; // or none
        QVector3D Rest;
    };
    void Apply();
    bool IsMet(const std::string& condition) const;
    void Pose(const Moving& moving) const;

    const ModelRecipe& _recipe;
    const float _scale;
    std::set<std::string> _flags;
    bool _isPlaying = true;
    float _speed = 1;
    float _time = 0;
    ClipPlayer _clips;
    std::vector<Moving> _moving;
};

} // namespace Palvo
