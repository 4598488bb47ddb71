#include "modules/base/screens/skins/PreviewSkinViewModel.h"

#include "foundation/contracts/IDialogService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/ISkinPreviewService.h"
#include "screens/Navigator.h"
#include "ui/Texts.h"

namespace Palvo {
namespace {

std::string TitleOf(BuildingSkinEnum skin) {
    switch (skin) {
    case BuildingSkinEnum::Default:
        return "Veyra Skin";
    case BuildingSkinEnum::Alpha:
        return "Desert Skin";
    case BuildingSkinEnum::SkyIsland:
        return "Sky Island Skin";
    default:
        return ToString(skin) + " Skin";
    }
}

} // namespace

PreviewSkinViewModel::PreviewSkinViewModel(const Needs& needs) : _needs(needs) {
    needs.Preview.OnSkinToPreviewChanged.Subscribe(this, &PreviewSkinViewModel::SetBuildingSkin);
    SetBuildingSkin(needs.Preview.SkinToPreview());
}

void PreviewSkinViewModel::SetBuildingSkin(BuildingSkinEnum skin) {
    _asking.Renew();
    GetTextOr(_needs.Texts, &_asking, ToString(skin) + ".skin", TitleOf(skin))
        .Then(&_asking, [this](const std::string& title) { SetSkinTitle(QString::fromStdString(title)); });
}

// Nothing is collected from a base that is only tried on.
void PreviewSkinViewModel::OnOpened() { _needs.ToggleBubbles.Fire(true); }
void PreviewSkinViewModel::OnClosed() { _needs.ToggleBubbles.Fire(false); }

void PreviewSkinViewModel::OnPurchaseButtonPressed() {
    if (IsFromShop()) return Leave(true);
    GetTextsOr(_needs.Texts, this, {"PreviewSkin.Shop.Title", "PreviewSkin.Shop.Message"},
               {"Do you like it?", "Skins come with some of the shop's offers. Have a look?"})
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _needs.Dialogs.DisplayAlert(texts[0], texts[1], true, false);
              })
        .Then(this, [this](bool isWanted) {
            if (isWanted) Leave(true);
        });
}

void PreviewSkinViewModel::OnBackButtonPressed() { Leave(false); }

bool PreviewSkinViewModel::IsFromShop() const {
    return _needs.Preview.StopPreviewIntent() == SetSkinPreviewStopPreviewIntent::BaseViewShop;
}

void PreviewSkinViewModel::Leave(bool toShop) {
    if (toShop) _needs.Preview.SetStopPreviewIntent(SetSkinPreviewStopPreviewIntent::BaseViewShop);
    _needs.Preview.StopPreviewing()
        .Catch(this, [](const std::exception&) {})
        .Then(this, [this, isFromShop = IsFromShop()] {
            if (_needs.Preview.IsPreviewing()) return; // it still begins
            if (!isFromShop || _needs.StateSignal.CurrentState() != BaseViewState::PreviewSkin) return;
            // From the shop the player goes back to the base, not to a skin that is off.
            _needs.Navigator.ReturnTo("InAppPurchaseShop");
        });
}

} // namespace Palvo

#include "moc_PreviewSkinViewModel.cpp"
