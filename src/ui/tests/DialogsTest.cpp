#include "core/Errors.h"
#include "engine/scene/Scene.h"
#include "engine/tools/ViewCheck.h"
#include "engine/views/ViewEngine.h"
#include "engine/views/Views.h"
#include "foundation/contracts/ClientExceptions.h"
#include "foundation/contracts/GameState.h"
#include "stores/tests/TutorialStandIns.h"
#include "stores/tests/FakePlayerInventory.h"
#include "ui/dialogs/AchievementViewModel.h"
#include "ui/dialogs/ActionSheetButtons.h"
#include "ui/dialogs/ActionSheetViewModel.h"
#include "ui/dialogs/AlertViewController.h"
#include "ui/dialogs/AlertViewModel.h"
#include "ui/dialogs/BindingDialogService.h"
#include "ui/dialogs/DialogServiceUIViewModel.h"
#include "ui/dialogs/DisplayNextAlertSignal.h"
#include "ui/services/LoadingScreenService.h"
#include "ui/services/tests/ServiceTest.h"
#include "ui/tests/FakeSounds.h"

#include <QCoreApplication>
#include <QElapsedTimer>

namespace Palvo {
namespace {

struct FakePortraits : ICharacterPortraitSpriteProvider {
    Promise<Sprite> GetSprite(CharacterPortraitEnum portrait) override {
        if (portrait == CharacterPortraitEnum::Eagle) return Promise<Sprite>::Rejected(Error("missing"));
        return Promise<Sprite>::Resolved(Sprite{"", "qrc:/icons/crown.svg?" + ToString(portrait)});
    }
};

// The service with its canvases, as the client has them.
struct DialogsTest : ServiceTest {
    Container Empty;
    Frames Loop;
    Scene World{Loop};
    ViewEngine Engine;
    Views Canvas, AboveLoadingScreen;
    FakePortraits Portraits;
    FakeSoundService Sounds;
    FakeSoundProvider SoundProvider;
    LoadingScreenService LoadingScreens;
    Owned<CharacterTextViewModel> Dialogue = MakeOwned<CharacterTextViewModel>(
        Portraits,
        CharacterDialogTextAnimator::Needs{Loop, Time, SoundProvider, Sounds, LoadingScreens, Timers});
    DialogServiceUIViewModel& Root =
        World.Add("Dialogs").Add<DialogServiceUIViewModel>(Empty, *Dialogue, Timers);
    DisplayNextAlertSignal DisplayNextAlert;
    AlertViewController Controller{Root, DisplayNextAlert, Timers};
    FakePlayerInventory Inventory;
    GameStateSignal Modules;
    NoTutorialService Tutorial;
    BindingDialogService Dialogs{Root,   DisplayNextAlert, Time,
                                 Sounds, SoundProvider,    Lazy<IPlayerInventory>(Inventory),
                                 Timers, Modules,          Lazy<ITutorialService>(Tutorial)};

    DialogsTest() {
        for (Views* canvas : {&Canvas, &AboveLoadingScreen}) {
            QQmlEngine::setContextForObject(canvas, Engine.rootContext());
            canvas->setSize({540, 960});
        }
        Root.ShowIn(Canvas, AboveLoadingScreen);
        Frame(0.1f);
        Frame(0.3f);
    }

    void Frame(float seconds) {
        Time.Advance(seconds);
        Timers.Tick();
        Dialogs.Tick();
        Loop.Advance(seconds);
    }
    template <class T> std::vector<T*> Shown() {
        std::vector<T*> shown;
        for (ViewModel* dialog : Root.GetActiveViews())
            if (auto* one = qobject_cast<T*>(dialog)) shown.push_back(one);
        return shown;
    }
    // Lets views play their exits.
    void WaitFor(const std::function<bool()>& condition) {
        QElapsedTimer time;
        time.start();
        while (!condition() && time.elapsed() < 5000) {
            QCoreApplication::processEvents();
            Frame(0);
        }
        ASSERT_TRUE(condition());
    }
};

TEST_F(DialogsTest, ShowsAlertsOneAtATime) {
    const auto first = Dialogs.DisplayAlert("First", "Shall we?", true, false);
    const auto second = Dialogs.DisplayAlert("Second", "We did", "Fine", false);
    ASSERT_EQ(Shown<AlertViewModel>().size(), 1u);
    AlertViewModel* alert = Shown<AlertViewModel>()[0];
    EXPECT_EQ(alert->GetTitle(), "First");
    EXPECT_EQ(alert->GetCancelButtonText(), "No");
    alert->OnCancelClicked();
    alert->OnAcceptClicked(); // too late
    EXPECT_FALSE(first.Value());

    // The first one still leaves the screen.
    const auto third = Dialogs.DisplayAlert("Third", "", false, true);
    EXPECT_TRUE(Shown<AlertViewModel>().empty());
    for (const char* title : {"Second", "Third"}) {
        WaitFor([&] { return !Shown<AlertViewModel>().empty(); });
        ASSERT_EQ(Shown<AlertViewModel>().size(), 1u);
        alert = Shown<AlertViewModel>()[0];
        EXPECT_EQ(alert->GetTitle(), title);
        alert->OnAcceptClicked();
    }
    EXPECT_TRUE(second.IsResolved());
    EXPECT_TRUE(third.Value());
    EXPECT_TRUE(AboveLoadingScreen.ViewOf(*alert));
    EXPECT_FALSE(Canvas.ViewOf(*alert));
}

TEST_F(DialogsTest, AsksForAText) {
    const auto ask = [&](const std::string& text) {
        return Dialogs.ShowInputFieldAlert("Name", "", "", true, false, TextInputType::Name, 12, text);
    };
    const auto answer = ask(" \t");
    AlertViewModel* alert = Shown<AlertViewModel>()[0];
    EXPECT_EQ(alert->GetPlaceHolderText(), "Enter text...");
    EXPECT_FALSE(alert->GetAcceptButtonInteractable());
    alert->OnAcceptClicked();
    EXPECT_TRUE(answer.IsPending());
    alert->SetInputText(" Ada ");
    EXPECT_TRUE(alert->GetAcceptButtonInteractable());
    alert->OnAcceptClicked();
    EXPECT_EQ(answer.Value(), " Ada ");

    const auto cancelled = ask("");
    bool isTold = false;
    cancelled.Catch(nullptr, [&](const UserCanceledException&) { isTold = true; });
    WaitFor([&] { return !Shown<AlertViewModel>().empty(); });
    Shown<AlertViewModel>()[0]->OnCancelClicked();
    EXPECT_TRUE(isTold);
}

TEST_F(DialogsTest, KeepsAToastForItsTimeAndFadesIt) {
    const auto first = Dialogs.ShowText("One", 10, false, NoticeHeight);
    const auto second = Dialogs.ShowText("Two", 0.5f, Color{1, 0, 0, 0.2f}, true, 0.25f);
    EXPECT_TRUE(first.IsResolved());
    PopupTextViewModel& toast = Root.PopupTextViewModel();
    EXPECT_EQ(toast.GetTextColor(), QColor(Qt::red));
    EXPECT_EQ(Sounds.Played, (std::vector<std::string>(2, "AlertDialogPopSound")));
    Frame(0.5f);
    EXPECT_EQ(toast.GetTransparency(), 1);
    EXPECT_TRUE(Dialogs.DismissShowText().IsRejected());
    Frame(0.6f);
    EXPECT_FLOAT_EQ(float(toast.GetOutlineColor().alphaF()), 0.4f);
    Frame(0.5f);
    EXPECT_TRUE(second.IsPending());
    Frame(0.1f);
    EXPECT_TRUE(second.IsResolved());
    EXPECT_FALSE(toast.GetIsActive());

    Dialogs.ShowText("Three", 60, false, 0.5f);
    EXPECT_TRUE(Dialogs.DismissShowText().IsResolved());
    Frame(0.5f);
    EXPECT_EQ(toast.GetTransparency(), 0.5f);
}

TEST_F(DialogsTest, LetsThePlayerChoose) {
    std::string pressed;
    const auto button = [&](const std::string& name) {
        return std::make_shared<CustomButton>([&pressed, name] { pressed += name; }, name);
    };
    const auto at_once = Dialogs.DisplayActionSheet("Sort by", "", {button("a"), button("b")});
    ActionSheetViewModel* sheet = Shown<ActionSheetViewModel>()[0];
    EXPECT_FALSE(sheet->GetCancelButtonActive() || sheet->GetAcceptButtonActive());
    for (int i = 0; i < 2; ++i) sheet->GetButtonViewModels()[1]->OnButtonClicked();
    EXPECT_EQ(at_once.Value(), DialogActionType::Custom);
    EXPECT_EQ(pressed, "b");
    EXPECT_TRUE(Shown<ActionSheetViewModel>().empty());

    const auto accept = std::make_shared<AcceptButton>([&] { pressed += "never"; }, "Take it");
    const auto cancel = std::make_shared<CancelButton>([&] { pressed += "-"; }, "Back");
    const auto chosen = Dialogs.DisplayActionSheet("", "", {button("a"), accept, button("c"), cancel});
    sheet = Shown<ActionSheetViewModel>()[0];
    EXPECT_FALSE(sheet->GetAcceptButtonInteractable());
    for (ActionSheetButtonViewModel* choice : sheet->GetButtonViewModels()) choice->OnButtonClicked();
    EXPECT_FALSE(sheet->GetButtonViewModels()[0]->GetSelected());
    sheet->OnAcceptClicked();
    EXPECT_EQ(chosen.Value(), DialogActionType::Accept);
    EXPECT_EQ(pressed, "bc");

    const auto cancelled = Dialogs.DisplayActionSheet("", "", {accept, cancel});
    Shown<ActionSheetViewModel>()[0]->OnCancelClicked();
    EXPECT_EQ(cancelled.Value(), DialogActionType::Cancel);
    EXPECT_EQ(pressed, "bc-");
}

TEST_F(DialogsTest, ShowsAchievementsOneAfterTheOther) {
    Inventory.Resources[ResourceItemTypeEnum::ObjectivePoint] = {.ResourceValue = 5,
                                                                 .ResourceMaxCapacity = 5};
    const auto first = Dialogs.ShowAchievement("One", 2, 2.8f);
    const auto second = Dialogs.ShowAchievement("Two", 0, 2.8f);
    AchievementViewModel* toast = Shown<AchievementViewModel>()[0];
    EXPECT_TRUE(toast->GetHasCollection() && toast->GetIsSecondStarLit() && !toast->GetIsThirdStarLit());
    Frame(2.7f);
    toast->OnCollectButtonPressed();
    Frame(0.1f);
    EXPECT_TRUE(first.Value());
    Inventory.Resources.clear(); // the next question fails
    Frame(0.1f);
    Frame(0.1f);
    EXPECT_TRUE(Shown<AchievementViewModel>().empty());
    Frame(0.1f);
    ASSERT_EQ(Shown<AchievementViewModel>().size(), 1u);
    EXPECT_FALSE(Shown<AchievementViewModel>()[0]->GetHasCollection());
    Frame(2.9f);
    EXPECT_FALSE(second.Value());
}

TEST_F(DialogsTest, TurnsThePagesOfADialogue) {
    int shown = 0;
    CharacterTextPage page{.Position = 0.5f,
                           .LeftCharacterActive = true,
                           .LeftCharacterPortrait = CharacterPortraitEnum::BarbarianKing,
                           .Text = "One",
                           .OnDisplayAction = [&] { ++shown; }};
    const auto first = Dialogs.ShowCharacterText({page, {.Text = "Two"}});
    page.LeftCharacterActive = false;
    page.LeftCharacterPortrait = CharacterPortraitEnum::ElderTreeDefault;
    const auto second = Dialogs.ShowCharacterText({page});
    Dialogue->OnButtonPressed();
    EXPECT_EQ(Dialogue->GetText(), "Two");
    EXPECT_EQ(Dialogue->GetPosition(), 0.5f);
    EXPECT_TRUE(Dialogue->GetLeftCharacterActive());
    EXPECT_TRUE(Dialogs.ShowNextCharacterText().IsResolved());
    EXPECT_TRUE(Dialogue->GetLeftCharacterSprite().endsWith("BarbarianKing"));
    EXPECT_TRUE(Root.GetActiveViews().contains(Dialogue.get()));
    Dialogue->OnButtonPressed();
    Dialogue->OnButtonPressed(); // no page is left
    EXPECT_TRUE(Dialogs.ShowNextCharacterText().IsRejected());
    Frame(0.1f);
    EXPECT_TRUE(first.IsResolved() && second.IsResolved());
    EXPECT_FALSE(Root.GetActiveViews().contains(Dialogue.get()));
    Dialogue->ResetPage();
    EXPECT_EQ(Dialogue->GetPosition(), 0);

    const auto third = Dialogs.ShowCharacterText({page, page});
    Modules.Fire(GameState::BaseView); // the game has started
    Frame(0.1f);
    EXPECT_TRUE(third.IsPending());
    Modules.Fire(GameState::MappingView); // nobody reads it there
    Frame(0.1f);
    EXPECT_TRUE(third.IsResolved());
    EXPECT_FALSE(Root.GetActiveViews().contains(Dialogue.get()));
}

TEST_F(DialogsTest, TypesWhatIsSaid) {
    const auto steps = [](const QString& page) {
        QStringList shown;
        for (const TypedLetter& letter : LettersOf(page)) shown << page.left(letter.End) + letter.Closing;
        return shown.join("|").toStdString();
    };
    EXPECT_EQ(steps("a <color=red>bc</color>d"), "a|a |a <color=red>b</color>|a <color=red>bc</color>|"
                                                 "a <color=red>bc</color>d");
    EXPECT_EQ(steps("<b>a</b><i>b</i>[image=A.b]"), "<b>a</b>|<b>a</b><i>b</i>|<b>a</b><i>b</i>[image=A.b]");
    for (const char* broken : {"2 < 3", "a <b>word", "a</b>", "<b>a</i>"})
        EXPECT_EQ(steps(broken), "") << broken;

    // A page that is set behind the loading screen waits for it. A tap completes it, and another one goes on.
    auto& typing = *Dialogue->property("TextAnimator").value<CharacterDialogTextAnimator*>();
    LoadingScreens.Create("Map");
    Dialogs.ShowCharacterText({{.Text = "Hello there"}, {.Text = "Two"}});
    Frame(3);
    EXPECT_EQ(typing.GetAnimatingString(), "");
    LoadingScreens.ReportProgress("Map", 1);
    for (int i = 0; i < 20 && typing.GetAnimatingString().isEmpty(); ++i) Frame(0.1f);
    EXPECT_TRUE(QString("Hello there").startsWith(typing.GetAnimatingString()));
    EXPECT_LT(typing.GetAnimatingString().size(), 11);
    typing.StopAnimation();
    EXPECT_EQ(typing.GetAnimatingString(), "Hello there");
    typing.StopAnimation();
    EXPECT_EQ(Dialogue->GetText(), "Two");
    Frame(3);
    Frame(3);
    EXPECT_EQ(typing.GetAnimatingString(), "Two");
}

TEST_F(DialogsTest, HasAViewForEveryDialog) {
    EXPECT_EQ(ViewFaults(*MakeOwned<AlertViewModel>()), "");
    EXPECT_EQ(ViewFaults(*MakeOwned<AchievementViewModel>()), "");
    EXPECT_EQ(ViewFaults(Root.PopupTextViewModel()), "");
    EXPECT_EQ(ViewFaults(*Dialogue), "");
    const Owned<ActionSheetViewModel> sheet = MakeOwned<ActionSheetViewModel>();
    sheet->AddButton(MakeOwned<ActionSheetButtonViewModel>(std::make_shared<CustomButton>("Choice")));
    EXPECT_EQ(ViewFaults(*sheet), "");
}

} // namespace
} // namespace Palvo
