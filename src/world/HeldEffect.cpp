/*
 * Fetches an effect when it is first played and then keeps it, to play and stop it again. Wishes
 * that come before it arrives are stored and applied by Add; PlayOnce is for an effect whose
 * template is already there.
 */
#include "world/HeldEffect.h"

#include "core/Log.h"
#include "engine/scene/SceneObject.h"
#include "world/ParticleEffect.h"
#include "world/WorldObjects.h"

namespace Palvo {

HeldEffect::HeldEffect(SceneObject& parent, WorldObjects& objects, std::string logName, Request request)
    : _parent(parent), _objects(objects), _logName(std::move(logName)), _request(std::move(request)) {}

void HeldEffect::Play() {
    _isWanted = true;
    if (_effect) return _effect->Play();
    // While a request runs, another Play only renews the wish. The last step of the chain clears
    // the mark after a failure too, as Catch comes before it.
    if (std::exchange(_isRequested, true)) return;
    _request()
        .Then(&_requests, [this](const Ref<const Asset>& asset) { Add(*asset); })
        .Catch(&_requests,
               [this](const std::exception_ptr& error) {
                   _isWanted = false;
                   Log::Exception(error, _logName);
               })
        .Then(&_requests, [this] { _isRequested = false; });
}

void HeldEffect::Add(const Asset& effectTemplate) {
    ParticleEffect& effect = _objects.AddEffect(_parent, effectTemplate);
    effect.Object().SetLocalPosition(_position);
    effect.Object().SetLocalScale(QVector3D(1, 1, 1) * _scale);
    _effect = effect;
    // Stop may have come while the effect was being fetched.
    if (_isWanted) effect.Play();
}

void HeldEffect::Stop() {
    _isWanted = false;
    if (_effect) _effect->Stop();
}

void HeldEffect::Remove() {
    // Also keeps an effect that is still on its way from starting.
    _isWanted = false;
    if (_effect) _effect->Object().Destroy();
}

void HeldEffect::SetPlace(const QVector3D& position) {
    _position = position;
    if (_effect) _effect->Object().SetLocalPosition(position);
}

ParticleEffect& PlayOnce(SceneObject& parent, WorldObjects& objects, const Asset& effectTemplate, float scale) {
    ParticleEffect& effect = objects.AddEffect(parent, effectTemplate);
    effect.Object().SetLocalScale(QVector3D(1, 1, 1) * scale);
    effect.DestroyWhenOver();
    effect.Play();
    return effect;
}

} // namespace Palvo
