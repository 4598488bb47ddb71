#include "screens/events/ShownObjectiveLogger.h"

#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/events/IAchievementsProvider.h"

namespace Palvo {
namespace {

// A newcomer's first objectives come in five sets of four, and how far players get is counted by set as well.
bool BeginsSet(AchievementTypeEnum type) {
    using enum AchievementTypeEnum;
    return type >= HumbleAbode && type <= CityDefenders && (int(type) - int(HumbleAbode)) % 4 == 0;
}

} // namespace

void ShownObjectiveLogger::LogLoadedEventsAsShown() {
    _achievementsProvider.GetActiveAt().Then(this, [this](DateTime activeAt) {
        if (activeAt > PalvoTime::UtcNow()) return;
        _achievementsProvider.GetAllAchievments().Then(this, [](const auto& achievements) {
            for (const auto& [type, achievement] : achievements) {
                AttributionEvents::Log("ObjectiveShown." + ToString(type));
                if (BeginsSet(type)) AttributionEvents::Log("ObjectiveSetShown." + ToString(type));
            }
        });
    });
}

} // namespace Palvo
