#include "modules/map/summon/SummonCutsceneScreen.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/IBannerService.h"
#include "modules/map/summon/SummonBuildingBannerViewModel.h"
#include "modules/map/summon/SummonedBuildingCutsceneController.h"
#include "stores/base/IGreatHallProvider.h"
#include "ui/MainCanvases.h"

namespace Palvo {

void SummonCutsceneScreen::Enter(MappingState) {
    _needs.Banners.SetCanShowBanners(false);
    _needs.Banner.SelectBanner(_type);
    _needs.Main.SetActiveViews({&_needs.Banner});
    _needs.Banner.OnFinished.Subscribe(&_visit, [this] { GoOn(); });
    _needs.Timers.Until(&_visit, [this] { return _needs.Banner.GetIsSeen(); }).Then(&_visit, [this] {
        if (_type != SummonedBuildingType::MovedBase) return Play(0);
        _needs.GreatHall.GetGreatHallLevel()
            .Catch(&_visit, [](const std::exception&) { return 1u; })
            .Then(&_visit, [this](uint32_t level) { Play(level); });
    });
}

void SummonCutsceneScreen::Play(uint32_t greatHallLevel) {
    const bool waitsForPlayer =
        _type == SummonedBuildingType::Outpost || _type == SummonedBuildingType::MovedBase;
    _needs.Scene.LoadCutsceneAsset(_type, greatHallLevel, _needs.Banner.OutpostRarity)
        .Then(&_visit,
              [this, waitsForPlayer] {
                  return _needs.Timers.Until(&_visit, [this, left = waitsForPlayer ? 2.f : 0.f] {
                      return _needs.Scene.SecondsLeft() <= left;
                  });
              })
        .Then(&_visit,
              [this, waitsForPlayer] {
                  if (waitsForPlayer) return _needs.Banner.SetShouldShowEndOfCutsceneButton(true);
                  GoOn();
              })
        .Catch(&_visit, [this](const std::exception& error) {
            Log::Exception(error, "SummonedBuildingCutsceneController.LoadCutsceneAsset");
            GoOn();
        });
}

void SummonCutsceneScreen::GoOn() {
    _needs.Signal.Fire(_type == SummonedBuildingType::Base ? MappingState::TutorialCreateBasePostCutscene
                                                           : MappingState::HideSummonCutscenes);
}

void SummonCutsceneScreen::Exit(MappingState) {
    _visit.Renew();
    _needs.Scene.End();
    _needs.Banner.SetShouldShowEndOfCutsceneButton(false);
    _needs.Banners.SetCanShowBanners(true);
}

} // namespace Palvo
