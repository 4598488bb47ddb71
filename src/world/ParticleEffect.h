#pragma once

#include "engine/scene/Component.h"

#include <QVector3D>

#include <memory>
#include <string>
#include <vector>

namespace Palvo {

class IModels;
class InstanceRenderer;
class VisualSet;
struct Asset;

// How an effect looks. Lengths are in cells of a base, times in seconds. content/models/README.md tells how
// the content writes it.
struct ParticleTemplate {
    std::vector<std::string> Shapes; // models, which the particles take in turn
    int Count = 8;
    bool IsLooping = false;
    float Life = 1;        // of one particle
    float Stagger = 0;     // between the first and the last one
    float Radius = 0;      // of the ring on which they begin
    bool IsFilled = false; // the ring is a disc
    float Height = 0;      // above the ground there
    float Outward = 0;     // their speed away from the middle
    float Upward = 0;      // and up
    float Forward = 0;     // and where its object looks
    float Gravity = 0;
    float Size = 1;
    float Spin = 0;         // degrees a second
    bool IsUpright = false; // looks at the player however its object is turned
    float Aside = 0;        // to the right of the object then, as the player sees it
    float Fading = 0;       // how solid it begins, as smoke does that swells and thins out; 0 for solid ones
    float Bob = 0;          // how far it rises and falls in its place; it neither grows nor flies then

    static ParticleTemplate Read(const Asset& asset);
};

// A few small models that fly and vanish. An effect that does not play costs nothing.
class ParticleEffect final : public Component {
public:
    static constexpr int MostParticles = 30;

    ParticleEffect(ParticleTemplate looks, IModels& models, VisualSet& visuals);

    void Play(); // from the start, unless it plays
    void Stop(); // what flies may finish
    bool IsPlaying() const { return _isPlaying; }
    void SetSpeed(float speed) { _speed = speed; }
    float Duration() const { return _looks.Life + _looks.Stagger; }
    void DestroyWhenOver() { _isDestroyedWhenOver = true; }

protected:
    void Update() override;

private:
    void MakeParticles();
    // The age of a particle as a share of its life; below 0 or above 1 it is not there.
    float AgeOf(int particle) const;
    void Place(int particle, float age, const QQuaternion& upright);

    const ParticleTemplate _looks;
    IModels& _models;
    InstanceRenderer& _renderer; // its instances are the particles
    float _speed = 1;
    float _time = 0;
    float _stoppedAt = 0;
    bool _isPlaying = false;
    bool _isDestroyedWhenOver = false;
};

} // namespace Palvo
