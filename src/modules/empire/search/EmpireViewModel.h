#pragma once

#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "ui/LoadingViewModel.h"
#include "ui/OwnedRows.h"

#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct EmpireRecommendationsRetrieve;
struct EmpireSearchItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class EmpireEditDetailsViewModel;
class ErrorNotices;
class IEmpireDetails;
class IEmpireService;
class ITextProvider;
class Navigator;

// An empire that the player may join. A tap shows it.
class JoinableEmpireEntryListViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, EmpireName)
    QUIET_PROPERTY(int, JoinType, 0) // EmpireInviteTypeEnum
    QUIET_PROPERTY(int, CrownCounts, 0)
    QUIET_PROPERTY(int, FlagID, 0)
    QUIET_PROPERTY(QString, MemberCountText)
public:
    JoinableEmpireEntryListViewModel(const EmpireSearchItem& empire, IEmpireDetails& details);

    const std::string& EmpireID() const { return _empireId; }
    Q_INVOKABLE void OnClickEmpireFlag();

private:
    const std::string _empireId;
    IEmpireDetails& _details;
};

// For a player without an empire: those of their region, a search, and the form to found their own.
class EmpireViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(JoinableEmpireEntryListViewModel, JoinableEmpireEntryList)
    QUIET_PROPERTY(QString, InputSearchString)
    QUIET_PROPERTY(bool, ShowNoEmpiresFoundMessage, false)
    QUIET_PROPERTY(bool, ShowNoEmpireFoundInYourRegionMessage, false)
    QUIET_PROPERTY(QString, NoEmpireInRegionText)
    LOADED_BY(_loading)
    QUIET_PROPERTY(bool, ShowJoinListRegion, true)
    Q_PROPERTY(Palvo::EmpireEditDetailsViewModel* EmpireEditDetailsViewModel READ Form CONSTANT)
public:
    struct Needs {
        IEmpireService& Empires;
        ITextProvider& Texts;
        ErrorNotices& Notices;
        IEmpireDetails& Details;
        EmpireEditDetailsViewModel& Form;
        Palvo::Navigator& Navigator;
    };
    explicit EmpireViewModel(const Needs& needs) : _needs(needs) {}

    void GetEmpireRecommendations();
    void SearchForEmpire(const std::string& inputQuery);
    Q_INVOKABLE void OnSearchButtonPressed() {
        SearchForEmpire(GetInputSearchString().trimmed().toStdString());
    }
    Q_INVOKABLE void OnCreateTabPressed() { ShowTab(false); }
    Q_INVOKABLE void OnJoinTabPressed() { ShowTab(true); }
    Q_INVOKABLE void OnExitButtonPressed();

    EmpireEditDetailsViewModel* Form() const { return &_needs.Form; }

private:
    void ShowTab(bool isJoin);
    void SetUpJoinableList();
    void Show(const std::vector<Ref<EmpireSearchItem>>& empires);

    const Needs _needs;
    Ref<EmpireRecommendationsRetrieve> _recommendations; // or none
    Scope _visit;                                        // an earlier one fills the form no more
};

} // namespace Palvo
