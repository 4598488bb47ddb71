#pragma once

#include "core/Enumeration.h"
#include "core/Promise.h"
#include "engine/contracts/Sprite.h"

#include <functional>
#include <optional>
#include <string>

namespace Palvo {

ENUMERATION(CharacterPortraitEnum, ElderTreeDefault = 0, CardDealerDefault = 1, BarbarianKing = 2, Eagle = 3)

// One page of a dialogue between characters. What it does not give stays as on the page before.
struct CharacterTextPage {
    std::optional<float> Position;
    std::optional<bool> LeftCharacterActive;
    std::optional<CharacterPortraitEnum> LeftCharacterPortrait;
    std::optional<bool> RightCharacterActive;
    std::optional<CharacterPortraitEnum> RightCharacterPortrait;
    std::optional<bool> RightCharacterSpeaking;
    std::string Text;
    std::optional<bool> FullScreenPress;
    std::function<void()> OnDisplayAction; // runs when the page is shown
};

// One character speaks to the player, who taps anywhere to go on.
inline CharacterTextPage PageSpokenBy(CharacterPortraitEnum character, const std::string& text) {
    CharacterTextPage page;
    page.FullScreenPress = true;
    page.LeftCharacterActive = true;
    page.LeftCharacterPortrait = character;
    page.RightCharacterActive = false;
    page.RightCharacterSpeaking = false;
    page.Position = 0.f;
    page.Text = text;
    return page;
}

class ICharacterPortraitSpriteProvider {
public:
    virtual ~ICharacterPortraitSpriteProvider() = default;
    virtual Promise<Sprite> GetSprite(CharacterPortraitEnum characterPortraitEnum) = 0;
};

} // namespace Palvo
