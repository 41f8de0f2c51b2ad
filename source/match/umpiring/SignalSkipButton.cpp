#include "match/umpiring/SignalSkipButton.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Ui.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/umpiring/UmpireController.h"

REFLECT(SignalSkipButton)
{
    FIELD(m_SkipSignal);
    METHOD(OnSkip);
}

void SignalSkipButton::OnFrame()
{
    const GamePlayController* play    = GamePlayController::Instance();
    const UmpireController*   umpires = play ? play->GetUmpireController() : nullptr;
    Button*                   button  = m_SkipSignal.Get();
    if (!umpires || !button)
        return;
    const Drivers drivers  = play->GetDrivers();
    const bool    isOnline = drivers.bowler == Driver::Remote || drivers.striker == Driver::Remote;
    const bool    isShown  = umpires->GetIsSignalling() && !isOnline && !play->GetIsGamePaused();
    const bool    isNew    = isShown && !button->GetIsActiveAndEnabled();
    button->GetGameObject().SetActive(isShown);
    // A player who is just writing in the chat keeps the keys, or the rest of his words would skip and bowl.
    const Control* focused = Ui::Get().focus.Get();
    if (!isNew || (focused && focused->GetReadsKeys()))
        return;
    Ui::Get().focus.SetTakesKeys(true);
    Ui::Get().focus.SetAlone(button);
}

void SignalSkipButton::OnSkip()
{
    GamePlayController* play = GamePlayController::Instance();
    if (!play || !play->GetUmpireController())
        return;
    play->GetUmpireController()->Skip();
    play->GetFlow().SkipShow();
}
