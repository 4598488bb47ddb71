#include "modules/tutorial/TutorialMedia.h"

#include "bundles/Bundle.h"
#include "core/PromiseTimer.h"
#include "engine/sound/VorbisStream.h"
#include "foundation/content/AssetBundleExtensions.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "foundation/contracts/SpriteProviders.h"
#include "modules/tutorial/TutorialViewModel.h"
#include "modules/tutorial/flows/TutorialStage.h"
#include "ui/contracts/ISoundService.h"
#include "ui/services/BundleSprite.h"

#include <algorithm>

namespace Palvo {
namespace {

// "#fff", or with the alpha that the picture does not have. Nothing for what is no colour.
std::string OpaqueColor(const std::string& code) {
    const size_t digits = code.size() - 1;
    const bool isShort = digits == 3 || digits == 4, isLong = digits == 6 || digits == 8;
    const auto isHex = [](char c) { return std::isxdigit(uint8_t(c)); };
    if ((!isShort && !isLong) || !std::all_of(code.begin() + 1, code.end(), isHex)) return "";
    return code.substr(0, isShort ? 4 : 7);
}

} // namespace

bool TutorialMedia::ShowBackground(const std::optional<TutorialImage>& image) {
    if (!image || image->ImageName.empty()) return false;
    _picture.Renew();
    if (image->ImageName[0] == '#') {
        if (const std::string color = OpaqueColor(image->ImageName); !color.empty()) Show(color);
    } else if (image->AssetBundleToUse == AssetBundleType::Tutorial) {
        _bundles.Tutorial()
            .Then(&_picture,
                  [this, name = image->ImageName](const Ref<const Bundle>& bundle) {
                      const Asset* picture = bundle->Find(AssetType::Sprite, name);
                      Show(picture ? SpriteOf(*picture).Source : "");
                  })
            .Catch(&_picture, [](const std::exception&) {});
    } else if (image->AssetBundleToUse == AssetBundleType::UI) {
        _sheets.GetSprite(image->ImageName)
            .Then(&_picture, [this](const Sprite& picture) { Show(picture.Source); })
            .Catch(&_picture, [](const std::exception&) {});
    }
    return true;
}

void TutorialMedia::Show(const std::string& picture) {
    _overlay.SetBackgroundImage(QString::fromStdString(picture));
    _overlay.SetIsActive(true);
}

void TutorialMedia::Hide() {
    _picture.Renew();
    _overlay.SetIsActive(false);
}

void TutorialMedia::HideAll() {
    Hide();
    _overlay.SetCenterText("");
    _overlay.SetBackgroundImage("");
}

Promise<Ref<AudioClip>> TutorialMedia::Load(const TutorialSound& sound) {
    const bool isOfTutorial = sound.AssetBundleToUse == AssetBundleType::Tutorial;
    return (isOfTutorial ? _bundles.Tutorial() : _bundles.Sounds())
        .Then(this, [this, sound](const Ref<const Bundle>& bundle) {
            const Ref<const Asset> asset =
                AssetBundleExtensions::FetchAsset(bundle, AssetType::Sound, sound.SoundName);
            const Ref<AudioClip> clip =
                ReadClip(sound.SoundName, Ref<const std::string>(asset, &asset->Data));
            return _timers.Wait(this, sound.Delay).Then(this, [clip] { return clip; });
        });
}

void TutorialMedia::PlayMusic(const std::optional<TutorialSound>& sound) {
    if (!sound || sound->SoundName.empty()) return;
    Load(*sound)
        .Then(this, [this, start = sound->StartingPoint](
                        const Ref<AudioClip>& clip) { return _sounds.SetMusic(clip, start, 0.5f, false); })
        .Catch(this, [](const std::exception&) {}); // there is none, or another one was asked for
}

void TutorialMedia::PlayEffect(const std::optional<TutorialSound>& sound) {
    if (!sound || sound->SoundName.empty()) return;
    Load(*sound)
        .Then(this, [this, start = sound->StartingPoint](
                        const Ref<AudioClip>& clip) { _sounds.PlayEffect(clip, 0, start); })
        .Catch(this, [](const std::exception&) {});
}

} // namespace Palvo
