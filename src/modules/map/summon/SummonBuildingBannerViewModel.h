#pragma once

#include "core/Signal.h"
#include "engine/views/ViewModel.h"
#include "modules/map/summon/SummonedBuildingType.h"
#include "protocol/enumerations/Buildings.h"

namespace Palvo {

class ITextProvider;

// Names what has come to the map, over the scene in which it arrives.
class SummonBuildingBannerViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, HeaderText)
    QUIET_PROPERTY(QString, CallingCardText) // the title
    QUIET_PROPERTY(QString, Tint)            // a colour of the theme
    QUIET_PROPERTY(bool, ShouldShowLocation, false)
    QUIET_PROPERTY(QString, BaseCityName)
    QUIET_PROPERTY(QString, BaseSecondaryLocationName) // the state, else the country
    PROPERTY(bool, ShouldShowEndOfCutsceneButton, false)
    QUIET_PROPERTY(bool, IsSeen, false) // in the place of what stood before the map
public:
    explicit SummonBuildingBannerViewModel(ITextProvider& textProvider) : _textProvider(textProvider) {}

    Event<> OnFinished; // the player has seen enough

    OutpostTierLevelEnum OutpostRarity{}; // of the next outpost
    void SelectBanner(SummonedBuildingType type);
    // Of a base: the record of it, or its summary.
    template <class Entity> void SetupLocationText(const Entity& entity) {
        SetupLocationText(entity.CityName, entity.State, entity.Country);
    }
    Q_INVOKABLE void OnClickFinished() { OnFinished.Raise(); }

private:
    void SetupLocationText(const std::string& city, const std::string& state, const std::string& country);
    void Show(const char* header, const QString& title, const char* tint);

    ITextProvider& _textProvider;
};

} // namespace Palvo
