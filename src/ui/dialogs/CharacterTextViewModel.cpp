#include "ui/dialogs/CharacterTextViewModel.h"

namespace Palvo {

CharacterTextViewModel::CharacterTextViewModel(
    ICharacterPortraitSpriteProvider& characterPortraitSpriteProvider,
    const CharacterDialogTextAnimator::Needs& textNeeds)
    : _textAnimator(MakeOwned<CharacterDialogTextAnimator>(textNeeds)) {
    _textAnimator->OnDialogClicked.Subscribe(this, &CharacterTextViewModel::OnButtonPressed);
    std::vector<Promise<>> portraits;
    for (const auto& member : TableOf<CharacterPortraitEnum>().Members()) {
        const auto portrait = CharacterPortraitEnum(member.Value);
        portraits.push_back(characterPortraitSpriteProvider.GetSprite(portrait)
                                .Then(this,
                                      [this, portrait](const Sprite& sprite) {
                                          _characterPortraits[portrait] =
                                              QString::fromStdString(sprite.Source);
                                      })
                                .Catch(this, [](const std::exception_ptr&) {})); // it is left out
    }
    _characterPortraitsSetup = All(portraits);
}

void CharacterTextViewModel::ShowFirstPage() {
    _characterPortraitsSetup.Then(this, [this] { SetupFirstPage(); });
}

void CharacterTextViewModel::ShowNextPage() {
    Pages.erase(Pages.begin());
    ShowFirstPage();
}

void CharacterTextViewModel::OnButtonPressed() {
    if (!Pages.empty()) ShowNextPage();
}

void CharacterTextViewModel::SetupFirstPage() {
    if (Pages.empty()) return _textAnimator->End();
    const CharacterTextPage page = Pages.front();
    SetText(QString::fromStdString(page.Text));
    _textAnimator->SetFinalString(GetText());
    if (page.Position) SetPosition(*page.Position);
    if (page.FullScreenPress) SetFullScreenPress(*page.FullScreenPress);
    if (page.RightCharacterActive) SetRightCharacterActive(*page.RightCharacterActive);
    if (page.RightCharacterSpeaking) SetRightCharacterSpeaking(*page.RightCharacterSpeaking);
    if (page.LeftCharacterActive) SetLeftCharacterActive(*page.LeftCharacterActive);

    const auto find = [this](const auto& portrait) {
        return portrait ? _characterPortraits.find(*portrait) : _characterPortraits.end();
    };
    const auto none = _characterPortraits.end();
    if (const auto left = find(page.LeftCharacterPortrait); GetLeftCharacterActive() && left != none)
        SetLeftCharacterSprite(left->second);
    if (const auto right = find(page.RightCharacterPortrait); GetRightCharacterActive() && right != none)
        SetRightCharacterSprite(right->second);
    if (page.OnDisplayAction) page.OnDisplayAction();
}

void CharacterTextViewModel::ResetPage() {
    if (!Pages.empty()) return;
    if (GetPosition() != 0) SetPosition(0);
    if (GetFullScreenPress()) SetFullScreenPress(false);
    if (GetLeftCharacterActive()) SetLeftCharacterActive(false);
    if (GetRightCharacterActive()) SetRightCharacterActive(false);
    if (GetRightCharacterSpeaking()) SetRightCharacterSpeaking(false);
}

} // namespace Palvo

#include "moc_CharacterTextViewModel.cpp"
