#include "presentation/screens/MatchScreen.h"

#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Control.h"
#include "engine/ui/Ui.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchVisibility.h"
#include "presentation/screens/GamePlayUIController.h"
#include "ui/framework/HardwareBackButtonController.h"

REFLECT(MatchScreen)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_IsPlaySeen);
    OPTIONAL_FIELD(m_FirstControl);
}

MatchInfo* MatchScreen::FindMatch()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetMatchInfo() : nullptr;
}

void MatchScreen::OnShow()
{
    Orvel::HardwareBackButtonController::AddListener(*this);
    if (GamePlayUIController* screens = GamePlayUIController::Instance())
        screens->ShowBlackBg(!m_IsPlaySeen);
    if (GamePlayController* play = GamePlayController::Instance())
    {
        play->SetGamePaused(true, true);
        play->GetVisibility().Hide(*this, Sight::FieldMap | Sight::Controls);  // they have other canvases
    }
    if (MatchInfo* match = FindMatch())
        Fill(*match);
    if (m_FirstControl)
        Ui::Get().focus.Offer(m_FirstControl.Get());
}

void MatchScreen::OnHide()
{
    if (GamePlayUIController* screens = GamePlayUIController::Instance())
        screens->ShowBlackBg(false);
    if (const GamePlayController* play = GamePlayController::Instance())
        play->GetVisibility().Restore(*this);
}

void MatchScreen::RefuseBack()
{
    Machine::Get().ShowToast("GOING TO PREVIOUS SCREEN NOT ALLOWED");
}
