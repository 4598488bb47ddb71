#include "modules/map/hud/BaseViewButtonViewModel.h"

#include "api/records/map/MapEntity.h"
#include "foundation/contracts/GameState.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/base/BaseInfoOf.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "ui/contracts/ILoadingScreenArt.h"

namespace Palvo {
namespace {

using Alert = AlertTypeEnum;

const std::vector<Alert> news = {Alert::BuildingConstructionComplete,
                                 Alert::NewTroopDiscovered,
                                 Alert::OutpostConstructionComplete,
                                 Alert::OutpostAtMaximumCapacity,
                                 Alert::CitizenAvailable,
                                 Alert::TaxAtMaximumCapacity,
                                 Alert::TreasuryUnlocked,
                                 Alert::LumberYardUnlocked,
                                 Alert::StoneStorageUnlocked,
                                 Alert::HouseUnlocked,
                                 Alert::BarracksUnlocked,
                                 Alert::UniversityUnlocked,
                                 Alert::TrainingGroundUnlocked,
                                 Alert::WallUnlocked,
                                 Alert::TurretUnlocked,
                                 Alert::MortarUnlocked,
                                 Alert::BarrelRocketUnlocked,
                                 Alert::SentryPostUnlocked,
                                 Alert::FirstOutpostBuilt,
                                 Alert::MultiSelectWallsNewFeature,
                                 Alert::LabResearchAvailable,
                                 Alert::LabResearchComplete};

} // namespace

BaseViewButtonViewModel::BaseViewButtonViewModel(
    GameStateSignal& gameStateSignal, BaseInfoSignal& baseInfoSignal,
    const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons,
    ILoadingScreenArt& loadingScreen, IPlayerBaseInfoProvider& playerBaseInfoProvider)
    : _gameStateSignal(gameStateSignal), _baseInfoSignal(baseInfoSignal), _loadingScreen(loadingScreen),
      _playerBaseInfoProvider(playerBaseInfoProvider), _alertIcon(alertIcons.Create(news)) {
    playerBaseInfoProvider.OnBaseCreated.Subscribe(this, [this] { SetBaseButtonActive(true); });
    playerBaseInfoProvider.HasBase().Then(this, [this](bool hasBase) {
        if (hasBase) SetBaseButtonActive(true);
    });
}

void BaseViewButtonViewModel::OnBaseButtonPressed() {
    _alertIcon->SetShowArrow(false);
    _alertIcon->SetParentOverride(false);
    _playerBaseInfoProvider.GetBaseSummary().Then(this, [this](const Ref<MapEntitySummary>& base) {
        _loadingScreen.ShowArt(LoadingScreenArtType::BaseView);
        _baseInfoSignal.Fire(BaseInfoOf(*base, EntryIntentEnum::EnemyBaseView));
        _gameStateSignal.Fire(GameState::BaseView);
    });
}

} // namespace Palvo

#include "moc_BaseViewButtonViewModel.cpp"
