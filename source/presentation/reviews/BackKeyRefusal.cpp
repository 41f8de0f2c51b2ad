#include "presentation/reviews/BackKeyRefusal.h"

#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "ui/framework/HardwareBackButtonController.h"

REFLECT(BackKeyRefusal)
{}

void BackKeyRefusal::OnBackEvent()
{
    Machine::Get().ShowToast("GOING TO PREVIOUS SCREEN NOT ALLOWED");
}

void BackKeyRefusal::OnEnable()
{
    Orvel::HardwareBackButtonController::AddListener(*this);
}

void BackKeyRefusal::OnDisable()
{
    Orvel::HardwareBackButtonController::RemoveListener(*this);
}
