#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo {

// What the player sees while the client starts.
class StartViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, Title, "Veyra Realms")
    PROPERTY(QString, Message, "Entering the realms …")
};

} // namespace Palvo
