#include "modules/map/reach/PlayableRadiusRing.h"

#include "core/ITime.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/player/MapPlayer.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/base/IPlayableRadius.h"
#include "stores/inbox/IAlertIconService.h"
#include "world/IModels.h"
#include "world/WorldObjects.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr double scalePerRadius = 0.010422094841;
constexpr double usualRadius = 57.57; // wherever the real one cannot be had
constexpr float growthSeconds = 3;

const auto otherwise = [](const std::exception&) { return usualRadius; };

} // namespace

PlayableRadiusRing::PlayableRadiusRing(MapPlayer& player, IPlayableRadius& playableRadius, ITime& time,
                                       IAlertIconService& alertIconService, WorldObjects& worldObjects,
                                       IModels& models)
    : _player(player), _playableRadius(playableRadius), _time(time), _alertIconService(alertIconService),
      _worldObjects(worldObjects), _models(models),
      _defaultCompassRose(Object().AddChild("DefaultCompassRose", false)),
      _boostedCompassRose(Object().AddChild("BoostedCompassRose", false)) {
    playableRadius.OnPlayableRadiusUpdated.Subscribe(this, &PlayableRadiusRing::GetPlayableRadius);
}

void PlayableRadiusRing::Start() {
    _models.Load().Then(this, [this] {
        for (SceneObject* rose : {&_defaultCompassRose, &_boostedCompassRose})
            _worldObjects.AddModel(*rose, rose->Name());
    });
    GetPlayableRadius();
}

void PlayableRadiusRing::LateUpdate() { Object().SetPosition(_player.Place()); }

void PlayableRadiusRing::GetPlayableRadius() {
    _playableRadius.IsBoosted()
        .Then(this,
              [this](bool isBoosted) {
                  _isBoosted = isBoosted;
                  return _playableRadius.GetPlayableRadiusAvailable();
              })
        .Catch(this, [](const std::exception&) { return true; })
        .Then(this,
              [this](bool isAvailable) {
                  return isAvailable ? _alertIconService.CheckActiveAlertIcons(
                                           {AlertTypeEnum::PlayableRadiusIncrease})
                                     : Promise<int32_t>::Resolved(0);
              })
        .Catch(this, [](const std::exception&) { return 0; })
        .Then(this,
              [this](int32_t unseenIncreases) {
                  return unseenIncreases > 0 ? _playableRadius.GetPreviousPlayableRadius()
                                             : _playableRadius.GetPresentRadius();
              })
        .Catch(this, otherwise)
        .Then(this, [this](double radius) {
            const auto scale = float(radius * scalePerRadius);
            ShowRose().SetLocalScale({scale, scale, scale});
        });
}

SceneObject& PlayableRadiusRing::ShowRose() {
    _defaultCompassRose.SetActive(!_isBoosted);
    _boostedCompassRose.SetActive(_isBoosted);
    return _isBoosted ? _boostedCompassRose : _defaultCompassRose;
}

Promise<> PlayableRadiusRing::AnimatePlayerRadiusToNewSize() {
    return _playableRadius.IsBoosted()
        .Then(this,
              [this](bool isBoosted) {
                  _isBoosted = isBoosted;
                  return _playableRadius.GetPlayableRadius();
              })
        .Catch(this, otherwise)
        .Then(this, [this](double radius) {
            return Run(AnimatePlayerRadius(ShowRose(), float(radius * scalePerRadius)));
        });
}

Routine PlayableRadiusRing::AnimatePlayerRadius(SceneObject& compassRose, float newSize) {
    const QVector3D start = compassRose.LocalScale(), end(newSize, newSize, newSize);
    for (float elapsed = 0; elapsed < growthSeconds; elapsed += _time.DeltaTime()) {
        compassRose.SetLocalScale(start + (end - start) * (elapsed / growthSeconds));
        co_await NextFrame{};
    }
    compassRose.SetLocalScale(end);
}

} // namespace Palvo
