#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "core/Ref.h"
#include "modules/base/contracts/IConstructionService.h"

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class ErrorNotices;
class IBaseProvider;
class IBaseViewer;
class IDialogService;
class ITextProvider;
class PromiseTimerRunner;

// Counts the buildings of the loaded base that are under construction, and wakes a builder's hut for each.
// Classes that derive from it know the number of builders, and how to get another.
class ConstructionService : public IConstructionService, protected Owner {
public:
    uint32_t CurrentConstructionCount() override { return _currentConstructionCount; }
    uint32_t MaxConstructionCount() override { return _maxConstructionCount; }
    bool CanConstruct(ParcelBuildingTypeEnum parcelBuildingType) override;
    Promise<NotEnoughBuildersPopupResult> NotEnoughBuildersPopup(ParcelBuildingTypeEnum parcelBuildingType,
                                                                 bool isNew) override;

protected:
    using Result = NotEnoughBuildersPopupResult;

    ConstructionService(IBaseProvider& baseProvider, Lazy<IBaseViewer> baseViewer,
                        IDialogService& dialogService, ITextProvider& textProvider, ErrorNotices& notices,
                        PromiseTimerRunner& timers);
    ~ConstructionService() = default;

    virtual bool CanGetBuilder(ParcelBuildingTypeEnum parcelBuildingType, bool isNew) = 0;
    virtual void GetBuilder() = 0;
    // Frees the builder who is done first.
    virtual Promise<Result> FinishConstruction() = 0;

    void SetMaxConstructionCount(uint32_t count) { _maxConstructionCount = count; }
    virtual void Recount();
    Ref<ParcelBuilding> FirstToFinish() const; // of those whose end is known
    void SetBuilderHutSleepAnimations();

    IBaseProvider& _baseProvider;
    IDialogService& _dialogService;
    ITextProvider& _textProvider;
    ErrorNotices& _notices;
    PromiseTimerRunner& _timers;
    Lazy<IBaseViewer> _baseViewer;

private:
    uint32_t _currentConstructionCount = 0;
    uint32_t _maxConstructionCount = 0;
    Scope _untilFinished;
    Scope _untilShown;
};

} // namespace Palvo
