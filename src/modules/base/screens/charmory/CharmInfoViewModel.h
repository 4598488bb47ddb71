/*
 * Declares the view model behind the charm info screen, with its state kept in properties that the
 * view reads. Stored flags are set from the research record and from later answers, and the
 * computed ones combine them, so whoever changes a stored flag must also announce those that
 * depend on it.
 */
#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct ResearchStat;
}

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class IBaseProvider;
class ILabResearchService;
class IPlayerInventory;
class IPushNotificationService;
class ITextProvider;
struct CharmEntrySelectedSignal;
struct ResearchCompletedSignal;

// What a charm does, what it costs, and why it cannot be learned now.
class CharmInfoViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ResearchType, 0)
    QUIET_PROPERTY(int, Cost, 0)
    QUIET_PROPERTY(int, TrainingScrollInventory, 0)
    QUIET_PROPERTY(double, ResearchTime, 0) // seconds
    COMPUTED(double, SecondsLeft)           // while it is being learned
    QUIET_PROPERTY(QString, ResearchName)
    QUIET_PROPERTY(QString, ResearchDescription)
    QUIET_PROPERTY(QString, RequirementText)
    QUIET_PROPERTY(bool, IsResearched, false)
    QUIET_PROPERTY(bool, CanAfford, false)
    QUIET_PROPERTY(bool, IsPrevResearchComplete, false)
    QUIET_PROPERTY(bool, IsLockedByLabLevel, false)
    QUIET_PROPERTY(bool, IsAnyResearchRunning, false)
    QUIET_PROPERTY(bool, IsSelectedResearchRunning, false)
    QUIET_PROPERTY(bool, IsStarting, false) // until the server has answered
    COMPUTED(bool, CanStartResearch)
    COMPUTED(bool, ShouldShowResearchButton)
    COMPUTED(bool, HasRequirement)
public:
    // Holds references, so a copy is cheap but each service must outlive the view model.
    struct Needs {
        BaseViewStateSignal& StateSignal;
        CharmEntrySelectedSignal& Selected;
        ResearchCompletedSignal& Completed;
        ITextProvider& Texts;
        ILabResearchService& Researches;
        IPlayerInventory& Inventory;
        IBaseProvider& BaseProvider;
        ErrorNotices& Notices;
        IPushNotificationService& Push;
    };
    explicit CharmInfoViewModel(const Needs& needs);

    Q_INVOKABLE void OnExitButtonPressed();
    Q_INVOKABLE void OnStartResearchButtonPressed();

private:
    // Entry point for a new selection and for a refresh of the same charm.
    void Show(const Ref<ResearchStat>& research);
    void ShowTexts();
    void ShowActive(const Ref<ResearchStat>& active);
    // Expects the flags to be up to date and a requirement to exist.
    void ShowRequirement();
    Promise<std::string> NameOf(int32_t research);
    void StartResearch();

    const Needs _needs;
    // Null until the first selection; the methods that read it without a check rely on Show having
    // run.
    Ref<ResearchStat> _research;
    // Renewed by each Show, so it spans the time one record is on display.
    Scope _shown;
};

} // namespace Palvo
