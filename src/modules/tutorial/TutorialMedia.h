#pragma once

#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Ref.h"

#include <optional>

namespace Palvo {

class IAssetBundleProvider;
class ISoundService;
class IUserInterfaceSpriteSheetProvider;
class PromiseTimerRunner;
class TutorialViewModel;
struct AudioClip;
struct TutorialImage;
struct TutorialSound;

// Shows the pictures of a tutorial, and plays its sounds. What cannot be had is left out.
class TutorialMedia final : private Owner {
public:
    TutorialMedia(TutorialViewModel& overlay, IAssetBundleProvider& bundles,
                  IUserInterfaceSpriteSheetProvider& sheets, ISoundService& sounds,
                  PromiseTimerRunner& timers)
        : _overlay(overlay), _bundles(bundles), _sheets(sheets), _sounds(sounds), _timers(timers) {}

    // False if there is no picture to show.
    bool ShowBackground(const std::optional<TutorialImage>& image);
    // No picture that is still on its way comes now.
    void Hide();
    void HideAll(); // and is forgotten
    void PlayMusic(const std::optional<TutorialSound>& sound);
    void PlayEffect(const std::optional<TutorialSound>& sound);

private:
    void Show(const std::string& picture);
    Promise<Ref<AudioClip>> Load(const TutorialSound& sound);

    TutorialViewModel& _overlay;
    IAssetBundleProvider& _bundles;
    IUserInterfaceSpriteSheetProvider& _sheets;
    ISoundService& _sounds;
    PromiseTimerRunner& _timers;
    Scope _picture;
};

} // namespace Palvo
