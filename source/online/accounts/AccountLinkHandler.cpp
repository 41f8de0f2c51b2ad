#include "online/accounts/AccountLinkHandler.h"

#include "core/defines/SceneDefines.h"
#include "core/events/Toasts.h"
#include "core/sound/SoundManager.h"
#include "data/saves/CachedData.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "online/accounts/AccountManager.h"
#include "online/backend/Backend.h"
#include "online/cloud/CloudSave.h"
#include "presentation/replays/HighlightsData.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/popup/PopupBuilder.h"
#include "user/notifications/MobileNotificationManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/ChallengeEnergy.h"
#include "user/remote/RemoteConfigHandler.h"

using Orvel::UI::PopupBuilder;

REFLECT(AccountLinkHandler)
{}

namespace
{
template <class... Kept>
bool GetIsAnyOf(const GameObject& object)
{
    return (object.Get<Kept>() || ...);
}
}

void AccountLinkHandler::Begin(Choice choice)
{
    s_Choice = choice;
    SoundManager::Instance().StopMainMenuSound();
    Scenes::Get().LoadAlone(Defines::GetSceneName(Defines::SceneID::AccountLinkScene));
}

bool AccountLinkHandler::FollowOtherDevice()
{
    if (!CloudSave::Instance().TakeNewsOfOtherDevice())
        return false;
    Toasts::Raise("You have played on another device.");
    Begin(Choice::Reload);
    return true;
}

void AccountLinkHandler::ForceDestroyInstances()
{
    GamePrefsManager::Instance().WaitUntilSaved();
    for (GameObject* object : std::vector(Scenes::Get().GetKept().GetRoots()))
        if (object->GetName().starts_with("(singleton)") &&
            !GetIsAnyOf<Accounts, AccountManager, Backend, CloudSave, GamePrefsManager, RemoteConfigHandler>(*object))
            object->Destroy();
    CachedData::DestroyInstance();
}

void AccountLinkHandler::OnStart()
{
    // Popups outlive their scene, and this one asks about the older progress. Not earlier: the scene might ask again.
    PopupBuilder::ForceHide();
    ForceDestroyInstances();
    if (s_Choice == Choice::Reload)
        return Leave(true);
    MobileNotificationManager::DeletePending();
    if (s_Choice == Choice::Nothing)
        return DeleteLocalData();
    if (s_Choice == Choice::SignOut)
        return AccountManager::Instance().SignOut(WhileAlive(*this, [this] { Leave(true); }));
    AccountManager::Instance().SignInAfterAll(WhileAlive(*this, [this](bool isSignedIn) {
        AnalyticsEvent::Instance().UserLogin(isSignedIn);
        isSignedIn ? Move() : Leave(false);
    }));
}

void AccountLinkHandler::DeleteLocalData()
{
    DeleteAllOfPlayer();
    AccountManager::Instance().ForgetDeletedUser();
    ChallengeEnergy::Instance().Forget();
    AnalyticsEvent::Instance().Forget();
    CloudSave::Instance().ClearProgressIndicators();
    Leave(true);
}

void AccountLinkHandler::Move()
{
    // If the account's progress has changed on another device too, the sign-in scene asks once more.
    const auto leave = WhileAlive(*this, [this](CloudSave::Outcome outcome) { Leave(outcome != CloudSave::Outcome::Failed); });
    if (s_Choice == Choice::CloudProgress)
        CloudSave::Instance().TakeCloudProgress(leave);
    else
        CloudSave::Instance().KeepDeviceProgress(leave);
}

// Without an answer from the server nothing has changed, and the next start asks again.
void AccountLinkHandler::Leave(bool isDone)
{
    const auto goOn = [] { Scenes::Get().Load(Defines::GetSceneName(Defines::SceneID::LOGIN_SCREEN)); };
    if (isDone)
        return goOn();
    PopupBuilder::Reset()
        .SetTitle("ALERT!")
        .SetDescription(CloudSave::Instance().GetIsFull() ? CloudSave::FullWords : "Something went wrong. Please try again.")
        .SetButton("OK", goOn)
        .SubscribeToHardwareBackBtn(false)
        .Show();
}
