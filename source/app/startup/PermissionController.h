#pragma once

#include "app/startup/PermissionData.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <functional>
#include <memory>

enum class Permission;

// Asks for one permission after the other, before anybody signs in. What the game must have, it asks for until it is
// granted, or until the player has been to the system's settings; the rest is his choice.
class PermissionController : public Component
{
    REFLECTED(PermissionController);

public:
    static PermissionController* Instance() { return instance.Get(); }  // none outside the login scene

    // The call comes when all is settled. Without one: once more from the first, for the last one who asked.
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
