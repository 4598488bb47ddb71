#pragma once

#include "engine/scene/Component.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

// A view model that is part of a scene: it lives as long as its object.
class ComponentViewModel : public ViewModel, public Component {
    Q_OBJECT
public:
    bool IsPropertyChangedNull() const { return PropertyChanged.ListenerCount() == 0; }
};

} // namespace Palvo
