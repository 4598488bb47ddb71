/*
 * Clones a scouting result into a new record, leaving the original's name as it was.
 */
#include "api/records/army/Battle.h"

namespace Palvo::inline Api::inline Poco {

Ref<ScoutRetrieve> ScoutRetrieve::DeepClone() const {
    const auto clone = std::make_shared<ScoutRetrieve>(*this);
    // An empty name gives npos as well as a blank one.
    if (clone->DefendersNickName.find_first_not_of(" \t\n\v\f\r") == std::string::npos)
        clone->DefendersNickName = "Anonymous";
    return clone;
}

} // namespace Palvo::inline Api::inline Poco
