#pragma once

#include "engine/scene/Component.h"
#include "protocol/enumerations/Buildings.h"

#include <string>

namespace Palvo {

class MaterialFloatPropertyAnimationEvaluator;
struct ImperialBuildingServices;

// A building of the city: a ruin until the empire has rebuilt it. It glows while it is touched.
class ImperialBuildingIdentifier final : public Component {
public:
    ImperialBuildingIdentifier(ImperialBuildingTypeEnum type, ImperialBuildingServices& services);

    ImperialBuildingTypeEnum ImperialBuildingType() const { return _type; }
    bool IsActive() const { return _isActive; } // rebuilt
    void SetIsActive(bool isActive);

    void OnBuildingHighlighted();
    void OnBuildingPressed(); // after a tap; a drag has ended the touch before
    void OnBuildingUnHighlighted() { _isHighlighted = false; }

protected:
    void Update() override;

private:
    // One of its two looks.
    struct Look {
        SceneObject* Model = nullptr; // or none
        MaterialFloatPropertyAnimationEvaluator* Glow = nullptr;
    };
    Look AddLook(const std::string& recipe);
    void ShowLook();

    const ImperialBuildingTypeEnum _type;
    ImperialBuildingServices& _services;
    Look _rebuilt, _ruin;
    bool _isActive = false;
    bool _isHighlighted = false;
    float _glow = 0;
};

} // namespace Palvo
