#pragma once

#include "core/Owned.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"

#include <QStringList>

namespace Palvo::inline Communication::inline Protobuf {
enum class EmpireInviteTypeEnum : int32_t;
}

namespace Palvo::inline Api::inline Poco {
struct EmpireRecommendationsRetrieve;
struct EmpireSettings;
struct UpdateEmpireArgs;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class ErrorNotices;
class IEmpireService;
class IEmpireServiceEntry;
class ITextProvider;
class Navigator;
class Travel;
struct SetEmpireCityServiceEmpireServiceEntrySignal;

// Steps through a few texts, round and round.
class EmpireCreationArrowFieldViewModel final : public ViewModel {
    Q_OBJECT
    COMPUTED(QString, CurrentEntry)
public:
    void SetEntryValues(QStringList entries); // keeps the place, or takes the nearest
    void SetSelectedIndex(int index);
    int SelectedIndex() const { return _index; }
    const QStringList& EntryValues() const { return _entries; }
    Q_INVOKABLE void LeftArrowClick() { Step(-1); }
    Q_INVOKABLE void RightArrowClick() { Step(1); }

private:
    void Step(int by);

    QStringList _entries;
    int _index = 0;
};

// What an empire is founded with, or changed to.
class EmpireEditDetailsViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(bool, IsInEmpire, false) // it changes an empire
    QUIET_PROPERTY(bool, IsFilled, false)   // what it sends is what it shows
    QUIET_PROPERTY(bool, IsSaving, false)
    QUIET_PROPERTY(QString, InputEmpireName)
    QUIET_PROPERTY(int, FlagID, 1)
    QUIET_PROPERTY(int, CreateButtonRuneCost, 0)
    QUIET_PROPERTY(QString, EmpireRegion)
    Q_PROPERTY(Palvo::EmpireCreationArrowFieldViewModel* ArrowEntryGreatHallLevel READ GreatHall CONSTANT)
    Q_PROPERTY(Palvo::EmpireCreationArrowFieldViewModel* ArrowEntryInviteType READ InviteType CONSTANT)
    Q_PROPERTY(Palvo::EmpireCreationArrowFieldViewModel* ArrowEntryCrownCount READ Crowns CONSTANT)
public:
    struct Needs {
        IEmpireService& Empires;
        SetEmpireCityServiceEmpireServiceEntrySignal& SetCityEmpire;
        ITextProvider& Texts;
        ErrorNotices& Notices;
        Palvo::Navigator& Navigator;
        Palvo::Travel& Travel;
    };
    explicit EmpireEditDetailsViewModel(const Needs& needs);

    Event<const Ref<IEmpireServiceEntry>&> OnSaved; // the empire is as the form says

    // For a change of this empire or, without one, to found another. What is allowed is asked for unless it
    // is known.
    void Setup(const Ref<IEmpireServiceEntry>& empire,
               const Ref<EmpireRecommendationsRetrieve>& recommendations);
    void SetEmpireFlag(uint32_t flagId) { SetFlagID(int(flagId)); }

    int InputGreatHallLevelReq() const;
    int InputCrownsRequired() const;
    EmpireInviteTypeEnum InputEmpireInviteType() const;

    Q_INVOKABLE void OnCreateButtonPressed();
    Q_INVOKABLE void OnEditPressed(); // another flag

    EmpireCreationArrowFieldViewModel* GreatHall() const { return _greatHall.get(); }
    EmpireCreationArrowFieldViewModel* InviteType() const { return _inviteType.get(); }
    EmpireCreationArrowFieldViewModel* Crowns() const { return _crowns.get(); }

private:
    void ShowWhetherItSaves();
    void Fill(const EmpireSettings& settings);
    void Found();
    UpdateEmpireArgs Wanted() const;
    void Save();

    const Needs _needs;
    const Owned<EmpireCreationArrowFieldViewModel> _greatHall =
                                                       MakeOwned<EmpireCreationArrowFieldViewModel>(),
                                                   _inviteType =
                                                       MakeOwned<EmpireCreationArrowFieldViewModel>(),
                                                   _crowns = MakeOwned<EmpireCreationArrowFieldViewModel>();
    Ref<IEmpireServiceEntry> _empire; // or none
    bool _hasFailed = false;          // to save it, as far as the player has heard
    Scope _setup;                     // only the last one fills it
};

} // namespace Palvo
