#include "modules/dealer/BuyCardViewModel.h"

#include "api/records/inventory/ItemTypes.h"
#include "api/records/map/MapBuildings.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/TimeExtensions.h"
#include "foundation/contracts/ClientExceptions.h"
#include "modules/dealer/CardDealerState.h"
#include "modules/dealer/DealerGreeting.h"
#include "modules/dealer/PurchasedCardViewModel.h"
#include "modules/dealer/TutorialCardDealerProvider.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "screens/army/NewUnitDiscoveredViewModel.h"
#include "stores/Lists.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

using State = CardDealerState;

// In seconds.
constexpr float untilUnlocked = 2;  // after an answer
constexpr float untilIndicated = 3; // that the server takes its time
constexpr float turn = 0.45f;       // of a card
constexpr float restAfterTurns = 0.9f;

float SuspenseOf(ItemRarityTypeEnum rarity) {
    switch (rarity) {
    case ItemRarityTypeEnum::Rare:
        return 0.6f;
    case ItemRarityTypeEnum::Epic:
        return 1.1f;
    case ItemRarityTypeEnum::Legendary:
        return 1.8f;
    default:
        return 0;
    }
}

int PriceOf(const CardPack& pack) {
    return pack.ResourceCost.empty() ? 0 : pack.ResourceCost[0].ResourceValue;
}

} // namespace

void DrawnCardViewModel::Show(const DrawnCard& card) {
    SetCardType(int(card.Type));
    SetRarity(int(card.Rarity));
    SetIsNew(card.IsNew);
    SetIsUpgradable(!card.IsNew && card.IsUpgradable());
    SetSuspense(SuspenseOf(card.Rarity));
}

BuyCardViewModel::BuyCardViewModel(const Needs& needs, ICardDealerProvider& dealer, bool isForTutorial)
    : _needs(needs), _dealer(dealer), _isForTutorial(isForTutorial),
      _worldIcon(needs.AlertIcons.Create({AlertTypeEnum::LandClaimUnlocked, AlertTypeEnum::EmpireChatUpdated,
                                          AlertTypeEnum::EventsListUpdated})) {
    needs.Inventory.OnResourceItemsChanged.Subscribe(this, &BuyCardViewModel::CountGold);
    dealer.Draws.Show(this, [this](bool isUnderWay) { SetIsDrawing(isUnderWay); });
    dealer.OnPricesChanged.Subscribe(this, [this](const Ref<CardDealerPurchase>& prices) {
        SetPrices(prices->AvailableCardPacks);
        if (prices->NextReset > DateTime()) _nextFreeCardTime = prices->NextReset;
    });
}

TutorialBuyCardViewModel::TutorialBuyCardViewModel(const Needs& needs, TutorialCardDealerProvider& dealer)
    : BuyCardViewModel(needs, dealer, true) {}

// Prices

void BuyCardViewModel::Setup(const CardDealerRetrieve& dealer) {
    _isVisited = true;
    _expiresAt = dealer.BuildingExpiresAt.value_or(DateTime());
    SetIsSummonedCardDealer(dealer.BuildingExpiresAt.has_value());
    SetPrices(dealer.AvailableCardPacks);
    _nextFreeCardTime = dealer.NextReset;
    const auto [key, builtIn] =
        GetIsSummonedCardDealer()
            ? std::pair("UI.BuyCardViewModel.NextDrawTimerText.Expires", "Expires in: ")
            : std::pair("UI.BuyCardViewModel.NextDrawTimerText.Free", "Next free card in: ");
    GetTextOr(_needs.Texts, this, key, builtIn).Then(this, [this](const std::string& text) {
        SetNextDrawTimerText(QString::fromStdString(text));
    });
    _needs.Inventory.GetResourceItems().Then(
        this, [this](const std::vector<Resource>& resources) { CountGold(resources); },
        [](const std::exception&) {}); // the next change tells
}

// What the server leaves out stays as it is.
void BuyCardViewModel::SetPrices(const OrderedMap<uint32_t, CardPack>& packs) {
    if (const CardPack* one = packs.Find(uint32_t(CardDrawTypeEnum::SingleDrawDefault)))
        SetCardPrice(PriceOf(*one));
    const CardPack* five = packs.Find(uint32_t(CardDrawTypeEnum::MultiDrawDefault));
    if (!five) return;
    SetCardPackPrice(PriceOf(*five));
    _needs.GreatHall.GetGreatHallLevel().Then(
        this,
        [this, needed = five->GHLevelRequired](uint32_t level) { SetMultiDrawButtonGrayed(level < needed); },
        [](const std::exception&) {});
}

void BuyCardViewModel::SetCardPrice(const int& price) {
    _valueCardPrice = price;
    OnPropertyChanged("CardPrice");
    SetCanAffordCardCost(_gold >= price);
}

void BuyCardViewModel::SetCardPackPrice(const int& price) {
    _valueCardPackPrice = price;
    OnPropertyChanged("CardPackPrice");
    SetCanAffordCardPackCost(_gold >= price);
}

void BuyCardViewModel::CountGold(const std::vector<Resource>& resources) {
    const Resource* gold = FindBy(resources, &Resource::ResourceType, ResourceItemTypeEnum::Gold);
    _gold = gold ? gold->ResourceValue : 0;
    SetCanAffordCardCost(_gold >= GetCardPrice());
    SetCanAffordCardPackCost(_gold >= GetCardPackPrice());
}

bool BuyCardViewModel::IsFreeCardDue() const {
    return _isForTutorial || (_nextFreeCardTime > DateTime() && _nextFreeCardTime <= PalvoTime::UtcNow());
}

void BuyCardViewModel::Tick() {
    if (!_isVisited) return;
    if (GetCardPrice() != 0 && IsFreeCardDue()) SetCardPrice(0);
    const DateTime end = GetIsSummonedCardDealer() ? _expiresAt : _nextFreeCardTime;
    SetCountdownText(end > PalvoTime::UtcNow() && end != DateTime::MaxValue()
                         ? QString::fromStdString(DateTimeExtensions::ToCountdownText(end))
                         : QString());
}

// A draw

void BuyCardViewModel::OnDrawCardButtonClicked() {
    Draw(1, GetCardPrice(), IsFreeCardDue(), &ICardDealerProvider::BuyCard);
}

void BuyCardViewModel::OnDrawMultiCardButtonPressed() {
    if (GetMultiDrawButtonGrayed())
        return _needs.Notices.Show("UI.BuyCardViewModel.MultiCardNotAvailable",
                                   "Unlock this feature at Great Hall 4!");
    Draw(5, GetCardPackPrice(), false, &ICardDealerProvider::BuyMultiCard);
}

void BuyCardViewModel::Draw(size_t count, int price, bool isFree,
                            Promise<CardDraw> (ICardDealerProvider::*buy)()) {
    if (!GetCanClickEitherButton()) return;
    SetCanClickEitherButton(false);
    _needs.Greeting.Dismiss();
    const bool isDealt = isFree || _gold >= price; // as far as is known: the cards need not wait
    if (isDealt) Deal(count);
    const auto ask =
        isFree ? Promise<bool>::Resolved(true)
               : _needs.Inventory.CanAfford(std::vector{Resource{ResourceItemTypeEnum::Gold, price}});
    const Promise<CardDraw> draw = ask.Then(&_draw, [=, this](bool canAfford) {
        if (!canAfford) throw UserCanceledException();
        if (!isDealt) Deal(count);
        return (_dealer.*buy)();
    });
    _needs.Navigator.KeepForPrize(draw);
    draw.Then(
        &_draw, [this](const CardDraw& drawn) { OnDrawn(drawn); },
        [this](const std::exception_ptr&) { PutAway(); });
    draw.Catch(this,
               [this](const UserCanceledException&) {
                   _needs.Notices.Show("UI.BuyCardViewModel.CannotAfford", "You cannot afford this");
                   return CardDraw();
               })
        .Catch(this,
               [this](const std::exception& error) {
                   Log::Exception(error, "BuyCardViewModel.Draw()");
                   _needs.Notices.ShowFailure(std::current_exception(), "UI.BuyCardViewModel.BuyCardFailure",
                                              "Cannot draw a card at the moment. Try again later");
               })
        .Catch(this, [](const StillUnderWayException&) {});
}

// Face down: nobody knows yet what they are.
void BuyCardViewModel::Deal(size_t count) {
    _turning.Renew();
    _drawn.clear();
    _turned = 0;
    SetIsMenuShown(false);
    Cards().Clear();
    Cards().Resize(count, [] { return MakeOwned<DrawnCardViewModel>(); });
    _needs.Timers.Wait(&_draw, untilIndicated).Then(&_draw, [this] { SetIsWaitingIndicatorActive(true); });
}

void BuyCardViewModel::PutAway() {
    _draw.Renew();
    ShowMenu();
    SetCanClickEitherButton(true);
}

void BuyCardViewModel::OnDrawn(const CardDraw& draw) {
    _draw.Renew();
    SetIsWaitingIndicatorActive(false);
    _needs.Timers.Wait(&_lock, untilUnlocked).Then(&_lock, [this] { SetCanClickEitherButton(true); });
    if (!IsHere()) return ShowMenu();
    if (!_isForTutorial) _needs.Signal.Fire(State::PurchasedCard);
    if (draw.size() == 1 && draw[0].IsNew) {
        // Behind the page of the new unit, which takes longer.
        _needs.Timers.Wait(&_turning, untilUnlocked).Then(&_turning, [this] { ShowMenu(); });
        return _needs.NewUnit.Activate(draw[0].Type);
    }
    _drawn = draw;
    Cards().Resize(_drawn.size(), [] { return MakeOwned<DrawnCardViewModel>(); });
    for (size_t i = 0; i < _drawn.size(); ++i) Cards()[i].Show(_drawn[i]);
    TurnNext();
}

void BuyCardViewModel::TurnNext() {
    if (_turned == _drawn.size()) {
        _needs.Timers.Wait(&_turning, restAfterTurns).Then(&_turning, [this] { OnAllTurned(); });
        return;
    }
    DrawnCardViewModel& card = Cards()[_turned++];
    card.SetIsItsTurn(true);
    _needs.Timers.Wait(&_turning, card.GetSuspense() + turn).Then(&_turning, [this] { TurnNext(); });
}

void BuyCardViewModel::OnCardsTapped() {
    if (GetIsMenuShown()) return ShowMenu();
    if (_turned == _drawn.size()) return;
    _turning.Renew();
    for (; _turned < _drawn.size(); ++_turned) {
        Cards()[_turned].SetSuspense(0);
        Cards()[_turned].SetIsItsTurn(true);
    }
    TurnNext();
}

void BuyCardViewModel::OnAllTurned() {
    if (_drawn.size() > 1) return SetIsMenuShown(true); // they stay until the next ones
    const DrawnCard card = _drawn[0];
    if (!IsHere()) return ShowMenu();
    _needs.PurchasedCard.Show(card);
    _needs.Signal.Fire(State::CardDealerPostAnimation);
}

bool BuyCardViewModel::IsHere() const {
    const State now = _needs.Signal.CurrentState();
    return _isForTutorial || now == State::BuyCard || now == State::PurchasedCard ||
           now == State::CardDealerPostAnimation || now == State::CardDealerPostAnimationClear;
}

void BuyCardViewModel::ShowMenu() {
    _turning.Renew();
    _drawn.clear();
    _turned = 0;
    Cards().Clear();
    SetIsWaitingIndicatorActive(false);
    SetIsMenuShown(true);
}

// Whatever has been paid for comes into the inventory all the same.
void BuyCardViewModel::Leave() {
    _isVisited = false;
    _draw.Renew();
    _lock.Renew();
    ShowMenu();
    SetCanClickEitherButton(true);
}

void BuyCardViewModel::OnMappingButtonClicked() {
    if (_isForTutorial) return _needs.Notices.Show("UI.BuyCardViewModel.DrawCard", "Please draw a card.");
    if (GetCanClickEitherButton()) _needs.Travel.ToMap();
}

} // namespace Palvo

#include "moc_BuyCardViewModel.cpp"
