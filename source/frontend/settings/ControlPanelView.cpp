#include "frontend/settings/ControlPanelView.h"

#include "core/settings/Settings.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/Ball.h"
#include "match/gameplay/GamePlayController.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/widgets/ChoiceRow.h"

REFLECT(Orvel::UI::ControlPanelView)
{
    FIELD(m_Schemes);
}

namespace Orvel::UI
{
void ControlPanelView::OnCreate()
{
    m_Schemes.Get()->onChosen.Add(this, &ControlPanelView::OnClickButton);
}

void ControlPanelView::OnEnable()
{
    m_Schemes.Get()->SetChosen(Settings::GetIsSwipeControl() ? 0 : 1);
    Settings::MarkControlsAsSeen();
}

void ControlPanelView::OnClickButton(int option)
{
    const bool isSwipe = option == 0;
    Settings::SetControlScheme(isSwipe ? ControlScheme::ClassicSwipe : ControlScheme::Joystick);
    const GamePlayController* play = GamePlayController::Instance();
    const Ball*               ball = play ? play->GetBallController() : nullptr;
    if (ball && ball->GetIsBallReleased())
        return Machine::Get().ShowToast("CONTROLS WILL BE CHANGED IN NEXT BALL CYCLE.");
    AnalyticsEvent::Instance().OnControlChange(isSwipe, false);
}
}
