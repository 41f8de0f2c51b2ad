/*
 * Drives the interface of a match that is only watched. Join shows the view and ties it to the
 * match: an armed ball hides the waiting message, joining the room again shows it, and the end of
 * the match or a forfeit raises a final popup. OnFrame keeps the controls, the players' cards and
 * the message about the batsman in step with the match. EndSpectate is the way out that the popups
 * lead to: it disconnects, closes the view and leaves the match.
 */
#include "online/spectate/SpectateView.h"

#include "core/events/Toasts.h"
#include "core/logging/LoggerUtil.h"
#include "core/util/Terms.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/Ui.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "online/match/RoleOwners.h"
#include "online/match/turns/MPTimerPanel.h"
#include "online/match/turns/PingStatusView.h"
#include "online/session/MLManager.h"
#include "presentation/cutscenes/CutScenesController.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/InGameState.h"
#include "ui/SceneParts.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

using Orvel::UI::PopupBuilder;
using Orvel::UI::SpectateView;

REFLECT(SpectateView)
{
    Base<AbstractResuableUI>();
    FIELD(m_Cards);
    FIELD(m_Controls);
    FIELD(m_Exit);
    FIELD(m_Camera);
    FIELD(m_CameraPanel);
    FIELD(m_PopUp);
    FIELD(m_DescriptionText);
    METHOD(EndSpectate);
    METHOD(ChangeCamera);
}

namespace
{
std::string DescribeForfeit()
{
    const MLManager& session = MLManager::Instance();
    const UserTeam   loser   = session.GetForfeiter();
    if (loser == UserTeam::None)
        return session.GetIsWatchedMatchOver() ? "The match is over." : "This match can't be watched any longer.";
    // The winner is the side that didn't forfeit, so a loser of TeamA gives the names of TeamB. An
    // empty text means that no player is seated there, and the computer is named as the winner.
    const std::string winners = session.GetSeats().GetNames(loser == UserTeam::TeamA ? UserTeam::TeamB : UserTeam::TeamA);
    return winners.empty() ? "The players gave up: the computer won." : WithName("{} won: the other side gave up.", winners);
}
}

void SpectateView::Join(GamePlayController& play)
{
    LoggerUtil::Log(" ----- resetForSpectateToStart -------- ");
    SpectateView* view = ResuableUIContainer::Show<SpectateView>();
    view->showPopUp(true, "WAITING FOR LIVE COVERAGE");
    ResuableUIContainer::Show<PingStatusView>()->MoveLeft();
    MatchEvents::Get().onBallArmed.Add(*view, [view] { view->showPopUp(false); });
    // After a lost line the match is asked for again.
    MLManager::Instance().onMLEvent.Add(*view, [view](const MLEventData& news) {
        if (news.Parameters.contains(MLManagerEvents::kPlayerJoinedTheRoom))
            view->showPopUp(true, "WAITING FOR LIVE COVERAGE");
    });
    // The handler makes no use of its Resume. The player goes on by pressing OK, which calls
    // EndSpectate.
    play.GetStages().Add(Stage::MatchEnd, *view, [view](Resume) { view->ShowEnd("The match is over."); });
    MLManager::Instance().onForfeit.Add(*view, [view](bool) { view->ShowEnd(DescribeForfeit()); });
}

// The popup doesn't listen to the hardware back button, so that it isn't dismissed without
// EndSpectate.
void SpectateView::ShowEnd(std::string_view words)
{
    PopupBuilder::Reset()
        .SetTitle("SPECTATE")
        .SetDescription(words)
        .SetButton("OK", WhileAlive(*this, [this] { EndSpectate(); }))
        .SubscribeToHardwareBackBtn(false)
        .Show();
}

void SpectateView::OnInitialize()
{
    const int chosen = static_cast<int>(GameManager::Instance()->GetMatchTerms().BattingCamSelected);
    int       camera = 0;
    // A name's position in this list is the number of its camera, which is compared with
    // BattingCamSelected and later cast to BattingCam. The names therefore have to keep the order
    // of that enum: if the chosen value is 1, the toggle of CloseCam is switched on.
    for (const char* name : { "BroadcastCam", "CloseCam", "ProCam" })
    {
        GameObject* object = m_CameraPanel ? m_CameraPanel.Get()->FindPath(name) : nullptr;
        if (Toggle* toggle = object ? object->Get<Toggle>() : nullptr)
        {
            // Set before the listener is added, so that showing the current choice doesn't run
            // OnClickCamButton.
            toggle->SetIsOn(camera == chosen);
            toggle->onChanged.Add(*this, [this, camera](bool isOn) {
                if (isOn)
                    OnClickCamButton(camera);
            });
            // Choosing the current camera again doesn't switch the toggle on anew, so it is
            // handled separately and closes the panel as well.
            toggle->onPressedAgain.Add(*this, [this, camera] { OnClickCamButton(camera); });
        }
        // Counts even if a toggle was not found, so that the cameras after it keep their numbers.
        ++camera;
    }
    SetShown(m_CameraPanel, false);
}

void SpectateView::OnShow()
{
    // The cards stay hidden until ShowPlayers has a match and a seated player for them.
    for (const Handle<MPTimerCard>& card : m_Cards)
        card.Get()->GetGameObject().SetActive(false);
}

// Those who neither bat nor bowl step back.
void SpectateView::ShowPlayers()
{
    const GamePlayController* play  = GamePlayController::Instance();
    const MatchInfo*          match = play ? play->GetMatchInfo() : nullptr;
    if (!match)
        return;
    const MatchSeats& seats  = MLManager::Instance().GetSeats();
    const RoleOwners  owners = GetRoleOwners(*match, seats);
    // The shorter list sets the limit: with 4 cards and 2 players only the first 2 cards are used,
    // and the others stay as OnShow left them.
    for (std::size_t i = 0; i < std::min(m_Cards.size(), seats.GetPlayers().size()); ++i)
    {
        const SeatedPlayer& player = seats.GetPlayers()[i];
        MPTimerCard&        card   = *m_Cards[i].Get();
        // An inactive card, as OnShow leaves it, is given its player first. ShowWaiting below runs
        // on every frame, because the striker and the bowler change during the match.
        if (!card.GetGameObject().GetIsActive())
            card.ShowPlayer(player, match);
        // Owners are compared by address, so they must point at the players inside this same
        // `seats` object. A copy of a player would never match.
        card.ShowWaiting(owners.striker == &player || owners.bowler == &player);
    }
}

void SpectateView::OnFrame()
{
    // During play the match keeps the keys for bat and ball. A spectator has neither, and presses the buttons here with them.
    Ui::Get().focus.SetTakesKeys(true);

    const GamePlayUIController* screens = GamePlayUIController::Instance();
    // If there is no screen controller this is false, and the controls are shown instead of the
    // exit button.
    const bool                  hasCard = screens && screens->GetIsScreenOpen();
    SetShown(m_Controls, !hasCard);
    SetShown(m_Exit, hasCard);

    // From the score card until the next ball is armed
    const GamePlayController*  play   = GamePlayController::Instance();
    const CutScenesController* scenes = CutScenesController::Instance();
    // All conditions have to hold together: no batsman selected yet, a score card event set, the
    // in-game state on screen and no cutscene running. This only turns the message on; the
    // onBallArmed handler from Join turns it off.
    if (const MatchInfo* match = play ? play->GetMatchInfo() : nullptr;
        match && !match->isBatsmanSelected && play->GetFlow().GetScoreCardEvent() != ScoreCardEvent::kNone && screens &&
        screens->CheckIsCurrentState<InGameState>() && scenes && scenes->CurrentCutSceneID() == CutSceneID::kNone)
        showPopUp(true, "WAITING FOR BATSMAN");

    ShowPlayers();
}

// Hiding leaves the old words in place. They are replaced the next time the popup is shown, and a
// call without `text` then passes an empty one.
void SpectateView::showPopUp(bool enabled, std::string_view text)
{
    SetShown(m_PopUp, enabled);
    if (enabled)
        SetWords(m_DescriptionText, text);
}

void SpectateView::ChangeCamera()
{
    if (m_CameraPanel)
        m_CameraPanel.Get()->SetActive(!m_CameraPanel.Get()->GetIsActive());
}

void SpectateView::OnClickCamButton(int camera)
{
    GameManager& game = *GameManager::Instance();
    // Has to come before SetBattingCam, since afterwards the stored camera would equal the chosen
    // one and the message would never appear.
    if (game.GetMatchTerms().BattingCamSelected != static_cast<BattingCam>(camera))
        Toasts::Raise("settings will effect from next ball", true);
    game.SetBattingCam(static_cast<BattingCam>(camera));
    SetShown(m_CameraPanel, false);
    Ui::Get().focus.Set(m_Camera.Get());  // not the button beside it, which ends the match for him
}

void SpectateView::AskToLeave()
{
    PopupBuilder::Reset()
        .SetTitle("SPECTATE")
        .SetDescription("Do you want to stop watching?")
        .SetButton("Yes", WhileAlive(*this, [this] { EndSpectate(); }))
        .SetButton("No")
        .Show();
}

void SpectateView::EndSpectate()
{
    MLManager::Instance().Disconnect();
    Close();
    // The controller may be gone by now, and then there is no match left to leave.
    if (GamePlayController* play = GamePlayController::Instance())
        play->GetFlow().LeaveMatch();
}
