#pragma once

#include "engine/models/ModelRecipe.h"

namespace Palvo {

// Which clip of a model runs, and how far it is. Triggers start clips. One that does not loop gives way to
// the loop before it at its end, or sooner if another loop was asked for: who runs away does not finish the
// blow. Without such a loop its last pose stays.
class ClipPlayer {
public:
    explicit ClipPlayer(const ModelRecipe& recipe) : _recipe(recipe) {}

    // Without a clip of this name nothing changes. A loop that runs already goes on.
    void SetTrigger(const std::string& name) {
        const ModelClip* clip = _recipe.Clips.Find(name);
        if (!clip || (clip->IsLooping && clip == _loop)) return;
        if (clip->IsLooping) {
            _isUrged = _isInBetween && !IsOver();
            _loop = clip;
            if (_isUrged) return;
        }
        Start(clip, !clip->IsLooping);
    }
    void Advance(float seconds) {
        if (!_clip) return;
        _time += seconds / _clip->Seconds;
        if (_time < (_isUrged ? 0.6f : 1)) return;
        if (IsOver())
            _time = 1;
        else if (_isInBetween)
            Start(_loop, false);
        else
            _time -= float(int(_time));
    }

    const ModelClip* Clip() const { return _clip; } // or none
    float Time() const { return _time; }            // the share of it that has passed
    bool IsOver() const { return _isInBetween && !_loop && _time >= 1; }

private:
    void Start(const ModelClip* clip, bool isInBetween) {
        _clip = clip;
        _time = 0;
        _isInBetween = isInBetween;
        _isUrged = false;
    }

    const ModelRecipe& _recipe;
    const ModelClip* _clip = nullptr;
    const ModelClip* _loop = nullptr;
    float _time = 0;
    bool _isInBetween = false;
    bool _isUrged = false;
};

} // namespace Palvo
