#pragma once

#include "core/Frames.h"
#include "engine/views/ViewModel.h"

#include <vector>

namespace Palvo {

class ILoadingScreenService;
class ISoundProvider;
class ISoundService;
class ITime;
class PromiseTimerRunner;

// Where each letter of a page ends, with the marks that have to close behind it. A coloured word is coloured
// from its first letter, and a picture is one letter. Empty if the marks do not match: such a page is shown
// as a whole.
struct TypedLetter {
    qsizetype End;
    QString Closing;
};
std::vector<TypedLetter> LettersOf(const QString& page);

// Shows what somebody says letter by letter, with a sound. A tap completes the page, the next one goes on.
class CharacterDialogTextAnimator final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(QString, FinalString)
    PROPERTY(QString, AnimatingString)
public:
    struct Needs {
        Palvo::Frames& Frames;
        ITime& Time;
        ISoundProvider& SoundProvider;
        ISoundService& SoundService;
        ILoadingScreenService& Loading;
        PromiseTimerRunner& Timers;
    };
    explicit CharacterDialogTextAnimator(const Needs& needs) : _needs(needs) {}

    Event<> OnDialogClicked; // a complete page was tapped

    Q_INVOKABLE void StopAnimation();
    void End(); // of the typing

private:
    Routine AnimateText();
    void PlaySound();

    const Needs _needs;
    std::vector<TypedLetter> _letters;
    Scope _typing; // of this page
    int _page = 0;
};

} // namespace Palvo
