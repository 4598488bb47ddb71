#pragma once

#include "core/Container.h"
#include "engine/views/ViewModel.h"
#include "stores/base/VisitBaseSetupSignal.h"

namespace Palvo::Api::Poco {
enum class EntryIntentEnum : int32_t;
}

namespace Palvo {

using namespace Api::Poco;

class BaseViewStateSignal;
class GameStateSignal;
class IArmyProvider;
class IDialogService;
class ILoadingScreenArt;
class IPlayerBaseInfoProvider;
class ITextProvider;
class Navigator;
class WayToStrongholdWar;
enum class EmpireCityEntryIntentEnum : int32_t;
enum class MapEntryIntentEnum : int32_t;
enum class StrongholdWarEntryIntent : int32_t;
struct BaseInfoSignal;
struct EmpireCityEntryIntentSignal;
struct MapEntryIntentSignal;

// Whose base the player visits, and the way back to where the visit began.
class VisitBaseViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Username)
    PROPERTY(int, AvatarID, 0)
    QUIET_PROPERTY(bool, IsOwned, false) // by a player who has a profile
    QUIET_PROPERTY(bool, CanAttack, false)
public:
    struct Needs {
        VisitBaseSetupSignal& Setup;
        MapEntryIntentSignal& MapEntry;
        EmpireCityEntryIntentSignal& CityEntry;
        WayToStrongholdWar& War;
        GameStateSignal& GameState;
        BaseInfoSignal& BaseInfo;
        BaseViewStateSignal& States;
        ILoadingScreenArt& LoadingScreen;
        IPlayerBaseInfoProvider& OwnBase;
        IArmyProvider& Army;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        Palvo::Navigator& Navigator;
    };
    explicit VisitBaseViewModel(const Needs& needs);

    Q_INVOKABLE void OnViewProfileButtonPressed();
    Q_INVOKABLE void OnAttackButtonPressed();
    Q_INVOKABLE void OnBackButtonPressed();

private:
    void GoToMap(MapEntryIntentEnum screen);
    void GoToOwnBase(EntryIntentEnum screen);
    void GoToCity(EmpireCityEntryIntentEnum screen);
    void GoToWar(StrongholdWarEntryIntent screen);

    const Needs _needs;
    VisitBaseExitIntent _exitIntent{};
};

} // namespace Palvo
