#include "modules/base/editing/panel/BuildingAdapters.h"

#include "foundation/contracts/ITextProvider.h"
#include "protocol/enumerations/Buildings.h"
#include "ui/Texts.h"

namespace Palvo {

using namespace Communication::Protobuf;

BuildingAdapters::BuildingAdapters(ITextProvider& texts) {
    Add("ParcelBuildingTypeEnumToNameStringAdapter", [&texts](ParcelBuildingTypeEnum type) {
        return GetTextOr(texts, nullptr, ToString(type), ToString(type))
            .Then(nullptr, [](const std::string& name) {
                return QString::fromStdString(name).toUpper().toStdString();
            });
    });
}

} // namespace Palvo
