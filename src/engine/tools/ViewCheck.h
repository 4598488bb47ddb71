#pragma once

#include <string>

namespace Palvo {

class ViewModel;

// Shows a view model for a moment, without a window, and returns what is wrong with its view: each warning,
// and each name after `vm.` that the view model does not have. Every screen has a test with this line:
//
//     EXPECT_EQ(ViewFaults(townHall), "");
std::string ViewFaults(ViewModel& viewModel);

} // namespace Palvo
