/*
 * Runs the auction scene from the choice of a team until the player leaves for another scene.
 * OnStart makes sure that a league exists, then opens the team choice, the retentions or the
 * bidding, depending on how far the auction has come. From then on OnFrame advances the floor and
 * answers each change of its stage with a screen or a popup, whose buttons call back into the
 * floor. The floor is made on demand and works on the league's book, so it must go before the
 * league replaces that book.
 */
#include "modes/auctionhall/AuctionController.h"

#include "core/sound/SoundManager.h"
#include "economy/store/StoreTransactionHandler.h"
#include "engine/Random.h"
#include "engine/WhileAlive.h"
#include "engine/app/Application.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"
#include "modes/auction/AuctionLeague.h"
#include "modes/auctionhall/AuctionHUD.h"
#include "modes/auctionhall/AuctionPauseView.h"
#include "modes/auctionhall/AuctionSquads.h"
#include "modes/auctionhall/AuctionTeamView.h"
#include "modes/auctionhall/PlayerList.h"
#include "modes/auctionhall/RetentionScreen.h"
#include "presentation/commentary/CommentaryManager.h"
#include "setup/options/Costs.h"
#include "ui/framework/StateMachine.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"
#include "user/remote/CloudBackup.h"

REFLECT(AuctionController)
{}

namespace
{
using Orvel::UI::PopupBuilder;
using Orvel::UI::StateMachine;

// A time scale: at 1.5, a wait of 3 seconds in the auction takes 2 real seconds.
constexpr float FastSpeed = 1.5f;

// Whether the auction waits for an answer to a popup.
bool GetIsQuestion(AuctionFloor::Stage stage)
{
    using enum AuctionFloor::Stage;
    // These are the stages for which OnStageChanged builds a popup. OnFrame reopens a missing
    // popup only for them, so a new question has to be added in both places.
    return stage == SquadWarning || stage == SquadWrong || stage == SquadComplete || stage == CycleEnd;
}

// Uses the same condition as AfterVideo, so the player is told of a video exactly when one would
// be played.
std::string WithVideoNote(const std::string& question)
{
    return question + (StoreTransactionHandler::Instance().IsAdBundleBought() ? "" : "\nA VIDEO PLAYS FIRST.");
}
}

void AuctionController::OnStart()
{
    Application::Get().onFocusChanged.Add(this, &AuctionController::OnFocusChanged);
    AuctionLeague& league = AuctionLeague::Instance();
    // Begin is only tried when there are no teams yet, so an auction under way is kept. If it
    // fails, there is nothing to show, and the player goes back to the main menu.
    if (league.GetTeams().empty() && !league.Begin())
        return GameManager::Instance()->LoadLevelAsync(Defines::SceneID::MAIN_MENU);
    if (league.GetBook())
        Open();
    else
        GetComponent<StateMachine>()->SwitchState<AuctionTeamView>();
}

void AuctionController::OnDestroy()
{
    // The application calls its listeners by pointer, so this one has to be removed before the
    // component is gone.
    Application::Get().onFocusChanged.RemoveAll(this);
}

void AuctionController::ChooseTeam(int team)
{
    AuctionLeague::Instance().ChooseTeam(team);
    Open();
}

// The reference becomes invalid with Restart, so callers should fetch it anew instead of keeping
// it.
AuctionBook& AuctionController::GetBook()
{
    MakeFloor();
    return *m_Book;
}

AuctionFloor& AuctionController::GetFloor()
{
    MakeFloor();
    return *m_Floor;
}

void AuctionController::MakeFloor()
{
    // Many callers come through here, some of them in each frame. Only the first one builds the
    // floor and adds the listeners; otherwise each clip and each save would come more than once.
    if (m_Floor)
        return;
    AuctionLeague& league = AuctionLeague::Instance();
    if (!league.GetBook())
        league.ChooseTeam(league.GetTeams().front());
    // Read again, because the league may have had no book before the team was chosen just above.
    m_Book  = AuctionLeague::Instance().GetBook();
    m_Floor = std::make_unique<AuctionFloor>(*m_Book, Random::Other());
    m_Floor->onChanged.Add(*this, [] { AuctionLeague::Instance().Save(); });
    // A new call of the auctioneer cuts off the one before. At fast speed the old clips are still
    // stopped, but no new ones start.
    m_Floor->onSay.Add(*this, [this](const std::vector<std::string>& clips) {
        CommentaryManager::Instance().StopSound();
        if (!m_IsFast)
            CommentaryManager::Instance().playAudiosInSequence(clips);
    });
    m_Floor->onRefused.Add(*this, [](AuctionManager::CannotBidReason reason) {
        GameManager::Instance()->showToastWithLongLength(AuctionFloor::GetRefusal(reason));
    });
}

void AuctionController::Open()
{
    // The state of the book is read next, and m_Book is only set once the floor has been made.
    MakeFloor();
    if (m_Book->GetPrefs().gameState == AuctionManager::Auction_State::Retentions)
        GetComponent<StateMachine>()->SwitchState<RetentionScreen>();
    else
        StartAuction();
}

void AuctionController::Leave(Defines::SceneID scene)
{
    SoundManager::Instance().StopAllSound();
    // The time scale is global. Without this, a pause (0) or the fast speed (1.5) would carry over
    // into the next scene.
    GameSpeed::Get().SetTimeScale(1);
    GameManager::Instance()->LoadLevelAsync(scene);
}

void AuctionController::StartAuction()
{
    SoundManager::Instance().StopMainMenuSound();
    GetComponent<StateMachine>()->SwitchState<AuctionHUD>();
    m_Floor->StartAuction();
}

void AuctionController::OnFrame()
{
    if (!m_Floor)
        return;
    const Clock& clock = Clock::Get();
    // The floor gets both times: the first follows the time scale and stands still in a pause, the
    // second goes on regardless.
    m_Floor->Step(clock.GetFrameSeconds(), clock.GetUnscaledFrameSeconds());
    const AuctionFloor::Stage stage = m_Floor->GetStage();
    // Returns before m_ShownStage is updated. So the new stage still counts as a change once the
    // last hint has been read, and the list opens then.
    if (stage == AuctionFloor::Stage::PoolList && AuctionHUD::GetHasTutorial())
        return;  // the list comes after the hints
    // If the popup was closed, for example with an advert, the question is asked again.
    if (std::exchange(m_ShownStage, stage) != stage || (GetIsQuestion(stage) && !PopupBuilder::IsPopupShown()))
        OnStageChanged();
    if (GetIsQuestion(stage) && Input::Get().GetBackWentDown())
        GameManager::Instance()->showToastOnUiThread("GOING TO PREVIOUS SCREEN NOT ALLOWED", false);
}

void AuctionController::OnFocusChanged(bool hasFocus)
{
    StateMachine& screens = *GetComponent<StateMachine>();
    // Hints already pause the auction, and a popup has to stay for its answer, so neither is
    // covered by the pause screen. Getting the focus back changes nothing: the player resumes by
    // himself.
    if (!hasFocus && !m_IsPaused && !PopupBuilder::IsPopupShown() && dynamic_cast<AuctionHUD*>(screens.CurrentState()))
        screens.SwitchState<AuctionPauseView>();
}

void AuctionController::OnStageChanged()
{
    using enum AuctionFloor::Stage;
    switch (m_Floor->GetStage())
    {
    case PoolList:
        // No advert comes between two pools, so this doesn't need a connection. A skipped pool is already shown in the list.
        if (!dynamic_cast<PlayerList*>(GetComponent<StateMachine>()->CurrentState()))
            GetComponent<StateMachine>()->SwitchState<PlayerList>();
        break;
    // Each player is announced at normal speed, so that the auctioneer is heard. A fast speed
    // chosen for the last player ends here.
    case Announcing: enableFastSpeedGamePlay(false); break;
    case Finishing: GetComponent<StateMachine>()->SwitchState<AuctionHUD>(); break;
    case Finished: GetComponent<StateMachine>()->SwitchState<AuctionSquads>(); break;
    case CycleEnd: OnCycleEnd(); break;
    case SquadWarning:
        // AUTO BUY keeps the popup open after the click, because its action puts another question
        // in the same place. If that is answered with NO, the stage is still SquadWarning, and
        // OnFrame brings this popup back.
        PopupBuilder::Reset()
            .SetTitle("YOUR SQUAD")
            .SetDescription(
                "ONLY TEN PLACES ARE LEFT. A SQUAD NEEDS A WICKET-KEEPER AND SEVEN BOWLERS, THREE OF THEM HOME PLAYERS.")
            .SetButton("AUTO BUY", WhileAlive(*this, [this] { AskForAutoBuy(); }), PopupBuilder::AfterClick::Stays)
            .SetButton("CONTINUE", WhileAlive(*this, [this] { m_Floor->announcePlayer(); }))
            .SubscribeToHardwareBackBtn(false)
            .Show();
        break;
    case SquadWrong:
        PopupBuilder::Reset()
            .SetTitle("YOUR SQUAD")
            .SetDescription("A SQUAD NEEDS A WICKET-KEEPER AND SEVEN BOWLERS, THREE OF THEM HOME PLAYERS.")
            .SetButton("RESTART", WhileAlive(*this, [this] { AskForRestart(); }), PopupBuilder::AfterClick::Stays)
            .SetButton("AUTO BUY", WhileAlive(*this, [this] { AskForAutoBuy(); }), PopupBuilder::AfterClick::Stays);
        // CONTINUE is only offered while the squad can still be completed. Otherwise just RESTART
        // and AUTO BUY are left. The button is added before Show, to the popup that is being
        // built.
        if (m_Book->GetCanComplete(m_Book->GetUserTeam()))
            PopupBuilder::SetButton("CONTINUE", WhileAlive(*this, [this] { m_Floor->announcePlayer(); }));
        PopupBuilder::SubscribeToHardwareBackBtn(false).Show();
        break;
    case SquadComplete: OnSquadComplete(); break;
    default: break;
    }
}

void AuctionController::OnSquadComplete()
{
    PopupBuilder::Reset()
        .SetTitle("SQUAD COMPLETE")
        .SetDescription("YOUR SQUAD IS FULL. THE OTHER TEAMS FINISH THE AUCTION.")
        .SetButton("TO THE LEAGUE", WhileAlive(*this, [this] { m_Floor->skipToTournament(); }))
        .SubscribeToHardwareBackBtn(false)
        .Show();
}

// All players have been under the hammer. The user may have the unsold ones offered again.
void AuctionController::OnCycleEnd()
{
    // Three cases: a valid and full squad has nothing left to buy and gets the same popup as
    // SquadComplete; a valid one with free places may bid on or go to the league; one that isn't
    // valid may bid on or use AUTO BUY, but can't go to the league.
    const bool canPlay = m_Book->hasTeamMetMinimumRequirements(m_Book->GetUserTeam());
    if (canPlay && m_Book->isSquadFull(m_Book->GetUserTeam()))
        return OnSquadComplete();
    PopupBuilder::Reset()
        .SetTitle("UNSOLD PLAYERS")
        .SetDescription(canPlay ? "YOUR SQUAD IS READY. DO YOU WANT TO BID FOR THE UNSOLD PLAYERS?"
                                : "YOUR SQUAD ISN'T READY FOR THE LEAGUE. BID FOR THE UNSOLD PLAYERS.")
        .SetButton("UNSOLD", WhileAlive(*this, [this] { m_Floor->loadUnsoldPlayers(); }));
    if (canPlay)
        PopupBuilder::SetButton("TO THE LEAGUE", WhileAlive(*this, [this] { m_Floor->skipToTournament(); }));
    else
        PopupBuilder::SetButton("AUTO BUY", WhileAlive(*this, [this] { AskForAutoBuy(); }), PopupBuilder::AfterClick::Stays);
    PopupBuilder::SubscribeToHardwareBackBtn(false).Show();
}

void AuctionController::AfterVideo(std::function<void()> act)
{
    // Both ways run the same steps. The popup is hidden before the action, so that a popup or
    // screen opened by the action isn't closed again.
    const auto actNow = [act = std::move(act)] {
        PopupBuilder::Hide();  // the popup stays open if the player cancels the video
        act();
    };
    if (StoreTransactionHandler::Instance().IsAdBundleBought())
        actNow();
    else
        WatchVideoThen(*this, "Auction", actNow);
}

// The two questions before a video work alike: YES leaves the popup open, and AfterVideo closes it
// when the action really happens.
void AuctionController::AskForAutoBuy()
{
    PopupBuilder::Reset()
        .SetTitle("AUTO BUY")
        .SetDescription(WithVideoNote("WE COMPLETE YOUR SQUAD AND FINISH THE AUCTION."))
        .SetButton("YES", WhileAlive(*this, [this] { AfterVideo([this] { m_Floor->autoBuy(); }); }),
                   PopupBuilder::AfterClick::Stays)
        .SetButton("NO")
        .Show();
}

void AuctionController::AskForPoolSkip()
{
    PopupBuilder::Reset()
        .SetTitle("SKIP POOL")
        .SetDescription(WithVideoNote("THE OTHER TEAMS SHARE OUT THIS POOL WITHOUT YOU."))
        .SetButton("YES", WhileAlive(*this, [this] { AfterVideo([this] { m_Floor->SkipPool(); }); }),
                   PopupBuilder::AfterClick::Stays)
        .SetButton("NO")
        .Show();
}

void AuctionController::AskForRestart()
{
    PopupBuilder::Reset()
        .SetTitle("RESTART")
        .SetDescription(WithVideoNote("ALL PLAYERS GO BACK, AND THE AUCTION STARTS AGAIN."))
        .SetButton("YES", WhileAlive(*this, [this] { AfterVideo([this] { Restart(); }); }), PopupBuilder::AfterClick::Stays)
        .SetSafeButton("NO")
        .Show();
}

void AuctionController::Restart()
{
    // Destroys the floor first, because it uses the auction that the league replaces now.
    m_Floor.reset();
    // Leaving for the same scene loads it again, so OnStart begins with the replaced auction.
    AuctionLeague::Instance().Restart();
    Leave(Defines::SceneID::AUCTION_SCENE);
}

void AuctionController::AskForExit()
{
    PopupBuilder::Reset()
        .SetTitle("EXIT")
        .SetDescription("DO YOU WANT TO LEAVE THE AUCTION? IT WAITS FOR YOU.")
        .SetButton("YES", WhileAlive(*this,
                                     [this] {
                                         // The floor is told first, while the scene still exists;
                                         // only then does the controller's own Leave stop the
                                         // sound and load the menu.
                                         m_Floor->Leave();
                                         Leave(Defines::SceneID::MAIN_MENU);
                                     }))
        .SetButton("NO")
        .Show();
}

void AuctionController::switchToTournament()
{
    // The order matters: the league is saved before the upload starts, and both are done before
    // the scene is left.
    AuctionLeague::Instance().Save();
    CloudBackup::UploadUserDataToCloud(true);
    Leave(Defines::SceneID::UI_TOURNAMENT_MENU);  // which first asks for the settings of the league's matches
}

void AuctionController::setGamePaused(bool isPaused)
{
    m_IsPaused = isPaused;
    // A pause wins over the fast speed, but doesn't forget it. With fast speed on, the scale goes
    // from 1.5 to 0 in the pause and back to 1.5 after it. The voice stays paused in all three
    // steps, and only resumes at normal speed.
    GameSpeed::Get().SetTimeScale(isPaused ? 0 : m_IsFast ? FastSpeed : 1);
    CommentaryManager& voice = CommentaryManager::Instance();
    isPaused || m_IsFast ? voice.PauseCommentarySound() : voice.ResumeCommentarySound();
}

void AuctionController::enableFastSpeedGamePlay(bool isFast)
{
    m_IsFast = isFast;
    // Applies the new speed without changing the pause: if the auction is paused, the scale stays
    // 0 until the pause ends.
    setGamePaused(m_IsPaused);
}
