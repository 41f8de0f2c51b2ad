#include "presentation/screens/InGameState.h"

#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/UIInGameScreens.h"
#include "ui/framework/HardwareBackButtonController.h"

REFLECT(InGameState)
{
    Base<Orvel::UI::State>();
}

void InGameState::OnShow()
{
    Orvel::HardwareBackButtonController::AddListener(*this);
    if (GamePlayController* play = GamePlayController::Instance())
        play->SetGamePaused(false, true);
    if (GamePlayUIController* screens = GamePlayUIController::Instance())
        screens->OnInGameMainPanelEnable.Call(true);
}

void InGameState::OnClickBack()
{
    const GamePlayController* play = GamePlayController::Instance();
    if (UIInGameScreens* hud = play ? play->GetUIInGameHUD() : nullptr)
        hud->OnBackKey();
}
