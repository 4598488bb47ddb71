#include "screens/events/ShownObjectiveLogger.h"

#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/events/IAchievementsProvider.h"

namespace Palvo {

void ShownObjectiveLogger::LogLoadedEventsAsShown() {
    _achievementsProvider.GetActiveAt().Then(this, [this](DateTime activeAt) {
        if (activeAt > PalvoTime::UtcNow()) return;
        _achievementsProvider.GetAllAchievments().Then(this, [](const auto& achievements) {
            for (const auto& [type, achievement] : achievements)
                AttributionEvents::Log("ObjectiveShown." + ToString(type));
        });
    });
}

} // namespace Palvo
