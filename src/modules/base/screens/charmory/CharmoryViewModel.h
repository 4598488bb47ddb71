#pragma once

#include "core/Container.h"
#include "modules/base/contracts/BaseViewState.h"
#include "modules/base/screens/charmory/CharmEntryViewModel.h"
#include "ui/LoadingViewModel.h"

namespace Palvo::inline Communication::inline Protobuf {
enum class ResearchTypeEnum : int32_t;
}

namespace Palvo {

class ErrorNotices;
class IAlertIconService;
class ITextProvider;
struct ResearchCompletedSignal;

// The tree of all charms that the player can learn.
class CharmoryViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(CharmTierEntryViewModel, CharmTierEntries)
    LOADED_BY(_loading)
public:
    using Researches = std::vector<Ref<ResearchStat>>;
    struct Needs {
        BaseViewStateSignal& StateSignal;
        ILabResearchService& Researches;
        ResearchCompletedSignal& Completed;
        IAlertIconService& AlertIcons;
        ITextProvider& Texts;
        ErrorNotices& Notices;
        CharmEntryViewModel::Needs Entry;
    };
    explicit CharmoryViewModel(const Needs& needs);

    void OnOpened(std::string_view previous);
    void OnClosed() { _isOpen = false; }
    Q_INVOKABLE void OnExitButtonPressed();

private:
    // Of those that ended while nobody looked, the latest counts.
    void SetupCharmEntries(ResearchTypeEnum completed, bool hasAlert);
    void ShowEntries(const Researches& researches, ResearchTypeEnum completed);
    void OnResearchCompleted(ResearchTypeEnum type);
    void Announce(ResearchTypeEnum completed);

    const Needs _needs;
    BaseViewState _exit = BaseViewState::PlayerBaseView;
    bool _isOpen = false;
    DateTime _seenUntil; // what ended before is no news
};

} // namespace Palvo
