#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class ResearchTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct PlayerResearchInfo;
struct ResearchStat;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The research tree of the lab, and the research that is under way.
class ILabResearchService {
public:
    virtual ~ILabResearchService() = default;
    Event<> OnResearchesChanged; // one has begun, or all were read anew
    UnderWay Starts;

    virtual void Setup(const PlayerResearchInfo& playerResearchInfo) = 0;
    virtual Promise<> StartResearch(ResearchTypeEnum researchType) = 0;
    virtual void UpdateResearch(const std::vector<Ref<ResearchStat>>& updatedResearchStats) = 0;
    virtual Promise<Ref<ResearchStat>> GetResearchStat(ResearchTypeEnum researchType) = 0;
    virtual Promise<std::vector<Ref<ResearchStat>>> GetAllResearchStats() = 0;
    virtual Promise<Ref<ResearchStat>> GetActiveResearch() = 0; // or the last one that was; may be empty
};

} // namespace Palvo
