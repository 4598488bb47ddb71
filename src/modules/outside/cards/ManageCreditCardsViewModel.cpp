#include "modules/outside/cards/ManageCreditCardsViewModel.h"

#include "api/records/shop/Lumora.h"
#include "foundation/contracts/IDialogService.h"
#include "screens/Navigator.h"
#include "stores/shop/ILumoraProvider.h"
#include "ui/ShortDate.h"

namespace Palvo {

LumoraCardViewModel::LumoraCardViewModel(const LumoraCard& card, ILumoraProvider& lumoraProvider,
                                         IDialogService& dialogService)
    : _lumoraProvider(lumoraProvider), _dialogService(dialogService) {
    SetCardType(QString::fromStdString(ToString(card.CardType)));
    SetCreatedAt(ShortDate(card.CreatedAt));
    SetId(QString::fromStdString(card.Id));
    SetLastFourDigits(QString::fromStdString(card.LastFourDigits));
}

void LumoraCardViewModel::OnDeleteCardButtonPressed() {
    _dialogService
        .DisplayAlert("Delete Credit Card", "Are you sure you want to Delete this Card?", true, false)
        .Then(this, [this](bool isConfirmed) {
            if (isConfirmed) _lumoraProvider.DeleteCard(GetId().toStdString());
        });
}

ManageCreditCardsViewModel::ManageCreditCardsViewModel(ILumoraProvider& lumoraProvider,
                                                       IDialogService& dialogService, Navigator& navigator)
    : _lumoraProvider(lumoraProvider), _dialogService(dialogService), _navigator(navigator) {
    lumoraProvider.OnDeleteCreditCard.Subscribe(this, [this](const std::string& cardId) {
        std::vector<Ref<LumoraCard>> left = _cards;
        std::erase_if(left, [&](const Ref<LumoraCard>& card) { return card->Id == cardId; });
        Show(left);
    });
}

void ManageCreditCardsViewModel::OnOpened() {
    SetNotice("");
    _lumoraProvider.GetConnectedCards().Then(
        this, [this](const auto& cards) { Show(cards); },
        [this](const std::exception_ptr&) { SetNotice(_cards.empty() ? "CreditCards.Failed" : ""); });
}

void ManageCreditCardsViewModel::Show(const std::vector<Ref<LumoraCard>>& cards) {
    _cards = cards;
    OwnedRows<LumoraCardViewModel>::List rows;
    for (const Ref<LumoraCard>& card : _cards)
        rows.push_back(MakeOwned<LumoraCardViewModel>(*card, _lumoraProvider, _dialogService));
    ConnectedCards().Set(std::move(rows));
    SetNotice(cards.empty() ? "CreditCards.None" : "");
}

void ManageCreditCardsViewModel::OnAddCardButtonPressed() { _navigator.Open("AddLumoraCard"); }
void ManageCreditCardsViewModel::OnExitButtonPressed() { _navigator.Back(); }

} // namespace Palvo

#include "moc_ManageCreditCardsViewModel.cpp"
