#include "foundation/contracts/ApiExceptions.h"

namespace Palvo {

bool IsForTooLittle(ErrorTypeEnum refusal) {
    switch (refusal) {
        using enum ErrorTypeEnum;
    case InsufficientCardCountForTroopUpgradeException:
    case InsufficientResoucesForTileBuildingConstructionException:
    case InsufficientResoucesForLotBuildingConstructionException:
    case InsufficientRunesException:
    case InsufficientResoucesForTroopTrainingException:
    case InsufficientResoucesForTroopUpgradingException:
    case InsufficientResoucesForMatchMakingException:
    case InsufficientResourcesForCardDrawException:
    case InsufficientResourcesForBaseSkinException:
    case InsufficientResourcesForNameChangeException:
    case InsufficientRunesForConsumablePurchaseException:
    case InsufficientResourcesToExchangeException:
    case InsufficientResourcesForShopItemPurchaseException:
    case InsufficientRunesForMissingResourcesPurchaseException:
    case InsufficientItemCountsForDonationException:
    case InsufficientResourcesForBuildingActivationException:
    case InsufficientMaterialsForBuildingException:
    case InsufficientTokensForDonationException:
    case CreatingEmpireWithInsufficientResourcesException:
    case DonatingToEmpireEventWithInsufficientResourcesException:
    case DonatingToEmpireEventWithInsufficientItemsException:
    case InsufficientResourcesForSingleUseItemPurchaseException:
    case PurchasingAvatarSkinWithInsufficientItemsException:
    case EditingEmpireWithInsufficientResourcesException:
    case InsufficientMaterialsToCraftInventoryItemException:
    case DonatingToImperialBuildingWithInsufficientFundsException:
    case CapturingVillageWithInsufficientFunds:
    case StartingResearchWithInsufficientFundsException:
    case EnablingSpecialDefenseWithInsufficientFundsException:
    case UpdatingBaseLocationWithInsufficientFundsException:
    case InsufficientFundsToUnlockPetException:
    case InsufficientFundsToRechargePetException:
    case InsufficientFundsForFeedingPetException:
    case InsufficientFundsToUpgradePetException:
    case PurchasingFromOutlawWithInsufficientFundsException:
    case SummonTroopDonationWithInsufficientFundsException:
        return true;
    default:
        return false;
    }
}

} // namespace Palvo
