#include "presentation/screens/UIPauseInterruptPopup.h"

#include "engine/reflection/Reflect.h"
#include "presentation/screens/GamePlayUIController.h"

REFLECT(UIPauseInterruptPopup)
{
    Base<MatchScreen>();
    METHOD(OnResumeButtonClicked);
}

void UIPauseInterruptPopup::OnResumeButtonClicked()
{
    GamePlayUIController::Instance()->ShowPlay();
}
