#include "presentation/screens/UIPauseInterruptPopup.h"

#include "engine/reflection/Reflect.h"
#include "presentation/screens/GamePlayUIController.h"

REFLECT(UIPauseInterruptPopup)
{
    Base<MatchScreen>();
    METHOD(OnResumeButtonClicked);
}

bool UIPauseInterruptPopup::GetIsOpen()
{
    GamePlayUIController* screens = GamePlayUIController::Instance();
    return screens && screens->CheckIsCurrentState<UIPauseInterruptPopup>();
}

void UIPauseInterruptPopup::OnFrame()
{
    // The match may have opened its next screen meanwhile, such as the toss. It would never come back.
    if (m_FramesLeft > 0 && --m_FramesLeft == 0 && GetIsOpen())
        GamePlayUIController::Instance()->ShowPlay();
}
