#pragma once

#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "engine/scene/Component.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Notifications.h"

#include <QVector3D>

#include <optional>
#include <string>

namespace Palvo {

class MaterialFloatPropertyAnimationEvaluator;
class NewBattleStarsTextContainerViewModel;
class ParticleEffect;
struct AudioClip;
struct ImperialBuildingServices;
struct SoundsEffects;

// The badge that tells of a rebuilt building.
const OrderedMap<ImperialBuildingTypeEnum, AlertTypeEnum>& UnlockAlerts();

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

    // Turns the ruin into the building, in front of the player. Until then they see the ruin.
    void AwaitUnlockEffects();
    Promise<> PlayUnlockEffects();
    // A ship brings the battle stars that the empire has won since into its port.
    Promise<> PlayCityEntranceEffects();
    void StopEffects(); // shows how things are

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
    void PlaySound(Ref<AudioClip> SoundsEffects::*clip);
    void TellRebuilt();
    void LetShipEnter();
    void Rise();
    void EndWait();

    const ImperialBuildingTypeEnum _type;
    ImperialBuildingServices& _services;
    Look _rebuilt, _ruin;
    bool _isActive = false;
    bool _isHighlighted = false;
    float _glow = 0;
    bool _awaitsEffects = false;
    std::optional<float> _rising; // seconds since the effect began
    Scope _effects;
    SceneRef<ParticleEffect> _particles;
    NewBattleStarsTextContainerViewModel* _newStars = nullptr; // over a port that is rebuilt
};

} // namespace Palvo
