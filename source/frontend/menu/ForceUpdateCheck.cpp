#include "frontend/menu/ForceUpdateCheck.h"

#include "core/settings/Release.h"
#include "engine/device/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "ui/popup/PopupBuilder.h"

REFLECT(ForceUpdateCheck)
{}

void ForceUpdateCheck::OnStart()
{
    using Orvel::UI::PopupBuilder;
    const Release release = Release::Load();
    if (Preferences::Get().GetFloat("REQ_VERSION") <= release.buildNumber)
        return;
    PopupBuilder::Reset()
        .SetTitle("NEW VERSION AVAILABLE")
        .SetDescription("We've made some changes to the game that will improve your experience.")
        .SetButton(
            "UPDATE NOW", [page = release.storePage] { Machine::Get().OpenAddress(page); }, PopupBuilder::AfterClick::Stays)
        .SubscribeToHardwareBackBtn(false)
        .Show();
}
