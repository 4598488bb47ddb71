#pragma once

#include "core/Owned.h"
#include "core/Promise.h"
#include "engine/views/ViewModel.h"
#include "foundation/contracts/CharacterText.h"
#include "ui/dialogs/CharacterDialogTextAnimator.h"

#include <map>
#include <vector>

namespace Palvo {

// A dialogue between one or two characters, page by page.
class CharacterTextViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(float, Position, 0) // a share of the screen's height, from below
    PROPERTY(bool, LeftCharacterActive, false)
    PROPERTY(QString, LeftCharacterSprite)
    PROPERTY(bool, RightCharacterActive, false)
    PROPERTY(QString, RightCharacterSprite)
    PROPERTY(bool, RightCharacterSpeaking, false)
    PROPERTY(bool, FullScreenPress, false) // a tap anywhere turns the page
    PROPERTY(QString, Text)
    Q_PROPERTY(Palvo::CharacterDialogTextAnimator* TextAnimator READ TextAnimator CONSTANT)
public:
    CharacterTextViewModel(ICharacterPortraitSpriteProvider& characterPortraitSpriteProvider,
                           const CharacterDialogTextAnimator::Needs& textNeeds);

    std::vector<CharacterTextPage> Pages; // those to come, the current one first

    void ShowFirstPage(); // once the portraits have been loaded
    void ShowNextPage();
    Q_INVOKABLE void OnButtonPressed();
    // Puts the layout back when no page is left.
    Q_INVOKABLE void ResetPage();

private:
    void SetupFirstPage();
    CharacterDialogTextAnimator* TextAnimator() const { return _textAnimator.get(); }

    Owned<CharacterDialogTextAnimator> _textAnimator;
    std::map<CharacterPortraitEnum, QString> _characterPortraits;
    Promise<> _characterPortraitsSetup;
};

} // namespace Palvo
