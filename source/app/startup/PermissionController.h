#pragma once

#include "app/startup/PermissionData.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <memory>

enum class Permission;

// Asks for the system's permissions one by one, before the sign-in. It repeats the question for a necessary permission until
// the player grants it or opens the system's settings; he may refuse any other.
class PermissionController : public Component
{
    REFLECTED(PermissionController);

public:
    static PermissionController* Instance() { return instance.Get(); }  // null outside the login scene

    // Calls `onSettled` when all questions are answered. Without an argument, it asks again from the first question, and then
    // calls the last `onSettled`.
    void CheckPermissions(std::function<void()> onSettled = {});

    void OnPermissionInfoCloseBtnClick();
    void GoTOSetting();

protected:
    void OnCreate() override;

private:
    void CheckCurrent();
    void OnAnswered(Permission answer);
    void ShowInfo() const;
    void ShowWayToSettings() const;
    bool GetIsAnythingToAsk() const;
    void OnFocusChanged(bool hasFocus);

    static inline Handle<PermissionController> instance;

    std::shared_ptr<PermissionData> m_PermissionData;
    std::function<void()>           _callBack;
    std::size_t                     _CurrentPermissionIndex         = 0;
    bool                            checkPermissionInAppFocusChange = false;  // the player has gone to the settings
};
