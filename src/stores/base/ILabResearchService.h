#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <vector>

namespace Palvo::Communication::Protobuf {
enum class ResearchTypeEnum : int32_t;
} // namespace Palvo::Communication::Protobuf

namespace Palvo::Api::Poco {
struct PlayerResearchInfo;
struct ResearchStat;
} // namespace Palvo::Api::Poco

namespace Palvo {

using namespace Communication::Protobuf;
using namespace Api::Poco;

// The research tree of the lab, and the research that is under way.
class ILabResearchService {
public:
    virtual ~ILabResearchService() = default;
    virtual void Setup(const PlayerResearchInfo& playerResearchInfo) = 0;
    virtual Promise<> StartResearch(ResearchTypeEnum researchType) = 0;
    virtual void UpdateResearch(const std::vector<Ref<ResearchStat>>& updatedResearchStats) = 0;
    virtual Promise<Ref<ResearchStat>> GetResearchStat(ResearchTypeEnum researchType) = 0;
    virtual Promise<std::vector<Ref<ResearchStat>>> GetAllResearchStats() = 0;
    virtual Promise<Ref<ResearchStat>> GetActiveResearch() = 0; // or the last one that was; may be empty
};

} // namespace Palvo
