#include "screens/main/MainScreens.h"

namespace Palvo {

#define PAGE(Name, Other1, Other2, Other3)                                                                   \
    void TutorialFirstScreenViewModel::SetShouldShow##Name##Screen(const bool& isShown) {                    \
        if (isShown) {                                                                                       \
            SetShouldShow##Other1##Screen(false);                                                            \
            SetShouldShow##Other2##Screen(false);                                                            \
            SetShouldShow##Other3##Screen(false);                                                            \
        }                                                                                                    \
        _valueShouldShow##Name##Screen = isShown;                                                            \
        OnPropertyChanged("ShouldShow" #Name "Screen");                                                      \
    }
PAGE(First, Second, Third, Fourth)
PAGE(Second, First, Third, Fourth)
PAGE(Third, First, Second, Fourth)
PAGE(Fourth, First, Second, Third)
#undef PAGE

void TutorialFirstScreenViewModel::ShowPage(int page) {
    switch (page) {
    case 1:
        return SetShouldShowFirstScreen(true);
    case 2:
        return SetShouldShowSecondScreen(true);
    case 3:
        return SetShouldShowThirdScreen(true);
    default:
        return SetShouldShowFourthScreen(true);
    }
}

} // namespace Palvo

#include "moc_MainScreens.cpp"
