#include "modules/empire/members/InstallMembers.h"

#include "modules/empire/members/EmpireDetailsView.h"
#include "modules/empire/members/EmpirePlayerKickedService.h"
#include "modules/empire/members/EmpireRefreshCommandService.h"
#include "modules/empire/members/EmpireRevoltViewModel.h"
#include "modules/empire/members/MemberProfileScreen.h"
#include "screens/Screen.h"

namespace Palvo {

void InstallMembers(Container& container) {
    container.BindSelf<EmpireRefreshCommandService>().Eager();
    container.Bind<EmpirePlayerKickedService, IInitializable>().To<EmpirePlayerKickedService>();
    container.BindSelf<EmpireMemberNeeds>();
    container.Bind<EmpireDetailsView, IEmpireDetails>().To<EmpireDetailsView>();
    for (const char* name : {"EmpiresDetailView", "EmpireDetail"}) // on the map, and in the city
        BindSameScreen<EmpireDetailsView>(container, name);
    container.Bind<IEmpireCityScreen>().To<MemberProfileScreen>();
    BindScreen<EmpireRevoltViewModel>(container, "Revolt");
}

} // namespace Palvo
