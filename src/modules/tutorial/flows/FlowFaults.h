#pragma once

#include <string>
#include <vector>

namespace Palvo {

class TutorialFlow;
struct Bundle;

// What a flow asks for that there is not: stages, states of its modules, pictures and sounds. Players would
// be led past it, but the content shall be whole.
std::vector<std::string> FaultsOf(const TutorialFlow& flow, const Bundle& tutorial, const Bundle& sounds);

} // namespace Palvo
