/*
 * Walks through a list of permissions and calls back at its end. CheckPermissions starts at the
 * first entry, if need be after a popup that explains the questions. CheckCurrent handles one
 * entry, and OnAnswered decides whether to go on, ask again or point to the system's settings.
 * After a visit to the settings, the returning focus starts the walk again with the callback kept
 * from before.
 */
#include "app/startup/PermissionController.h"

#include "core/logging/LoggerUtil.h"
#include "engine/app/Application.h"
#include "engine/app/Engine.h"
#include "engine/device/Machine.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "ui/popup/PopupBuilder.h"

REFLECT_ENUM(Permission, Denied, Granted, ShouldAsk)
REFLECT_ENUM(EPermission, WRITE_EXTERNAL_STORAGE, RECORD_AUDIO, ACCESS_FINE_LOCATION, ACCESS_COARSE_LOCATION, ADD_VOICEMAIL,
             BODY_SENSORS, CALL_PHONE, CAMERA, GET_ACCOUNTS, PROCESS_OUTGOING_CALLS, READ_CALENDAR, READ_CALL_LOG,
             READ_CONTACTS, READ_EXTERNAL_STORAGE, READ_PHONE_STATE, READ_SMS, RECEIVE_MMS, RECEIVE_SMS, RECEIVE_WAP_PUSH,
             SEND_SMS, USE_SIP, WRITE_CALENDAR, WRITE_CALL_LOG, WRITE_CONTACTS, POST_NOTIFICATIONS)

REFLECT(PermissionInfo)
{
    FIELD(permission);
    FIELD(isMust);
    FIELD(goToSettingText);
}

REFLECT(PermissionData)
{
    FIELD(showNativePopupForPermissionInfo);
    FIELD(headingText);
    FIELD(permissionInfoText);
    FIELD(permissionList);
}

REFLECT(PermissionController)
{}

namespace
{
constexpr const char* DataPath        = "Settings/PermissionData";
constexpr const char* IsInfoClosedKey = "isPermissionInfoPopupShown";

// The enum value's own name becomes part of the system's: CAMERA gives
// "android.permission.CAMERA". Renaming a value in EPermission would thus ask for something else.
std::string GetSystemName(const PermissionInfo& info)
{
    return "android.permission." + ToText(info.permission);
}
}

void PermissionController::OnCreate()
{
    // A second controller removes itself before it subscribes below, so only one reacts when the
    // focus returns.
    if (instance)
        return GetGameObject().Destroy();

    instance = this;
    GetGameObject().SetName("PermissionController");
    m_PermissionData = Resources::Get().Load<PermissionData>(DataPath);
    // The other methods use m_PermissionData without a test, so it must not stay null if the
    // resource can't be loaded.
    if (!m_PermissionData)
        m_PermissionData = std::make_shared<PermissionData>();
    Application::Get().onFocusChanged.Add(this, &PermissionController::OnFocusChanged);
}

void PermissionController::CheckPermissions(std::function<void()> onSettled)
{
    // One visit to the settings restarts the walk once: later changes of focus do nothing until
    // GoTOSetting sets this again.
    checkPermissionInAppFocusChange = false;
    // OnFocusChanged calls without an argument, which must not erase the callback that is still
    // waiting.
    if (onSettled)
        _callBack = std::move(onSettled);
    _CurrentPermissionIndex = 0;

    const bool wantsInfo =
        m_PermissionData->showNativePopupForPermissionInfo && Preferences::Get().GetInt(IsInfoClosedKey) != 1;
    // Both ways reach CheckCurrent: the popup does so when the player presses OK.
    if (wantsInfo && GetIsAnythingToAsk())
        ShowInfo();
    else
        CheckCurrent();
}

// On computers, and if everything is granted, no question follows, so none needs to be explained.
bool PermissionController::GetIsAnythingToAsk() const
{
    return std::ranges::any_of(m_PermissionData->permissionList, [](const PermissionInfo& info) {
        return Machine::Get().GetPermission(GetSystemName(info)) != Permission::Granted;
    });
}

void PermissionController::CheckCurrent()
{
    // Past the last entry, everything is settled. An empty list gets here at once.
    if (_CurrentPermissionIndex >= m_PermissionData->permissionList.size())
    {
        if (_callBack)
            _callBack();
        return;
    }

    const std::string name  = GetSystemName(m_PermissionData->permissionList[_CurrentPermissionIndex]);
    const Permission  known = Machine::Get().GetPermission(name);
    LoggerUtil::Log("Check Permission : " + name);
    LoggerUtil::Log("Check Result : " + ToText(known));
    // Only ShouldAsk leads to a question by the system. A permission already granted or denied is
    // treated like an answer just given.
    if (known != Permission::ShouldAsk)
        return OnAnswered(known);
    Machine::Get().AskPermission(name, [walk = Handle<PermissionController>(this), name](Permission answer) {
        LoggerUtil::Log("Request Permission : " + name);
        LoggerUtil::Log("Requset Result : " + ToText(answer));
        if (walk)
            walk.Get()->OnAnswered(answer);
    });
}

// A necessary permission that is denied stops the walk at the popup. An optional one moves on
// whatever the answer, and so does a granted one. A necessary one that is still ShouldAsk keeps
// its index, so CheckCurrent asks again. If an optional entry 0 is denied, the index becomes 1; if
// a necessary entry 1 is then denied, it stays 1.
void PermissionController::OnAnswered(Permission answer)
{
    const bool isMust = m_PermissionData->permissionList[_CurrentPermissionIndex].isMust;
    if (isMust && answer == Permission::Denied)
        return ShowWayToSettings();
    if (!isMust || answer == Permission::Granted)
        ++_CurrentPermissionIndex;
    CheckCurrent();
}

void PermissionController::ShowInfo() const
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle(m_PermissionData->headingText)
        .SetDescription(m_PermissionData->permissionInfoText)
        .SetButton("OK", [walk = instance] { walk.Get()->OnPermissionInfoCloseBtnClick(); })
        .SubscribeToHardwareBackBtn(false)
        .Show();
}

void PermissionController::OnPermissionInfoCloseBtnClick()
{
    // Noted when the player presses OK and not when the popup opens, so an explanation he hasn't
    // confirmed comes again.
    Preferences::Get().SetInt(IsInfoClosedKey, 1);
    CheckCurrent();
}

// The walk rests here with its index unchanged. With the back button switched off, the popup leads
// only to the settings or out of the game.
void PermissionController::ShowWayToSettings() const
{
    LoggerUtil::Log("Permissin Denied show the popup to go to setting");
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle(m_PermissionData->headingText)
        .SetDescription(m_PermissionData->permissionList[_CurrentPermissionIndex].goToSettingText)
        .SetButton("Settings", [walk = instance] { walk.Get()->GoTOSetting(); })
        .SetButton("Quit", [] { Engine::Get().Quit(); })
        .SubscribeToHardwareBackBtn(false)
        .Show();
}

void PermissionController::GoTOSetting()
{
    // Set before the settings open, so that the focus coming back from them is recognised.
    checkPermissionInAppFocusChange = true;
    Machine::Get().OpenSettings();
}

// Losing the focus does nothing, and neither does a return from anywhere but the settings: a walk
// in progress must not start over.
void PermissionController::OnFocusChanged(bool hasFocus)
{
    if (hasFocus && checkPermissionInAppFocusChange)
        CheckPermissions();
}
