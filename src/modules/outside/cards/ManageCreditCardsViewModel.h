#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct LumoraCard;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IDialogService;
class ILumoraProvider;
class Navigator;

// A card that the player has linked.
class LumoraCardViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, CardType) // a LumoraCardTypeEnum
    PROPERTY(QString, CreatedAt)
    PROPERTY(QString, Id)
    PROPERTY(QString, LastFourDigits)
public:
    LumoraCardViewModel(const LumoraCard& card, ILumoraProvider& lumoraProvider,
                        IDialogService& dialogService);
    Q_INVOKABLE void OnDeleteCardButtonPressed();

private:
    ILumoraProvider& _lumoraProvider;
    IDialogService& _dialogService;
};

class ManageCreditCardsViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(LumoraCardViewModel, ConnectedCards)
    QUIET_PROPERTY(QString, Notice) // the text that stands in the place of cards, by its key
public:
    ManageCreditCardsViewModel(ILumoraProvider& lumoraProvider, IDialogService& dialogService,
                               Navigator& navigator);

    void OnOpened();
    Q_INVOKABLE void OnAddCardButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void Show(const std::vector<Ref<LumoraCard>>& cards);

    ILumoraProvider& _lumoraProvider;
    IDialogService& _dialogService;
    Navigator& _navigator;
    std::vector<Ref<LumoraCard>> _cards;
};

} // namespace Palvo
