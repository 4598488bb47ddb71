#include "modules/empire/creation/EmpireEditDetailsViewModel.h"
#include "modules/empire/tests/CityFixture.h"

namespace Palvo {
namespace {

struct EmpireFormTest : CityFixture {
    EmpireEditDetailsViewModel Form{{Get<IEmpireService>(),
                                     Get<SetEmpireCityServiceEmpireServiceEntrySignal>(), Texts,
                                     Get<ErrorNotices>(), Get<Navigator>(), Get<Travel>()}};
    std::string Told;
    bool IsSilent = false;

    EmpireFormTest() {
        Standing.Empire->Name = "Hill";
        Standing.Empire->GhLevelRequired = 1;
        Standing.Empire->InviteType = EmpireInviteTypeEnum::Open;
        Empires.Get = [this](const std::string&) {
            return IsSilent ? Promise<Ref<EmpireRetrieve>>::Rejected(HTTPErrorException(0, "No answer"))
                            : Answered(Standing);
        };
        Form.OnSaved.Subscribe(nullptr, [this](const Ref<IEmpireServiceEntry>& empire) {
            Told += "saved " + empire->Name() + " ";
        });
        Empires.Put = [this](const std::string&, const UpdateEmpireArgs& args) {
            Told += "paid ";
            Standing.Empire->Name = *args.EmpireName;
            return Promise<>::Rejected(HTTPErrorException(0, "No answer"));
        };
        const auto allowed = std::make_shared<EmpireRecommendationsRetrieve>();
        allowed->EmpireSettings = std::make_shared<EmpireSettings>(
            EmpireSettings{.MinGhLevelRequired = 1, .MaxGhLevelRequired = 5});
        Form.Setup(Get<IEmpireService>().GetEmpire("home").Value(), allowed);
    }
};

// One that went through after all closes the form by itself, unless the player has written on.
TEST_F(EmpireFormTest, AChangeIsPaidOnce) {
    Form.OnCreateButtonPressed(); // nothing has changed
    EXPECT_EQ(std::exchange(Told, ""), "saved Hill ");
    for (const bool writesOn : {false, true}) {
        const std::string name = writesOn ? "Dale" : "Mill";
        IsSilent = true;
        Form.SetInputEmpireName(QString::fromStdString(name));
        Form.OnCreateButtonPressed();
        if (writesOn) Form.SetInputEmpireName("Dale End");
        IsSilent = false;
        PassFrames(6);
        EXPECT_EQ(std::exchange(Told, ""), writesOn ? "paid " : "paid saved Mill ");
    }
    Form.SetInputEmpireName("Dale");
    Form.OnCreateButtonPressed();
    EXPECT_EQ(Told, "saved Dale ");
}

TEST_F(EmpireFormTest, ForgetsTheEmpireThatThePlayerHasLeft) {
    const Promise<> answer;
    Empires.Put = [&](const std::string&, const UpdateEmpireArgs&) { return answer; };
    Form.SetInputEmpireName("Mill");
    Form.OnCreateButtonPressed();
    Form.Setup(nullptr, std::make_shared<EmpireRecommendationsRetrieve>());
    answer.Reject(Error("No"));
    CommandNews::Instance().DoneAfterAll.Raise(); // something else was done
    EXPECT_EQ(Told, "");
}

} // namespace
} // namespace Palvo
