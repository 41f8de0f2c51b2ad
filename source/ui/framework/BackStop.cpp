/*
 * Listens for the back key only while enabled, and so takes it from listeners of lower priority.
 */
#include "ui/framework/BackStop.h"

#include "engine/reflection/Reflect.h"
#include "ui/framework/HardwareBackButtonController.h"

REFLECT(BackStop)
{}

void BackStop::OnEnable()
{
    Orvel::HardwareBackButtonController::AddListener(*this);
}

void BackStop::OnDisable()
{
    Orvel::HardwareBackButtonController::RemoveListener(*this);
}
