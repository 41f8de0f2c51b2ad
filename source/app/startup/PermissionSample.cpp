/*
 * Runs the permission check as soon as the component starts and writes the outcome into a text, or
 * does nothing without a PermissionController.
 */
#include "app/startup/PermissionSample.h"

#include "app/startup/PermissionController.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"

REFLECT(PermissionSample)
{
    FIELD(m_StatusText);
    METHOD(Check);
}

void PermissionSample::Check()
{
    if (PermissionController* permissions = PermissionController::Instance())
        permissions->CheckPermissions(WhileAlive(*this, [this] { SetWords(m_StatusText, "All permission given"); }));
}
