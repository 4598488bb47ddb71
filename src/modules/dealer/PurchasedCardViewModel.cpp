#include "modules/dealer/PurchasedCardViewModel.h"

#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/dealer/CardDealerState.h"
#include "protocol/enumerations/Items.h"
#include "stores/map/ICardDealerProvider.h"
#include "ui/adapters/ValueAdapters.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float untilItCounts = 1; // in seconds
constexpr float untilItGoes = 3.5f;

} // namespace

void PurchasedCardViewModel::Show(const DrawnCard& card) {
    _shown.Renew();
    SetCardType(int(card.Type));
    SetRarity(int(card.Rarity));
    SetIsCardNew(card.IsNew);
    _needs.Texts.GetText("ItemTypeEnum." + std::to_string(int(card.Type)))
        .Then(&_shown, [this](const std::string& name) { SetCardTypeText(QString::fromStdString(name)); })
        .Catch(&_shown, [type = card.Type](const std::exception& error) {
            Log::Exception(error, "Cannot find text for card type: " + ToString(type));
        });
    SetNextLevelCount(card.NextLevelCount);
    SetCurrentCount(std::max(0, card.Count - 1));
    _needs.Timers.Wait(&_shown, untilItCounts).Then(&_shown, [this, count = card.Count] {
        SetCurrentCount(count);
    });
    _needs.Timers.Wait(&_shown, untilItGoes).Then(&_shown, [this] { OnAnimationEnd(); });
}

void PurchasedCardViewModel::OnAnimationEnd() {
    _shown.Renew();
    _needs.Signal.Fire(CardDealerState::CardDealerPostAnimationClear);
}

void PurchasedCardViewModel::SetCurrentCount(const int& count) {
    _valueCurrentCount = count;
    OnPropertyChanged("CurrentCount");
    AnnounceCount();
}

void PurchasedCardViewModel::SetNextLevelCount(const int& count) {
    _valueNextLevelCount = count;
    OnPropertyChanged("NextLevelCount");
    AnnounceCount();
}

void PurchasedCardViewModel::AnnounceCount() {
    for (const char* name :
         {"CurrentOutOfMaxCount", "CurrentOutOfMaxPercent", "ShouldShowCardUpgradeOverlay"})
        OnPropertyChanged(name);
}

float PurchasedCardViewModel::GetCurrentOutOfMaxPercent() const {
    return GetNextLevelCount() == 0 ? 1
                                    : std::min(1.f, float(GetCurrentCount()) / float(GetNextLevelCount()));
}

QString PurchasedCardViewModel::GetCurrentOutOfMaxCount() const {
    const ValueAdapters write;
    const QString count = write.IntToNumberString(GetCurrentCount());
    return GetNextLevelCount() == 0 ? count : count + "/" + write.IntToNumberString(GetNextLevelCount());
}

bool PurchasedCardViewModel::GetShouldShowCardUpgradeOverlay() const {
    return GetNextLevelCount() > 0 && GetCurrentCount() >= GetNextLevelCount();
}

} // namespace Palvo

#include "moc_PurchasedCardViewModel.cpp"
