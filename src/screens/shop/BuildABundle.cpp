#include "screens/shop/BuildABundle.h"

#include "api/records/shop/Shop.h"
#include "core/Log.h"
#include "foundation/contracts/IDialogService.h"
#include "screens/Navigator.h"
#include "screens/shop/InAppPurchaseValidatingSubViewModel.h"
#include "stores/Lists.h"
#include "stores/shop/IInAppPurchaseProvider.h"
#include "stores/shop/ISpecialOffersProvider.h"
#include "stores/shop/ShopSignals.h"
#include "ui/Texts.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr int SlotCount = 3;

} // namespace

void BuildABundleEntryViewModel::OnBuildNowButtonPressed() { _navigator.Open("BuildABundle"); }

BuildABundlePopupViewModel::BuildABundlePopupViewModel(const Needs& needs) : _needs(needs) {
    SetValidatingSubViewModel(&needs.Counter);
    std::vector<Owned<BundleItemCardEntryViewModel>> places;
    for (size_t i = 0; i < SlotCount; ++i)
        places.push_back(MakeOwned<BundleItemCardEntryViewModel>(0, 0, [this, i] {
            SelectedItems()[i].Take(0, 0);
            FindNextSlot();
        }));
    SelectedItems().Set(std::move(places));
}

void BuildABundlePopupViewModel::OnOpened() {
    SetIsConfirming(false);
    EmptySlots();
    _needs.SpecialOffers.GetAllSpecialOffers()
        .Then(this,
              [this](const std::vector<Ref<PurchasableItem>>& offers) {
                  const auto offer = std::ranges::find_if(offers, [](const Ref<PurchasableItem>& each) {
                      return each->PurchaseId == PurchaseIdEnum::BundleBuilderOne;
                  });
                  if (offer == offers.end()) throw Error("No bundle is for sale");
                  _type = (*offer)->InAppPurchaseType;
                  std::vector<Owned<BundleItemCardEntryViewModel>> choices;
                  for (const auto& [type, count] : (*offer)->SelectableItems)
                      if (count > 0)
                          choices.push_back(MakeOwned<BundleItemCardEntryViewModel>(
                              int(type), count,
                              [this, type = int(type), count = count] { SelectItem(type, count); }));
                  BundleItemCards().Set(std::move(choices));
                  AskForPrice();
              })
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "BuildABundlePopupViewModel.Setup failed to get all special offers");
        });
}

void BuildABundlePopupViewModel::AskForPrice() {
    _needs.Store.GetProduct(_type).Then(
        this,
        [this](const ProductInfo& product) {
            SetPrice(QString::fromStdString(product.LocalizedPriceString));
        },
        [](const std::exception& error) {
            Log::Exception(error, "BuildABundlePopupViewModel.AskForPrice failed to get product info");
        });
}

void BuildABundlePopupViewModel::EmptySlots() {
    for (const Owned<BundleItemCardEntryViewModel>& slot : SelectedItems()) slot->Take(0, 0);
    FindNextSlot();
}

void BuildABundlePopupViewModel::FindNextSlot() {
    const auto slot = std::ranges::find_if(SelectedItems(), [](const auto& each) { return each->IsEmpty(); });
    SetNextBundleItemIndex(int(slot - SelectedItems().begin()) + 1);
}

// The same thing may be chosen again.
void BuildABundlePopupViewModel::SelectItem(int itemType, int count) {
    if (GetNextBundleItemIndex() > SlotCount)
        return ShowRefusal("BuildABundle.CannotSelectOver3", "You can only select up to 3 items. Confirm or "
                                                             "remove an item to pick another!");
    SelectedItems()[size_t(GetNextBundleItemIndex() - 1)].Take(itemType, count);
    FindNextSlot();
}

void BuildABundlePopupViewModel::ShowRefusal(const std::string& key, const std::string& builtIn) {
    GetTextOr(_needs.Texts, this, key, builtIn).Then(this, [this](const std::string& text) {
        _needs.Dialogs.ShowText(text, 2.5f, Color{0.9f, 0.22f, 0.23f, 1}, false, NoticeHeight);
    });
}

void BuildABundlePopupViewModel::OnConfirmButtonPressed() {
    if (GetNextBundleItemIndex() <= SlotCount)
        return ShowRefusal("BuildABundle.Select3", "You need to select three items to make this purchase.");
    SetIsConfirming(true);
    AskForPrice();
}

void BuildABundlePopupViewModel::OnPurchaseButtonPressed() {
    if (_type == InAppPurchaseTypeEnum::None) return;
    _needs.Counter
        .ServeForMoney([this] {
            std::vector<ItemTypeEnum> items;
            for (const Owned<BundleItemCardEntryViewModel>& slot : SelectedItems())
                items.push_back(ItemTypeEnum(slot->GetItemType()));
            _needs.Selected.Fire(items); // which the store takes for the purchase that follows
            return _needs.Store.Purchase(_type);
        })
        .Then(
            this,
            [this, here = _needs.Navigator.Here()] {
                EmptySlots();
                SetIsConfirming(false);
                if (!here.IsLeft()) _needs.Navigator.Back();
            },
            [](const std::exception&) {}); // the player knows, and still has the choice
}

void BuildABundlePopupViewModel::OnInfoButtonPressed() {
    GetTextsOr(
        _needs.Texts, this, {"BuildABundle.InfoButtonTitle", "BuildABundle.InfoButtonDescription"},
        {"Build Your Own Bundle!",
         "Want to customize what you get with your purchase? Pick any items from the list below to build "
         "your own personalized bundle. The options change at every Great Hall level!"})
        .Then(this, [this](const std::vector<std::string>& texts) {
            _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
        });
}

void BuildABundlePopupViewModel::OnExitButtonPressed() {
    if (std::ranges::all_of(SelectedItems(), [](const auto& slot) { return slot->IsEmpty(); }))
        return _needs.Navigator.Back();
    GetTextsOr(_needs.Texts, this, {"BuildABundle.BundleInProgress", "BuildABundle.CloseMenu"},
               {"BUNDLE IN PROGRESS", "Close this menu? You will lose the current bundle."})
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _needs.Dialogs.DisplayAlert(texts[0], texts[1], true, false);
              })
        .Then(this, [this](bool isOver) {
            if (!isOver) return;
            EmptySlots();
            _needs.Navigator.Back();
        });
}

} // namespace Palvo

#include "moc_BuildABundle.cpp"
