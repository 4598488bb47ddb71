#pragma once

#include "engine/scene/SceneRef.h"
#include "foundation/contracts/IVfxProvider.h"

#include <QVector3D>

#include <functional>
#include <string>

namespace Palvo {

class ParticleEffect;
class SceneObject;
class WorldObjects;

// An effect that belongs to an object: it is fetched when it first plays, and kept.
class HeldEffect final {
public:
    using Request = std::function<IVfxProvider::Vfx()>;
    // A failed request is logged under the name, and made again the next time.
    HeldEffect(SceneObject& parent, WorldObjects& objects, std::string logName, Request request);

    void Play();
    void Stop();   // also before it has arrived
    void Remove(); // at once, where the parent outlives this
    bool IsPlaying() const { return _isWanted; }

    void SetPlace(const QVector3D& position); // below the parent
    void SetScale(float scale) { _scale = scale; }

private:
    void Add(const Asset& effectTemplate);

    SceneObject& _parent;
    WorldObjects& _objects;
    const std::string _logName;
    const Request _request;
    QVector3D _position;
    float _scale = 1;
    bool _isWanted = false;
    bool _isRequested = false;
    SceneRef<ParticleEffect> _effect;
    Scope _requests;
};

// Plays an effect once; it goes by itself.
ParticleEffect& PlayOnce(SceneObject& parent, WorldObjects& objects, const Asset& effectTemplate,
                         float scale);

} // namespace Palvo
