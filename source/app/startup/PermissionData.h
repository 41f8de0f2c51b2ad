#pragma once

#include <string>
#include <vector>

// The permissions that a phone's system grants. "android.permission." and the name here make the system's name.
enum class EPermission {
    WRITE_EXTERNAL_STORAGE,
    RECORD_AUDIO,
    ACCESS_FINE_LOCATION,
    ACCESS_COARSE_LOCATION,
    ADD_VOICEMAIL,
    BODY_SENSORS,
    CALL_PHONE,
    CAMERA,
    GET_ACCOUNTS,
    PROCESS_OUTGOING_CALLS,
    READ_CALENDAR,
    READ_CALL_LOG,
    READ_CONTACTS,
    READ_EXTERNAL_STORAGE,
    READ_PHONE_STATE,
    READ_SMS,
    RECEIVE_MMS,
    RECEIVE_SMS,
    RECEIVE_WAP_PUSH,
    SEND_SMS,
    USE_SIP,
    WRITE_CALENDAR,
    WRITE_CALL_LOG,
    WRITE_CONTACTS,
    POST_NOTIFICATIONS
};

struct PermissionInfo
{
    EPermission permission = EPermission::POST_NOTIFICATIONS;
    bool        isMust     = false;  // the game can't be played without it
    std::string goToSettingText;     // shown to a player who has refused it
};

// content/Settings/PermissionData.json
struct PermissionData
{
    bool                        showNativePopupForPermissionInfo = false;  // explains the permissions before the system asks
    std::string                 headingText;
    std::string                 permissionInfoText;
    std::vector<PermissionInfo> permissionList;
};
